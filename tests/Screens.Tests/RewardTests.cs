using Varno.Game.Events;
using Varno.Screens.LoginBonus;
using Varno.Screens.Rewards;

namespace Varno.Screens.Tests;

public class RewardTests : ScreenFixture
{
    [Fact]
    public void Rewards_come_one_by_one_and_only_then_the_popup_closes()
    {
        List<NetRewardInfo> rewards = [.. Enumerable.Range(1, 8).Select(i => new NetRewardInfo { RewardType = (sbyte)RewardType.Item, RewardID = i == 3 ? 987654 : 200000 + i, Amount = i })];
        rewards.Add(new() { RewardType = (sbyte)RewardType.Item, RewardID = 200001, Amount = 2 });     // more of the first
        RewardPopupUI popup = Open<RewardPopupUI>("UI_RewardPopup", ui => ui.Setup(rewards, 0));
        int Count() => popup.SceneObject.GetAllBelow<RewardPopupUIUnit>().Count();
        Assert.InRange(Count(), 1, 6);
        popup.OnClickCloseBtn();
        Assert.False(popup.IsLock);
        popup.OnClickScreen();                                  // hurries
        Frames(12);
        Assert.Equal(8, Count());
        Until(() => { popup.OnClickScreen(); return popup.IsLock; }, 2);
    }

    [Fact]
    public void A_mission_gives_its_rewards_in_the_colour_of_how_well_it_went()
    {
        List<NetRewardInfo> rewards = [new() { RewardType = (sbyte)RewardType.Item, RewardID = 1, Amount = 5 }];
        var colors = new HashSet<Color>();
        foreach (PopupTheme theme in Enum.GetValues<PopupTheme>())
        {
            NewRewardPopupUI popup = Open<NewRewardPopupUI>("UI_NewRewardPopup", ui =>
            {
                ui.Setup(rewards, 0, theme);
                ui.ChangeTitle("Perfect");
            });
            colors.Add(Part<Text>(popup, "titleText").Color);
            Assert.Equal((int)theme, Array.FindIndex([0, 1, 2], i => Part<Transform>(popup, "backgrounds", i).SceneObject.IsOn));
            Assert.Equal("Perfect", Part<Text>(popup, "titleText").Value);
            Until(() => { popup.OnClickScreen(); return popup.IsLock; });
            Gone(popup);
        }
        Assert.Equal(3, colors.Count);
    }

    /// <summary>He has hurried the result below it, and clicks on.</summary>
    [Fact]
    public void Whoever_clicks_on_sees_what_a_new_level_brings()
    {
        LvupUI level = Open<LvupUI>("UI_lvup", ui => ui.Play());
        Until(() => { level.OnClickCloseBtn(); return Part<CanvasGroup>(level, "canvasGroupInfo").Alpha == 1; });
        Frames(15);
        level.OnClickCloseBtn();
        Assert.False(level.IsLock);
        Frames(20);
        level.OnClickCloseBtn();
        Gone(level);
    }

