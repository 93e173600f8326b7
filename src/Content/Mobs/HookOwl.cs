using static Varno.Content.Mobs.HookOwl.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>On the heroes' side: whoever jumps close to it is held for a moment and then pulled up to it. Then it needs a rest.</summary>
public class HookOwl : PhasedEnemy
{
    public enum MainStatus { Idle, Link, Shoot, CD }

    private const float Reach = 4, Above = 1, Sight = 8, LinkTime = 0.5f, PullTime = 0.5f, DisappearTime = 0.5f;
    private const string LinkSign = "UI_battle_button_event_link";
    /// <summary>So far from straight above him it counts as that.</summary>
    private const float Straight = 0.15f;
    private const int PullForce = 12_000, Sideways = 5000;
    /// <summary>From wherever he comes he is pulled so far above it, and gets on top of the wall at which it hangs.</summary>
    private const float Over = 3.5f;

    [Part("Circle")] private readonly ParticleSystem _circle = null!;
    [Part("Feathers")] private readonly ParticleSystem _feathers = null!;
    [Part("Cord")] private readonly Transform _cord = null!;

    /// <summary>Where a ride waits above, it leaves as soon as somebody is on it.</summary>
    [TemplateField] public bool LeavesToRides;

    private readonly Callback _link;
    private VarnoCharacter? _hero;
    private bool _sees, _offers, _holds;
    private Vector3 _pull;
    private int _rise;

    public HookOwl()
    {
        AimPoint = new(0, 0.55f, 0);
        _link = StartLink;
    }

    /// <summary>Whoever it holds may fall or leave. What a pit has, it doesn't give to an owl.</summary>
    private bool IsThere => _hero is { Hp: > 0, DeadAreaLockInput: false } hero && Exists(hero);

    /// <summary>Whoever came first has it for himself, until he falls or goes on.</summary>
    private bool IsTaken => _offers || _hero is { Hp: > 0 } hero && Exists(hero) && Vector3.Distance(Middle(hero), AimPosition) < Sight;

    /// <summary>Whether he is near enough, and below it: whoever has got up would be pulled off his ledge.</summary>
    private bool IsInReach(VarnoCharacter hero) => Vector3.Distance(Middle(hero), AimPosition) < Reach && Middle(hero).Y + Above < AimPosition.Y;

    /// <summary>Whether he is free to take hold.</summary>
    private static bool CanLink(VarnoCharacter hero) => !hero.DeadAreaLockInput && hero.CurMainStatus is Game.Heroes.HeroStatus.MainStatus.IDLE or Game.Heroes.HeroStatus.MainStatus.WALK
        or Game.Heroes.HeroStatus.MainStatus.DASH or Game.Heroes.HeroStatus.MainStatus.JUMP or Game.Heroes.HeroStatus.MainStatus.FALL or Game.Heroes.HeroStatus.MainStatus.WALLGRAB;

