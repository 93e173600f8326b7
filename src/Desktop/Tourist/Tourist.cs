using System.Globalization;
using System.Numerics;
using Varno.Battle;
using Varno.Game;
using Varno.Game.Stages;
using Varno.Game.Tutorial;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Plays the running stage to its end with the keys of a player, along the ways that the asset builder has found. Wounds heal at once, unless he is mortal.</summary>
internal sealed class Tourist(string assets)
{
    private const float Range = 5.5f, Near = 1.6f, Aligned = 0.8f, Patience = 6, Stuck = 3, Blocked = 1.5f, LongestHop = 1.5f, LongestClimb = 5, Unaimed = 100, Aside = 2, Tired = 20, Wedged = 8;

    private const int TapTicks = 5, AnewTicks = 8;

    private double? _since;
    private readonly Foresight _foresight = new();
    private readonly Dictionary<Transform, double> _met = [];
    private readonly Dictionary<(int, int), float> _tiredOf = [];
    private StageWays? _ways;
    private int _frame, _tick = -1, _way, _tapped, _tappedAt;
    private bool _jumped;
    private float _nearest = float.MaxValue, _reach = Range;
    private double _nearestAt, _stopUntil, _stoodAt;
    private Queue<Vector2> _detour = [];

    /// <summary>His wounds stay, as a player's do.</summary>
    public bool IsMortal { get; init; }

    /// <summary>Somebody who plays badly.</summary>
    public ClumsyHands? Hands { get; init; }

    /// <summary>Seconds from the end, where he has been nearest to it.</summary>
    public float Nearest => _nearest;

    /// <summary>Where he is and what he is doing, for whoever wonders why he doesn't get on.</summary>
    public string Whereabouts { get; private set; } = "nowhere yet";

    /// <summary>Lives for a frame; true once the result is there, or his time is over. Then he can go on anew.</summary>
    public bool Go(float seconds)
    {
        _frame++;
        _since ??= GameTime.RealNow;
        if (StageUpdate.IsRewardUI() || GameTime.RealNow - _since >= seconds) return Let();
        if (UI.IsOpen(StoryScreens.Talk) || UI.IsOpen(StageScreens.BossIntro)) Pointers.Feed(0, new(Screen.Width / 2, Screen.Height / 2), _frame % 20 < 3);
        Keyboard.Feed("Enter", TutorialUI.IsTutorialing() && _frame % 20 < 3);
        if (UI.Find(CtrlHintUI.Id) is CtrlHintUI keys) keys.OnClickCloseBtn();
        if (StageUpdate.GetMainPlayerVC() is not { } hero) return false;
        if (!IsMortal && hero.Hp > 0) hero.Hp = hero.MaxHp;
        if (GameLogicUpdateManager.GameFrame == _tick) return false;
        _tick = GameLogicUpdateManager.GameFrame;
        // After a fall keys count only when they are pressed anew.
        if (hero.DeadAreaLockInput)
        {
            LetGo();
            return false;
        }
        _ways ??= Ways(assets, StageUpdate.gStageName);
        _foresight.Look(hero, _tick);
        Decide(hero, Foresight.Feet(hero));
        return false;
    }

    public static StageWays Ways(string assets, string stage) => StageWays.Read(File.ReadAllText(Path.Combine(assets, "ways", stage + ".ways")));

