namespace Varno.Content.Heroes;

/// <summary>A comet that charges, and letters from above. His wings keep him up for a while.</summary>
public class AirMail : HeroController
{
    private const float Drops = 0.35f, Rests = 0.6f;

    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, Vermil.Charge with { Level2 = ("SkillSE_VERMIL", "ver_stamped") }, always: true);
        Skill(1).KeepsFacing().Plays("breathes").Speaks().After(Drops, () => ShootThere()).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
