/*
 * Flat records of weapons, chips, final strikes and bench slots, which refer to each other by ID
 * and not by object, so a reader has to look up the matching record.
 */
namespace Varno.Shared;

public class NetWeaponInfo : NetData
{
    public int WeaponID;
    public int Exp;
    public byte Star;
    public int Skin;
    public ushort Chip;
    public int Prof;
    public int PveCount;
    public int PvpCount;
    public sbyte Favorite;
}

public class NetWeaponExpertInfo : NetData
{
    public int WeaponID;
    public byte ExpertType;
    public byte ExpertLevel;
}

public class NetWeaponSkillInfo : NetData
{
    public int WeaponID;
    public int Slot;
    public byte Level;
}

public class NetChipInfo : NetData
{
    public int ChipID;
    public int Exp;
    public sbyte Star;
    /// <summary>
    /// Counts finished analyses: ChipGrowth.TakeOut pays back steps 0 to Analyse - 1, so 2 returns
    /// the materials of the first two.
    /// </summary>
    public sbyte Analyse;
}

public class NetFinalStrikeInfo : NetData
{
    public int FinalStrikeID;
    public sbyte Level;
    public sbyte Star;
}

public class NetWeaponIDInfo : NetData
{
    public int WeaponID;
}

public class NetBenchInfo : NetData
{
    public sbyte BenchSlot;
    public sbyte Level;
    public int WeaponID;
}

public class NetWeaponLiRKSkillInfo : NetData
{
    public int WeaponID;
    public int SkillID;
    public int PulledSkillID;
}
