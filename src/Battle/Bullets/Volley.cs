using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using static Varno.Shared.ShotLine;

namespace Varno.Battle;

/// <summary>Fires the other shots of one pull of the trigger: fans, bursts, and twins that swing the other way.</summary>
internal static class Volley
{
    private const int TwinsAtOnce = 5, UsualBurst = 4;
    private const float Gap = 0.04f, LongGap = 0.1f, ShortestGap = 0.01f;

    public static void Fire(BasicBullet first)
    {
        SKILL_TABLE row = first.GetBulletData;
        if (row.n_NUM_SHOOT > 1 && (ShotLine)row.n_SHOTLINE is Fan or FlatFan or HalfFan or FullFan) Spread(first, row);
        switch ((ShotLine)row.n_SHOTLINE)
        {
            case Threefold: Waves(first); break;
            case Twin: first.Another()?.Go(first, first.Direction, -30); break;
            case WideTwin: first.Another()?.Go(first, first.Direction, -8); break;
            case Burst: Peck(first, row.s_CONTI); break;
        }
    }

    private static void Spread(BasicBullet first, SKILL_TABLE row)
    {
        Vector3 middle = first.Direction;
        float gap = row.f_ANGLE / (row.n_NUM_SHOOT - 1);
        int centre = (row.n_NUM_SHOOT - 1) / 2;
        for (int i = 0; i < row.n_NUM_SHOOT; i++)
        {
            float angle = (ShotLine)row.n_SHOTLINE switch
            {
                HalfFan => row.f_ANGLE / 2 - gap * i,
                FullFan => row.f_ANGLE / row.n_NUM_SHOOT * i,
                _ => gap * (centre - i),
            };
            Vector3 way = Vector3.Transform(middle, Rotations.Euler(0, 0, angle));
            if ((ShotLine)row.n_SHOTLINE is HalfFan or FullFan ? i == 0 : i == centre) first.Aim(way);
            else first.Another()?.Go(first, way);
        }
    }

    private static void Waves(BasicBullet first)
    {
        var twins = new List<(BasicBullet, float Omega, float Wait)>();
        foreach (float omega in (ReadOnlySpan<float>)[30, -30, 30])
            for (int i = 0; i < TwinsAtOnce; i++)
                if (first.Another() is { } twin) twins.Add((twin, omega, i == 0 && twins.Count > 0 ? LongGap : Gap));
        Later(first, twins);
    }

    /// <summary>The same shot again and again: "0.05,3" are three in all, 0.05 s apart.</summary>
    private static void Peck(BasicBullet first, string burst)
    {
        string[] told = burst.Split(',');
        (float gap, int shots) = (Gap, UsualBurst);
        if (told.Length == 2 && float.TryParse(told[0], CultureInfo.InvariantCulture, out float every) && int.TryParse(told[1], out int all)) (gap, shots) = (Math.Max(ShortestGap, every), all);
        var others = new List<(BasicBullet, float Omega, float Wait)>();
        for (int i = 1; i < shots; i++)
        {
            if (first.Another() is not { } next) break;
            next.isMuteSE = false;
            others.Add((next, 0, gap));
        }
        Later(first, others);
    }

    /// <summary>The others come one after the other, wherever their number puts them.</summary>
    public static void Series(BasicBullet first, int atOnce, float gap, Func<int, (Vector3 From, Vector3 Way)> place)
    {
        var shots = new List<BasicBullet>();
        for (int i = 1; i < first.GetBulletData.n_NUM_SHOOT; i++)
            if (first.Another() is { } shot) shots.Add(shot);
        (int mask, IAimTarget? target) = (first.TargetMask, first.Target);
        StageUpdate? stage = StageUpdate.Running;
        RoutineHelper.Instance.StartRoutine(Run());

        IEnumerator<Wait?> Run()
        {
            for (int i = 0; i < shots.Count; i++)
            {
                if ((i + 1) % Math.Max(1, atOnce) == 0) yield return Wait.For(Pass(gap));
                // What was fired in a stage ends with it.
                if (StageUpdate.Running != stage) yield break;
                if (!EngineObject.Exists(shots[i])) continue;
                (Vector3 from, Vector3 way) = place(i + 1);
                shots[i].Go(null, from, way, mask, target, 0);
            }
        }
    }

    /// <summary>They were loaded with the first one: it may have hit and be somebody else's shot by then.</summary>
    private static void Later(BasicBullet first, List<(BasicBullet Shot, float Omega, float Wait)> shots)
    {
        Transform? muzzle = first.MasterTransform;
        (Vector3 from, Vector3 way, int mask, IAimTarget? target) = (first.MasterPosition, first.Direction, first.TargetMask, first.Target);
        Vector3 seen = target is null ? default : target.AimPosition - from;
        StageUpdate? stage = StageUpdate.Running;
        RoutineHelper.Instance.StartRoutine(Run());

        IEnumerator<Wait?> Run()
        {
            foreach ((BasicBullet shot, float omega, float wait) in shots)
            {
                yield return Wait.For(Pass(wait));
                if (StageUpdate.Running != stage) yield break;
                if (!EngineObject.Exists(shot)) continue;
                Vector3 at = muzzle is not null && EngineObject.Exists(muzzle) ? muzzle.Position : from;
                shot.Go(muzzle, at, Lives(target) ? way.TurnedLike(seen, target.AimPosition - at) : way, mask, target, omega);
            }
        }
    }

    private static IEnumerator<Wait?> Pass(float seconds)
    {
        for (; seconds > 0; seconds -= GameTime.Delta) yield return Wait.NextStep;
    }

    private static bool Lives([NotNullWhen(true)] IAimTarget? target) => EngineObject.Exists(target) && target is not StageObjBase { Hp: < 1 };

    /// <summary>Turned as far as somebody has gone on since he was seen there.</summary>
    private static Vector3 TurnedLike(this Vector3 way, Vector3 seen, Vector3 now) => Vector3.Transform(way, Rotations.Euler(0, 0, FloatMath.SignedAngle(new(seen.X, seen.Y), new(now.X, now.Y))));
}
