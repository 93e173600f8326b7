namespace Varno.Battle;

/// <summary>Blasts around a falling boss, ever more of them, and a great one at the end.</summary>
internal static class BossDeath
{
    private const int AllEffects = 2, Rounds = 7;
    /// <summary>While the light fades, blasts still flare up by chance, and then the ground shakes on.</summary>
    private const int LateRounds = 16, LateShakes = 5;
    private const float Before = 1.5f, Strong = 2;
    private static readonly Vector2 LateRange = new(15, 10);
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
            // It outlasts him.
            ((Component?)StageUpdate.Running ?? boss).StartRoutine(Burst(boss));
            yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(Before));
        }
        else boss.StartRoutine(Rumble(boss));
        boss.PlaySE("HitSE", "ht_dead04");
        FxManager.Instance.Play(Last, boss.AimPosition, Quaternion.Identity);
        over();
    }

    private static IEnumerator<Wait?> Burst(EnemyControllerBase boss)
    {
        Vector3 at = boss.AimPosition;
        foreach (var (blasts, range, shake, wait) in Steps)
        {
            if (EngineObject.Exists(boss)) at = boss.AimPosition;
            Flare(at, blasts, range, shake);
            yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(wait));
        }
        for (int i = 0; i < LateRounds; i++)
        {
            int blasts = LooseRandom.Range(0, 3);
            Flare(at, blasts, LateRange, blasts > 0 ? Strong : 0);
            yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(.1f));
        }
        for (int i = 0; i < LateShakes; i++)
        {
            Flare(at, 0, LateRange, Strong);
            yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(.2f));
        }
    }

    private static void Flare(Vector3 at, int blasts, Vector2 range, float shake)
    {
        for (int i = 0; i < blasts; i++)
            FxManager.Instance.Play(Blast, at + new Vector3(LooseRandom.Range(-range.X, range.X) / 2, LooseRandom.Range(-range.Y, range.Y) / 2, 0), Quaternion.Identity);
        if (shake > 0) GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, shake, false);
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
