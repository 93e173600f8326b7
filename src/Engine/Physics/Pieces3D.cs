using System.Numerics;

namespace Varno.Engine;

/// <summary>A flying piece of something that broke: velocity, spin and gravity, nothing else.</summary>
public sealed class Piece3D : Component
{
    /// <summary>What is left of speed and spin when it meets the ground.</summary>
    private const float Bounce = 0.4f;

    private Vector3 _spin;

    /// <summary>Stands still until this is off.</summary>
    [TemplateField] public bool Kinematic { get; set; } = true;

    /// <summary>Units a second.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>The height that it bounces off.</summary>
    public float Ground { get; set; } = float.NegativeInfinity;

    /// <summary>Pushes it away from a point, and up by that many units more. The spin follows from the push, so that it looks the same each time.</summary>
    public void Explode(float force, Vector3 centre, float upwards)
    {
        Vector3 away = Transform.Position - centre + new Vector3(0, upwards, 0);
        float distance = away.Length();
        Vector3 push = distance > 1e-4f ? away / distance * force : new Vector3(0, force, 0);
        Velocity += push;
        _spin += new Vector3(push.Y, push.Z, -push.X) * 40;
    }

    internal void Step(float seconds)
    {
        if (Kinematic) return;
        Velocity += Pieces3D.Gravity * seconds;
        Transform.Position += Velocity * seconds;
        Transform.Turn(_spin * seconds, local: false);
        if (Transform.Position.Y >= Ground || Velocity.Y >= 0) return;
        Transform.Position = Transform.Position with { Y = Ground };
        Velocity *= new Vector3(Bounce, -Bounce, Bounce);
        _spin *= Bounce;
    }

    protected override void OnEnabled() => Pieces3D.All.Add(this);

    protected override void OnDisabled()
    {
        Pieces3D.All.Remove(this);
        (Velocity, _spin) = (Vector3.Zero, Vector3.Zero);
    }
}

/// <summary>Moves all pieces; the game calls it with its own time.</summary>
public static class Pieces3D
{
    internal static readonly Vector3 Gravity = new(0, -9.81f, 0);
    internal static readonly LiveList<Piece3D, SystemSlot<Piece3D>> All = new();

    static Pieces3D() => Statics.OnReset(All.Clear);

    /// <summary>One step of that many seconds for every piece that flies.</summary>
    public static void Step(float seconds)
    {
        All.Tidy();
        for (int i = 0; i < All.End; i++) All[i]?.Step(seconds);
    }
}
