namespace Varno.Content.Heroes;

/// <summary>A tuning fork that charges: a comet that grows, and three tines at once.</summary>
public class Vermil : HeroController
{
    /// <summary>One of his coats comes with a scarf.</summary>
    protected override void Setup()
    {
        base.Setup();
        if (Transform.FindDeep("ShawlMesh_e") is { } scarf) scarf.SceneObject.Add<Scarf>().Wearer = Hero;
    }

    protected override void Skills()
    {
        Buster(0, Voice.SKILL1, new("SkillSE_VERMIL", "ver_charge_lp", "ver_charge_stop"));
        Release(1, () => ShootBuster(1, Voice.SKILL2));
    }

    public override (string Common, string Own)[] GetUniqueMotion() =>
    [
        ("buster_stand_charge_atk", "ch001_skill_01_stand"), ("buster_fall_charge_atk", "ch001_skill_01_fall"),
        ("buster_wallgrab_charge_atk", "ch001_skill_01_wallgrab"), ("buster_crouch_charge_atk", "ch001_skill_01_crouch"),
    ];
}
