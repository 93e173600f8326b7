using static Varno.Content.Bosses.GormFootBath.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A small tub who does what the large one does, from the other end, and calls guests as he does. When he dives, it comes up beside somebody first, and splashes.</summary>
public sealed class GormFootBath : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Skill0 = 3, Skill1, Skill2, Skill3, Skill5 }

    private const int Touch = 0, Soap = 1, Bar = 2, Foam = 3;
    private const int CallsEvery = 20_000;
    private const float Every = 0.6f, Melts = 1, MeltTime = 0.45f, Bubbles = 1, Threat = 1.3f, SplashTime = 1.5f, Beside = 1.5f;
    /// <summary>So far from a wall it stands.</summary>
    public const float Edge = 1.5f;
    private static readonly Vector3 Hand = new(0.7f, 0.7f, 0);

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Pool")] private readonly CollideBullet _pool = null!;
    [Part("Foam")] private readonly ParticleSystem _foam = null!;

    private readonly HelpCalls _help = new();
    private Arena _room;
    private int _throws;
    private float _end;

    public GormFootBath() => (AimPoint, IsMirrored) = (new(0, 0.7f, 0), true);

    public bool Rests => Is(Idle);
    /// <summary>It is up beside somebody, and about to splash.</summary>
    public bool Threatens => Is(Skill5);
    /// <summary>It comes up at its end of the room.</summary>
    public bool Returns => CheckActStatus((int)Skill2, 1) || CheckActStatus((int)Skill2, 2);

    protected override void OnSpawned()
    {
        (_room, _end) = (BossController.RoomAround(this), NowPos.X);
        _help.Forget();
        // It comes up out of its own foam.
        Go(Skill2, 1);
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (Activate && Hp > 0 && AiState == AI_STATE.mob_002) _help.Call(Transform, CallsEvery);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Strikes(Touch, _body).Enter(StopX).Until(static () => false);
        On(Skill0, "skill_03_start").Strikes(Touch, _body).Enter(Squeeze).Then(1);
        On(Skill0, 1, "skill_03_loop").Strikes(Touch, _body).Repeats(() => (_throws, Every), _ => Throw(Soap)).Then(Idle);
        On(Skill3, "skill_01_start").Strikes(Touch, _body).Enter(Squeeze).Then(1);
        On(Skill3, 1, "skill_01_loop").Strikes(Touch, _body).Repeats(() => (_throws, Every), _ => Throw(Bar)).Then(Idle);

        On(Skill1, "sink").With(_foam).Enter(() => PlaySE("BossSE", "gorm_sink")).At(0.5f, MeltAway).Then(1);
        On(Skill1, 1).With(_foam).Strikes(Foam, _pool).Enter(() => IsUnder = true).For(Melts).Then(2);
        On(Skill1, 2).With(_foam).Enter(ComeNear).For(Bubbles).Then(3);
        On(Skill1, 3, "rise").Enter(Rise).Then(Skill5);
        On(Skill5, "skill_04_start").Strikes(Touch, _body).For(Threat).Then(1);
        On(Skill5, 1, "skill_04_loop").With(_foam).Strikes(Foam, _pool).Enter(() => PlaySE("BossSE", "gorm_splash")).For(SplashTime).Then(Skill2);
        On(Skill2, "sink").With(_foam).Enter(() => PlaySE("BossSE", "gorm_sink")).At(0.5f, MeltAway).Then(3);
        On(Skill2, 3).With(_foam).Strikes(Foam, _pool).Enter(() => IsUnder = true).For(Melts).Then(1);
        On(Skill2, 1).With(_foam).Enter(() => { IsUnder = true; Controller.SetLogicPosition(new VInt3(NowPos with { X = _end })); PlaySE("BossSE", "gorm_bubbles"); }).For(Bubbles).Then(2);
        On(Skill2, 2, "rise").Enter(() => { Rise(); FaceMiddle(); }).Then(Idle);
    }

    /// <summary>The other one has begun something.</summary>
    public void DoAsHe(Gorm.MainStatus move, int throws)
    {
        if (!Rests) return;
        _throws = throws;
        Go(move switch { Gorm.MainStatus.Skill_04 => Skill3, Gorm.MainStatus.Skill_01 => Skill0, _ => Skill1 });
    }

    /// <summary>From the feet up it turns into its own foam, as he does.</summary>
    private void MeltAway() => Look?.Disappear(overrideDissolveTime: MeltTime);

    /// <summary>Nothing of it is left above the floor.</summary>
    private bool IsUnder
    {
        set
        {
            ModelTransform!.SceneObject.IsOn = !value;
            IsInvincible = value;
            TakePart(!value);
        }
    }

    private void Rise()
    {
        IsUnder = false;
        Look?.DisappearX();
        Look?.Appear(overrideDissolveTime: MeltTime);
        PlaySE("BossSE", "gorm_rise");
    }

    private void Squeeze()
    {
        FaceMiddle();
        PlaySE("BossSE", "gorm_squeeze");
    }

    private void FaceMiddle() => UpdateDirection(NowPos.X < _room.Center.X ? 1 : -1);

    /// <summary>Beside whoever is nearest. Later it takes the end where he isn't.</summary>
    private void ComeNear()
    {
        float x = NearestOfAll?.Transform.Position.X ?? NowPos.X;
        _end = x > _room.Center.X ? _room.Min.X + Edge : _room.Max.X - Edge;
        x += x > _room.Center.X ? -Beside : Beside;
        Controller.SetLogicPosition(new VInt3(NowPos with { X = Math.Clamp(x, _room.Min.X + Edge, _room.Max.X - Edge) }));
        FaceMiddle();
        PlaySE("BossSE", "gorm_bubbles");
    }

    private void Throw(int slot)
    {
        PlaySE("BossSE", "gorm_soap");
        Fire(slot, NowPos + Hand with { X = Side * Hand.X }, Ahead);
    }
}
