using System.Numerics;

namespace Varno.Engine;

/// <summary>The births and ways of the particles.</summary>
public sealed partial class ParticleSystem
{
    /// <summary>The lasting parts of a stopped effect go out this fast.</summary>
    private const float GoOut = 0.15f;
    /// <summary>What grows on the ground is born no higher above it.</summary>
    private const float Rooted = 0.6f;

    private struct PartState
    {
        public float Due;
        public int Alive;
    }

    /// <summary>Points of a body for particles to fly to.</summary>
    private const int Points = 64;

    private readonly List<SkinnedRenderer> _surfaces = [];
    private Vector3[] _points = [];
    private int _pointCount;
    private Particle[] _particles = [];
    private PartState[] _states = [];
    private int _count;
    private bool _firstRound;
    private float _far;

    internal ReadOnlySpan<Particle> Living => _particles.AsSpan(0, _count);

    internal FlatSpace Space => new(Transform, Effect.Size);

    /// <summary>How far from the object there is something to see.</summary>
    internal float Reach => Math.Max(_far, Effect.Reach * MathF.Abs(Transform.WorldScale.Y));

    /// <summary>How much longer than their text says particles live.</summary>
    private float Longer => StartLifetime / Math.Max(Effect.LongestLife, 0.001f);

    internal bool InWorld(EffectPart part) => WorldSpace || part.World;

    private void Begin()
    {
        int most = Math.Clamp(MaxCount, 1, 1024);
        if (_particles.Length < most) Array.Resize(ref _particles, most);
        if (_states.Length < Effect.Parts.Length) _states = new PartState[Effect.Parts.Length];
        for (int i = 0; i < _states.Length; i++) _states[i].Due = 1;           // a stream begins with a particle
        (_emitting, _firstRound, Time) = (true, true, -StartDelay);
        if (Effect.WantsBody) ChoosePoints();
    }

    /// <summary>Once for all particles to come: they lie on whatever stands around the effect, and go along with it.</summary>
    private void ChoosePoints()
    {
        Transform? bearer = Transform.Parent;
        _surfaces.Clear();
        for (; bearer is not null && _surfaces.Count == 0; bearer = bearer.Parent) bearer.SceneObject.GetAllBelow(_surfaces);
        _pointCount = _surfaces.Count == 0 ? 0 : Points;
        if (_points.Length < _pointCount) _points = new Vector3[Points];
        FlatSpace space = Space;
        for (int i = 0; i < _pointCount; i++) _points[i] = OnSurface(space, _surfaces[i % _surfaces.Count], default) with { Z = 0 };
    }

    /// <summary>Where a particle is drawn to, in its own space.</summary>
    private Vector3 Goal(in FlatSpace space, EffectPart part, in Particle p, bool world)
    {
        Vector3 to = part.ToBody && _pointCount > 0 ? _points[Math.Min((int)(p.Chance * _pointCount), _pointCount - 1)] : new(part.To ?? part.At, 0);
        return world ? space.ToWorld(to) : to;
    }

    internal void Step(float seconds)
    {
        if (_paused || !_emitting && _count == 0 || seconds <= 0) return;
        seconds *= Speed;
        FlatSpace space = Space;
        Advance(space, seconds);
        if (_emitting) Emit(space, seconds);
    }

    private void Emit(in FlatSpace space, float seconds)
    {
        float from = Time, left = seconds, end = Math.Max(Duration, Loop ? 0.05f : 0);
        while (true)
        {
            float to = from + left;
            bool over = to > end;
            for (int p = 0; p < Effect.Parts.Length; p++)
            {
                EffectPart part = Effect.Parts[p];
                if (part.Kind == PartKind.Trail) continue;
                if (part.Kind == PartKind.Stream) Flow(space, p, part, from, Math.Min(to, end));
                else if (part.Delay >= from && (part.Delay < to && part.Delay < end || over && part.Delay == end)) Release(space, p, part);
            }
            Time = to;
            if (!over) return;
            _firstRound = false;
            if (!Loop)
            {
                _emitting = false;
                FadeLasting();
                return;
            }
            (from, left) = (0, to - end);
        }
    }

    private void Flow(in FlatSpace space, int p, EffectPart part, float from, float to)
    {
        float start = Math.Max(from, _firstRound ? part.Delay : 0);
        if (!Loop && part.For > 0) to = Math.Min(to, part.Delay + part.For);
        if (to <= start) return;
        ref float due = ref _states[p].Due;
        due += part.Rate.Pick(0.5f) * RateFactor * Density * (to - start);
        for (; due >= 1; due--) Give(space, p, part, LooseRandom.Value);
    }

    private void Release(in FlatSpace space, int p, EffectPart part)
    {
        bool lasts = float.IsPositiveInfinity(part.LifeTime(0, Loop));
        if (lasts && !_firstRound) return;
        int count = (int)MathF.Round(part.Count.Pick(LooseRandom.Value) * (part.Flies ? Density : 1));
        count = Math.Max(count, 1);
        for (int i = 0; i < count; i++) Give(space, p, part, (i + 0.8f * LooseRandom.Value) / count);
    }

