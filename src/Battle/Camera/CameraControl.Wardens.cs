namespace Varno.Battle;

// Whoever fights a Warden sees him: the picture opens, and goes to his side, as far as the hero can still see what comes from behind.
public sealed partial class CameraControl
{
    /// <summary>Units from the edge of the picture. The blasts of whoever falls need more room.</summary>
    private const float WardenFromEdge = 1.8f, FallFromEdge = 3, HeroFromEdge = 2;
    /// <summary>So far beyond the edge nothing is seen of a hero.</summary>
    private const float Gone = 1, Spare = 0.1f;
    /// <summary>Wardens and heroes are wider than the body with which they stop at the end of the room, so there the picture goes on a little. Ground does, too, also for a picture that shakes.</summary>
    private const float Beyond = 0.7f;
    /// <summary>Seconds that it stays behind.</summary>
    private const float TurnsIn = 0.4f, GoesIn = 0.25f;

    /// <summary>The type of a boss whom nothing hurts.</summary>
    internal const int Hunts = 5;

    /// <summary>Degrees on a usual screen to which it opens at most for a Warden who is far away, so that one's own hero stays easy to see, and seconds that it takes.</summary>
    private const float Widest = 46, OpensIn = 0.8f, IsOpen = 0.02f;

    /// <summary>Seconds in which whoever has got up at the end of the room runs back to the fight, or is found.</summary>
    private const float RunsBack = 4;

    /// <summary>Seconds in which the next Warden comes, where one follows the other.</summary>
    private const float Follows = 4;

    private float _aside, _asideSpeed, _opened, _openSpeed, _runsBack, _gone = Follows;
    /// <summary>In company one comes to the Warden after the other.</summary>
    private bool _hasCome = true;
    /// <summary>Whoever starts his game anew is the last to stand there.</summary>
    private static bool IsAlone => Fight.Now.Players.Count is var heroes && (heroes == 1 || heroes == 0 && !StageUpdate.gbIsNetGame);

    /// <summary>When a Warden goes farther than the picture reaches it opens, as far as there is more of his room, and a wide window shows as much above him as any other. It stays so until he is gone and nobody follows: what grows and shrinks makes dizzy. So it doesn't open for the way back of whoever has fallen, and closes once for whoever comes behind a friend.</summary>
    private void OpenFor(EnemyControllerBase? warden, float hero, float passed)
    {
        _runsBack = Math.Max(0, _runsBack - passed);
        _gone = warden is null ? _gone + passed : 0;
        float now = Math.Max(_opened, WantedFov), wanted = now;
        if (_gone > Follows) (wanted, _hasCome) = (WantedFov, IsAlone);
        else if (warden is { Hp: > 0, VanishStatus: false } && _runsBack == 0)
        {
            float shape = _halfWidth / _halfHeight, least = WantedFov;
            if (shape > WideScreen) least = Math.Max(least, ToSee(2 * HalfSeen(WantedFov, _depth) * shape));
            float needed = Math.Max(least, Math.Min(Widest, ToSee(ToShowBoth(warden, hero))));
            bool isNear = needed <= least;
            wanted = isNear && !_hasCome ? least : Math.Max(now, needed);
            _hasCome |= isNear && now - least < IsOpen;
        }
        if (MathF.Abs(wanted - now) < IsOpen) return;
        _opened = FloatMath.Follow(now, wanted, ref _openSpeed, OpensIn, passed);
        See(_opened);

        float ToSee(float across)
        {
            float half = Math.Min(Math.Min(across, CameraMaxRangeX - CameraMinRangeX), (CameraMaxRangeY - CameraMinRangeY - CurrentLockRange.Spare) * Math.Max(WideScreen, _halfWidth / _halfHeight)) / 2;
            return 2 * SteadyMath.Atan2(half / WideScreen, MathF.Abs(_depth)) * 180 / MathF.PI;
        }
    }

