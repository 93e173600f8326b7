namespace Varno.Battle;

/// <summary>Places a foe where it stands, and another one only when that has gone.</summary>
public sealed class EnemySpawner : Component
{
    /// <summary>The foe's row.</summary>
    [TemplateField] public int EnemyLoaderIdx;

    private EnemyControllerBase? _last;

    public void CallEnemySpawn()
    {
        if (!Exists(_last) || !_last!.InGame) BornEnemy();
    }

    public void BornEnemy()
    {
        if (!VarnoDataManager.Instance.MOB_TABLE_DICT.TryGetValue(EnemyLoaderIdx, out MOB_TABLE? row) || PoolManager.Instance.GetPoolObj<EnemyControllerBase>(row.s_MODEL) is not { } foe) return;
        _last = foe;
        foe.UpdateEnemyID(EnemyLoaderIdx);
        foe.SetPositionAndRotation(Transform.Position, false);
        foe.SetActive(true);
    }
}
