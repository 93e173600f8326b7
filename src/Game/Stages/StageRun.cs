namespace Varno.Game.Stages;

/// <summary>One battle as the rest of the game sees it: whoever starts it says what is to be played, the battle says what came of it.</summary>
public sealed class StageRun
{
    static StageRun() => Statics.OnReset(() => Current = new());

    /// <summary>The battle that runs or begins next, else the last one.</summary>
    public static StageRun Current { get; set; } = new();

    /// <summary>The stage's file.</summary>
    public string StageKey { get; init; } = "";
    public int Difficulty { get; init; }
    public StageMode Mode { get; init; }
    /// <summary>This client decides what the foes do, as always when nobody else plays.</summary>
    public bool IsHost { get; set; } = true;
    /// <summary>Several players share the stage.</summary>
    public bool IsCoop { get; set; }
    /// <summary>Players fight each other.</summary>
    public bool IsPvp { get; set; }

    /// <summary>The result covers the stage.</summary>
    public bool IsResultShown { get; set; }
    /// <summary>Points, damage, things or seconds, in stages that are played for them.</summary>
    public int Score { get; set; }
    /// <summary>By how much each side is ahead, the left one first, where rivals fight for a flag.</summary>
    public int[]? FlagPoints { get; set; }
    /// <summary>What the server says about the end, for the result screen.</summary>
    public List<string> Results { get; } = [];
}
