using Varno.Game.Controls;
using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Heroes;
using Varno.Game.Missions;
using Varno.Game.Research;
using Varno.Game.Stages;
using Varno.Screens.Account;
using Varno.Screens.Cards;
using Varno.Screens.Friends;
using Varno.Screens.Guild;
using Varno.Screens.GuildWorks;
using Varno.Screens.Heroes;
using Varno.Screens.Home;
using Varno.Screens.LoginBonus;
using Varno.Screens.Profile;
using Varno.Screens.Recruiting;
using Varno.Screens.Research;
using Varno.Screens.Settings;
using Varno.Screens.Shop;
using Varno.Screens.Stages;
using Varno.Screens.Stories;
using Varno.Screens.Title;

namespace Varno.Screens.Tests;

/// <summary>Whoever plays with keys needs no pointer for what one tap does.</summary>
public class TapKeyTests : ScreenFixture
{
    private static void Strike(string key)
    {
        Keyboard.Feed(key, true);
        Frames(2);
        Keyboard.Feed(key, false);
        Frames(2);
    }

    /// <summary>The language that is chosen can't be chosen again, and others lie beside it.</summary>
    [Fact]
    public void Enter_chooses_a_language_and_the_next_one_takes_it()
    {
        LanguageUI window = Open<LanguageUI>("UI_Language", ui => ui.Setup(null));
        Frames(60);
        Strike("Up");
        Language chosen = window.LedTo!.SceneObject.GetAbove<LanguageUIUnit>()!.language;
        Strike("Enter");
        Frames(60);
        Strike("Enter");
        Gone(window);
        Assert.Equal(chosen, LocalizationScriptableObject.Instance.m_Language);
    }

    [Theory]
    [InlineData("Space")]
    [InlineData("S")]                       // jumps in a fight
    [InlineData("Enter")]
    [InlineData("JoystickButton0", GamepadSigns.Nintendo)]          // jumps, too, and goes back on pages
    public void A_talk_goes_on(string key, GamepadSigns make = GamepadSigns.Xbox)
    {
        GamepadSigns before = Gamepads.Signs;
        Gamepads.Signs = make;
        bool isOver = false;
        DialogUI talk = Open<DialogUI>("UI_Dialog", ui => ui.Setup(11, () => isOver = true));
        Frames(30);
        for (int i = 0; i < 2; i++)
        {
            Until(() => talk.logState == DialogUI.LogState.TYPING);
            Strike(key);
            Until(() => talk.logState == DialogUI.LogState.WAITING);
            Assert.False(isOver);
            Strike(key);
        }
        Until(() => isOver);
        Gone(talk);
        Assert.False(talk.IsSkipped);
        Gamepads.Signs = before;
    }

    [Fact]
    public void Escape_skips_a_talk_as_the_button_does_to_which_no_arrow_leads()
    {
        int ends = 0;
        DialogUI talk = Open<DialogUI>("UI_Dialog", ui => ui.Setup(11, () => ends++));
        Until(() => talk.logState == DialogUI.LogState.TYPING);
        Strike("Escape");
        Gone(talk);
        Assert.Equal((true, 1), (talk.IsSkipped, ends));
    }

    [Fact]
    public void No_key_that_jumps_answers_a_question_and_pages_are_left_to_the_pointer()
    {
        int yes = 0;
        CommonUI question = Open<CommonUI>("UI_CommonMsg", ui => ui.SetupQuestion("BATTLE_LEAVE_MSG", () => yes++, null));
        Frames(30);
        Strike("S");
        KeyInput.Bind(nameof(ButtonId.JUMP), false, "Space");
        Strike("Space");
        Assert.Equal((0, false), (yes, question.IsLock));
        KeyInput.Bind(nameof(ButtonId.JUMP), false, "S");
        Strike("Space");
        Gone(question);
        Assert.Equal(1, yes);

        // A gamepad's A says yes, and its B says no, wherever they lie and whatever they do in a fight.
        KeyInput.Bind(nameof(ButtonId.JUMP), true, "JoystickButton4");
        GamepadSigns before = Gamepads.Signs;
        foreach ((GamepadSigns make, string button, int answers) in new[] { (GamepadSigns.Xbox, "JoystickButton1", 1), (GamepadSigns.Xbox, "JoystickButton0", 2), (GamepadSigns.Nintendo, "JoystickButton0", 2), (GamepadSigns.Nintendo, "JoystickButton1", 3) })
        {
            Gamepads.Signs = make;
            question = Open<CommonUI>("UI_CommonMsg", ui => ui.SetupQuestion("BATTLE_LEAVE_MSG", () => yes++, null));
            Frames(12);
            Strike(button);
            Gone(question);
            Assert.Equal(answers, yes);
        }
        Gamepads.Signs = before;

        VarnoUIBase page = Open<VarnoUIBase>("UI_CoopStageSelectUI", ui => ui.Setup());
        Frames(30);
        Strike("Enter");
        Frames(30);
        Assert.Same(page, UIManager.Instance.LastUI);
    }

