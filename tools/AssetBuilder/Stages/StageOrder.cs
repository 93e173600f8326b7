namespace Varno.AssetBuilder;

/// <summary>What a letter of a stage's picture does: its line, and the indented lines below it.</summary>
internal sealed record StageOrder(char Letter, StageLine Line)
{
    public List<StageLine> Steps { get; } = [];
    /// <summary>The word that says what it is, such as "foe" or "lift".</summary>
    public string Kind => Line[1];
}
