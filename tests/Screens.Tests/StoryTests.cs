using Varno.Game.Stages;
using Varno.Screens.Stories;

namespace Varno.Screens.Tests;

public class StoryTests : ScreenFixture
{
    private int _ends;

    private DialogUI Talk(int id) => Open<DialogUI>("UI_Dialog", ui => ui.Setup(id, () => _ends++));
    private static string Words(DialogUI talk) => Part<Text>(talk, "textScript").Value;

    [Fact]
    public void A_talk_goes_on_by_taps_and_tells_its_end_once()
    {
        DialogUI talk = Talk(21);
        Until(() => Words(talk).StartsWith("We", StringComparison.Ordinal));
        Assert.Equal(DialogUI.LogState.TYPING, talk.logState);
        talk.OnPlayerClickScreen();                                  // shows the rest at once
        Until(() => talk.logState == DialogUI.LogState.WAITING, 0.2f);
        Assert.Equal("We are Menders. We fill the cracks with gold.", Words(talk));
        talk.OnPlayerClickScreen();
        Until(() => talk.logState == DialogUI.LogState.WAITING);
        Assert.Equal("It takes longer. People prefer it.", Words(talk));
        talk.OnPlayerClickScreen();
        talk.OnPlayerClickScreen();
        talk.OnClickSkipBtn();
        Gone(talk);
        Assert.Equal(1, _ends);
    }

    [Theory]
    [InlineData("hero")]
    [InlineData("warden")]
    public void A_click_on_whoever_speaks_goes_on(string speaker)
    {
        DialogUI talk = Talk(21);
        RectTransform figure = Part<RectTransform>(talk, speaker);
        for (Transform? part = figure; part != talk.Transform; part = part!.Parent) part!.SceneObject.IsOn = true;
        Frames(30);
        Assert.Equal("TapArea", UiInput.HitTest(UiSpace.ToScreen(figure.ToWorld(new(figure.Rect.Center + new Vector2(0, 100), 0))))?.Name);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void No_button_looks_out_behind_a_talk_and_all_come_back_however_it_ends(bool goesHome)
    {
        VarnoUIBase home = Shown<VarnoUIBase>("UI_Hometop");
        DialogUI talk = Talk(21);
        Until(() => home.Group.Alpha == 0, 1);
        if (goesHome) UIManager.Instance.GoHome();
        else talk.OnClickSkipBtn();
        Until(() => home.Group.Alpha == 1, 1);
    }

    [Fact]
    public void A_talk_that_nobody_wrote_is_over_at_once()
    {
        UI.Open(new ScreenId<DialogUI>("UI_Dialog"), ui => ui.Setup(987654, () => _ends++));
        Until(() => _ends == 1);
        Until(() => !UI.IsOpen(StoryScreens.Talk));
    }

    [Fact]
    public void Whoever_skips_the_first_run_is_in_the_first_stage()
    {
        UIManager.Instance.CloseAllUI();
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_WORLD_VIEW, VarnoSceneManager.LoadingType.WHITE);
        DialogUI talk = Shown<DialogUI>("UI_Dialog");
        int energy = PlayerHelper.Instance.GetStamina();
        talk.OnClickSkipBtn();
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_STAGE_TEST);
        Assert.Equal(111, StageHelper.Instance.nLastStageID);
        Assert.True(PlayerHelper.Instance.GetStamina() < energy);
    }
}
