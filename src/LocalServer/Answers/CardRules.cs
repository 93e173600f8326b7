namespace Varno.LocalServer;

/// <summary>Cards: every copy is a card of its own. They are marked, sold, painted over and washed, and carried by heroes; the player keeps them in an album and in decks.</summary>
internal sealed class CardRules : AnswerRules
{
    private const int Paint = 3, Frame = 7, Places = 3, LongestName = 6;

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
        int rarity = call.Tables.Of<CARD_TABLE>().GetValueOrDefault(card.CardID)?.n_RARITY ?? 0;
        if (used[true].Any(i => rows[i.ItemID].n_RARE < rarity)) throw new Refusal(Code.CARD_ENCHANCE_BY_ITEM_INVALID_ITEM);
        if (used[true].Any() && card.Star + used[true].Sum(i => (long)i.Amount) > ItemStats.TopStar) throw new Refusal(Code.CARD_ENCHANCE_BY_ITEM_REACH_LIMIT_LEVEL);
        (List<NetItemInfo> frames, _) = call.Feed(used[true], Frame, Code.CARD_ENCHANCE_BY_ITEM_INVALID_ITEM, Code.CARD_ENCHANCE_BY_ITEM_NOT_ENOUGHT_ITEM);
        (List<NetItemInfo> paint, long exp) = call.Feed(used[false], Paint, Code.CARD_ENCHANCE_BY_ITEM_INVALID_ITEM, Code.CARD_ENCHANCE_BY_ITEM_NOT_ENOUGHT_ITEM);
        Raise(card, exp, used[true].Sum(i => i.Amount));
        return new() { Code = (int)Code.CARD_ENCHANCE_BY_ITEM_SUCCESS, CardInfo = card, ItemList = [.. frames, .. paint] };
    }

    /// <summary>Gives a card to a hero, or takes one back with the number 0. Whoever carried it before goes without.</summary>
    public EquipCardRes Answer(EquipCardReq r, Call call)
    {
        if (r.CharacterCardSlot is < 1 or > Places || r.CardSeqID != 0 && !IsOpen(call, r.CharacterID, r.CharacterCardSlot)) throw new Refusal(Code.CARD_EQUIP_SLOT_ERROR);
        return new() { Code = (int)Code.CARD_EQUIP_SUCCESS, CharacterCardSlotInfoList = Place(call, r.CharacterID, [(r.CharacterCardSlot, r.CardSeqID)]) };
    }

    /// <summary>Gives a hero three cards at once. Places that his stars haven't opened stay empty.</summary>
    public EquipCardDeployRes Answer(EquipCardDeployReq r, Call call)
    {
        if (!IsGroup(r.CardSeqIDList)) throw new Refusal(Code.CARD_EQUIP_SLOT_ERROR);
        return new()
        {
            Code = (int)Code.CARD_EQUIP_SUCCESS,
            CharacterCardSlotInfoList = Place(call, r.CharacterID, [.. r.CardSeqIDList.Select((card, i) => (i + 1, IsOpen(call, r.CharacterID, i + 1) ? card : 0))]),
        };
    }

    private static bool IsOpen(Call call, int hero, int place) =>
        (call.Player.Heroes.GetValueOrDefault(hero) ?? throw new Refusal(Code.CARD_EQUIP_NO_CHARACTER)).Star >= call.Tables[$"CARD_EQUIPSLOT{place}_RANK"];

    /// <summary>Three places, and no card in two of them.</summary>
    private static bool IsGroup(List<int> cards) => cards.Count == Places && cards.Where(card => card != 0).GroupBy(card => card).All(same => same.Count() == 1);

    private static List<NetCharacterCardSlotInfo> Place(Call call, int hero, (int Place, int Card)[] wanted)
    {
        if (!call.Player.Heroes.ContainsKey(hero)) throw new Refusal(Code.CARD_EQUIP_NO_CHARACTER);
        foreach ((_, int card) in wanted)
            if (card != 0) Find(call, card, Code.CARD_EQUIP_NO_CARD);
        List<NetCharacterCardSlotInfo> places = call.Player.CardPlaces, changed = places.FindAll(p => p.CardSeqID != 0 && wanted.Any(w => w.Card == p.CardSeqID));
        changed.ForEach(p => p.CardSeqID = 0);
        foreach ((int number, int card) in wanted)
        {
            NetCharacterCardSlotInfo? place = places.Find(p => p.CharacterID == hero && p.CharacterCardSlot == number);
            if (place is null) places.Add(place = new() { CharacterID = hero, CharacterCardSlot = (sbyte)number });
            place.CardSeqID = card;
            if (!changed.Contains(place)) changed.Add(place);
        }
        return changed;
    }

    public SetCardDeployRes Answer(SetCardDeployReq r, Call call)
    {
        CheckDeck(call, r.DeployId);
        if (!IsGroup(r.CardSeqIDList)) throw new Refusal(Code.CARD_EQUIP_SLOT_ERROR);
        foreach (int card in r.CardSeqIDList)
            if (card != 0) Find(call, card, Code.CARD_EQUIP_NO_CARD);
        call.Player.Decks.RemoveAll(p => p.DeployId == r.DeployId);
        List<NetCardDeployInfo> deck = [.. r.CardSeqIDList.Select((card, i) => new NetCardDeployInfo { DeployId = r.DeployId, CardSlot = (sbyte)(i + 1), CardSeqID = card })];
        call.Player.Decks.AddRange(deck);
        return new() { Code = (int)Code.CARD_EQUIP_SUCCESS, CardDeployInfoList = deck };
    }

    public SetCardDeployNameRes Answer(SetCardDeployNameReq r, Call call)
    {
        CheckDeck(call, r.DeployId);
        if (r.SlotName.Length > LongestName) throw new Refusal(Code.CARD_EQUIP_SLOT_ERROR);
        call.Player.DeckNames.RemoveAll(n => n.DeployId == r.DeployId);
        call.Player.DeckNames.Add(new() { DeployId = r.DeployId, SlotName = r.SlotName });
        return new() { Code = (int)Code.CARD_EQUIP_SUCCESS, DeployId = r.DeployId, SlotName = r.SlotName };
    }

    private static void CheckDeck(Call call, int deck)
    {
        if (deck < 1 || deck > Decks(call)) throw new Refusal(Code.CARD_EQUIP_SLOT_ERROR);
    }

    private static int Decks(Call call) => Math.Min(call.Tables["CARD_DEPLOY_OPEN"] + call.Count(call.Tables["CARD_DEPLOY_ITEM"]), call.Tables["CARD_DEPLOY_MAX"]);

    public ExpandCardDeploySlotRes Answer(ExpandCardDeploySlotReq r, Call call)
    {
        if (r.Amount < 1 || Decks(call) + r.Amount > call.Tables["CARD_DEPLOY_MAX"]) throw new Refusal(Code.CARD_EXPAND_REACHLIMIT);
        List<NetItemInfo> items = call.PayCrystals(r.Amount * call.Tables["CARD_DEPLOY_COST"], Code.CARD_EXPAND_NOT_ENOUGH_JEWEL);
        return new() { Code = (int)Code.CARD_EXPAND_SUCCESS, ItemList = [.. items, call.Change(call.Tables["CARD_DEPLOY_ITEM"], r.Amount)] };
    }

    /// <summary>More room for cards, in steps of several places, up to the largest album.</summary>
    public ExpandCardStorageRes Answer(ExpandCardStorageReq r, Call call)
    {
        int slot = call.Tables["ITEMID_CARD_SLOT"], more = r.Amount * call.Tables["CARD_EXPANSION"];
        if (r.Amount < 1 || call.Tables["CARD_INITIAL_SLOT"] + call.Count(slot) + more > call.Tables["CARD_MAX_SLOT"]) throw new Refusal(Code.CARD_EXPAND_REACHLIMIT);
        List<NetItemInfo> items = call.PayCrystals(r.Amount * call.Tables["CARD_EXPANSION_COST"], Code.CARD_EXPAND_NOT_ENOUGH_JEWEL);
        return new() { Code = (int)Code.CARD_EXPAND_SUCCESS, ItemList = [.. items, call.Change(slot, more)] };
    }

    /// <summary>Takes the paint off cards and gives it back in pots; what doesn't fill one is rounded up. Stars stay.</summary>
    public CardResetRes Answer(CardResetReq r, Call call)
    {
        if (r.CardSeqIDList.Count == 0 || r.CardSeqIDList.Distinct().Count() != r.CardSeqIDList.Count) throw new Refusal(Code.CARD_RESET_DATA_ERROR);
        List<NetCardInfo> cards = [.. r.CardSeqIDList.Select(number => Find(call, number, Code.CARD_RESET_NOT_EXIST))];
        if (cards.Exists(card => Level(call, card) < 2)) throw new Refusal(Code.CARD_RESET_LEVEL_NOT_REACHED);
        int pot = call.Tables["ITEMID_CARD_TAKEOUT"], worth = Math.Max(1, (int)(call.Tables.Of<ITEM_TABLE>().GetValueOrDefault(pot)?.f_VALUE_X ?? 0));
        List<NetItemInfo> items = call.PayCrystals(cards.Count * call.Tables["CARD_RESET_COST"], Code.CARD_RESET_NOT_ENOUGH_JEWEL);
        NetRewardsEntity back = new();
        call.Give(back, RewardType.Item, pot, (int)Math.Min((cards.Sum(card => (long)card.Exp) + worth - 1) / worth, int.MaxValue));
        cards.ForEach(card => card.Exp = 0);
        return new() { Code = (int)Code.CARD_RESET_SUCCESS, CardInfoList = cards, ItemList = items, RewardEntities = back };
    }

    /// <summary>Takes cards into the Shelf. Cards that share a picture share their entries, but each enters for itself.</summary>
    public GalleryCardUnlockRes Answer(GalleryCardUnlockReq r, Call call)
    {
        var player = new KeptBelongings(call);
        NetGalleryExpInfo? exp = call.Player.GalleryExp.Find(e => e.GalleryType == (int)GalleryType.Card);
        if (exp is null) call.Player.GalleryExp.Add(exp = new() { GalleryType = (sbyte)GalleryType.Card });
        foreach (NetGalleryMainIdInfo wanted in r.UnlockGalleryList)
        {
            NetGalleryMainIdInfo? known = call.Player.CardGallery.Find(g => g.GalleryMainID == wanted.GalleryMainID);
            if (known is null) call.Player.CardGallery.Add(known = new() { GalleryMainID = wanted.GalleryMainID });
            foreach (int id in wanted.GalleryIDList)
            {
                if (player.GalleryRows.GetValueOrDefault(id) is not { n_TYPE: (int)GalleryType.Card } entry || player.CardRows.GetValueOrDefault(wanted.GalleryMainID)?.n_GALLERY_MODEL != entry.n_MAINID)
                    throw new Refusal(Code.GALLERY_UNLOCK_DATA_ERROR);
                if (known.GalleryIDList.Contains(id)) throw new Refusal(Code.GALLERY_UNLOCK_ALREADY_ACHIEVE);
                if (!Galleries.IsMet(player, entry, wanted.GalleryMainID)) throw new Refusal(Code.GALLERY_UNLOCK_CONDITION_NOT_FOUND);
                known.GalleryIDList.Add(id);
                exp.Exp += entry.n_EXP;
            }
        }
        return new() { Code = (int)Code.GALLERY_UNLOCK_SUCCESS, GalleryList = r.UnlockGalleryList, GalleryExpInfo = exp };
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
