using static Varno.Content.Bosses.Vant.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Always just leaving: she appears, does one thing, and is gone. When she is cross she opens twice, and throws a rib from the far side.</summary>
public class Vant : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill_WingAttack, Skill_JumpAttack, Skill_LockShot, Skill_LineShot, Dead }

    private const int Touch = 0, Slash = 1, Wide = 2, Leap = 3, Seeker = 4, Rib = 5, Absence = 1100;
    private const float Wanders = 4, Hover = 3, Tall = 4.4f, Builds = 1, Top = 5, InSight = 6, Far = 9, LineTime = 0.9f;
    /// <summary>Thousandths a second.</summary>
    private const int JumpSpeed = 28_000;
    private const int LockShots = 5;

    [Part("Stroke")] private readonly CollideBullet _fan = null!;
    [Part("WideStroke")] private readonly CollideBullet _wideFan = null!;
    [Part("L Fist")] private readonly Transform _hand = null!;
    [Part("Sight")] private readonly Transform _sight = null!;

    private Vector3 _aim;

    public Vant() => BodySlot = Touch;

    protected override int Pause => Absence;

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromNothing(Debut, "vant_open", Builds).Enter(() => Effect("fxuse_vant_builds", AimPosition));
        On(Debut, 3).Then(StartFight);
        Rests(Idle).Enter(Leave);
        Visits(Skill_WingAttack, "skill_01", Beside).Strikes(Slash, _fan).Enter(() => Cut("fxuse_vant_slash")).Then(() => Go(Skill_WingAttack, IsCross ? 4 : 3));
        On(Skill_WingAttack, 4, "skill_04_start").Then(5);
        On(Skill_WingAttack, 5, "skill_04_loop").Strikes(Wide, _wideFan).Enter(() => Cut("fxuse_vant_wide")).Then(3);
        Visits(Skill_JumpAttack, "jump", Beside).Strikes(Leap, _fan).Enter(Rise).Until(() => NowPos.Y > Room.Min.Y + Top).Then(Idle);
        Visits(Skill_LockShot, "skill_05", Aloft).Times(LockShots, 1, () => Throw(Seeker), 0.3f).Until(() => Played > LockShots);
        Visits(Skill_LineShot, "skill_05", AcrossFromHim, Aim).At(0.3f, () => { Sound("vant_throw"); FireAlong(Rib, Hand, _aim); });
        Dies(Dead).Enter(StayThere).At(0.4f, Explode);
    }

    protected override Enum NextMove() => AnyFrom(Skill_WingAttack, IsCross ? Dead : Skill_LineShot);

    protected override VarnoCharacter? NextTarget() => Anybody();

    private void Leave()
    {
        if (!IsAway) Effect("fxuse_vant_leaves", AimPosition);
        IsFlying = true;
        Stop();
        FadeAway();
        Sound("vant_shut");
    }

    private Vector3 Hand => _hand.Position with { Z = 0 };

    private Phase Visits(MainStatus visit, string clip, Func<Vector3> place, Action? warns = null) => Visits(visit, clip, place, Appear, warns);

    private void Appear()
    {
        Effect("fxuse_vant_comes", AimPosition);
        Sound("vant_open");
    }

    /// <summary>Before and during her volley a sight wanders from her to whom she means, and stays there.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        bool aims = InGame && Hp > 0 && Is(Skill_LockShot) && Prey is not null;
        if (aims && !_sight.SceneObject.IsOn) _sight.Position = Hand;
        _sight.SceneObject.IsOn = aims;
        if (aims) _sight.Position = Vector3.Lerp(_sight.Position, Middle(Prey!), MathF.Min(1, Wanders * GameTime.Delta));
    }

    // Where she appears.
    private Vector3 Beside() => new(Inside(Quarry.X), Room.Min.Y, 0);
    private Vector3 Aloft() => Off(Side * InSight);
    private Vector3 AcrossFromHim() => Off(Quarry.X > Room.Center.X ? -Far : Far);

    /// <summary>So far beside him that he sees her, ribs and all; on his other side when the room ends before that.</summary>
    private Vector3 Off(float way) => new(Inside(Quarry.X + (Inside(Quarry.X + way) == Quarry.X + way ? way : -way)), Room.Min.Y + Math.Min(Hover, Arena.Sight - Tall), 0);

    private void Cut(string effect)
    {
        Effect(effect, NowPos);
        Sound("vant_slash");
    }

    private void Rise()
    {
        Motion.Velocity = new(0, JumpSpeed, 0);
        Effect("fxuse_vant_rises", NowPos);
        Sound("osk_leap");
    }

    /// <summary>What she throws comes along this line.</summary>
    private void Aim()
    {
        _aim = Toward(Hand);
        Warn(Hand, Hand + _aim, LineTime);
    }

    private void Throw(int slot)
    {
        UpdateDirection();
        Sound("vant_throw");
        FireAt(slot, Hand);
    }
}
