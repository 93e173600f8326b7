namespace Varno.Game.Tests;

/// <summary>Missions between client and server, by the game's own tables.</summary>
public sealed class MissionDayTests : ServedPlayer
{
    private static MissionHelper Missions => MissionHelper.Instance;

    [Fact]
    public void Every_day_has_its_present()
    {
        Assert.Equal(1, Missions.GetMissionCounter(9001));
    }
}
