/*
 * Feeds pointer and key input frame by frame into open screens, to prove that a second press meant
 * for what was there before neither pays nor leads on, while presses that the player does mean are
 * still heard. A typical test prepares the account, opens a screen, measures a button with Middle,
 * and runs a loop that feeds input and advances a frame. Results are read from the network data
 * and from UIManager.Instance.LastUI. The frame numbers are exact timings: shifting one can turn a
 * test into a different case.
 */
using Varno.Game.Gallery;
using Varno.Game.Heroes;
using Varno.Game.Missions;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Game.Weapons;
using Varno.Screens.Friends;
using Varno.Screens.Gallery;
using Varno.Screens.Heroes;
using Varno.Screens.Home;
using Varno.Screens.Missions;
using Varno.Screens.Rooms;
using Varno.Screens.Shop;
using Varno.Screens.Sparring;
using Varno.Screens.Stages;
using Varno.Screens.Weapons;

namespace Varno.Screens.Tests;

/// <summary>The second half of a double click does nothing that nobody asked for, whatever has come to its place by then.</summary>
public class DoubleClickTests : ScreenFixture
{
    /// <summary>
    /// Goods is a row of the shop table and Basalt one of the character table; the others are item
    /// ids that are given as rewards. The tests rely on the tables having them.
    /// </summary>
    private const int Coppers = 1, Practice = 7, Goods = 10104, Basalt = 3, Cloth = 100003;

    /// <summary>
    /// Without a record yet the count is 0. The tests compare with the number before their clicks
    /// and not with a fixed one.
    /// </summary>
    private static int Bought() => Net.dicShop.GetValueOrDefault(Goods)?.netShopRecord?.Count ?? 0;

    /// <summary>
    /// Goes from the centre in the control's own space through world space to the screen, where
    /// pointers are fed. The point holds for the moment of the call, so a page that still slides in
    /// has to come to rest first.
    /// </summary>
    private static Vector2 Middle(Selectable control)
    {
        RectTransform rect = control.SceneObject.Rect!;
        return UiSpace.ToScreen(rect.ToWorld(new(rect.Rect.Center, 0)));
    }

    /// <summary>
    /// Presses for three frames at 0 and for three more at apart: with 14 the pointer is down in
    /// frames 0 to 2 and 14 to 16, and up in the eleven between. The point is measured once, after
    /// 30 frames of rest, so the second press hits whatever lies there by then. With apart at 3 or
    /// less both presses would run into one. The rest of the 120 frames lets the outcome settle.
    /// </summary>
    private static void ClickTwice(VarnoUIBase screen, string button, int apart, Action<int>? each = null)
    {
        Frames(30);
        Vector2 at = Middle(Part<Button>(screen, button));
        for (int frame = 0; frame < 120; frame++)
        {
            each?.Invoke(frame);
            Pointers.Feed(0, at, frame < 3 || frame >= apart && frame < apart + 3);
            Frames();
        }
    }

    /// <summary>
    /// A press of three frames begins every apart frames, starting at once: 20 over 120 frames
    /// gives six, the last at 100. Unlike ClickTwice it doesn't wait first, so the caller has to.
    /// </summary>
    private static void ClickOnAndOn(Vector2 at, int apart, int frames, Action<int>? each = null)
    {
        for (int frame = 0; frame < frames; frame++)
        {
            each?.Invoke(frame);
            Pointers.Feed(0, at, frame % apart < 3);
            Frames();
        }
    }

    [Fact]
    public void Whoever_clicks_twice_buys_once_however_long_something_loads()
    {
        Give(RewardType.Item, Coppers, 100_000);
        // The frame in which loading ends: 0 means that nothing loads, 4 and 7 end it between the
        // two presses, and 20 outlasts both, as the second is over after frame 16. One purchase is
        // due in each case.
        foreach (int loading in new[] { 0, 4, 7, 20 })
        {
            int before = Bought();
            ShopBuyUI window = Open<ShopBuyUI>("UI_ShopBuy", ui => ui.Setup(Data.SHOP_TABLE_DICT[Goods]));
            ClickTwice(window, "buyBtn", 14, frame =>
            {
                if (frame == 0 || frame == loading) UIManager.Instance.UpdateLoadingBlock(frame < loading);
            });
            Assert.Equal(before + 1, Bought());
            foreach (VarnoUIBase open in new[] { UIManager.Instance.LastUI!, window })
            {
                open.OnClickCloseBtn();
                Gone(open);
                Frames(20);
            }
        }
    }

