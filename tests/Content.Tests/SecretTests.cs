using Varno.Battle;
using Varno.Desktop;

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

    /// <summary>On floors of different heights: whoever stands on one isn't in it.</summary>
    [Theory]
    [InlineData("stage01_0102_e1")]
    [InlineData("stage01_0206_e1")]
    [InlineData("stage01_0601_e1")]
    public void Whoever_takes_a_secret_is_told(string stage)
    {
        const int pieceOfMoon = 960005;
        Start();
        Login();
        Until(() => Travel.To(Data.STAGE_TABLE_DICT.Values.First(s => s.s_STAGE == stage), Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        MapObjEvent piece = Fight.Now.Events.OfType<MapObjEvent>().First(e => e.Lists.listMutliMove.Exists(m => m.nIntParam1 == pieceOfMoon));
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        hero.vLastMovePt = piece.Transform.Position - new Vector3(0, 0.6f, 0);
        hero.Controller.SetLogicPosition(new(hero.vLastMovePt));
        Until(() => BattleInfoUI.Instance!.SceneObject.GetAllBelow<Text>().Any(text => text.Value == Texts.GetStr("HINT_MOON")), 2);
    }
}
