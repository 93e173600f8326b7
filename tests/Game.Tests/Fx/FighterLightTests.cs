namespace Varno.Game.Tests;

/// <summary>Light on and around fighters: chips, blades, lightning and aim lines.</summary>
public class FighterLightTests : EngineFixture
{
    public FighterLightTests() => EffectLibrary.Read("test.effect", """
        *_efx_*        life=.4 | ring r=1 arc=150 t=.2
        Fx_ChipActive  life=1 | flash
        arrows         life=1 loop | stream rate=9 v=3 t=1
        """);

    private static SceneObject Node(string name, SceneObject? parent = null)
    {
        var o = new SceneObject(name);
        o.Transform.SetParent(parent?.Transform);
        return o;
    }

    [Theory]
    [InlineData(2, 1, 2, "MeshEffect")]
    [InlineData(0, 2, 1, null)]
    public void A_chip_glows_once_and_only_its_burst_shows_without_screen_effects(int screenEffects, int bursts, int materials, string? last)
    {
        VarnoPlayerLocalData.Instance.SaveData.Setting.scrEffect = screenEffects;
        SceneObject hero = Node("hero"), body = Node("BodyM_1", hero), skirt = Node("L Skirt", hero), chip = Node("chip", hero);
        body.Add<SkinnedRenderer>();
        skirt.Add<SkinnedRenderer>();
        hero.Add<CharacterMaterial>();
        Node("psobject", chip).Add<ParticleSystem>().Look = "arrows";
        var glow = chip.Add<ChipSystem>();
        Frames(3);
        glow.SetWeaponMesh([]);
        glow.ActiveChipSkill(true);
        glow.ActiveChipSkill(true);
        Assert.Equal(bursts, chip.GetAllBelow<FxBase>().Length);
        Material[] worn = body.Get<SkinnedRenderer>()!.SharedMaterials;
        Assert.Equal((materials, last ?? worn[0].Name), (worn.Length, worn[^1].Name));
        Assert.Equal((materials, 1), (skirt.Get<SkinnedRenderer>()!.SharedMaterials.Length, chip.GetAllBelow<ParticleSystem>().Count(s => s.SceneObject.Name == "psobject")));
        Assert.Equal(last is not null, chip.Transform.Child(0).SceneObject.Get<ParticleSystem>()!.IsPlaying);
        glow.ActiveChipSkill(false);
        Assert.Single(body.Get<SkinnedRenderer>()!.SharedMaterials);
    }

    [Fact]
    public void The_glow_goes_over_to_another_weapon_and_ends_though_the_player_wants_no_more_of_it()
    {
        SceneObject hero = Node("hero"), first = Node("first"), second = Node("second");
        hero.Add<CharacterMaterial>();
        foreach (SceneObject weapon in new[] { first, second }) weapon.Add<SkinnedRenderer>();
        var glow = Node("chip", hero).Add<ChipSystem>();
        glow.SetWeaponMesh([first.Add<CharacterMaterial>()]);
        glow.ActiveChipSkill(true);
        glow.SetWeaponMesh([second.Add<CharacterMaterial>()]);
        Assert.Equal((1, 2), (Worn(first), Worn(second)));
        // He puts it away for a skill, and takes it in hand again.
        glow.CloseWeaponEffectOnly();
        Assert.Equal(1, Worn(second));
        glow.ActiveChipSkill(true, true);
        Assert.Equal(2, Worn(second));
        VarnoPlayerLocalData.Instance.SaveData.Setting.scrEffect = 0;
        glow.ActiveChipSkill(false);
        Assert.Equal((1, false), (Worn(second), glow.isActive));

        static int Worn(SceneObject weapon) => weapon.Get<SkinnedRenderer>()!.SharedMaterials.Length;
    }

    [Fact]
    public void Each_swing_shows_its_own_light()
    {
        SceneObject hero = Node("hero");
        var slash = Node("slash").Add<SlashEfx>();
        slash.ActivateMeleeEffect(SlashType.StandSlash1, Quaternion.Identity);       // too early: nothing happens
        slash.InitSlashData("ladle", hero.Transform, 2);
        Assert.Empty(Lit());

        slash.ActivateMeleeEffect(SlashType.StandSlash5, Rotations.Euler(0, 180, 0));
        ParticleSystem last = Assert.Single(Lit());
        Assert.Equal((new Vector3(2), hero.Transform), (last.Transform.LocalScale, slash.Transform.Parent));
        Frames(8);
        slash.ActivateMeleeEffect(SlashType.StandSlash2, Quaternion.Identity);       // the last one is still to be seen
        Assert.Equal(2, Lit().Length);
        slash.ActivateMeleeEffect(SlashType.Skill, Quaternion.Identity);
        Frames(60);
        Assert.Empty(Lit());

        ParticleSystem[] Lit() => [.. slash.SceneObject.GetAllBelow<ParticleSystem>().Where(l => l.IsPlaying)];
    }

    [Fact]
    public void An_aim_line_lasts_as_long_as_its_attack_takes()
    {
        Templates.Add("aim.template", "<template><psSwingTarget Line_Object=\"Line\" Arrow_Object=\"Arrow\"/><node name=\"Line\"><LineRenderer/></node><node name=\"Arrow\"><ParticleSystem Look=\"arrows\"/></node></template>");
        FxManager.Instance.PreloadFx("aim");
        Frames(2);
        psSwingTarget line = FxManager.Instance.PlayReturn<psSwingTarget>("aim", Vector3.Zero, Quaternion.Identity)!;
        line.SetEffect(50, Color.White, Color.Black, 2, 3);
        Assert.Equal(4.902f, line.Arrow_Object.StartLifetime, 3);
        Assert.Equal(-1.979f, line.Arrow_Object.SceneObject.Get<ParticleRenderer>()!.Pivot.X, 3);
        Frames(110);
        Assert.False(line.IsEnd);
        Frames(15);
        Assert.True(line.IsEnd);
    }
}
