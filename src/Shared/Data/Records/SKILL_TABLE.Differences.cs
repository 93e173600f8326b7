using System.Globalization;

namespace Varno.Shared;

/// <summary>A skill that a battle changed travels as its differences from the table's row.</summary>
public partial class SKILL_TABLE
{
    /// <summary>The columns by number, the keys of the differences.</summary>
    public enum eSerial
    {
        n_ID, s_NAME, s_ICON, s_SHOWCASE, n_LVMAX, n_USE_TYPE, n_RELOAD, n_FIRE_SPEED, n_MAGAZINE, n_TRIGGER, n_TRIGGER_RATE, n_TRIGGER_X,
        n_TRIGGER_Y, n_TRIGGER_Z, n_CHARGE, n_CHARGE_MAX_LEVEL, n_TYPE, s_MODEL, n_FLAG, n_SHOTLINE, s_CONTI, s_FIELD, f_ENERGY_RATE, n_MAGAZINE_TYPE,
        n_NUM_SHOOT, n_USE_COST, f_ANGLE, n_SPEED, f_DISTANCE, n_TARGET, f_RANGE, n_AMOUNT, n_BULLET_HP, n_TRACKING, s_REBOUND, n_ROLLBACK, n_HITBACK,
        n_THROUGH, n_THROUGH_DAMAGE, n_MOTION_DEF, n_DAMAGE_COUNT, n_EFFECT, f_EFFECT_X, f_EFFECT_Y, f_EFFECT_Z, n_CONDITION_RATE, n_CONDITION_TARGET,
        n_CONDITION_ID, s_COMBO, f_COMBO, n_COMBO_SKILL, n_LINK_SKILL, n_USE_DEFAULT_WEAPON, s_USE_MOTION, s_CHARGE_FX, s_CHARGESWITCH_FX, s_USE_FX,
        n_USE_FX_FOLLOW, s_HIT_FX, s_VANISH_FX, s_USE_SE, s_HIT_SE, s_HIT_BLOCK_SE, w_NAME, w_TIP, s_START_VERSION, s_END_VERSION,
    }

    /// <summary>What this row has different, by column number.</summary>
    public Dictionary<int, object> MakeDiffDictionary(SKILL_TABLE reference)
    {
        var differences = new Dictionary<int, object>();
        foreach (RecordColumn c in TableColumns<SKILL_TABLE>.All)
            if (RecordText.Differs(c, this, reference))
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
