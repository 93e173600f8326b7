namespace Varno.Battle;

/// <summary>Sits on whoever was in reach when it began, wherever he goes, lets go after a while, and a moment later hits everybody around it. Its tracking row tells both times.</summary>
public class LockingBullet : BasicBullet
{
    private const int HeroesFirst = 1;

    /// <summary>Seconds in which it may find somebody: it hears of those around it a moment after it has begun.</summary>
    private const float Seeking = 0.1f;

    /// <summary>It stands on the street below him, and isn't at his middle. What hangs on its row stands there afterwards, whether it has hit anybody or not.</summary>
    [TemplateField] public bool Stands;
    /// <summary>When its target is gone before that, it sits on somebody else.</summary>
    [TemplateField] public bool MovesOn;

    private int _letsGo, _bursts;
    /// <summary>How high above its place the middle of the one is on whom it sits.</summary>
    private float _above;
    private bool _hasCalled, _isDecided;

    public override bool KeepsLink => true;
    protected override bool PointsAhead => false;

    private static int TicksOf(int milliseconds) => (int)(milliseconds / 1000f / GameLogicUpdateManager.m_fFrameLen);

    protected override void OnStart()
    {
        int now = GameLogicUpdateManager.GameFrame;
        (_letsGo, _bursts) = (now + TicksOf(GetTrackingData?.n_ENDTIME_1 ?? 0), now + TicksOf(GetTrackingData?.n_ENDTIME_2 ?? 0));
        (_hasCalled, _isDecided, _above) = (false, false, 0);
        base.OnStart();
        Sit();
    }

    protected override void Move()
    {
        int now = GameLogicUpdateManager.GameFrame;
        if (now < _letsGo || StaysOn) Sit();
        Rest();
        if (now < _letsGo || now < _bursts) return;
        if (Stands) Call();
        Burst();
    }

    /// <summary>It never lets go.</summary>
    protected virtual bool StaysOn => false;
    /// <summary>What stands on the street reaches whoever flies above it.</summary>
    protected virtual void Burst() => Stop(Math.Max(0, _above - GetBulletData.f_RANGE));

    /// <summary>Who has vanished or fallen is let go. Some look for somebody else then.</summary>
    private void Sit()
    {
        if (Target is not null && (!Exists(Target) || Target.VanishStatus || Target is StageObjBase { Hp: < 1 })) (Target, _isDecided) = (null, !StaysOn && !MovesOn);
        if (!_isDecided) Decide();
        if (Target is not { } target || !Exists(target.AimTransform)) return;
        Transform.Position = Stands ? Street.Under(target.AimPosition) : target.AimPosition;
        _above = target.AimPosition.Y - Transform.Position.Y;
    }

    /// <summary>Another player's shot waits for his word.</summary>
    private void Decide()
    {
        if (Target is null && Finder is not null) FindTarget(HeroesFirst);
        if (Target is { } found) _isDecided = true;
        else if (!StaysOn && Age > Seeking && Shooter is null or { IsLocalPlayer: true }) _isDecided = true;
        if (Target is { AimTransform: not null } far && Vector3.Distance(Shooter?.AimPosition ?? MasterPosition, far.AimPosition) > GetBulletData.f_DISTANCE) Target = null;
    }

    protected override void Follow() { }

    /// <summary>It is with him at once: no wall is on its way.</summary>
    private protected override bool IsOpen(IAimTarget who) => true;

    public override void Hit(Collider2D col)
    {
        if (!IsBursting) return;
        base.Hit(col);
        if (!IsWall(col)) Call();
    }

    /// <summary>What hangs on its row comes once, if the shooter's gauge can pay for it: for most with the first one whom it hits.</summary>
    private void Call()
    {
        if (_hasCalled || Shooter is not { IsLocalPlayer: true } || Linked is not { } row) return;
        PerBuffManager gauge = refPBMShooter!;
        bool pays = (MagazineType)row.n_MAGAZINE_TYPE == MagazineType.MEASURE;
        if (pays && gauge.nMeasureNow < row.n_NUM_SHOOT) return;
        _hasCalled = true;
        if (pays) gauge.AddMeasure(-row.n_NUM_SHOOT, false);
        CreateBulletDetail(row);
    }
}
