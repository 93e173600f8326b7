using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>The tourist plays every stage from its start to its end, without a window and as fast as he can. An arena ends with a duel, and is left out.</summary>
[Trait("takes", "55 s")]
public sealed class PlayedStageTests : ServedGame
{
    /// <summary>He takes up to twice the expected time: the Wardens of the rush let him wait longest.</summary>
    private const float Patience = 2.5f;

    private static readonly string Assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";
    /// <summary>A part of a name, for whoever works on one stage.</summary>
    private static readonly string Only = Environment.GetEnvironmentVariable("VARNO_STAGE") ?? "";

    /// <summary>Other luck, for whoever wants to see a stage more than once.</summary>
    private static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("VARNO_SEED") ?? "1");

    /// <summary>Pictures a second, for whoever wants to see a stage as slow devices show it.</summary>
    private static readonly float Pictures = int.Parse(Environment.GetEnvironmentVariable("VARNO_PICTURES") ?? "60");

    /// <summary>The names of the stages' texts; those of difficulty 1 say nothing about it. VARNO_PART=2/6 takes the second of six parts, so that several processes share the work.</summary>
    public static TheoryData<string> Stages()
    {
        string project = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(project, "Varno.slnx"))) project = Path.GetDirectoryName(project)!;
        int[] part = [.. (Environment.GetEnvironmentVariable("VARNO_PART") ?? "1/1").Split('/').Select(int.Parse)];
        return [.. Directory.EnumerateFiles(Path.Combine(project, "assets/stages"), "*.stage", SearchOption.AllDirectories)
            .Where(f => Path.GetFileName(Path.GetDirectoryName(f)) != "sparring")
            .Select(f => Path.GetFileNameWithoutExtension(f)).Select(n => n.Contains("_e", StringComparison.Ordinal) ? n : n + "_e1")
            .Where(n => n.Contains(Only, StringComparison.Ordinal)).Order(StringComparer.Ordinal)
            .Where((_, i) => i % part[1] == part[0] - 1)];
    }

    /// <summary>The story in difficulty 1, or whatever somebody works on.</summary>
    public static TheoryData<string> StagesForAnybody() => Only.Length > 0 ? Stages() : [.. Stages().Select(s => s.Data).Where(n => n.EndsWith("_e1", StringComparison.Ordinal) && string.CompareOrdinal(n, "stage01_07") < 0)];

    [Theory, MemberData(nameof(Stages))]
    public void A_stage_can_be_played_to_its_end_in_time(string name)
    {
        int time = Enter(name);
        var tourist = new Tourist(Assets);
        var referee = new Referee();
        while (!tourist.Go(time))
        {
            Frames(1, 1 / Pictures);
            referee.Look();
        }
        Assert.True(StageUpdate.IsRewardUI(), $"{name} isn't over after {time} s: {Scene(tourist)}");
        AudioManager sounds = AudioManager.Instance;
        Assert.True(Enumerable.Range(0, AudioManager.MaxVCPNum).Select(_ => sounds.GetAPoint()).Distinct().Count() == AudioManager.MaxVCPNum, "something of the stage is heard under the result");
        Faults.None(referee.Faults.Values);
    }

    /// <summary>He may lose time and health. But within a minute he gets on, gets somewhere else, hits somebody or is hit.</summary>
    [Theory, MemberData(nameof(StagesForAnybody))]
    public void Whoever_plays_badly_never_gets_stuck(string name)
    {
        const float longest = 60, somewhereElse = 8;
        int time = Enter(name);
        var tourist = new Tourist(Assets) { Hands = new(Seed) };
        var referee = new Referee();
        (float Nearest, int Foes) last = default;
        Vector3 place = default;
        double since = GameTime.Now;
        while (!tourist.Go(time))
        {
            Frames(1, 1 / Pictures);
            referee.Look();
            var now = (tourist.Nearest, Fight.Now.Foes.Sum(e => e.mEnemy?.Hp ?? 0));
            VarnoCharacter? hero = StageUpdate.GetMainPlayerVC();
            if (now != last || hero is not null && (hero.Hp < hero.MaxHp || Vector3.Distance(hero.Transform.Position, place) > somewhereElse))
                (last, place, since) = (now, hero?.Transform.Position ?? default, GameTime.Now);
            Assert.True(GameTime.Now - since < longest, $"{name}: {Scene(tourist)}");
        }
        Faults.None(referee.Faults.Values);
    }

    private static string Scene(Tourist tourist) =>
        tourist.Whereabouts + string.Concat(Fight.Now.Foes.Where(e => e.mEnemy is { Hp: > 0 }).Select(e => $"; {e.mEnemy!.SceneObject.Name} with {100L * e.mEnemy.Hp / e.mEnemy.MaxHp} % at {e.mEnemy.Transform.Position.X:0},{e.mEnemy.Transform.Position.Y:0}"));

    /// <summary>Goes there, and tells how many seconds he has.</summary>
    private int Enter(string name)
    {
        Start();
        STAGE_TABLE row = Data.STAGE_TABLE_DICT.Values.First(s => s.s_STAGE == name);
        WallClock.Set(OpenDay(row));
        Login();
        // As strong as the stage asks for.
        if (LevelFor(row) is > 1 and var level) Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP);
        Raise(row.n_CP);
        StageUpdate.Seed = (uint)Seed;
        Until(() => Travel.To(row, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is not null || UI.IsOpen(StoryScreens.Talk), 60);
        return (int)(Patience * Tourist.Ways(Assets, name).Expected);
    }
}
