using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>The tourist plays every stage from its start to its end, without a window and as fast as he can.</summary>
public sealed class PlayedStageTests : ServedGame
{
    private static readonly string Assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";

    /// <summary>By the names of the stages' texts; those of difficulty 1 say nothing about it.</summary>
    public static TheoryData<string> Stages()
    {
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Varno.slnx"))) folder = Path.GetDirectoryName(folder)!;
        return [.. Directory.EnumerateFiles(Path.Combine(folder, "assets/stages"), "*.stage", SearchOption.AllDirectories)
            // An arena ends with a duel.
            .Where(f => Path.GetFileName(Path.GetDirectoryName(f)) != "sparring")
            .Select(f => Path.GetFileNameWithoutExtension(f)).Select(n => n.Contains("_e", StringComparison.Ordinal) ? n : n + "_e1").Order(StringComparer.Ordinal)];
    }

    [Theory]
    [MemberData(nameof(Stages))]
    public void A_stage_can_be_played_to_its_end_in_time(string name)
    {
        foreach (string content in new[] { "Varno.Content.Heroes", "Varno.Content.Bosses", "Varno.Content.Mobs" }) System.Reflection.Assembly.Load(content);
        // A Saturday: some festivals are on only then.
        WallClock.Set(new(2026, 12, 26, 12, 0, 0));
        Start();
        Login();
        STAGE_TABLE row = Data.STAGE_TABLE_DICT.Values.First(s => s.s_STAGE == name);
        if (row.n_RANK > 1) Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[row.n_RANK - 1].n_TOTAL_RANKEXP);
        StageUpdate.Seed = 1;
        Until(() => Travel.To(row, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is not null, 60);
        int time = 2 * Tourist.Ways(Assets, name).Expected;
        var tourist = new Tourist(Assets);
        while (!tourist.Go(time)) Frames();
        Assert.True(StageUpdate.IsRewardUI(), $"{name} isn't over after {time} s: {tourist.Whereabouts}");
    }
}
