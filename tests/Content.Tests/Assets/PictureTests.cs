using Varno.AssetBuilder;

namespace Varno.Content.Tests;

public class PictureTests : EngineFixture
{
    private Build Run(params (string Path, string Text)[] sources)
    {
        foreach ((string path, string text) in sources)
        {
            string file = Path.Combine(Folder, "assets", path);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
        }
        var build = new Build(Path.Combine(Folder, "assets"), typeof(PictureFamilyStep), typeof(LocalizedPictureStep));
        build.Run(useCache: false);
        return build;
    }

    [Fact]
    public void One_drawing_makes_a_picture_for_each_entry_of_its_lists()
    {
        Build build = Run(("pictures/Icon/jars.pictures", """
            draw jar 64 32
              <path d="M0 0H64" fill="{c=#FFFFFF}"/>{lid=}
            draw cork
              <path d="M0 9H9" fill="{c}"/>
            each n=1,2 c=#112233,#445566
            jar_{n} jar c={c} lid=cork
            each m=pictures/Icon/*
            of_{m} jar
            each m=pot*_a
            of_{m..2} jar
            each size c
              small #112233
              large #445566
            {size} jar c={c}
            each
            plain jar
            """), ("models/pots.rig", "rig pot314_a\nnode N\n\nrig pot2_b\nnode N\n"));
        Assert.Empty(build.Faults);
        List<AssetSource> made = build.Bundles["texture/2d/icon"];
        Assert.Equal(["jar_1", "jar_2", "of_jars", "of_31", "small", "large", "plain"], made.Select(a => a.Name));
        Assert.Contains("""viewBox="0 0 64 32"><path d="M0 0H64" fill="#445566"/><path d="M0 9H9" fill="#445566"/></svg>""", made[1].Text);
        Assert.Contains("""fill="#FFFFFF"/></svg>""", made[^1].Text);
        Assert.Contains("""fill="#445566"/></svg>""", made[^2].Text);
    }

    [Fact]
    public void Slips_are_told_with_their_line()
    {
        Build build = Run(("pictures/a/b.pictures", "draw jar\n  <path fill=\"{c}\"/>\nx jug\ny jar\nphoto z model=nobody\n"));
        Assert.Equal(["pictures/a/b.pictures:5: there is no model nobody", "pictures/a/b.pictures:3: there is no drawing jug", "pictures/a/b.pictures:4: jar wants a value for c"], build.Faults);
    }

    [Fact]
    public void A_picture_with_words_is_painted_for_every_language()
    {
        const string Svg = """<svg xmlns="http://www.w3.org/2000/svg" width="200" height="20"><text y="15">{HI}</text></svg>""";
        string[] languages = ["en", "ja", "zh-Hant", "zh-Hans", "ko", "th", "fr", "de", "ru", "es", "pt"];
        Build build = Run([("pictures/localized/Banner/hi.svg", Svg), .. languages.Select(l => ($"texts/a/{l}.text", $"HI = {l} & co"))]);
        Assert.Empty(build.Faults);
        Assert.Equal(11, build.Localized.Select(p => p.Crc).Distinct().Count());
        Assert.Contains(build.Localized, p => p.Name == "Localization/JP/Banner/hi");
        Assert.Contains("pictures/localized/Banner/hi.svg: there is no text HI in ru", Run(("texts/a/ru.text", "")).Faults);
    }
}
