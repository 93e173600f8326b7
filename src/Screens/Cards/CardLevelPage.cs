using Varno.Screens.Heroes;

namespace Varno.Screens.Cards;

/// <summary>Raises a card with paint, and gives it stars with frames.</summary>
public sealed class CardLevelPage : ShowcasePage<CardInfoUI>
{
    private const int Paint = 3, Frame = 7;

    [Bound] private ExpItemSlot[] expitems = [], staritems = [];
    [Bound] private StatusRows values = null!;
    [Bound] private StarClearComponent stars = null!;
    [Bound] private Text explv = null!, explabel = null!;
    [Bound] private Gauge expbar = null!;
    [Bound] private AmountChooser levels = null!;
    [Bound] private Button upgradeBtn = null!;

    private bool _isFilled, _isChoosing;

    private int Exp => Screen.Record.Exp + expitems.Sum(slot => slot.Exp);
    private int Stars => Screen.Record.Star + staritems.Sum(slot => slot.Used);
    private IEnumerable<ExpItemSlot> Used => expitems.Concat(staritems).Where(slot => slot.Used > 0);

    public override void Forget() => _isFilled = false;

    public override void Refresh()
    {
        if (!_isFilled)
        {
            _isFilled = true;
            Fill(expitems, Paint, 0, MayPaint);
            Fill(staritems, Frame, Screen.Row.n_RARITY, MayFrame);
            levels.Setup(0, MostLevels(), 0, ChooseLevels);
        }
        Show();
    }

    private void Fill(ExpItemSlot[] slots, int kind, int rarity, Func<bool> mayAdd)
    {
        ITEM_TABLE[] fit = [.. Data.ITEM_TABLE_DICT.Values.Where(item => item.n_TYPE == (int)ItemType.Consumption && item.n_TYPE_X == kind && item.n_RARE >= rarity).OrderBy(item => item.n_ID)];
        for (int i = 0; i < slots.Length; i++) slots[i].Setup(fit.ElementAtOrDefault(i), mayAdd, Show);
    }

    private void Show()
    {
        if (_isChoosing) return;
        NetCardInfo card = Screen.Record;
        EXP_TABLE level = Tables.GetCardExpTable(Exp);
        int percent = level.n_CARDEXP == 0 ? 100 : Math.Clamp((Exp - level.n_TOTAL_CARDEXP + level.n_CARDEXP) * 100 / level.n_CARDEXP, 0, 100);
        (explv.Value, explabel.Value, expbar.Amount) = (Texts.GetStr("HOME_LEVEL", level.n_ID), $"{percent}%", percent / 100f);
        stars.SetActiveStar(Stars);
        values.Show(CardGroup.WorthOf(card), CardGroup.WorthOf(new() { CardID = card.CardID, Exp = Exp, Star = (sbyte)Stars }));
        upgradeBtn.Interactable = Used.Any();
    }

    /// <summary>A card doesn't outgrow its owner.</summary>
    private bool MayPaint()
    {
        EXP_TABLE own = Player.GetExpTable();
        if (Exp < own.n_TOTAL_CARDEXP - own.n_CARDEXP) return true;
        VarnoGameManager.ShowTipDialogByKey("RESTRICT_CARD_LV");
        return false;
    }

    private bool MayFrame()
    {
        if (Stars < ItemStats.TopStar) return true;
        VarnoGameManager.ShowTipDialogByKey("CARD_STAR_MAX_TIP");
        return false;
    }

    /// <summary>The levels that all the paint at hand would bring.</summary>
    private int MostLevels()
    {
        long all = Screen.Record.Exp + expitems.Where(slot => slot.Item is not null).Sum(slot => (long)slot.Item!.f_VALUE_X * Player.GetItemValue(slot.Item.n_ID));
        return Tables.GetCardRank((int)Math.Min(all, int.MaxValue)) - Tables.GetCardRank(Screen.Record.Exp);
    }

    /// <summary>Large pots first, as many as stay within the level that was asked for; small ones fill the rest.</summary>
    private void ChooseLevels(int more)
    {
        int exp = Screen.Record.Exp, goal = more > 0 ? Data.EXP_TABLE_DICT.GetValueOrDefault(Tables.GetCardRank(exp) + more)?.n_TOTAL_CARDEXP ?? 0 : 0;
        _isChoosing = true;
        foreach (ExpItemSlot slot in expitems.Where(slot => slot.Item is not null).OrderByDescending(slot => slot.Item!.f_VALUE_X))
        {
            slot.Use(Math.Max(0, (goal - 1 - exp) / Math.Max(1, (int)slot.Item!.f_VALUE_X)));
            exp += slot.Exp;
        }
        _isChoosing = false;
        Show();
    }

    public void OnUpgradeBtn() => Net.Send(new CardEnhanceByItemReq
    {
        CardSeqID = Screen.Shown, ItemConsumptionList = [.. Used.Select(slot => new ItemConsumptionInfo { ItemID = slot.Item!.n_ID, Amount = slot.Used })],
    }, _ =>
    {
        _isFilled = false;
        Screen.Improved();
    });
}
