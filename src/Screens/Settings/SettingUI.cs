using Varno.Game.Friends;

namespace Varno.Screens.Settings;

/// <summary>The settings, a panel a tab. Every change counts at once; closing the screen keeps them.</summary>
public sealed partial class SettingUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_Setting");

    /// <summary>One panel for each tab.</summary>
    [Bound] private SceneObject[] arraySelection = null!;

    /// <summary>Others could write to the player when he came here.</summary>
    private bool _hadChat;

    private static Setting Now => Save.Setting;

    protected override void OnEnabled() => this.Hear(EventManager.ID.UPDATE_RESOLUTION, ShowPicture);

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        CloseSE = SystemSE.WINDOW_CLOSE;
        _hadChat = Now.Community;
        closeCB += Keep;
        backToHometopCB += Keep;
        OnClickTab(0);
        ShowSettings();
        ShowWays();
    }

    public void OnClickTab(int selection)
    {
        for (int i = 0; i < arraySelection.Length; i++) arraySelection[i].IsOn = i == selection;
        if (selection == AccountTab) ShowAccount();
    }

    private void ShowSettings()
    {
        ShowPicture();
        ShowSound();
        ShowSwitches();
    }

    public void OnClickDefaultSetting() => VarnoGameManager.Instance.ShowCommonMsg("RETURN_DEFAULT_CONFIRM", () =>
    {
        Save.Setting = new();
        Now.SetToDevice();
        Screen.IsFull = Now.fullscreen;
        ShowSettings();
    }, null, SystemSE.AGREE);

    private void Keep()
    {
        VarnoPlayerLocalData.Instance.Save();
        Now.SetChatAndSleep();
        // He reads what they have said meanwhile.
        if (Now.Community && !_hadChat) ChatHelper.Instance.RetrieveChatLog();
        _hadChat = Now.Community;
    }

    /// <summary>Shows which of several answers counts, and tells when the player takes another.</summary>
    private static void Choose(Toggle[] answers, int now, Action<int> taken)
    {
        foreach (Toggle answer in answers) answer.Changed.RemoveAll();
        for (int i = 0; i < answers.Length; i++) answers[i].IsOn = i == now;
        for (int i = 0; i < answers.Length; i++)
        {
            int index = i;
            answers[i].Changed.Add(on =>
            {
                if (!on) return;
                PlayUISE(SystemSE.SELECT);
                taken(index);
            });
        }
    }

    /// <summary>The same for a switch: its first answer is yes.</summary>
    private static void Choose(Toggle[] answers, bool now, Action<bool> taken) => Choose(answers, now ? 0 : 1, index => taken(index == 0));
}
