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
