using static Varno.Content.Mobs.SugarToad.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Hops about in a shell that takes all hits, piece by piece. Without it, it hangs still for two seconds, and a new one flies in from all sides.</summary>
public class SugarToad : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Drop, Walk, Recover, Crack = 5, Turn }

    private const int WalkSpeed = 2500, Spring = 9000, Lightness = 1200, Stone = 1;
    private const float Shakes = 0.6f, Bare = 1, Grows = 1, Past = 2, Away = 9;

    /// <summary>A piece of the shell breaks off when less than this is left of it.</summary>
    private static readonly float[] Holds = [0.5f, 0.25f, 0, 0.5f, 0.75f];

    [Part("Crust")] private readonly ParticleSystem _crust = null!;

    private readonly SceneObject[] _shell = new SceneObject[Holds.Length];
    /// <summary>They fly to where it hangs.</summary>
    private readonly List<BasicBullet> _stones = [];
    private int _left, _whole;
    /// <summary>A wall or a pit has sent it back. Until it lands it looks at nobody.</summary>
    private bool _isSentBack;

    public SugarToad() => AimPoint = new(0, 0.5f, 0);

    protected override bool SeeksFarOff => true;

    /// <summary>From where its new shell comes, in nine units.</summary>
    protected virtual Vector2[] Corners => [new(-1, -1), new(-1, 1), new(1, -1), new(1, 1)];
    protected virtual string Crumbs => "fxhit_em059_icebroken_000";

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < _shell.Length; i++) _shell[i] = Transform.FindDeep($"Shell{i}")!.SceneObject;
    }

    protected override void OnSpawned()
    {
        _left = _whole = Hp;
        BeginLife(2 * _whole);
        ShowShell();
        _isSentBack = false;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Hang).Until(Seek).Then(Drop);
        On(Drop, "hurt_loop").Enter(() => UpdateDirection()).Each(LookAtShell).For(Shakes).Then(1);
        On(Drop, 1, "jump_loop").Enter(() => { Motion.IgnoreGravity = false; Crumble(); }).Each(LookAtShell).Until(() => Grounded).Then(SetOut);
        On(Walk, "jump_loop").Enter(() => Advance(WalkSpeed)).Each(Hop);
        On(Recover, "idle_loop").Enter(Hang).For(Bare).Then(1);
        On(Recover, 1, "hurt_loop").With(_crust).Enter(Call).For(Grows).Then(Heal);
    }

    private void Hang()
    {
        Stop();
        Motion.IgnoreGravity = true;
    }

    /// <summary>Once it is gone the toad stays where it is, also in the air.</summary>
    private void LookAtShell()
    {
        if (_left < 0) Decide(Recover);
    }

    private void Hop()
    {
        LookAtShell();
        if (_left < 0) return;
        bool isPast = false;
        if (TurnsAtWall())
        {
            _isSentBack = true;
            Crumble("em059_knock");
        }
        else isPast = !_isSentBack && Seek() && (Target!.Transform.Position.X + Past * Side - NowPos.X) * Side < 0;
        Advance(WalkSpeed);
        if (!Grounded) Motion.Velocity.y += Lightness;
        else if (LedgeAhead()) Go(Idle);
        else
        {
            (Motion.Velocity.y, _isSentBack) = (Spring, false);
            Crumble("em059_hop");
        }
        if (isPast && Is(Walk)) Decide(Turn, Motion.Velocity.y);
    }

    private void Crumble(string cue = "em059_crack")
    {
        PlaySE("EnemySE", cue);
        FxManager.Instance.Play(Crumbs, AimPosition, Quaternion.Identity);
    }

    private void Call()
    {
        PlaySE("EnemySE", "em059_grow");
        _stones.Clear();
        foreach (Vector2 corner in Corners)
            if (Fire(Stone, AimPosition + new Vector3(corner, 0) * Away, new(-corner, 0)) is BasicBullet stone) _stones.Add(stone);
    }

    /// <summary>Nothing holds its new shell together any more.</summary>
    protected override void OnGone()
    {
        base.OnGone();
        foreach (BasicBullet stone in _stones)
            if (!stone.bIsEnd && stone.refPBMShooter == selfBuffManager) stone.Aim(-Vector3.UnitY);
        _stones.Clear();
    }

    private void Heal()
    {
        _left = _whole;
        ShowShell();
        PlaySE("EnemySE", "em059_whole");
        Motion.IgnoreGravity = false;
        if (Seek()) UpdateDirection();
        SetOut();
    }

    /// <summary>To which side the host says.</summary>
    private void SetOut()
    {
        Go(Walk);
        Decide(Turn, Motion.Velocity.y);
    }

    /// <summary>True when a piece has broken off.</summary>
    private bool ShowShell()
    {
        bool breaks = false;
        for (int i = 0; i < _shell.Length; i++)
        {
            bool holds = _left >= Holds[i] * _whole;
            breaks |= _shell[i].IsOn && !holds;
            _shell[i].IsOn = holds;
        }
        return breaks;
    }

    protected override void Begin(int status)
    {
        if (status == (int)Turn)
        {
            // In the middle of a hop, and it hops on.
            UpdateDirection(TargetSide);
            if (!Is(Walk)) return;
            Advance(WalkSpeed);
            Motion.Velocity.y = Heard?.nParam0 ?? 0;
        }
        else if (status != (int)Crack) base.Begin(status);
        else
        {
            _left -= Math.Clamp(Heard?.nParam0 ?? 0, 0, _whole + 1);
            if (ShowShell()) Crumble();
        }
    }

    public override bool IsForAll(int status) => status == (int)Crack;

    /// <summary>While there is a shell, whoever hits it tells all others how much of it is left.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        if (Hp < 1 || _left < 0) return base.Hurt(hit);
        if (Is(Idle)) Go(Drop);
        if (hit.dmg > 0) UploadEnemyStatus((int)Crack, number: hit.dmg);
        (hit.dmg, hit.IsBorne) = (0, true);
        return base.Hurt(hit);
    }
}
