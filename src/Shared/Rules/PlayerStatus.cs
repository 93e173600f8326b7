namespace Varno.Shared;

/// <summary>The stats of a whole player.</summary>
public class PlayerStatus
{
    public int nLV;
    public int nHP;
    public int nATK;
    public int nZOR;
    public int nHIT;
    public int nDEF;
    public int nDOD;
    public int nLuck;
    public int nZorDmgPercent;
    public int nReduceZorPercent;
    public int nBlockDmgPercent;
    public int nBlockPercent;
    public int nReduceBlockPercent;

    /// <summary>The sum as a new record; the level is that of the left one.</summary>
    public static PlayerStatus operator +(PlayerStatus a, PlayerStatus b) => new()
    {
        nLV = a.nLV,
        nHP = a.nHP + b.nHP,
        nATK = a.nATK + b.nATK,
        nZOR = a.nZOR + b.nZOR,
        nHIT = a.nHIT + b.nHIT,
        nDEF = a.nDEF + b.nDEF,
        nDOD = a.nDOD + b.nDOD,
        nLuck = a.nLuck + b.nLuck,
        nZorDmgPercent = a.nZorDmgPercent + b.nZorDmgPercent,
        nReduceZorPercent = a.nReduceZorPercent + b.nReduceZorPercent,
        nBlockDmgPercent = a.nBlockDmgPercent + b.nBlockDmgPercent,
        nBlockPercent = a.nBlockPercent + b.nBlockPercent,
        nReduceBlockPercent = a.nReduceBlockPercent + b.nReduceBlockPercent,
    };

    /// <summary>The player with one more source of stats, as a new record.</summary>
    public static PlayerStatus operator +(PlayerStatus a, WeaponStatus b) => a + new PlayerStatus
    {
        nHP = b.nHP,
        nATK = b.nATK,
        nDEF = b.nDEF,
        nZOR = b.nZOR,
        nHIT = b.nHIT,
        nLuck = b.nLuck,
        nZorDmgPercent = b.nZorDmgPercent,
        nReduceZorPercent = b.nReduceZorPercent,
        nBlockDmgPercent = b.nBlockDmgPercent,
        nBlockPercent = b.nBlockPercent,
        nReduceBlockPercent = b.nReduceBlockPercent,
    };
}
