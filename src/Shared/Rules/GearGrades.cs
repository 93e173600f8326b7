namespace Varno.Shared;

/// <summary>How good a piece of gear has become among its kind.</summary>
public static class GearGrades
{
    /// <summary>Grades from 0 to 3 of a piece's defence, HP and luck, and of all three together.</summary>
    public static int[] Of(NetEquipmentInfo piece, EQUIP_TABLE row)
    {
        float def = Place(piece.DefParam, row.n_DEF_MIN, row.n_DEF_MAX), hp = Place(piece.HpParam, row.n_HP_MIN, row.n_HP_MAX), luck = Place(piece.LukParam, row.n_LUK_MIN, row.n_LUK_MAX);
        return [Stars(def), Stars(hp), Stars(luck), Stars((def + hp + luck) / 3)];
    }

    /// <summary>Where a value lies between the worst and the best.</summary>
    public static float Place(int value, int worst, int best) => (value - worst) / (float)(best - worst);

    public static int Stars(float place) => place switch { > 0.85f => 3, >= 0.65f => 2, >= 0.4f => 1, _ => 0 };
}
