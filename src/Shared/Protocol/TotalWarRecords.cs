/*
 * Plain data records of stage scores, in which a stage record carries its own score beside a list
 * of battles that are each scored separately.
 */
namespace Varno.Shared;

public class NetTWStageRecord : NetData
{
    public int StageType;
    public int StageScore;
    public List<NetTWBattleRecord> TWBattleRecords = [];
}

public class NetTWBattleRecord : NetData
{
    public RBCharacterInfo? UseCharacter;
    public RBWeaponInfo? UseMainWeapon;
    public int Score;
    public int BattleTime;
    public int StageType;
}

public class NetTWStageScore : NetData
{
    public int StageType;
    public int StageScore;
}
