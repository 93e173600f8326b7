namespace Varno.Content.Tests;

/// <summary>What the ".relay" files and the motions ask for is heard in fights.</summary>
public sealed class HeroSoundTests : PracticeFixture
{
    private const int TopShelf = 51, Gessa = 33, CobaltSnow = 96, Rushes = 0, Snows = 1, Fir = 960, NextFir = 961, Kaolin = 13, Pillow = 1, TileWings = 8, LowFlight = 1, Celadon = 2, Leap = 0, SiennaHarbour = 28, Slice = 1, LateRound = 115, Burst = 1;

    private List<string> Listen(int hero)
    {
        List<string> heard = [];
        Begin();
        Practise(hero);
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        return heard;
    }

    [Fact]
    public void A_hero_is_heard_as_he_lands_in_the_middle_of_a_skill_and_as_he_wins()
    {
        List<string> heard = [];
        Begin();
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        Practise(TopShelf);
        Assert.Single(heard, "cel_landed");
        Assert.DoesNotContain("cel_rush", heard);
        Try(Rushes, [new(3, 0)]);
        Assert.Single(heard, "cel_rush");
        // A motion asks for a sound itself, here with a second model that nothing else moves.
        ModelLibrary.Build("ch051_000")!.Copy(Pupil.Transform).GetOrAdd<Animator>().Play("win");
        Until(() => heard.Contains("int_knock"), 4);
    }

    [Fact]
    public void Each_stroke_of_a_stand_has_a_word_of_its_own()
    {
        const int Vermil = 1, Strokes = 60;
        List<string> heard = Listen(Vermil);
        Pupil.PlayerPressSelect();
        Keyboard.Feed("A", true);
        Ticks(Strokes);
        Keyboard.Feed("A", false);
        Assert.Equal([.. Enumerable.Range(1, 5).Select(i => $"ver_stroke0{i}")], heard.Where(cue => cue.Contains("stroke", StringComparison.Ordinal)).Take(5));
    }

    [Fact]
    public void A_burst_is_heard_once_whether_it_meets_somebody_or_not()
    {
        List<string> heard = Listen(Kaolin);
        foreach (Vector2[] there in (Vector2[][])[[new(3, 0)], []])
        {
            heard.Clear();
            Try(Pillow, there);
            Assert.Single(heard, cue => cue.StartsWith("ht_", StringComparison.Ordinal));
        }
    }

    [Fact]
    public void What_bursts_and_flies_off_in_the_same_moment_is_heard_once()
    {
        List<string> heard = Listen(LateRound);
        Try(Burst, []);
        Assert.Single(heard, "ver_bell01");
    }

    [Fact]
    public void Tiles_clatter_through_whoever_is_in_the_way_and_a_leap_rings_only_at_its_first_hit()
    {
        List<string> heard = Listen(TileWings);
        Try(LowFlight, []);
        Assert.DoesNotContain("ht_guard03", heard);
        Assert.Equal(1, Try(LowFlight, [new(3, 0.5f)]).All);
        Assert.Contains("ht_guard03", heard);
        GoHome();
        Practise(Celadon);
        foreach (Sandbag bag in Bags) bag.IsSoft = true;
        heard.Clear();
        int hits = Try(Leap, [new(0.8f, 1), new(1.2f, 2)]).All;
        string[] sounds = [.. heard.Where(cue => cue.StartsWith("ht_", StringComparison.Ordinal))];
        Assert.True(hits > 1 && sounds[0] != "ht_guard03" && sounds[1..].All(cue => cue == "ht_guard03"), $"{hits} hits: {string.Join(' ', sounds)}");
    }

    [Theory]
    [InlineData(87, "kra_chakuchi")]
    [InlineData(114, "but_chakuchi")]
    [InlineData(71, "tra_chakuchi")]
    public void Whoever_rushes_along_the_street_and_meets_nobody_doesnt_land_there(int hero, string lands)
    {
        const int Rush = 1;
        List<string> heard = Listen(hero);
        Try(Rush, []);
        Assert.DoesNotContain(lands, heard);
    }

    /// <summary>Umber stops a step above the street when he leaps at somebody out of a jump.</summary>
    [Fact]
    public void Whoever_has_struck_just_above_the_street_lands_there()
    {
        const int Umber = 91, Leap = 0, InAir = 4, Rises = 10;
        List<string> heard = Listen(Umber);
        Try(Leap, [new(3, 0)], presses: InAir, meanwhile: tick =>
        {
            if (tick is 0 or Rises) Keyboard.Feed("S", tick == 0);
        });
        Assert.Single(heard, "umb_chakuchi");
    }

