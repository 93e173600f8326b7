namespace Varno.Content.Tests;

/// <summary>What stages hide, and who asks for it.</summary>
public sealed class SecretTests : ServedGame
{
    [Fact]
    public void Stages_hide_as_many_secrets_as_their_rows_promise()
    {
        Start();
        Login();
        string project = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(project, "Varno.slnx"))) project = Path.GetDirectoryName(project)!;
        // The hard stages hide what the others do.
        var hidden = Directory.EnumerateFiles(Path.Combine(project, "assets/stages"), "stage*.stage", SearchOption.AllDirectories)
            .ToDictionary(f => Path.GetFileNameWithoutExtension(f), f => File.ReadLines(f).Count(l => l.Length > 2 && l[1..].StartsWith(" secret", StringComparison.Ordinal)));
        STAGE_TABLE[] story = [.. Data.STAGE_TABLE_DICT.Values.Where(s => s.n_TYPE == (int)StageType.Scenario)];
        Assert.All(story, s => Assert.Equal(hidden[s.s_STAGE.Split("_e")[0]], s.n_SECRET));
        Assert.Equal(story.Sum(s => s.n_SECRET), Data.MISSION_TABLE_DICT.Values.Where(m => m.n_CONDITION == (int)MissionCondition.SecretStageStartCollectionReached).Max(m => m.n_CONDITION_X));
    }
}
