namespace Varno.Game.Mosaic;

/// <summary>Opens what belongs to the Mosaic.</summary>
public sealed partial class DeepRecordHelper
{
    private static UIManager Screens => UIManager.Instance;

    private static void Open<T>(string screen, Action<VarnoUIBase, T> setup) where T : class
    {
        if (UIManager.HasScreen(screen)) Screens.LoadUI<VarnoUIBase>(screen, ui => setup(ui, (T)(object)ui));
        else Screens.NotOpenMsgUI();
    }

    /// <summary>Opens the floor. If it is open, <paramref name="refreash"/> brings its values up to date.</summary>
    public void OpenDeepRecordMainUI(bool refreash)
    {
        if (EngineObject.Exists(MainUI))
        {
            if (refreash) ((IMosaicScreen)MainUI).UpdateRecordVal();
            return;
        }
        Open<IMosaicScreen>("UI_DeepRecordMain", (ui, floor) =>
        {
            MainUI = ui;
            floor.Setup();
        });
    }

    public void OpenDeepRecordTeamSetUI() => Open<IMosaicTeamScreen>("UI_DeepRecordTeamSet", (_, crew) => crew.Setup());

    public void OpenRewardUI()
    {
        VarnoUIBase.PlayUISE(SystemSE.WINDOW_OPEN);
        Open<IMosaicRewardScreen>("UI_EventReward", (_, rewards) => rewards.DeepRecordSetup());
    }

    public void OpenRuleUI()
    {
        VarnoUIBase.PlayUISE(SystemSE.WINDOW_OPEN);
        Screens.LoadUI<CommonScrollMsgUI>("UI_CommonScrollMsg", box =>
        {
            box.CloseSE = SystemSE.WINDOW_CLOSE;
            box.Setup(LocalizationManager.Instance.GetStr("COMMON_RULE"), LocalizationManager.Instance.GetStr("RECORD_TIP"));
        });
    }
}
