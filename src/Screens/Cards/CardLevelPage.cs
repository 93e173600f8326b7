using Varno.Game.Events;
using Varno.Screens.Heroes;

namespace Varno.Screens.Cards;

/// <summary>Raises a card's level with paint.</summary>
public sealed class CardLevelPage : ShowcasePage<CardInfoUI>, IFed
{
    [Bound] private FeedingPanel feeding = null!;

    public int Id => Screen.Shown;
    public int Food => 3;
    public int Exp => Screen.Record.Exp;
    public bool IsOwned => Screen.IsOwned;
    public string TooMuch => "RESTRICT_CARD_LV";

    public override void Refresh() => feeding.Begin(this);

    public (int Level, int Begin, int Length) LevelAt(int exp)
    {
        EXP_TABLE row = Tables.GetCardExpTable(exp);
        return (row.n_ID, row.n_TOTAL_CARDEXP - row.n_CARDEXP, row.n_CARDEXP);
    }

    public WeaponStatus StatusWith(int added) => CardGroup.WorthOf(new() { CardID = Screen.Record.CardID, Exp = Exp + added, Star = Screen.Record.Star });

    /// <summary>The last dab may go beyond the owner's level; what is too much waits there.</summary>
    public bool MayAdd(int chosen, int more)
    {
        EXP_TABLE own = Player.GetExpTable();
        return Exp + chosen < own.n_TOTAL_CARDEXP - own.n_CARDEXP;
    }

    public void Feed(List<ItemConsumptionInfo> used, Rewards.Improvement brings) => Net.Send(new CardEnhanceByItemReq { CardSeqID = Screen.Shown, ItemConsumptionList = used }, _ => Screen.Improved(brings));
}

/// <summary>Gives a card stars: each picture frame is one. A card takes no frame that is plainer than itself.</summary>
public sealed class CardStarPage : ShowcasePage<CardInfoUI>
{
    private const int Frame = 7;

    [Bound] private ExpItemSlot[] staritems = [];
    [Bound] private StatusRows values = null!;
    [Bound] private StarClearComponent stars = null!;
    [Bound] private CardSkillRow[] skills = [];
    [Bound] private SceneObject noFrame = null!;
    [Bound] private Button starBtn = null!;

    /// <summary>For which card, and at which star, frames are being chosen.</summary>
    private (int, int) _begun;

    private int Stars => Screen.Record.Star + staritems.Sum(slot => slot.Used);

    public override void Refresh()
    {
        (int, int) now = (Screen.Shown, Screen.Record.Star);
        int[] chosen = [.. staritems.Select(slot => now == _begun ? slot.Used : 0)];
        _begun = now;
        ITEM_TABLE[] fit = [.. ExtendDataHelper.Instance.ITEM_TABLE_DICT.Values.Where(item => item.n_TYPE == (int)ItemType.Consumption && item.n_TYPE_X == Frame && item.n_RARE >= Screen.Row.n_RARITY).OrderBy(item => item.n_ID)];
        for (int i = 0; i < staritems.Length; i++)
        {
            staritems[i].Setup(fit.ElementAtOrDefault(i), MayAdd, Show);
            if (chosen[i] > 0) staritems[i].Use(chosen[i]);
        }
        noFrame.IsOn = fit.Length == 0;
        Show();
    }

    private void Show()
    {
        NetCardInfo card = Screen.Record, then = new() { CardID = card.CardID, Exp = card.Exp, Star = (sbyte)Stars };
        stars.SetActiveStar(Stars);
        values.Show(CardGroup.WorthOf(card), CardGroup.WorthOf(then));
        for (int i = 0; i < skills.Length; i++) skills[i].Show(then, i);
        starBtn.Interactable = Stars > card.Star;
    }

    private bool MayAdd(int _)
    {
        if (Stars < ItemStats.TopStar) return true;
        VarnoGameManager.Instance.ShowConfirmMsg("CARD_STAR_MAX_TIP");
        return false;
    }

    public void OnUpgradeStar() => Net.Send(new CardEnhanceByItemReq
    {
        CardSeqID = Screen.Shown, ItemConsumptionList = [.. staritems.Where(slot => slot.Used > 0).Select(slot => new ItemConsumptionInfo { ItemID = slot.Item!.n_ID, Amount = slot.Used })],
    }, _ => Screen.Improved(Rewards.Improvement.Star));
}
