namespace Varno.Game.Research;

/// <summary>What is ready in the Lab, and what is said about it.</summary>
public sealed partial class ResearchHelper
{
    /// <summary>The ids of the free tests.</summary>
    public enum FreeSearchItem : short { FREERESEARCH_SLOT1 = 1, FREERESEARCH_SLOT2 = 2, FREERESEARCH_SLOT3 = 3, FREERESEARCH_SLOT4 = 4 }

    /// <summary>What Tiri can say in the Lab.</summary>
    public enum ResearchNaviTalk : short
    {
        FREE_RESEARCH_GET = 0, FREE_RESEARCH_MISS = 1, FREE_RESEARCH_ING = 2, FREE_RESEARCH_ALLCLEAR = 3,
        RESEARCH_FINISH = 4, RESEARCH_ING = 5, RESEARCH_DEFAULT = 6, MAX = 7,
    }

    private static IEnumerable<NetResearchInfo> Running => Slots.Where(s => s.StartTime != 0 && s.FinishTime != 0);

    public bool IsAnyNormalResearchDone() => Running.Any(s => s.FinishTime <= Now);

    public bool IsAnyNormalResearchDoneByLevel(int level) =>
        Running.Any(s => s.FinishTime <= Now && Rows.TryGetValue(s.ResearchID, out RESEARCH_TABLE? row) && row.n_RESEARCH_LV == level);

    /// <summary>Whether a test of a lab level stands on a table, finished or not.</summary>
    public bool IsAnyResearchOfLevel(int level) => Running.Any(s => Rows.GetValueOrDefault(s.ResearchID)?.n_RESEARCH_LV == level);

    public bool IsAnyFreeResearchCouldBeRetrieved() => GetFreeResearchTalk() == ResearchNaviTalk.FREE_RESEARCH_GET;

    /// <summary>The mark of the Lab's button.</summary>
    public bool DisplayHint =>
        Player.GetLV() >= VarnoConst.OPENRANK_RESEARCH && (IsAnyNormalResearchDone() || IsAnyFreeResearchCouldBeRetrieved());

    public ResearchNaviTalk GetNormalResearchTalk() =>
        IsAnyNormalResearchDone() ? ResearchNaviTalk.RESEARCH_FINISH : Running.Any() ? ResearchNaviTalk.RESEARCH_ING : ResearchNaviTalk.RESEARCH_DEFAULT;

    /// <summary>Something to collect comes before what was missed, that before what is still to come.</summary>
    public ResearchNaviTalk GetFreeResearchTalk()
    {
        long now = Now, day = VarnoGameManager.Instance.GetThisDay();
        var talk = ResearchNaviTalk.FREE_RESEARCH_ALLCLEAR;
        foreach (FreeSearchItem item in Enum.GetValues<FreeSearchItem>())
        {
            if (!Rows.TryGetValue((int)item, out RESEARCH_TABLE? row) || row.n_RESEARCH_LV != 0) continue;
            (long begin, long end) = FreeTests.Hours(row, day);
            bool isOpen = begin <= now && now < end, isLeft = !IsCollected(row.n_ID);
            if (isOpen && isLeft) return ResearchNaviTalk.FREE_RESEARCH_GET;
            if (now > end && isLeft) talk = ResearchNaviTalk.FREE_RESEARCH_MISS;
            else if (!isOpen && now <= end && talk == ResearchNaviTalk.FREE_RESEARCH_ALLCLEAR) talk = ResearchNaviTalk.FREE_RESEARCH_ING;
        }
        return talk;
    }

    private static bool IsCollected(int researchID) => Info.listFreeResearch.Find(f => f.ResearchID == researchID) is { } record &&
        !VarnoGameManager.Instance.IsPassedResetDate(record.LastRetrieveTime, ResetRule.DailyReset);
}
