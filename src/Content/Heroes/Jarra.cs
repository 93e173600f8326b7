namespace Varno.Content.Heroes;

/// <summary>Holds his breath for a shot that grows, and pours one more with both hands.</summary>
public class Jarra : HeroController
{
    private const float Spits = 0.1f, SpitTime = 0.5f, Pours = 0.4f, PourTime = 0.9f, Rests = 0.1f;

    [Part("L WeaponPoint")] private readonly Transform _hand = null!;

    protected override void Skills()
    {
        HeldSkill(0, new("SkillSE_JARRA", "jar_charge_lp", "jar_charge_stop")).Aims().PlaysAimed("skill").Speaks()
            .After(Spits, () => Pour("fxuse_jug_000")).Ends(SpitTime).KeysEndItAfter(Spits + Rests, BreakBy.AnyKey);
        Skill(1, onRelease: true).Aims().GathersLight().PlaysAimed("pour").Speaks()
            .After(Pours, () => Pour("fxuse_jug_001")).Ends(PourTime).KeysEndItAfter(Pours + Rests, BreakBy.AnyKey);
    }

    private void Pour(string splash)
    {
        Play360ShootEft(splash, _hand.Position);
        Shoot(_hand);
    }
}
