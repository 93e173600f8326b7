using Varno.Screens.Rewards;

namespace Varno.Screens.Research;

/// <summary>One of the lab's tables: empty, at work, or done.</summary>
public sealed class ResearchIcon : Component
{
    [Bound] private ItemIconWithAmount icon = null!;
    [Bound] private SceneObject idle = null!, done = null!;
    [Bound] private Gauge progress = null!;

    private NetResearchInfo _table = new();

    public void Show(NetResearchInfo table)
    {
        _table = table;
        bool isBusy = Data.RESEARCH_TABLE_DICT.TryGetValue(table.ResearchID, out RESEARCH_TABLE? test);
        (idle.IsOn, icon.SceneObject.IsOn) = (!isBusy, isBusy);
        if (test is not null) icon.ShowReward(new() { RewardType = (sbyte)RewardType.Item, RewardID = test.n_ITEMID, Amount = test.n_ITEMCOUNT }, () => SceneObject.GetAbove<ResearchUI>()?.Collect(test.n_ID));
        CancelCalls(nameof(Tick));
        if (isBusy) CallLater(nameof(Tick), 1, 1);
        Tick();
    }

    public void Tick()
    {
        int whole = _table.FinishTime - _table.StartTime, past = (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC - _table.StartTime;
        bool isDone = ResearchUI.IsDone(_table), wasDone = done.IsOn;
        (progress.SceneObject.IsOn, done.IsOn) = (_table.ResearchID != 0 && !isDone, isDone);
        progress.Amount = whole > 0 ? (float)past / whole : 1;
        if (!isDone) return;
        CancelCalls(nameof(Tick));
        if (!wasDone) SceneObject.GetAbove<ResearchUI>()?.Finished();
    }
}