    [Fact]
    public void Arrows_move_a_slider_and_go_on_from_its_end()
    {
        SettingUI page = Open<SettingUI>("UI_Setting", ui => ui.Setup());
        page.OnClickTab(1);
        Frames(60);
        Slider music = Part<Slider>(page, "sliderBgm");
        (page.LedTo, music.Value) = (music, 0.05f);
        Strike("Left");                         // only shows where the arrows begin
        Strike("Left");
        Assert.Equal((0, music), (music.Value, page.LedTo));
        Strike("Left");
        Assert.IsType<Toggle>(page.LedTo);
        Strike("Right");
        Strike("Right");
        Strike("Enter");
        Assert.Equal((0.05f, music), (music.Value, page.LedTo));
    }

    [Theory]
    [InlineData(0, "fullscreenToggle")]
    [InlineData(2, "communityToggle")]      // buttons stand below
    public void Arrows_stay_at_the_end_of_a_row_of_answers(int tab, string answers)
    {
        SettingUI page = Open<SettingUI>("UI_Setting", ui => ui.Setup());
        page.OnClickTab(tab);
        Frames(60);
        Toggle first = page.SceneObject.GetAllBelow<Toggle>().First(toggle => toggle.SceneObject.Name == answers);
        page.LedTo = first;
        Strike("Left");                         // only shows where the arrows begin
        Strike("Left");
        Assert.Same(first, page.LedTo);
    }

    /// <summary>The answers stand at the right end of their rows, tabs and buttons at the left one.</summary>
    [Theory]
    [InlineData("tab", "Down", 1, "communityToggle")]
    [InlineData("btnChangeArea", "Up", 2, "notifyToggleResearch")]
    public void Arrows_pass_over_no_row(string from, string way, int strokes, string to)
    {
        SettingUI page = Open<SettingUI>("UI_Setting", ui => ui.Setup());
        page.OnClickTab(2);
        Frames(60);
        page.LedTo = page.SceneObject.GetAllBelow<Selectable>().First(control => control.SceneObject.Name == from);
        Strike(way);                            // only shows where the arrows begin
        for (int i = 0; i < strokes; i++) Strike(way);
        Assert.Equal(to, page.LedTo!.SceneObject.Name);
    }

    /// <summary>From the strip of cards at the left they come to the paints at the right, not to the tabs above both.</summary>
    [Fact]
    public void Arrows_lead_up_from_a_strip_to_what_stands_beside_it()
    {
        Give(RewardType.Card, 1);
        Give(RewardType.Item, 100021);
        CardInfoUI page = Open<CardInfoUI>("UI_CardInfo", ui => ui.Setup(Net.dicCard.Keys.First()));
        page.OnTab(2);
        Frames(60);
        Strike("Up");                           // only shows where the arrows begin
        Strike("Up");
        Assert.NotNull(page.LedTo!.SceneObject.GetAbove<ExpItemSlot>());
    }

    /// <summary>Whoever strikes Enter once too often on a plus, or on “Max.”, doesn't buy.</summary>
    [Theory]
    [InlineData("btnMore")]
    [InlineData("MostBtn")]
    public void Enter_stops_at_the_most(string button)
    {
        EPRatioDialog effort = Open<EPRatioDialog>("EPRatioDialog", ui => ui.Setup(new() { n_AP = 10 }, null));
        Frames(60);
        Slider amount = effort.SceneObject.GetBelow<Slider>()!;
        effort.LedTo = Part<Button>(effort, button);
        Strike("Up");                           // only shows where the arrows begin
        for (int i = 0; i < amount.Max + 3; i++) Strike("Enter");
        Assert.Equal((amount.Max, effort), (amount.Value, UIManager.Instance.LastUI));
    }

    [Fact]
    public void Enter_closes_what_only_tells_something()
    {
        ItemDetails.Show(VarnoConst.ITEMID_MONEY);
        VarnoUIBase info = Shown<VarnoUIBase>(ItemScreens.Info.Layout);
        Frames(30);
        Strike("Enter");
        Gone(info);

        // Here there is something to choose.
        ItemDetails.ShowNeeded(VarnoConst.ITEMID_MONEY, 1);
        info = Shown<VarnoUIBase>(ItemScreens.Info.Layout);
        Frames(30);
        Strike("Enter");
        Frames(30);
        Assert.Same(info, UIManager.Instance.LastUI);
    }

    [Fact]
    public void Arrows_lead_into_a_menu_that_a_tap_beside_it_closes()
    {
        Open<CommonSubMenuUI>("UI_CommonSubMenu", ui => ui.Setup("900001", default));
        Frames(60);
        Strike("Down");                         // only shows where the arrows begin
        Strike("Enter");
        Shown<VarnoUIBase>(FriendScreens.Profile.Layout);
    }

