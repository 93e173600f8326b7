namespace Varno.Content.Heroes;

/// <summary>A tuning fork that charges: a comet that grows, and three tines at once.</summary>
public class Vermil : HeroController
{
    /// <summary>All who charge as he does sound like him.</summary>
    internal static readonly ChargeSounds Charge = new("SkillSE_VERMIL", "ver_charge_lp", "ver_charge_stop");

    /// <summary>One of his coats comes with a scarf.</summary>
    protected override void Setup()
    {
        base.Setup();
        if (Transform.FindDeep("ShawlMesh_e") is { } scarf) scarf.SceneObject.Add<Scarf>().Wearer = Hero;
    }

    protected override void Skills()
    {
        Brings("Letter", Occasion.Wins, from: 0.3f);
        ChargingGun(0, Voice.SKILL1, Charge);
        Release(1, () => ShootCharged(1, Voice.SKILL2));
    }
}
