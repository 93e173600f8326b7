namespace Varno.Shared;

/// <summary>The languages of the game; the numbers are stored with settings and saves.</summary>
public enum Language : short
{
    Unknown, ChineseTraditional, ChineseSimplified, Japanese, English, Thai, French, GER, RUS, SPA, POR, KOR,
}
