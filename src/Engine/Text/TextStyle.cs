namespace Varno.Engine;

/// <summary>Where the lines of a text stand in its width.</summary>
public enum TextAlign
{
    /// <summary>At the left.</summary>
    Left,
    /// <summary>In the middle.</summary>
    Center,
    /// <summary>At the right.</summary>
    Right,
}

/// <summary>Where a text stands in its height.</summary>
public enum TextAnchor
{
    /// <summary>At the top.</summary>
    Top,
    /// <summary>In the middle.</summary>
    Middle,
    /// <summary>At the bottom.</summary>
    Bottom,
}

/// <summary>What a text does that is longer than its place.</summary>
public enum Overflow
{
    /// <summary>Goes on in the next line.</summary>
    Wrap,
    /// <summary>Runs over the edge.</summary>
    Overflow,
    /// <summary>Ends in three dots.</summary>
    Ellipsis,
    /// <summary>One line that shrinks to three quarters. What is longer takes two where there is room for them, or else ends in three dots.</summary>
    Shrink,
}

/// <summary>How a text looks; the theme names these.</summary>
/// <param name="Initial">The colour of the initial, which is then larger than the other letters.</param>
public readonly record struct TextStyle(float Size, bool Bold = false, bool Lean = false, Color? EdgeColor = null, float EdgeWidth = 0, float LetterSpacing = 0, float LineSpacing = 1, Color? Initial = null);
