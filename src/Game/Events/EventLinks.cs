using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Missions;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Game.Events;

/// <summary>What a tap on an event's button at home opens. Some events only show that they are on.</summary>
public static class EventLinks
{
    /// <summary>The level that opens a kind of event; what it isn't for says so on its own page.</summary>
    public static int Level(EventType type) => type switch
    {
        EventType.EVENT_STAGE or EventType.EVENT_BOSSRUSH => VarnoConst.OPENRANK_STAGE_EVENT,
        EventType.EVENT_PVPSEASON => VarnoConst.OPENRANK_PVP_RANKING,
        EventType.EVENT_TOTALWAR => VarnoConst.TOTALWAR_LV_LIMIT,
        EventType.EVENT_CRUSADE => VarnoConst.OPENRANK_GUILD,
        _ => 0,
    };

    /// <summary>The level from which the player can do something there. At home everybody sees the hill.</summary>
    public static int Level(EVENT_TABLE row) =>
        (EventType)row.n_TYPE is EventType.EVENT_RAID_BOSS or EventType.EVENT_BOSSRUSH && Hills.Places(row, Data.STAGE_TABLE_DICT.Values) is [var first, ..]
            ? first.n_RANK : Level((EventType)row.n_TYPE);

    /// <summary>An event that a page of the servers names, if it has a screen here. Such a page says which event, and nothing else: it can lead nowhere but there.</summary>
    public static EVENT_TABLE? Find(int id) => VarnoGameManager.Instance.IsLogin && ExtendDataHelper.Instance.EVENT_TABLE_DICT.GetValueOrDefault(id) is { } row && (EventType)row.n_TYPE
        is EventType.EVENT_STAGE or EventType.EVENT_BOSSRUSH or EventType.EVENT_DROP or EventType.EVENT_LABO or EventType.EVENT_MISSION or EventType.EVENT_PVPSEASON
        or EventType.EVENT_RAID_BOSS or EventType.EVENT_TOTALWAR or EventType.EVENT_CRUSADE ? row : null;

    /// <summary>Goes to an event, or says why the player can't.</summary>
    public static void Follow(EVENT_TABLE row)
    {
        var type = (EventType)row.n_TYPE;
        if (!Tables.IsShown(row)) TellWhen([row]);
        else if (Player.GetLV() < Level(row)) VarnoGameManager.ShowTipDialog(Texts.GetStr("RESTRICT_PLAYER_RANK", Level(row)));
        else if (type == EventType.EVENT_CRUSADE && !GuildSystem.Instance.HasGuild) VarnoGameManager.ShowTipDialogByKey("GUILD_BANNER_ERROR");
        else Follow(type, [row]);
    }

    /// <summary>Takes all events of that kind that are on.</summary>
    public static void Follow(EventType type, List<EVENT_TABLE> events)
    {
        switch (type)
        {
            case EventType.EVENT_STAGE or EventType.EVENT_BOSSRUSH:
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
            case EventType.EVENT_PVPSEASON: Open(RoomScreens.Season); break;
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
