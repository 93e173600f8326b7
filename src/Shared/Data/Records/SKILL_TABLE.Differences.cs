using System.Globalization;

namespace Varno.Shared;

/// <summary>A skill that a battle changed travels as its differences from the table's row.</summary>
public partial class SKILL_TABLE
{
    /// <summary>What this row has different, by column number.</summary>
    public Dictionary<int, object> MakeDiffDictionary(SKILL_TABLE reference)
    {
        var differences = new Dictionary<int, object>();
        foreach (RecordColumn c in TableColumns<SKILL_TABLE>.All)
            if (RecordCopies.Differs(c, this, reference))
                differences[c.Index] = c.Type switch
                {
                    ColumnType.Int => c.Getter<SKILL_TABLE, int>()(this),
                    ColumnType.Float => c.Getter<SKILL_TABLE, float>()(this),
                    _ => c.Getter<SKILL_TABLE, string>()(this) ?? "",
                };
        return differences;
    }

    /// <summary>Takes such differences over. Unknown columns are passed over; a value that doesn't fit its column throws.</summary>
    public void CombineDiffDictionary(IReadOnlyDictionary<int, object> differences)
    {
        foreach ((int key, object value) in differences)
        {
            if ((uint)key >= (uint)TableColumns<SKILL_TABLE>.All.Length) continue;
            RecordColumn c = TableColumns<SKILL_TABLE>.All[key];
            if (c.Type == ColumnType.Int) c.Setter<SKILL_TABLE, int>()(this, Convert.ToInt32(value, CultureInfo.InvariantCulture));
            else if (c.Type == ColumnType.Float) c.Setter<SKILL_TABLE, float>()(this, Convert.ToSingle(value, CultureInfo.InvariantCulture));
            else c.Setter<SKILL_TABLE, string>()(this, Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
        }
    }
}
