using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>
/// Somebody who gets out of the way of a move with the keys of a player. He plays what he could do among all that comes at him, and sees each thing a moment after it is there.
/// Whatever came the last times he expects.
/// </summary>
internal sealed class Learner(VarnoCharacter hero, EnemyControllerBase warden, float left, float right)
{
    /// <summary>Ticks.</summary>
    private const int Ahead = 24, Farther = 70, Reacts = 3, GroundDash = 10, AirDash = 6, FirstSteps = 4, Tap = 6;
    /// <summary>How a Blade's row hits.</summary>
    private const int Melee = 2;
    private const float Tick = HeroMovement.Tick, Half = HeroMovement.Width / 2, Tall = HeroMovement.Height, Step = Motion.StepSpeed / 1000f, Walk = HeroMovement.WalkSpeed / 1000f;
    private const float Dash = HeroMovement.DashSpeed / 1000f, Jump = HeroMovement.JumpSpeed / 1000f, Pull = HeroMovement.GravityOfTick / 1000f, Fall = HeroMovement.FastestFall / 1000f;
    private const float Margin = 0.3f, Nowhere = 9, Piece = 0.8f, Beyond = 3.5f, Edge = 2.5f, Place = 1.6f, Slash = 2.2f;
    /// <summary>Ticks. Whoever stays at one place for longer is found there by whatever was sent to him.</summary>
    private const int Patience = 50;

    private enum Act { Walks, Ducks, Jumps, Dashes, DashJumps, DuckJumps }

    /// <summary>After so many ticks one way he does that and steers another way. So many ticks after a jump he jumps or dashes once more.</summary>
    private readonly record struct Plan(int Way, int Delay, Act Act, int Then, int Long = 0, int Again = 0, bool DashesAgain = false)
    {
        public bool Leaps => Act is Act.Jumps or Act.DashJumps or Act.DuckJumps;
        /// <summary>Each time he likes other plans a little less.</summary>
        public float Whim(int time) => (uint)((Way * 7 + Delay * 31 + (int)Act * 101 + Then * 17 + Long * 13 + Again * 59 + 997) * (time * 2654435761 % 9973)) % 1000 / 25_000f;
    }

    private readonly record struct Box(Vector2 Middle, Vector2 Half)
    {
        public float Gap(Vector2 middle, Vector2 half)
        {
            Vector2 gap = Vector2.Abs(Middle - middle) - Half - half;
            return Math.Max(gap.X, gap.Y);
        }
    }

    private sealed class Sight
    {
        public Vector2 At, Speed;
        public float Pull, Flown;
        public int Since, Last;
    }

    /// <summary>Where it goes, how far it still flies, and how wide it bursts then. Whoever dashes gets through what a Warden carries.</summary>
    private readonly record struct Threat(Box[] Boxes, Vector2 Speed, float Pull, bool IsCarried, float Left, float Burst, bool Lands);

    private static readonly List<Plan> OnGround = [], InAir = [], InDash = [];

    /// <summary>What was where, so many ticks after the move began, and for how long it had been there.</summary>
    private readonly List<Dictionary<int, List<(Box Box, bool IsCarried, int Age)>>> _times = [];
    private readonly Dictionary<BulletBase, Sight> _seen = [];
    private readonly List<Threat> _threats = [];
    private int _tick, _dashed, _side, _way, _tapped, _tappedAt;
    private bool _jumps, _dashes;
    private float _behind, _goal, _pull;
    /// <summary>Where he is since so many ticks.</summary>
    private (float X, int Ticks) _place;