    /// <summary>A friend has met him so far ahead that no picture shows him and the hero: until that one comes, or is fetched, it stays as it is.</summary>
    private bool IsElsewhere(EnemyControllerBase warden, float hero) => !_hasCome && warden.Hp > 0 && ToShowBoth(warden, hero) > 2 * HalfSeen(Widest, _depth) * WideScreen;

    /// <summary>How wide a picture has to be for both.</summary>
    private static float ToShowBoth(EnemyControllerBase warden, float hero) => MathF.Abs(warden.AimPosition.X - hero) + HeroFromEdge + WardenFromEdge;

    /// <summary>Whoever is fetched into a Warden's fight was far from him a moment ago. That doesn't make his picture smaller for the rest of it.</summary>
    private void CloseAgain()
    {
        if (_opened <= WantedFov) return;
        (_opened, _openSpeed) = (0, 0);
        See(WantedFov);
    }

    /// <summary>How far beside its frame it looks. Whoever falls is shown, wherever that is: with the hero, or so that nothing is left of him at the other edge.</summary>
    private float Toward(EnemyControllerBase? warden, float middle, float hero, float passed)
    {
        float wanted = 0;
        bool falls = warden is { Hp: <= 0 };
        float most = Math.Max(0, _halfWidth - HeroFromEdge), left = hero - most - middle, right = hero + most - middle, low = Math.Min(0, left), high = Math.Max(0, right);
        if (warden is { VanishStatus: true } && !falls) wanted = _aside;
        else if (warden is not null)
        {
            float way = warden.AimPosition.X - middle, rest = 2 * _halfWidth - MathF.Abs(warden.AimPosition.X - hero);
            bool showsBoth = !falls || rest > HeroFromEdge + WardenFromEdge - Spare;
            float room = Math.Max(0, _halfWidth - (!falls ? WardenFromEdge : showsBoth ? FallFromEdge : Math.Max(FallFromEdge, rest + Gone)));
            // Where he is seen well the picture stays for his fall.
            wanted = Math.Clamp(falls ? _aside : 0, way - room, way + room);
            if (showsBoth) wanted = Math.Clamp(wanted, left, right);
        }
        float aside = FloatMath.Follow(_aside, InRoom(wanted, middle), ref _asideSpeed, falls ? GoesIn : TurnsIn, passed);
        // However fast the hero runs, he stays in the picture.
        return InRoom(warden is null || falls ? aside : Math.Clamp(aside, low, high), middle);
    }

    /// <summary>How far beside the middle it may look there, and farther when it sees so much less to each side than usual.</summary>
    private float InRoom(float at, float middle, float less = 0) => Math.Clamp(at, Math.Min(0, CurrentLockRange.MinX - Beyond - less - middle), Math.Max(0, CurrentLockRange.MaxX + Beyond + less - middle));

    /// <summary>How high it looks: also to whoever falls at the top of a leap, as far as his room goes and the hero's feet stay in the picture.</summary>
    private float Upward(EnemyControllerBase? warden, float middle, float feet) => warden is not { Hp: <= 0 } ? middle
        : Math.Max(middle, Math.Min(Math.Min(warden.AimPosition.Y + FallFromEdge - _halfHeight, feet - Footroom + _halfHeight), CurrentLockRange.MaxY + VerticalOffset));

    /// <summary>Of those who still fight; the one who falls when nobody does. Whoever runs away from one looks ahead.</summary>
    private static EnemyControllerBase? NearestWarden(float hero)
    {
        (EnemyControllerBase? nearest, float least) = (null, float.MaxValue);
        foreach (StageUpdate.EnemyCtrlID foe in Fight.Now.Foes)
        {
            if (foe.mEnemy is not { IsBoss: true, InGame: true, EnemyData.n_TYPE: not Hunts } one) continue;
            float far = MathF.Abs(one.AimPosition.X - hero) + (one.Hp > 0 ? 0 : 1000);
            if (far < least) (nearest, least) = (one, far);
        }
        return nearest;
    }
}
