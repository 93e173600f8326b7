using static Varno.Content.Bosses.Frim.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// An ice box who keeps everybody fresh: slides from wall to wall, throws what stands on her shoulders up so that it comes down on everybody,
/// and makes a cold ball that bursts in eight. Wherever a splinter meets a wall, a thorn grows.
/// </summary>
public class Frim : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Die }

    private const int Touch = 0, Rush = 1, Shoulder = 2, Icicle = 3, Orb = 4, Shard = 5, Thorn = 6;
    private const int Volleys = 6, Icicles = 12, RainTicks = 4, Splinters = 8;
    private const float ChargeTime = 1.6f, Height = 13, Low = 0.5f, LineTime = 0.5f;
    /// <summary>Thousandths a second.</summary>
    private const int SlideSpeed = 10_000, HopSpeed = 6000;
    private static readonly Vector3 Hand = new(2.1f, 1.6f, 0);

    [Part("Rush")] private readonly CollideBullet _rush = null!;
    [Part("L Shoulder")] private readonly Transform _left = null!;
    [Part("R Shoulder")] private readonly Transform _right = null!;

    private readonly Deck<MainStatus> _moves = new(Skill0, Skill1, Skill2, Skill3);
    private EnergyBullet? _orb;
    private int _icicles;
    [Tick] private int _nextIcicle;

    public Frim() => BodySlot = Touch;

    protected override void OnSpawned()
    {
        _moves.Shuffle();
        (_orb, _icicles) = (null, 0);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("frim_ready");
        Rests(Idle);
        Move(Skill0, "run").Strikes(Rush, _rush).Hums("frim_slide_lp").Enter(() => Motion.Velocity = new(Side * SlideSpeed, HopSpeed, 0))
            .Until(() => AtWall).Then(() => { Sound("frim_bump"); Shake(1); Go(Skill0, 2); });
        Move(Skill1, "skill_02").Enter(() => Shoulders(false)).Times(Volleys, 1, ThrowUp).Until(() => Played > Volleys + 0.5f)
            .Then(() => { Shoulders(true); (_icicles, _nextIcicle) = (Icicles, 0); Go(Skill1, 2); });
        Move(Skill2, "skill_03").Enter(MakeOrb).Until(() => Seconds > ChargeTime).Then(3);
        On(Skill2, 3, "skill_01").At(0.28f, () => { Sound("frim_throw"); Release(); }).Then(Idle);
        Move(Skill3, "skill_03").Enter(MakeOrb).Until(() => Seconds > ChargeTime).Then(3);
        On(Skill3, 3, "skill_02").At(0.4f, () => LetGo(static orb => orb.BackToPool())).Then(Idle);
        Dies(Die).Enter(() => { StayThere(); Melt(); }).At(0.4f, Explode);
    }

    protected override Enum NextMove() => _moves.Draw();

    private void Shoulders(bool on) => _left.SceneObject.IsOn = _right.SceneObject.IsOn = on;

    private void ThrowUp()
    {
        Sound("frim_throw");
        foreach (Transform shoulder in (Transform[])[_left, _right]) Fire(Shoulder, shoulder.Position with { Z = 0 }, Vector3.UnitY);
    }

    /// <summary>What went up comes down, whatever she does meanwhile.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!Activate || !InGame || _icicles <= 0 || GameLogicUpdateManager.GameFrame < _nextIcicle) return;
        _nextIcicle = GameLogicUpdateManager.GameFrame + RainTicks;
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            var sky = new Vector3(hero.Transform.Position.X, Room.Min.Y + Height, 0);
            Warn(sky, sky with { Y = Room.Min.Y }, LineTime);
            Fire(Icicle, sky, -Vector3.UnitY);
            _icicles--;
        }
    }

    private void MakeOrb()
    {
        Sound("frim_charge");
        _orb = Fire(Orb, NowPos + Hand with { X = Side * Hand.X }, Ahead) as EnergyBullet;
        if (_orb is not null) _orb.BackCallback = Shatter;
    }

    private void Release() => LetGo(static orb => orb.StartShoot());

    /// <summary>Late news may cut a move short in which she holds one, or has thrown what stood on her shoulders.</summary>
    protected override void Begin(int status)
    {
        Release();
        Shoulders(true);
        base.Begin(status);
    }

    private void LetGo(Action<EnergyBullet> how)
    {
        EnergyBullet? orb = _orb;
        _orb = null;
        if (orb is { bIsEnd: false }) how(orb);
    }

    private void Shatter(object? ended)
    {
        if (ended is not BasicBullet orb || !InGame) return;
        Vector3 from = orb.Transform.Position - new Vector3(0, Low, 0);
        Sound("frim_burst");
        for (int i = 0; i < Splinters; i++)
        {
            (float sin, float cos) = SteadyMath.SinCos(i * 2 * MathF.PI / Splinters);
            if (Fire(Shard, from, new(-sin, cos, 0)) is { } shard) shard.BackCallback = Grow;
        }
    }

    private void Grow(object? ended)
    {
        if (InGame && Hp > 0 && ended is BasicBullet { isHitBlock: true } shard) SummonForAll(Thorn, shard.Transform.Position);
    }

    /// <summary>A ball that she still holds is gone without a burst.</summary>
    private void Melt()
    {
        _icicles = 0;
        if (_orb is { bIsEnd: false } orb)
        {
            orb.BackCallback = null;
            orb.BackToPool();
        }
        _orb = null;
        DestroyAllSpawnedMob();
    }
}
