using Varno.Game.Heroes;
using Varno.Screens.Heroes;

namespace Varno.Screens.Weapons;

/// <summary>Feeds a weapon what gives it experience: piece by piece, or as much as some levels take.</summary>
public sealed class WeaponLevelPage : ShowcasePage<WeaponInfoUI>
{
    private const int ExpItem = 2, ForWeapons = 1;

    [Bound] private ExpItemSlot[] expitems = [];
    [Bound] private StatusRows values = null!;
    [Bound] private Text explv = null!, explabel = null!;
    [Bound] private Gauge expbar = null!;
    [Bound] private AmountChooser levels = null!;
    [Bound] private Button upgradeBtn = null!;

    private bool _isFilled, _isChoosing;

    private static Dictionary<int, EXP_TABLE> Rows => Data.EXP_TABLE_DICT;
    private int Added => expitems.Sum(slot => slot.Exp);

    public override void Forget() => _isFilled = false;

    public override void Refresh()
    {
        if (!_isFilled)
        {
            _isFilled = true;
            ITEM_TABLE[] food = [.. Data.ITEM_TABLE_DICT.Values.Where(item => item is { n_TYPE: ExpItem, n_TYPE_X: ForWeapons })];
            for (int i = 0; i < expitems.Length; i++) expitems[i].Setup(food.ElementAtOrDefault(i), MayAdd, Show);
            levels.Setup(0, MostLevels(), 0, ChooseLevels);
        }
        Show();
    }

    private void Show()
    {
        if (_isChoosing) return;
        int total = Screen.Record.Exp + Added;
        EXP_TABLE level = WeaponGrowth.Level(Rows, total, Player.GetExp());
        int begin = level.n_TOTAL_WEAPONEXP - level.n_WEAPONEXP, percent = level.n_WEAPONEXP == 0 ? 100 : Math.Clamp((total - begin) * 100 / level.n_WEAPONEXP, 0, 100);
        explv.Value = Texts.GetStr("HOME_LEVEL", level.n_ID);
        (explabel.Value, expbar.Amount) = ($"{percent}%", percent / 100f);
        values.Show(Screen.Status, StatusHelper.Instance.GetWeaponStatusX(Screen.Weapon, Added));
        upgradeBtn.Interactable = Added > 0 && Screen.IsOwned;
    }

    /// <summary>A weapon doesn't outgrow its owner.</summary>
    private bool MayAdd()
    {
        EXP_TABLE own = Player.GetExpTable();
        if (Screen.Record.Exp + Added < own.n_TOTAL_WEAPONEXP - own.n_WEAPONEXP) return true;
        VarnoGameManager.Instance.ShowConfirmMsg("RESTRICT_WEAPON_LV");
        return false;
    }

    /// <summary>The levels that all the food at hand would bring.</summary>
    private int MostLevels()
    {
        long all = Screen.Record.Exp + expitems.Where(slot => slot.Item is not null).Sum(slot => (long)slot.Item!.f_VALUE_X * Player.GetItemValue(slot.Item.n_ID));
        return Screen.IsOwned ? WeaponGrowth.Level(Rows, (int)Math.Min(all, int.MaxValue), Player.GetExp()).n_ID - Screen.Level : 0;
    }

    /// <summary>Large pieces first, each as far as it stays within the level that was asked for; small ones fill the rest.</summary>
    private void ChooseLevels(int more)
    {
        long exp = Screen.Record.Exp, goal = more > 0 && Rows.TryGetValue(Screen.Level + more, out EXP_TABLE? row) ? row.n_TOTAL_WEAPONEXP : 0;
        _isChoosing = true;
        foreach (ExpItemSlot slot in expitems.Where(slot => slot.Item is not null).OrderByDescending(slot => slot.Item!.f_VALUE_X))
        {
            int value = Math.Max(1, (int)slot.Item!.f_VALUE_X);
            slot.Use((int)Math.Clamp((goal - 1 - exp) / value, 0, Player.GetItemValue(slot.Item.n_ID)));
            exp += slot.Exp;
        }
        _isChoosing = false;
        Show();
    }

    public void OnUpgradeGo()
    {
        List<ItemConsumptionInfo> used = [.. expitems.Where(slot => slot.Used > 0).Select(slot => new ItemConsumptionInfo { ItemID = slot.Item!.n_ID, Amount = slot.Used })];
        if (used.Count > 0) Net.Send(new WeaponAddExpReq { WeaponID = Screen.Shown, ItemConsumptionList = used }, _ =>
        {
            _isFilled = false;
            Screen.Improved();
        });
    }
}
