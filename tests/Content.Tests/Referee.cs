using Varno.Battle;
using Varno.Content.Mobs;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Looks at the hero and all foes of a stage while it is played.</summary>
internal sealed class Referee(VarnoCharacter? hero = null)
{
    private VarnoCharacter? Hero => hero ?? StageUpdate.GetMainPlayerVC();

    private const int Often = 20;
    private const float Longest = 30, Outside = 10, Everywhere = 9000, Near = 15;

    private readonly Dictionary<EnemyControllerBase, (string Id, int Status, double Since)> _statuses = [];
    private readonly Dictionary<EnemyControllerBase, Vector3> _stood = [];
    private List<Bounds> _pits = [];
    private readonly Dictionary<EnemyControllerBase, Gait> _gaits = [];
    private int _seen, _buried, _health;
    private bool _wasHeld;

    /// <summary>One of each kind for each foe.</summary>
    public Dictionary<string, string> Faults { get; } = [];

    public void Look()
    {
        LookForPits();
        LookForTremblers();
        if (GameLogicUpdateManager.GameFrame == _seen) return;
        _seen = GameLogicUpdateManager.GameFrame;
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
            if (entry.mEnemy is { InGame: true, Activate: true, Hp: > 0 } foe)
            {
                Check(foe);
                CheckGait(foe, ((StageUpdate.EnemyCtrlID.Marks)entry.nEnemyBitParam & (StageUpdate.EnemyCtrlID.Marks.ShowHint | StageUpdate.EnemyCtrlID.Marks.Joined)) == StageUpdate.EnemyCtrlID.Marks.ShowHint);
            }
        if (Hero is { } hero) CheckHero(hero);
    }

    // What players see of whoever is near.

    private const int Second = 20, TooOften = 7, TooLong = 3 * Second, Buried = Second / 2, Jerks = 4;
    private const float InSight = 9, Step = 0.03f, Still = 0.002f, Rim = 0.3f, Touch = 1.5f;
    private const int Runs = 700;

    /// <summary>How a foe has moved lately.</summary>
    private sealed class Gait
    {
        public string Id = "";
        public Vector3 At, Drawn;
        public int Side, Way, DrawnWay, Jerks, Runs, Outside;
        public readonly Queue<int> Turns = [], Jumps = [];
        public readonly Queue<string> Trace = [];
    }

    private Gait GaitOf(EnemyControllerBase foe)
    {
        if (!_gaits.TryGetValue(foe, out Gait? gait) || gait.Id != foe.sNetSerialID)
            _gaits[foe] = gait = new() { Id = foe.sNetSerialID, At = foe.Controller.LogicPosition.vec3, Drawn = foe.Transform.Position, Side = (int)foe.direction };
        return gait;
    }

    /// <summary>As long as a script holds them, nobody is drawn to and fro, or hurts anybody.</summary>
    private void LookForTremblers()
    {
        bool isHeld = !StageHelper.Instance.bEnemyActive;
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
        {
            if (entry.mEnemy is not { InGame: true, Hp: > 0 } foe) continue;
            Gait gait = GaitOf(foe);
            Vector3 way = foe.Transform.Position - gait.Drawn;
            gait.Drawn = foe.Transform.Position;
            if (!isHeld || !_wasHeld) gait.Jerks = gait.DrawnWay = 0;
            if (!isHeld || foe.Activate || MathF.Abs(way.X) + MathF.Abs(way.Y) < Step) continue;
            int sign = MathF.Abs(way.X) > MathF.Abs(way.Y) ? MathF.Sign(way.X) : 2 * MathF.Sign(way.Y);
            if (sign == -gait.DrawnWay && ++gait.Jerks >= Jerks) Tell(foe, $"trembles during a talk{Where(foe)}", "tremble");
            gait.DrawnWay = sign;
        }
        if (isHeld && _wasHeld && Hero is { } held && held.Hp < _health) Faults.TryAdd("held", "the hero is hurt while a script holds everybody");
        (_wasHeld, _health) = (isHeld, Hero?.Hp ?? 0);
    }

