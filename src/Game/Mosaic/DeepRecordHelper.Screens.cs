using Varno.Game.Events;

namespace Varno.Game.Mosaic;

/// <summary>Opens what belongs to the Mosaic.</summary>
public sealed partial class DeepRecordHelper
{
    /// <summary>Opens the floor. If it is open, <paramref name="refresh"/> brings its values up to date.</summary>
    public void OpenDeepRecordMainUI(bool refresh)
    {
        if (UI.Find(MosaicScreens.Floor) is not { } floor) UI.Open(MosaicScreens.Floor, opened => opened.Setup());
        else if (refresh) floor.UpdateRecordVal();
    }

    public void OpenDeepRecordTeamSetUI() => UI.Open(MosaicScreens.Crew);
    public void OpenRewardUI() => UI.Open(EventScreens.Rewards, rewards => rewards.DeepRecordSetup());

    public void OpenRuleUI() => UI.Open(CommonScrollMsgUI.Id, box =>
        box.Setup(Texts.GetStr("COMMON_RULE"), Texts.GetStr("RECORD_TIP")));
}
