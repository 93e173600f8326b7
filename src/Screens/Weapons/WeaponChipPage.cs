using Varno.Game.Heroes;
using Varno.Game.Weapons;
using Varno.Screens.Heroes;

namespace Varno.Screens.Weapons;

/// <summary>The chip in a weapon: what it brings there, and the way to another one.</summary>
public sealed class WeaponChipPage : ShowcasePage<WeaponInfoUI>
{
    [Bound] private CommonIconBase chipicon = null!;
    [Bound] private StatusRows chipvalue = null!;
    [Bound] private SkillButton chipskill = null!;
    [Bound] private SceneObject chiproot0 = null!, noChip = null!;
    [Bound] private Button changechipbtn = null!;
    [Bound] private Text changechipbtntext = null!;

    public override void Refresh()
    {
        int id = Screen.Record.Chip;
        ChipInfo? chip = Net.dicChip.GetValueOrDefault(id);
        bool isThere = chip is not null && Data.DISC_TABLE_DICT.ContainsKey(id);
        (chiproot0.IsOn, noChip.IsOn) = (isThere, !isThere);
        changechipbtntext.Key = isThere ? "CHIP_CHANGE" : "CHIP_SET";
        changechipbtn.Interactable = Screen.IsOwned && ChipSelectUI.Fitting(Screen.Row.n_TYPE).Any();
        if (!isThere) return;
        ChipIcons.Show(chipicon, id, _ => OnGoToChipInfoUI());
        chipvalue.Show(StatusHelper.Instance.GetChipStatusX(chip, refbIsMainSubChip: true));
        chipskill.Setup(ChipIcons.SkillOf(Data.DISC_TABLE_DICT[id], chip!.netChipInfo!.Star), 1, SkillButton.StatusType.DEFAULT);
    }

    /// <summary>Shows the chip, or all of them while the weapon has none.</summary>
    public void OnGoToChipInfoUI()
    {
        if (Screen.Record.Chip == 0) UI.Open(WeaponScreens.Chips);
        else UI.Open(WeaponScreens.Chip, page => page.Setup(Screen.Record.Chip));
    }

    public void ChangeWeaponChip() => UI.Open(ChipSelectUI.Id, window => window.Setup(Screen.Row.n_TYPE, Screen.Record.Chip, chosen =>
    {
        int now = Screen.Record.Chip;
        if (chosen != now) Net.Send(new WeaponChipSetReq { WeaponID = Screen.Shown, ChipID = chosen == 0 ? now : chosen, SetState = (sbyte)(chosen == 0 ? 0 : 1) }, _ => Screen.Refresh());
    }));
}

/// <summary>Chips on the shared icon, and the skill that each star gives them.</summary>
internal static class ChipIcons
{
    /// <summary>Stands for whichever chip the player lacks.</summary>
    private static readonly NetChipInfo Lacking = new();

    /// <param name="marks">Whether it tells that the chip could be made better.</param>
    public static void Show(CommonIconBase icon, int id, CallbackIdx? clicked, bool marks = false)
    {
        NetChipInfo? own = Net.dicChip.GetValueOrDefault(id)?.netChipInfo;
        Lacking.ChipID = id;
        icon.Setup(id, AssetBundleScriptableObject.Instance.m_iconChip, Data.DISC_TABLE_DICT[id].s_ICON, clicked, own is not null);
        icon.SetOtherInfo(own ?? Lacking, marks);
    }

    /// <summary>Stars without a skill of their own keep the last one.</summary>
    public static int SkillOf(DISC_TABLE chip, int star)
    {
        int[] skills = [chip.n_SKILL_0, chip.n_SKILL_1, chip.n_SKILL_2, chip.n_SKILL_3, chip.n_SKILL_4, chip.n_SKILL_5, chip.n_SKILL_6];
        int at = Math.Clamp(star, 0, skills.Length - 1);
        while (at > 0 && skills[at] == 0) at--;
        return skills[at];
    }
}

/// <summary>Chooses among the chips that fit a weapon, the strongest first; a click on the one that is in it takes it out.</summary>
public sealed class ChipSelectUI : VarnoUIBase
{
    public static readonly ScreenId<ChipSelectUI> Id = new("UI_ChipSelect");

    [Bound] private LoopScroll list = null!;
    [Bound] private ChipSelectCell cell = null!;
    [Bound] private SkillButton skill = null!;
    [Bound] private SceneObject about = null!;
    [Bound] private Text confirmText = null!;

    private int[] _fitting = [];
    private int _chosen, _now;
    private Action<int>? _confirmed;

    /// <summary>The player's chips that such a weapon takes.</summary>
    public static IEnumerable<int> Fitting(int weaponType) => Net.dicChip.Keys.Where(id => Data.DISC_TABLE_DICT.TryGetValue(id, out DISC_TABLE? row) && (row.n_WEAPON_TYPE & weaponType) != 0);

    public void Setup(int weaponType, int now, Action<int> confirmed)
    {
        (_now, _confirmed) = (now, confirmed);
        _fitting = [.. Fitting(weaponType).OrderByDescending(id => StatusHelper.Instance.GetChipStatusX(Net.dicChip[id], refbIsMainSubChip: true).nBattlePower)];
        list.Fill(cell.SceneObject, _fitting.Length);
        Mark(now == 0 ? _fitting[0] : now);
    }

    internal void Show(CommonIconBase icon, SceneObject mark, int index)
    {
        ChipIcons.Show(icon, _fitting[index], Choose);
        mark.IsOn = _fitting[index] == _chosen;
    }

    private void Choose(int id) => Mark(id == _chosen && id == _now ? 0 : id);

    /// <summary>Rings a chip, and tells what it does.</summary>
    private void Mark(int id)
    {
        _chosen = id;
        list.Refresh();
        confirmText.Key = id == 0 ? "TAKE_OUT_GO" : "COMMON_CHOOSE";
        about.IsOn = id != 0;
        if (id != 0) skill.Setup(ChipIcons.SkillOf(Data.DISC_TABLE_DICT[id], Net.dicChip[id].netChipInfo!.Star), 1, SkillButton.StatusType.DEFAULT);
    }

    public void ChangeWeaponChipGo()
    {
        if (IsLock) return;
        OnClickCloseBtn();
        _confirmed?.Invoke(_chosen);
    }
}

public sealed class ChipSelectCell : ScrollIndexCallback
{
    [Bound] private CommonIconBase icon = null!;
    [Bound] private SceneObject chosen = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<ChipSelectUI>()?.Show(icon, chosen, idx);
}
