/*
 * Holds what is kept about stages: a player's result per stage, secrets, tower bosses, timed
 * records and event progress.
 */
namespace Varno.Shared;

public class NetStageInfo : NetData
{
    public int StageID;
    public sbyte Star;
    public int ClearCount;
    public sbyte IsNew;
    public int Score;
    public sbyte ExtraResetCount;
    public int LastCharacterID;
    public int LastMainWeaponID;
    public int LastSubWeaponID;
}

/// <summary>
/// One object per secret, so a stage with secrets 1 and 3 takes two of them with the same StageID.
/// </summary>
public class NetStageSecretInfo : NetData
{
    public int StageID;
    public sbyte SecretID;
}

/// <summary>
/// Travels both ways: StageEndReq reports it and StageEndRes returns it.
/// </summary>
public class NetTowerBossInfo : NetData
{
    public int TowerStageID;
    public int TowerBossID;
    public int DeductedHP;
}

public class NetTAStageInfo : NetData
{
    public string PlayerID = "";
    public int StageMainID;
    public int NormalDuration;
    public sbyte NormalRank;
    public int ChallengeDuration;
    public sbyte ChallengeRank;
}

public class NetBREventInfo : NetData
{
    public int EventID;
    /// <summary>
    /// Strings, as in NetRBPlayerInfo, whereas NetStageInfo keeps character and weapon IDs as int.
    /// </summary>
    public List<string> UsedCharacterIDList = [];
    public List<string> UsedWeaponIDList = [];
    public int TotalBonus;
    public int ClearTime;
    public int Score;
}
