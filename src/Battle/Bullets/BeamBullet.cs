namespace Varno.Battle;

/// <summary>
/// An area that lies along its direction: a light or a jet that begins at the muzzle, and hits whoever stands in it for as long as its row says.
/// Its line of fire may let it gather first, so that others can step aside, and fade in the end.
/// </summary>
public class BeamBullet : CollideBullet
{
    private const int GathersAndFades = 1, Gathers = 2;
    private const float GatherTime = 0.2f, FadeTime = 0.3f, Thin = 0.08f;
    private const string Light = "fxuse_beam_000";

    private float _before, _after;
    private bool _isFull;

    protected override bool OutlastsTalks => false;
    /// <summary>Whoever does something else by now lets it shine on behind him.</summary>
    internal override bool Flows => IsActivate && Shooter is { CurMainStatus: MainStatus.SKILL };

    public override void UpdateBulletData(SKILL_TABLE row, string owner = "", int nInRecordID = 0, int nInNetID = 0, int nDirection = 1)
    {
        base.UpdateBulletData(row, owner, nInRecordID, nInNetID, nDirection);
        (_before, _after) = (row.n_SHOTLINE is Gathers or GathersAndFades ? GatherTime : 0, row.n_SHOTLINE == GathersAndFades ? FadeTime : 0);
        if (_before > 0) SetDuration((long)((Lasts + _before + _after) * 1000));
    }

    protected override void Place(Vector3 at, Vector3 direction)
    {
        base.Place(at, direction);
        Transform.LocalScale = Vector3.One;
        Turn(direction);
        if (Shooter is { } hero) hero.Aim.Jet = this;
        _isFull = _before == 0;
        if (_isFull) return;
        // It is heard when it is there.
        isMuteSE = true;
        Widen(Thin);
        FxManager.Instance.Play(Light, at, Quaternion.Identity);
    }

    private void Widen(float part) => Transform.LocalScale = Transform.LocalScale with { Y = MathF.CopySign(part, Transform.LocalScale.Y) };

    protected override bool Lands(Collider2D col) => _isFull && (_after == 0 || Age <= Lasts - _after) && base.Lands(col);

    protected override void Act()
    {
        if (_before == 0 || Age < _before) return;
        if (!_isFull)
        {
            (_isFull, isMuteSE) = (true, false);
            Widen(1);
            SoundsAnew();
        }
        if (_after > 0 && Lasts - Age is var left && left < _after) Widen(Math.Max(Thin, left / _after));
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
