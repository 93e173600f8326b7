namespace Varno.Shared;

/// <summary>Wire data: stage.</summary>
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

/// <summary>Wire data: stage secret.</summary>
public class NetStageSecretInfo : NetData
{
    public int StageID;
    public sbyte SecretID;
}

/// <summary>Wire data: tower boss.</summary>
public class NetTowerBossInfo : NetData
{
    public int TowerStageID;
    public int TowerBossID;
    public int DeductedHP;
}

/// <summary>Wire data: tastage.</summary>
public class NetTAStageInfo : NetData
{
    public string PlayerID = "";
    public int StageMainID;
    public int NormalDuration;
    public sbyte NormalRank;
    public int ChallengeDuration;
    public sbyte ChallengeRank;
}

/// <summary>Wire data: brevent.</summary>
public class NetBREventInfo : NetData
{
    public int EventID;
    public List<string> UsedCharacterIDList = [];
    public List<string> UsedWeaponIDList = [];
    public int TotalBonus;
    public int ClearTime;
    public int Score;
}
