using Varno.Screens.LoginBonus;
using Varno.Screens.Rewards;

namespace Varno.Screens.Tests;

public class RewardTests : ScreenFixture
{
    [Fact]
    public void Rewards_come_one_by_one_and_only_then_the_popup_closes()
    {
        List<NetRewardInfo> rewards = [.. Enumerable.Range(1, 8).Select(i => new NetRewardInfo { RewardType = (sbyte)RewardType.Item, RewardID = i == 3 ? 987654 : 1, Amount = i })];
        RewardPopopUI popup = Open<RewardPopopUI>("UI_RewardPopup", ui => ui.Setup(rewards, 0));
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
    public void A_login_bonus_stamps_today_before_it_lets_go()
    {
        int closed = 0;
        List<MISSION_TABLE> days = [.. VarnoDataManager.Instance.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE == (int)MissionType.LoginBouns)];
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
}
