using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>A changed game that leads a duel says in its middle that it has won. Whoever fights on there must not lose by a line that breaks for a moment.</summary>
[Trait("takes", "long")]
public sealed class ClaimedDuelTests : SharedGame
{
    /// <summary>What travels when whoever leads says how a battle has ended.</summary>
    private const int StageWords = 3, Decided = 14;

    [Theory]
    [InlineData("never")]
    [InlineData("before the break")]
    [InlineData("during the break")]
    public void A_word_in_the_middle_of_a_duel_wins_nothing(string claims)
    {
        Meet(Courtyard);
        PlayOn(3);
        Assert.True(StageUpdate.bIsHost);
        string guest = Guest;
        if (claims == "before the break") Claim();
        PlayOn(8);
        Assert.StartsWith("guest", Other!.Now.State);
        Lines.Cut(guest);
        if (claims == "during the break")
        {
            Both(() => !Room.CheckPlayerIsInGame(guest), 20);
            Claim();
        }
        PlayOn(12);
        // The changed game reports its win, and asks what the servers say.
        string room = PlayerNetManager.IdIn(Room.goStageData!.Room);
        Net.Send(new StageEndReq { StageID = Courtyard, Result = (sbyte)StageResult.Win, KillCount = 3 }, _ => { });
        PlayOn(1);
        DuelEndRes? end = null;
        Net.Send(new DuelEndReq { RoomID = room }, answer => end = answer);
        Both(() => end is not null, 10);
        Assert.True(end!.End != DuelEnd.Won, $"the servers: settled {end.IsSettled}, for who has claimed it {end.End}; there: {Other.Now}");
    }

    private static void Claim() => StageUpdate.SyncStageObj(StageWords, Decided, $"{Room.GetMainPlayerTeam()},1,{new BattleState(StageResManager.GetStageUpdate()!).Write(isOver: true)}");
}
