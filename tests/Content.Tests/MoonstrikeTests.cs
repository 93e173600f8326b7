namespace Varno.Content.Tests;

/// <summary>Whom Moonstrikes find, and what they do to him.</summary>
public sealed class MoonstrikeTests : PracticeFixture
{
    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 9)]
    [InlineData(5, 1)]
    public void Its_lights_find_a_foe_near_and_far(int moonstrike, int lights)
    {
        Begin();
        Practise(1);
        Wield(Data.FS_TABLE_DICT.Values.First(row => row.n_FS_ID == moonstrike));
        foreach (Vector2 at in (Vector2[])[new(1, 0), new(1.6f, 0), new(3, 0), new(5, 0), new(8, 0), new(4, 5), new(5, 7)]) Assert.Equal((at, lights), (at, Try(Strike, [at]).All));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void He_turns_to_whoever_stands_behind_him(int moonstrike)
    {
        Begin();
        Practise(1);
        Wield(Data.FS_TABLE_DICT.Values.First(row => row.n_FS_ID == moonstrike));
        Assert.Equal((1, -1), (Try(Strike, [new(-4, 0)]).All, (int)Pupil.direction));
    }

    [Theory]
    [InlineData(2, 3, false)]
    [InlineData(-4, 0, false)]
    [InlineData(5, 0, true)]
    public void A_Night_Light_stays_with_whom_it_is_aimed_at(float x, float y, bool behindChimney)
    {
        const int nightLight = 9;
        Begin();
        Practise(1);
        Wield(Data.FS_TABLE_DICT.Values.First(row => row.n_FS_ID == nightLight));
        if (behindChimney) Block(2, 1, 1, 2);
        Assert.InRange(Try(Strike, [new(x, y)]).All, 5, 10);
    }

    [Theory]
    [InlineData(0.8f)]
    [InlineData(2.6f)]
    public void A_Moonbeam_goes_through_a_whole_row_of_small_foes_whoever_comes_first(float high)
    {
        const float low = 0.8f, middle = low / 2 - 1;
        WieldMoonbeam();
        foreach (Sandbag bag in Bags) bag.SceneObject.Get<BoxCollider2D>()!.Size = new(1, low);
        Bags[0].SceneObject.Get<BoxCollider2D>()!.Size = new(1, high);
        Assert.Equal([1, 1, 1], Try(Strike, [new(2, high / 2 - 1), new(5, middle), new(8, middle)]).Hits);
    }

    [Fact]
    public void A_Moonbeam_goes_up_to_whoever_stands_on_a_ledge()
    {
        const float ledge = 0.5f;
        WieldMoonbeam();
        Block(5, ledge / 2, 6, ledge);
        Assert.Equal([1], Try(Strike, [new(4, ledge)]).Hits);
    }

    [Fact]
    public void An_edge_before_him_stops_no_Moonbeam()
    {
        const float edge = 0.5f;
        WieldMoonbeam();
        Block(1.5f, edge / 2, 1, edge);
        Bags[0].SceneObject.Get<BoxCollider2D>()!.Size = new(1, edge);
        Assert.Equal([1], Try(Strike, [new(3, edge / 2 - 1)]).Hits);
    }

    private void WieldMoonbeam()
    {
        const int moonbeam = 1;
        Begin();
        Practise(1);
        Wield(Data.FS_TABLE_DICT.Values.First(row => row.n_FS_ID == moonbeam));
    }

    /// <summary>In times of an attack, each used once on a small foe and on one as broad as a Warden.</summary>
    [Fact]
    public void None_is_worth_several_others()
    {
        const int untilVisitorsLeave = 150;
        Begin();
        Practise(1);
        List<string> odd = [];
        foreach (FS_TABLE moonstrike in Data.FS_TABLE_DICT.Values.Where(row => row.n_LV == 1))
            foreach (float width in (ReadOnlySpan<float>)[1, 4])
            {
                Wield(moonstrike);
                Bags[0].SceneObject.Get<BoxCollider2D>()!.Size = new(width, 2);
                Try(Strike, [new(1 + width / 2, 0)], meanwhile: tick => { if (tick == 0) Bags[0].Hits.Clear(); }, presses: [0, untilVisitorsLeave]);
                float worth = Bags[0].Hits.Sum(hit => Data.SKILL_TABLE_DICT[hit.Row].f_EFFECT_X) / 100;
                if (worth is < 4 or > 15) odd.Add($"{moonstrike.n_FS_ID} on {width}: {worth}");
            }
        Assert.True(odd.Count == 0, string.Join("; ", odd));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void It_goes_to_whom_he_shoots_at_while_he_backs_off(bool jumps)
    {
        const int Moonbeam = 1, Presses = 14, Lasts = 40;
        Begin();
        Practise(1);
        Wield(Data.FS_TABLE_DICT.Values.First(row => row.n_FS_ID == Moonbeam));
        Rest(Strike, [new(3, 0)]);
        // Its own key comes only with one of the player's own.
        Pupil.Hooks.PlayerPressSelectCB = Pupil.Hooks.PlayerPressGigaAttackCB;
        for (int tick = 0; tick < Lasts; tick++)
        {
            if (tick is 0 or Presses + 5) BackOff(tick == 0);
            if (jumps && tick is Presses - 3 or Presses) Keyboard.Feed("S", tick < Presses);
            if (tick is Presses or Presses + 3) Keyboard.Feed("R", tick == Presses);
            Ticks(1);
        }
        Assert.Contains(Bags[0].Hits, static hit => hit.BySkill);
    }
}
