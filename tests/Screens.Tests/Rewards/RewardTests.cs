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
}
