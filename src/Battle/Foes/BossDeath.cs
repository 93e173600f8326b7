namespace Varno.Battle;

/// <summary>Blasts around a falling boss, ever more of them, and a great one at the end.</summary>
internal static class BossDeath
{
    private const int AllEffects = 2, Rounds = 7;
    /// <summary>In the end they come by chance and everywhere around him.</summary>
    private const int LateRounds = 16, LateShakes = 5;
    private const float Strong = 2, Low = 0.6f;
    /// <summary>Seconds until the great one. The others end in its light.</summary>
    private const float BeforeLast = 1.5f;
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
        bool seen = VarnoPlayerLocalData.Instance.SaveData.Setting.scrEffect == AllEffects;
        boss.StartRoutine(seen ? Burst(boss) : Rumble(boss));
        if (seen) yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(BeforeLast));
        boss.PlaySE("HitSE", "ht_dead04");
        FxManager.Instance.Play(Last, boss.AimPosition, Quaternion.Identity);
        // The ground shakes on when he is gone.
        if (seen) ((Component?)StageUpdate.Running ?? boss).StartRoutine(Quake());
        over();
    }

    private static IEnumerator<Wait?> Burst(EnemyControllerBase boss)
    {
        foreach (var (blasts, range, shake, wait) in Steps)
        {
            Flare(boss, blasts, range, shake);
            yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(wait));
        }
        for (int i = 0; i < LateRounds; i++)
        {
            int blasts = LooseRandom.Range(0, 3);
            Flare(boss, blasts, LateRange, blasts > 0 ? Strong : 0);
            yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(.1f));
        }
    }

    private static IEnumerator<Wait?> Quake()
    {
        for (int i = 0; i < LateShakes; i++)
        {
            Shake(Strong);
            yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(.2f));
        }
    }

    private static void Flare(EnemyControllerBase boss, int blasts, Vector2 range, float shake)
    {
        Vector3 middle = boss.AimPosition;
        // None bursts below the street.
        float lowest = MathF.Max(-range.Y / 2, BossController.RoomAround(boss).Min.Y + Low - middle.Y);
        for (int i = 0; i < blasts; i++)
            FxManager.Instance.Play(Blast, middle + new Vector3(LooseRandom.Range(-range.X, range.X) / 2, LooseRandom.Range(lowest, range.Y / 2), 0), Quaternion.Identity);
        if (shake > 0) Shake(shake);
    }

    private static void Shake(float strength) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, strength);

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
