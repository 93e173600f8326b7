using System.Numerics;
using System.Runtime.InteropServices;
using Varno.Battle;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>What a hero can do next: walk some ticks, then perhaps jump, and steer one way and then another until he lands.</summary>
internal readonly record struct Move(int Way, int Steps, Leap Leap, int First, int Turn, int Then);

internal enum Leap { None, Jump, Drop, Kick }

/// <summary>Plays a hero's moves ahead among the solids around him, also those that move.</summary>
internal sealed class Foresight
{
    private const float Half = HeroMovement.Width / 2, Skin = 0.02f, Tread = 0.2f, StepUp = 0.3f, Sight = 16, Walk = HeroMovement.WalkSpeed / 1000f, Jump = HeroMovement.JumpSpeed / 1000f;
    private const float Pull = HeroMovement.GravityOfTick / 1000f, FastestFall = HeroMovement.FastestFall / 1000f;
    /// <summary>How far even a spring throws him within a tick.</summary>
    private const float Furthest = 2;
    private const int Columns = 2 * (int)Sight, Rows = Columns / RowHeight, RowHeight = 2;
    private const int MostTicks = 60, KickFlies = 2, DropTicks = 4, FirstTurn = 3;
    /// <summary>Seconds that are worth less than those of the way: nobody shall wait where he could go on.</summary>
    private const float Haste = 0.5f;
    /// <summary>So much of him must be on something that moves.</summary>
    private const float Grip = 0.3f;
    /// <summary>Whoever can walk doesn't jump.</summary>
    private const float Effort = 0.3f;

    private readonly record struct Solid(Vector2 Min, Vector2 Max, Vector2 Speed, bool IsLedge);
    /// <summary>Side tells at which wall he is, Floor what he stands on.</summary>
    private record struct Body(float X, float Y, float Rise, int Side, int Floor);
    /// <summary>How far a move has come, and what the best wall is worth that he has touched on the way.</summary>
    private readonly record struct Flight(Body Body, int Ticks, int Flown, float Touched, bool Flies);
    private sealed record Stop(Vector2 Feet, Stop? Before);

    /// <summary>In place of the number of a solid: he is in the air, or nobody has looked yet what he stands on.</summary>
    private const int Flying = -1, Standing = -2;

    private const int MostPlaces = 200;

    private static readonly List<Move> OnGround = [], InAir = [], Hops = [];
    private readonly Collider2D[] _found = new Collider2D[256];
    private readonly List<Solid> _solids = [];
    private readonly List<(Bounds Area, Vector2 Push)> _winds = [];
    /// <summary>The numbers of those that somebody could touch within a tick, for each place in his sight, row by row.</summary>
    private readonly List<int>[] _near = [.. Enumerable.Range(0, Columns * Rows).Select(_ => new List<int>())];
    /// <summary>Until their turn, as moves that begin in the same way do.</summary>
    private readonly Dictionary<Move, Flight> _begun = [];
    private Vector2 _corner;
    private Dictionary<Collider2D, (Vector2 Corner, Vector2 Speed)> _before = [];
    private int _tick;

    static Foresight()
    {
        List<(int First, int Turn, int Then)> steering = [.. from first in new[] { 1, 0, -1 } from then in new[] { 1, 0, -1 } from turn in new[] { FirstTurn, 2 * FirstTurn, 3 * FirstTurn, 4 * FirstTurn } where first != then || turn == FirstTurn select (first, turn, then)];
        OnGround.Add(new(0, 4, Leap.None, 0, 0, 0));
        foreach (int way in new[] { 1, -1 })
            for (int steps = 1; steps <= 6; steps++)
                foreach (int then in new[] { way, 0 }) OnGround.Add(new(way, steps, Leap.None, way, FirstTurn, then));
        foreach (int way in new[] { 1, -1 }) Hops.Add(new(way, 5, Leap.None, way, FirstTurn, way));
        foreach ((int first, int turn, int then) in steering)
        {
            if (turn is FirstTurn or 3 * FirstTurn) Hops.Add(new(0, 0, Leap.Jump, first, turn, then));
            for (int steps = -5; steps <= 5; steps++) OnGround.Add(new(Math.Sign(steps), Math.Abs(steps), Leap.Jump, first, turn, then));
            OnGround.Add(new(0, 0, Leap.Drop, first, turn, then));
            InAir.Add(new(0, 0, Leap.None, first, turn, then));
            InAir.Add(new(0, 0, Leap.Kick, first, turn, then));
        }
    }