    static Learner()
    {
        int[] ways = [0, 1, -1];
        foreach (int way in ways)
            foreach (int delay in way == 0 ? [Ahead] : new[] { 2, 4, 7, 11, 16, Ahead }) OnGround.Add(new(way, delay, Act.Walks, 0));
        foreach (int delay in new[] { 0, 2, 4, 6, 8 }) OnGround.Add(new(0, delay, Act.Ducks, 0));
        foreach (int then in ways)
        {
            foreach (int delay in new[] { 1, 2, 3, 4, 5, 7, 9, 12 }) OnGround.Add(new(0, delay, Act.DuckJumps, then));
            foreach (int delay in new[] { 0, 1, 3, 5, 8 })
                foreach (Act act in new[] { Act.Walks, Act.DashJumps }) InDash.Add(new(0, delay, act, then));
            foreach (int way in ways)
            {
                foreach (int delay in way == 0 ? [0, 2, 4, 7, 10] : new[] { 2, 4, 7, 10 })
                {
                    foreach (int again in new[] { 0, 5, 9, 12 })
                        foreach (bool dashes in then != 0 && again != 0 ? [false, true] : new[] { false }) OnGround.Add(new(way, delay, Act.Jumps, then, 0, again, dashes));
                    if (then == 0) continue;
                    OnGround.Add(new(way, delay, Act.DashJumps, then));
                    foreach (int length in new[] { 4, 7, GroundDash }) OnGround.Add(new(way, delay, Act.Dashes, then, length));
                }
                foreach (int delay in new[] { 0, 3, 6, 10 })
                    foreach (Act act in then == 0 ? [Act.Walks, Act.Jumps] : new[] { Act.Walks, Act.Jumps, Act.Dashes }) InAir.Add(new(way, delay, act, then, AirDash));
            }
        }
    }

    /// <summary>What is so near that it may have hit him.</summary>
    public string Near { get; private set; } = "";

    /// <summary>One time he keeps moving, another time he tries to get behind the Warden.</summary>
    private bool Runs => _times.Count % 3 == 2;
    private bool Passes => _times.Count % 3 == 0;

    /// <summary>The move begins once more.</summary>
    public void Begin()
    {
        _times.Add([]);
        _seen.Clear();
        (_tick, _way, _tapped, _tappedAt, _jumps, _dashes) = (0, 0, 0, -Tap, false, false);
        float him = warden.Transform.Position.X;
        _side = him > Feet.X ? -1 : 1;
        _behind = Math.Clamp(him - _side * Beyond, left + 1, right - 1);
    }

    /// <summary>He wants to win, and comes nearer when he has nobody in reach.</summary>
    public bool Hunts { get; init; }

    /// <summary>With a Blade he goes up to the Warden himself: it aims at whoever is several steps away, and never gets at those who fly above him.</summary>
    private bool HasBlade => hero.Slots.Weapon.BulletData is { n_TYPE: Melee };
    private bool Reaches => HasBlade ? MathF.Abs(warden.Transform.Position.X - Feet.X) < Slash : hero.PlayerAutoAimSystem?.AutoAimTarget is not null;

    /// <summary>Whom he could hit, nearest first.</summary>
    private float? Prey => HasBlade ? warden.Transform.Position.X : Fight.Now.Foes.Select(static foe => foe.mEnemy).OfType<EnemyControllerBase>().Where(static foe => foe is { InGame: true, Hp: > 0, AllowAutoAim: true })
        .Select(static foe => (float?)foe.Transform.Position.X).MinBy(x => MathF.Abs(x!.Value - Feet.X));

    private Vector2 Feet => new(hero.Legs.LogicPosition.vec3.X, hero.Legs.LogicPosition.vec3.Y);