    /// <summary>Saffra's slips of paper ring when her arrows are long gone.</summary>
    [Fact]
    public void What_comes_late_in_a_skill_isnt_heard_when_somebody_has_stunned_her_before_it_was_done()
    {
        const int Saffra = 98, Arrows = 1, Rings = 30;
        List<string> heard = Listen(Saffra);
        Try(Arrows, []);
        Assert.Single(heard, "saf_chime");
        heard.Clear();
        Try(Arrows, [], meanwhile: tick =>
        {
            if (tick is 2 or Rings) Pupil.SetStun(tick == 2, false);
        });
        Assert.DoesNotContain("saf_chime", heard);
    }

    [Fact]
    public void A_melon_is_heard_where_it_sticks()
    {
        List<string> heard = Listen(SiennaHarbour);
        Try(Slice, []);
        Assert.DoesNotContain("sie_melon01", heard);
        Try(Slice, [new(1.5f, 0)]);
        Assert.Single(heard, "sie_melon01");
    }

    /// <summary>One of them has a list that gives him another hum meanwhile.</summary>
    [Theory]
    [InlineData(21, "zaf_whistles", "bt_chargelv02")]
    [InlineData(62, "ver_stamped", "bt_chargelv02")]
    [InlineData(19, "zaf_whistles", "bt_chargelv03")]
    [InlineData(20, "sag_glows", "bt_chargelv03")]
    public void A_full_charge_may_sound_like_whose_it_is(int hero, string cue, string usual)
    {
        const int Holds = 60;
        List<string> heard = Listen(hero);
        Try(0, [], holds: Holds);
        Assert.Single(heard, cue);
        Assert.DoesNotContain(usual, heard);
    }

    [Fact]
    public void A_charge_is_heard_also_when_its_sounds_dont_come_with_the_heros_voice()
    {
        const int Landscape = 45;
        List<string> heard = Listen(Landscape);
        Try(0, []);
        Assert.Equal(["lan_charge_lp", "lan_charge_stop"], heard.Where(cue => cue.StartsWith("lan_", StringComparison.Ordinal)));
    }

    /// <summary>The first press sends him out, the next one begins a charge, and the last one lets it go.</summary>
    [Theory]
    [InlineData(16, "fay_attack")]
    [InlineData(40, "fay_skill03")]
    public void Whoever_comes_out_of_Fayens_house_has_a_shout_for_each_charge(int charges, string shout)
    {
        const int Fayen = 32, IsOut = 40;
        List<string> heard = Listen(Fayen);
        Try(0, [], presses: [0, IsOut, IsOut + charges]);
        Assert.Contains(shout, heard);
    }

    /// <summary>Umber sends his rain away, Tenmo has breathed in, Muffel throws what he has rushed with, Celadon the good lid, Situla thrusts again, and After Hours drinks what he has kicked.</summary>
    [Theory]
    [InlineData(91, 1, 1, "umb_skill02", "umb_skill03")]
    [InlineData(85, 1, 0, "ten_skill02", "ten_skill03")]
    [InlineData(123, 1, 1, "muf_skill02", "muf_skill03")]
    [InlineData(59, 0, 0, "tuf_skill01", "tuf_skill03")]
    [InlineData(24, 1, 1, "cel_skill02", "cel_skill03")]
    [InlineData(25, 0, 0, "sit_skill01", "sit_skill03")]
    public void What_a_skill_has_opened_has_a_word_of_its_own(int hero, int first, int next, string word, string answer)
    {
        const int Opens = 24;
        List<string> heard = Listen(hero);
        Try(first, [new(3, 0)], meanwhile: tick =>
        {
            if (tick is Opens or Opens + 3) Keyboard.Feed(Keys[next], tick == Opens);
        });
        Assert.Equal([word, answer], heard.Where(cue => cue.Contains("_skill0", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_companion_is_heard_as_it_comes_and_as_it_goes()
    {
        List<string> heard = [];
        Begin();
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        Practise(Gessa);
        Try(Snows, [new(3, 0)]);
        Assert.Single(heard, "ges_frost");
        Until(() => heard.Contains("pet_gone_snow"), 12);
    }

    [Fact]
    public void Of_companions_that_come_at_once_none_takes_the_sound_of_another()
    {
        List<string> heard = [];
        Begin();
        Practise(CobaltSnow);
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        foreach (int pet in (int[])[NextFir, Fir, Fir, NextFir]) Pupil.Control!.CallPet(pet, isHurt: false);
        Assert.Equal(["cob_fir", "cob_a01"], heard.Where(cue => cue.StartsWith("cob_", StringComparison.Ordinal)));
    }
}
