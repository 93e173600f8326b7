using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Missions;
using Varno.Game.Stages;

namespace Varno.Game.Events;

/// <summary>What a tap on an event's button at home opens. Some events only show that they are on.</summary>
public static class EventLinks
{
    /// <summary>Takes all events of that kind that are on.</summary>
    public static void Follow(EventType type, List<EVENT_TABLE> events)
    {
        switch (type)
        {
            case EventType.EVENT_STAGE:
                AudioManager.Instance.PlaySystemSE(SystemSE.CURSOR);
                UI.Open(StageScreens.Festival, page => page.Setup(events[0].n_TYPE_Y));
                break;
            case EventType.EVENT_DROP: UI.Open(ItemScreens.Sources, sources => sources.Setup(events)); break;
            case EventType.EVENT_LABO: Open(EventScreens.LabGame); break;
            case EventType.EVENT_MISSION:
                AudioManager.Instance.PlaySystemSE(SystemSE.OK);
                UI.Open(MissionScreens.Tasks, tasks =>
                {
                    if (events.Count > 0) tasks.FirstEvent = events[0].n_TYPE_X;
                    tasks.Setup(MissionType.Activity, MissionHelper.MissionStatus.RUNNING, MissionSubType.Stage);
                });
                break;
            case EventType.EVENT_RAID_BOSS: Open(EventScreens.WalkingHill); break;
            case EventType.EVENT_TOTALWAR: Open(EventScreens.ThreeFronts); break;
            case EventType.EVENT_CRUSADE:
                AudioManager.Instance.PlaySystemSE(SystemSE.CURSOR);
                if (VarnoCommunityManager.Instance.OnCheckCommunityServerConnected()) CrusadeSystem.Instance.Open();
                break;
        }
    }

    /// <summary>A way leads to an event that isn't on: the player hears when the next one begins.</summary>
    internal static void TellWhen(IEnumerable<EVENT_TABLE> events)
    {
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC, next = events.Select(e => Tables.ServerDateToUTC(e.s_BEGIN_TIME)).Where(begin => begin > now).DefaultIfEmpty().Min();
        VarnoGameManager.ShowTipDialog(next == 0 ? Texts.GetStr("EVENT_OUTDATE") : Texts.GetStr("GUILD_CRUSADE_START", Countdown.Of(next - now)));
    }

    private static void Open(ScreenId page)
    {
        AudioManager.Instance.PlaySystemSE(SystemSE.CURSOR);
        UI.Open(page);
    }

    private static void Open<T>(ScreenId<T> page) where T : class, IRankedEventScreen
    {
        AudioManager.Instance.PlaySystemSE(SystemSE.CURSOR);
        UI.Open(page, opened => opened.Setup());
    }
}