    private void Decide(VarnoCharacter hero, Vector2 feet)
    {
        bool stands = Foresight.Stands(hero);
        float left = stands ? _ways!.FromFloor(feet.X, feet.Y) : StageWays.Lost;
        if (left < _nearest - 0.1f) (_nearest, _nearestAt) = (left, GameTime.Now);
        bool isStuck = GameTime.Now - _nearestAt > Blocked;
        Transform? foe = Target(feet);
        // With a Blade he comes close.
        _reach = hero.UsingVehicle ? Range : Math.Min(Range, hero.PlayerWeapons[hero.WeaponCurrent].BulletData?.f_DISTANCE ?? Range);
        if (hero is { UsingVehicle: false, refRideBaseObj: { } ferry })
        {
            Fly(hero, new(ferry.Controller.LogicPosition.vec3.X, ferry.Controller.LogicPosition.vec3.Y), foe);
            return;
        }
        if (stands && foe is null && GameTime.Now - _nearestAt > Tired) Tire(feet);
        Func<Vector2, float> floor = foe is null ? p => _ways!.FromFloor(p.X, p.Y) + _tiredOf.GetValueOrDefault(Cell(p)) : p => ToShoot(p, foe);
        if (_detour.TryPeek(out Vector2 stop) && stands && Vector2.Distance(stop, feet) < 0.5f)
        {
            _detour.Dequeue();
            _stopUntil = GameTime.Now + LongestHop;
        }
        if (GameTime.Now > _stopUntil) _detour.Clear();
        if (_detour.Count == 0 && stands && _tick % 8 == 0 && (foe is null ? isStuck : floor(feet) > 1)) (_detour, _stopUntil) = (_foresight.Detour(hero, floor), GameTime.Now + LongestHop);
        (Move move, float worth) = _detour.TryPeek(out stop) ? _foresight.Best(hero, p => Vector2.Distance(p, stop), NoWall)
            : _foresight.Best(hero, floor, foe is null ? (p, side) => _ways!.FromWall(p.X, p.Y, side) : NoWall);
        int way = stands && move.Steps > 0 ? move.Way : move.Leap == Leap.Kick ? 0 : move.First;
        bool leaps = move.Leap != Leap.None && (!stands || move.Steps == 0);
        // In front of a wall he stands still, or he would never turn round. Nor does he get away from somebody at the end of what holds him.
        if (foe is not null && stands && !leaps && (floor(feet) < 0.1f && Ahead(feet, way) || IsAtEnd(hero, feet, way))) way = 0;
        if (foe is not null && way == 0 && !leaps)
        {
            // Shots go where he looks.
            int side = foe.Position.X > feet.X ? 1 : -1;
            if (side != (int)hero.direction) way = side;
            if (stands && foe.Position.Y > feet.Y + 1.2f) leaps = _tick % 12 == 0;
        }
        // What has fallen in his way is on no map.
        if (isStuck && stands && foe is null && (way > 0 ? hero.Controller.Collisions.right : way < 0 && hero.Controller.Collisions.left)) leaps |= _tick % 12 == 0;
        if (stands) _stoodAt = GameTime.Now;
        // Kicks between two walls can go on forever: down, and once more.
        else if (GameTime.Now - _stoodAt > LongestClimb) (way, leaps) = (0, false);
        if (Hands is not null) (way, leaps) = Hands.Press(_tick, way, leaps);
        // In the air a machine hears only keys that are pressed anew.
        if (hero.UsingVehicle && !stands && _tick % AnewTicks == 0) way = 0;
        way = Steady(way);
        Keyboard.Feed("Right", way > 0);
        Keyboard.Feed("Left", way < 0);
        Keyboard.Feed("Down", move.Leap == Leap.Drop);
        // What he drives may be too wide for the way on.
        Keyboard.Feed("R", hero.UsingVehicle && stands && foe is null && GameTime.Now - _nearestAt > Wedged && _tick % 12 == 0);
        _jumped = leaps && !_jumped;
        Keyboard.Feed("S", _jumped);
        // A machine stands while it shoots.
        Keyboard.Feed("A", (foe is not null && !(hero.UsingVehicle && (way != 0 || leaps)) || Ahead(feet, way)) && _tick % 25 < 22);
        Whereabouts = string.Create(CultureInfo.InvariantCulture, $"at {feet.X:0.0},{feet.Y:0.0}, {left:0} s from the end, {(foe is null ? "on his way" : $"fighting {foe.SceneObject.Name} at {foe.Position.X:0.0},{foe.Position.Y:0.0}")}, {move} worth {worth:0.0}");
    }

    /// <summary>On a ferry he steers from the middle of one place to that of the next, and shoots at whatever is ahead. Where a fight holds him he waits in the middle of the picture: whoever dives at him is seen longest from there.</summary>
    private void Fly(VarnoCharacter hero, Vector2 feet, Transform? foe)
    {
        const float near = 0.15f;
        var here = new Vector2(MathF.Floor(feet.X) + 0.5f, MathF.Round(feet.Y));
        Vector2 best = here;
        foreach (Vector2 next in new[] { here + Vector2.UnitX, here - Vector2.UnitX, here + Vector2.UnitY, here - Vector2.UnitY })
            if (_ways!.FromFloor(next.X, next.Y) < StageWays.Lost && Worth(next) < Worth(best)) best = next;
        if (foe is null && hero.SceneObject.Get<LockRangeObj>() is { vLockLR: var range } && range.Y - range.X < 2 * StageHelper.Instance.fCameraWHalf + 1) best = here with { X = MathF.Floor((range.X + range.Y) / 2) + 0.5f };
        // Too low above a floor no way is known.
        if (best == here && _ways!.FromFloor(here.X, here.Y) >= StageWays.Lost) best += Vector2.UnitY;
        Vector2 way = best - feet;
        int side = way.X > near ? 1 : way.X < -near ? -1 : 0;
        if (foe is not null && side == 0 && Math.Sign(foe.Position.X - feet.X) is var aim && aim != (int)hero.direction) side = aim;
        Keyboard.Feed("Right", side > 0);
        Keyboard.Feed("Left", side < 0);
        Keyboard.Feed("Up", way.Y > near);
        Keyboard.Feed("Down", way.Y < -near);
        Keyboard.Feed("A", (foe is not null || Ahead(feet, (int)hero.direction)) && _tick % 25 < 22);
        Whereabouts = string.Create(CultureInfo.InvariantCulture, $"flying at {feet.X:0.0},{feet.Y:0.0} to {best.X:0.0},{best.Y:0.0}, {_ways!.FromFloor(feet.X, feet.Y):0} s from the end, {(foe is null ? "alone" : $"fighting {foe.SceneObject.Name}")}");

        float Worth(Vector2 at) => foe is null ? _ways!.FromFloor(at.X, at.Y) : ToShoot(at, foe);
    }

