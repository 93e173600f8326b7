namespace Varno.Game;

public static class StoryScreens
{
    public static readonly ScreenId<ITalkScreen> Talk = new("UI_Dialog");
}

/// <summary>Plays one talk of the story and tells its end.</summary>
public interface ITalkScreen
{
    /// <summary>The player would rather not hear the rest.</summary>
    bool IsSkipped { get; }
    /// <summary>Hears of each line as it begins.</summary>
    Action<SCENARIO_TABLE>? LineBegins { set; }
    void Setup(int idx, Callback? cb);
}
