namespace Varno.LocalServer;

/// <summary>Cards: every copy is a card of its own. They are marked, sold, painted over, and carried by heroes.</summary>
internal sealed class CardRules : AnswerRules
{
    private const int Paint = 3, Frame = 7, Places = 3;

    /// <summary>Gives a new card of the first level, without stars.</summary>
    public static NetCardInfo Add(Call call, int id)
    {
        int number = ++call.Player.LastCard;
        return call.Player.Cards[number] = new() { CardSeqID = number, CardID = id };
    }

    public ProtectedCardRes Answer(ProtectedCardReq r, Call call)
    {
        NetCardInfo card = Find(call, r.CardSeqID, Code.CARD_PROTECTED_NO_CARD);
        card.Protected = (sbyte)(r.SetStatus == 0 ? 0 : 1);
        return new() { Code = (int)Code.CARD_PROTECTED_SUCCESS, CardInfo = card };
    }

    public FavoriteCardRes Answer(FavoriteCardReq r, Call call)
    {
        NetCardInfo card = Find(call, r.CardSeqID, Code.CARD_FAVORITE_NO_CARD);
        card.Favorite = (sbyte)(r.SetStatus == 0 ? 0 : 1);
        return new() { Code = (int)Code.CARD_FAVORITE_SUCCESS, CardInfo = card };
    }

    public CardSellRes Answer(CardSellReq r, Call call)
    {
        long money = 0;
        foreach (int number in r.CardSeqIDList)
        {
            NetCardInfo card = Spend(call, number, Code.CARD_SELL_NO_CARD, Code.CARD_SELL_PROTECTED);
            money += (long)(call.Tables.Of<CARD_TABLE>().GetValueOrDefault(card.CardID)?.n_MONEY ?? 0) * Level(call, card);
        }
        NetItemInfo coppers = call.Change(call.Tables["ITEMID_MONEY"], (int)Math.Min(money, int.MaxValue));
        return new() { Code = (int)Code.CARD_SELL_SUCCESS, CardSeqIDList = r.CardSeqIDList, ItemInfo = coppers };
    }

    /// <summary>Other cards are painted into this one; a copy of the same picture adds a star as well.</summary>
    public CardFusionRes Answer(CardFusionReq r, Call call)
    {
        NetCardInfo card = Find(call, r.CardSeqID, Code.CARD_FUSION_NO_CARD);
        if (r.MaterialCardSeqID.Count == 0 || r.MaterialCardSeqID.Contains(r.CardSeqID)) throw new Refusal(Code.CARD_FUSION_NO_MATERIAL_CARD);
        if (r.MaterialCardSeqID.Count > call.Tables["CARD_FUSION_LIMIT"]) throw new Refusal(Code.CARD_FUSION_NO_DATA);
        long exp = 0;
        int stars = 0;
        foreach (int number in r.MaterialCardSeqID)
        {
            NetCardInfo used = Spend(call, number, Code.CARD_FUSION_NO_MATERIAL_CARD, Code.CARD_FUSION_PROTECTED);
            exp += (long)(call.Tables.Of<CARD_TABLE>().GetValueOrDefault(used.CardID)?.n_EXP ?? 0) * Level(call, used);
            if (used.CardID == card.CardID) stars++;
        }
        Raise(card, exp, stars);
        return new() { Code = (int)Code.CARD_FUSION_SUCCESS, CardInfo = card, CardSeqIDList = r.MaterialCardSeqID };
    }

    public CardEnhanceByItemRes Answer(CardEnhanceByItemReq r, Call call)
    {
        NetCardInfo card = Find(call, r.CardSeqID, Code.CARD_ENCHANCE_BY_ITEM_NO_CARD);
        if (r.ItemConsumptionList.Count == 0) throw new Refusal(Code.CARD_ENCHANCE_BY_ITEM_INVALID_ITEM);
        Dictionary<int, ITEM_TABLE> rows = call.Tables.Of<ITEM_TABLE>();
        ILookup<bool, ItemConsumptionInfo> used = r.ItemConsumptionList.ToLookup(i => rows.GetValueOrDefault(i.ItemID)?.n_TYPE_X == Frame);
        (List<NetItemInfo> frames, _) = call.Feed(used[true], Frame, Code.CARD_ENCHANCE_BY_ITEM_INVALID_ITEM, Code.CARD_ENCHANCE_BY_ITEM_NOT_ENOUGHT_ITEM);
        (List<NetItemInfo> paint, long exp) = call.Feed(used[false], Paint, Code.CARD_ENCHANCE_BY_ITEM_INVALID_ITEM, Code.CARD_ENCHANCE_BY_ITEM_NOT_ENOUGHT_ITEM);
        Raise(card, exp, used[true].Sum(i => i.Amount));
        return new() { Code = (int)Code.CARD_ENCHANCE_BY_ITEM_SUCCESS, CardInfo = card, ItemList = [.. frames, .. paint] };
    }

    /// <summary>Gives a card to a hero, or takes one back with the number 0. Whoever carried it before goes without.</summary>
    public EquipCardRes Answer(EquipCardReq r, Call call)
    {
        if (!call.Player.Heroes.ContainsKey(r.CharacterID)) throw new Refusal(Code.CARD_EQUIP_NO_CHARACTER);
        if (r.CharacterCardSlot is < 1 or > Places) throw new Refusal(Code.CARD_EQUIP_SLOT_ERROR);
        if (r.CardSeqID != 0) Find(call, r.CardSeqID, Code.CARD_EQUIP_NO_CARD);
        List<NetCharacterCardSlotInfo> places = call.Player.CardPlaces, changed = places.FindAll(p => r.CardSeqID != 0 && p.CardSeqID == r.CardSeqID);
        changed.ForEach(p => p.CardSeqID = 0);
        NetCharacterCardSlotInfo? place = places.Find(p => p.CharacterID == r.CharacterID && p.CharacterCardSlot == r.CharacterCardSlot);
        if (place is null) places.Add(place = new() { CharacterID = r.CharacterID, CharacterCardSlot = r.CharacterCardSlot });
        place.CardSeqID = r.CardSeqID;
        if (!changed.Contains(place)) changed.Add(place);
        return new() { Code = (int)Code.CARD_EQUIP_SUCCESS, CharacterCardSlotInfoList = changed };
    }

    private static NetCardInfo Find(Call call, int number, Code otherwise) => call.Player.Cards.GetValueOrDefault(number) ?? throw new Refusal(otherwise);

    /// <summary>Takes a card away. Marked cards and those that heroes carry stay.</summary>
    private static NetCardInfo Spend(Call call, int number, Code missing, Code kept)
    {
        NetCardInfo card = Find(call, number, missing);
        if (card.Protected != 0 || card.Favorite != 0 || call.Player.CardPlaces.Exists(p => p.CardSeqID == number)) throw new Refusal(kept);
        call.Player.Cards.Remove(number);
        return card;
    }

    private static int Level(Call call, NetCardInfo card) => Math.Min(Levels.CardRank(call.Tables.Of<EXP_TABLE>(), card.Exp), call.Level);

    private static void Raise(NetCardInfo card, long exp, int stars)
    {
        card.Exp = (int)Math.Min(card.Exp + exp, int.MaxValue);
        card.Star = (sbyte)Math.Min(card.Star + stars, ItemStats.TopStar);
    }
}
