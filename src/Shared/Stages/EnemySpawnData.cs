namespace Varno.Shared;

/// <summary>One foe of a wave.</summary>
public sealed class EnemySpawnData
{
    /// <summary>Seconds after the wave has begun.</summary>
    public float fTime;
    /// <summary>Its group in the mob table.</summary>
    public int nID;
    public int nDeadID;
    /// <summary>Looks to the left.</summary>
    public bool bBack;
    /// <summary>Which of the spawn points.</summary>
    public int nPosID;
    public int nSCEID;
    /// <summary>How it lives and dies, <see cref="StickWall"/>.</summary>
    public int nStickWall;
    /// <summary>Pairs of a skill and its weight.</summary>
    public List<int> lsDlItm = [];
    public int nEventCtrlID;
    public int nSummonEventId = 999, nStageCustomType;
    public int[] nStageCustomParams = new int[3];
}
