namespace Varno.Screens.Weapons;

/// <summary>Gives back what went into a weapon, part by part, for crystals.</summary>
public sealed class WeaponTakeOutUI : VarnoUIBase
{
    public static readonly ScreenId<WeaponTakeOutUI> Id = new("UI_WeaponTakeOut");

    [Bound] private Toggle[] parts = [];
    [Bound] private CommonIconBase[] takeoutitems = [];
    [Bound] private SceneObject[] places = [];
    [Bound] private PriceTag fee = null!;
    [Bound] private Button TakeOutBtn = null!;

    private WeaponInfo _weapon = null!;
    private WEAPON_TABLE _row = null!;

    private WeaponGrowth.Part Chosen => (WeaponGrowth.Part)parts.Select((part, i) => part.IsOn ? 1 << i : 0).Sum();

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (Toggle part in parts) part.Changed.Add(_ => Show());
    }

    public void Setup(WeaponInfo weapon, WEAPON_TABLE row)
    {
        (_weapon, _row) = (weapon, row);
        Show();
    }

    protected override void OnReturned() => Show();

    private void Show()
    {
        if (_weapon is null) return;
        int worth = (int)(Data.ITEM_TABLE_DICT.GetValueOrDefault(VarnoConst.ITEMID_WEAPON_TAKEOUT)?.f_VALUE_X ?? 0);
        (Dictionary<int, int> items, int paid) = WeaponGrowth.TakeOut(Chosen, _row, _weapon.netInfo!, _weapon.netExpertInfos ?? [], _weapon.netSkillInfos ?? [],
            Data.UPGRADE_TABLE_DICT, Data.EXP_TABLE_DICT, VarnoConst.Of, worth);
        int shown = 0;
        foreach ((int item, int amount) in items.Take(places.Length))
        {
            places[shown].IsOn = true;
            takeoutitems[shown++].SetItemWithAmount(item, amount, ItemDetails.Show);
        }
        while (shown < places.Length) places[shown++].IsOn = false;
        TakeOutBtn.Interactable = fee.Show(VarnoConst.ITEMID_FREE_JEWEL, paid * VarnoConst.TAKEOUT_COST) && items.Count > 0;
    }

    public void TakeOutWeapon()
    {
        if (IsLock) return;
        Net.Send(new WeaponResetReq { WeaponID = _row.n_ID, ResetType = (sbyte)Chosen }, answer =>
        {
            if (Exists(this)) OnClickCloseBtn();
            if (answer.RewardEntities?.RewardList is { Count: > 0 } rewards) UI.Open(RewardScreens.Rewards, popup => popup.Setup(rewards, 0));
        });
    }
}
