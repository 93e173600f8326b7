using Varno.Screens.Settings;

namespace Varno.Screens.Tests;

public class SettingTests : ScreenFixture
{
    private static Setting Now => VarnoPlayerLocalData.Instance.SaveData.Setting;

    private static SettingUI OpenSettings() => Open<SettingUI>("UI_Setting", ui => ui.Setup());

    [Fact]
    public void Changes_count_at_once_and_are_kept()
    {
        string before = JsonHelper.Serialize(Now);
        SettingUI screen = OpenSettings();
        Assert.Equal(before, JsonHelper.Serialize(Now));

        Part<Toggle>(screen, "fpsToggle", 0).IsOn = true;
        Part<Toggle>(screen, "fullscreenToggle", 0).IsOn = true;
        Part<Toggle>(screen, "vsyncToggle", 1).IsOn = true;
        Part<Toggle>(screen, "shadowToggle", 1).IsOn = true;
        Part<Toggle>(screen, "isNoSleepToggle", 1).IsOn = true;
        Part<Toggle>(screen, "notifyToggleEP", 1).IsOn = true;
        Part<Toggle>(screen, "resolutionToggles", 0).IsOn = true;
        Part<Slider>(screen, "sliderBgm").Value = 0.756f;
        Assert.Equal((30, false, false, true, 0.5f, "76%"), (FramePace.TargetFrameRate, FramePace.WaitsForScreen, Figure.HaveShadows, Screen.IsFull, VarnoGameManager.Instance.ScreenRate, Part<Text>(screen, "textBgmValue").Value));
        screen.OnClickCloseBtn();
        Gone(screen);
        Assert.Equal(ScreenSleep.Never, ScreenSleep.Timeout);

        // The next start reads the same from the disk.
        VarnoPlayerLocalData.Instance.Load();
        Assert.Equal((30, true, false, false, 0.5f, 0.756f), (Now.FrameRate, Now.fullscreen, Now.IsNoSleep, Now.SettingNotify.EP, Now.ResolutionRate, Now.BgmVol));
        screen = OpenSettings();
        Assert.True(Part<Toggle>(screen, "fpsToggle", 0).IsOn && Part<Toggle>(screen, "isNoSleepToggle", 1).IsOn);

        screen.OnClickDefaultSetting();
        Shown<CommonUI>("UI_CommonMsg").OnClickYes();
        Assert.Equal(JsonHelper.Serialize(new Setting()), JsonHelper.Serialize(Now));
        Assert.Equal((60, true, true, false, ScreenSleep.BySystem, true), (FramePace.TargetFrameRate, FramePace.WaitsForScreen, Figure.HaveShadows, Screen.IsFull, ScreenSleep.Timeout, Part<Toggle>(screen, "fpsToggle", 1).IsOn));
    }

    [Fact]
    public void A_chosen_language_speaks_at_once_and_a_choice_taken_back_changes_nothing()
    {
        SettingUI settings = OpenSettings();
        Text title = settings.SceneObject.GetAllBelow<Text>().First(t => t.Key == "SETTING_VISUAL");
        Assert.Equal("Picture", title.Value);

        settings.OnClickBtnLanguage();
        LanguageUI screen = Shown<LanguageUI>("UI_Language");
        screen.UpdatePopupInfo(Language.Japanese);
        screen.UpdatePopupInfo(Language.English);
        screen.OnClickCloseBtn();
        Gone(screen);
        Assert.Equal("", Prefs.GetString(VarnoGameManager.VARNO_L10N_KEY_LANGUAGE));

        settings.OnClickBtnLanguage();
        screen = Shown<LanguageUI>("UI_Language");
        screen.UpdatePopupInfo(Language.GER);
        screen.OnClickCloseBtn();
        Gone(screen);
        Assert.Equal("Bild", title.Value);
        LocalizationManager.Instance.Setup();
        Assert.Equal(Language.GER, LocalizationScriptableObject.Instance.m_Language);
    }

    [Fact]
    public void The_tap_that_brings_the_game_back_presses_nothing()
    {
        _ = UIManager.Instance;
        AppEvents.Pause(true);
        AppEvents.Pause(true);
        Frames(10);
        Assert.False(UiInput.Enabled);
        AppEvents.Pause(false);
        Frames(10);
        Assert.True(UiInput.Enabled);
    }
}
