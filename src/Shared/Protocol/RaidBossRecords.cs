/*
 * Holds the raid boss data that the replies carry: the player's progress, the boss, and finished
 * battles with the character and weapons used.
 */
namespace Varno.Shared;

public class NetRBPlayerInfo : NetData
{
    /// <summary>
    /// IDs are strings here but int in RBCharacterInfo and RBWeaponInfo, so comparing them needs a
    /// conversion.
    /// </summary>
    public List<string> UsedCharacterIDList = [];
    public List<string> UsedWeaponIDList = [];
    public ushort BattleCount;
    public int Score;
}

public class NetRBBossInfo : NetData
{
    public ushort BossStep;
    /// <summary>
    /// A long, so totals above int's limit of 2,147,483,647 fit.
    /// </summary>
    public long TotalHP;
}

public class RBCharacterInfo : NetData
{
    public int CharacterID;
    public sbyte Star;
    public int Skin;
}

public class RBWeaponInfo : NetData
{
    public int WeaponID;
    public int Exp;
    public byte Star;
    public int Skin;
    public byte ExpertNum;
}

public class NetRBBattleRecord : NetData
{
    public RBCharacterInfo? UseCharacter;
    public RBWeaponInfo? UseMainWeapon;
    public RBWeaponInfo? UseSubWeapon;
    public int Score;
    public int BattleTime;
}

public class NetRBOnTimeRecord : NetData
{
    public string PlayerID = "";
    public string NickName = "";
    public int Score;
    public int PortraitID;
    public int BattleTime;
}
