namespace Varno.Content.Heroes;

/// <summary>First the curry, then another egg cup: one with a cracker, one who hugs, or, seldom, the giant. He calls out who it is.</summary>
public class Kurkum : HeroController
{
    private const float CallsAt = 0.35f, Rests = 0.6f;
    /// <summary>Everybody comes in above the street.</summary>
    private static readonly Vector3 Above = new(0, 0.45f, 0);

    protected override void Skills()
    {
        Throws(0, 0.25f, 0.7f, 0.49f, onRelease: false).Holds("Curry");
        Skill(1).Aims().KeepsFacing().Plays("breathes").Starts(() => PlaySkillSE("kur_b01")).Shows("fxuse_kurkum_000").After(CallsAt, () =>
        {
            if (Hero.IsLocalPlayer) ShootRow(Running, Running.FastBulletDatas[AnyOf(Running.FastBulletDatas)], Street.Under(Here + Ahead / 2) + Above, Ahead);
            Pay();
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }

    /// <summary>Nobody jumps higher.</summary>
    public override int JumpSpeed() => base.JumpSpeed() * 113 / 100;
}
