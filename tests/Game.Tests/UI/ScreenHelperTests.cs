namespace Varno.Game.Tests;

public class ScreenHelperTests : EngineFixture
{
    [Fact]
    public void A_background_button_closes_the_screen_that_it_lies_on()
    {
        Layouts.Add("UI_BackTest.layout", "<screen class='VarnoUIBase'><button name='back' style='bare'><UIBackgroundCloseBtnHelper/></button></screen>");
        UIManager.Instance.LoadUI<VarnoUIBase>("UI_BackTest");
        Frames(60);
        UIManager.Instance.LastUI!.Transform.Find("back")!.SceneObject.Get<Button>()!.Clicked.Invoke();
        Frames(60);
        Assert.Null(UIManager.Instance.LastUI);

        var alone = new SceneObject("alone", new RectTransform());
        alone.Add<Button>();
        alone.Add<UIBackgroundCloseBtnHelper>();
        Frames();
        alone.Get<Button>()!.Clicked.Invoke();
    }

    [Theory]
    [InlineData(10, false)]
    [InlineData(60, true)]
    public void Screens_still_open_after_all_were_thrown_away_while_one_came_or_went(int frames, bool closes)
    {
        Layouts.Add("UI_Short.layout", "<screen class='VarnoUIBase'/>");
        UIManager ui = UIManager.Instance;
        ui.LoadUI<VarnoUIBase>("UI_Short", screen => screen.closeCB = () => ui.CloseAllUI());
        Frames(frames);
        if (closes) ui.LastUI!.OnClickCloseBtn();
        else ui.CloseAllUI();
        Frames(60);
        Assert.False(ui.bLockTurtorial);
        ui.LoadUI<VarnoUIBase>("UI_Short");
        Frames(60);
        Assert.False(ui.LastUI!.IsLock);
    }

    [Fact]
    public void A_blow_moves_every_screen_and_leaves_it_where_it_was()
    {
        Layouts.Add("UI_Short.layout", "<screen class='VarnoUIBase'/>");
        UIManager ui = UIManager.Instance;
        ui.LoadUI<VarnoUIBase>("UI_Short");
        Frames(60);
        Transform screen = ui.LastUI!.Transform;
        Vector3 home = screen.LocalPosition;
        ui.Eft_ShakeX(0.3f, 30, 20);
        ui.Eft_ShakeY(0.3f, 30, 20);
        ui.Eft_ShakeUI();
        Frames(3);
        Assert.True(screen.LocalPosition.X > home.X && screen.LocalPosition.Y == home.Y && screen.LocalEuler.Z != 0);
        Frames(30);
        Assert.Equal((home, default), (screen.LocalPosition, screen.LocalEuler));
    }

    [Fact]
    public void An_action_waits_only_when_there_is_a_delay()
    {
        var done = new List<string>();
        RoutineHelper.Instance.DelayAction(() => done.Add("later"), 0.5f);
        RoutineHelper.Instance.DelayAction(() => done.Add("now"), 0);
        Frames(28);
        Assert.Equal(["now"], done);
        Frames(4);
        Assert.Equal(["now", "later"], done);
    }
}
