using System.Globalization;
using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>What stands in braces: the name of a cell, or sums and products of numbers and cells, with a number format behind a colon.</summary>
internal static partial class Braces
{
    public static string Fill(string text, TextLine line, Func<string, string> cell) =>
        text.Contains('{') ? Gap().Replace(text, m => Value(m.Groups[1].Value, m.Groups[2].Value, line, cell)) : text;

    private static string Value(string formula, string format, TextLine line, Func<string, string> cell)
    {
        if (format.Length == 0 && Name().IsMatch(formula)) return cell(formula);
        decimal sum = formula.Split('+').Sum(term => term.Split('*').Aggregate(1m, (product, factor) => product * Number(factor, line, cell)));
        return sum.ToString(format.Length > 0 ? format : "0.######", CultureInfo.InvariantCulture);
    }

    private static decimal Number(string factor, TextLine line, Func<string, string> cell)
    {
        string text = Name().IsMatch(factor) ? cell(factor) : factor;
        return decimal.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal number) ? number : throw line.Fault($"{factor} is no number");
    }

    [GeneratedRegex(@"\{([^{}:]+):?([^{}]*)\}")]
    private static partial Regex Gap();

    [GeneratedRegex(@"^[a-z]\w*(\.[a-z]\w*)?$")]
    private static partial Regex Name();
}
