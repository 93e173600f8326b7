using System.Numerics;

namespace Varno.Shared;

/// <summary>What a stage says of one foe, whether it waits there or comes in a wave.</summary>
public sealed class EnemySpawnData
{
    /// <summary>Seconds after its wave has begun.</summary>
    public float fTime;
    /// <summary>Its group in the mob table.</summary>
    public int nID;
    public int nDeadID;
    /// <summary>Looks to the left.</summary>
    public bool bBack;
    /// <summary>Which of the spawn points.</summary>
    public int nPosID;
    /// <summary>By this number scripts know it.</summary>
    public int nSCEID;
    /// <summary>How it lives and dies, <see cref="StickWall"/>.</summary>
    public int nStickWall;
    /// <summary>How far it looks to each side, up and down, in place of what its row says; without a height in a circle.</summary>
    public float fAiRange, fAiRangeY;
    /// <summary>The middle of that, from its own.</summary>
    public float fOffsetX, fOffsetY;
    /// <summary>Pairs of a skill and its weight.</summary>
    public List<int> lsDlItm = [];
    /// <summary>Its round: in a circle or there and back, in thousandths a second, 0 for its own pace.</summary>
    public List<Vector3> lsPatrolPath = [];
    public bool bIsLoop;
    /// <inheritdoc cref="lsPatrolPath"/>
    public int nMoveSpeed;
    /// <summary>What it waits for, or calls.</summary>
    public int nEventCtrlID;
    /// <summary>A number that only its kind understands.</summary>
    public float nIntParam;
    public int nSummonEventId = 999, nStageCustomType;
    public int[] nStageCustomParams = new int[3];
}