    /// <summary>Takes in what is around the hero, once a tick.</summary>
    public void Look(VarnoCharacter hero, int tick)
    {
        Vector2 feet = Feet(hero);
        int solid = hero.Controller.collisionMask, ledge = hero.Controller.collisionMaskThrough, passed = Math.Max(1, tick - _tick);
        int count = Physics2D.OverlapBox(feet, new(2 * Sight, 2 * Sight), 0, solid | ledge, _found);
        var now = new Dictionary<Collider2D, (Vector2 Corner, Vector2 Speed)>();
        _solids.Clear();
        foreach (Collider2D c in _found.AsSpan(0, count))
        {
            if (c.IsTrigger || c.SceneObject == hero.SceneObject || c.SceneObject == hero.Legs.SceneObject) continue;
            Bounds box = c.Bounds;
            // A gate is open for whoever comes from its other side.
            if (c.SceneObject.Get<StageBlockWall>() is { SemiBlockMode: not 0 } gate && gate.isBlockLeft() == feet.X > box.Center.X) continue;
            Vector2 min = new(box.Min.X, box.Min.Y), speed = default;
            if (_before.TryGetValue(c, out var old)) speed = Vector2.Lerp(old.Speed, (min - old.Corner) / (passed * HeroMovement.Tick), 0.5f);
            now[c] = (min, speed);
            Vector2 max = new(box.Max.X, box.Max.Y);
            if (c.Transform.Rotation == Quaternion.Identity) _solids.Add(new(min, max, speed, (solid & 1 << c.SceneObject.Layer) == 0));
            else AddSlope(min, max, solid | ledge);
        }
        _winds.Clear();
        foreach (EventPointBase point in Fight.Now.Events)
            if (point is MapObjEvent { Wind: var wind } && wind != default && point.SceneObject.Get<BoxCollider2D>() is { } air) _winds.Add((air.Bounds, new(wind.X, wind.Y)));
        (_before, _tick, _corner) = (now, tick, feet - new Vector2(Sight));
        foreach (List<int> near in _near) near.Clear();
        for (int i = 0; i < _solids.Count; i++) Enter(i);
    }

    /// <summary>What moves is wherever it can come while a move lasts. The outer places go on for ever.</summary>
    private void Enter(int solid)
    {
        Solid s = _solids[solid];
        Vector2 way = s.Speed * (MostTicks * HeroMovement.Tick), min = s.Min + Vector2.Min(way, default), max = s.Max + Vector2.Max(way, default);
        (int left, int right) = (Column(min.X - Half - 1), Column(max.X + Half + 1));
        (int bottom, int top) = (Row(min.Y - HeroMovement.Height - Furthest - StepUp), Row(max.Y + Furthest + StepUp));
        for (int row = bottom; row <= top; row++)
            for (int column = left; column <= right; column++) _near[row * Columns + column].Add(solid);
    }

    private int Column(float x) => Math.Clamp((int)(x - _corner.X), 0, Columns - 1);
    private int Row(float y) => Math.Clamp((int)((y - _corner.Y) / RowHeight), 0, Rows - 1);

    private ReadOnlySpan<int> Near(float x, float y) => CollectionsMarshal.AsSpan(_near[Row(y) * Columns + Column(x)]);

    /// <summary>A slope is a row of small steps.</summary>
    private void AddSlope(Vector2 min, Vector2 max, int mask)
    {
        for (float x = min.X; x < max.X; x += Tread)
            if (Physics2D.Ray(new(x + Tread / 2, max.Y + Skin), new(0, -1), max.Y - min.Y, mask) is { Found: true, Point.Y: var top }) _solids.Add(new(new(x, top - Skin), new(x + Tread, top), default, true));
    }

    public static Vector2 Feet(VarnoCharacter hero)
    {
        Vector3 at = hero.Legs.LogicPosition.vec3;
        return new(at.X, at.Y);
    }

    /// <summary>Inside a machine he stands when it does.</summary>
    public static bool Stands(VarnoCharacter hero) => hero.UsingVehicle ? hero.Legs.Collisions.below : hero.Motion.Stands;