    /// <summary>Near the hero nobody turns or jumps to and fro, and nobody runs without getting on. In a fight whoever belongs to it is in the picture.</summary>
    private void CheckGait(EnemyControllerBase foe, bool isOfFight)
    {
        Gait gait = GaitOf(foe);
        Vector3 at = foe.Controller.LogicPosition.vec3, way = at - gait.At;
        (gait.At, int side) = (at, (int)foe.direction);
        int sign = MathF.Abs(way.X) > Step ? MathF.Sign(way.X) : gait.Way;
        int often = Math.Max(Lately(gait.Turns, side != gait.Side), Lately(gait.Jumps, sign == -gait.Way && sign != 0));
        (gait.Side, gait.Way) = (side, sign);
        gait.Trace.Enqueue(FormattableString.Invariant($"{Moves.Now(foe)}:{at.X:0.00},{at.Y:0.00}{(side > 0 ? '>' : '<')}{foe.Motion.Velocity.x / 1000f:0.0},{foe.Motion.Velocity.y / 1000f:0.0}"));
        if (gait.Trace.Count > 100) gait.Trace.Dequeue();

        // Whoever clings presses against his wall, and whoever flies may press against the hero.
        Vector3 hero = Hero?.Transform.Position ?? new(float.MaxValue);
        bool runs = Math.Abs(foe.Motion.Velocity.x) > Runs && MathF.Abs(way.X) < Still && !foe.IsStun && !foe.IsRooted && foe is not ClingingEnemy && !(foe.Motion.IgnoreGravity && Vector3.Distance(at, hero) < Touch);
        gait.Runs = runs ? gait.Runs + 1 : 0;
        // A ride pushes whoever is in its way.
        if (Vector3.Distance(at, hero) < InSight && Hero?.refRideBaseObj is null)
        {
            if (often >= TooOften) Tell(foe, $"turns or jumps to and fro {often} times in a second{Where(foe)}", "turns");
            if (gait.Runs >= TooLong) Tell(foe, $"runs on the spot{Where(foe)}", "runs");
        }

        Arena picture = Arena.Picture;
        Vector3 middle = foe.AimPosition;
        bool isOut = Fight.Now.IsHeld && isOfFight && foe.AllowAutoAim && (middle.X < picture.Min.X - Rim || middle.X > picture.Max.X + Rim || middle.Y < picture.Min.Y - Rim || middle.Y > picture.Max.Y + Rim);
        gait.Outside = isOut ? gait.Outside + 1 : 0;
        if (gait.Outside >= TooLong) Tell(foe, $"is out of its fight's picture{Where(foe)}", "outside");
    }

    /// <summary>How often that has been within the last second.</summary>
    private int Lately(Queue<int> times, bool isNow)
    {
        if (isNow) times.Enqueue(_seen);
        while (times.TryPeek(out int then) && then <= _seen - Second) times.Dequeue();
        return times.Count;
    }

    private string Where(EnemyControllerBase foe) => string.Join(" ", GaitOf(foe).Trace.Where((_, i) => i > 88 || i % 8 == 0)) + Dbg(foe) +
        FormattableString.Invariant($" in status {Moves.Now(foe)} at {foe.Transform.Position.X:0.0},{foe.Transform.Position.Y:0.0}, with the hero at {Hero?.Transform.Position.X:0.0},{Hero?.Transform.Position.Y:0.0}");

    private static string Dbg(EnemyControllerBase foe)
    {
        string s = "";
        foreach (Vector2 way in new[] { Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY })
            if (VarnoBattleUtility.RaycastIgnoreSelf(new(foe.AimPosition.X, foe.AimPosition.Y), way, 1, foe.Controller.collisionMask, foe.Transform) is { Found: true } hit) s += $" [{way.X},{way.Y}: {hit.Distance:0.00} {hit.Collider!.SceneObject.Transform.Parent?.SceneObject.Name}/{hit.Collider.SceneObject.Name} {hit.Collider.SceneObject.Layer}]";
        return s;
    }

