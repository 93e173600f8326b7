using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Somebody leaves the game alone in the middle of a stage.</summary>
public sealed class AwayTests : ServedGame
{
    [Fact]
    public void After_a_night_the_fight_is_still_there_and_nobody_is_called_home()
    {
        Start();
        Login();
        Until(() => Desktop.Travel.To(Data.STAGE_TABLE_DICT[111], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        AppEvents.Pause(true);
        Frames();
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        AppEvents.Pause(false);
        Until(() => GameServerService.Instance.DayChange && VarnoGameManager.Instance.IsLogin);
        Assert.False(UI.IsOpen(CommonUI.Urgent));
        Assert.True(UI.IsOpen(StageScreens.BattleSetting));
        Assert.NotNull(StageUpdate.GetMainPlayerVC());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fight_waits_for_whoever_writes_in_another_window(bool sinceItLoads)
    {
        Start();
        Login();
        if (sinceItLoads) AppEvents.Focus(false);
        Until(() => Desktop.Travel.To(Data.STAGE_TABLE_DICT[111], Servers));
        if (!sinceItLoads)
        {
            Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
            AppEvents.Focus(false);
        }
        Until(() => VarnoGameManager.Instance.IsGamePause, 60);
        AppEvents.Focus(true);
        Frames();
        Assert.True(UI.IsOpen(StageScreens.BattleSetting));
        Frames(60);
        // Enter goes on, and pauses, too: whoever strikes it twice wants to get on.
        for (int frame = 0; frame < 90; frame++)
        {
            Keyboard.Feed("Enter", frame is < 3 or >= 15 and < 18);
            Frames();
        }
        Assert.False(VarnoGameManager.Instance.IsGamePause);

        // So it does for whoever has given it to the pause itself.
        KeyInput.Bind(nameof(ButtonId.START), "None", "None");
        KeyInput.Bind(nameof(ButtonId.OPTION), "Enter", "None");
        Keyboard.Feed("Enter", true);
        Until(() => VarnoGameManager.Instance.IsGamePause, 5);
    }
}
