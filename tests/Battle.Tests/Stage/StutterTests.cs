namespace Varno.Battle.Tests;

/// <summary>When this game has stuttered, a friend's hero is suddenly a long way on. He has walked it all the same.</summary>
public sealed class StutterTests : BattleFixture
{
    private const string Street = """
        ................................
        ................................
        ................................
        ................................
        ................................
        ................................
        ..@.......F.....P.............E.
        ################################
        ################################
        """;
    private const string Friend = "friend";
    private const float From = 5, Pace = 0.3f;

    /// <summary>He comes, and then tells of so many steps at once.</summary>
    private void Walk(int steps, float pace)
    {
        InputStorage.Instance.AddInputData(Friend);
        var friend = Make<VarnoNetCharacter>(From, 2, hero =>
        {
            (hero.UserID, hero.sPlayerID, hero.sNetSerialID) = (Friend, Friend, Friend);
            (hero.PlayerWeapons, hero.PlayerSkills) = ([new(), new()], [new(), new()]);
        });
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYERBUILD_PLAYER_NETCTRLON, Friend, false);
        int number = 1;
        void Tell(float x) => friend.RecvNetworkRuntimeData(new InputInfo { nRecordNO = number++, UpdatePos = new(x, 2, 0), tVcSyncData = new() });
        Until(() =>
        {
            Tell(From);
            return !friend.LockInput && friend.CurMainStatus == HeroStatus.MainStatus.IDLE;
        });
        Frames(60);
        for (int i = 1; i <= steps; i++) Tell(From + i * pace);
        Frames(60);
        Assert.InRange(friend.Transform.Position.X, From + steps * pace - 1, From + steps * pace + 1);
    }

    [Theory]
    [InlineData("F fight\n  wave dummy P")]
    [InlineData("F script\n  call P\nP event CALL_EVENT_ID nType=77")]
    [InlineData("F event CALL_EVENT_ID nType=77")]
    [InlineData("F item gift")]
    public void Whatever_waits_for_somebody_notices_him(string line)
    {
        Play(line.Contains('P') ? Street : Street.Replace('P', '.'), line + "\nE end");
        Walk(60, Pace);
        Assert.True(Foes.Any() || Calls.Contains(77) || Struck.Contains(Gift));
    }

    [Fact]
    public void Whoever_was_brought_somewhere_has_passed_nothing()
    {
        Play(Street, "F fight\n  wave dummy P\nE end");
        Walk(1, 60 * Pace);
        Assert.Empty(Foes);
    }
}
