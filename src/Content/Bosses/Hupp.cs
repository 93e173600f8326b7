using static Varno.Content.Bosses.Hupp.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A laundry basket who tidies up: leaps onto whatever lies about, along a line that shows where, and throws socks. He calls others to help him sort.</summary>
public class Hupp : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill_Jump = 4, Skill_Shoot, Die }

    private const int Touch = 0, Sock = 1, Bundle = 2, Press = 3;
    private const float LineTime = 0.7f;
    /// <summary>Thousandths a second.</summary>
    private const int JumpSpeed = 22_000, JumpAhead = 2000;
    private static readonly Vector3 Rim = new(1.7f, 0.8f, 0);

    [Part("Press")] private readonly CollideBullet _press = null!;

    public Hupp() => BodySlot = Touch;

    protected override int Pause => EnemyData!.n_AI_TIMER;
    protected override bool HasCompany => true;

    private int Socks => Math.Max(1, EnemyWeapons[Sock].BulletData!.n_MAGAZINE);

    protected override void Statuses()
    {
        Enters(Debut);
        CallsCompany(15);
        Rests(Idle).Enter(() => { Body(Touch); Watch(); });
        Hangs(Skill_Jump, "jump_loop", Leap, falls: fall => fall.IsLarge().Strikes(Press, _press).Enter(() => FallTo(Inside(TargetPos.vec3.X)))).IsLarge().Enter(FindSpot).For(LineTime);
        On(Skill_Jump, "jump_start").Enter(() => { UpdateDirection(); Sound("hupp_creak"); }).Then(1);
        On(Skill_Jump, 2, "landing").Enter(StopX).At(0.6f, () => Sound("hupp_lid")).Then(Idle);
        Move(Skill_Shoot, "skill_03", warns: () => Sound("hupp_rummage")).Times(Socks, 2, () => Toss(Sock), 0.5f).Until(() => Played > 2 * Socks + 1).Then(() => { Toss(Bundle); Go(Skill_Shoot, 2); });
        Dies(Die).At(0.4f, Explode);
    }

    protected override Enum NextMove() => AnyFrom(Skill_Jump, Die);

    private void Leap()
    {
        Motion.Velocity = new(Side * JumpAhead, JumpSpeed, 0);
        Sound("hupp_leap");
    }

    /// <summary>From above he sees where everything lies. While a line shows it he flies there, and then falls straight down.</summary>
    private void FindSpot()
    {
        if (Target is { } prey && Exists(prey)) TargetPos = prey.Controller.LogicPosition;
        UpdateDirection();
        Vector3 spot = new(Inside(TargetPos.vec3.X), Room.Min.Y, 0);
        Warn(spot with { Y = NowPos.Y + 1 }, spot, LineTime + 0.4f);
        Effect("fxuse_hupp_spot", spot);
        Harmless();
        Motion.Velocity.x = (int)((spot.X - NowPos.X) / LineTime * 1000);
    }

    private void Toss(int slot)
    {
        Sound(slot == Sock ? "hupp_sock" : "hupp_bundle");
        Vector3 from = NowPos + Rim with { X = Side * Rim.X };
        if (TargetPos.vec3.Y > from.Y && Target is { } prey && !IsBehind(prey)) FireAt(slot, from);
        else Fire(slot, from, Ahead);
    }
}