    /// <summary>The player can pay for it, and has seen the window before.</summary>
    private Vector2 WhereOneBuys()
    {
        // Opens the window just to measure its button, then closes it again. The 40 frames
        // afterwards keep this visit apart from the clicks that follow.
        Give(RewardType.Item, Coppers, 100_000);
        ShopBuyUI seen = Open<ShopBuyUI>("UI_ShopBuy", ui => ui.Setup(Data.SHOP_TABLE_DICT[Goods]));
        Frames(30);
        Vector2 at = Middle(Part<Button>(seen, "buyBtn"));
        UIManager.Instance.CloseAllUI();
        Frames(40);
        return at;
    }

    /// <summary>The golden button comes up where the pointer still is.</summary>
    [Fact]
    public void Whoever_clicks_on_and_on_buys_nothing_before_he_has_seen_the_price()
    {
        Vector2 at = WhereOneBuys();
        int before = Bought();
        ClickOnAndOn(at, 20, 120, frame =>
        {
            // Opens after the first press is over. The presses from frame 20 on land on the button
            // with a pointer that hasn't moved, and none of them may buy.
            if (frame == 4) UI.Open(new ScreenId<ShopBuyUI>("UI_ShopBuy"), ui => ui.Setup(Data.SHOP_TABLE_DICT[Goods]));
        });
        Assert.Equal(before, Bought());
        Frames(40);
        ClickTwice(Shown<ShopBuyUI>("UI_ShopBuy"), "buyBtn", 14);
        Assert.Equal(before + 1, Bought());
    }

    /// <summary>"Buy" lies below what it has brought, where the pointer still is.</summary>
    [Fact]
    public void Whoever_clicks_away_what_he_has_bought_buys_it_once()
    {
        Vector2 at = WhereOneBuys();
        int before = Bought();
        Open<ShopBuyUI>("UI_ShopBuy", ui => ui.Setup(Data.SHOP_TABLE_DICT[Goods]));
        Frames(30);
        ClickOnAndOn(at, 20, 200);
        // Ten presses fall on one spot. The first buys and later ones close what it brought, but
        // the count goes up by one, and the shop must be on top at the end.
        Assert.Equal((before + 1, true), (Bought(), UIManager.Instance.LastUI is ShopBuyUI));
    }

    /// <summary>He knows the window by heart, clicks there before it answers, and on and on because it doesn't. It may come close by.</summary>
    [Theory]
    [InlineData(270)]
    [InlineData(40)]
    public void Whoever_goes_to_the_price_only_as_it_comes_is_heard(float way)
    {
        Vector2 at = WhereOneBuys(), goods = at + new Vector2(0, way * UiSpace.PixelsPerPoint);
        int before = Bought();
        for (int frame = 0; frame < 120 && Bought() == before; frame++)
        {
            if (frame == 4) UI.Open(new ScreenId<ShopBuyUI>("UI_ShopBuy"), ui => ui.Setup(Data.SHOP_TABLE_DICT[Goods]));
            // The pointer moves to the button at frame 8, four frames after the window was asked
            // for, and presses there from frame 12 on. Having moved is what sets this apart from
            // clicking on and on in one place. The loop ends with the first purchase, and 120
            // frames without one fail.
            Pointers.Feed(0, frame < 8 ? goods : at, frame % 12 < 3);
            Frames();
        }
        Assert.Equal(before + 1, Bought());
    }

