/*
 * Plain records for crusade battles, passed around inside requests and answers. A battle record
 * nests character and weapon records, and those three references stay null until set, while the
 * lists start empty. Renaming or retyping a public field changes ApiCommon.Fingerprint, so games
 * and servers have to take up such a change together.
 */
namespace Varno.Shared;

public class NetCrusadePlayerInfo : NetData
{
    public List<string> UsedCharacterIDList = [];
    public List<string> UsedWeaponIDList = [];
    public ushort BattleCount;
    public long Score;
}

public class NetCrusadeBossInfo : NetData
{
    public ushort BossStep;
    public long TotalHP;
}

public class CrusadeCharacterInfo : NetData
{
    public int CharacterID;
    public sbyte Star;
    public int Skin;
}

public class CrusadeWeaponInfo : NetData
{
    public int WeaponID;
    public int Exp;
    public byte Star;
    public int Skin;
}

public class NetCrusadeBattleRecord : NetData
{
    public CrusadeCharacterInfo? UseCharacter;
    public CrusadeWeaponInfo? UseMainWeapon;
    public CrusadeWeaponInfo? UseSubWeapon;
    public long Score;
    public int BattleTime;
}

public class NetCrusadeOnTimeRecord : NetData
{
    public string PlayerID = "";
    public string NickName = "";
    /// <summary>
    /// An int, where the other scores here are long: a value above 2,147,483,647 doesn't fit.
    /// </summary>
    public int Score;
    public int PortraitID;
    public int BattleTime;
}

public class CrusadeEventRankingInfo : NetData
{
    public NetGuildInfo? GuildInfo;
    public int Ranking;
    public long Score;
}

public class NetCrusadeGuardInfo : NetData
{
    public int GuardID;
    public int StageID;
    public int Count;
    public int KillTime;
}
