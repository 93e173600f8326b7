using System.Numerics;

namespace Varno.Engine;

/// <summary>Moves nodes after the animators have posed them.</summary>
public abstract class Follower : Component
{
    /// <summary>Called once a frame, after all animators.</summary>
    protected internal abstract void Follow(float seconds);

    protected override void OnEnabled() => Animators.Followers.Add(this);
    protected override void OnDisabled() => Animators.Followers.Remove(this);
}

/// <summary>Turns its node so that one of its axes points at a target.</summary>
public sealed class AimSolver : Follower
{
    /// <summary>What it points at; none leaves the pose alone.</summary>
    [TemplateField] public Transform? Target { get; set; }
    /// <summary>From 0, the pose, to 1, straight at the target.</summary>
    [TemplateField] public float Weight { get; set; } = 1;
    /// <summary>The axis of the node that points.</summary>
    [TemplateField] public Vector3 Axis { get; set; } = Vector3.UnitZ;

    protected internal override void Follow(float seconds)
    {
        if (Target == null || Weight <= 0) return;
        Quaternion turn = Rotations.FromTo(Vector3.Transform(Axis, Transform.Rotation), Target.Position - Transform.Position);
        Transform.Rotation = Quaternion.Slerp(Quaternion.Identity, turn, Math.Min(Weight, 1)) * Transform.Rotation;
    }
}

/// <summary>Lets a node swing behind the movement of its parent, like a tail, a cape or a chain.</summary>
public sealed class SpringNode : Follower
{
    /// <summary>Part of its length.</summary>
    private const float Farthest = 0.5f;

    private Vector3 _tip, _speed;
    private Quaternion _pose, _written;
    private bool _started;

    /// <summary>How strongly it returns to its pose.</summary>
    [TemplateField] public float Stiffness { get; set; } = 90;
    /// <summary>How soon it comes to rest.</summary>
    [TemplateField] public float Damping { get; set; } = 9;
    /// <summary>From the node to its tip.</summary>
    [TemplateField] public Vector3 Tip { get; set; } = new(0, -0.4f, 0);
    /// <summary>Pulls the tip, in units a second each second.</summary>
    [TemplateField] public Vector3 Pull { get; set; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _started = false;
    }

    protected internal override void Follow(float seconds)
    {
        if (Transform.Parent is not { } parent) return;
        // While nobody poses the node, its rotation still is what this wrote last.
        if (!_started || Transform.LocalRotation != _written) _pose = Transform.LocalRotation;
        Vector3 arm = Vector3.Transform(Tip * Transform.LocalScale, _pose), at = Transform.LocalPosition, rest = parent.ToWorld(at + arm);
        float length = Vector3.Distance(rest, parent.ToWorld(at));
        if (!_started || Vector3.DistanceSquared(rest, _tip) > 9)              // also after a teleport
            (_started, _tip, _speed) = (true, rest, Vector3.Zero);
        for (float left = Math.Min(seconds, 0.1f); left > 0; left -= 1 / 120f)
        {
            float step = Math.Min(left, 1 / 120f);
            _speed += ((rest - _tip) * Stiffness + Pull - _speed * Damping) * step;
            _tip += _speed * step;
        }
        // Never so far behind that it would turn over, or that a cape would stand out like a board.
        if (Vector3.Distance(rest, _tip) is var behind && behind > Farthest * length) _tip = rest + (_tip - rest) * (Farthest * length / behind);
        // In the parent's space, where mirrored models turn like others.
        Transform.LocalRotation = _written = Rotations.FromTo(arm, parent.ToLocal(_tip) - at) * _pose;
    }
}

/// <summary>Stands in for clothes that swing: the parts hang as the model was made.</summary>
public sealed class Cloth : Component
{
}
