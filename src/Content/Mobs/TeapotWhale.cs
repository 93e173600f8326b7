using static Varno.Content.Mobs.TeapotWhale.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Stands there and spouts straight up, left and right in turn, as long as a hero is near; from a ceiling it spouts down. Some are out of steam.</summary>
public class TeapotWhale : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { IDLE, SHOOT_LEFT, HURT }

    /// <summary>Milliseconds in which it boils up.</summary>
    private const int Warning = 400;
    private const int Gun = 1;

    [Part("ShootPoint_L")] private readonly Transform _left = null!;
    [Part("ShootPoint_R")] private readonly Transform _right = null!;

    public TeapotWhale() => AimPoint = new(0, 0.6f, 0);

    protected override bool Snipes => true;
    protected override bool ShootsFar => false;

    private WeaponStruct Spouts => EnemyWeapons[Gun];

    protected override void Statuses()
    {
        On(IDLE, "idle_loop").Each(LookUp);
        On(SHOOT_LEFT, "boil").Sounds("whale_boil").Enter(() => Spouts.MagazineRemain = Spouts.BulletData!.n_MAGAZINE).Each(Spout).Until(() => Spouts.MagazineRemain <= 0).Then(IDLE);
        On(HURT, "hurt_loop");
        Stunned(HURT, IDLE);
    }

    private void LookUp()
    {
        if (AiState != AI_STATE.mob_002 && AiTimer.GetMillisecond() >= EnemyData!.n_AI_TIMER && Seek() && IsReady(Gun)) Decide(SHOOT_LEFT);
    }

    private void Spout()
    {
        bool isFirst = Spouts.MagazineRemain == Spouts.BulletData!.n_MAGAZINE;
        if (AiTimer.GetMillisecond() < Warning || !isFirst && Spouts.LastUseTimer.GetMillisecond() <= Spouts.BulletData.n_FIRE_SPEED) return;
        bool isLeft = (int)Spouts.MagazineRemain % 2 == 0;
        Fire(Gun, isLeft ? _left : _right, Headward);
        Animator!.Play(NameHash.Of(isLeft ? "spout_left" : "spout_right"), 0, 0);
        Spouts.MagazineRemain--;
    }
}