    /// <summary>The button that has swept lies below what that brought, where the pointer still is.</summary>
    [Fact]
    public void Whoever_closes_with_a_double_click_what_a_sweep_has_brought_keeps_his_energy()
    {
        const int First = 111;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[19].n_TOTAL_RANKEXP);
        Clear(First);
        ChallengePopupUI stage = Open<ChallengePopupUI>("UI_ChallengePopup", ui => ui.Setup(Data.STAGE_TABLE_DICT[First]));
        int cleared = Net.dicStage[First].netStageInfo!.ClearCount;
        stage.OnClickSweep(1);
        Shown<VarnoUIBase>(RewardScreens.Rewards.Layout);
        Frames(120);
        // The button is measured although the rewards cover it. The first press closes them; the
        // second comes 22 frames later to the bare button and must not sweep again, so ClearCount
        // grows by the one sweep called above.
        ClickTwice(stage, "SweepBtn", 22);
        Assert.Same(stage, UIManager.Instance.LastUI);
        Assert.Equal(cleared + 1, Net.dicStage[First].netStageInfo!.ClearCount);
    }

    /// <summary>One thing after the other comes above a page that pays with energy. He needn't rest in between, and presses nothing there afterwards.</summary>
    [Fact]
    public void Whoever_taps_on_through_all_that_he_gets_comes_back_to_where_he_was()
    {
        GoCheckUI ready = Open<GoCheckUI>(StageScreens.GoCheck.Layout, ui => ui.Setup(Data.STAGE_TABLE_DICT[111], StageMode.Normal));
        Frames(60);
        Vector2 at = Middle(Part<Button>(ready, "GoBtn"));
        int given = 0;
        Give();
        ClickOnAndOn(at, 20, 400);
        Assert.Equal((3, (VarnoUIBase)ready), (given, UIManager.Instance.LastUI));

        // Opens a reward and, once it is closed, calls itself after 0.1 s until three have been
        // closed. The delay leaves the page uncovered for a moment, in which a press could reach
        // its button. This local Give hides the one that hands out rewards.
        void Give() => UI.Open(RewardScreens.Rewards, popup => popup.Setup([new() { RewardType = (int)RewardType.Item, RewardID = Coppers, Amount = 1 }], 0), closed: () =>
        {
            if (++given < 3) Tweens.Call(ready, 0.1f, Give);
        });
    }

    /// <summary>Also where the next page pays with energy: he has looked at his hero before he sets out, and thinks better of it.</summary>
    [Fact]
    public void Whoever_goes_back_twice_is_heard_twice()
    {
        GoCheckUI ready = Open<GoCheckUI>(StageScreens.GoCheck.Layout, ui => ui.Setup(Data.STAGE_TABLE_DICT[111], StageMode.Normal));
        Frames(60);
        // Both presses must count here: the first closes the hero, and the second, 24 frames
        // later, closes the page below.
        ClickTwice(Open<CharacterInfoUI>("UI_CharacterInfo_Main", ui => ui.Setup(Me.StandbyChara, HeroPage.Cards)), "BackBtn", 24);
        Gone(ready);
    }

    [Theory]
    [InlineData(14)]
    [InlineData(28)]
    public void What_was_improved_once_is_paid_once(int apart)
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        foreach (int item in new[] { Coppers, VarnoConst.ITEMID_SKILL_POINT, Practice, Data.CHARACTER_TABLE_DICT[Basalt].n_UNLOCK_ID, Cloth }) Give(RewardType.Item, item, 5000);
        int leader = Me.StandbyChara, weapon = Me.MainWeaponID;

        // Whoever has just joined stands among those who are there, and doesn't lead yet.
        CharacterInfoUI hero = Open<CharacterInfoUI>("UI_CharacterInfo_Main", ui => ui.Setup(Basalt, HeroPage.About));
        ClickTwice(hero, "btnUnlock", apart);
        Assert.Equal((true, leader), (Net.dicCharacter.ContainsKey(Basalt), Me.StandbyChara));
        // The heroes owned must fill the front of the list without a gap, the new one among them.
        Assert.All(hero.Neighbours.Take(Net.dicCharacter.Count), id => Assert.True(Net.dicCharacter.ContainsKey(id)));

        CharacterInfoSkillQUp levels = Open<CharacterInfoSkillQUp>("UI_CharacterInfo_SkillQUp", ui => ui.Setup(Net.dicCharacter[leader].netSkillDic[CharacterSkillSlot.ActiveSkill1]));
        // Three steps from level 1 make 4; if the second press paid as well, the level would end
        // higher.
        Part<Slider>(levels, "slider").Value = 3;
        ClickTwice(levels, "GoQuickSkillUp", apart);
        Assert.Equal(4, Net.dicCharacter[leader].netSkillDic[CharacterSkillSlot.ActiveSkill1].Level);

        WeaponInfoUI page = Practise(weapon);
        ClickTwice(page, "goBtn", apart);
        Assert.Equal(2, Net.dicWeapon[weapon].netExpertInfos!.Sum(kind => kind.ExpertLevel));
    }

    /// <summary>Two steps are chosen, and can be paid.</summary>
    private WeaponInfoUI Practise(int weapon)
    {
        // Experience comes first, then the transfer, and both are asked for before the page opens,
        // so that it is set up with what can be paid. The slider belongs to the page and is
        // therefore set last; its 2 is the sum of levels that one payment brings.
        Ask(new WeaponAddExpReq { WeaponID = weapon, ItemConsumptionList = [new() { ItemID = Cloth, Amount = 20 }] });
        Ask(new WeaponExpertTransferReq { WeaponID = weapon, TransferAmount = 2000 });
        WeaponInfoUI page = Open<WeaponInfoUI>("UI_WEAPONINFO", ui => ui.Setup(weapon, WeaponPage.Expert));
        page.SceneObject.GetBelow<WeaponExpertPage>()!.SceneObject.GetBelow<Slider>()!.Value = 2;
        return page;
    }

    /// <summary>Arrows have led to the first thing, and Enter places it. Its second stroke presses nothing else, unless an arrow has led on.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void Enter_is_heard_again_at_once_where_an_arrow_has_led(bool leadsOn, int placed)
    {
        foreach (int hero in new[] { 2, Basalt, 4 }) Give(RewardType.Character, hero);
        IllustrationUI shelf = Open<IllustrationUI>("UI_Illustration", ui => ui.Setup(GalleryType.Character));
        Frames(30);
        int Waiting() => GalleryHelper.Instance.GalleryCellInfos[0].Values.Count(info => info.m_isCanUnlock);
        int all = Waiting();
        Button first = shelf.SceneObject.GetAllBelow<GalleryCell>().First().SceneObject.GetBelow<Button>()!;
        // Puts the focus and the pointer on the first cell, as arrows would have done, so that
        // Enter has something to press.
        shelf.LedTo = first;
        Pointers.Lead(Middle(first));
        Frames(10);
        for (int frame = 0; frame < 60; frame++)
        {
            // Enter is down in frames 0 to 2 and 22 to 24, and the arrow falls between them at 12.
            // Without the arrow the second stroke is dropped and one cell is placed; with it both
            // strokes count.
            Keyboard.Feed("Enter", frame is < 3 or >= 22 and < 25);
            Keyboard.Feed("Right", leadsOn && frame is >= 12 and < 15);
            Frames();
        }
        Assert.Equal(all - placed, Waiting());
        Assert.Same(shelf, UIManager.Instance.LastUI);
    }

    /// <summary>Nothing has changed under his finger: only what comes as fast as the second half of a double stroke or click is none.</summary>
    [Theory]
    [InlineData(18, 5, false)]
    [InlineData(12, 3, false)]
    [InlineData(18, 5, true)]
    [InlineData(12, 3, true)]
    public void Whoever_presses_upgrade_again_and_again_gets_a_level_each_time(int apart, int level, bool clicks)
    {
        const int Strokes = 4;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        foreach (int item in new[] { Coppers, VarnoConst.ITEMID_SKILL_POINT }) Give(RewardType.Item, item, 50_000);
        CharacterInfoUI hero = Open<CharacterInfoUI>("UI_CharacterInfo_Main", ui => ui.Setup(Me.StandbyChara, HeroPage.Skills));
        Frames(60);
        Button upgrade = Part<Button>(hero, "UpgradeUnlockButton");
        if (!clicks)
        {
            hero.LedTo = upgrade;
            Pointers.Lead(Middle(upgrade));
        }
        Frames(10);
        // The skill starts at level 1. Strokes 18 frames apart all count, 1 + 4 = 5; at 12 apart
        // two of the four are dropped, which leaves 3. The 30 frames at the end give the last
        // stroke time to take effect.
        for (int frame = 0; frame < Strokes * apart + 30; frame++)
        {
            bool isDown = frame < Strokes * apart && frame % apart < 3;
            if (clicks) Pointers.Feed(0, Middle(upgrade), isDown);
            else Keyboard.Feed("Enter", isDown);
            Frames();
        }
        Assert.Equal(level, Net.dicCharacter[Me.StandbyChara].netSkillDic[CharacterSkillSlot.ActiveSkill1].Level);
    }

    [Fact]
    public void Whoever_goes_back_right_after_what_he_has_paid_with_Enter_is_heard()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        foreach (int item in new[] { Coppers, VarnoConst.ITEMID_SKILL_POINT }) Give(RewardType.Item, item, 5000);
        CharacterInfoUI hero = Open<CharacterInfoUI>("UI_CharacterInfo_Main", ui => ui.Setup(Me.StandbyChara, HeroPage.Skills));
        Frames(60);
        hero.LedTo = Part<Button>(hero, "UpgradeUnlockButton");
        Pointers.Lead(Middle((Button)hero.LedTo));
        Frames(10);
        for (int frame = 0; frame < 25; frame++)
        {
            Keyboard.Feed("Enter", frame < 3);
            // Escape comes 18 frames after Enter and is another key, so it must be heard: the
            // level is paid, and the page still closes.
            Keyboard.Feed("Escape", frame is >= 18 and < 21);
            Frames();
        }
        Assert.Equal(2, Net.dicCharacter[Me.StandbyChara].netSkillDic[CharacterSkillSlot.ActiveSkill1].Level);
        Gone(hero);
    }

    /// <summary>The way to a friend's room lies below "Cancel".</summary>
    [Fact]
    public void Whoever_clicks_twice_to_stop_looking_for_somebody_is_back_in_the_yards()
    {
        PvpRoomSelectUI yards = Open<PvpRoomSelectUI>(RoomScreens.Sparring.Layout, ui => ui.Setup());
        ClickTwice(Open<PvpMatchUI>(RoomScreens.Match.Layout, ui => ui.Setup()), "CancelBtn", 18);
        Assert.Same(yards, UIManager.Instance.LastUI);
    }

    /// <summary>"Again!" lies where he shoots, or holds a full charge. His other thumb may lie on the stick until then.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    [InlineData(50)]
    [InlineData(0, 18, 1)]
    [InlineData(0, 45, 1)]
    [InlineData(0, 45, 3)]
    public void Whoever_still_shoots_when_a_duel_is_over_sees_how_it_ended(int held, int runs = 0, int thumb = 1)
    {
        // This first result is opened to measure its button and is closed again. The one that
        // matters comes at frame 20.
        End();
        Vector2 at = Middle(Part<Button>(Shown<PvpEndUI>(RoomScreens.DuelResult.Layout), "AgainBtn"));
        UIManager.Instance.CloseAllUI();
        // The check at the end expects this very value back, which is how a press on the button
        // would show.
        StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.HOMETOP;
        for (int frame = 0; frame < 120; frame++)
        {
            if (frame == 20) End();
            // With held at 0 a press runs from frame 18 to 20, so the finger is down just as the
            // result opens. With 30 or 50 it stays down across that frame and is lifted later.
            // Short presses follow in each case, and none may close the result or choose.
            Pointers.Feed(2, at, frame < held || frame % 18 < 3);
            // The thumb is down until runs, gets one last call in which it is up, and is no longer
            // fed after that. With 18 it lifts before the result comes, with 45 after. Its numbers
            // 1 and 3 lie on either side of the shooting finger's 2.
            if (frame <= runs) Pointers.Feed(thumb, new(200, 200), frame < runs);
            Frames();
        }
        Assert.Equal((true, StageHelper.STAGE_END_GO.HOMETOP), (UI.IsOpen(RoomScreens.DuelResult), StageHelper.Instance.nStageEndGoUI));

        static void End()
        {
            var setting = new NetSealBattleSettingInfo { CharacterList = [new() { CharacterID = 1 }], MainWeaponInfo = new() { WeaponID = 1 }, PlayerInfo = new() };
            VarnoBattleServerManager.Instance.ListMemberInfo.Add(new("Mirela", "Mirela", 0, setting));
            UI.Open(RoomScreens.DuelResult, result => result.Setup(0, 0));
        }
    }

    [Fact]
    public void Whoever_goes_on_elsewhere_at_once_is_heard()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        foreach (int item in new[] { Coppers, Practice, Cloth }) Give(RewardType.Item, item, 5000);
        WeaponInfoUI page = Practise(Me.MainWeaponID);
        Frames(30);
        Toggle next = page.SceneObject.GetBelow<WeaponExpertPage>()!.SceneObject.GetAllBelow<Toggle>().First(kind => !kind.IsOn);
        Vector2 pay = Middle(Part<Button>(page, "goBtn")), other = Middle(next);
        for (int frame = 0; frame < 22; frame++)
        {
            // Pays at frame 0, moves to the other kind at 10 and presses there at 17. Such a gap
            // could be a double click, but the pointer has moved, so this press must count.
            Pointers.Feed(0, frame < 10 ? pay : other, frame is < 3 or >= 17 and < 20);
            Frames();
        }
        Assert.Equal((2, true), (Net.dicWeapon[Me.MainWeaponID].netExpertInfos!.Sum(kind => kind.ExpertLevel), next.IsOn));
    }

    /// <summary>The settings and the own profile lie right below the two ways home. Whoever comes there after some minutes gets his mail.</summary>
    [Theory]
    [InlineData("btnHometop", 12)]
    [InlineData("btnHometop", 28)]
    [InlineData("btnHometop", 28, 6)]
    [InlineData("BackBtn", 28)]
    public void Whoever_clicks_twice_to_go_home_is_there(string way, int apart, int minutes = 0)
    {
        HometopUI home = Home(minutes);
        ClickTwice(Open<IllustrationUI>("UI_Illustration", ui => ui.Setup(GalleryType.Character)), way, apart);
        Assert.Same(home, UIManager.Instance.LastUI);
    }

    /// <summary>The own profile lies below the arrow.</summary>
    [Fact]
    public void Whoever_clicks_his_way_back_on_and_on_comes_home_and_no_farther()
    {
        HometopUI home = Home(0);
        IllustrationUI shelf = Open<IllustrationUI>("UI_Illustration", ui => ui.Setup(GalleryType.Character));
        Frames(40);
        Vector2 at = Middle(Part<Button>(shelf, "BackBtn"));
        bool isHome = false;
        for (int frame = 0; frame < 160; frame++)
        {
            Pointers.Feed(0, at, frame % 16 < 3);
            Frames();
            isHome |= UIManager.Instance.LastUI == home;
            // Once home has been on top, isHome stays true, and the check demands that home is
            // still there in every later frame. Until then both sides are false. Ten presses, 16
            // frames apart, put that to the test.
            Assert.Equal(isHome, UIManager.Instance.LastUI == home);
        }
        Assert.True(isHome);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(40)]
    public void Whoever_goes_on_as_soon_as_he_is_home_is_heard_while_his_mail_comes(int level)
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level].n_TOTAL_RANKEXP);
        HometopUI home = Home(6);
        // Measured while home is still uncovered. The press at frame 18 lands there after Escape,
        // at frame 0, has closed the shelf.
        Vector2 shop = Middle(Part<Button>(home, "ShopBtn"));
        Open<IllustrationUI>("UI_Illustration", ui => ui.Setup(GalleryType.Character));
        Frames(30);
        for (int frame = 0; frame < 60; frame++)
        {
            Keyboard.Feed("Escape", frame < 3);
            Pointers.Feed(0, shop, frame is >= 18 and < 21);
            Frames();
        }
        Assert.NotSame(home, UIManager.Instance.LastUI);
    }

    /// <summary>The shop asks for news once it has come, long after the click.</summary>
    [Fact]
    public void Whoever_has_clicked_his_way_to_the_shop_buys_as_soon_as_he_sees_it()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        Vector2 way = Middle(Part<Button>(Home(0), "ShopBtn"));
        int seen = 0;
        // Runs until the screen that came has been seen unlocked for 13 frames. The check inside
        // ends the test at frame 120, as the loop itself has no limit.
        for (int frame = 0; seen < 13; frame++)
        {
            Assert.True(frame < 120);
            Pointers.Feed(0, way, frame < 3);
            Frames();
            if (UIManager.Instance.LastUI is { IsLock: false } and not HometopUI) seen++;
        }
        Assert.Contains(UIManager.Instance.LastUI!.SceneObject.GetAllBelow<Button>(), button => button.SceneObject.Name == "buyBtn" && UiInput.CanClick(button));
    }

    /// <summary>There the next one would fold half of the ways away, and then ask whether he leaves.</summary>
    [Fact]
    public void Whoever_hammers_escape_comes_home_and_no_farther_until_he_has_rested()
    {
        HometopUI home = Home(0);
        Open<IllustrationUI>("UI_Illustration", ui => ui.Setup(GalleryType.Character));
        Frames(30);
        // Five strokes take 60 frames, and 20 more let the screen settle. The first closes the
        // shelf and the other four must do nothing; a FriendBtn that can be clicked shows that the
        // ways are not folded away.
        Hammer(5);
        Assert.Equal((home, true), (UIManager.Instance.LastUI, UiInput.CanClick(Part<Button>(home, "FriendBtn"))));
        Frames(40);
        Hammer(2);
        Assert.NotSame(home, UIManager.Instance.LastUI);

        static void Hammer(int strokes)
        {
            for (int frame = 0; frame < strokes * 12 + 20; frame++)
            {
                Keyboard.Feed("Escape", frame < strokes * 12 && frame % 12 < 3);
                Frames();
            }
        }
    }

    /// <summary>The player has been there so many minutes ago.</summary>
    private static HometopUI Home(int minutes)
    {
        UIManager.Instance.CloseAllUI();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.SCENE_INIT);
        HometopUI home = Shown<HometopUI>("UI_Hometop");
        Frames(60);
        // Mail is emptied and the clock moved on after home has come, so the minutes count as time
        // since that visit.
        Net.dicMail.Clear();
        WallClock.Set(WallClock.UtcNow.AddMinutes(minutes));
        return home;
    }

    /// <summary>Gear lies where the way to the arsenal's board was, the crew where the way back is, and friends where the folded side window opens.</summary>
    [Fact]
    public void Whoever_clicks_twice_on_a_way_to_another_board_chooses_there_himself()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        HometopUI home = Home(0);
        // One home screen goes through all four, so their order matters: the second leads back
        // from where the first has led, and the last is used twice to take the side window both
        // ways.
        foreach (string way in new[] { "EquipBtn", "BackBtn", "LeftBtn", "LeftBtn" })
        {
            ClickTwice(home, way, 18);
            Assert.Same(home, UIManager.Instance.LastUI);
        }
    }

    [Fact]
    public void What_unfolds_on_a_page_opens_and_closes_with_a_double_click()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        MissionUI tasks = Open<MissionUI>("UI_Mission", ui => ui.Setup(MissionType.MonthActivity, MissionHelper.MissionStatus.RUNNING, MissionSubType.None));
        // A double click has to work like a single one: the first pair opens, the second closes.
        // Were both halves heard, TakesEnter would be the same after as before.
        foreach (bool opens in new[] { true, false })
        {
            ClickTwice(tasks, "InfoBtn", 12);
            Assert.Equal(opens, tasks.TakesEnter);
        }

        ChannelUI chat = Open<ChannelUI>("UI_Channel", ui => ui.Setup("ann", "Ann"));
        ClickTwice(chat, "StickerBtn", 12);
        Assert.True(chat.SceneObject.GetBelow<MessageDialogUI>()!.IsChoosing);
    }

    /// <summary>It takes the place of the one that he has refused.</summary>
    [Fact]
    public void Whoever_refuses_an_invitation_with_a_double_click_is_still_asked_by_the_next_friend()
    {
        BattleInviteUI asked = Open<BattleInviteUI>(RoomScreens.Invitation.Layout, ui => ui.Setup(From("Ann"), Data.STAGE_TABLE_DICT[111], false));
        // A second invitation waits in the same window. If both halves of the double click
        // refused, none would be left to keep the window on top.
        asked.Add(From("Orla"));
        ClickTwice(asked, "RefuseBtn", 12);
        Assert.Same(asked, UIManager.Instance.LastUI);

        static BattleInviteInfo From(string friend) => new() { Inviter = friend, InviterName = friend, RoomId = friend, StageId = 111 };
    }

    /// <summary>He knows that his gear lies where the arsenal was, and clicks on as nothing answers.</summary>
    [Fact]
    public void Whoever_clicks_on_and_on_where_it_costs_nothing_is_heard_after_half_a_second()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        HometopUI home = Home(0);
        // Presses fall at frames 0, 20, 40 and 60. The first changes the board, and one of the
        // later ones has to open what lies there now.
        ClickOnAndOn(Middle(Part<Button>(home, "EquipBtn")), 20, 70);
        Assert.NotSame(home, UIManager.Instance.LastUI);
    }

    /// <summary>"Set out" lies where "Find somebody" was, which may have answered only his second click, and where "Go on" was before that page came.</summary>
    [Theory]
    [InlineData(0, false, true)]
    [InlineData(1, false, true)]
    [InlineData(2, true, false)]
    public void Whoever_clicks_on_where_he_has_clicked_for_a_page_sets_out(int before, bool sinceAnother, bool sets)
    {
        const int Apart = 24;
        GoCheckUI seen = Open<GoCheckUI>(StageScreens.GoCheck.Layout, ui => ui.Setup(Data.STAGE_TABLE_DICT[111], StageMode.Normal));
        Frames(60);
        Vector2 at = Middle(Part<Button>(seen, "GoBtn"));
        UIManager.Instance.CloseAllUI();
        Frames(40);
        bool hasSet = false;
        // The page opens at frame before * 24 + 4, and three presses follow it in each case: with
        // before at 1 it comes at 28, and they fall at 48, 72 and 96. LetChoose turns setting out
        // into a flag. With before at 2 another page has come at frame 4, and the same clicks must
        // no longer set out.
        ClickOnAndOn(at, Apart, (before + 4) * Apart, frame =>
        {
            if (sinceAnother && frame == 4) UI.Open(RoomScreens.Season);
            if (frame == before * Apart + 4) UI.Open(StageScreens.GoCheck, check =>
            {
                check.Setup(Data.STAGE_TABLE_DICT[111], StageMode.Normal);
                check.LetChoose(() => hasSet = true);
            });
        });
        Assert.Equal(sets, hasSet);
    }

    [Fact]
    public void The_Shelf_takes_things_as_fast_as_one_clicks()
    {
        foreach (int hero in new[] { 2, Basalt, 4 }) Give(RewardType.Character, hero);
        IllustrationUI shelf = Open<IllustrationUI>("UI_Illustration", ui => ui.Setup(GalleryType.Character));
        Frames(30);
        int Waiting() => GalleryHelper.Instance.GalleryCellInfos[0].Values.Count(info => info.m_isCanUnlock);
        int all = Waiting();
        Vector2[] places = [.. shelf.SceneObject.GetAllBelow<GalleryCell>().Take(3).Select(cell => Middle(cell.SceneObject.GetBelow<Button>()!))];
        // Fifteen frames go to each cell: frame / 15 picks the place, and the press fills the
        // first three. The places differ, so presses this close together must each count.
        for (int frame = 0; frame < places.Length * 15; frame++)
        {
            Pointers.Feed(0, places[frame / 15], frame % 15 < 3);
            Frames();
        }
        Assert.Equal(all - places.Length, Waiting());
    }

    /// <summary>Enter reads a line and closes it, and only then may draw another one.</summary>
    [Fact]
    public void Neither_a_double_click_nor_enter_gives_up_a_skill_for_one_that_nobody_has_seen()
    {
        const int Shard = 410003, Dust = 200001, Pinch = 16;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        Give(RewardType.Character, Basalt);
        foreach (int item in new[] { Coppers, Shard, Dust, Dust + 1, Dust + 2, Dust + 3, Pinch }) Give(RewardType.Item, item, item == Coppers ? 1_000_000 : 900);
        CharacterInfo hero = Net.dicCharacter[Basalt];
        // The row asked for depends on the star reached so far, so the three steps have to go in
        // order.
        for (int star = 0; star < 3; star++) Ask(new CharacterUpgradeStarReq { CharacterId = Basalt, UpgradeId = Tables.GetStarTable(StarTableType.Character, Basalt, star)!.n_ID });
        DNA_TABLE line = Data.DNA_TABLE_DICT.Values.Single(row => row.n_CHARACTER == Basalt && row.n_SLOT == 4);
        DNAUnlock unread = Open<DNAUnlock>("UI_DNAUnlock", ui => ui.Setup(line, hero));
        Frames(60);
        // The first stroke reads the line, which gives slot 4 an entry; the second closes the
        // window.
        Strike();
        Until(() => hero.netDNAInfoDic.ContainsKey(4));
        Strike();
        Gone(unread);
        int held = hero.netDNAInfoDic[4].SkillID;

        DNAUnlock window = Open<DNAUnlock>("UI_DNAUnlock", ui => ui.Setup(line, hero));
        ClickTwice(window, "analyzeBtn", 36);
        VarnoUIBase choice = Shown<VarnoUIBase>("UI_SkillChoice");
        // Two more strokes must not close the choice or decide it: the skill held stays, and the
        // one drawn waits in PulledSkillID.
        for (int i = 0; i < 2; i++) Strike();
        Assert.True(EngineObject.Exists(choice));
        Assert.Equal((held, true), (hero.netDNAInfoDic[4].SkillID, hero.netDNAInfoDic[4].PulledSkillID != 0));

        // Whoever looks at something else first finds both again, and pays no more.
        (int drawn, int coppers) = (hero.netDNAInfoDic[4].PulledSkillID, Player.GetCoppers());
        choice.OnClickCloseBtn();
        Gone(choice);
        // Asking again must show the same draw and take no more coppers.
        window.OnClickAnalyze();
        Shown<VarnoUIBase>("UI_SkillChoice");
        Assert.Equal((drawn, coppers), (hero.netDNAInfoDic[4].PulledSkillID, Player.GetCoppers()));

        // The 60 frames after the key comes up keep two strokes from passing for a double one.
        static void Strike()
        {
            Keyboard.Feed("Enter", true);
            Frames(2);
            Keyboard.Feed("Enter", false);
            Frames(60);
        }
    }
}
