namespace Varno.Shared;

/// <summary>Wire data: crusade player.</summary>
public class NetCrusadePlayerInfo : NetData
{
    public List<string> UsedCharacterIDList = [];
    public List<string> UsedWeaponIDList = [];
    public ushort BattleCount;
    public long Score;
}

/// <summary>Wire data: crusade boss.</summary>
public class NetCrusadeBossInfo : NetData
{
    public ushort BossStep;
    public long TotalHP;
}

/// <summary>Wire data: crusade character.</summary>
public class CrusadeCharacterInfo : NetData
{
    public int CharacterID;
    public sbyte Star;
    public int Skin;
}

/// <summary>Wire data: crusade weapon.</summary>
public class CrusadeWeaponInfo : NetData
{
    public int WeaponID;
    public int Exp;
    public byte Star;
    public int Skin;
}

/// <summary>Wire data: crusade battle record.</summary>
public class NetCrusadeBattleRecord : NetData
{
    public CrusadeCharacterInfo? UseCharacter;
    public CrusadeWeaponInfo? UseMainWeapon;
    public CrusadeWeaponInfo? UseSubWeapon;
    public long Score;
    public int BattleTime;
}

/// <summary>Wire data: crusade on time record.</summary>
public class NetCrusadeOnTimeRecord : NetData
{
    public string PlayerID = "";
    public string NickName = "";
    public int Score;
    public int PortraitID;
    public int BattleTime;
}

/// <summary>Wire data: crusade event ranking.</summary>
public class CrusadeEventRankingInfo : NetData
{
    public NetGuildInfo? GuildInfo;
    public int Ranking;
    public long Score;
}

/// <summary>Wire data: crusade guard.</summary>
public class NetCrusadeGuardInfo : NetData
{
    public int GuardID;
    public int StageID;
    public int Count;
    public int KillTime;
}
