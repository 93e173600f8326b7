namespace Varno.Game.Research;

/// <summary>Answers what the Lab asks: which tests there are, which table is free, what can be collected.</summary>
public sealed partial class ResearchHelper : ManagedSingleton<ResearchHelper>
{
    private readonly List<RESEARCH_TABLE> listTemporaryResearchDataForUIView = [];

    private static Dictionary<int, RESEARCH_TABLE> Rows => Data.RESEARCH_TABLE_DICT;
    private static Dictionary<int, EXP_TABLE> LevelRows => Data.EXP_TABLE_DICT;
    private static ResearchInfo Info => Net.researchInfo;
    private static IEnumerable<NetResearchInfo> Slots => Info.dicResearch.Values;
    private static long Now => VarnoGameManager.Instance.ServerUnixTimeNowUTC;

    public override void Initialize() { }
    public override void Dispose() => listTemporaryResearchDataForUIView.Clear();

    public override void Reset()
    {
        base.Reset();
        Dispose();
    }

    /// <summary>The table on which a test stands.</summary>
    public NetResearchInfo? GetResearchInfo(int researchID) => Slots.FirstOrDefault(s => s.ResearchID == researchID);

    public NetResearchRecord? GetResearchRecord(int researchID) => Info.listResearchRecord.Find(r => r.ResearchID == researchID);

    /// <summary>The first free table; the largest number when all are busy.</summary>
    public int GetIdleResearchSlot() => Slots.FirstOrDefault(s => s is { ResearchID: 0, StartTime: 0, FinishTime: 0 })?.Slot ?? int.MaxValue;

    public int FilteredDataCount => listTemporaryResearchDataForUIView.Count;
    public RESEARCH_TABLE GetUIViewData(int idx) => listTemporaryResearchDataForUIView[idx];

    /// <summary>Fills the list on the screen with the tests of a lab level. What stands on a table always shows.</summary>
    public void CollectUIViewData(int level, bool haveRewardItem, bool removeRunoutData, bool preResearchCheck)
    {
        listTemporaryResearchDataForUIView.Clear();
        listTemporaryResearchDataForUIView.AddRange(Rows.Values.Where(row => row.n_RESEARCH_LV == level && (GetResearchInfo(row.n_ID) is not null ||
            !(haveRewardItem && row.n_ITEMID == 0) && !(removeRunoutData && IsUsedUp(row)) && !(preResearchCheck && !IsPreDone(row.n_PRE)))));
    }

    private bool IsUsedUp(RESEARCH_TABLE row) =>
        row.n_RESET_RULE == (int)ResetRule.NoReset && GetResearchRecord(row.n_ID) is { } record && record.Count >= row.n_LIMIT;

    // A first run that is still under way isn't done yet.
    private bool IsPreDone(int id) => id == 0 || GetResearchRecord(id) is { } record && !(record.TotalCount == 1 && GetResearchInfo(id)?.FinishTime > Now);

    /// <summary>The lab level that an amount of experience makes.</summary>
    public EXP_TABLE GetResearchRowByExp(int exp) => Levels.OfLab(LevelRows, exp) ?? new();

    public EXP_TABLE? GetResearchRowByLevel(int level) => LevelRows.GetValueOrDefault(level);
}
