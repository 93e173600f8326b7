using Varno.Game.Rooms;
using Varno.Game.Tutorial;

namespace Varno.Game;

/// <summary>Where the player stands: in the tutorial, in the season, among friends. Also hands late answers to the screen that asked.</summary>
public sealed partial class PlayerHelper
{
    /// <summary>Below this a friend's busy value is a state, from here on the time when they were last seen.</summary>
    internal const int FirstTime = 30;
    private const int InBattle = 2;

    public bool TutorialDone(int tutorialFlag) => Net.TutorialList.Contains(tutorialFlag);

    /// <summary>The steps that the server has yet to hear of.</summary>
    public List<TUTORIAL_TABLE> GetListTutorialBySave() => [.. Data.TUTORIAL_TABLE_DICT.Values.Where(row => row.n_SAVE >= 1 && !TutorialDone(row.n_SAVE))];

    /// <summary>The step of the main line to which the last one that the player did has led. Lessons grow: he may know numbers that stand in the middle of one by now.</summary>
    public int GetCurrentTutorialID() => Data.TUTORIAL_TABLE_DICT.Values.Select(row => row.n_SAVE)
        .Where(id => TutorialDone(id) && Data.TUTORIAL_TABLE_DICT.GetValueOrDefault(id) is { n_PRE: 0 }).DefaultIfEmpty(1).Max();

    /// <summary>An optional step to start now on the given screen, or anywhere without one; 0 when there is none.</summary>
    public int GetTutorialNonLinear(string sTriggerCheck, bool onlyNews = false)
    {
        int level = GetLV();
        foreach ((int id, TUTORIAL_TABLE row) in Data.TUTORIAL_TABLE_DICT)
            if (row.n_PRE != 0 && level >= row.n_PRE && !TutorialDone(id) && TutorialFlagChk.IsReady(id) && (!onlyNews || TutorialFlagChk.IsNews(id)) &&
                (sTriggerCheck.Length == 0 || row.s_TRIGGER == "UI_Hometop" || TutorialUI.GetTriggerName(row.s_TRIGGER) == sTriggerCheck)) return id;
        return 0;
    }

    /// <summary>Notes the score and the rank that it stands for; beyond the last rank it is the last.</summary>
    public void UpdateMatchHunterRankTable(int score)
    {
        VarnoBattleServerManager season = VarnoBattleServerManager.Instance;
        season.CurrentScore = score;
        season.MatchHunterRankTable = season.GetHunterRankTable(score) ?? season.MatchHunterRankTable;
    }

    public int GetSeasonTier() => VarnoBattleServerManager.Instance.MatchHunterRankTable?.n_MAIN_RANK ?? 1;

    /// <summary>Whether a friend is online, and what to say about it.</summary>
    public bool GetOnlineStatus(int busy, out string statusMessage)
    {
        if (busy is not 0 and < FirstTime)
        {
            statusMessage = Texts.GetStr(busy == InBattle ? "FRIENDLIST_STATUS_BATTLE" : "FRIENDLIST_STATUS_ONLINE");
            return true;
        }
        long away = VarnoGameManager.Instance.ServerUnixTimeNowUTC - Math.Max(busy, FirstTime);
        statusMessage = away switch
        {
            > 7 * 86400 => Texts.GetStr("FRIEND_OFFLINE_MORE_THAN_DAYS", 7),
            > 86400 => Texts.GetStr("FRIEND_OFFLINE_MORE_THAN_DAYS", away / 86400),
            > 3600 => Texts.GetStr("FRIEND_OFFLINE_LESS_THAN_DAY", away / 3600),
            > 60 => Texts.GetStr("FRIEND_OFFLINE_LESS_THAN_HOURS", away / 60),
            _ => Texts.GetStr("STATUS_OFFLINE"),
        };
        return false;
    }

    /// <summary>Sorts people by their busy value: whoever is there comes first, then whoever left last, and at the end those of whom nobody knows when.</summary>
    public long GetOnlineOrder(int busy) => busy is > 0 and < FirstTime ? busy : long.MaxValue - busy;
}
