using System.Globalization;

namespace Varno.Game;

/// <summary>Reads and chooses the options of a list by their text.</summary>
public static class DropDownExt
{

    public static void SelectValue(this Dropdown dropdown, int value) => dropdown.SelectValue(value.ToString(CultureInfo.InvariantCulture));

    public static void SelectValue(this Dropdown dropdown, string value)
    {
        int found = dropdown.Options.IndexOf(value);
        if (found < 0) Log.Error("Option not found : " + value);
        dropdown.Value = Math.Max(0, found);
    }
}
