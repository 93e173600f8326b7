/*
 * Tries the screens on which cards are listed, sold, looked at and put into sets. Cards come from
 * Give, which returns their sequence ids, and CardPicker is the list by which the sale and the
 * equipping let the player choose. The sorting is kept in EquipHelper.Instance, outside the
 * screens, so it passes from one screen to the next and a test has to set it before opening a
 * list. Open and Shown wait for a window and Gone for its end, and a new window should only be
 * opened after Gone.
 */
using Varno.Game.Weapons;
using Varno.Screens.Cards;

namespace Varno.Screens.Tests;

public class CardTests : ScreenFixture
{
    /// <summary>
    /// These are card ids from the table, while the tests mostly handle sequence ids, which name
    /// one copy each.
    /// </summary>
    private const int Soup = 2, Tea = 5, Umbrella = 6, Nose = 12;
    /// <summary>
    /// The colours are values for the filter of the list: Soup and Nose are found under Red, Tea
    /// and Umbrella under Blue. Basalt is no colour but the id of a hero.
    /// </summary>
    private const int Red = 1, Blue = 4, All = 255, Basalt = 3;

    /// <summary>
    /// Returns all cards the player has, not only the new ones, sorted by sequence id. For a player
    /// without cards that is the order in which they were given.
    /// </summary>
    private int[] Give(params int[] cards)
    {
        foreach (int card in cards) Give(RewardType.Card, card);
        return [.. Net.dicCard.Keys.Order()];
    }

    private static CardPicker Picker(VarnoUIBase screen) => screen.SceneObject.GetBelow<CardPicker>()!;
    /// <summary>
    /// Gives the sequence ids in the order in which the list shows them.
    /// </summary>
    private static int[] Shown(VarnoUIBase screen) => [.. Picker(screen).Shown.Select(card => card.CardSeqID)];

