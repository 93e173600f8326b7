using Varno.Game.Heroes;
using Varno.Game.Weapons;
using Varno.Screens.Rewards;

namespace Varno.Screens.Gear;

/// <summary>The Weapon Rack: weapons that nobody carries rest here and lend a part of their strength.</summary>
public sealed class BackupSystemUI : VarnoUIBase
{
    private const float FadeTime = 0.2f;

    [Bound] private LoopScroll ScrollRect = null!;
    [Bound] private EquipBackupCell BackupScrollCell = null!;
    [Bound] private Text sBattleScore = null!, placeText = null!, levelText = null!, StatusRateText1 = null!, IconNameText = null!, LevelupInfoText = null!;
    [Bound] private CommonIconBase IconRoot = null!;
    [Bound] private SceneObject IconRootLock = null!, IconRootFree = null!, LimitBtn = null!;
    [Bound] private StatusRows lent = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private Button UnLockBtn = null!, LevelupBtn = null!, EquipBtn = null!;
    [Bound] private CanvasGroup ChangeInfoRoot = null!;

    private int _place = 1;

    private static NetBenchInfo? At(int place) => Net.dicBenchWeaponInfo.GetValueOrDefault(place)?.netBenchInfo;
    private static BACKUP_TABLE? RowOf(int place) => Tables.GetBackupTable(place, At(place)?.Level ?? 0);
    private static int Places => Data.BACKUP_TABLE_DICT.Values.Count(row => row.n_SLOT_LV == 0);

    protected override void OnEnabled() => RefreshWhenItemsChange();
    protected override void OnReturned() => UpdateBackupPowerInfo();

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        ScrollRect.Fill(BackupScrollCell.SceneObject, Places);
        SetCurrentSelectSlot(_place);
    }

    internal void Show(EquipBackupCell cell, int place) => cell.Show(place, At(place), RowOf(place), place == _place);

    /// <summary>What there is to know about a place fades in.</summary>
    internal void SetCurrentSelectSlot(int place)
    {
        _place = place;
        UpdateBackupPowerInfo();
        ChangeInfoRoot.FadeIn(FadeTime);
    }

    private void UpdateBackupPowerInfo()
    {
        if (!Exists(this) || RowOf(_place) is not { } row) return;
        ScrollRect.Refresh();
        NetBenchInfo? place = At(_place);
        int weapon = place?.WeaponID ?? 0, top = Data.BACKUP_TABLE_DICT.Values.Where(r => r.n_SLOT == _place).Max(r => r.n_SLOT_LV);
        sBattleScore.Value = Player.GetBackupWeaponAllPower().Grouped();
        placeText.Value = Texts.GetStr("RACK_PLACE", _place);
        levelText.Value = Texts.GetStr("RACK_LEVEL", row.n_SLOT_LV, top);
        StatusRateText1.Value = row.n_STATUS_RATE.Percent();

        (IconRoot.SceneObject.IsOn, IconRootLock.IsOn, EquipBtn.SceneObject.IsOn) = (weapon > 0, place is null, place is not null);
        IconRootFree.IsOn = place is not null && weapon <= 0;
        if (weapon > 0) RackIcons.Show(IconRoot, weapon, _ => OnOpenWeaponInfoUI());
        IconNameText.Value = weapon > 0 ? Tables.GetWeaponName(weapon) : place is null ? "" : Texts.GetStr("NO_EQUIP");
        BACKUP_TABLE? next = row.n_MATERIAL == 0 ? null : Tables.GetBackupTable(_place, row.n_SLOT_LV + 1);
        lent.SceneObject.IsOn = weapon > 0;
        if (weapon > 0) lent.Show(Lent(weapon, row), next is null ? null : Lent(weapon, next));

        bool isOldEnough = Player.GetLV() >= row.n_PLAYER_RANK;
        (LimitBtn.IsOn, cost.SceneObject.IsOn) = (next is null, next is not null);
        (UnLockBtn.SceneObject.IsOn, LevelupBtn.SceneObject.IsOn) = (place is null, place is not null && next is not null);
        UnLockBtn.Interactable = LevelupBtn.Interactable = cost.Show(row.n_MATERIAL);
        LevelupInfoText.Value = next is null || isOldEnough ? "" : Texts.GetStr("RESTRICT_PLAYER_RANK", row.n_PLAYER_RANK);
    }

    /// <summary>What a place lends of a weapon, in whole numbers.</summary>
    private static WeaponStatus Lent(int weapon, BACKUP_TABLE row)
    {
        WeaponStatus whole = StatusHelper.Instance.GetWeaponStatus(weapon);
        (int atk, int hp, int def) = (whole.nATK * row.n_STATUS_RATE / 100, whole.nHP * row.n_STATUS_RATE / 100, whole.nDEF * row.n_STATUS_RATE / 100);
        return new() { nATK = atk, nHP = hp, nDEF = def, nBattlePower = ItemStats.Power(hp, atk, def) };
    }

    /// <summary>Opens a place, or raises it.</summary>
    public void OnUpgradeBenchSlot()
    {
        if (RowOf(_place) is not { } row) return;
        if (Player.GetLV() < row.n_PLAYER_RANK) VarnoGameManager.ShowTipDialog(Texts.GetStr("RESTRICT_PLAYER_RANK", row.n_PLAYER_RANK));
        else if (cost.IsEnough) Net.Send(new UpgradeBenchSlotReq { BenchID = row.n_ID }, _ =>
        {
            if (!Exists(this)) return;
            this.Celebrate(levelText.Transform.Position, row.n_SLOT_LV == 0 ? Improvement.Place : Improvement.Icon);
            UpdateBackupPowerInfo();
            // A new place waits for a weapon. Where it was opened stands what raises it, which takes more pegs than the next place.
            if (row.n_SLOT_LV == 0) LedTo = EquipBtn;
        });
    }

    public void OnClickEquipSelect() => UI.Open(BackupWeaponSelectUI.Id, window => window.Setup(_place, At(_place)?.WeaponID ?? 0, OnSetBenchWeapon));

    private void OnSetBenchWeapon(int weapon)
    {
        if (weapon != (At(_place)?.WeaponID ?? 0)) Net.Send(new SetBenchWeaponReq { BenchSlot = _place, WeaponID = weapon }, _ =>
        {
            if (!Exists(this)) return;
            if (weapon != 0) this.Celebrate(IconRoot.Transform.Position);
            else
            {
                PlayUISE(SystemSE.AGREE);
                ChangeInfoRoot.FadeIn(FadeTime);
            }
            UpdateBackupPowerInfo();
        });
    }

    private void OnOpenWeaponInfoUI() => UI.Open(WeaponScreens.Weapon, page => page.Setup(At(_place)!.WeaponID, WeaponPage.Level));
}

