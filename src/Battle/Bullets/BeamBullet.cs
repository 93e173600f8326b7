namespace Varno.Battle;

/// <summary>An area that lies along its direction: a light or a jet that begins at the muzzle, and hits whoever stands in it for as long as its row says.</summary>
public class BeamBullet : CollideBullet
{
    protected override void Place(Vector3 at, Vector3 direction)
    {
        base.Place(at, direction);
        Transform.LocalScale = Vector3.One;
        Turn(direction);
    }
}

/// <summary>When it is over it leaves what hangs on its row, and that turns away and hits whoever it sweeps over.</summary>
public abstract class SweepingBeam : BeamBullet
{
    private float _from, _by;

    public override bool KeepsLink => true;

    /// <summary>How much of its turn it has done after a part of its time.</summary>
    protected virtual float Turned(float part) => part;

    /// <summary>The next one turns by so many degrees.</summary>
    protected void Leave(float degrees)
    {
        if (Load(Linked) is not SweepingBeam next) return;
        next.Active(Transform.Position, Direction, TargetMask);
        (next.isSubBullet, next._from, next._by) = (true, next.Transform.Euler.Z, degrees);
    }

    protected abstract void LeaveOthers();

    protected sealed override void RunsOut()
    {
        if (!isSubBullet) LeaveOthers();
    }

    protected override void Act()
    {
        if (isSubBullet && Lasts > 0) Transform.Euler = new(0, 0, _from + _by * Turned(Math.Min(1, Age / Lasts)));
    }
}
