using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Stages;

namespace Varno.Screens.Tests;

public class ResultTests : ScreenFixture
{
    private const int Stage = 121;

    private static StageEndRes Answer() => new()
    {
        DisplayExp = 40, DisplayMoney = 700, DisplayProf = 12,
        RewardEntities = new() { RewardList = [new() { RewardType = (sbyte)RewardType.Item, RewardID = VarnoConst.ITEMID_FREE_JEWEL, Amount = 20 }] },
    };

    [Fact]
    public void One_tap_shows_everything_and_the_next_leaves()
    {
        StageHelper.Instance.nLastStageID = Stage;
        int closed = 0;
        StageRewardUI? result = null;
        UI.Open(StageScreens.Reward, screen => (result = (StageRewardUI)screen).SetStageEndRes(Answer(), 80, 5), closed: () => closed++);
        Until(() => result is { IsLock: false });
        Frames(5);
        Assert.False(Part<Image>(result!, "star").SceneObject.IsOnInHierarchy);

        result!.GoToHome();
        Until(() => Part<Image>(result, "star", 2).SceneObject.IsOnInHierarchy);
        // The second condition wasn't met.
        Assert.Equal([true, false, true], Enumerable.Range(0, 3).Select(i => Part<Image>(result, "star", i).SceneObject.IsOnInHierarchy));
        Assert.Equal(["+40", "+700", "+12"], Enumerable.Range(0, 3).Select(i => Part<Text>(result, "textGain", i).Value));
        Assert.Single(result.SceneObject.GetAllBelow<StageRewardItem>());
        Frames(10);
        // The second half of a double click.
        result.GoToHome();
        Frames(30);
        Assert.Equal((false, 0), (result.IsLock, closed));
        result.GoToHome();
        result.GoToHome();
        Gone(result);
        Assert.Equal(1, closed);
    }

    [Fact]
    public void What_has_no_room_any_more_moves_into_the_picture()
    {
        StageHelper.Instance.nLastStageID = Stage;
        StageEndRes answer = Answer();
        foreach (int item in new[] { VarnoConst.ITEMID_FREE_JEWEL, VarnoConst.ITEMID_SWEEP, VarnoConst.ITEMID_CONTINUE, 200001, 210001, 310001, 100001 })
            answer.RewardEntities!.RewardList.Add(new() { RewardType = (sbyte)RewardType.Item, RewardID = item, Amount = 5 });
        StageRewardUI result = Open<StageRewardUI>("UI_STAGEREWARD", ui => ui.SetStageEndRes(answer, 80, 1));
        ScrollView things = Part<ScrollView>(result, "rewardView");
        result.GoToHome();
        Until(() => Part<Image>(result, "star").SceneObject.IsOnInHierarchy);
        // Both heaps of one kind lie there as one.
        Assert.Equal((7, 1f), (result.SceneObject.GetAllBelow<StageRewardItem>().Length, things.Normalized.X));
    }

    /// <summary>A friend who strikes on has gone home before this page opens, and has done his share all the same.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Companions_and_scores_have_their_places(bool wasSooner)
    {
        StageHelper.Instance.nLastStageID = Stage;
        StageRun.Current = new() { IsCoop = true };
        var setting = new NetSealBattleSettingInfo { CharacterList = [new() { CharacterID = 1 }], MainWeaponInfo = new() { WeaponID = 1 }, PlayerInfo = new() { Exp = 100 } };
        string[] names = ["Gone", "Mirela", "Third"];
        VarnoBattleServerManager.Instance.ListMemberInfo.AddRange(names.Select((name, i) => new Raw_MemberInfo(name, name, 0, setting) { nALLDMG = 100 + 200 * i, bInGame = i > 0 && !wasSooner, bSawEnd = i > 0 && wasSooner }));
        StageRewardUI result = Open<StageRewardUI>("UI_STAGEREWARD", ui => ui.SetStageEndRes(Answer(), 80, 1));
        result.GoToHome();
        Until(() => result.SceneObject.GetAllBelow<StageRewardPlayer>().Length == 1);
        StageRewardPlayer card = result.SceneObject.GetAllBelow<StageRewardPlayer>()[0];
        Assert.Equal(["Mirela", "75%"], new[] { "textName", "textShare" }.Select(part => card.Transform.FindDeep(part)!.SceneObject.Get<Text>()!.Value));
        Frames(40);
        Assert.InRange(((RectTransform)card.Transform).Rect.Width, 400, 500);
        result.GoToHome();
        Gone(result);

        StageRun.Current = new();
        Data.STAGE_TABLE_DICT[Stage].n_TYPE = (int)StageType.TimeAttack;
        result = Open<StageRewardUI>("UI_STAGEREWARD", ui => ui.SetStageEndRes(Answer(), 83.456f, 2));
        result.GoToHome();
        Until(() => Part<Text>(result, "textScore").Value == "01:23.456");
        Assert.False(Part<Image>(result, "star").SceneObject.IsOnInHierarchy);
    }

    /// <summary>The ranks before and after a season match. A step within a rank is no new rank.</summary>
    [Theory]
    [InlineData(1, 2, "sys_glow02")]
    [InlineData(3, 4, "sys_rankup")]
    [InlineData(2, 1, "sys_rankdown")]
    public void A_rank_is_heard(int before, int now, string cue)
    {
        StageHelper.Instance.nLastStageID = 900001;
        VarnoBattleServerManager room = VarnoBattleServerManager.Instance;
        (room.CurrentHunterRankTable, room.CurrentScore) = (Data.HUNTERRANK_TABLE_DICT[before], Data.HUNTERRANK_TABLE_DICT[now].n_PT_MAX);
        List<string> heard = [];
        Sounds.Began = (sound, _) => heard.Add(sound.Name);
        UI.Open(RoomScreens.DuelResult, screen => screen.Setup(1, 300));
        Until(() => heard.Contains(cue));
        Frames(2 * 60);
        Assert.Equal([cue], heard.Where(sound => sound is "sys_glow02" or "sys_rankup" or "sys_rankdown"));
    }

    [Fact]
    public void A_time_and_a_count_end_at_their_value()
    {
        var time = new ResultScore("", "", 83456, true);
        Assert.Equal(("00:00.000", "01:23.456"), (time.Text(0), time.Text(1)));
        StageRun.Current.Results.AddRange(["FinalScore12", "RecordFlag2", "FinalScore3400"]);
        Assert.Equal((3400, 2, null), (ResultScore.Said("FinalScore"), ResultScore.Said("RecordFlag"), ResultScore.Said("Nothing")));
    }
}
