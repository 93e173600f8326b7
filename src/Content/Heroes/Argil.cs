namespace Varno.Content.Heroes;

/// <summary>A clay pigeon that he holds back as long as he likes, and a flock that knows the way.</summary>
public class Argil : HeroController
{
    private const float Frees = 0.2f, Rests = 0.4f;

    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, new("SkillSE_ARGIL", "arg_charge_lp", "arg_charge_stop"), always: true);
        Throws(1, Frees, 0.8f, Rests, 0.2f, 1.4f, onRelease: false).GathersLight();
    }
}