    [Fact]
    public void Cards_are_offered_for_sale_in_the_order_of_the_album_but_for_those_that_are_kept()
    {
        // Seven cards, of which the last three Soups are put out of reach below: one protected,
        // one a favourite, one worn. The first four remain for sale.
        int[] cards = Give(Umbrella, Soup, Nose, Tea, Soup, Soup, Soup);
        (int umbrella, int soup, int nose, int tea) = (cards[0], cards[1], cards[2], cards[3]);
        Ask(new ProtectedCardReq { CardSeqID = cards[4], SetStatus = 1 });
        Ask(new FavoriteCardReq { CardSeqID = cards[5], SetStatus = 1 });
        Ask(new EquipCardReq { CharacterID = Net.playerInfo.netPlayerInfo!.StandbyChara, CharacterCardSlot = 1, CardSeqID = cards[6] });
        EquipHelper gear = EquipHelper.Instance;
        foreach ((int colors, EquipHelper.CARD_SORT_KEY key, bool descend, int[] expected) in new (int, EquipHelper.CARD_SORT_KEY, bool, int[])[]
        {
            (All, EquipHelper.CARD_SORT_KEY.CARD_SORT_RARITY, true, [nose, umbrella, tea, soup]),
            (All, EquipHelper.CARD_SORT_KEY.CARD_SORT_RARITY, false, [soup, tea, umbrella, nose]),
            (All, EquipHelper.CARD_SORT_KEY.CARD_SORT_GET_TIME, true, [tea, nose, soup, umbrella]),
            (Red, EquipHelper.CARD_SORT_KEY.CARD_SORT_GET_TIME, false, [soup, nose]),
            (Blue, EquipHelper.CARD_SORT_KEY.CARD_SORT_STAR, true, [umbrella, tea]),
        })
        {
            (gear.nCardMainSortType, gear.nCardMainSortKey, gear.CardMainSortDescend) = (colors, (int)key, descend);
            // The list is opened anew for each case, after the sorting has been set. By time,
            // descending is the order of giving reversed. In the case by stars both cards have
            // none, so it shows how a tie is settled.
            CardSellUI list = Open<CardSellUI>("UI_CardSell", ui => ui.Setup());
            Assert.Equal(expected, Shown(list));
            list.OnClickCloseBtn();
            Gone(list);
        }

        // What is rare isn't gone with one press.
        (gear.nCardMainSortType, gear.CardMainSortDescend) = (All, true);
        CardSellUI shop = Open<CardSellUI>("UI_CardSell", ui => ui.Setup());
        // Both cards are Red, so the change to Blue takes both out of sight.
        Picker(shop).Choose([nose, soup]);
        (gear.nCardMainSortType, gear.CardMainSortDescend) = (Blue, false);
        Picker(shop).OnSortOrder();
        Assert.Empty(Picker(shop).Chosen);                          // nobody sells what is out of sight
        // Checked once with the Blue cards alone and once with all, because the ranks that can be
        // pressed depend on what is listed.
        AssertRanksFollow();
        gear.nCardMainSortType = All;
        Picker(shop).OnSortOrder();
        AssertRanksFollow();
        // What was chosen by its rank is so in any order, and the rank stays lit.
        Toggle rarest = Part<Toggle>(shop, "ranks", Data.CARD_TABLE_DICT[Nose].n_RARITY - 1);
        rarest.IsOn = true;
        Picker(shop).OnSortOrder();
        // Nose is the only listed card of its rank, so the toggle has chosen just this one, and
        // the choice has survived the new order.
        Assert.Equal((true, nose), (rarest.IsOn, Assert.Single(Picker(shop).Chosen).CardSeqID));
        rarest.IsOn = false;
        Assert.Empty(Picker(shop).Chosen);
        Picker(shop).OnSortOrder();
        Picker(shop).Choose([nose, soup]);
        shop.OnClickDismantleBtn();
        CardSellConfirmUI question = Shown<CardSellConfirmUI>("UI_CardSellConfirm");
        Assert.Equal([nose, soup], Shown(question));                // all that would go
        // The arrows begin on the cancel button, so a hasty Enter lands there.
        Assert.Equal((true, "CancelBtn"), (question.IsSerious, question.LedTo?.SceneObject.Name));
        Frames(60);
        // The key is held for two frames and then let go, as a real press would be.
        Keyboard.Feed("Enter", true);                               // whoever strikes on keeps them
        Frames(2);
        Keyboard.Feed("Enter", false);
        Gone(question);
        Assert.Equal(cards.Length, Net.dicCard.Count);
        // The same choice is still there after the refusal, so the question can be put again and
        // answered with yes.
        shop.OnClickDismantleBtn();
        Shown<CardSellConfirmUI>("UI_CardSellConfirm").OnClickConfirmBtn();
        Gone(shop);
        Assert.Equal(cards.Except([nose, soup]), Net.dicCard.Keys.Order());

        // A rank can be chosen while one of its cards is in sight.
        void AssertRanksFollow() => Assert.Equal(Picker(shop).Shown.Select(card => Data.CARD_TABLE_DICT[card.CardID].n_RARITY - 1).Distinct().Order(),
            Enumerable.Range(0, 6).Where(rank => Part<Toggle>(shop, "ranks", rank).Interactable));
    }

