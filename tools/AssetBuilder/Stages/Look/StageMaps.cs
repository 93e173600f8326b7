namespace Varno.AssetBuilder;

/// <summary>Pages that tell of a stage stand before the map of its area. The stage's theme names that, so that no row has to.</summary>
internal sealed class StageMaps(Build build)
{
    public const string Word = "map";

    private readonly Dictionary<string, Source> _stages = build.Of("stage").ToDictionary(s => s.Name, StringComparer.Ordinal);
    private readonly Dictionary<string, Source> _themes = build.Of("theme").ToDictionary(s => s.Name, StringComparer.Ordinal);

    /// <summary>The map behind a stage, which is called as in its table; null where there is none.</summary>
    public string? Of(string stage)
    {
        // The first difficulty has no number in the file's name.
        Source? text = _stages.GetValueOrDefault(stage) ?? _stages.GetValueOrDefault(stage.Replace("_e1", "", StringComparison.Ordinal));
        while (text is not null && Said(text, "like") is { } other) text = _stages.GetValueOrDefault(other);
        Source? theme = text is null ? null : _themes.GetValueOrDefault(Said(text, "theme") ?? "");
        while (theme is not null && Said(theme, Word) is null) theme = _themes.GetValueOrDefault(StageTheme.LikeOf(theme));
        return theme is null ? null : Said(theme, Word);
    }

    private static string? Said(Source source, string word) => Array.Find(source.Text.Split('\n'), l => l.StartsWith(word + " ", StringComparison.Ordinal))?[(word.Length + 1)..].Trim();
}
