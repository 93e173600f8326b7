using System.Numerics;
using System.Text.Json.Serialization;
using static Varno.Shared.StageText;

namespace Varno.Shared;

/// <summary>Foes that come in waves.</summary>
public sealed class GroupSpawnSL : IStageRecord
{
    public static StageObjType Type => StageObjType.ENEMYEP_OBJ;

    public bool bRunAtStart;
    /// <summary>Frees the camera after the last wave.</summary>
    public bool bUnLockRange = true;
    /// <summary>7 shakes the camera, 17 ends the stage, 26 calls the id in nEndParam1.</summary>
    public int nEndEventID;
    public int nEndParam1, nSetID;
    /// <summary>Who stays outside the picture for fDTime seconds dies.</summary>
    public bool bDead;
    public float fDTime;

    /// <summary>How the last six are stored.</summary>
    public string sSave
    {
        get => string.Join(',', Text(bShowEnemyHint), Text(nStartEventID), Text(bUseBoxCollider2D), Text(bCanCallReRun), Text(nUnlockRangeID), Text(bCheckBornInB2D));
        set
        {
            if (value.Length == 0) return;
            var fields = new StageFields(value.Split(','));
            (bShowEnemyHint, nStartEventID, bUseBoxCollider2D) = (fields.Bool(), fields.Int(), fields.Bool(bUseBoxCollider2D));
            (bCanCallReRun, nUnlockRangeID, bCheckBornInB2D) = (fields.Bool(), fields.Int(), fields.Bool());
        }
    }

    public float B2DX, B2DY, B2DW = 1, B2DH = 1;
    public List<Vector3> SpawnPoints = [];
    public List<GroupSpawnData> SpawnGroups = [];

    [JsonIgnore] public bool bShowEnemyHint;
    /// <summary>What it calls when it begins.</summary>
    [JsonIgnore] public int nStartEventID;
    [JsonIgnore] public bool bUseBoxCollider2D = true, bCanCallReRun;
    [JsonIgnore] public int nUnlockRangeID;
    [JsonIgnore] public bool bCheckBornInB2D;
}
