using System.Globalization;

namespace Varno.Battle;

/// <summary>Finds the class of a hero by his number. The classes themselves are content.</summary>
public static class CharacterControlFactory
{
    private const int FirstNumbered = 28;
    /// <summary>The look of the first hero whose scarf can open.</summary>
    private const int Shawl = 1001;

    private static readonly Dictionary<int, string> Names = new()
    {
        [1] = "VOULTQELController", [2] = "TovrinController", [3] = "SkuskController", [4] = "BlackTovrinController", [5] = "GaupraController",
        [6] = "JeisController", [7] = "GlaetulController", [8] = "UltimateQELController", [9] = "SecondArmorController", [10] = "DrakController",
        [11] = "TaetheibuController", [12] = "LoveirController", [13] = "ToutriskController", [14] = "FirstArmorController", [15] = "SkuskLoverController",
        [16] = "TaetheibuLoverController", [17] = "CMUltimateQELController", [18] = "GalarkController", [19] = "DravikController", [20] = "QuopaerkController",
        [21] = "SuperDravikController", [22] = "NoskController", [23] = "TreskController", [24] = "VOULTZ_TovrinController", [25] = "DislumithController",
        [26] = "AwakenTovrinController", [27] = "KoubouthQEL1Controller",
        // Figures of the story who fight like a hero.
        [800001] = "TovrinController", [800002] = "TovrinController", [900050] = "CH093_Controller",
    };

    /// <summary>From <see cref="FirstNumbered"/> on a class is named by the number of its model.</summary>
    private static readonly short[] Models =
    [
        41, 40, 42, 31, 33, 32, 44, 36, 37, 43, 47, 45, 46, 35, 49, 50, 51, 34, 53, 52, 54, 48, 55, 19, 58, 57, 59, 60, 61, 39, 71, 64, 66, 65, 67, 70, 69, 21,
        72, 68, 73, 75, 76, 92, 91, 93, 86, 88, 90, 89, 87, 74, 94, 62, 81, 82, 83, 98, 99, 100, 63, 95, 96, 97, 84, 101, 79, 80, 103, 102, 104, 77, 105, 106,
        107, 108, 109, 110, 85, 111, 113, 115, 78, 116, 112, 22, 117, 118, 119, 120, 121, 122, 123, 124, 125, 126, 127, 131, 129, 130, 128, 133, 132, 134,
    ];

    /// <summary>Null for a hero whose class this version doesn't bring: he runs and shoots like all others.</summary>
    public static Type? GetCharacterControlType(int character, int subID)
    {
        string name = NameOf(character, subID);
        Type? type = ComponentTypes.Find(name, typeof(CharacterControlBase));
        if (type is null) Log.Warn($"hero {character} has no class {name}");
        return type;
    }

    internal static string NameOf(int character, int skin)
    {
        if (character == 1 && skin == Shawl) return "CH001_001_Controller";
        if (Names.TryGetValue(character, out string? name)) return name;
        int at = character - FirstNumbered;
        if ((uint)at >= (uint)Models.Length) throw new ArgumentOutOfRangeException(nameof(character), "未定義的Player類型:" + character.ToString(CultureInfo.InvariantCulture));
        return string.Create(CultureInfo.InvariantCulture, $"CH{Models[at]:000}_Controller");
    }
}