    /// <summary>Holds the keys for the next tick.</summary>
    public void Go()
    {
        _tick++;
        Look();
        Vector2 feet = Feet;
        _place = MathF.Abs(feet.X - _place.X) > Place ? (feet.X, 0) : (_place.X, _place.Ticks + 1);
        bool stands = hero.Motion.Stands, dashing = hero.Dash.IsDashing;
        _dashed = dashing ? _dashed + 1 : 0;
        if ((_side > 0 ? right - feet.X : feet.X - left) < 2 || (warden.Transform.Position.X - feet.X) * _side is > 0 and < Edge) _side = -_side;
        float? prey = !Hunts || Reaches ? null : Prey;
        _goal = prey ?? (Passes ? _behind : Haven(feet));
        _pull = (prey is not null || Passes ? 0.2f : 0.04f) / Ahead;
        (Plan Plan, float Cost) best = (default, float.MaxValue);
        foreach (Plan plan in dashing ? InDash : stands ? OnGround : InAir)
        {
            if (!stands && (plan.Leaps || plan.Act == Act.Dashes) && (hero.Dash.Chance < 1 || dashing)) continue;
            float cost = Cost(plan, feet, stands, dashing) + plan.Whim(_times.Count - 1);
            if (Runs && !dashing && (plan.Delay == 0 ? plan.Then : plan.Way) != _side) cost += 0.08f;
            if (cost < best.Cost) best = (plan, cost);
        }
        Press(best.Plan, dashing);
    }

    private void Press(Plan plan, bool dashing)
    {
        bool now = plan.Delay == 0;
        int way = Steady(now ? plan.Then : dashing ? (int)hero.direction : plan.Way);
        Keyboard.Feed("Left", way < 0);
        Keyboard.Feed("Right", way > 0);
        Keyboard.Feed("Down", plan.Act == (now ? Act.Ducks : Act.DuckJumps));
        Keyboard.Feed("S", _jumps = now && plan.Leaps && !_jumps);
        Keyboard.Feed("D", _dashes = dashing ? !now || plan.Act == Act.DashJumps : now && (plan.Act == Act.DashJumps || plan.Act == Act.Dashes && !_dashes));
    }

    /// <summary>Two quick taps the same way would be a dash.</summary>
    private int Steady(int way)
    {
        if (way == _way) return way;
        if (way == _tapped && _tick - _tappedAt < Tap) return _way = 0;
        if (way != 0) (_tapped, _tappedAt) = (way, _tick);
        return _way = way;
    }

    /// <summary>Where least has come down before, if it isn't far.</summary>
    private float Haven(Vector2 feet)
    {
        var danger = new float[(int)(right - left) + 1];
        foreach (var time in _times.SkipLast(1))
            for (int tick = _tick + 4; tick < _tick + Farther; tick += 2)
                foreach ((Box box, _, _) in time.GetValueOrDefault(tick) ?? [])
                    if (box.Middle.Y - box.Half.Y < feet.Y + Tall)
                        for (int at = Math.Max(0, (int)(box.Middle.X - box.Half.X - Half - left)); at < danger.Length && at + left < box.Middle.X + box.Half.X + Half; at++) danger[at] += 1f / (_times.Count - 1);
        int best = Enumerable.Range(1, danger.Length - 2).MinBy(at => danger[at] + 0.3f * MathF.Abs(left + at + 0.5f - feet.X));
        return danger[best] + 1 < danger[Math.Clamp((int)(feet.X - left), 0, danger.Length - 1)] ? left + best + 0.5f : feet.X;
    }

