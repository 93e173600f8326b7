namespace Varno.Content.Heroes;

/// <summary>Knocks with a fist that charges, and opens doors with his foot.</summary>
public class Rutil : HeroController
{
    /// <summary>The kick carries him so far ahead, and as far up.</summary>
    private const float Reach = 3, KickTime = 0.2f;

    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, new("SkillSE_RUTIL", "rut_charge_lp", "rut_charge_stop"));
        Skill(1).OnGround().Aims().KeepsFacing().Plays("kick_start").Speaks()
            .Next("kick").Flies(Reach / KickTime, Reach / KickTime, KickTime).Hits().Shows("fxuse_boosterkick_000");
    }
}
