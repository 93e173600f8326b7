/*
 * Feeds items to the weapon on the screen to raise its experience. Refresh hands this page to the
 * feeding panel, which works through the IFed members; Feed then sends the chosen items and
 * reports the improvement to the screen.
 */
using Varno.Game.Heroes;
using Varno.Screens.Heroes;

namespace Varno.Screens.Weapons;

/// <summary>Raises a weapon's level.</summary>
public sealed class WeaponLevelPage : ShowcasePage<WeaponInfoUI>, IFed
{
    [Bound] private FeedingPanel feeding = null!;

    public int Id => Screen.Shown;
    public int Food => 1;
    public int Exp => Screen.Record.Exp;
    public bool IsOwned => Screen.IsOwned;

    public override void Refresh() => feeding.Begin(this);

    public (int Level, int Begin, int Length) LevelAt(int exp)
    {
        EXP_TABLE row = WeaponGrowth.Level(Data.EXP_TABLE_DICT, exp, Player.GetExp());
        // The table holds running totals, so a level begins at its total less its own length:
        // total 300 and length 100 give 200.
        return (row.n_ID, row.n_TOTAL_WEAPONEXP - row.n_WEAPONEXP, row.n_WEAPONEXP);
    }

    public WeaponStatus StatusWith(int added) => StatusHelper.Instance.GetWeaponStatusX(Screen.Weapon, added);

    /// <summary>The last piece may go beyond the owner's level; what is too much waits there.</summary>
    public bool MayAdd(int chosen, int more)
    {
        EXP_TABLE own = Player.GetExpTable();
        // Only what is already chosen counts, not the next piece: if the owner's level begins at
        // 800, 799 still admits one and 800 doesn't.
        return Exp + chosen < own.n_TOTAL_WEAPONEXP - own.n_WEAPONEXP;
    }

    public void Feed(List<ItemConsumptionInfo> used, Rewards.Improvement brings) =>
        Net.Send(new WeaponAddExpReq { WeaponID = Screen.Shown, ItemConsumptionList = used }, _ => Screen.Improved(brings));
}
