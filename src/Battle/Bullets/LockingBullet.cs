namespace Varno.Battle;

/// <summary>Sits on whom it was meant for, lets go after a while, and a moment later hits everybody around it. Its tracking row tells both times.</summary>
public class LockingBullet : BasicBullet
{
    private const int HeroesFirst = 1;

    private int _letsGo, _bursts;
    private bool _hasAnswered;

    public override bool KeepsLink => true;

    private static int TicksOf(int milliseconds) => (int)(milliseconds / 1000f / GameLogicUpdateManager.m_fFrameLen);

    protected override void OnStart()
    {
        int now = GameLogicUpdateManager.GameFrame;
        (_letsGo, _bursts) = (now + TicksOf(GetTrackingData?.n_ENDTIME_1 ?? 0), now + TicksOf(GetTrackingData?.n_ENDTIME_2 ?? 0));
        _hasAnswered = false;
        base.OnStart();
        Sit();
    }

    protected override void Move()
    {
        int now = GameLogicUpdateManager.GameFrame;
        if (now < _letsGo || StaysOn) Sit();
        Rest();
        if (now >= _letsGo && now >= _bursts) Burst();
    }

    /// <summary>It never lets go.</summary>
    protected virtual bool StaysOn => false;
    protected virtual void Burst() => Stop();

    /// <summary>Who is out of reach, or has vanished, is let go.</summary>
    private void Sit()
    {
        if (Target is not null && (!Exists(Target) || Target.VanishStatus)) Target = null;
        if (Target is null && Finder is not null) FindTarget(HeroesFirst);
        if (Target is { } target && Exists(target.AimTransform) && Vector3.Distance(MasterPosition, target.AimPosition) <= GetBulletData.f_DISTANCE) Transform.Position = target.AimPosition;
    }

    protected override void Follow() { }

    public override void Hit(Collider2D col)
    {
        if (!IsBursting) return;
        base.Hit(col);
        if (!_hasAnswered && Shooter is { IsLocalPlayer: true } && Linked is { } row) Answer(row);
    }

    /// <summary>The first one whom it hits calls what hangs on its row, if the shooter's gauge can pay for it.</summary>
    private void Answer(SKILL_TABLE row)
    {
        PerBuffManager gauge = refPBMShooter!;
        bool pays = (MagazineType)row.n_MAGAZINE_TYPE == MagazineType.MEASURE;
        if (pays && gauge.nMeasureNow < row.n_NUM_SHOOT) return;
        _hasAnswered = true;
        if (pays) gauge.AddMeasure(-row.n_NUM_SHOOT, false);
        CreateBulletDetail(row);
    }
}
