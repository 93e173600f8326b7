using Varno.Game.Events;
using Varno.Game.Research;
using Varno.Screens.Rewards;

namespace Varno.Screens.Research;

/// <summary>A test: what it makes, what it takes, and how far it is.</summary>
public sealed class ResearchCell : ScrollIndexCallback
{
    [Bound] private ItemIconWithAmount icon = null!;
    [Bound] private Text textName = null!, textCount = null!, textTime = null!, textLocked = null!;
    [Bound] private SceneObject locked = null!, body = null!, running = null!, startBtn = null!, fastBtn = null!, takeBtn = null!;
    [Bound] private Countdown textLeft = null!;
    [Bound] private CostRow cost = null!;

    private RESEARCH_TABLE _test = new();
    public int Test => _test.n_ID;
    /// <summary>The button for which one comes, where a test can begin or has ended.</summary>
    internal Button? Way => Array.Find([startBtn, takeBtn], button => button.IsOnInHierarchy)?.Get<Button>();

    private static ResearchHelper Lab => ResearchHelper.Instance;

    public override void ScrollCellIndex(int idx)
    {
        if (idx >= Lab.FilteredDataCount) return;
        _test = Lab.GetUIViewData(idx);
        icon.ShowReward(new() { RewardType = (sbyte)RewardType.Item, RewardID = _test.n_ITEMID, Amount = _test.n_ITEMCOUNT }, () => ItemDetails.ShowNeeded(_test.n_ITEMID, 0));
        textName.Value = Tables.GetItemName(_test.n_ITEMID);

        bool isOpen = Player.GetLV() >= _test.n_RANK;
        (body.IsOn, textCount.SceneObject.IsOn, locked.IsOn) = (isOpen, isOpen, !isOpen);
        textLocked.Value = isOpen ? "" : Texts.GetStr("RESEARCH_CONDITION", _test.n_RANK);
        textCount.Value = isOpen ? $"{Texts.GetStr($"RESEARCH_RESET_{_test.n_RESET_RULE}", Left(_test), _test.n_LIMIT)}   {Texts.GetStr("RESEARCH_EXP", _test.n_GET_EXP)}" : "";

        NetResearchInfo? table = Lab.GetResearchInfo(_test.n_ID);
        bool isDone = table is not null && ResearchUI.IsDone(table);
        (startBtn.IsOn, fastBtn.IsOn, takeBtn.IsOn) = (table is null, table is not null && !isDone, isDone);
        (running.IsOn, cost.SceneObject.IsOn) = (fastBtn.IsOn, table is null);
        if (running.IsOn) textLeft.Begin(table!.FinishTime);
        else textLeft.Stop();
        textTime.Value = table is null ? Texts.GetStr("RESEARCH_TIME", Countdown.Of(LabTimes.Of(_test, ResearchUI.Bonus(ServiceType.ResearchSpeedup)))) : "";
        if (table is null) cost.Show(_test.n_MATERIAL);
    }

    /// <summary>How often a test can still begin until its limit begins anew.</summary>
    internal static int Left(RESEARCH_TABLE test) => test.n_LIMIT - (Lab.GetResearchRecord(test.n_ID) is { } record &&
        (test.n_RESET_RULE == (int)ResetRule.NoReset || !VarnoGameManager.Instance.IsPassedResetDate(record.LastReseachTime, (ResetRule)test.n_RESET_RULE)) ? record.Count : 0);

    public void OnClickRetrieveBtn()
    {
        int slot = Lab.GetIdleResearchSlot();
        if (Lab.GetResearchInfo(_test.n_ID) is not null) SceneObject.GetAbove<ResearchUI>()?.Collect(_test.n_ID);
        else if (Left(_test) < 1) VarnoGameManager.ShowTipDialogByKey("RESEARCH_REACH_LIMIT");
        else if (slot == int.MaxValue) VarnoGameManager.ShowTipDialogByKey("RESEARCH_SLOT_FULL");
        else if (!Player.CheckMaterialEnough(_test.n_MATERIAL, out int missing)) ShowMissing(missing);
        else if (_test.n_EVENT != 0 && !ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_RESEARCH, VarnoGameManager.Instance.ServerUnixTimeNowUTC).Exists(e => e.n_ID == _test.n_EVENT))
            VarnoGameManager.ShowTipDialogByKey("RESEARCH_EVENT_FINISHED");
        else Net.Send(new ResearchStartReq { ResearchID = _test.n_ID, Slot = (sbyte)slot }, _ => SceneObject.GetAbove<ResearchUI>()?.Refresh());
    }

    /// <summary>Tells of what is missing, how much of it the test takes, and where to get it.</summary>
    private void ShowMissing(int item)
    {
        if (!Data.MATERIAL_TABLE_DICT.TryGetValue(_test.n_MATERIAL, out MATERIAL_TABLE? recipe)) return;
        if (item == 0) ItemDetails.ShowNeeded(VarnoConst.ITEMID_MONEY, recipe.n_MONEY);
        else ItemDetails.ShowNeeded(item, Recipes.Materials(recipe).First(m => m.Item == item).Amount);
    }
}