    /// <summary>The move that leads nearest to where he wants to go, by what floors and walls are worth.</summary>
    public (Move Move, float Worth) Best(VarnoCharacter hero, Func<Vector2, float> floor, Func<Vector2, int, float> wall)
    {
        Vector2 feet = Feet(hero);
        bool stands = Stands(hero);
        var from = new Body(feet.X, feet.Y, stands ? 0 : hero.Motion.Velocity.y / 1000f, 0, stands ? Standing : Flying);
        (Move Move, float Worth) best = (default, float.MaxValue);
        int beside = stands ? 0 : WallBeside(feet);
        if (beside != 0 && wall(feet, beside) >= StageWays.Lost) beside = 0;
        _begun.Clear();
        foreach (Move move in stands ? OnGround : InAir)
        {
            if (move.Leap == Leap.Kick && beside == 0 || move.Leap == Leap.Drop && !(hero.UsingVehicle ? hero.Legs.Collisions.JSB_below : hero.Motion.StandsOnLedge)) continue;
            float worth = Try(from, move, beside, floor, wall) + (move.Leap == Leap.None ? 0 : Effort);
            if (worth < best.Worth) best = (move, worth);
        }
        return best;
    }

    /// <summary>The places at which he lands on the way to where floors are worth most; none when nothing near is better than this one.</summary>
    public Queue<Vector2> Detour(VarnoCharacter hero, Func<Vector2, float> floor)
    {
        var start = new Stop(Feet(hero), null);
        (Stop Stop, float Worth) best = (start, floor(start.Feet) - Effort);
        var seen = new HashSet<(int, int)>();
        var todo = new PriorityQueue<Stop, float>([(start, 0)]);
        while (seen.Count < MostPlaces && todo.TryDequeue(out Stop? at, out float time))
        {
            if (!seen.Add(((int)MathF.Floor(at.Feet.X), (int)MathF.Round(at.Feet.Y * 2)))) continue;
            float worth = floor(at.Feet) + time * Haste;
            if (worth < best.Worth) best = (at, worth);
            var from = new Body(at.Feet.X, at.Feet.Y, 0, 0, Standing);
            _begun.Clear();
            foreach (Move hop in Hops)
            {
                Flight flight = Fly(from, hop, 0, null);
                if (flight.Ticks < MostTicks) todo.Enqueue(new(new(flight.Body.X, flight.Body.Y), at), time + flight.Ticks * HeroMovement.Tick);
            }
        }
        var way = new Stack<Vector2>();
        for (Stop at = best.Stop; at.Before is { } before; at = before) way.Push(at.Feet);
        return new(way);
    }

    private int WallBeside(Vector2 feet)
    {
        // Rays begin a little inside his box, so he has to be that much nearer.
        const float reach = Half + HeroMovement.KickReach - Skin;
        foreach (int side in new[] { 1, -1 })
            foreach (Solid s in _solids)
                if (!s.IsLedge && s.Min.Y < feet.Y + HeroMovement.Height && s.Max.Y > feet.Y && (side > 0 ? s.Min.X - feet.X : feet.X - s.Max.X) is > 0 and < reach) return side;
        return 0;
    }

    private float Try(Body from, Move move, int beside, Func<Vector2, float> floor, Func<Vector2, int, float> wall)
    {
        Flight flight = Fly(from, move, beside, wall);
        return flight.Ticks >= MostTicks ? flight.Touched : Math.Min(flight.Touched, floor(new(flight.Body.X, flight.Body.Y)) + flight.Ticks * HeroMovement.Tick * Haste);
    }

    /// <summary>Plays a move until he stands.</summary>
    private Flight Fly(Body from, Move move, int beside, Func<Vector2, int, float>? wall)
    {
        Flight flight = Begin(from, move, beside, wall);
        GoOn(ref flight, move, MostTicks, beside, wall);
        return flight;
    }

    /// <summary>Plays it until he turns. Many moves differ only in what comes after that, or turn a little later.</summary>
    private Flight Begin(Body from, Move move, int beside, Func<Vector2, int, float>? wall)
    {
        if (_begun.TryGetValue(move with { Then = 0 }, out Flight flight)) return flight;
        flight = move.Turn > FirstTurn ? Begin(from, move with { Turn = move.Turn - FirstTurn }, beside, wall) : TakeOff(from, move);
        GoOn(ref flight, move, move.Turn, beside, wall);
        return _begun[move with { Then = 0 }] = flight;
    }

