/*
 * Plays the pages of the raid boss and of the total war against the served game, from the first
 * look to the prizes, records and questions. Push and Win fight battles by request alone, without
 * a stage on the screen, and the tests then open a page and read its texts by the names of its
 * parts. Answers take time to reach a page, so Until and Shown wait for a state before anything is
 * asserted or clicked. Some tests move WallClock to let hours or a week go by.
 */
using Varno.Game.Stages;
using Varno.Screens.Events;
using Varno.Screens.Home;
using Varno.Screens.Rewards;
using Varno.Screens.Shop;
using Varno.Screens.Stages;

namespace Varno.Screens.Tests;

/// <summary>The pages of the two battles that go on all week: the Walking Hill and Three Fronts.</summary>
[Trait("takes", "10 s")]
public class BattleEventTests : ScreenFixture
{
    /// <summary>
    /// Stage ids: Stairs is fought through Push, Yard and Letter through Win.
    /// </summary>
    private const int Stairs = 130011, Yard = 170011, Letter = 170021;

    /// <summary>
    /// The total of row 39 is what it takes to reach level 40.
    /// </summary>
    public BattleEventTests() => Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[39].n_TOTAL_RANKEXP);

    /// <summary>
    /// The index tells apart parts that bear the same name on one page.
    /// </summary>
    private static string Read(VarnoUIBase page, string name, int index = 0) => Part<Text>(page, name, index).Value;

    /// <summary>
    /// The score of the end request is the damage done. Even a push of 0 uses up a try.
    /// </summary>
    private static void Push(int damage)
    {
        Ask(new RaidBossStartReq { StageID = Stairs });
        Ask(new RaidBossEndReq { StageID = Stairs, Result = (sbyte)StageResult.Win, Score = damage });
    }

    private static void Win(int stage, int damage)
    {
        Ask<string>(done => Net.StageStartReq(stage, "", 0, done));
        // The battle is reported as having lasted the whole n_TIME of its stage, times 1000 for
        // Duration.
        Ask(new TotalWarEndReq { StageID = stage, Result = 1, Score = damage, Duration = Data.STAGE_TABLE_DICT[stage].n_TIME * 1000 });
    }

    [Fact]
    public void The_hill_tells_who_may_still_climb_it_and_what_that_has_brought()
    {
        WorldBossEventUI page = Open<WorldBossEventUI>("UI_WORLDBOSSEVENT", ui => ui.Setup());
        // The texts are filled in once the answer has come, so they are waited for and not
        // asserted at once.
        Until(() => Read(page, "TextChallengeNum") == "5/5");
        Until(() => Read(page, "textRank") == "Not yet");
        Assert.Equal("0", Read(page, "TextContributionNum"));
        page.OnClickBattleRecord();
        VarnoUIBase records = Shown<VarnoUIBase>("UI_WorldBossRecord");
        Assert.True(Part<Transform>(records, "emptyNote").SceneObject.IsOn);
        records.OnClickCloseBtn();
        Gone(records);
        page.OnClickCloseBtn();
        Gone(page);

        // This battle goes past the page, which is why the page is closed before and opened anew
        // after it.
        Push(60000);
        page = Open<WorldBossEventUI>("UI_WORLDBOSSEVENT", ui => ui.Setup());
        RewardPopupUI thanks = Shown<RewardPopupUI>("UI_RewardPopup");
        // One press needn't be enough to close the popup, so it is pressed until the popup is
        // gone.
        Until(() =>
        {
            thanks.OnClickCloseBtn();
            return !EngineObject.Exists(thanks);
        });
        Assert.Equal(("4/5", "60,000"), (Read(page, "TextChallengeNum"), Read(page, "TextContributionNum")));
        page.OnClickReward();
        WorldBossRewardUI prizes = Shown<WorldBossRewardUI>("UI_WorldBossReward");
        prizes.SceneObject.GetBelow<PrizePage>()!.OnGetAllReward();
        RewardPopupUI won = Shown<RewardPopupUI>("UI_RewardPopup");
        Until(() =>
        {
            won.OnClickCloseBtn();
            return !EngineObject.Exists(won);
        });
        // Everything on the first tab has been taken, so its button is dead. On the other three
        // tabs it isn't shown at all.
        Assert.False(Part<Button>(prizes, "AllBtn").Interactable);
        for (int tab = 1; tab < 4; tab++)
        {
            prizes.OnTab(tab);
            Assert.False(Part<Button>(prizes, "AllBtn").SceneObject.IsOn);
        }
        prizes.OnClickCloseBtn();
        Gone(prizes);

        page.OnGoToGoCheckUI();
        VarnoUIBase check = Shown<VarnoUIBase>("UI_GoCheck");
        // This value decides where the player is led after the stage, so it has to be set before
        // the battle begins.
        Assert.Equal(StageHelper.STAGE_END_GO.WOLRDBOSS, StageHelper.Instance.nStageEndGoUI);
        // Others fight on meanwhile.
        string stood = Read(page, "BossHpBarText");
        // The bar is read before the clock moves. The player does nothing in these two hours, so a
        // changed text comes from the others.
        WallClock.Set(WallClock.UtcNow.AddHours(2));
        check.OnClickCloseBtn();
        Until(() => Read(page, "BossHpBarText") != stood);
    }

    [Fact]
    public void Nobody_pays_for_a_try_for_which_all_are_tired()
    {
        foreach (int hero in Enumerable.Range(2, 8)) Give(RewardType.Character, hero, 1);
        // The filter runs lazily, just before each weapon is given. It goes through the numbers
        // and not through dicWeapon, so the dictionary may grow meanwhile.
        foreach (int weapon in Enumerable.Range(1, 12).Where(id => !Net.dicWeapon.ContainsKey(id))) Give(RewardType.Weapon, weapon, 1);
        Give(RewardType.Item, VarnoConst.ITEMID_FREE_JEWEL, 1000);
        // Uses up one try and tires those who fought, so that there is one to buy back.
        Push(0);
        WorldBossEventUI page = Open<WorldBossEventUI>("UI_WORLDBOSSEVENT", ui => ui.Setup());
        Until(() => Read(page, "TextChallengeNum") == "4/5");
        page.OnAddChallengeNum();
        ChargeStaminaUI shop = Shown<ChargeStaminaUI>("UI_ChargeStamina");
        shop.OnClickBuy();
        Until(() => Read(page, "TextChallengeNum") == "5/5");

        // Ten weapons are rested, which is enough for those five.
        int crystals = Player.GetTotalJewel();
        shop.OnClickBuy();
        // The second purchase ends in a tip: neither the tries nor the crystals may change.
        Shown<TipUI>("UI_Tip");
        Assert.Equal(("5/5", crystals), (Read(page, "TextChallengeNum"), Player.GetTotalJewel()));
    }

    [Fact]
    public void Friends_see_that_somebody_is_on_the_hill()
    {
        WorldBossEventUI page = Open<WorldBossEventUI>("UI_WORLDBOSSEVENT", ui => ui.Setup());
        Until(() => Read(page, "TextChallengeNum") == "5/5");
        page.OnGoToGoCheckUI();
        Shown<GoCheckUI>("UI_GoCheck").OnGoBattle();
        // The stage has to be open before others can see the player fighting.
        Until(() => Save.OpenStageID != 0);
        Assert.Equal(UserStatus.Fighting, SeenAs());
    }

    /// <summary>The game has been started anew, and nobody has opened the page yet.</summary>
    [Fact]
    public void What_the_hill_has_left_for_the_player_is_marked_at_home_from_the_start_on()
    {
        // Finds the cell by its first text. Single throws if there is no such cell, so a missing
        // cell can't pass for an unmarked one.
        bool IsMarked() => UI.Find(HometopUI.Id)!.SceneObject.GetAllBelow<EventCell>().Single(cell => cell.SceneObject.GetBelow<Text>()!.Value == "The Walking Hill").Transform.Find("Hint")!.SceneObject.IsOn;
        Login();
        UI.Find(HometopUI.Id)!.OnUpdateHometopData();
        Assert.False(IsMarked());
        Push(60000);
        // The battle alone doesn't renew what home knows. The second login does, and the mark has
        // to appear without the page being opened.
        Login();
        Until(IsMarked);
    }

    [Fact]
    public void A_hero_on_two_fronts_is_asked_about_before_anything_else()
    {
        // Both battles are fought by the same hero, which is what the question is about.
        Win(Yard, 50000);
        Win(Letter, 40000);
        TotalWarUI page = Open<TotalWarUI>("UI_TotalWar", ui => ui.Setup());
        TotalWarReplaceUI question = Shown<TotalWarReplaceUI>("UI_TotalWarReplace");
        Assert.Equal(("The Urgent Letter", "The Full Yard"), (Read(question, "textFront"), Read(question, "textFront", 1)));
        // Escape must not put the question off.
        Assert.Equal(VarnoUIBase.EscapeEvent.NONE, question._EscapeEvent);
        question.OnConfirmReplace();
        Assert.Equal(SystemSE.OK, AudioManager.Instance.LastSystemSE.Cue);
        // The later battle counts and the earlier one is dropped, though it brought more: 40,000
        // stays and the 50,000 of the Yard becomes 0.
        Until(() => Read(page, "ScoreText") == "40,000");
        Gone(question);
        Assert.Equal(("0", "40,000"), (Read(page, "textScore"), Read(page, "textScore", 1)));

        // Whoever reads about a front goes on reading about it when a new day begins. The best battle comes first.
        page.OnClickBattleRecord();
        TotalWarRecordUI records = Shown<TotalWarRecordUI>("UI_TotalWarRecord");
        records.OnTab(1);
        // Another hero with a changed weapon fights the second battle at the Letter, so both count
        // there: 40,000 + 50,000 = 90,000.
        Give(RewardType.Character, 3);
        Ask(new CharacterStandbyReq { CharacterId = 3 });
        Ask(new WeaponWieldReq { WeaponID = Net.playerInfo.netPlayerInfo!.SubWeaponID, WieldPart = 1 });
        Win(Letter, 50000);
        // The records stay open on their tab while the day changes, and the new sum has to show up
        // there.
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CHANGE_DAY);
        Until(() => Read(records, "TitleScoreText") == "90,000");
        Assert.Equal(("50,000", "40,000"), (Read(records, "RecordScoreText"), Read(records, "RecordScoreText", 1)));
        records.OnClickCloseBtn();
        Gone(records);

        page.OnClickBType(2);
        page.OnGoToGoCheck();
        Shown<VarnoUIBase>("UI_GoCheck");
        // The chosen front goes along into the battle together with the way back.
        Assert.Equal((StageHelper.STAGE_END_GO.TOTALWAR, 2), (StageHelper.Instance.nStageEndGoUI, Game.Rooms.VarnoBattleServerManager.Instance.nCurrentTotalWarType));
    }

    [Fact]
    public void Nobody_is_asked_about_the_battles_of_last_week()
    {
        Win(Yard, 50000);
        Win(Letter, 40000);
        Open<TotalWarUI>("UI_TotalWar", ui => ui.Setup());
        TotalWarReplaceUI question = Shown<TotalWarReplaceUI>("UI_TotalWarReplace");
        WallClock.Set(WallClock.UtcNow.AddDays(7));
        // Nobody answers the question: it has to close by itself once its week is over.
        Gone(question);
    }
}
