namespace Varno.Game;

/// <summary>Reminds the player, while the game is away, that energy is full again or a test is through.</summary>
public sealed class NotificationManager : SceneSingleton<NotificationManager>
{
    private bool hasNotify;

    protected override void OnCreated() => CleanNotification();

    public void CleanNotification()
    {
        Notifications.WithdrawAll();
        hasNotify = false;
    }

    public void NotificationMessage(string title, string text, DateTime time)
    {
        Notifications.Schedule(title, text, time);
        hasNotify = true;
    }

    protected override void OnAppPaused(bool paused)
    {
        if (!paused)
        {
            if (hasNotify) CleanNotification();
            return;
        }
        if (!VarnoGameManager.Instance.IsLogin) return;
        SettingNotify wanted = Save.Setting.SettingNotify;
        if (wanted.AP) Remind("MESSAGE_PUSH_AP", (Player.GetStaminaLimit() - Player.GetStamina()) * VarnoConst.AP_RECOVER_TIME);
        if (wanted.EP) Remind("MESSAGE_PUSH_EP", (VarnoConst.EP_MAX - Player.GetEventStamina()) * VarnoConst.EP_RECOVER_TIME);
        if (!wanted.Research) return;
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        foreach (NetResearchInfo research in Net.researchInfo.dicResearch.Values)
            if (research.FinishTime > now) Remind("MESSAGE_PUSH_RESEARCH", (research.FinishTime - now) / 60.0);
    }

    private void Remind(string key, double minutes)
    {
        if (minutes > 0) NotificationMessage(Texts.GetStr("GAME_TITLE"), Texts.GetStr(key), WallClock.Now.AddMinutes(minutes));
    }
}
