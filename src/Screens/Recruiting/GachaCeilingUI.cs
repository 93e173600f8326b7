/*
 * Lets the player trade counted openings for one weapon or character of their choice. Setup keeps
 * the page's first row, the count and the sorted prizes; the cells read them through At and pass a
 * click back to Choose. That opens a second window, which shows the count before and after and
 * sends the request only when confirmed. Once the server answers, both windows close and the
 * rewards go to the gacha scene.
 */
using Varno.Game.Events;
using Varno.Screens.Rewards;

namespace Varno.Screens.Recruiting;

/// <summary>The free choice that many openings earn.</summary>
public sealed class GachaCeilingUI : VarnoUIBase
{
    public static readonly ScreenId<GachaCeilingUI> Id = new("UI_GachaCeiling");

    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private GachaCeilingUIUnit unit = null!;
    [Bound] private Text iconCostVal = null!;

    private GACHALIST_TABLE _row = new();
    private List<GACHA_TABLE> _prizes = [];
    private int _points;

    /// <summary>
    /// The page must hold at least one row: the first supplies the price and the event id, while
    /// the count is taken over the whole page.
    /// </summary>
    public void Setup(List<GACHALIST_TABLE> page, List<GACHA_TABLE> prizes)
    {
        (_row, _points) = (page[0], ExtendDataHelper.Instance.GetGachaDrawCount(page));
        // False sorts before true, so prizes the player lacks come first, and the rarer ones lead
        // within each half. Prizes without a name are dropped.
        _prizes = [.. prizes.Where(p => p.Reward() is var reward && (reward.IsKind(RewardType.Weapon) || reward.IsKind(RewardType.Character)) && reward.Name().Length > 0).OrderBy(IsOwned).ThenByDescending(prize => prize.Reward().Rarity())];
        iconCostVal.Value = $"{_points}/{_row.n_GACHASELECT_NUM}";
        scrollRect.Fill(unit.SceneObject, _prizes.Count);
    }

    /// <summary>What the player lacks stands first.</summary>
    internal static bool IsOwned(GACHA_TABLE prize) =>
        prize.n_REWARD_TYPE == (int)RewardType.Character ? Net.dicCharacter.ContainsKey(prize.n_REWARD_ID) : Net.dicWeapon.ContainsKey(prize.n_REWARD_ID);

    /// <summary>
    /// The price is the same for the whole list, so every cell gets the same IsEnough. The index is
    /// read unchecked and must stay below the count that Setup gives the list.
    /// </summary>
    internal (GACHA_TABLE Prize, bool IsEnough) At(int index) => (_prizes[index], _points >= _row.n_GACHASELECT_NUM);

    internal void Choose(GACHA_TABLE prize) => UI.Open(GachaCeilingExchangeUI.Id, window => window.Setup(_row, prize, _points));
}

public sealed class GachaCeilingUIUnit : ScrollIndexCallback
{
    [Bound] private ItemIconWithAmount iconExchange = null!;
    [Bound] private Text textName = null!;
    [Bound] private SceneObject imgUnlock = null!;
    [Bound] private Button btnExchange = null!;

    private GACHA_TABLE? exchangeData;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<GachaCeilingUI>()?.At(idx) is not { } shown) return;
        exchangeData = shown.Prize;
        NetRewardInfo reward = exchangeData.Reward();
        iconExchange.ShowReward(reward);
        iconExchange.ClearAmount();
        textName.Value = reward.Name();
        imgUnlock.IsOn = GachaCeilingUI.IsOwned(exchangeData);
        btnExchange.Interactable = shown.IsEnough;
    }

    public void OnClickBtnExchange()
    {
        if (exchangeData is { } prize) SceneObject.GetAbove<GachaCeilingUI>()?.Choose(prize);
    }
}

/// <summary>Asks once more before the openings are spent.</summary>
public sealed class GachaCeilingExchangeUI : VarnoUIBase
{
    public static readonly ScreenId<GachaCeilingExchangeUI> Id = new("UI_GachaCeilingExchange");

    [Bound] private ItemIconWithAmount iconExchange = null!;
    [Bound] private Text textExchangeMsg = null!, textCostBefore = null!, textCostAfter = null!;
    [Bound] private Button btnExchange = null!;

    private SetupGachaReq _request = new();

    public override bool IsSerious => true;

    public void Setup(GACHALIST_TABLE row, GACHA_TABLE prize, int points)
    {
        _request = new() { GachaEventID = row.n_ID, GachaID = prize.n_ID };
        // With 250 points and a price of 300 this is -50, shown in ember with the button off. At
        // exactly 300 it is 0 and the button is on.
        int costAfter = points - row.n_GACHASELECT_NUM;
        (textCostBefore.Value, textCostAfter.Value) = (points.Grouped(), costAfter.Grouped());
        textCostAfter.Color = Theme.Color(costAfter < 0 ? "ember" : "ink");
        btnExchange.Interactable = costAfter >= 0;
        iconExchange.ShowReward(prize.Reward());
        iconExchange.ClearAmount();
        textExchangeMsg.Value = Texts.GetStr("GACHA_SELECT_CONFIRM_TIP", prize.Reward().Name());
        // Nobody spends so many openings on gold leaf without knowing it.
        if (GachaCeilingUI.IsOwned(prize)) textExchangeMsg.Value += $" · {Texts.GetStr("UI_UNLOCKED")}\n{Texts.GetStr("KILN_TIP_TWICE")}";
    }

    /// <summary>
    /// Closing waits for the answer, and the list window is looked up then, as it may no longer be
    /// open.
    /// </summary>
    public void OnClickExchange() => Net.Send(_request, answer =>
    {
        PlayUISE(SystemSE.STORE_COINS);
        OnClickCloseBtn();
        UI.Find(GachaCeilingUI.Id)?.OnClickCloseBtn();
        GachaSceneController.Enter(answer.RewardEntities ?? new(), isCeiling: true);
    });
}