    private Flight TakeOff(Body body, Move move)
    {
        int tick = 0;
        for (; tick < move.Steps; tick++)
        {
            Step(ref body, move.Way, tick, true);
            if (body.Floor < 0) break;
        }
        bool flies = body.Floor == Flying;
        if (move.Leap == Leap.Jump && flies) return new(body, MostTicks, 0, float.MaxValue, false);
        if (move.Leap is Leap.Jump or Leap.Kick) body.Rise = Jump;
        if (move.Leap == Leap.Kick) tick++;
        return new(body, tick, 0, float.MaxValue, flies || move.Leap is Leap.Jump or Leap.Drop);
    }

    /// <summary>Until he stands, or has flown for so many ticks.</summary>
    private void GoOn(ref Flight flight, Move move, int until, int beside, Func<Vector2, int, float>? wall)
    {
        (Body body, int tick, int flown, float touched, bool flies) = flight;
        for (; flies && tick < MostTicks && flown < until; tick++, flown++)
        {
            int way = move.Leap == Leap.Kick && flown < KickFlies ? -beside : flown < move.Turn ? move.First : move.Then;
            Step(ref body, way, tick, move.Leap != Leap.Drop || flown > DropTicks);
            if (wall is not null && body.Side != 0 && body.Floor < 0) touched = Math.Min(touched, wall(new(body.X, body.Y), body.Side) + tick * HeroMovement.Tick * Haste);
            flies = body.Floor < 0;
            if (!flies) break;
        }
        flight = new(body, tick, flown, touched, flies);
    }

    /// <summary>One tick of walking or flying.</summary>
    private void Step(ref Body body, int way, int tick, bool ledges)
    {
        Vector2 push = Wind(body);
        float time = (tick + 1) * HeroMovement.Tick, x = body.X + (way * Walk + push.X) * HeroMovement.Tick;
        if (body.Floor >= 0) x += _solids[body.Floor].Speed.X * HeroMovement.Tick;
        float own = Math.Max(body.Rise + Pull, -FastestFall), rise = own + push.Y, y = body.Y + rise * HeroMovement.Tick;
        int side = 0, floor = Flying;
        bool stands = body.Floor != Flying && rise <= 0;
        Span<Solid> solids = CollectionsMarshal.AsSpan(_solids);
        foreach (int i in Near(x, body.Y))
        {
            ref readonly Solid s = ref solids[i];
            if (s.IsLedge) continue;
            Vector2 min = s.Min + s.Speed * time, max = s.Max + s.Speed * time;
            if (min.Y > body.Y + HeroMovement.Height - Skin || max.Y < body.Y + Skin + (stands ? StepUp : 0) || min.X >= x + Half || max.X <= x - Half) continue;
            side = min.X + max.X > 2 * x ? 1 : -1;
            x = side > 0 ? min.X - Half : max.X + Half;
        }
        float top = float.MinValue;
        foreach (int i in Near(x, body.Y))
        {
            ref readonly Solid s = ref solids[i];
            Vector2 min = s.Min + s.Speed * time, max = s.Max + s.Speed * time;
            float hold = s.Speed == default ? Skin : Grip;
            if (min.X >= x + Half - hold || max.X <= x - Half + hold) continue;
            if (rise > 0)
            {
                if (s.IsLedge || min.Y < body.Y + HeroMovement.Height - 0.3f || min.Y > y + HeroMovement.Height) continue;
                (y, own) = (min.Y - HeroMovement.Height, Math.Min(own, 0));
            }
            else if ((ledges || !s.IsLedge) && body.Y >= max.Y - (stands ? StepUp : Math.Max(0.1f, Math.Abs(s.Speed.Y) * 0.1f)) && y - (stands ? StepUp : 0) <= max.Y && max.Y > top) (top, floor) = (max.Y, i);
        }
        if (floor >= 0) (y, own) = (top, 0);
        body = new(x, y, own, side, floor);
    }

    /// <summary>What blows there pushes him, but lifts him only in the air.</summary>
    private Vector2 Wind(in Body body)
    {
        Vector2 push = default;
        foreach ((Bounds area, Vector2 wind) in _winds)
            if (body.X + Half > area.Min.X && body.X - Half < area.Max.X && body.Y + HeroMovement.Height > area.Min.Y && body.Y < area.Max.Y) push += wind;
        return body.Floor != Flying && body.Rise <= 0 ? push with { Y = 0 } : push;
    }
}
