namespace Varno.Battle;

/// <summary>Blasts around a falling boss, ever more of them, and a great one at the end.</summary>
internal static class BossDeath
{
    private const int AllEffects = 2, Rounds = 7;
    private const float Before = 1.5f;
    private const string Blast = "fxstory_explode_000", Last = "FX_BOSS_EXPLODE2";

    /// <summary>How many at a time, how far from him, how strongly the camera shakes, and how long until the next ones.</summary>
    private static readonly (int Blasts, Vector2 Range, float Shake, float Wait)[] Steps =
    [
        (1, new(5, 3), 0, .2f), (1, new(5, 3), 0, .2f), (1, new(5, 3), 0, .2f), (2, new(5, 3), 1, .2f), (1, new(5, 3), 1, .1f), (1, new(5, 3), 1, .1f),
        (1, new(10), 2, .1f), (1, new(10), 2, .2f), (1, new(10), 2, .3f), (2, new(10), 2, .1f), (1, new(10), 2, .2f),
    ];

    public static IEnumerator<Wait?> Show(EnemyControllerBase boss, Action over)
    {
        if (VarnoPlayerLocalData.Instance.SaveData.Setting.scrEffect == AllEffects)
        {
            boss.StartRoutine(Burst(boss));
            yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(Before));
        }
        else boss.StartRoutine(Rumble(boss));
        boss.PlaySE("HitSE", "ht_dead04");
        FxManager.Instance.Play(Last, boss.AimPosition, Quaternion.Identity);
        over();
    }

    private static IEnumerator<Wait?> Burst(EnemyControllerBase boss)
    {
        foreach (var (blasts, range, shake, wait) in Steps)
        {
            for (int i = 0; i < blasts; i++)
                FxManager.Instance.Play(Blast, boss.AimPosition + new Vector3(LooseRandom.Range(-range.X, range.X) / 2, LooseRandom.Range(-range.Y, range.Y) / 2, 0), Quaternion.Identity);
            if (shake > 0) GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, shake, false);
            yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(wait));
        }
    }

    /// <summary>What is heard of it where nothing is seen.</summary>
    public static IEnumerator<Wait?> Rumble(EnemyControllerBase boss)
    {
        for (int i = 0; i < 2 * Rounds; i++)
        {
            boss.PlaySE("HitSE", "ht_dead01");
            yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(i % 2 == 0 ? LooseRandom.Range(.2f, .3f) : .2f));
        }
    }
}
