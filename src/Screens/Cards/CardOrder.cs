using Varno.Game.Weapons;
using Key = Varno.Game.Weapons.EquipHelper.CARD_SORT_KEY;

namespace Varno.Screens.Cards;

/// <summary>How the player wants the cards of a list: by what, in which direction, and of which colours. Every list remembers its own.</summary>
internal sealed class CardOrder(ScreenId<ListSortUI> window, Func<(int Colors, int Key, bool Descend)> read, Action<(int Colors, int Key, bool Descend)> write)
    : ListOrder(window, Names, () => new(read().Colors, read().Key, 0, read().Descend), now => write((now.Kinds, now.Key, now.Descend)))
{
    private static readonly ScreenId<ListSortUI> Common = new("UI_CardSort"), ForHeroes = new("UI_CardHeroSort");
    private static readonly string[] Names = ["SORT_RARITY", "SORT_STAR", "SORT_LEVEL", "SORT_NEWEST", "SORT_FAVORITE", "SORT_EXCLUSIVE"];

    public static readonly CardOrder Album = new(Common, () => (Gear.nCardMainSortType, Gear.nCardMainSortKey, Gear.CardMainSortDescend),
        now => (Gear.nCardMainSortType, Gear.nCardMainSortKey, Gear.CardMainSortDescend) = now);
    public static readonly CardOrder Paint = new(Common, () => (Gear.nCardInfoSortType, Gear.nCardInfoSortKey, Gear.CardInfoSortDescend),
        now => (Gear.nCardInfoSortType, Gear.nCardInfoSortKey, Gear.CardInfoSortDescend) = now);
    public static readonly CardOrder Wash = new(Common, () => (Gear.nCardResetSortType, Gear.nCardResetSortKey, Gear.CardSortDescend),
        now => (Gear.nCardResetSortType, Gear.nCardResetSortKey, Gear.CardSortDescend) = now);
    public static readonly CardOrder Hero = new(ForHeroes, () => (Gear.nCardSortType, Gear.nCardSortKey, Gear.CardSortDescend),
        now => (Gear.nCardSortType, Gear.nCardSortKey, Gear.CardSortDescend) = now);
    public static readonly CardOrder Deck = new(Common, () => (Gear.nCardSortType, Gear.nCardDeploySortKey, Gear.CardDeploySortDescend),
        now => (Gear.nCardSortType, Gear.nCardDeploySortKey, Gear.CardDeploySortDescend) = now);

    private static EquipHelper Gear => EquipHelper.Instance;

    /// <summary>The player's cards that have a row, whoever carries them.</summary>
    public static IEnumerable<NetCardInfo> Own => Net.dicCard.Values.Select(card => card.netCardInfo).OfType<NetCardInfo>().Where(card => Data.CARD_TABLE_DICT.ContainsKey(card.CardID));

    /// <summary>The wanted ones in their order.</summary>
    /// <param name="hero">Whose own cards stand together if the player wants that.</param>
    public List<NetCardInfo> Sort(IEnumerable<NetCardInfo> cards, int hero = 0)
    {
        (int colors, int key, _, bool descend) = Choice;
        List<NetCardInfo> sorted = [.. cards.Where(card => (Row(card).n_TYPE & ~colors) == 0).OrderBy(Value).ThenBy(card => card.CardID).ThenBy(card => card.CardSeqID)];
        if (descend) sorted.Reverse();
        return sorted;

        int Value(NetCardInfo card) => (Key)key switch
        {
            Key.CARD_SORT_RARITY => Row(card).n_RARITY,
            Key.CARD_SORT_STAR => card.Star,
            Key.CARD_SORT_LV => card.Exp,
            Key.CARD_SORT_FAVORITE => card.Favorite,
            Key.CARD_SORT_EXCLUSIVE => Row(card).n_CHARACTER_ID == hero ? 1 : 0,
            _ => card.CardSeqID,
        };
    }

    private static CARD_TABLE Row(NetCardInfo card) => Data.CARD_TABLE_DICT[card.CardID];
}
