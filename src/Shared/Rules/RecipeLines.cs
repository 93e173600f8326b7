namespace Varno.Shared;

/// <summary>The eight lines of a hero's recipe: three are known, five are drawn, and these can be lent.</summary>
public static class RecipeLines
{
    public const int Known = 3, All = 8;

    /// <summary>How likely a drawn line comes along when it is lent, in hundredths of a percent.</summary>
    public static int Chance(int slot, bool isHelped, Func<string, int> constant) =>
        slot is > Known and <= All ? constant($"DNA_INHERIT_{slot}") + (isHelped ? constant("DNA_PROBABILITY_UP") : 0) : 0;
}