    /// <summary>Plays a plan ahead. What hits him soon is worst.</summary>
    private float Cost(Plan plan, Vector2 feet, bool stands, bool dashing)
    {
        float x = feet.X, y = feet.Y, floor = stands ? y : Floor(feet), rise = stands || dashing ? 0 : hero.Motion.Velocity.y / 1000f, speed = hero.Dash.IsDash && !stands ? Dash : Walk;
        float cost = plan.Act == Act.Walks ? 0 : 0.04f - 0.002f * plan.Delay;
        int dashes = dashing ? Math.Min(plan.Delay, (stands ? GroundDash : AirDash) - _dashed) : 0, side = (int)hero.direction, walked = MathF.Abs(hero.Motion.Velocity.x) > Motion.StepSpeed ? FirstSteps : 0, flown = 0;
        bool acts = false, ducks = plan.Act == Act.DuckJumps;
        for (int t = 1; t <= Ahead; t++)
        {
            if (t > plan.Delay && !acts)
            {
                acts = true;
                if (plan.Leaps) (rise, stands, speed, dashes) = (Jump - Pull, false, plan.Act == Act.DashJumps ? Dash : speed, 0);
                if (plan.Act == Act.Dashes) (dashes, side) = (plan.Long, plan.Then);
                ducks = plan.Act == Act.Ducks;
            }
            else if (plan.Again > 0 && acts && !stands && ++flown == plan.Again)
            {
                if (plan.DashesAgain) (dashes, side) = (AirDash, plan.Then);
                else rise = Jump - Pull;
            }
            bool dash = dashes-- > 0;
            if (dash) (x, rise) = (x + side * Dash * Tick, 0);
            else
            {
                // Whatever comes after a dash or a leap is thought of then.
                int way = !acts ? plan.Way : stands && plan.Act != Act.Walks ? 0 : plan.Then;
                x += way * (!stands ? speed : walked++ < FirstSteps ? Step : Walk) * Tick;
                if (!stands)
                {
                    rise = Math.Max(rise + Pull, -Fall);
                    y += rise * Tick;
                    if (y <= floor) (y, rise, stands) = (floor, 0, true);
                }
            }
            x = Math.Clamp(x, left + Half, right - Half);
            var half = new Vector2(Half, dash || stands && ducks ? Tall / 4 : Tall / 2);
            var middle = new Vector2(x, y + half.Y);
            foreach (Threat threat in _threats) cost += Fear(Gap(threat, t * Tick, middle, half, dash, floor), t);
            foreach (var time in _times.SkipLast(1))
                if (time.TryGetValue(_tick + t, out var boxes))
                    foreach ((Box box, bool carried, int age) in boxes)
                        if (age < t + Reacts && !(carried && dash)) cost += Fear(box.Gap(middle, half), t) / 2;
            // Room to run on.
            cost += 0.004f * (Math.Max(0, 4 - MathF.Abs(x - warden.Transform.Position.X)) + Math.Max(0, Edge - Math.Min(x - left, right - x))) + _pull * MathF.Abs(x - _goal);
        }
        if (_place.Ticks > Patience) cost += 0.02f * (_place.Ticks - Patience) * MathF.Max(0, Place - MathF.Abs(x - _place.X));
        return cost;
    }

    private static float Fear(float gap, int tick) => gap <= 0 ? 100f / (tick + 2) : gap < Margin ? (Margin - gap) * 20 / (tick + 2) : 0;

    private static float Gap(in Threat threat, float time, Vector2 middle, Vector2 half, bool dashes, float floor)
    {
        if (threat.IsCarried && dashes) return Nowhere;
        float speed = threat.Speed.Length(), burst = 0, near = Nowhere;
        Vector2 moved = threat.Speed * time + new Vector2(0, threat.Pull * time * time / 2);
        if (speed * time > threat.Left)
        {
            if (threat.Burst <= 0 || speed * (time - 3 * Tick) > threat.Left) return Nowhere;
            burst = threat.Burst;
        }
        foreach (Box box in threat.Boxes)
        {
            Vector2 at = box.Middle + moved;
            if (threat.Lands && at.Y + box.Half.Y < floor)
            {
                if (threat.Burst <= 0 || at.Y < floor - MathF.Abs(threat.Speed.Y) * 3 * Tick) continue;
                (burst, at.Y) = (threat.Burst, floor);
            }
            near = Math.Min(near, new Box(at, Vector2.Max(box.Half, new(burst))).Gap(middle, half));
        }
        return near;
    }

    private static float Floor(Vector2 feet) => Physics2D.Ray(feet + new Vector2(0, 0.1f), -Vector2.UnitY, 30, Layers.Mask("Block", "SemiBlock")) is { Found: true } floor ? floor.Point.Y : feet.Y;

