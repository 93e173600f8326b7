namespace Varno.Shared;

/// <summary>Wire data: rbplayer.</summary>
public class NetRBPlayerInfo : NetData
{
    public List<string> UsedCharacterIDList = [];
    public List<string> UsedWeaponIDList = [];
    public ushort BattleCount;
    public int Score;
}

/// <summary>Wire data: rbboss.</summary>
public class NetRBBossInfo : NetData
{
    public ushort BossStep;
    public long TotalHP;
}

/// <summary>Wire data: rbcharacter.</summary>
public class RBCharacterInfo : NetData
{
    public int CharacterID;
    public sbyte Star;
    public int Skin;
}

/// <summary>Wire data: rbweapon.</summary>
public class RBWeaponInfo : NetData
{
    public int WeaponID;
    public int Exp;
    public byte Star;
    public int Skin;
    public byte ExpertNum;
}

/// <summary>Wire data: rbbattle record.</summary>
public class NetRBBattleRecord : NetData
{
    public RBCharacterInfo? UseCharacter;
    public RBWeaponInfo? UseMainWeapon;
    public RBWeaponInfo? UseSubWeapon;
    public int Score;
    public int BattleTime;
}

/// <summary>Wire data: rbon time record.</summary>
public class NetRBOnTimeRecord : NetData
{
    public string PlayerID = "";
    public string NickName = "";
    public int Score;
    public int PortraitID;
    public int BattleTime;
}
