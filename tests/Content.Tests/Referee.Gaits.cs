using Varno.Battle;
using Varno.Content.Bosses;
using Varno.Content.Mobs;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

// What players see of whoever is near: how he moves, and that nobody is where he can't be.
internal sealed partial class Referee
{
    private const int Second = 20, TooOften = 7, TooLong = 3 * Second, Buried = Second / 2, Jerks = 4;
    private const float InSight = 9, Step = 0.03f, Still = 0.002f, Rim = 0.3f, Touch = 1.5f;
    private const int Runs = 700;
    private static readonly int Walk = NameHash.Of("run_loop");

    private readonly Dictionary<EnemyControllerBase, Gait> _gaits = [];
    private readonly Collider2D[] _solid = new Collider2D[1];
    private int _buried, _outside, _health;
    private bool _wasHeld;

    /// <summary>How a foe has moved lately.</summary>
    private sealed class Gait
    {
        public string Id = "";
        public Vector3 At, Drawn;
        public float Seen;
        public int Side, Way, DrawnWay, Jerks, Runs, Outside, Buried;
        public readonly Queue<int> Turns = [], Jumps = [];
    }

    private Gait GaitOf(EnemyControllerBase foe)
    {
        if (!_gaits.TryGetValue(foe, out Gait? gait) || gait.Id != foe.sNetSerialID)
            _gaits[foe] = gait = new() { Id = foe.sNetSerialID, At = foe.Controller.LogicPosition.vec3, Drawn = foe.Transform.Position, Seen = foe.Controller.Seen.X, Side = (int)foe.direction };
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
        // Lifts take him along with each picture, and he walks with each tick: only what is drawn has both at the same moment. Who is hit only shakes.
        float seen = foe.Controller.Seen.X - gait.Seen;
        gait.Seen = foe.Controller.Seen.X;
        int sign = MathF.Abs(seen) > Step ? MathF.Sign(seen) : gait.Way;
        // Whoever digs below the hero goes where he goes, unseen.
        bool isSeen = !foe.VanishStatus;
        int often = Math.Max(Lately(gait.Turns, isSeen && side != gait.Side), Lately(gait.Jumps, isSeen && sign == -gait.Way && sign != 0));
        (gait.Side, gait.Way) = (side, sign);

        // Whoever clings presses against his wall, shots press a squid against one, and whoever flies may press against the hero. In a practice room nobody plays his walk either; in a stage he may be caught between two pits.
        Vector3 who = Hero?.Transform.Position ?? new(float.MaxValue);
        bool runs = (Math.Abs(foe.Motion.Velocity.x) > Runs || hero is not null && !foe.Motion.IgnoreGravity && foe.Animator?.Current().Hash == Walk) && MathF.Abs(way.X) < Still && way.Y < Still && !foe.IsStun && !foe.IsRooted && foe is not (ClingingEnemy or ColanderSquid) && !(foe.Motion.IgnoreGravity && Vector3.Distance(at, who) < Touch);
        gait.Runs = runs ? gait.Runs + 1 : 0;
        // Whoever has followed him to a fight waits at its edge, where nobody sees him.
        Arena picture = Arena.Picture;
        // A ride pushes whoever is in its way, and a bulb that sits on the hero goes where he goes.
        if (Vector3.Distance(at, who) < InSight && Hero?.refRideBaseObj is null)
        {
            if (often >= TooOften && foe is not GarlicBulb { HasHit: true }) Tell(foe, $"turns or jumps to and fro {often} times in a second{Where(foe)}", "turns");
            if (gait.Runs >= TooLong && at.X > picture.Min.X && at.X < picture.Max.X) Tell(foe, $"runs on the spot{Where(foe)}", "runs");
        }

        // What moves carries people along, and may press them; but nobody stays in it, unless he can't move, or a press spares him and comes down around him.
        gait.Buried = foe is not FuseEel && foe.Controller.collisionMask != 0 && foe.EnemyData is { n_TYPE: 0 } && IsBuried(foe.Controller.Collider2D.Bounds.Center) && !_solid[0].Transform.IsBelow(foe.Transform) && !IsPress(_solid[0]) ? gait.Buried + 1 : 0;
        if (gait.Buried >= Buried) Tell(foe, $"is inside {_solid[0].SceneObject.Transform.Parent?.SceneObject.Name}/{_solid[0].SceneObject.Name}{Where(foe)}", "buried");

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

    private string Where(EnemyControllerBase foe) =>
        FormattableString.Invariant($" in status {Moves.Now(foe)} at {foe.Transform.Position.X:0.0},{foe.Transform.Position.Y:0.0}, with the hero at {Hero?.Transform.Position.X:0.0},{Hero?.Transform.Position.Y:0.0}");

    private static bool IsPress(Collider2D solid) => solid.SceneObject.Transform.Parent?.SceneObject.Name.Contains("crusher", StringComparison.Ordinal) == true;

    private bool IsBuried(Vector3 middle) => Physics2D.OverlapBox(new(middle.X, middle.Y), new(0.1f), 0, Layers.Mask("Block"), _solid) > 0;

    /// <summary>Nothing solid has him in it, and whoever stands and may move sees himself.</summary>
    private void CheckHero(VarnoCharacter hero)
    {
        Vector3 middle = hero.AimPosition;
        _buried = IsBuried(middle) ? _buried + 1 : 0;
        if (_buried >= Buried) Faults.TryAdd("buried", FormattableString.Invariant($"the hero is inside {_solid[0].SceneObject.Transform.Parent?.SceneObject.Name}/{_solid[0].SceneObject.Name} at {middle.X:0.0},{middle.Y:0.0}"));
        Arena picture = Arena.Picture;
        bool isOut = hero is { Hp: > 0, bLockInputCtrl: false, IsTeleporting: false } && hero.Legs.Collisions.below && (middle.X < picture.Min.X || middle.X > picture.Max.X || middle.Y < picture.Min.Y || middle.Y > picture.Max.Y);
        _outside = isOut ? _outside + 1 : 0;
        if (_outside >= Buried) Faults.TryAdd("unseen", FormattableString.Invariant($"the hero stands beside the picture at {middle.X:0.0},{middle.Y:0.0}, and it reaches from {picture.Min.X:0.0},{picture.Min.Y:0.0} to {picture.Max.X:0.0},{picture.Max.Y:0.0}"));
    }
}