    /// <summary>All that can hurt him, and where it goes.</summary>
    private void Look()
    {
        _threats.Clear();
        Near = "";
        foreach (StageUpdate.EnemyCtrlID foe in Fight.Now.Foes)
            if (foe.mEnemy is { InGame: true, IsFriend: false } one)
                foreach (CollideBullet box in one.SceneObject.GetAllBelow<CollideBullet>()) See(box, true);
        foreach (BulletBase shot in Fight.Now.Bullets) See(shot, false);
        foreach (BulletBase gone in _seen.Keys.Where(shot => _seen[shot].Last != _tick).ToArray()) _seen.Remove(gone);
    }

    private void See(BulletBase shot, bool isCarried)
    {
        if (shot.bIsEnd || (((IContactHandler2D)shot).ContactMask & Layers.Mask("Player")) == 0) return;
        Collider2D? area = shot is CollideBullet box ? box.GetHitCollider() : shot.SceneObject.Get<CapsuleCollider2D>();
        if (area is not { ComponentEnabled: true }) return;
        SKILL_TABLE row = shot.GetBulletData;
        Vector2 at = new(shot.Transform.Position.X, shot.Transform.Position.Y);
        if (!_seen.TryGetValue(shot, out Sight? sight)) _seen[shot] = sight = new() { At = at, Since = _tick, Speed = shot is BasicBullet ? new Vector2(shot.Direction.X, shot.Direction.Y) * row.n_SPEED : default };
        else if (sight.Last == _tick) return;
        else
        {
            Vector2 speed = (at - sight.At) / Tick;
            // Only what falls goes on like that.
            sight.Pull = _tick - sight.Since > 2 && (speed.Y - sight.Speed.Y) / Tick is var pull and < -8 and > -80 ? pull : 0;
            (sight.Flown, sight.At, sight.Speed) = (sight.Flown + Vector2.Distance(at, sight.At), at, speed);
        }
        sight.Last = _tick;
        int age = _tick - sight.Since;
        Box[] boxes = Boxes(area);
        var now = _times[^1].TryGetValue(_tick, out var list) ? list : _times[^1][_tick] = [];
        foreach (Box one in boxes) now.Add((one, isCarried, age));
        if (Array.Exists(boxes, one => one.Gap(Feet + new Vector2(0, Tall / 2), new(Half, Tall / 2)) < Margin)) Near += $" {row.n_ID} {row.s_MODEL}";
        if (age < Reacts) return;
        float flies = shot is BasicBullet basic && row.n_ROLLBACK == 0 && row.f_DISTANCE > 0 ? Math.Max(0, (basic.FreeDISTANCE > 0 ? basic.FreeDISTANCE : row.f_DISTANCE) - sight.Flown) : float.MaxValue;
        _threats.Add(new(boxes, sight.Speed, sight.Pull, isCarried, flies, shot is BasicBullet ? row.f_RANGE : 0, shot is BasicBullet and not (HoppingBullet or CrawlingBullet)));
    }

    /// <summary>What lies aslant is a row of pieces.</summary>
    private static Box[] Boxes(Collider2D area)
    {
        Bounds bounds = area.Bounds;
        Vector2 middle = new(bounds.Center.X, bounds.Center.Y);
        (float sin, float cos) = MathF.SinCos(area.Transform.Euler.Z * MathF.PI / 180);
        if (area is not BoxCollider2D box || MathF.Abs(sin * cos) < 0.05f) return [new(middle, new(bounds.Max.X - middle.X, bounds.Max.Y - middle.Y))];
        Vector3 scale = Vector3.Abs(area.Transform.WorldScale);
        (float length, float thick) = (box.Size.X * scale.X, box.Size.Y * scale.Y / 2);
        int count = Math.Max(1, (int)(length / Piece));
        Vector2 half = new(Piece / 2 * MathF.Abs(cos) + thick * MathF.Abs(sin), Piece / 2 * MathF.Abs(sin) + thick * MathF.Abs(cos));
        return [.. Enumerable.Range(0, count).Select(i => new Box(middle + new Vector2(cos, sin) * (((i + 0.5f) / count - 0.5f) * length), half))];
    }
}
