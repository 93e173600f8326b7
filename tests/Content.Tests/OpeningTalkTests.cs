using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Some stages open with a talk, before anybody is there.</summary>
public sealed class OpeningTalkTests : ServedGame
{
    [Theory]
    [InlineData(511, true)]
    [InlineData(512, false)]
    public void Only_who_is_there_for_the_first_time_hears_of_a_stage_before_he_comes(int stage, bool talks)
    {
        Enter(stage);
        Frames(120);
        Assert.Equal((talks, !talks), (UI.IsOpen(StoryScreens.Talk), StageUpdate.GetMainPlayerVC() is not null));
        if (talks)
        {
            // However long one reads, whoever rolls there waits.
            Vector3[] Places() => [.. Fight.Now.Foes.Select(foe => foe.mEnemy!.Transform.Position)];
            Vector3[] places = Places();
            Frames(900);
            Assert.Equal(places, Places());
            Assert.False(BattleInfoUI.Instance!.Transform.FindDeep("go")!.SceneObject.IsOn);
        }
        var tourist = new Tourist(Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "");
        Until(() => !tourist.Go(60) && StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        Assert.False(UI.IsOpen(StoryScreens.Talk));
    }

    [Fact]
    public void Whoever_strikes_the_jump_key_fast_gets_through_it()
    {
        Enter(511);
        Assert.True(UI.IsOpen(StoryScreens.Talk));
        for (int stroke = 0; stroke < 60; stroke++)
        {
            Keyboard.Feed("Space", stroke % 2 == 0);
            Frames(6);
        }
        Assert.False(UI.IsOpen(StoryScreens.Talk));
    }

    private void Enter(int stage)
    {
        Start();
        Login();
        STAGE_TABLE row = Data.STAGE_TABLE_DICT[stage];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[row.n_RANK - 1].n_TOTAL_RANKEXP);
        Until(() => Travel.To(row, Servers));
        Until(() => UI.IsOpen(StoryScreens.Talk) || StageUpdate.GetMainPlayerVC() is not null, 60);
    }
}
