using System.Globalization;
using Varno.Game.Stages;

namespace Varno.Screens.Stages;

/// <summary>The story's stages by area, and where each of them stands on its map.</summary>
internal static class StoryMap
{
    public const int Normal = 1, Hard = 2;

    /// <summary>For stages that say nothing themselves: x, y, then the way on: its pieces, its start, and of each piece direction and length.</summary>
    private static readonly string[] Usual =
    [
        "-600,235,4,-603,146,0,292.49,90,71.4,180,150.9,90,48.6", "-378,0,3,-272,0,90,35.7,180,95.4,90,31.5", "-100,90,5,4,98,90,67.9,0,183.6,-90,80,0,104.3,90,47.8",
        "150,-182,5,259,-179,90,80,180,215,-90,123.5,180,133.7,90,77.2", "400,162,3,400,72,0,417.8,90,253.8,180,102.1", "650,-143,1,0,0,0,0",
    ];

    /// <summary>A stage's place, and the way that leaves it.</summary>
    public readonly record struct Spot(Vector2 At, Vector2 Start, MapPathUI.ControlPoint[] Way);

    public static List<STAGE_TABLE> Stages(int area, int difficulty) =>
        [.. Data.STAGE_TABLE_DICT.Values.Where(s => s.n_TYPE == (int)StageType.Scenario && s.n_MAIN == area && s.n_DIFFICULTY == difficulty)];

    public static List<int> Areas(int difficulty) =>
        [.. Data.STAGE_TABLE_DICT.Values.Where(s => s.n_TYPE == (int)StageType.Scenario && s.n_DIFFICULTY == difficulty).Select(s => s.n_MAIN).Distinct()];

    /// <summary>A text that is too short leaves the stage at the usual place, without a way.</summary>
    public static Spot SpotOf(STAGE_TABLE stage, int place)
    {
        string text = stage.s_PATH is "" or "null" ? Usual.ElementAtOrDefault(place) ?? "" : stage.s_PATH;
        float[] n = [.. text.Split(',').Select(part => float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : 0)];
        if (n.Length < 5) return new(new(250 * place - 600, 0), default, []);
        int pieces = Math.Clamp((int)n[2], 0, (n.Length - 5) / 2);
        return new(new(n[0], n[1]), new(n[3], n[4]), [.. Enumerable.Range(0, pieces).Select(k => new MapPathUI.ControlPoint(n[5 + 2 * k], n[6 + 2 * k]))]);
    }

    /// <summary>The stage that the player has yet to clear, or else one that still keeps a star; null once there is none. Hard ones open only when the story has been told.</summary>
    public static STAGE_TABLE? Next
    {
        get
        {
            STAGE_TABLE[] stages = [.. Tables.GetListStageByType(StageType.Scenario).OrderBy(s => s.n_DIFFICULTY)];
            return Array.Find(stages, s => Net.dicStage.GetValueOrDefault(s.n_ID)?.netStageInfo is null or { ClearCount: 0 }) ?? Array.Find(stages, s => !StageHelper.Instance.HasAllStars(s));
        }
    }

    public static bool IsPlayed(STAGE_TABLE stage) => Net.dicStage.GetValueOrDefault(stage.n_ID)?.netStageInfo is not null;

    /// <summary>Whoever has just won the last stage of the area where the map stood finds the next one there, as long as nobody has played in it.</summary>
    public static void GoOnAfter(STAGE_TABLE won)
    {
        if (won.n_TYPE != (int)StageType.Scenario || Save.HowToGetStageID != 0 || (Save.LastSelectedStageID, Save.LastSelectedStageDifficulty) != (won.n_MAIN, won.n_DIFFICULTY)) return;
        if (Stages(won.n_MAIN, won.n_DIFFICULTY)[^1].n_ID == won.n_ID && HasJustOpened(won.n_MAIN + 1, won.n_DIFFICULTY)) Save.LastSelectedStageID = won.n_MAIN + 1;
    }

    /// <summary>Whether the way into an area is open, and nobody has taken it yet.</summary>
    private static bool HasJustOpened(int area, int difficulty) =>
        Stages(area, difficulty) is [var first, ..] && !IsPlayed(first) && Net.dicStage.GetValueOrDefault(StageEntry.Required(first))?.netStageInfo?.ClearCount >= 1;
}