    [Fact]
    public void A_login_bonus_stamps_today_before_it_lets_go()
    {
        int closed = 0;
        List<MISSION_TABLE> days = [.. Data.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE == (int)MissionType.LoginBouns)];
        LoginBonusLoopUI screen = Open<LoginBonusLoopUI>("UI_LoginBonusLoop", ui =>
        {
            ui.closeCB += () => closed++;
            ui.Setup(8, days);                                  // the ninth day is the second of a new round
        });
        int Stamps() => screen.SceneObject.GetAllBelow<LoginBonusUnit>().Count(u => u.SceneObject.GetAllBelow<Transform>().Any(t => t.SceneObject.Name == "stamp"));
        Until(() => Stamps() == 1);
        screen.OnClickCloseBtn();
        Assert.Equal((1, 0), (Stamps(), closed));
        Until(() => Stamps() == 2);
        Until(() => { screen.OnClickCloseBtn(); return closed > 0; });
        Frames(60);
        Assert.Equal(1, closed);
    }

    [Fact]
    public void An_event_without_picture_and_with_an_odd_date_still_hands_out_its_days()
    {
        List<MISSION_TABLE> days = [.. Enumerable.Repeat(new MISSION_TABLE { n_ITEMID_1 = 1, n_ITEMCOUNT_1 = 5 }, 9)];
        bool closed = false;
        LoginBonusSpecialUI screen = Open<LoginBonusSpecialUI>("UI_LoginBonusSpecial", ui =>
        {
            ui.closeCB += () => closed = true;
            ui.Setup(8, new EVENT_TABLE { s_IMG = "nobody_drew_it", s_BEGIN_TIME = "soon", s_END_TIME = "later" }, days);
        });
        Until(() => screen.SceneObject.GetAllBelow<LoginBonusUnit>().Count() == 9);
        Until(() => { screen.OnClickCloseBtn(); return closed; });
    }

    [Theory]
    [InlineData(14)]
    [InlineData(15)]
    [InlineData(31)]
    public void All_days_of_an_event_are_on_its_panel(int count)
    {
        List<MISSION_TABLE> days = [.. Enumerable.Repeat(new MISSION_TABLE { n_ITEMID_1 = 1, n_ITEMCOUNT_1 = 5 }, count)];
        LoginBonusSpecialUI screen = Open<LoginBonusSpecialUI>("UI_LoginBonusSpecial", ui =>
            ui.Setup(0, new EVENT_TABLE { s_IMG = "nobody_drew_it", s_IMG2 = "login_period_ember", s_BEGIN_TIME = "2026-12-01 00:00:00", s_END_TIME = "2027-01-01 00:00:00" }, days));
        Until(() => screen.SceneObject.GetAllBelow<LoginBonusUnit>().Count() == count);
        Assert.Equal("login_period_ember", Part<Image>(screen, "bgTime").Sprite!.Name);

        RectTransform panel = screen.Transform.FindDeep("gridParentRt")!.SceneObject.Rect!;
        Rect[] places = [.. screen.SceneObject.GetAllBelow<LoginBonusUnit>().Select(Place)];
        Assert.All(places, p => Assert.True(p.X >= panel.Rect.X && p.Y >= panel.Rect.Y && p.X + p.Width <= panel.Rect.X + panel.Rect.Width && p.Y + p.Height <= panel.Rect.Y + panel.Rect.Height));
        Assert.All(places, p => Assert.True(p.Width > 120));
        Assert.Equal(count, places.Select(p => (MathF.Round(p.X), MathF.Round(p.Y))).Distinct().Count());

        Rect Place(LoginBonusUnit day)
        {
            Rect own = day.SceneObject.Rect!.Rect;
            Vector3 from = panel.ToLocal(day.Transform.ToWorld(new(own.X, own.Y, 0))), to = panel.ToLocal(day.Transform.ToWorld(new(own.X + own.Width, own.Y + own.Height, 0)));
            return new(from.X, from.Y, to.X - from.X, to.Y - from.Y);
        }
    }

    [Fact]
    public void An_icon_tells_what_a_reward_stands_for()
    {
        const int Pack = 990001, Card = 77, Shard = 420001;
        ExtendDataHelper.Instance.ITEM_TABLE_DICT[Pack] = new() { n_ID = Pack, n_TYPE = (int)ItemType.GiftPack, n_TYPE_X = 1, f_VALUE_Y = Card, s_ICON = "icon_ITEM_000_000" };
        Data.CARD_TABLE_DICT[Card] = new() { n_ID = Card, n_TYPE = (int)CardColorType.Blue, s_ICON = "card_of_nobody" };
        int[] items = [1, Pack, Shard];
        RewardPopupUI popup = Open<RewardPopupUI>("UI_RewardPopup", ui => ui.Setup([.. items.Select(i => new NetRewardInfo { RewardType = (sbyte)RewardType.Item, RewardID = i, Amount = 1 })], 0));
        Until(() => popup.SceneObject.GetAllBelow<RewardPopupUIUnit>().Count() == 3);
        Frames(30);
        ItemIconWithAmount[] icons = [.. popup.SceneObject.GetAllBelow<ItemIconWithAmount>().Take(3)];
        // Nobody has drawn this card; the pack's own picture would be wrong.
        Assert.Equal(["icon_ITEM_000_000", "icons/unknown", "icon_ITEM_part_first_spark"], icons.Select(i => i.imgIcon.Sprite!.Name));
        Assert.Equal([false, false, true], icons.Select(i => i.Transform.FindDeep("imgPiece")!.SceneObject.IsOn));
    }
}
