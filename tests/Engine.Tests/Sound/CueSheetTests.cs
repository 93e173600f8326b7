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
    [InlineData("instrument i | tone\ntune 3 t\npart A C\ni c4 |7", "7 steps")]
    [InlineData("instrument i | tone\ntune 3 t\npart A C C\ni c4 |16\npart B like A C", "16 steps")]
    [InlineData("tune 3 t\npart B like A", "part \"A\"")]
    public void Faults_name_file_line_and_field_and_the_rest_still_counts(string lines, string field)
    {
        var faults = new List<string>();
        var text = new SheetText(faults.Add);
        text.Read("a.sound", $"sheet S\n7 good | tone\n{lines}\n");
        string fault = Assert.Single(faults, f => f.Contains(field, StringComparison.Ordinal));
        Assert.StartsWith("a.sound:", fault, StringComparison.Ordinal);
        Assert.Contains(text.Sheets["S"], c => c.Data.Name == "good");
    }

    [Theory]
    [InlineData("play A\npart A C C\ni c4 . |3 d4 .", "c4 c4 c4 d4")]
    [InlineData("play A A+2\npart A C,G\ni 1 - 3 -", "c4 d5 d4 e5")]
    [InlineData("play B\npart A C C\ni c4 . . .\nj c5 . . .\npart B like A\nj d5 . . .", "c4 d5 c4 d5")]
    [InlineData("play B\npart A C C\ni 1 . . .\npart B like A F G", "f4 g4")]
    [InlineData("play A\npart A C\nw c4 . . .", "c4 c4")]
    public void A_tune_plays_what_its_lines_say(string lines, string expected)
    {
        var text = new SheetText(Assert.Fail);
        text.Read("a.tune", $"instrument i | tone\ninstrument j | tone\ninstrument w wide=10 | tone\nsheet S\ntune 1 t steps=1\n{lines}\n");
        var tune = Assert.IsType<Tune>(Assert.Single(text.Cues).Score);
        float[] heard = [.. tune.Compose().Select(n => n.Pitch * 440)];
        float[] notes = Array.ConvertAll(expected.Split(' '), n => Pitch.TryRead(n, out float f) ? f : 0);
        Assert.Equal(notes.Length, heard.Length);
        for (int i = 0; i < notes.Length; i++) Assert.Equal(1, heard[i] / notes[i], 0.005f);
    }
}
