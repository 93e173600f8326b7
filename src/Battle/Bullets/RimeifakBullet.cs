namespace Varno.Battle;

/// <summary>
/// A ring that flies out, hangs in the air for a while, and then flies at its target, or back to its hero. In each part of its way it may hit everybody again.
/// Where it stops it leaves what hangs on its row.
/// </summary>
public class RimeifakBullet : BasicBullet
{
    private enum Leg { Out, Hangs, Back }

    private const float There = 0.85f, ArmsLength = 1.6f, TooNear = 0.5f, HitsAgain = 0.5f;

    private Leg _leg;
    private Collider2D? _wall;
    private float _hung, _nextHits, _wayBack;

    /// <summary>Seconds in the air.</summary>
    [TemplateField] public float Phase1StopTime = 1.5f;

    protected override bool IsOver => _leg == Leg.Back && Flown > _wayBack;
    private Vector3? Goal => Target is { } target && Exists(target.AimTransform) ? target.AimPosition : null;

    /// <summary>It hits anew again and again while it hangs there, and whether it flies on afterwards.</summary>
    [TemplateField] public bool HitsOn, FliesOn = true;
    /// <summary>It flies out to the first one whom it hits, else as far as its target.</summary>
    [TemplateField] public bool StopsAtHit;

    /// <summary>How far this step has led it beyond that place; below 0 it isn't there yet. Whoever stands right before its hero may be behind it from the start. Past all others it flies on: it may be aimed elsewhere.</summary>
    private float Beyond => StopsAtHit ? HasMet ? 0 : -1
        : Goal is not { } goal ? -1
        : Math.Max(There - Vector3.Distance(goal, Transform.Position), Vector3.Distance(goal, MasterPosition) < ArmsLength ? Vector3.Dot(Transform.Position - goal, Direction) : -1);

    protected override void OnStart()
    {
        (_leg, _wall) = (Leg.Out, null);
        base.OnStart();
    }

    protected override void Follow() { }

    public override bool KeepsLink => true;
    /// <summary>That has no way: it goes off to all sides.</summary>
    protected override Vector3 GetCreateBulletShotDir => default;

    /// <summary>Whoever it draws is held in its middle.</summary>
    internal override Vector3 PushOn(StageObjBase target) =>
        _leg == Leg.Hangs && GetBulletData.n_HITBACK < 0 ? new(Math.Clamp(target.AimPosition.X - Transform.Position.X, -1, 1), 0, 0) : base.PushOn(target);

    private void StayHere()
    {
        (_leg, _hung, _nextHits) = (Leg.Hangs, 0, HitsAgain);
        if (Shooter is { IsLocalPlayer: true } && Linked is { } row) CreateBulletDetail(row);
    }

    public override void Hit(Collider2D col)
    {
        if (_leg == Leg.Back || !IsWall(col)) base.Hit(col);
        else if (_leg == Leg.Out)
        {
            _wall = col;
            StayHere();
        }
    }

    protected override void Move()
    {
        if (Target is StageObjBase { Hp: < 1 } || Target is not null && !Exists(Target)) Target = null;
        if (Target is null && Finder is not null && _leg != Leg.Back) FindTarget(GetTrackingData?.n_TARGET ?? 0);
        if (_leg == Leg.Hangs)
        {
            Hang();
            return;
        }
        base.Move();
        if (_leg != Leg.Out || Math.Max(Flown - MayFly, Beyond) is var beyond && beyond < 0) return;
        // Where it hangs doesn't depend on how its steps have fallen.
        Transform.Position -= Direction * Math.Min(beyond, Speed * GameTime.Delta);
        StayHere();
    }

    private void Hang()
    {
        Rest();
        _hung += GameTime.Delta;
        if (_hung >= _nextHits)
        {
            Forget();
            _nextHits = HitsOn ? _nextHits + HitsAgain : float.MaxValue;
        }
        if (_hung < Phase1StopTime) return;
        if (!FliesOn)
        {
            Stop();
            return;
        }
        Vector3 way = ((Goal ?? (MasterTransform is { } hand && Exists(hand) ? hand.Position : MasterPosition)) - Transform.Position) with { Z = 0 };
        if (way.Length() > TooNear) Turn(Vector3.Normalize(way));
        Forget();
        if (_wall is not null) Remember(_wall);
        (_leg, Flown, _wayBack) = (Leg.Back, 0, Math.Max(MayFly, way.Length() + There));
    }
}
