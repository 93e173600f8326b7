using System.Numerics;

namespace Varno.Engine;

/// <summary>Rays, casts, overlaps and contacts of 2D shapes. Nothing is pushed or falls: the game moves its bodies itself.</summary>
public static partial class Physics2D
{
    /// <summary>A small distance for callers that want one; shapes themselves have no margin.</summary>
    public const float ContactOffset = 0.01f;

    /// <summary>What an ordinary ray means by "anything": all layers but shots, aim circles and event points.</summary>
    public static int DefaultLayers { get; } = ~Layers.Mask("Ignore", "Bullet", "BulletEnemy", "AutoAimSystem", "EventPoint");

    public static Hit2D Ray(Vector2 origin, Vector2 direction, float length, int mask, Transform? skipTree = null) => default;
    public static int RayAll(Vector2 origin, Vector2 direction, float length, int mask, Span<Hit2D> hits) => 0;
    public static int BoxCast(Vector2 centre, Vector2 size, float degrees, Vector2 direction, float length, int mask, Span<Hit2D> hits) => 0;
    public static int CircleCast(Vector2 centre, float radius, Vector2 direction, float length, int mask, Span<Hit2D> hits) => 0;
    public static int OverlapBox(Vector2 centre, Vector2 size, float degrees, int mask, Span<Collider2D> found) => 0;
    public static int OverlapCircle(Vector2 centre, float radius, int mask, Span<Collider2D> found) => 0;

    /// <summary>Finds which shapes touch and tells the contact handlers; the frame loop calls it.</summary>
    internal static void ContactPass() { }
}

/// <summary>Where a ray or cast met a collider; all zero when it met none.</summary>
public struct Hit2D
{
    public Collider2D? Collider;
    public Vector2 Point, Normal, Centroid;
    public float Distance, Fraction;
    public readonly bool Found => Collider is not null;
}

/// <summary>A shape that queries and contacts find. It stands where its transform stands.</summary>
public abstract class Collider2D : Component
{
    [TemplateField] public Vector2 Offset { get; set; }
    [TemplateField] public bool IsTrigger { get; set; }
    public Bounds Bounds => default;
    public Body2D? Body => null;
    public bool IsTouching(Collider2D other) => false;
}

/// <summary>A box.</summary>
public sealed class BoxCollider2D : Collider2D { [TemplateField] public Vector2 Size { get; set; } = Vector2.One; }
/// <summary>A circle.</summary>
public sealed class CircleCollider2D : Collider2D { [TemplateField] public float Radius { get; set; } = 0.5f; }
/// <summary>A box with round ends.</summary>
public sealed class CapsuleCollider2D : Collider2D
{
    [TemplateField] public Vector2 Size { get; set; } = new(1, 2);
    [TemplateField] public bool Vertical { get; set; } = true;
}

/// <summary>Makes the colliders on and below its object report contacts.</summary>
public sealed class Body2D : Component
{
    [TemplateField] public bool Simulated { get; set; } = true;
    [TemplateField] public bool FullKinematicContacts { get; set; }
    public void Wake() { }
    public void Sleep() { }
}

/// <summary>Two shapes that touch, seen from one of them.</summary>
public readonly record struct Contact2D(Collider2D Self, Collider2D Other, Vector2 Point);

/// <summary>A component that wants to know what its object's colliders touch.</summary>
public interface IContactHandler2D
{
    void Begin(in Contact2D contact);
    void Stay(in Contact2D contact);
    void End(in Contact2D contact);
}

/// <summary>A flying piece of something that broke: velocity, spin and gravity, nothing else.</summary>
public sealed class Piece3D : Component
{
    [TemplateField] public bool Kinematic { get; set; } = true;
    public Vector3 Velocity { get; set; }
    public void Explode(float force, Vector3 centre, float upwards) { }
}

/// <summary>Moves all pieces.</summary>
public static class Pieces3D { public static void Step(float seconds) { } }
