using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Two games share a stage.</summary>
[Trait("takes", "long")]
public sealed class SharedStageTests : SharedGame
{
    private static Tourist NewTourist() => new(Environment.GetEnvironmentVariable("VARNO_ASSETS")!);

    /// <summary>Whatever still moves, both come to the same battle again.</summary>
    private void AssertAlike()
    {
        for (int i = 0; i < 60; i++) Other!.Frame(() => Frames());
        Both(() => FightState.Now() is var here && Other!.Now.State is var there && here[here.IndexOf(' ')..] == there[there.IndexOf(' ')..], 15);
    }

    [Fact]
    public void Two_players_see_the_same_battle_to_its_end()
    {
        Meet();
        AssertAlike();
        string start = FightState.Now();
        Do("hold Right", "wait 1", "release Right");
        AssertAlike();
        Assert.NotEqual(start, FightState.Now());

        // The host's clock counts for both.
        StageUpdate stage = StageResManager.GetStageUpdate()!;
        stage.fStageUseTime += 60;
        Other!.Say("play 300 within 400");
        Tourist tourist = NewTourist();
        Both(() => tourist.Go(300), 400);
        Assert.True(StageUpdate.IsRewardUI(), tourist.Whereabouts);
        Both(() => Other.Now.Task == "idle", 60);
        Do(FormattableString.Invariant($"read {(int)stage.fStageUseTime / 60}:{(int)stage.fStageUseTime % 60:00}"));
    }

    [Fact]
    public void Whoever_is_left_leads_and_reaches_the_end()
    {
        Meet(guestLeads: true);
        Tourist tourist = NewTourist();
        Both(() => tourist.Go(5), 10);
        Assert.False(StageUpdate.bIsHost);
        Other!.Dispose();
        Until(() => StageUpdate.bIsHost, 15);
        for (int i = 0; i < 400 * 60 && !tourist.Go(300); i++) Frames();
        Assert.True(StageUpdate.IsRewardUI(), tourist.Whereabouts);
    }

    [Fact]
    public void Whoever_starts_the_game_anew_is_back_in_the_battle()
    {
        Meet();
        Tourist tourist = NewTourist();
        Both(() => tourist.Go(8), 10);
        tourist.Go(0);
        Other!.Dispose();
        Frames(6 * 60);
        Other = new Guest(Servers.Address, Folder + "-guest");
        Both(() => Other.Now.State.StartsWith("guest", StringComparison.Ordinal) && Other.Now.State.Count(c => c == '@') >= 2 && !StageUpdate.bWaitReconnect, 200);
        for (int i = 0; i < 300; i++) Other.Frame(() => Frames());
        AssertAlike();
    }

    [Fact]
    public void Two_players_fight_each_other()
    {
        Meet(Courtyard);
        AssertAlike();
        // An arrow leads to a rival beyond the edge of the picture.
        Assert.Contains(Scenes.FindAll<FoeHint>(), arrow => arrow.IsWorking);
        Do("put 9 3", "hold A");
        Both(() => !Scenes.FindAll<FoeHint>().Any(arrow => arrow.IsWorking), 10);
        Both(() => StageUpdate.GetMainPlayerVC() is { } own && own.Hp < own.MaxHp, 60);
        Do("release A");
        AssertAlike();
    }
}
