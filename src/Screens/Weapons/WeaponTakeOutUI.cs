/*
 * Reckons what a weapon returns when parts of it are reset, and sends the reset. Setup must come
 * first, because it stores the weapon and its row before Begin, and both Reckon and Send use them.
 */
namespace Varno.Screens.Weapons;

/// <summary>Takes experience, practice and learned skills out of a weapon, for a fee for each.</summary>
public sealed class WeaponTakeOutUI : TakeOutUI
{
    public static readonly ScreenId<WeaponTakeOutUI> Id = new("UI_WeaponTakeOut");

    private WeaponInfo _weapon = null!;
    private WEAPON_TABLE _row = null!;

    public void Setup(WeaponInfo weapon, WEAPON_TABLE row)
    {
        (_weapon, _row) = (weapon, row);
        Begin();
    }

    protected override (Dictionary<int, int> Items, int Crystals) Reckon(int chosen)
    {
        // A missing item makes the worth 0; otherwise the fraction is cut off.
        int worth = Tables.GetItem(VarnoConst.ITEMID_WEAPON_TAKEOUT, out ITEM_TABLE? item) ? (int)item.f_VALUE_X : 0;
        (Dictionary<int, int> items, int paid) = WeaponGrowth.TakeOut((WeaponGrowth.Part)chosen, _row, _weapon.netInfo!, _weapon.netExpertInfos ?? [], _weapon.netSkillInfos ?? [],
            Data.UPGRADE_TABLE_DICT, Data.EXP_TABLE_DICT, VarnoConst.Of, worth);
        // Each paid part costs the same: two cost twice TAKEOUT_COST.
        return (items, paid * VarnoConst.TAKEOUT_COST);
    }

    protected override void Send(int chosen, Action<NetRewardsEntity?> back) =>
        Net.Send(new WeaponResetReq { WeaponID = _row.n_ID, ResetType = (sbyte)chosen }, answer => back(answer.RewardEntities));
}
