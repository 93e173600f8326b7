namespace Varno.Game.Tests;

public class MaterialTests : EngineFixture
{
    private static readonly int Dissolve = VarnoMaterialProperty.i_DissolveValue, RimMin = VarnoMaterialProperty.i_RimMin;

    private readonly List<string> _done = [];

    /// <summary>A model of two parts.</summary>
    private static CharacterMaterial Model(string name = "cup")
    {
        var root = new SceneObject(name) { IsOn = false };
        foreach (string part in new[] { "Body", "Hand" })
        {
            var o = new SceneObject(part);
            o.Transform.SetParent(root.Transform);
            o.Add<SkinnedRenderer>();
        }
        var material = root.Add<CharacterMaterial>();
        root.IsOn = true;
        return material;
    }

    /// <summary>What a part shows, which may differ from what the model says.</summary>
    private static float Shown(CharacterMaterial m, int part, int id)
    {
        var block = new PropertyBlock();
        m.GetRenderer()[part].GetProperties(block);
        return block.GetFloat(id);
    }

    private Callback Told(string what) => () => _done.Add(what);

    [Fact]
    public void A_model_dissolves_and_comes_back()
    {
        CharacterMaterial hero = Model();
        hero.Disappear(Told("gone"), 0.5f);
        Frames(15);
        Assert.InRange(Shown(hero, 1, Dissolve), 0.4f, 0.6f);

        // Whoever turns back first arrives, and says so.
        Assert.NotEqual(-1, hero.Appear(Told("back")));
        Assert.Equal(["gone"], _done);
        Frames(50);
        Assert.Equal(0, Shown(hero, 0, Dissolve));
        Assert.Equal(["gone", "back"], _done);
        hero.DisappearX();
        Assert.Equal((-1, 0f, 3), (hero.Appear(Told("at once"), 0), hero.GetDissolveValue(), _done.Count));
    }

    [Fact]
    public void Flash_and_blink_leave_the_models_own_light()
    {
        VarnoConst.PVE_IFRAME_DURATION = 200;
        CharacterMaterial hero = Model();
        int blink = hero.Invincible(Told("blink"));
        Assert.Equal(blink, hero.Hurt(Told("never")));
        var seen = new List<float>();
        for (int i = 0; i < 8; i++)
        {
            Frames();
            seen.Add(Shown(hero, 0, RimMin));
        }
        Assert.Equal([0, 0, 0.5f, 0.5f, 0, 0, 0.5f, 0.5f], seen);
        // It lasts as long as he is safe after the last hit.
        hero.Invincible(Told("blink"));
        Frames(11);
        Assert.DoesNotContain("blink", _done);
        Frames(2);
        Assert.Equal((0.3f, "blink"), (Shown(hero, 0, RimMin), string.Join(' ', _done)));
        hero.Hurt(Told("hurt"));
        Frames(7);
        Assert.Equal((0.3f, "blink hurt"), (Shown(hero, 0, RimMin), string.Join(' ', _done)));

        // Nobody turns white for good, however fast he is hit.
        Assert.Equal(-1, hero.Hurt());

        // Cut short without an end, a model can still flash again.
        Frames(12);
        Assert.NotEqual(-1, hero.Hurt());
        hero.ClearMaterialTween(false);
        Frames(12);
        Assert.NotEqual(-1, hero.Hurt(Told("again")));
        Frames(7);
        Assert.Equal("again", _done[^1]);
    }

    [Fact]
    public void A_model_that_draws_itself_only_answers()
    {
        CharacterMaterial ghost = new SceneObject("ghost").Add<CharacterMaterial>();
        Assert.Equal([-1, -1, -1], [ghost.Appear(Told("a")), ghost.Disappear(Told("b")), ghost.Hurt(Told("c"))]);
        Assert.Equal("a b c", string.Join(' ', _done));
        ghost.UpdateMask(1, 2);
        ghost.MultiColorColor(1, 0, 0);
        ghost.SetBaseRenderForUI();
    }

    [Fact]
    public void Pictures_masks_and_tints_can_be_taken_back()
    {
        Texture own = new(), angry = new(), mask = new();
        CharacterMaterial hero = Model();
        hero.OtherTex = [own, angry];
        hero.OtherMask = [mask];
        var block = new PropertyBlock();
        foreach ((int idx, Texture? expected) in new[] { (1, angry), (0, own), (2, null), (-1, null) })
        {
            hero.UpdateTex(idx);
            hero.GetRenderer()[0].GetProperties(block);
            Assert.Same(expected, block.GetTexture(VarnoMaterialProperty.i_MainTex));
        }
        hero.UpdateMask(0, 3);
        Assert.Equal(3, Shown(hero, 0, VarnoMaterialProperty.i_Intensity));
        hero.RecoverOriginalMaskSetting();
        Assert.Equal(0, Shown(hero, 0, VarnoMaterialProperty.i_Intensity));
        hero.MultiColorColor(1, 0.5f, 0);
        hero.GetRenderer()[1].GetProperties(block);
        Assert.Equal(new(0.6f, 0.3f, 0), block.GetColor(VarnoMaterialProperty.i_Color));
    }
}
