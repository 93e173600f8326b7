namespace Varno.Game.Tests;

public class ScreenHelperTests : EngineFixture
{
    [Theory]
    [InlineData(10, false)]
    [InlineData(60, true)]
    public void Screens_still_open_after_all_were_thrown_away_while_one_came_or_went(int frames, bool closes)
    {
        Layouts.Add("UI_Short.layout", "<screen class='VarnoUIBase'/>");
        UIManager ui = UIManager.Instance;
        UI.Open(new ScreenId<VarnoUIBase>("UI_Short"), screen => screen.closeCB = () => ui.CloseAllUI());
        Frames(frames);
        if (closes) ui.LastUI!.OnClickCloseBtn();
        else ui.CloseAllUI();
        Frames(60);
        Assert.False(ui.bLockTutorial);
        UI.Open(new ScreenId("UI_Short"));
        Frames(60);
        Assert.False(ui.LastUI!.IsLock);
    }

    [Theory]
    [InlineData("false", false)]
    [InlineData("true", true)]
    public void A_full_background_hides_what_lies_below_unless_it_lets_it_through(string lets, bool seen)
    {
        Layouts.Add("UI_Short.layout", "<screen class='VarnoUIBase'/>");
        Layouts.Add("Bg_Test.layout", $"<screen class='VarnoBgBase' AllowUnderEnable='{lets}'/>");
        Layouts.Add("UI_Page.layout", "<screen class='VarnoUIBase' EnableBackground='true' Background='Bg_Test'/>");
        UIManager ui = UIManager.Instance;
        bool? seenWhenOpen = null;
        UI.Open(new ScreenId("UI_Short"));
        UI.Open(new ScreenId<VarnoUIBase>("UI_Page"), page => page.loadedCB = () => seenWhenOpen = UI.Find(new ScreenId<VarnoUIBase>("UI_Short"))!.IsVisible);
        Frames(120);
        Assert.Equal(seen, seenWhenOpen);
        ui.LastUI!.OnClickCloseBtn();
        Frames(1);
        Assert.True(ui.LastUI!.IsVisible);
    }

    [Fact]
    public void The_last_object_among_the_screens_is_the_top_one_also_after_a_window_has_closed()
    {
        Layouts.Add("UI_Short.layout", "<screen class='VarnoUIBase'/>");
        Layouts.Add("UI_Window.layout", "<screen class='VarnoUIBase' hasBlackBg='true'/>");
        UIManager ui = UIManager.Instance;
        UI.Open(new ScreenId("UI_Short"));
        UI.Open(new ScreenId("UI_Window"));
        Frames(120);
        ui.LastUI!.OnClickCloseBtn();
        Frames(60);
        Assert.Equal("UI_Short", ui.UI_Parent.Child(ui.UI_Parent.ChildCount - 1).SceneObject.Name);
    }

    [Fact]
    public void Whoever_fails_when_a_screen_opens_or_closes_holds_up_no_other()
    {
        Layouts.Add("UI_Short.layout", "<screen class='VarnoUIBase'/>");
        Layouts.Add("UI_Next.layout", "<screen class='VarnoUIBase'/>");
        UIManager ui = UIManager.Instance;
        UI.Open(new ScreenId<VarnoUIBase>("UI_Short"), screen => screen.loadedCB = () => throw new InvalidOperationException("opened"));
        UI.Open(new ScreenId<VarnoUIBase>("UI_Next"), screen => screen.closeCB = () => throw new InvalidOperationException("closed"));
        Frames(120);
        Assert.Equal("UI_Next", ui.LastUI!.SceneObject.Name);
        Assert.Throws<InvalidOperationException>(ui.LastUI.OnClickCloseBtn);
        Frames(60);
        Assert.Equal("UI_Short", ui.LastUI.SceneObject.Name);
        Assert.False(ui.bLockTutorial);
    }

    [Fact]
    public void Whoever_asks_for_a_screen_that_is_just_opening_gets_one_of_his_own()
    {
        Layouts.Add("UI_Short.layout", "<screen class='VarnoUIBase'/>");
        var heard = new List<string>();
        foreach (string asker in (string[])["first", "second"])
            UI.Open(new ScreenId<VarnoUIBase>("UI_Short"), _ => heard.Add(asker + " sees"), () => heard.Add(asker + " closed"));
        for (int i = 0; i < 2; i++)
        {
            Frames(120);
            UIManager.Instance.LastUI!.OnClickCloseBtn();
        }
        Assert.Equal(["first sees", "second sees", "second closed", "first closed"], heard);
    }

    [Fact]
    public void Whoever_wants_the_open_screen_waits_for_one_that_is_on_its_way()
    {
        Layouts.Add("UI_Short.layout", "<screen class='VarnoUIBase'/>");
        Layouts.Add("UI_Next.layout", "<screen class='VarnoUIBase'/>");
        var found = new List<VarnoUIBase>();
        for (int i = 0; i < 3; i++) UI.FindOrOpen(new ScreenId<VarnoUIBase>("UI_Short"), found.Add);
        UI.Open(new ScreenId("UI_Next"));
        Frames(120);
        Assert.Single(found.Distinct());
        Assert.Equal((3, "UI_Next"), (found.Count, UIManager.Instance.LastUI!.SceneObject.Name));
    }

    [Fact]
    public void A_match_between_players_loads_behind_its_own_page()
    {
        Layouts.Add("UI_PvpLoading.layout", "<screen class='VarnoBgBase'/>");
        bool covered = false;
        UIManager.Instance.OpenLoadingUI(() => covered = true, VarnoSceneManager.LoadingType.PVP, 0.1f);
        Frames(30);
        Assert.True(covered && UIManager.Instance.IsLoading);
        Assert.NotNull(Scenes.FindFirst<VarnoBgBase>());
        UIManager.Instance.CloseLoadingUI(null, 0.1f);
        Frames(30);
        Assert.False(UIManager.Instance.IsLoading);
    }

    [Fact]
    public void Requests_in_a_row_are_one_wait_that_says_so_and_does_not_blink()
    {
        Layouts.Add("ConnectingNote.layout", """<screen class="CanvasGroup"><label name="Waits" text="…"/></screen>""");
        UIManager ui = UIManager.Instance;
        float Seen() => ui.SceneObject.GetAllBelow<Text>().Where(t => t.SceneObject.Name == "Waits").Select(t => t.SceneObject.GetAbove<CanvasGroup>()!.Alpha).SingleOrDefault();
        ui.Connecting(true);
        Frames(18);
        Assert.Equal(0, Seen());                                    // most answers come before anybody could read it
        var seen = new List<float>();
        for (int request = 0; request < 15; request++)
        {
            ui.Connecting(false);
            Frames(6);
            ui.Connecting(true);
            for (int i = 0; i < 12; i++)
            {
                Frames();
                seen.Add(Seen());
            }
        }
        seen.RemoveRange(0, 12);
        Assert.InRange(seen.Min(), 0.45f, 0.6f);
        Assert.InRange(seen.Max(), 0.9f, 1);
        Assert.True(ui.IsConnecting);
        ui.Connecting(false);
        Frames(12);
        Assert.False(ui.IsConnecting);
    }

    [Fact]
    public void What_waits_for_a_cover_goes_on_when_somebody_else_takes_it_away()
    {
        bool covered = false;
        UIManager.Instance.OpenLoadingUI(() => covered = true, VarnoSceneManager.LoadingType.DEFAULT, 1);
        Frames(10);
        UIManager.Instance.CloseLoadingUI(null, 0.1f);
        Frames(30);
        Assert.Equal((true, false), (covered, UIManager.Instance.IsLoading));
    }
}
