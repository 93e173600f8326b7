using Varno.AssetBuilder;

namespace Varno.Content.Tests;

public class BuilderTests : EngineFixture
{
    private string Sources => Path.Combine(Folder, "assets");
    private string Out => Path.Combine(Folder, "out");

    public BuilderTests()
    {
        Environment.SetEnvironmentVariable("VARNO_CACHE", Path.Combine(Folder, "cache"));
        Write("templates/props/Lamp.template", "<template><Camera/></template>");
        Write("templates/props/Post.template", """<template><node use="Lamp"/></template>""");
        Write("templates/props/Square.template", """<template><node use="Post"/></template>""");
    }

    public override void Dispose()
    {
        Environment.SetEnvironmentVariable("VARNO_CACHE", null);
        base.Dispose();
    }

    private void Write(string path, string text)
    {
        string file = Path.Combine(Sources, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    private Build Run()
    {
        var build = new Build(Sources, typeof(TextAssetStep), typeof(AssetCheckStep), typeof(NeedsStep), typeof(ContentServerStep));
        build.Run(useCache: true);
        build.Write(Out);
        return build;
    }

    private Dictionary<string, byte[]> Files() => Directory.EnumerateFiles(Out, "*", SearchOption.AllDirectories).ToDictionary(f => Path.GetRelativePath(Out, f), File.ReadAllBytes);

    [Fact]
    public void A_build_from_the_cache_gives_the_same_files_until_a_source_changes()
    {
        Build first = Run();
        Assert.Empty(first.Faults);
        Assert.Equal(["props/lamp"], first.Needs["props/post"]);
        Dictionary<string, byte[]> files = Files();
        Assert.Contains(files.Keys, f => f.EndsWith("props%2Flamp", StringComparison.Ordinal));

        Directory.Delete(Out, recursive: true);
        // No step has run: all came from the cache.
        Assert.Empty(Run().Bundles);
        Assert.Equal(files, Files());

        File.Delete(Path.Combine(Sources, "templates/props/Square.template"));
        Write("templates/props/Lamp.template", "<template><Camera/><node/></template>");
        Run();
        Dictionary<string, byte[]> changed = Files();
        Assert.DoesNotContain(changed.Keys, f => f.Contains("square"));
        Assert.NotEqual(files.Single(f => f.Key.Contains("lamp")).Value, changed.Single(f => f.Key.Contains("lamp")).Value);
        Assert.Equal(files.Single(f => f.Key.Contains("post")).Value, changed.Single(f => f.Key.Contains("post")).Value);
    }

    [Fact]
    public void Faults_name_file_and_line_and_are_told_again_by_the_next_build()
    {
        Write("templates/props/Lamp.template", "<template>\n  <Lantern/>\n</template>");
        for (int i = 0; i < 2; i++) Assert.Equal("templates/props/Lamp.template:2: there is no component <Lantern>", Assert.Single(Run().Faults));
    }

    [Fact]
    public void A_template_is_called_like_no_rig()
    {
        Write("models/props/lamp.rig", "rig lamp\n");
        Assert.Contains("templates/props/Lamp.template:1: a rig is called lamp, too", Run().Faults);
    }

    [Fact]
    public void Translations_that_are_missing_or_copied_are_named()
    {
        foreach (string language in new[] { "en", "ja", "zh-Hant", "zh-Hans", "ko", "th", "fr", "ru", "es", "pt" })
            Write($"texts/mail/{language}.text", $"LINE = {{0}} HP\nBORED = The letter box is bored.\nCLAIM = Claim\nEMPTY = No mail in {language}.\n");
        Write("texts/mail/de.text", "LINE = {0} HP\nCLAIM = Abholen\nEMPTY = Keine Post.\n");
        var build = new Build(Sources, typeof(TranslationStep));
        build.Run(useCache: false);
        Assert.Equal(["texts/mail/de.text lacks 1 texts, BORED the first"], build.Unwritten);
        Assert.Equal(["texts/mail: in most languages still English: BORED CLAIM"], build.Copies);
    }

    /// <summary>Games look at the check sum of the week's rows, and fetch both files anew when it is another one.</summary>
    [Fact]
    public void New_words_of_the_week_are_noticed_like_its_rows()
    {
        byte[] cakes = Rows("Cakes");
        Assert.Equal(cakes, Rows("Cakes"));
        Assert.NotEqual(cakes, Rows("Warm cakes"));

        byte[] Rows(string words)
        {
            Write("texts/weekly/en.text", $"OFFER = {words}\n");
            var build = new Build(Sources, typeof(TableStep));
            build.Run(useCache: false);
            build.Write(Out);
            return File.ReadAllBytes(Path.Combine(Out, "content", "ExVarnoData.bin"));
        }
    }

    [Fact]
    public void A_weapon_without_a_model_borrows_one_of_its_type()
    {
        foreach (string made in new[] { "lamp", "spoon" }) Write($"models/weapons/{made}.rig", $"rig {made}\nnode Gun\n  box 1 1 1 a @ 0 0 0\n");
        Write("tables/weapons/all.table", "WEAPON_TABLE 1 n_TYPE=1 s_MODEL=lamp\nWEAPON_TABLE 2 n_TYPE=8 s_MODEL=spoon\nWEAPON_TABLE 3 n_TYPE=8 s_MODEL=fork\n");
        var build = new Build(Sources, typeof(TextAssetStep), typeof(TableStep), typeof(WeaponModelStep));
        build.Run(useCache: false);
        AssetSource fork = Assert.Single(build.Bundles["newmodel/weapon/fork"]);
        Assert.Equal(("fork", "rig", "models/weapons/spoon.rig"), (fork.Name, fork.Kind, fork.File));
        Assert.StartsWith("rig fork\n", fork.Text, StringComparison.Ordinal);
        Assert.Equal(["model fork"], build.StandIns.Keys);
    }

    [Fact]
    public void What_rows_ask_for_and_nobody_has_made_is_named()
    {
        Write("models/spoon.rig", "rig spoon\nnode Gun\n  box 1 1 1 a @ 0 0 0\n");
        Write("effects/all.effect", "fxuse_hiss life=1 | flash s=1");
        Write("tables/skills.table", "SKILL_TABLE 1 s_MODEL=spoon s_USE_FX=fxuse_hiss\nSKILL_TABLE 2 s_ICON=nobody s_MODEL=nowhere s_USE_FX=fxuse_hum\nSKILL_TABLE 3 s_ICON=skill_2_a s_SHOWCASE=skill_2_b");
        Write("pictures/icon/skills.pictures", "draw tile\n  <rect/>\neach hero sign\n  1 tile\nskill_{hero}_a tile\nskill_{hero}_b tile");
        var build = new Build(Sources, typeof(PictureFamilyStep), typeof(TextAssetStep), typeof(TableStep), typeof(AssetCheckStep), typeof(StandInStep));
        build.Run(useCache: false);
        Assert.Equal("pictures/icon/skills.pictures:3", build.StandIns["row 2"]);
        Assert.Equal(["effect fxuse_hum", "model nowhere", "picture nobody"], build.StandIns.Where(s => s.Value.StartsWith(nameof(SKILL_TABLE), StringComparison.Ordinal)).Select(s => s.Key));
    }

    [Fact]
    public void A_screen_must_be_what_its_id_says_and_needs_one()
    {
        Write("ui/UI_Tip.layout", "<screen class='EmptyBlockUI'><button id='btn' style='bare'/></screen>");
        Write("ui/UI_Lost.layout", "<screen class='VarnoUIBase'/>");
        Write("ui/UI_RewardPopup.layout", "<screen class='VarnoUIBase'/>");
        var build = new Build(Sources, typeof(TextAssetStep), typeof(AssetCheckStep), typeof(ScreenIdStep));
        build.Run(useCache: false);
        Assert.Equal(
        [
            "layout UI_Lost: nothing can open it, because VarnoUIBase has no id of that name",
            "layout UI_RewardPopup: VarnoUIBase is no IRewardScreen, as RewardScreens.Rewards says",
            "layout UI_Tip: EmptyBlockUI is no TipUI, as TipUI.Id says",
        ], build.Faults.Order());
        Assert.Equal("ShopScreens.Shop", build.StandIns["screen UI_ShopTop"]);
    }

    /// <summary>Screens look for a stage's name among the names of stages, and pay what stands under the group's number.</summary>
    [Fact]
    public void Rows_find_their_words_and_prizes_where_the_game_looks()
    {
        Write("texts/stage/en.text", "ONE = One\n[STAGETEXT_TABLE]\nTWO = Two");
        Write("tables/stage.table", "GACHA_TABLE 5 n_GROUP=7\nSTAGE_TABLE 1 w_NAME=ONE n_GET_REWARD=7\nSTAGE_TABLE 2 w_NAME=TWO n_FIRST_REWARD=8\nSTAGE_TABLE 3 n_TYPE=6 n_GET_REWARD=2");
        var build = new Build(Sources, typeof(TableStep));
        build.Run(useCache: false);
        Assert.Equal(["tables/stage.table:2: STAGE_TABLE 1: w_NAME=ONE has no text in STAGETEXT_TABLE"], build.Unwritten);
        Assert.Equal(["tables/stage.table:3: STAGE_TABLE 2: n_FIRST_REWARD=8 is no group of prizes"], build.Faults.Where(f => f.Contains("STAGE_TABLE", StringComparison.Ordinal)));
    }

    [Fact]
    public void Heroes_learn_only_for_skills_of_their_own()
    {
        Write("tables/heroes.table", "SKILL_TABLE 10401\nSKILL_TABLE 10501\nSKILL_TABLE 10522 n_USE_TYPE=102 n_TRIGGER_X=10401\nSKILL_TABLE 10523 n_USE_TYPE=102 n_TRIGGER_X=10501\nSKILL_TABLE 10524 n_USE_TYPE=102 n_TRIGGER_X=10511");
        var build = new Build(Sources, typeof(TableStep));
        build.Run(useCache: false);
        Assert.Equal(["tables/heroes.table:3: SKILL_TABLE 10522: n_TRIGGER_X=10401 is no skill of this hero", "tables/heroes.table:5: SKILL_TABLE 10524: n_TRIGGER_X=10511 is no skill of this hero"],
            build.Faults.Where(f => f.Contains("SKILL_TABLE", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData("Nobody", "there is no class Nobody")]
    [InlineData("SwellBullet,Endscale=2", null)]
    [InlineData("SwellBullet,Size=2", "SwellBullet has no setting \"Size=2\"")]
    [InlineData("SwellBullet,EndScale=large", "SwellBullet has no setting \"EndScale=large\"")]
    public void What_an_effect_says_of_its_class_is_checked(string told, string? fault)
    {
        Write("effects/shots.effect", $"p_wave life=1 class={told} | glow s=1");
        List<string> faults = Run().Faults;
        EffectLibrary.Read("shots.effect", "");                         // it would stay for the other tests
        if (fault is null) Assert.Empty(faults);
        else Assert.Contains(faults, f => f.Contains(fault, StringComparison.Ordinal));
    }

    [Fact]
    public void What_the_game_would_silently_do_without_is_a_fault()
    {
        const string Foe = "<template><LampMoth/><node name='model' model='moth'><Animator/></node></template>";
        Write("models/foes/moth.rig", "rig moth\nnode Body\n  box 1 1 1 a @ 0 0 0\n");
        Write("templates/prefab/enemy/whole.template", Foe);
        Write("templates/prefab/enemy/unseen.template", "<template><LampMoth/></template>");
        Write("templates/prefab/enemy/idle.template", Foe.Replace("<LampMoth/>", "", StringComparison.Ordinal));
        Write("tables/foes/all.table", "MOB_TABLE 1 s_MODEL=whole\nMOB_TABLE 2 s_MODEL=unseen\nMOB_TABLE 3 s_MODEL=idle\nMOB_TABLE 4 s_MODEL=nobody\nMOB_TABLE 5 n_GROUP=5\n");
        Write("tables/heroes/all.table", "CHARACTER_TABLE 1 s_NAME=Nobody s_VOICE=NOBODY\nCHARACTER_TABLE 2 s_NAME=\"Egg Hunt\"\n");
        Write("effects/heroes/dust.effect", "moth_dust life=1 | glow s=1");
        Write("effects/foes/moth.effect", "moth_dust life=2 | glow s=1");
        var build = new Build(Sources, typeof(TextAssetStep), typeof(TableStep), typeof(AssetCheckStep));
        build.Run(useCache: false);
        foreach (string file in new[] { "dust.effect", "moth.effect" }) EffectLibrary.Read(file, "");                           // they would stay for the other tests
        Assert.Equal(
        [
            "CHARACTER_TABLE 1: there is no class of a hero called Nobody",
            "CHARACTER_TABLE 1: there is no sheet VOICE_NOBODY",
            "MOB_TABLE 2: of the template unseen nothing can be seen",
            "MOB_TABLE 3: the template idle has no class of a foe",
            "MOB_TABLE 4: there is no template nobody",
            "MOB_TABLE 5: there is no template",
            "effects/heroes/dust.effect:1: \"moth_dust\" has a line already, effects/foes/moth.effect:1",
        ], build.Faults.Where(f => f.Contains(": there is no ", StringComparison.Ordinal) || f.StartsWith("MOB_TABLE", StringComparison.Ordinal) || f.StartsWith("effects", StringComparison.Ordinal)).Order(StringComparer.Ordinal));
    }

    private static class Here { internal sealed class Twin : Component; }
    private static class There { internal sealed class Twin : Component; }

    [Fact]
    public void Components_of_one_name_are_a_fault() =>
        Assert.Equal("two components are called Twin, and templates know nothing else of them: Varno.Content.Tests.BuilderTests+Here+Twin, Varno.Content.Tests.BuilderTests+There+Twin",
            Assert.Single(AssetCheckStep.Doubles([typeof(Here.Twin), typeof(There.Twin), typeof(Camera)])));
}