    /// <summary>Nothing solid has him in it.</summary>
    private void CheckHero(VarnoCharacter hero)
    {
        Vector3 middle = hero.AimPosition;
        _buried = Physics2D.OverlapBox(new(middle.X, middle.Y), new(0.1f), 0, Layers.Mask("Block"), _solid) > 0 ? _buried + 1 : 0;
        if (_buried >= Buried) Faults.TryAdd("buried", FormattableString.Invariant($"the hero is inside {_solid[0].SceneObject.Transform.Parent?.SceneObject.Name}/{_solid[0].SceneObject.Name} at {middle.X:0.0},{middle.Y:0.0}"));
    }

    private readonly Collider2D[] _solid = new Collider2D[1];

    /// <summary>Jar Hoppers may fall where the stage says so, whoever is pushed in has been hit before, and whose floor falls or moves on does nothing wrong. What rolls away is out of sight, and what Wardens throw may end anywhere.</summary>
    private void LookForPits()
    {
        if (GameLogicUpdateManager.GameFrame / Often != _seen / Often) _pits = [.. Scenes.FindAll<DeadAreaEvent>().Where(pit => pit.Data.bCheckEnemy).Select(pit => pit.SceneObject.Get<BoxCollider2D>()!.Bounds)];
        if (Hero is not { } hero) return;
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
        {
            if (entry.mEnemy is not { InGame: true, Activate: true, Hp: > 0, DmgHp: 0, EnemyData.n_TYPE: 0 } foe || foe.IsImmunityDeadArea() || foe is JarHopper { Motion.AvoidsPits: false }) continue;
            Vector3 at = foe.Transform.Position;
            if (foe.Controller.Collisions.below) _stood[foe] = at;
            if (MathF.Abs(at.X - hero.Transform.Position.X) < Near && _pits.Exists(pit => at.X >= pit.Min.X && at.X <= pit.Max.X && at.Y >= pit.Min.Y && at.Y <= pit.Max.Y)
                && (!_stood.TryGetValue(foe, out Vector3 floor) || HasFloor(floor))) Tell(foe, $"falls into the pit at {at.X:0},{at.Y:0}", "pit");
        }

        static bool HasFloor(Vector3 at) => Physics2D.Ray(new(at.X, at.Y + 0.5f), -Vector2.UnitY, 1, Layers.Mask("Block", "SemiBlock")).Found;
    }

    private void Check(EnemyControllerBase foe)
    {
        if (foe.Hp > foe.MaxHp) Tell(foe, $"has {foe.Hp} health, and {foe.MaxHp} at most", "health");
        if (foe is not BossController warden) return;

        int status = Moves.Now(warden);
        if (!_statuses.TryGetValue(foe, out var last) || (last.Id, last.Status) != (foe.sNetSerialID, status)) _statuses[foe] = (foe.sNetSerialID, status, GameTime.Now);
        else if (GameTime.Now - last.Since > Longest) Tell(foe, $"has been in status {status} for {Longest} s", "status");

        if (Hero?.SceneObject.Get<LockRangeObj>() is not { vLockLR: var width, vLockTB: var height } || width.X < -Everywhere) return;
        Vector3 at = foe.Controller.LogicPosition.vec3;
        if (at.X < width.X - Outside || at.X > width.Y + Outside || at.Y < height.X - Outside || at.Y > height.Y + Outside) Tell(foe, $"is at {at.X:0},{at.Y:0}, and the room reaches from {width.X:0},{height.X:0} to {width.Y:0},{height.Y:0}", "place");
    }

    private void Tell(EnemyControllerBase foe, string what, string kind) => Faults.TryAdd($"{foe.EnemyID} {kind}", $"{foe.EnemyID} {foe.EnemyData!.s_NAME} {what}");
}