/// <summary>One place of the rack: closed, free, or with a weapon.</summary>
public sealed class EquipBackupCell : ScrollIndexCallback
{
    [Bound] private CommonIconBase icon = null!;
    [Bound] private SceneObject LockImage = null!, free = null!, chosen = null!, power = null!;
    [Bound] private Text EquipNameText = null!, levelText = null!, PowerText = null!;

    private int _place;

    private BackupSystemUI? Rack => SceneObject.GetAbove<BackupSystemUI>();

    public override void ScrollCellIndex(int idx)
    {
        _place = idx + 1;
        Rack?.Show(this, _place);
    }

    internal void Show(int place, NetBenchInfo? own, BACKUP_TABLE? row, bool isChosen)
    {
        int weapon = own?.WeaponID ?? 0;
        (LockImage.IsOn, chosen.IsOn, icon.SceneObject.IsOn, power.IsOn) = (own is null, isChosen, weapon > 0, weapon > 0);
        free.IsOn = own is not null && weapon <= 0;
        EquipNameText.Value = weapon > 0 ? Tables.GetWeaponName(weapon) : Texts.GetStr("RACK_PLACE", place);
        int opens = row?.n_PLAYER_RANK ?? 0;
        (levelText.Value, string color) = own is not null ? (Texts.GetStr("EQUIP_LV_TAG", own.Level), "dust")
            : Player.GetLV() < opens ? (Texts.GetStr("RESTRICT_PLAYER_RANK", opens), "ember") : (Texts.GetStr("RACK_OPEN"), "celadon");
        levelText.Color = Theme.Color(color);
        if (weapon <= 0) return;
        RackIcons.Show(icon, weapon, null);
        PowerText.Value = Player.GetBackupWeaponSlotPower(place).Grouped();
    }

    public void OnClickBtn() => Rack?.SetCurrentSelectSlot(_place);
}

