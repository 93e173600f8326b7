namespace Varno.Shared;

/// <summary>The colours of cards, one bit each.</summary>
[Flags]
public enum CardColorType
{
    None = 0, Red = 1, Yellow = 2, Blue = 4, Green = 8, Gray = 16,
}
