namespace Varno.Content.Heroes;

/// <summary>Vanishes, and is seen again behind everybody who stood in the way. His other blow falls heavily, from whatever height.</summary>
public class Evening : HeroController
{
    private const float Faster = 4, RushTime = 0.2f, StrikesAt = 0.38f, AppearTime = 0.1f, PutsAway = 0.6f;
    private const int Weight = 1000, Heavy = 3 * Weight;

    [Part("HandMesh_R")] private readonly Transform _hand = null!;
    [Part("Bip")] private readonly Transform _body = null!;

    protected override void Skills()
    {
        Skill(0).KeepsFacing().Pays(Cost.AtStart).Plays("gone_start").Speaks()
            .Next("gone").Hits().Starts(Vanish).Ends(RushTime).Finally(Appear)
            .Next("gone_end").At(PutsAway, () => Hero.Meshes.DisableWeaponMesh(Running)).Until(() => !Grounded || Hero.CurrentFrame >= 1).KeysEndItAfter(0, BreakBy.AnyKey);

        Skill(1).KeepsFacing().KeepsFalling().Starts(() =>
        {
            Says(1);
            Hero.Motion.GravityMultiplier = Heavy;
            Hero.SetSpeed(0, 0);
        }).At(StrikesAt, () =>
        {
            Hero.Motion.GravityMultiplier = Weight;
            Effect("fxuse_fallen_001", _hand.Position with { Y = Hero.Transform.Position.Y });
            Shoot(_body, Vector3.UnitY);
        }).Finally(() => Hero.Motion.GravityMultiplier = Weight);
    }

    private void Vanish()
    {
        VarnoCharacter hero = Hero;
        hero.CharacterMaterials?.Disappear(null, 0);
        hero.Meshes.DisableWeaponMesh(Running);
        Effect("fxuse_lightning_000", hero.Transform);
        // Nothing falls that nobody sees: he comes across gaps.
        hero.IgnoreGravity = true;
        hero.SetSpeed((int)hero.direction * (int)(Motion.DashSpeed * Faster), 0);
    }

    private void Appear()
    {
        Hero.SetSpeed(0, 0);
        Hero.CharacterMaterials?.Appear(null, AppearTime);
        Hero.Meshes.EnableWeaponMesh(Running);
    }
}