    /// <summary>One new particle. <paramref name="place"/> spreads those of a burst evenly, from 0 to 1.</summary>
    private void Give(in FlatSpace space, int p, EffectPart part, float place)
    {
        if (_count >= Math.Min(_particles.Length, MaxCount) || _states[p].Alive >= EffectPart.MostParticles) return;
        float chance = LooseRandom.Value, around = place * MathF.Tau;
        float angle = (part.Direction + (place - 0.5f) * part.Cone) * (MathF.PI / 180), speed = part.Speed.Pick(LooseRandom.Value);
        Vector3 at = new(part.At, 0), offset = Vector3.Zero, way = new(MathF.Cos(angle), MathF.Sin(angle), 0);
        if (part.Area > 0)
        {
            offset = new Vector3(MathF.Cos(around), MathF.Sin(around), 0) * (part.Area * (speed < 0 ? 0.75f + 0.25f * chance : MathF.Sqrt(chance)));
            // Without a direction of their own, particles fly away from the middle, or into it.
            if (part.Cone >= 360) way = Vector3.Normalize(offset);
        }
        EmitShape shape = Shape;
        at += shape.Position + offset * shape.Scale;
        if (shape.Source is SkinnedRenderer source) at = OnSurface(space, source, at);
        if (part.Grows && !HasGround(space.ToWorld(at))) return;
        bool world = InWorld(part);
        Vector3 velocity = way * speed;
        if (world) (at, velocity) = (space.ToWorld(at), new(space.Direction(new(velocity.X, velocity.Y)) * space.Scale, 0));
        _particles[_count++] = new()
        {
            Position = at, Velocity = velocity, Rotation = Turn(part), Size = part.Size.Pick(chance), Color = Color.White,
            Life = part.LifeTime(chance, Loop) * Longer, Part = (byte)p, Chance = chance,
        };
        _states[p].Alive++;
    }

    private static bool HasGround(Vector3 at) => Physics2D.Ray(new(at.X, at.Y), -Vector2.UnitY, Rooted, Layers.Mask("Block", "SemiBlock")).Found;

    /// <summary>Flames, hearts and puffs stand nearly upright, chips any way.</summary>
    private static float Turn(EffectPart part) => !part.Flies || part.Shape == Spark.Streak ? part.Direction
        : part.Shape is Spark.Puff or Spark.Flame or Spark.Heart or Spark.Bubble ? LooseRandom.Range(-22f, 22f) : LooseRandom.Value * 360;

    private static Vector3 OnSurface(in FlatSpace space, SkinnedRenderer source, Vector3 otherwise)
    {
        Span<Vector3> points = stackalloc Vector3[32];
        int count = source.Sample(points);
        return count > 0 ? space.ToLocal(points[LooseRandom.Range(0, count)]) : otherwise;
    }

    private void Advance(in FlatSpace space, float seconds)
    {
        Vector3 drift = Velocity is { } v ? Vector3.Transform(v, Transform.Rotation) : default;
        Vector3 localDrift = space.Turned(new(drift.X, drift.Y)) / Math.Max(space.Scale, 1e-6f), up = space.Turned(Vector2.UnitY);
        float far = 0;
        for (int i = 0; i < _states.Length; i++) _states[i].Alive = 0;
        for (int i = 0; i < _count; i++)
        {
            ref Particle p = ref _particles[i];
            p.Age += seconds;
            if (p.Age >= p.Life)
            {
                p = _particles[--_count];
                i--;
                continue;
            }
            EffectPart part = Effect.Parts[p.Part];
            bool world = InWorld(part);
            _states[p.Part].Alive++;
            if (part.Gravity != 0) p.Velocity += (world ? Vector3.UnitY : up) * (part.Gravity * seconds);
            // Some follow more eagerly than others.
            if (part.Pull > 0) p.Velocity += (Goal(space, part, p, world) - p.Position) * (part.Pull * (1 + p.Chance) / 2 * seconds);
            if (part.Drag > 0) p.Velocity /= 1 + part.Drag * seconds;
            p.Position += (p.Velocity + (world ? drift : localDrift)) * seconds;
            p.Rotation += (part.Spin + part.Turns / p.Life) * seconds;
            far = Math.Max(far, world ? (p.Position - space.Origin).LengthSquared() : p.Position.LengthSquared() * space.Scale * space.Scale);
        }
        _far = MathF.Sqrt(far) + 1;
    }

    /// <summary>Lets go out what would stay as long as it gives off particles.</summary>
    public void FadeLasting()
    {
        for (int i = 0; i < _count; i++)
            if (float.IsPositiveInfinity(_particles[i].Life)) _particles[i].Life = _particles[i].Age + GoOut;
    }
}
