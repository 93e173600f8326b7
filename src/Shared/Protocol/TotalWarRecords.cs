namespace Varno.Shared;

/// <summary>Wire data: twstage record.</summary>
public class NetTWStageRecord : NetData
{
    public int StageType;
    public int StageScore;
    public List<NetTWBattleRecord> TWBattleRecords = [];
}

/// <summary>Wire data: twbattle record.</summary>
public class NetTWBattleRecord : NetData
{
    public RBCharacterInfo? UseCharacter;
    public RBWeaponInfo? UseMainWeapon;
    public int Score;
    public int BattleTime;
    public int StageType;
}

/// <summary>Wire data: twstage score.</summary>
public class NetTWStageScore : NetData
{
    public int StageType;
    public int StageScore;
}
