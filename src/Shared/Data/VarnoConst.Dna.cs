namespace Varno.Shared;

/// <summary>DNA.</summary>
public static partial class VarnoConst
{
    /// <summary>DNA points (ITEMID_DNA_POINT) needed for a DNA link once a target character is chosen.</summary>
    public static int DNA_IMPORT_COST { get; set; }
    /// <summary>Inherit chance of a DNA link skill in slot 4 to 8, in hundredths of a percent (shown as value / 100 "%", integer division).</summary>
    public static int DNA_INHERIT_4 { get; set; }
    /// <summary>Inherit chance of a DNA link skill in slot 4 to 8, in hundredths of a percent (shown as value / 100 "%", integer division).</summary>
    public static int DNA_INHERIT_5 { get; set; }
    /// <summary>Inherit chance of a DNA link skill in slot 4 to 8, in hundredths of a percent (shown as value / 100 "%", integer division).</summary>
    public static int DNA_INHERIT_6 { get; set; }
    /// <summary>Inherit chance of a DNA link skill in slot 4 to 8, in hundredths of a percent (shown as value / 100 "%", integer division).</summary>
    public static int DNA_INHERIT_7 { get; set; }
    /// <summary>Inherit chance of a DNA link skill in slot 4 to 8, in hundredths of a percent (shown as value / 100 "%", integer division).</summary>
    public static int DNA_INHERIT_8 { get; set; }
    /// <summary>Increase of that chance, in the same unit, when the special DNA item is used (shown as (chance + value) / 100 "%").</summary>
    public static int DNA_PROBABILITY_UP { get; set; }
}
