namespace Varno.Engine.Tests;

public sealed class CueSheetTests
{
    public CueSheetTests() => Statics.Reset();

    [Fact]
    public void Cues_are_found_by_number_and_name_and_a_hero_takes_over_the_common_ones()
    {
        using var file = new SoundFile("""
            sheet CharaSE
            1 jump | clay a=.01 t=.19
            2 dash = jump pitch=1.2
            sheet CharaSE_X like CharaSE x_
            2 x_dash room=.5 | clay a=.01 t=.49
            """);
        CueSheet sheet = file.Add("CharaSE_X");
        Assert.Same(sheet, Sounds.FindSheet("charase_x"));
        Assert.True(sheet.TryGetCue(1, out CueData jump));
        Assert.True(sheet.TryGetCue("x_dash", out CueData dash));
        Assert.Equal(new CueData(1, "x_jump", 200), jump);
        Assert.Equal(new CueData(2, "x_dash", 500), dash);      // what rings on in the room keeps nobody waiting
        Assert.Null(Sounds.AddSheet("EnemySE", file.Path + ".gone"));
    }

    [Fact]
    public void A_missing_cue_is_told_and_still_heard()
    {
        using var file = new SoundFile("sheet BossSE\n1 roar | tone\n");
        CueSheet sheet = file.Add("BossSE");
        foreach (string name in (string[])["bs001_charge01_lp", "bs001_charge01_stop", "bs001_shot01", "", "%"])
        {
            Assert.False(sheet.TryGetCue(name, out _));
            Assert.Equal(name.EndsWith("_lp", StringComparison.Ordinal), sheet.Find(name).Score.Loops);
            Recording sound = sheet.Find(name).Score.NewRecording();
            sheet.Find(name).Score.Record(sound);
            Assert.InRange(sound.Samples.Max(s => Math.Abs((int)s)), 500, 32000);
        }
        Assert.NotNull(sheet.Find(77));
    }

    [Theory]
    [InlineData("1 a | gong", "gong")]
    [InlineData("1 a", "nothing")]
    [InlineData("1 a | tone f=H4", "f=H4")]
    [InlineData("1 a | tone t=1e9", "t=1e9")]
    [InlineData("1 a volume=2 | tone", "volume")]
    [InlineData("1 a = b", "\"b\"")]
    [InlineData("0 a | tone", "0")]
    [InlineData("7 b | tone", "already")]
    [InlineData("sheet X like Y y_", "\"Y\"")]
    [InlineData("tune 3 t\nplay A", "part \"A\"")]
    [InlineData("tune 3 t\npart A H7", "\"H7\"")]
    [InlineData("tune 3 t\npart A C\nflute c4", "flute")]
    [InlineData("instrument i | tone\ntune 3 t\npart A C\ni c4 . .", "3 steps")]
    [InlineData("instrument i | tone\ntune 3 t\nplay A\npart A C\ni c4 ??", "??")]
    public void Faults_name_file_line_and_field_and_the_rest_still_counts(string lines, string field)
    {
        var faults = new List<string>();
        var text = new SheetText(faults.Add);
        text.Read("a.sound", $"sheet S\n7 good | tone\n{lines}\n");
        string fault = Assert.Single(faults, f => f.Contains(field, StringComparison.Ordinal));
        Assert.StartsWith("a.sound:", fault, StringComparison.Ordinal);
        Assert.Contains(text.Sheets["S"], c => c.Data.Name == "good");
    }
}
