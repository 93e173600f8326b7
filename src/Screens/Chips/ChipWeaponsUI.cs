using Varno.Game.Heroes;
using Varno.Screens.Weapons;

namespace Varno.Screens.Chips;

/// <summary>Chooses the weapons that carry a chip, the strongest first. Those that carry it already begin with a tick, seen or not.</summary>
public sealed class ChipWeaponsUI : VarnoUIBase
{
    public static readonly ScreenId<ChipWeaponsUI> Id = new("UI_ChipWeapons");

    [Bound] private LoopScroll list = null!;
    [Bound] private ChipWeaponCell cell = null!;
    [Bound] private SceneObject emptyNote = null!;
    [Bound] private Button confirmBtn = null!;

    private readonly HashSet<int> _ticked = [];
    private DISC_TABLE _chip = null!;
    private int[] _fitting = [];

    private static bool Carries(int weapon, int chip) => Net.dicWeapon[weapon].netInfo?.Chip == chip;

    public void Setup(DISC_TABLE chip)
    {
        _chip = chip;
        _fitting = [.. Net.dicWeapon.Keys.Where(id => Tables.GetWeaponTable(id) is { } row && (row.n_TYPE & chip.n_WEAPON_TYPE) != 0).OrderByDescending(id => StatusHelper.Instance.GetWeaponStatus(id).nATK)];
        _ticked.UnionWith(Net.dicWeapon.Keys.Where(id => Carries(id, chip.n_ID)));
        // Whoever struck Enter twice would leave with the chip in no weapon.
        (emptyNote.IsOn, confirmBtn.Interactable) = (_fitting.Length == 0, false);
        list.Fill(cell.SceneObject, _fitting.Length);
    }

    internal void Show(CommonIconBase icon, SceneObject mark, int index)
    {
        WeaponIcons.Show(icon, _fitting[index], Tick, marks: false);
        mark.IsOn = _ticked.Contains(_fitting[index]);
    }

    private void Tick(int id)
    {
        if (!_ticked.Remove(id)) _ticked.Add(id);
        confirmBtn.Interactable = Net.dicWeapon.Keys.Any(weapon => _ticked.Contains(weapon) != Carries(weapon, _chip.n_ID));
        list.Refresh();
    }

    public void OnSelectEquipOk()
    {
        if (IsLock) return;
        List<NetWeaponIDInfo> on = Changed(id => _ticked.Contains(id) && !Carries(id, _chip.n_ID)), off = Changed(id => !_ticked.Contains(id) && Carries(id, _chip.n_ID));
        if (on.Count + off.Count == 0) OnClickCloseBtn();
        else Net.Send(new EquipChipReq { ChipID = _chip.n_ID, AddWeaponIDList = on, RemoveWeaponIDList = off }, _ => { if (Exists(this)) OnClickCloseBtn(); });

        static List<NetWeaponIDInfo> Changed(Func<int, bool> which) => [.. Net.dicWeapon.Keys.Where(which).Select(id => new NetWeaponIDInfo { WeaponID = id })];
    }
}

public sealed class ChipWeaponCell : ScrollIndexCallback
{
    [Bound] private CommonIconBase icon = null!;
    [Bound] private SceneObject chosen = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<ChipWeaponsUI>()?.Show(icon, chosen, idx);
}
