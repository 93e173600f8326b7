namespace Varno.Content.Heroes;

/// <summary>A shot that she holds back, and a row of tiles: each starts where the last one fell.</summary>
public class Ivora : HeroController
{
    private const float Rests = 0.3f;

    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, new("SkillSE_IVORA", "ivo_charge_lp", "ivo_charge_stop"), always: true);
        Skill(1).KeepsLooking().Plays("taps").Starts(() =>
        {
            Says(1);
            Effect("fxuse_ivora_003", Hero.Transform.Position);
        }).Marches().KeysEndItAfter(Rests, BreakBy.OtherKeys);
    }
}
