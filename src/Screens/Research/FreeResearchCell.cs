using Varno.Screens.Rewards;

namespace Varno.Screens.Research;

/// <summary>A free test: once a day, some only for some hours. Who comes too late pays for it.</summary>
public sealed class FreeResearchCell : Component
{
    [Bound] private ItemIconWithAmount icon = null!;
    [Bound] private Text textName = null!, textTime = null!, textState = null!;
    [Bound] private SceneObject takeBtn = null!, payBtn = null!;

    private RESEARCH_TABLE _test = new();
    private int _energy;
    private (bool IsEarly, bool IsLate) _hour;

    /// <summary>The button for which one comes, while there is something to take.</summary>
    internal Button? Way => takeBtn.IsOn ? takeBtn.Get<Button>() : null;

    private static long Now => VarnoGameManager.Instance.ServerUnixTimeNowUTC;

    public void Setup(int test)
    {
        if (!Data.RESEARCH_TABLE_DICT.TryGetValue(test, out RESEARCH_TABLE? row)) return;
        _test = row;
        _energy = LabTimes.Energy(row, ResearchUI.Bonus(ServiceType.ResearchAPIncrease));
        bool isEnergy = _energy > 0;
        icon.ShowReward(new() { RewardType = (sbyte)RewardType.Item, RewardID = isEnergy ? VarnoConst.ITEMID_AP : row.n_ITEMID, Amount = isEnergy ? _energy : row.n_ITEMCOUNT });
        textName.Value = isEnergy ? Texts.GetStr("RESEARCH_FREE_AP", _energy) : Tables.GetItemName(row.n_ITEMID);

        (long begin, long end) = Hours;
        _hour = (Now < begin, Now >= end);
        CancelCalls(nameof(Tick));
        CallLater(nameof(Tick), 1, 1);
        textTime.Value = row.n_GET_TIME == 0 ? Texts.GetStr("RESEARCH_FREE_ONCE", row.n_LIMIT) : $"{Clock(begin)}–{Clock(end)}";
        bool isTaken = Net.researchInfo.listFreeResearch.Find(f => f.ResearchID == test) is { } record && !VarnoGameManager.Instance.IsPassedResetDate(record.LastRetrieveTime, ResetRule.DailyReset);
        (takeBtn.IsOn, payBtn.IsOn, textState.SceneObject.IsOn) = (!isTaken && _hour is (false, false), !isTaken && _hour.IsLate, isTaken || _hour.IsEarly);
        textState.Key = isTaken ? "RESEARCH_FREE_RETRIEVED" : "RESEARCH_FREE_RESEARCHING";
    }

    private (long Begin, long End) Hours => FreeTests.Hours(_test, VarnoGameManager.Instance.GetThisDay());

    /// <summary>Its hours begin and end also while somebody looks.</summary>
    public void Tick()
    {
        if (SceneObject.IsOnInHierarchy && _hour != (Now < Hours.Begin, Now >= Hours.End)) SceneObject.GetAbove<ResearchUI>()?.Finished();
    }

    private static string Clock(long time) => DateTimeOffset.FromUnixTimeSeconds(time).LocalDateTime.ToTimeString();

    public void OnClickRetrieveBtn()
    {
        if (Now < Hours.End) RetrieveFreeResearch();
        else ResearchUI.AskCrystals("RESEARCH_FREE_PAYTORETRIEVE", "RESEARCH_FREE_PAYTORETRIEVE_CONFIRM", VarnoConst.RESEARCH_RESIGN_JEWEL, RetrieveFreeResearch);
    }

    private void RetrieveFreeResearch()
    {
        int before = Player.GetStamina();
        // What a service adds may go beyond.
        if (_test.n_GET_AP > 0 && before + _test.n_GET_AP > VarnoConst.MAX_AP)
        {
            VarnoGameManager.ShowTipDialogByKey("APMAX_MESSAGE");
            return;
        }
        Net.Send(new ReceiveFreeResearchReq { ResearchID = _test.n_ID }, answer =>
        {
            List<NetRewardInfo> rewards = answer.RewardEntities?.RewardList ?? [];
            VarnoGameManager.AddAPEPToRewardList(rewards, Player.GetStamina() - before, 0);
            SceneObject.GetAbove<ResearchUI>()?.Received(rewards);
        });
    }
}
