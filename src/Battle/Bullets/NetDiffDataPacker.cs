using System.Globalization;

namespace Varno.Battle;

/// <summary>One column in which a skill differs from its table.</summary>
public sealed class NetDiffData
{
    public int key;
    public object? value;
}

/// <summary>A changed skill as its differences, for the other players of a battle. What they make of it has bounds.</summary>
public sealed class NetDiffDataPacker
{
    /// <summary>No hero fires more at once, and no shot bounces more often.</summary>
    private const int MostShots = 50, MostRebounds = 50;

    public List<NetDiffData> Vec = [];

    /// <summary>The text of the differences; empty when there are none.</summary>
    public static string Pack(SKILL_TABLE own, SKILL_TABLE known)
    {
        var packer = new NetDiffDataPacker();
        foreach ((int key, object value) in own.MakeDiffDictionary(known)) packer.Vec.Add(new() { key = key, value = value });
        return packer.Vec.Count == 0 ? "" : JsonHelper.Serialize(packer);
    }

    /// <summary>The known row with such differences; as it stands when they can't be read.</summary>
    public static SKILL_TABLE Unpack(string text, SKILL_TABLE known)
    {
        if (!JsonHelper.TryDeserialize(text, out NetDiffDataPacker? packer) || packer.Vec.Count == 0) return known;
        SKILL_TABLE row = known.Clone();
        try { row.CombineDiffDictionary(packer.Vec.Where(d => d.value is not null).ToDictionary(d => d.key, d => d.value!)); }
        catch (Exception e) when (e is FormatException or InvalidCastException or OverflowException or ArgumentException) { return known; }
        return IsBounded(row, known) ? row : known;
    }

    private static bool IsBounded(SKILL_TABLE row, SKILL_TABLE known) => row.n_NUM_SHOOT <= Math.Max(MostShots, known.n_NUM_SHOOT)
        && (row.s_CONTI == known.s_CONTI || Most(row.s_CONTI) <= MostShots) && (row.s_REBOUND == known.s_REBOUND || Most(row.s_REBOUND) <= MostRebounds);

    private static float Most(string text) => text.Split(',').Max(static part => float.TryParse(part, CultureInfo.InvariantCulture, out float n) ? n : 0);
}