    [Theory]
    [InlineData(ChargeType.ActionPoint)]
    [InlineData(ChargeType.RaidBossChallenge)]
    public void Enter_buys_once_and_then_closes(ChargeType what)
    {
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 1000);
        int crystals = Player.GetTotalJewel();
        ChargeStaminaUI refill = Open<ChargeStaminaUI>("UI_ChargeStamina", ui => ui.Setup(what, 0));
        Frames(30);
        Strike("Enter");
        Until(() => Player.GetTotalJewel() < crystals);
        int left = Player.GetTotalJewel();
        Frames(30);
        Strike("Enter");
        Gone(refill);
        Assert.Equal(left, Player.GetTotalJewel());
    }

    /// <summary>Arrows have led to "Buy", and what was bought is shown over it for a while.</summary>
    [Theory]
    [InlineData("Enter")]
    [InlineData("JoystickButton0")]
    public void Whoever_strikes_on_after_buying_by_arrows_leaves_the_shops_window(string yes)
    {
        const int Coppers = 1, Goods = 10104;
        Give(RewardType.Item, Coppers, 100_000);
        ShopBuyUI window = Open<ShopBuyUI>("UI_ShopBuy", ui => ui.Setup(Data.SHOP_TABLE_DICT[Goods]));
        Frames(60);
        Strike("Up");
        Strike("Down");
        Assert.Equal("go", window.LedTo!.SceneObject.Get<Face>()!.Look);
        Strike(yes);
        Shown<VarnoUIBase>(RewardScreens.Rewards.Layout);
        Until(() => { Strike(yes); return !UI.IsOpen(RewardScreens.Rewards); });
        Assert.True(EngineObject.Exists(window));
        Frames(30);
        Strike(yes);
        Gone(window);
        Assert.Equal(1, Net.dicShop[Goods].netShopRecord!.Count);
    }

    /// <summary>The first stroke has opened the window, the others come before he has read it.</summary>
    [Fact]
    public void Whoever_strikes_on_while_the_shops_window_opens_keeps_his_gold_leaf()
    {
        const int Leaf = 200004, Shard = 20101;
        Give(RewardType.Item, Leaf, 5);
        Strike("JoystickButton0");
        Open<ShopBuyUI>("UI_ShopBuy", ui => ui.Setup(Data.SHOP_TABLE_DICT[Shard]));
        for (int i = 0; i < 4; i++)
        {
            Strike("JoystickButton0");
            Frames(11);
        }
        Assert.Equal(5, Player.GetItemValue(Leaf));
        Frames(30);
        Strike("JoystickButton0");
        Until(() => Player.GetItemValue(Leaf) == 4);
    }

    /// <summary>Such as the shards that he could grind, or the skills that somebody lends his hero: no window that names a price or asks for an amount has to say so.</summary>
    [Fact]
    public void Whoever_strikes_on_while_a_window_opens_gives_nothing_away()
    {
        int given = 0;
        Strike("JoystickButton0");
        Open<AmountUI>(AmountUI.Id.Layout, ui => ui.Setup("DNA_CONVERT", 3, 9, amount => given += amount));
        for (int i = 0; i < 4; i++)
        {
            Strike("JoystickButton0");
            Frames(11);
        }
        Assert.Equal(0, given);
        Frames(30);
        Strike("JoystickButton0");
        Assert.Equal(3, given);
    }

    /// <summary>However calmly: once a level is paid, “Upgrade” refuses, and “Max.” stands beside it.</summary>
    [Fact]
    public void Whoever_strikes_upgrade_once_more_keeps_his_other_points()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        foreach (int item in new[] { VarnoConst.ITEMID_MONEY, VarnoConst.ITEMID_SKILL_POINT }) Give(RewardType.Item, item, 50_000);
        NetCharacterSkillInfo Skill() => Net.dicCharacter[Me.StandbyChara].netSkillDic[CharacterSkillSlot.ActiveSkill1];
        Pointers.Lead(default);                 // arrows have led to the page's button
        Open<CharacterInfoSkillQUp>("UI_CharacterInfo_SkillQUp", ui => ui.Setup(Skill()));
        int level = Skill().Level;
        for (int i = 0; i < 5; i++)
        {
            Frames(60);
            Strike("JoystickButton0");
        }
        Assert.Equal(level + 1, Skill().Level);
    }

    /// <summary>Once nothing pays for the next level or star, only the price stands beside the button, and coppers can be bought there.</summary>
    [Theory]
    [InlineData(HeroPage.Skills, "UpgradeUnlockButton"), InlineData(HeroPage.Stars, "upgradeButton")]
    public void Whoever_strikes_on_after_his_heros_last_step_keeps_his_crystals(HeroPage page, string button)
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        foreach ((int item, int amount) in new[] { (VarnoConst.ITEMID_MONEY, 50_000), (VarnoConst.ITEMID_JEWEL, 500), (VarnoConst.ITEMID_SKILL_POINT, 12) }) Give(RewardType.Item, item, amount);
        foreach ((int item, int amount) in Recipes.Materials(Data.MATERIAL_TABLE_DICT[Tables.GetStarTable(StarTableType.Character, Me.StandbyChara, 0)!.n_MATERIAL])) Give(RewardType.Item, item, amount);
        CharacterInfoUI hero = Open<CharacterInfoUI>("UI_CharacterInfo_Main", ui => ui.Setup(Me.StandbyChara, page));
        Frames(60);
        hero.LedTo = Part<Button>(hero, button);
        Pointers.Lead(UiInput.PlaceOf(hero.LedTo)!.Value);
        int crystals = Player.GetTotalJewel();
        for (int i = 0; i < 6; i++)
        {
            Frames(60);
            Strike("Enter");
        }
        Assert.False(Part<Button>(hero, button).Interactable);
        Assert.Equal((crystals, hero), (Player.GetTotalJewel(), UIManager.Instance.LastUI));
    }

    /// <summary>Beside “Upgrade” stands what gives it to the other weapon.</summary>
    [Fact]
    public void Whoever_strikes_upgrade_once_more_keeps_his_Moonstrike_with_the_first_weapon()
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 50_000);
        Give(RewardType.Item, VarnoConst.ITEMID_FS_POWERUP, 2);
        FinalStrikeMain page = Open<FinalStrikeMain>("UI_FinalStrikeMain", ui => ui.Setup());
        page.OnGo();
        Frames(60);
        int taken = Me.MainWeaponFSID;
        page.LedTo = Part<Button>(page, "goBtn");
        Pointers.Lead(UiInput.PlaceOf(page.LedTo)!.Value);
        for (int i = 0; i < 2; i++)
        {
            Frames(60);
            Strike("Enter");
        }
        Assert.Equal((2, taken), (Net.dicFinalStrike[taken].netFinalStrikeInfo!.Level, Me.MainWeaponFSID));
    }

    /// <summary>Once it costs nothing more, only the other weapon's button stands beside this one.</summary>
    [Fact]
    public void Whoever_gives_a_grown_Moonstrike_to_his_second_weapon_keeps_it_there()
    {
        const int Levels = 10;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP);
        Give(RewardType.Item, VarnoConst.ITEMID_MONEY, 500_000);
        Give(RewardType.Item, VarnoConst.ITEMID_FS_POWERUP, 900);
        FinalStrikeMain page = Open<FinalStrikeMain>("UI_FinalStrikeMain", ui => ui.Setup());
        for (int i = 0; i < Levels; i++)
        {
            page.OnGo();
            Frames(30);
        }
        int taken = Me.MainWeaponFSID;
        Assert.Equal(Levels, (int)Net.dicFinalStrike[taken].netFinalStrikeInfo!.Level);
        page.LedTo = Part<Button>(page, "secondBtn");
        Pointers.Lead(UiInput.PlaceOf(page.LedTo)!.Value);
        for (int i = 0; i < 2; i++)
        {
            Frames(60);
            Strike("Enter");
        }
        Frames(30);
        Assert.Equal(taken, Me.SubWeaponFSID);
    }

    /// <summary>He only wants to get on with what the sweep has brought.</summary>
    [Fact]
    public void Whoever_strikes_on_after_a_sweep_keeps_his_energy()
    {
        const int First = 111;
        Clear(First);
        VarnoUIBase window = Open<ChallengePopupUI>("UI_ChallengePopup", ui => ui.Setup(Data.STAGE_TABLE_DICT[First]));
        Frames(60);
        window.LedTo = Part<Button>(window, "SweepBtn");
        Strike("Joy Axis 7-");
        int cleared = Net.dicStage[First].netStageInfo!.ClearCount;
        for (int sweep = 1; sweep <= 2; sweep++)
        {
            Frames(30);
            Strike("JoystickButton0");
            Shown<VarnoUIBase>(RewardScreens.Rewards.Layout);
            for (int i = 0; i < 12; i++)
            {
                Strike("JoystickButton0");
                Frames(11);
            }
            Assert.Same(window, UIManager.Instance.LastUI);
            Assert.Equal(cleared + sweep, Net.dicStage[First].netStageInfo!.ClearCount);
        }
    }

    /// <summary>What he has saved a hundred openings for is asked about once more.</summary>
    [Fact]
    public void Whoever_strikes_twice_at_the_free_choice_keeps_his_openings()
    {
        const int Ten = 203, Vermil = 7000290;
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 5000);
        for (int i = 0; i < 10; i++) Ask(new GachaReq { GachaEventID = Ten });
        Strike("JoystickButton0");
        VarnoUIBase question = Open<GachaCeilingExchangeUI>("UI_GachaCeilingExchange", ui => ui.Setup(Data.GACHALIST_TABLE_DICT[Ten], Data.GACHA_TABLE_DICT[Vermil], 100));
        for (int i = 0; i < 4; i++)
        {
            Strike("JoystickButton0");
            Frames(11);
        }
        Frames(30);
        Assert.Same(question, UIManager.Instance.LastUI);
        Strike("JoystickButton0");
        Until(() => UIManager.Instance.LastUI is GachaSceneController);
    }

    /// <summary>Also after a restart, which ends at home.</summary>
    [Theory]
    [InlineData(true, "Enter", "Escape")]
    [InlineData(true, "JoystickButton0", "JoystickButton1")]
    [InlineData(false, "Enter", "Escape")]
    public void Keys_alone_lead_to_where_the_story_goes_on_and_back(bool fromHome, string yes, string back)
    {
        Until(() => UI.Find(LoginBonusLoopUI.Id) is { IsLock: false });
        Until(() => { UI.Find(LoginBonusLoopUI.Id)?.OnClickCloseBtn(); return !UI.IsOpen(LoginBonusLoopUI.Id); });
        Until(() => UIManager.Instance is { IsLoading: false, LastUI.IsLock: false });
        // The map shows what its last visitor has looked at, and the way from home what it names.
        Save.LastSelectedStageID = fromHome ? 2 : 1;
        if (!fromHome) Open<VarnoUIBase>("UI_StoryStageSelect", map => ((IStoryScreen)map).Setup(true));
        Frames(30);
        Strike(yes);
        VarnoUIBase stage = Shown<VarnoUIBase>(StageScreens.Stage.Layout), map = Shown<VarnoUIBase>(StageScreens.Story.Layout);
        Frames(30);
        Strike(yes);
        VarnoUIBase ready = Shown<VarnoUIBase>(StageScreens.GoCheck.Layout);
        Assert.Equal(121, StageHelper.Instance.nLastStageID);
        foreach (VarnoUIBase open in new[] { ready, stage, map })
        {
            Frames(30);
            Strike(back);
            Gone(open);
        }
        Assert.IsType<HometopUI>(UIManager.Instance.LastUI);
    }

    [Fact]
    public void Whoever_has_rested_is_heard_as_soon_as_a_window_has_come()
    {
        Frames(30);
        Open<ChallengePopupUI>("UI_ChallengePopup", ui => ui.Setup(Data.STAGE_TABLE_DICT.Values.First()));
        Strike("Enter");
        Shown<VarnoUIBase>(StageScreens.GoCheck.Layout);
    }

    [Fact]
    public void A_gamepads_start_button_sets_out_from_the_middle_of_a_list()
    {
        GoCheckUI check = Open<GoCheckUI>("UI_GoCheck", ui => ui.Setup(Data.STAGE_TABLE_DICT.Values.First(), StageMode.Normal));
        Frames(60);
        for (int i = 0; i < 2; i++) Strike("Joy Axis 7+");
        Assert.NotNull(check.LedTo?.SceneObject.GetAbove<ScrollView>());
        Strike("JoystickButton7");
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_STAGE_TEST);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_strikes_on_and_on_sets_out_only_after_a_rest(bool usesArrows)
    {
        if (usesArrows) Strike("Joy Axis 7+");
        UI.Open(StageScreens.GoCheck, ui => ui.Setup(Data.STAGE_TABLE_DICT.Values.First(), StageMode.Normal));
        for (int i = 0; i < 20; i++)
        {
            Strike("JoystickButton0");
            Frames(10);
        }
        Assert.IsType<GoCheckUI>(UIManager.Instance.LastUI);
        Frames(30);
        Strike("JoystickButton0");
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_STAGE_TEST);
    }

    /// <summary>One stroke too many leads from page to page, but not into a fight, nor to where crystals go.</summary>
    [Theory]
    [InlineData("StoryBtn", "UI_GoCheck")]
    [InlineData("RecruitBtn", "UI_Gacha")]
    [InlineData("ShopBtn", "UI_ShopBuy")]
    public void Whoever_strikes_on_and_on_from_home_pays_nothing(string way, string question)
    {
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[19].n_TOTAL_RANKEXP);
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 20_000);
        foreach (int lesson in Data.TUTORIAL_TABLE_DICT.Values.Select(row => row.n_SAVE).Where(flag => flag > 0).Distinct()) Ask(new SetTutorialFlagReq { Flag = lesson });
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.DEFAULT);
        Until(() => { UI.Find(LoginBonusLoopUI.Id)?.OnClickCloseBtn(); return UIManager.Instance is { IsLoading: false, LastUI: HometopUI { IsLock: false } }; }, 60);
        Frames(60);
        (int crystals, int energy) = (Player.GetTotalJewel(), Player.GetStamina());
        VarnoUIBase home = UIManager.Instance.LastUI!;
        home.LedTo = Array.Find(home.SceneObject.GetAllBelow<Button>(), found => found.SceneObject.Name == way);
        Strike("Joy Axis 7-");
        for (int i = 0; i < 40; i++)
        {
            Strike("JoystickButton0");
            Frames(11);
        }
        Assert.Equal((question, crystals, energy), (UIManager.Instance.LastUI!.SceneObject.Name, Player.GetTotalJewel(), Player.GetStamina()));
    }

    [Fact]
    public void An_arrow_adds_as_much_as_a_plus_does_and_more_and_more_while_it_is_held()
    {
        AmountChooser amount = Open<GuildDonateUI>("UI_GuildDonate", ui => ui.Setup()).SceneObject.GetBelow<AmountChooser>()!;
        amount.Setup(0, 1_000_000, 0);
        Frames(30);
        for (int i = 0; i < 3; i++) Strike("Right");            // the first one shows where it begins
        Assert.Equal(2000, amount.Amount);
        Keyboard.Feed("Right", true);
        Frames(240);
        Keyboard.Feed("Right", false);
        Assert.InRange(amount.Amount, 50_000, 200_000);
    }

    /// <summary>A test's “Start” makes room for what finishes it for crystals. Whoever strikes calmly is heard each time, and asked.</summary>
    [Theory]
    [InlineData("AddSlotBtn", 30, 24, true)]
    [InlineData("startBtn", 30, 24, false)]
    [InlineData("startBtn", 2, 32, true)]
    public void Whoever_strikes_on_and_on_in_the_Lab_pays_nothing(string button, int strokes, int apart, bool isAsked)
    {
        const int Clay = 200003;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[3].n_TOTAL_RANKEXP);
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 2000);
        Give(RewardType.Item, Clay, 50);
        VarnoUIBase lab = Open<ResearchUI>("UI_Research", ui => ui.Setup(LabPage.Normal, 1));
        Frames(60);
        lab.LedTo = Array.Find(lab.SceneObject.GetAllBelow<Button>(), found => found.SceneObject.Name == button);
        Strike("Joy Axis 7-");
        int before = Player.GetTotalJewel();
        for (int i = 0; i < strokes; i++)
        {
            Strike("JoystickButton0");
            Frames(apart);
        }
        Assert.Equal((before, isAsked), (Player.GetTotalJewel(), UIManager.Instance.LastUI is not ResearchUI));
    }

    [Fact]
    public void Arrows_begin_with_what_a_row_is_for_and_not_with_its_pictures()
    {
        VarnoUIBase tasks = Open<VarnoUIBase>(MissionScreens.Tasks.Layout, ui => ui.Setup());
        Frames(60);
        Strike("Down");
        Assert.NotNull(tasks.LedTo?.SceneObject.GetAbove<LoopScroll>());
        Assert.Null(tasks.LedTo!.SceneObject.GetAbove<CommonIconBase>());
    }

    /// <summary>There the answer that refuses stands last. Whoever has come with arrows stands on the cross until the letters are there, above that answer.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Arrows_lead_to_joining_a_guild_and_not_to_declining(bool waitsAtCross)
    {
        var letters = Open<GuildInviteGuildListUI>("UI_GuildInviteGuildList", ui => ui.Setup());
        Frames(60);
        if (waitsAtCross)
        {
            Strike("Down");
            Assert.Equal("CloseBtn", letters.LedTo?.SceneObject.Name);
        }
        GuildSystem.Instance.InviteGuildListCache.Add(new() { GuildInfo = new() { GuildID = 7, GuildName = "Rim" }, Message = "" });
        GuildSystem.Instance.OnGetInviteGuildListEvent.Tell!(Code.GUILD_GET_INVITE_LIST_BY_PLAYER_SUCCESS);
        Frames(30);
        Strike("Down");
        Assert.Equal("FirstBtn", letters.LedTo?.SceneObject.Name);
    }

    /// <summary>Whoever strikes on without reading opens no browser, and loses no account.</summary>
    [Fact]
    public void Arrows_begin_with_what_takes_nothing_away()
    {
        Open<GoltWebView>("UI_WebView", ui => ui.Setup("http://127.0.0.1:1"));
        Begin("CloseBtn");
        Open<SnsUI>("UI_Sns", ui => ui.Setup(null));
        Begin("AccountRow");
        Open<SnsUI>("UI_Sns", ui => ui.Setup(null)).SceneObject.GetAllBelow<KnownAccountCell>()[0].OnForget();
        Begin("btnNo");
        Open<SettingUI>("UI_Setting", ui => ui.Setup()).OnClickClearCache();
        Begin("btnNo");

        static void Begin(string expected)
        {
            Frames(60);
            // Whoever comes by arrows sees at once where they go on.
            if (!Pointers.IsLed) Strike("Down");
            VarnoUIBase screen = UIManager.Instance.LastUI!;
            Assert.Equal(expected, screen.LedTo?.SceneObject.Name);
            screen.OnClickCloseBtn();
            Gone(screen);
        }
    }

    /// <summary>The mouse has brought the question, and no arrow has marked "Keep" yet.</summary>
    [Fact]
    public void Enter_keeps_what_nobody_would_get_back()
    {
        int yes = 0;
        Answer(ui => ui.SetupForGood("ACCOUNT_FORGET", () => yes++, "Vermil"));
        Assert.Equal(0, yes);
        Answer(ui => ui.SetupQuestion("BATTLE_LEAVE_MSG", () => yes++, null));
        Assert.Equal(1, yes);

        void Answer(Action<CommonUI> setup)
        {
            CommonUI question = Open("UI_CommonMsg", setup);
            Frames(60);
            Strike("Enter");
            Gone(question);
        }
    }

    /// <summary>Of every second row only an edge stands there before.</summary>
    [Fact]
    public void Each_stroke_leads_one_row_on_in_a_long_list()
    {
        VarnoUIBase crew = Open<VarnoUIBase>("UI_CharacterInfo_Select", _ => { });
        LoopScroll list = crew.SceneObject.GetBelow<LoopScroll>()!;
        Frames(60);
        Strike("Down");                         // only shows where the arrows begin
        for (int row = 1; row < 7; row++)
        {
            Strike("Down");
            Assert.Equal(row * list.InRow, list.IndexOf(crew.LedTo!.Transform));
        }
    }

    [Fact]
    public void The_mark_stays_on_the_same_hero_in_a_window_of_another_shape()
    {
        (int width, int height) = (Screen.Width, Screen.Height);
        VarnoUIBase crew = Open<VarnoUIBase>("UI_CharacterInfo_Select", _ => { });
        LoopScroll list = crew.SceneObject.GetBelow<LoopScroll>()!;
        Frames(60);
        foreach (string key in (string[])["Down", "Down", "Down", "Right"]) Strike(key);
        (int hero, int inRow) = (list.IndexOf(crew.LedTo!.Transform), list.InRow);
        Assert.True(hero > inRow);
        Screen.SetSize(height * 3, height);
        Frames(4);
        (int now, int wider) = (list.IndexOf(crew.LedTo!.Transform), list.InRow);
        Screen.SetSize(width, height);
        Assert.Equal((hero, true), (now, wider > inRow));
    }

    [Theory]
    [InlineData("Left", 0)]
    [InlineData("Right", 1)]
    public void The_first_arrow_leads_away_from_the_answer_that_enter_would_give(string arrow, int expected)
    {
        int yes = 0;
        CommonUI question = Open<CommonUI>("UI_CommonMsg", ui => ui.SetupQuestion("BATTLE_LEAVE_MSG", () => yes++, null));
        Frames(30);
        Strike(arrow);
        Strike("Enter");
        Gone(question);
        Assert.Equal(expected, yes);
    }

    [Fact]
    public void A_page_is_heard_as_an_icon_opens_it_and_as_a_key_leaves_it_like_the_arrow()
    {
        PlayerInfoMainUI profile = Open<PlayerInfoMainUI>("UI_PlayerInfoMain", ui => ui.Setup(""));
        Frames(30);
        List<string> heard = [];
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        foreach (bool byKey in new[] { true, false })
        {
            profile.SceneObject.GetBelow<PlayerIconBase>()!.OnPointerClick(new(0, default, default, default, null));
            PlayerCustomizeUI faces = Shown<PlayerCustomizeUI>("UI_PlayerCustomize");
            Frames(30);
            if (byKey) Strike("Escape");
            else faces.GoBack();
            Gone(faces);
        }
        Sounds.Began = null;
        AudioManager audio = AudioManager.Instance;
        string page = audio.NameOf(AudioManager.SYSTEM_SE, (int)SystemSE.PAGE), back = audio.NameOf(AudioManager.SYSTEM_SE, (int)SystemSE.BACK);
        Assert.Equal([page, back, page, back], heard.Where(name => name == page || name == back));
    }

    [Fact]
    public void Escape_ends_typing_first_and_answers_the_question_on_top()
    {
        VarnoUIBase chat = Open<VarnoUIBase>("UI_Channel", ui => ui.Setup());
        InputField line = Part<InputField>(chat, "InputFieldText");
        // Nobody writes with a gamepad: each of its buttons leads out of the line.
        foreach (string key in (string[])["Escape", "JoystickButton1", "Joy Axis 7-"])
        {
            line.Activate();
            line.Value = "Half a sen";
            Strike(key);
            Assert.Equal((key, false, "Half a sen", true), (key, line.IsActive, line.Value, EngineObject.Exists(chat)));
        }

        // It came while the page was still on its way, and stays above it.
        CommonUI? question = null;
        UI.Open(CommonUI.Urgent, box => (question = box).SetupQuestion("BATTLE_LEAVE_MSG", null, null));
        VarnoUIBase page = Open<VarnoUIBase>("UI_Setting", ui => ui.Setup());
        Frames(30);
        Strike("Escape");
        Gone(question!);
        Assert.True(EngineObject.Exists(page));
        Strike("Escape");
        Gone(page);
        Strike("Escape");
        Gone(chat);
    }

    [Fact]
    public void Escape_closes_a_menu_before_the_screen_on_which_it_is_open()
    {
        ChallengePopupUI stage = Open<ChallengePopupUI>("UI_ChallengePopup", ui => ui.Setup(Data.STAGE_TABLE_DICT.Values.First()));
        CommonSubMenu bonuses = stage.SceneObject.GetBelow<CommonSubMenu>(includeOff: true)!;
        bonuses.OnShowSubMenu();
        Frames(30);
        Strike("Escape");
        Assert.Equal((false, true), (bonuses.SceneObject.IsOn, EngineObject.Exists(stage)));
        Strike("Escape");
        Gone(stage);
    }

    [Fact]
    public void Arrows_lead_out_of_a_line_that_has_taken_the_keyboard_by_itself()
    {
        ChannelUI chat = Open<ChannelUI>("UI_Channel", ui => ui.Setup("2", "Orla"));
        InputField line = Part<InputField>(chat, "InputFieldText");
        Frames(60);
        Assert.True(line.IsActive);
        // Above it is only the energy: whoever means to send what he has written would buy some.
        line.Value = "Tea at nine?";
        Strike("Up");
        Assert.True(line.IsActive);
        line.Value = "";
        Strike("Left");
        Assert.Equal((false, "StickerBtn"), (line.IsActive, chat.LedTo?.SceneObject.Name));
    }

    /// <summary>A lost connection is told about in the middle of a word.</summary>
    [Fact]
    public void Enter_answers_a_question_and_sends_nothing_that_is_being_written_below()
    {
        ChannelUI chat = Open<ChannelUI>("UI_Channel", ui => ui.Setup("2", "Orla"));
        InputField line = Part<InputField>(chat, "InputFieldText");
        Frames(60);
        line.Value = "Tea at";
        int yes = 0;
        CommonUI question = Open<CommonUI>("UI_CommonMsg", ui => ui.SetupQuestion("BATTLE_LEAVE_MSG", () => yes++, null));
        Frames(60);
        Strike("Enter");
        Gone(question);
        Assert.Equal((1, "Tea at"), (yes, line.Value));
    }

    [Theory]
    [InlineData("F", "Escape")]
    [InlineData("JoystickButton5", "JoystickButton1")]          // a keyboard lies beside the gamepad
    public void A_window_that_asks_for_words_opens_with_the_cursor_and_closes_with_one_press_while_nothing_is_written(string before, string back)
    {
        Strike(before);
        VarnoUIBase window = Open<VarnoUIBase>("UI_InputGiftBagCode", ui => ui.Setup());
        Assert.True(Part<InputField>(window, "m_GiftBagCodeSet").IsActive);
        Frames(30);
        Strike(back);
        Gone(window);

        window = Open<VarnoUIBase>("UI_InputGiftBagCode", ui => ui.Setup());
        Frames(30);
        InputField code = Part<InputField>(window, "m_GiftBagCodeSet");
        code.Value = "WARM";
        Strike(back);
        Frames(30);
        Assert.Equal((false, "WARM", true), (code.IsActive, code.Value, EngineObject.Exists(window)));
    }

    [Fact]
    public void Enter_leads_through_the_lines_of_a_window_and_goes_on_after_the_last()
    {
        string taken = "";
        InputPasswordUI window = Open<InputPasswordUI>("UI_InputPassword", ui => ui.SetupPassword(true, (_, wanted) => taken = wanted));
        InputField first = Part<InputField>(window, "m_inputFieldNew"), again = Part<InputField>(window, "m_inputFieldConfirm");
        Frames(30);
        first.Value = "gold and clay";
        // A slip of the hand costs nobody what he has written.
        again.Value = "gold and day";
        foreach (string key in (string[])["Enter", "Tab", "Tab", "Enter", "Enter"]) Strike(key);
        Assert.Equal(("gold and clay", "", true), (first.Value, taken, EngineObject.Exists(window)));

        first.Activate();
        Strike("Enter");
        Assert.True(again.IsActive);
        again.Value = first.Value;
        Strike("Enter");
        Gone(window);
        Assert.Equal("gold and clay", taken);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_note_takes_no_click_and_no_key_from_what_lies_below(bool byKey)
    {
        VarnoUIBase page = Open<VarnoUIBase>("UI_Setting", ui => ui.Setup());
        VarnoGameManager.ShowTipDialog("Opens at level 5");
        TipUI note = Shown<TipUI>("UI_Tip");
        if (byKey) Strike("Escape");
        else Click(Part<Button>(page, "BackBtn"));
        Gone(page);
        Gone(note);
    }
}