    [Fact]
    public void Nobody_sells_a_part_of_a_set_or_what_he_has_upgraded_unasked()
    {
        int[] cards = Give(Soup, Tea, Soup);
        // The list has one entry for each place of the set; 0 leaves a place empty.
        Ask(new SetCardDeployReq { DeployId = 1, CardSeqIDList = [cards[0], 0, 0] });
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, 1000);         // a card doesn't outgrow its owner
        Give(RewardType.Item, VarnoConst.ITEMID_CARD_TAKEOUT, 2);
        Ask(new CardEnhanceByItemReq { CardSeqID = cards[2], ItemConsumptionList = [new() { ItemID = VarnoConst.ITEMID_CARD_TAKEOUT, Amount = 2 }] });
        CardSellUI shop = Open<CardSellUI>("UI_CardSell", ui => ui.Setup());
        // All three are chosen, but the question names only the two that would be missed. Closing
        // it keeps the third as well.
        Picker(shop).Choose(cards);
        shop.OnClickDismantleBtn();
        CardSellConfirmUI question = Shown<CardSellConfirmUI>("UI_CardSellConfirm");
        Assert.Equal([cards[0], cards[2]], Shown(question));        // what the set would lack, and what was upgraded
        question.OnClickCloseBtn();
        Gone(question);
        Assert.Equal(cards, Net.dicCard.Keys.Order());
        // Tea is in no set and hasn't been upgraded, so the sale goes through without a question.
        Picker(shop).Choose([cards[1]]);
        shop.OnClickDismantleBtn();
        Gone(shop);
        Assert.Equal([cards[0], cards[2]], Net.dicCard.Keys.Order());
    }

    [Fact]
    public void The_album_stays_where_the_player_left_it_and_says_so_when_it_is_full()
    {
        // Puts 101 cards straight into the client's records, without asking the server for them.
        for (int id = 1001; id <= 1101; id++) Net.dicCard[id] = new() { netCardInfo = new() { CardSeqID = id, CardID = Soup } };
        CardMainUI album = Open<CardMainUI>("UI_CardMain", ui => ui.Setup());
        LoopScroll list = Part<LoopScroll>(album, "scrollRect");
        list.Refill(42);
        Frames(5);
        int first = list.ItemStart;
        // The list may begin somewhat before the card asked for, so the start it really takes is
        // noted and compared from here on.
        Assert.InRange(first, 21, 42);
        foreach (Action look in new Action[] { album.OnClickBuyCardStorageSlot, album.OnCardDeploy, album.OnClickSellBtn, album.OnCardReset })
        {
            look();
            // Waits until another page than the album is on top and no longer locked, because a
            // locked page isn't ready to be closed.
            Until(() => UIManager.Instance.LastUI is { IsLock: false } next && next != album);
            VarnoUIBase page = UIManager.Instance.LastUI!;
            page.OnClickCloseBtn();
            Gone(page);
            Frames(5);
            Assert.Equal(first, list.ItemStart);
        }

        Assert.True(CardAlbum.IsOverfull());
        // The message has to come without a further click on the album.
        Shown<CardMsgUI>("UI_CardMsg");
        Assert.Equal(SystemSE.ERROR, AudioManager.Instance.LastSystemSE.Cue);
    }

    [Fact]
    public void The_album_takes_over_the_order_that_was_chosen_in_the_sale()
    {
        Give(Soup, Tea, Nose);
        CardMainUI album = Open<CardMainUI>("UI_CardMain", ui => ui.Setup());
        // Three different cards, so that the reversed order can't be mistaken for the old one.
        string[] before = Names();
        album.OnClickSellBtn();
        CardSellUI sale = Shown<CardSellUI>("UI_CardSell");
        Picker(sale).OnSortOrder();
        sale.OnClickCloseBtn();
        Gone(sale);
        // The album was open all the while: it has to follow the new order without being opened
        // again.
        Assert.Equal(before.Reverse(), Names());

        // Joins all texts of a cell into one string and goes by the place among the siblings,
        // which is the order on the screen.
        string[] Names() => [.. album.SceneObject.GetAllBelow<CollectionCell>().OrderBy(cell => cell.Transform.SiblingIndex).Select(cell => string.Concat(cell.SceneObject.GetAllBelow<Text>().Select(text => text.Value)))];
    }

    [Fact]
    public void The_ways_from_a_card_to_the_Shelf_and_to_where_it_comes_from_stay_when_he_comes_back_from_there()
    {
        CardInfoUI page = Open<CardInfoUI>("UI_CardInfo", ui => ui.Setup(Give(Soup)[0]));
        // What the Shelf asks for already is entered first.
        Transform ready = Part<Transform>(page, "m_bookFrame");
        // The first press only enters the card and puts the frame out. Only the next one, in the
        // loop, opens the window.
        Part<Button>(page, "BookBtn").Clicked.Invoke();
        Until(() => !ready.SceneObject.IsOn);
        foreach ((string way, string window) in new[] { ("BookBtn", "UI_IllustrationTarget"), ("waysBtn", "UI_ItemHowToGet") })
        {
            Button button = Part<Button>(page, way);
            button.Clicked.Invoke();
            VarnoUIBase opened = Shown<VarnoUIBase>(window);
            // Changes the player's goods and announces it while the window lies over the page, so
            // the page is refreshed underneath. The button has to be there afterwards all the
            // same.
            Give(RewardType.Item, VarnoConst.ITEMID_MONEY);
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_PLAYER_BOX);
            opened.OnClickCloseBtn();
            Gone(opened);
            Assert.True(button.SceneObject.IsOn);
        }
    }

    [Fact]
    public void A_card_that_nobody_has_is_only_told_of()
    {
        // The page is opened by the card's id, as there is no copy with a sequence id.
        CardInfoUI page = Open<CardInfoUI>("UI_CardInfo", ui => ui.SetupRow(Nose));
        Assert.Equal((Nose, false, false), (page.Record.CardID, Part<Transform>(page, "SetLockBtn").SceneObject.IsOn, Part<Transform>(page, "BookBtn").SceneObject.IsOn));
        // Toggles that are off are looked at too, and a tab also counts as hidden if something
        // above it is off.
        Assert.All(page.SceneObject.GetAllBelow<Toggle>(includeOff: true), tab => Assert.False(tab.SceneObject.IsOnInHierarchy));
        page.OnClickCloseBtn();
        Gone(page);
    }

    [Fact]
    public void A_card_lies_in_one_place_of_a_set_and_nothing_is_kept_unasked()
    {
        int card = Give(Soup)[0];
        CardDeployMain sets = Open<CardDeployMain>("UI_CardDeployMain", ui => ui.Setup(1));
        void Put(int place)
        {
            // The first place is already chosen when the editor opens, so only the others need a
            // click.
            if (place > 0) sets.SceneObject.GetAllBelow<CardPlace>()[place].OnClick();
            sets.OnOpenCardEquip();
            CardEquipUI choice = Shown<CardEquipUI>("UI_CardEquip");
            Picker(choice).Choose([card]);
            choice.OnEquipBtn();
            Gone(choice);
        }
        Put(0);
        // The same card goes into the first place and then into the third, which has to empty the
        // first.
        Put(2);
        // So far the set has only been changed on the screen.
        Assert.False(Net.dicCardDeployInfo.ContainsKey(1));
        // The callback is what would happen on going home. It fails the test if it runs before the
        // question has been answered.
        static void GoHome() => UIManager.Instance.AskBeforeHome(() => Assert.Fail("It went home unasked."));
        void GoHomeFromCard()
        {
            sets.OnOpenCardInfoUI();
            Shown<CardInfoUI>("UI_CardInfo");
            GoHome();
        }
        // Closing, going home, and going home from a card's page on top: each has to raise the
        // question, and closing the question has to leave the editor open.
        foreach (Action leave in new Action[] { sets.OnClickCloseBtn, GoHome, GoHomeFromCard })
        {
            leave();
            Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false });
            CommonUI question = (CommonUI)UIManager.Instance.LastUI!;
            question.OnClickCloseBtn();
            Gone(question);
            Assert.True(EngineObject.Exists(sets));
        }
        // The last of the three ways has left the card's page open, and it has to go before the
        // editor can be used again.
        CardInfoUI looked = Shown<CardInfoUI>("UI_CardInfo");
        looked.OnClickCloseBtn();
        Gone(looked);
        sets.OnDeploySave();
        Until(() => Net.dicCardDeployInfo.ContainsKey(1));
        // The card is in the third place only, so the second Put has moved it and not doubled it.
        Assert.Equal([0, 0, card], Net.dicCardDeployInfo[1].Values.OrderBy(place => place.CardSlot).Select(place => place.CardSeqID));

        // A card that went into another on its own page leaves its place empty, and the deck can be changed as before.
        Give(Soup, Tea);
        // The newest card has the highest sequence id, so this is the Tea.
        int other = Net.dicCard.Keys.Max();
        sets.OnOpenCardInfoUI();
        CardInfoUI page = Shown<CardInfoUI>("UI_CardInfo");
        // The fusion uses up the card of the set while its own page is still open.
        Ask(new CardFusionReq { CardSeqID = other, MaterialCardSeqID = [card] });
        page.OnClickCloseBtn();
        Gone(page);
        sets.OnOpenCardEquip();
        CardEquipUI more = Shown<CardEquipUI>("UI_CardEquip");
        Picker(more).Choose([other]);
        more.OnEquipBtn();
        Gone(more);
        sets.OnDeploySave();
        // Waits for the new card and not for the set as such, because set 1 has existed since the
        // first saving.
        Until(() => Net.dicCardDeployInfo[1].Values.Any(place => place.CardSeqID == other));
        Assert.DoesNotContain(card, Net.dicCardDeployInfo[1].Values.Select(place => place.CardSeqID));
        // Everything has been saved, so the editor closes without a question.
        sets.OnClickCloseBtn();
        Gone(sets);
    }

    [Fact]
    public void A_set_with_nothing_for_a_heros_open_places_is_filled_before_it_takes_his_card_away()
    {
        int card = Give(Soup)[0];
        // Both sets hold the same card, the first in its first place and the second in its third.
        Ask(new SetCardDeployReq { DeployId = 1, CardSeqIDList = [card, 0, 0] });
        Ask(new SetCardDeployReq { DeployId = 2, CardSeqIDList = [0, 0, card] });
        CardDeployChoiceUI choice = Open<CardDeployChoiceUI>("UI_CardDeployChoice", ui => ui.Setup(Net.playerInfo.netPlayerInfo!.StandbyChara));
        CardDeployCell[] sets = choice.SceneObject.GetAllBelow<CardDeployCell>();
        // The second set has its card only in the third place, which isn't open to the hero. So
        // the editor comes up instead of the set being put on.
        sets[1].OnClick();
        CardDeployMain editor = Shown<CardDeployMain>("UI_CardDeployMain");
        Assert.Same(editor.SceneObject.GetAllBelow<CardDeployCell>()[1], editor.LedTo?.SceneObject.GetAbove<CardDeployCell>());    // arrows begin at the chosen one
        editor.OnClickCloseBtn();
        Gone(editor);
        // Whoever carries a card of it now goes without, and is named.
        Give(RewardType.Character, Basalt);
        Ask(new EquipCardReq { CharacterID = Basalt, CharacterCardSlot = 1, CardSeqID = card });
        // The first set does fit, but its card is now worn by Basalt, so a question with his name
        // has to come first.
        sets[0].OnClick();
        Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false });
        Assert.Contains(UIManager.Instance.LastUI!.SceneObject.GetAllBelow<Text>(), text => text.Value.Contains(Tables.GetHeroName(Basalt)));
    }

    [Fact]
    public void The_last_set_is_brought_into_sight_and_arrows_begin_on_it()
    {
        // Opens the editor on the last set, which lies furthest down the list.
        CardDeployMain editor = Open<CardDeployMain>("UI_CardDeployMain", ui => ui.Setup(VarnoConst.CARD_DEPLOY_MAX));
        // The list needs some frames to bring the set into sight before its place can be asked
        // for.
        Frames(60);
        Assert.NotNull(editor.LedTo);
        Assert.NotNull(UiInput.PlaceOf(editor.LedTo));
    }
}