internal static class RackIcons
{
    public static void Show(CommonIconBase icon, int weapon, CallbackIdx? clicked, CommonIconBase.WeaponEquipType hand = CommonIconBase.WeaponEquipType.UnEquip, bool isFree = true)
    {
        icon.Setup(weapon, AssetBundleScriptableObject.Instance.m_iconWeapon, Data.WEAPON_TABLE_DICT[weapon].s_ICON, clicked, isFree);
        icon.SetOtherInfo(Net.dicWeapon.GetValueOrDefault(weapon)?.netInfo ?? new() { WeaponID = weapon }, hand);
    }
}

/// <summary>Chooses the weapon that rests in a place; a click on the chosen one clears the place.</summary>
public sealed class BackupWeaponSelectUI : VarnoUIBase
{
    public static readonly ScreenId<BackupWeaponSelectUI> Id = new("UI_BackupWeaponSelect");

    [Bound] private LoopScroll tInfo0LVSR = null!;
    [Bound] private BackupWeaponSelectCell cell = null!;
    [Bound] private Button ConfirmBtn = null!;

    private int[] _weapons = [];
    private int _place, _now, _chosen;
    private Action<int>? _confirmed;

    public void Setup(int place, int now, Action<int> confirmed)
    {
        (_place, _now, _confirmed) = (place, now, confirmed);
        _weapons = [.. Net.dicWeapon.Keys.Where(id => Tables.GetWeaponTable(id) is { n_TYPE: > 0 }).OrderByDescending(id => StatusHelper.Instance.GetWeaponStatus(id).nATK)];
        Mark(now);
        tInfo0LVSR.Fill(cell.SceneObject, _weapons.Length);
    }

    internal void Show(BackupWeaponSelectCell cell, int index)
    {
        int weapon = _weapons[index];
        cell.Show(weapon, HandOf(weapon), Obstacle(weapon), weapon == _chosen, Choose);
    }

    private static CommonIconBase.WeaponEquipType HandOf(int weapon) => Net.playerInfo.netPlayerInfo is not { } player ? CommonIconBase.WeaponEquipType.UnEquip
        : weapon == player.MainWeaponID ? CommonIconBase.WeaponEquipType.Main : weapon == player.SubWeaponID ? CommonIconBase.WeaponEquipType.Sub : CommonIconBase.WeaponEquipType.UnEquip;

    /// <summary>The key of the word that marks a weapon which can't rest here.</summary>
    private string? Obstacle(int weapon) => HandOf(weapon) != CommonIconBase.WeaponEquipType.UnEquip ? "FUNCTION_IS_EQUIP"
        : EquipHelper.Instance.GetWeaponBenchSlot(weapon) is var place && place != 0 && place != _place ? "BACKUP_SETTING" : null;

    private void Choose(int weapon)
    {
        if (Obstacle(weapon) is { } obstacle)
        {
            VarnoGameManager.ShowTipDialogByKey(obstacle == "BACKUP_SETTING" ? "BACKUP_WEAPON_EQUIP" : "BENCHWEAPON_SETUP_WEAPON_WIELDED");
            return;
        }
        Mark(_chosen == weapon ? 0 : weapon);
        tInfo0LVSR.Refresh();
    }

    /// <summary>What changes nothing can't be confirmed: nobody takes the first weapon for chosen.</summary>
    private void Mark(int weapon) => (_chosen, ConfirmBtn.Interactable) = (weapon, weapon != _now);

    public void OnClickConfirmBtn()
    {
        if (IsLock) return;
        OnClickCloseBtn();
        _confirmed?.Invoke(_chosen);
    }
}

public sealed class BackupWeaponSelectCell : ScrollIndexCallback
{
    [Bound] private CommonIconBase icon = null!;
    [Bound] private SceneObject SelectedImg = null!;
    [Bound] private Image MarkImage = null!;
    [Bound] private Text MarkText = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<BackupWeaponSelectUI>()?.Show(this, idx);

    internal void Show(int weapon, CommonIconBase.WeaponEquipType hand, string? obstacle, bool isChosen, CallbackIdx clicked)
    {
        RackIcons.Show(icon, weapon, clicked, hand, obstacle is null);
        SelectedImg.IsOn = isChosen;
        MarkImage.Show(obstacle is not null);
        if (obstacle is null) return;
        MarkText.Key = obstacle;
        MarkImage.Color = Theme.Color(hand == CommonIconBase.WeaponEquipType.UnEquip ? "mint" : "gold");
    }
}