    /// <summary>Sends it to rest at once.</summary>
    public void SetCD() => Go(CD);

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, _hero, _offers, _holds) = (true, null, false, false);
        // A lift would take it along.
        PassesWalls();
        _circle.Transform.LocalScale = Vector3.Zero;
        TakePart(false);
        Go(Idle);
    }

    protected override void OnGone()
    {
        base.OnGone();
        Release();
        if (_sees) Show(false);
    }

    /// <summary>What it shows and offers there it begins to show and offer here.</summary>
    protected override void Recognise()
    {
        base.Recognise();
        _sees = _offers = false;
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(() => { Stop(); Release(); }).Each(Offer);
        On(Link, "skill_01_start").With(_feathers).Enter(Hold).Each(() => { if (!IsThere) Go(Idle); }).For(LinkTime).Then(Shoot);
        On(Shoot, "skill_01_loop").With(_feathers).Enter(Aim).Each(Pull).For(PullTime).Then(LetFly);
        On(CD, "skill_01_end").Enter(Release).For(DisappearTime).Then(BackToPool);
    }

    private void LetFly()
    {
        FxManager.Instance.Play("fxuse_owl_000", AimPosition, Quaternion.Identity);
        Go(CD);
    }

    private void Offer()
    {
        if (LeavesToRides && Fight.Now.Players.Exists(static hero => hero.UsingVehicle))
        {
            LetFly();
            return;
        }
        bool sees = Seek();
        if (sees != _sees) Show(sees);
        if (!IsTaken) _hero = sees ? Target : null;
        bool can = _hero is { } hero && Exists(hero) && IsInReach(hero) && CanLink(hero);
        if (can == _offers) return;
        _offers = can;
        if (can) (_hero!.PlayerPressJumpCB, _hero.Hooks.JumpSign) = (_link, LinkSign);
        else Withdraw();
    }

    /// <summary>Its circle tells where to jump, as long as somebody is there. It opens and shuts, so fast.</summary>
    private void Show(bool on, float seconds = 0.5f)
    {
        _sees = on;
        if (on)
        {
            _circle.Play();
            PlaySE("BattleSE02", "bt_quauhidund01");
        }
        Tweens.CancelOwner(_circle);
        Tweens.Value(_circle, _circle.Transform.LocalScale.X, on ? 1 : 0, seconds, size => _circle.Transform.LocalScale = new(size)).OnComplete(on ? null : () => _circle.Stop());
    }

    /// <summary>His key jumps again.</summary>
    private void Withdraw()
    {
        _offers = false;
        if (_hero is { } hero && Exists(hero) && hero.PlayerPressJumpCB == _link) hero.Hooks.ResetPressJump();
    }

    private void StartLink()
    {
        if (InGame && Is(Idle)) Go(Link);
        else Withdraw();
    }

    private void Hold()
    {
        PlaySE("BattleSE02", "bt_quauhidund02");
        Withdraw();
        Show(false, 0.2f);
        VarnoCharacter hero = _hero!;
        _holds = true;
        hero.SetSpeed(0, 0);
        // Whoever clings to a wall looks away from it, but still wants to get on top of it.
        if (hero.CurMainStatus == Game.Heroes.HeroStatus.MainStatus.WALLGRAB && hero.CurSubStatus != Game.Heroes.HeroStatus.SubStatus.WALLGRAB_BEGIN) hero.direction = (CharacterDirection)(-(int)hero.direction);
        hero.SetStatus(Game.Heroes.HeroStatus.MainStatus.JUMP, Game.Heroes.HeroStatus.SubStatus.TELEPORT_POSE);
        hero.IgnoreGravity = true;
        hero.RemoveSelfLRCB();
        hero.Hooks.RemoveSelfDashJumpCB();
        hero.Hooks.RemoveSelfGigaAttackCB();
        hero.SetBanSkill(true);
    }

    private void Aim()
    {
        Vector3 way = AimPosition - Middle(_hero!);
        _pull = Vector3.Normalize(way);
        _rise = (int)MathF.Max(_pull.Y * PullForce, (way.Y + Over) / PullTime * 1000);
    }

    private void Pull()
    {
        if (!IsThere)
        {
            Go(CD);
            return;
        }
        VarnoCharacter hero = _hero!;
        hero.IgnoreGravity = false;
        // Whoever presses against a wall below it wants to get on top of that.
        float side = MathF.Abs(_pull.X) < Straight ? (int)hero.direction : _pull.X;
        hero.AddForce(new((int)(_pull.X * PullForce) + (side < 0 ? -Sideways : Sideways), 0, 0));
        hero.AddForceFieldProxy(new(0, _rise, 0));
    }

    private void Release()
    {
        if (_offers) Withdraw();
        if (!_holds || _hero is not { } hero || !Exists(hero)) return;
        _holds = hero.IgnoreGravity = false;
        // Whom it has pulled to a ride steers that by now.
        if (!hero.UsingVehicle) hero.ConnectStandardCtrlCB();
        hero.SetBanSkill(false);
    }

    /// <summary>A cord joins the two.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        bool isJoined = InGame && _holds && Exists(_hero);
        _cord.SceneObject.IsOn = isJoined;
        if (!isJoined) return;
        Vector3 way = Middle(_hero!) - _cord.Position;
        _cord.LocalScale = new(1, way.Length(), 1);
        if (way != Vector3.Zero) _cord.LocalRotation = Rotations.FromTo(-Vector3.UnitY, way);
    }

    public override bool IsFriend => true;
    public override int Hurt(HurtPassParam hit) => Hp > 0 && hit.IsPlayer ? Hp : base.Hurt(hit);
}
