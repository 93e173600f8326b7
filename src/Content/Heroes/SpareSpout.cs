namespace Varno.Content.Heroes;

/// <summary>CH120. A borrowed spout: shots that charge, and a jet that lasts.</summary>
public class SpareSpout : HeroController
{
    private const float Lasts = 0.5f;

    protected override void Skills()
    {
        Transform spout = ShootPoint(1, 0.5f, 1);
        Buster(0, Voice.SKILL1, new("SkillSE_RUTIL", "rut_charge_lp", "rut_charge_stop"), always: true);
        Skill(1, onRelease: true).Aims().Starts(() => Says(1)).Acts(0, () => Shoot(spout)).Ends(Lasts);
    }
}
