using Varno.Game.Weapons;

namespace Varno.Game.Tests;

/// <summary>What the player does with cards beyond selling and painting over them, between client and server.</summary>
public sealed class CardTests : ServedGame
{
    private const int Dab = 100021, Frame = 100031, Soup = 2, Nose = 12;

    private static int Crystals => Player.GetTotalJewel();

    /// <summary>A player of level 10 with some cards, whose numbers it returns.</summary>
    private int[] Begin(params int[] cards)
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[9].n_TOTAL_RANKEXP);
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 2000);
        foreach (int card in cards) Give(RewardType.Card, card);
        return [.. Net.dicCard.Keys.Order()];
    }

    private static NetCardInfo Card(int number) => Net.dicCard[number].netCardInfo!;

    [Fact]
    public void Frames_bring_stars_and_washing_brings_the_paint_back()
    {
        int[] cards = Begin(Soup, Nose);
        Give(RewardType.Item, Dab, 9);
        Give(RewardType.Item, Frame, 9);
        CardEnhanceByItemReq Use(int card, int item, int amount) => new() { CardSeqID = card, ItemConsumptionList = [new() { ItemID = item, Amount = amount }] };

        // Neither a frame that is too plain nor one too many is lost.
        AssertRefused(Use(cards[1], Frame, 1));
        AssertRefused(Use(cards[0], Frame, 6));
        Ask(Use(cards[0], Frame, 5));
        AssertRefused(Use(cards[0], Frame, 1));
        Assert.Equal((5, 4), (Card(cards[0]).Star, Player.GetItemValue(Frame)));

        AssertRefused(new CardResetReq { CardSeqIDList = [cards[0]] });
        Ask(Use(cards[0], Dab, 9));
        int crystals = Crystals;
        AssertRefused(new CardResetReq { CardSeqIDList = [cards[0], cards[0]] });
        CardResetRes washed = Ask(new CardResetReq { CardSeqIDList = [cards[0]] });
        Assert.Equal((0, 5, 9, crystals - VarnoConst.CARD_RESET_COST), (Card(cards[0]).Exp, Card(cards[0]).Star, Player.GetItemValue(Dab), Crystals));
        Assert.Equal((Dab, 9), (washed.RewardEntities!.RewardList[0].RewardID, washed.RewardEntities.RewardList[0].Amount));
    }

    [Fact]
    public void A_set_is_kept_and_carried_as_far_as_the_stars_of_a_hero_allow()
    {
        int[] cards = Begin(Soup, Soup, Nose);
        int hero = Me.StandbyChara;
        int[] Carried(int who) => [.. Enumerable.Range(1, 3).Select(place => Net.dicCharacterCardSlotInfo[who].GetValueOrDefault((sbyte)place)?.CardSeqID ?? 0)];

        AssertRefused(new SetCardDeployReq { DeployId = 1, CardSeqIDList = [cards[0], cards[0], 0] });
        AssertRefused(new SetCardDeployReq { DeployId = 1, CardSeqIDList = [cards[0], 999, 0] });
        AssertRefused(new SetCardDeployReq { DeployId = VarnoConst.CARD_DEPLOY_OPEN + 1, CardSeqIDList = [cards[0], 0, 0] });
        int crystals = Crystals;
        Ask(new ExpandCardDeploySlotReq { Amount = 1 });
        Ask(new SetCardDeployReq { DeployId = VarnoConst.CARD_DEPLOY_OPEN + 1, CardSeqIDList = [.. cards] });
        Ask(new SetCardDeployNameReq { DeployId = 1, SlotName = "Soup" });
        Assert.Equal((crystals - VarnoConst.CARD_DEPLOY_COST, "Soup"), (Crystals, Net.dicCardDeployNameInfo[1]));
        Assert.Equal(cards, Net.dicCardDeployInfo[VarnoConst.CARD_DEPLOY_OPEN + 1].Values.OrderBy(place => place.CardSlot).Select(place => place.CardSeqID));

        // A hero without stars has one place; the next one takes the card from him.
        AssertRefused(new EquipCardReq { CharacterID = hero, CharacterCardSlot = 2, CardSeqID = cards[0] });
        Ask(new EquipCardDeployReq { CharacterID = hero, CardSeqIDList = [.. cards] });
        Assert.Equal([cards[0], 0, 0], Carried(hero));
        const int Celadon = 2;
        Give(RewardType.Character, Celadon);
        Ask(new EquipCardReq { CharacterID = Celadon, CharacterCardSlot = 1, CardSeqID = cards[0] });
        Assert.Equal((0, cards[0]), (Carried(hero)[0], Carried(Celadon)[0]));
        Ask(new EquipCardDeployReq { CharacterID = Celadon, CardSeqIDList = [0, 0, 0] });
        Assert.Equal([0, 0, 0], Carried(Celadon));
    }

    [Fact]
    public void The_album_grows_to_its_last_page_and_says_when_it_is_too_full()
    {
        Begin();
        Give(RewardType.Card, Soup, VarnoConst.CARD_INITIAL_SLOT);
        Assert.False(CardAlbum.IsOverfull());
        Give(RewardType.Card, Soup);
        Assert.True(CardAlbum.IsOverfull());

        int crystals = Crystals, steps = (VarnoConst.CARD_MAX_SLOT - VarnoConst.CARD_INITIAL_SLOT) / VarnoConst.CARD_EXPANSION;
        Ask(new ExpandCardStorageReq { Amount = 2 });
        Assert.Equal((VarnoConst.CARD_INITIAL_SLOT + 2 * VarnoConst.CARD_EXPANSION, crystals - 2 * VarnoConst.CARD_EXPANSION_COST), (CardAlbum.Limit, Crystals));
        Assert.False(CardAlbum.IsOverfull());
        AssertRefused(new ExpandCardStorageReq { Amount = (sbyte)(steps - 1) });
        AssertRefused(new ExpandCardStorageReq { Amount = -1 });
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 10000);
        Ask(new ExpandCardStorageReq { Amount = (sbyte)(steps - 2) });
        Assert.Equal(VarnoConst.CARD_MAX_SLOT, CardAlbum.Limit);
        AssertRefused(new ExpandCardStorageReq { Amount = 1 });
    }

    [Fact]
    public void A_card_enters_the_shelf_once_for_what_it_has_reached()
    {
        Begin(Soup);
        int[] entries = [.. Data.GALLERY_TABLE_DICT.Values.Where(row => row.n_TYPE == (int)GalleryType.Card && row.n_MAINID == Soup).Select(row => row.n_ID)];
        GalleryCardUnlockReq Enter(int card, int entry) => new() { UnlockGalleryList = [new() { GalleryMainID = card, GalleryIDList = [entry] }] };
        AssertRefused(Enter(Soup, entries[1]));
        AssertRefused(Enter(Nose, entries[0]));
        Ask(Enter(Soup, entries[0]));
        AssertRefused(Enter(Soup, entries[0]));
        Assert.Equal([entries[0]], Net.galleryInfo.GalleryCardList.Single().GalleryIDList);
        Assert.Equal(Data.GALLERY_TABLE_DICT[entries[0]].n_EXP, Net.galleryInfo.GalleryExpList.Single(exp => exp.GalleryType == (int)GalleryType.Card).Exp);
    }
}