    private static (int, int) Cell(Vector2 place) => ((int)MathF.Floor(place.X), (int)MathF.Round(place.Y));

    /// <summary>The way from here may be gone, as where a floor has fallen: the longer he waits, the less he likes this place, and in the end he takes another way.</summary>
    private void Tire(Vector2 feet)
    {
        (int x, int y) = Cell(feet);
        for (int i = -2; i <= 2; i++) _tiredOf[(x + i, y)] = _tiredOf.GetValueOrDefault((x + i, y)) + HeroMovement.Tick;
    }

    private static float NoWall(Vector2 place, int side) => float.MaxValue;

    /// <summary>Two quick taps the same way would be a dash.</summary>
    private int Steady(int way)
    {
        if (way == _way) return way;
        if (way == _tapped && _tick - _tappedAt < TapTicks) return _way = 0;
        if (way != 0) (_tapped, _tappedAt) = (way, _tick);
        return _way = way;
    }

    /// <summary>Something that can be hit stands in his way.</summary>
    private static bool Ahead(Vector2 feet, int way) => way != 0 && Physics2D.Ray(feet + new Vector2(0, 0.7f), new(way, 0), 1.5f, Layers.Mask("Block", "BlockPlayer")).Found;

    /// <summary>A fight holds him, and he can't go on that way.</summary>
    private static bool IsAtEnd(VarnoCharacter hero, Vector2 feet, int way) => way != 0 && hero.SceneObject.Get<LockRangeObj>() is { vLockLR: var range } && (way > 0 ? range.Y - feet.X : feet.X - range.X) < 1;

    /// <summary>How good a place is to shoot at somebody from.</summary>
    private float ToShoot(Vector2 feet, Transform foe)
    {
        float wide = Math.Abs(foe.Position.X - feet.X), high = Math.Abs(foe.Position.Y - feet.Y);
        // Behind something he comes nearer first, also over walls.
        return IsHidden(feet, foe) ? 3 + Math.Max(wide, high) / 2 : Math.Max(0, wide - _reach) + Math.Max(0, Math.Min(Near, _reach / 2) - wide) + 1.5f * Math.Max(0, high - Aligned);
    }

    private static bool IsHidden(Vector2 feet, Transform foe)
    {
        Vector2 eye = feet + new Vector2(0, 0.8f), to = new Vector2(foe.Position.X, foe.Position.Y + 0.6f) - eye;
        return to.Length() > 0.1f && Physics2D.Ray(eye, Vector2.Normalize(to), to.Length(), Layers.Mask("Block")).Found;
    }

    /// <summary>The nearest foe whom a player would see and aim at, or a boss whom he would look for. He leaves one alone after a while, unless the way is shut. Then he also tries those at whom nobody aims by himself, and looks for some beside the picture.</summary>
    private Transform? Target(Vector2 from)
    {
        if (CameraControl.StillPlace is not { } eye) return null;
        Transform? nearest = null;
        float least = float.MaxValue;
        bool isStuck = GameTime.Now - _nearestAt > Stuck;
        // Some keep their last life for good; nobody aims at them then.
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
            if (entry.mEnemy is { Hp: > 0, IsWorking: true, IsFriend: false } foe && (foe.Hp > 1 || foe.AllowAutoAim || foe is BossController)
                && (foe.AllowAutoAim || isStuck && foe.EnemyData is { n_TYPE: 0 })
                && (IsSeen(foe.Transform.Position - eye, isStuck ? Aside : 0) || isStuck && foe is BossController))
            {
                if (!_met.TryGetValue(foe.Transform, out double met)) _met[foe.Transform] = met = GameTime.Now;
                // First whom he can hit, then at whom nobody aims, then who is behind a wall.
                float far = Vector2.Distance(from, new(foe.Transform.Position.X, foe.Transform.Position.Y)) + (IsHidden(from, foe.Transform) ? 2 * Unaimed : foe.AllowAutoAim ? 0 : Unaimed);
                if ((isStuck && !IsTiredOf(foe, GameTime.Now - met) || GameTime.Now - met < Patience) && far < least) (nearest, least) = (foe.Transform, far);
            }
        return nearest;

        // Whoever can't be hit from here may be hit from a few steps on.
        static bool IsTiredOf(EnemyControllerBase foe, double time) => foe is not BossController && (int)(time / Patience) % 3 == 2;
        static bool IsSeen(Vector3 way, float aside) => Math.Abs(way.X) < StageHelper.Instance.fCameraWHalf + aside && Math.Abs(way.Y) < StageHelper.Instance.fCameraHHalf;
    }

    /// <summary>Lets go of the keys until he may play again.</summary>
    private bool Let()
    {
        _since = null;
        LetGo();
        return true;
    }

    private static void LetGo()
    {
        foreach (string key in new[] { "Right", "Left", "Up", "Down", "A", "S", "R" }) Keyboard.Feed(key, false);
    }
}
