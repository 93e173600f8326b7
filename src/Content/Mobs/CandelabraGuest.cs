using static Varno.Content.Mobs.CandelabraGuest.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A guest who brought light: rockets from the right arm and the left in turn, or a discharge from both at once.</summary>
public class CandelabraGuest : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { IDLE, MISSILE = 2, THUNDERBOLT }

    private const int Rockets = 0, Sparks = 1;
    private const float RightArm = 0.62f, LeftArm = 0.31f, BothArms = 0.35f;
    /// <summary>Both fly level: whoever stands lower or higher isn't met.</summary>
    private const float Lowest = -0.9f, Highest = 1.2f;

    [Part("missile_L")] private readonly Transform _left = null!;
    [Part("missile_R")] private readonly Transform _right = null!;

    public CandelabraGuest() => AimPoint = new(0, 1, 0);

    protected override void Statuses()
    {
        On(IDLE, "idle_loop").Each(Choose);
        On(MISSILE, "skill_01").Sounds("guest_light").Enter(() => Load(Rockets)).Each(Launch).Then(IDLE);
        On(THUNDERBOLT, "skill_02").Sounds("guest_spark").Enter(() => Load(Sparks)).Each(Discharge).Then(IDLE);
    }

    private void Choose()
    {
        if (AiTimer.GetMillisecond() < EnemyData!.n_AI_TIMER || !CheckHost() || !Seek() || HeightOf(Target!) is < Lowest or > Highest) return;
        bool first = IsReady(Rockets), second = IsReady(Sparks);
        if (!first && !second) return;
        Decide(first && (!second || VarnoBattleUtility.Random(0, 2) == 0) ? MISSILE : THUNDERBOLT);
    }

    protected override void Begin(int status)
    {
        UpdateDirection(TargetSide);
        base.Begin(status);
    }

    private void Load(int slot) => EnemyWeapons[slot].MagazineRemain = EnemyWeapons[slot].BulletData!.n_MAGAZINE;

    /// <summary>Loaded, and the last shot is long enough ago.</summary>
    private bool Shoots(int slot, float from) =>
        EnemyWeapons[slot] is { MagazineRemain: > 0 } gun && Played > from && (!gun.LastUseTimer.IsStarted() || gun.LastUseTimer.GetMillisecond() > gun.BulletData!.n_FIRE_SPEED);

    private void Launch()
    {
        bool isRight = (int)EnemyWeapons[Rockets].MagazineRemain % 2 == 1;
        if (!Shoots(Rockets, isRight ? RightArm : LeftArm)) return;
        Fire(Rockets, isRight ? _right : _left, Ahead);
        EnemyWeapons[Rockets].MagazineRemain--;
    }

    private void Discharge()
    {
        if (!Shoots(Sparks, BothArms)) return;
        Fire(Sparks, _left, Ahead);
        Fire(Sparks, _right, Ahead);
        EnemyWeapons[Sparks].MagazineRemain -= 2;
    }
}
