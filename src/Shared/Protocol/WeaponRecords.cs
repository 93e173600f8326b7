namespace Varno.Shared;

/// <summary>Wire data: weapon.</summary>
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

/// <summary>Wire data: weaponpert.</summary>
public class NetWeaponExpertInfo : NetData
{
    public int WeaponID;
    public byte ExpertType;
    public byte ExpertLevel;
}

/// <summary>Wire data: weapon skill.</summary>
public class NetWeaponSkillInfo : NetData
{
    public int WeaponID;
    public int Slot;
    public byte Level;
}

/// <summary>Wire data: chip.</summary>
public class NetChipInfo : NetData
{
    public int ChipID;
    public int Exp;
    public sbyte Star;
    public sbyte Analyse;
}

/// <summary>Wire data: final strike.</summary>
public class NetFinalStrikeInfo : NetData
{
    public int FinalStrikeID;
    public sbyte Level;
    public sbyte Star;
}

/// <summary>Wire data: weapon idinfo.</summary>
public class NetWeaponIDInfo : NetData
{
    public int WeaponID;
}

/// <summary>Wire data: bench.</summary>
public class NetBenchInfo : NetData
{
    public sbyte BenchSlot;
    public sbyte Level;
    public int WeaponID;
}

/// <summary>Wire data: weapon li rkskill.</summary>
public class NetWeaponLiRKSkillInfo : NetData
{
    public int WeaponID;
    public int SkillID;
    public int PulledSkillID;
}
