namespace Varno.Screens.Settings;

/// <summary>How finely, how often and with how much around it the game draws.</summary>
public sealed partial class SettingUI
{
    private const float TipTime = 2;
    private static readonly float[] Rates = [VarnoGameManager.RESOLUTION_LOW, VarnoGameManager.RESOLUTION_MEDIUM, VarnoGameManager.RESOLUTION_HIGH];

    [Bound] private Toggle[] resolutionToggles = null!;
    [Bound] private Toggle[] fpsToggle = null!;
    [Bound] private Toggle[] fullscreenToggle = null!;
    [Bound] private Toggle[] vsyncToggle = null!;
    [Bound] private Toggle[] shadowToggle = null!;
    [Bound] private Toggle[] scrEffectToggle = null!;
    [Bound] private Toggle[] isNoSleepToggle = null!;
    [Bound] private Text textFpsExtra = null!;

    private void ShowPicture()
    {
        Choose(resolutionToggles, Math.Max(0, Array.IndexOf(Rates, Now.ResolutionRate)), OnClickUpdateResolution);

        // The third answer is for screens that are faster than usual.
        fpsToggle[2].SceneObject.IsOn = DeviceHelper.IsROGPhone(out int fast);
        textFpsExtra.Value = fast.ToString();
        int[] frames = [30, 60, fast];
        int rate = Array.FindIndex(frames, f => f >= Now.FrameRate);
        Choose(fpsToggle, rate < 0 ? Array.IndexOf(frames, fast) : rate, index => FramePace.TargetFrameRate = Now.FrameRate = frames[index]);

        Choose(fullscreenToggle, Screen.IsFull, on => Screen.IsFull = Now.fullscreen = on);
        Choose(vsyncToggle, Now.vsync, on => FramePace.WaitsForScreen = Now.vsync = on);
        Choose(shadowToggle, Now.Shadows, on => Figure.HaveShadows = Now.Shadows = on);
        Choose(scrEffectToggle, Now.scrEffect, index => Now.scrEffect = index);
        Choose(isNoSleepToggle, Now.IsNoSleep, on => Now.IsNoSleep = on);
    }

    private static void OnClickUpdateResolution(int select)
    {
        bool isSharper = Rates[select] > Now.ResolutionRate;
        Now.ResolutionRate = Rates[select];
        VarnoPlayerLocalData.Instance.Save();
        VarnoGameManager.Instance.ScreenRate = Rates[select];
        VarnoGameManager.Instance.SetDesignContentScale();
        if (isSharper) VarnoGameManager.ShowTipDialog(Texts.GetStr("SETTING_RESOLUTION_TIP"), TipTime);
    }
}
