using Varno.Game.Weapons;

namespace Varno.Screens.Cards;

/// <summary>Cards on the shared icon. A click tells the card's own number.</summary>
internal static class CardIcons
{
    private static AssetBundleScriptableObject Paths => AssetBundleScriptableObject.Instance;

    public static void Show(CommonIconBase icon, NetCardInfo card, CallbackIdx? clicked = null)
    {
        CARD_TABLE row = Data.CARD_TABLE_DICT[card.CardID];
        icon.Setup(card.CardSeqID, Paths.GetIconCard(Paths.m_icon_card_s_format, row.n_PATCH), row.s_ICON, clicked);
        icon.SetCardInfo(card);
    }

    public static string Name(CARD_TABLE row) => VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.CARDTEXT_TABLE_DICT, row.w_NAME);

    /// <summary>Tells where a card lies, and leads there.</summary>
    public static void ShowWays(int card)
    {
        if (Tables.GetCardItem(card) is { } item) UI.Open(ItemScreens.Sources, sources => sources.Setup(item, 0));
    }

    /// <summary>What nobody wants to lose by accident.</summary>
    public static bool IsKept(NetCardInfo card) => card.Protected != 0 || card.Favorite != 0 || EquipHelper.Instance.GetCardEquipCharacterID(card.CardSeqID) != 0;

    public static bool IsRare(NetCardInfo card) => Data.CARD_TABLE_DICT[card.CardID].n_RARITY >= 4;

    public static bool IsGrown(NetCardInfo card) => card.Star > 0 || Tables.GetCardRank(card.Exp) > 1;

    public static bool IsInDeck(NetCardInfo card) => Net.dicCardDeployInfo.Values.Any(deck => deck.Values.Any(place => place.CardSeqID == card.CardSeqID));
}

/// <summary>What lies over a card in a list: whether it is locked and chosen, and who carries it.</summary>
public sealed class CardMarks : Component
{
    [Bound] private SceneObject locked = null!, chosen = null!, holder = null!;
    [Bound] private Image imgHolder = null!;

    public void Show(NetCardInfo card, bool isChosen = false)
    {
        (locked.IsOn, chosen.IsOn) = (card.Protected != 0, isChosen);
        int hero = EquipHelper.Instance.GetCardEquipCharacterID(card.CardSeqID);
        holder.IsOn = Tables.GetCharacterTable(hero) is not null;
        if (!holder.IsOn) return;
        string portrait = "icon_" + Tables.GetCharacterTable(hero)!.s_ICON;
        imgHolder.Load(AssetBundleScriptableObject.Instance.GetIconCharacter(portrait), portrait, Color.White);
    }
}
