namespace Varno.Shared;

/// <summary>What one source adds to a fight: a weapon, a chip, a piece of gear, or a sum of them.</summary>
public class WeaponStatus
{
    public int nHP;
    public int nATK;
    public int nDEF;
    public int nZOR;
    public int nHIT;
    public int nLuck;
    public int nZorDmgPercent;
    public int nReduceZorPercent;
    public int nBlockDmgPercent;
    public int nBlockPercent;
    public int nReduceBlockPercent;
    public int nBattlePower;
    /// <summary>One bit for each weapon or skill slot that the values belong to.</summary>
    public int nWeaponCheck;
    /// <summary>Bits of <see cref="WeaponType"/>.</summary>
    public int nWeaponType;

    /// <summary>The sum of two sources, as a new record.</summary>
    public static WeaponStatus operator +(WeaponStatus a, WeaponStatus b) => new()
    {
        nHP = a.nHP + b.nHP,
        nATK = a.nATK + b.nATK,
        nDEF = a.nDEF + b.nDEF,
        nZOR = a.nZOR + b.nZOR,
        nHIT = a.nHIT + b.nHIT,
        nLuck = a.nLuck + b.nLuck,
        nZorDmgPercent = a.nZorDmgPercent + b.nZorDmgPercent,
        nReduceZorPercent = a.nReduceZorPercent + b.nReduceZorPercent,
        nBlockDmgPercent = a.nBlockDmgPercent + b.nBlockDmgPercent,
        nBlockPercent = a.nBlockPercent + b.nBlockPercent,
        nReduceBlockPercent = a.nReduceBlockPercent + b.nReduceBlockPercent,
        nBattlePower = a.nBattlePower + b.nBattlePower,
        nWeaponCheck = a.nWeaponCheck | b.nWeaponCheck,
        nWeaponType = a.nWeaponType | b.nWeaponType,
    };

    /// <summary>Takes over another source's values for the given slots. Defence stays: it counts for the player, not for a weapon.</summary>
    public void CopyWeaponStatus(WeaponStatus tWeaponStatus, int tWeaponCheck, int tWeaponType = 0)
    {
        nHP = tWeaponStatus.nHP;
        nATK = tWeaponStatus.nATK;
        nZOR = tWeaponStatus.nZOR;
        nHIT = tWeaponStatus.nHIT;
        nLuck = tWeaponStatus.nLuck;
        nBattlePower = tWeaponStatus.nBattlePower;
        nZorDmgPercent = tWeaponStatus.nZorDmgPercent;
        nReduceZorPercent = tWeaponStatus.nReduceZorPercent;
        nBlockDmgPercent = tWeaponStatus.nBlockDmgPercent;
        nBlockPercent = tWeaponStatus.nBlockPercent;
        nReduceBlockPercent = tWeaponStatus.nReduceBlockPercent;
        nWeaponCheck = tWeaponCheck;
        nWeaponType = tWeaponType;
    }
}
