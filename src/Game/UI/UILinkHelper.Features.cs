using Varno.Game.Events;
using Varno.Game.Guild;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>The ways that ask for something first, or lead through several screens.</summary>
public static partial class UILinkHelper
{
    private static STAGE_TABLE? FindStage(Predicate<STAGE_TABLE> wanted) => Data.STAGE_TABLE_DICT.Values.FirstOrDefault(s => wanted(s));

    /// <summary>Opens the map, and there the stage that the row names. A lesson about the map finds it as the player left it.</summary>
    public static void LoadStoryUI(HOWTOGET_TABLE row, Callback? closed) => UI.Open(StageScreens.Story, map =>
    {
        int lesson = Player.GetCurrentTutorialID();
        if (Data.TUTORIAL_TABLE_DICT.TryGetValue(lesson, out TUTORIAL_TABLE? step) && step.s_TRIGGER.Contains(StageScreens.Story.Layout, StringComparison.Ordinal))
        {
            map.Setup(true);
            return;
        }
        if (row.n_VALUE_X != 0) map.TargetArea = row.n_VALUE_X;
        if (row.n_VALUE_Z != 0) map.TargetDifficulty = row.n_VALUE_Z;
        map.Setup(false);
        if (FindStage(s => s.n_MAIN == row.n_VALUE_X && s.n_SUB == row.n_VALUE_Y && s.n_DIFFICULTY == row.n_VALUE_Z) is { } stage)
            UI.Open(StageScreens.Stage, popup => popup.Setup(stage));
    }, closed);

    /// <summary>Too little energy or no plays left keep nobody from looking; whatever else closes the stage is said instead.</summary>
    private static void LoadFestival(HOWTOGET_TABLE row, Callback? closed)
    {
        StageHelper stages = StageHelper.Instance;
        EVENT_TABLE[] festivals = [.. ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values.Where(e => (EventType)e.n_TYPE is EventType.EVENT_STAGE or EventType.EVENT_BOSSRUSH && e.n_TYPE_Y == row.n_VALUE_X)];
        if (festivals.Length > 0 && !festivals.Any(Tables.IsShown))
        {
            EventLinks.TellWhen(festivals);
            closed.CheckTargetToInvoke();
            return;
        }
        if (row.n_VALUE_Y > 0 && FindStage(s => s.n_MAIN == row.n_VALUE_X) is { } stage && !stages.IsStageConditionOK(stage, out StageHelper.StageJoinCondition why, 1)
            && why is not (StageHelper.StageJoinCondition.AP or StageHelper.StageJoinCondition.COUNT))
        {
            stages.DisplayConditionInfo(stage, why, null);
            closed.CheckTargetToInvoke();
            return;
        }
        UI.Open(StageScreens.Festival, page => page.Setup(row.n_VALUE_X), closed);
    }

    private static void LoadChallengeTab(int tab, Callback? closed, Action<IRematchScreen>? setup = null)
    {
        UI.Open(EventScreens.Rematch, hub =>
        {
            VarnoBattleServerManager.Instance.CurrentChallengeTab = tab;
            hub.Setup();
            setup?.Invoke(hub);
        }, closed);
    }

    /// <summary>Opens Rematch, and over it the boss and the stage that the row names, if he takes the player on.</summary>
    private static void LoadRematch(HOWTOGET_TABLE row, Callback? closed) => LoadChallengeTab(0, closed, page =>
    {
        if (row.n_VALUE_Z > 0) page.NowPage = row.n_VALUE_Z - 1;
        if (row.n_VALUE_X == 0 || FindStage(s => s.n_MAIN == row.n_VALUE_X && s.n_SUB == row.n_VALUE_Y) is not { } stage || !page.TurnTo(stage)) return;
        UI.Open(EventScreens.Boss, boss =>
        {
            boss.Setup(stage.w_BOSS_INTRO);
            UI.Open(StageScreens.Stage, popup => popup.Setup(stage), closed: boss.OnClickCloseBtn);
        });
    });

    /// <summary>Errands are given out in the guild's house.</summary>
    private static void LoadErrands()
    {
        GuildSystem guild = GuildSystem.Instance;
        guild.ReqGetGuildInfo(false, () =>
        {
            if (guild.GuildInfoCache is null) CommonUIHelper.ShowCommonTipUI("GUILD_BANNER_ERROR");
            else UIManager.Instance.BackToHometop(true, true, () => guild.GoInto(square => square.TriggerWantedBtnAction(true)));
        });
    }
}
