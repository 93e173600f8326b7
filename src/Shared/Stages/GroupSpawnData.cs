namespace Varno.Shared;

/// <summary>One wave.</summary>
public sealed class GroupSpawnData
{
    public List<EnemySpawnData> mEnemySpawnDatas = [];
    /// <summary>Only foes of this class must die before the next wave; -1: all.</summary>
    public int nDeadID = -1;
}
