using System.Globalization;
using Varno.Game.Weapons;

namespace Varno.Screens.Gear;

/// <summary>A piece of gear and what can be done with it, beside the one that is worn in its place.</summary>
public sealed class ItemBoxEquipInfo : VarnoUIBase
{
    public static readonly ScreenId<ItemBoxEquipInfo> Id = new("UI_ItemBoxEquipInfo");
    private const float OneWide = 796, TwoWide = 1520;

    [Bound] private RectTransform window = null!;
    [Bound] private ItemBoxEquipPanel m_equippedPanel = null!, m_selectionPanel = null!;
    [Bound] private SceneObject equippedPlace = null!, selectionPlace = null!;
    [Bound] private Button upgradeBtn = null!;
    [Bound] private Text wearText = null!;

    private NetEquipmentInfo _piece = null!;
    private EquipPartType _part;

    public void Setup(NetEquipmentInfo piece)
    {
        _piece = piece;
        if (!Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row)) return;
        _part = (EquipPartType)row.n_PARTS;
        NetEquipmentInfo? worn = EquipHelper.Instance.GetDicEquipmentIsEquip().GetValueOrDefault(_part);
        bool isWorn = piece.Equip != 0, hasOther = worn is not null && !isWorn;
        window.SizeDelta = window.SizeDelta with { X = hasOther ? TwoWide : OneWide };
        (equippedPlace.IsOn, selectionPlace.IsOn) = (worn is not null, !isWorn);
        if (worn is not null) m_equippedPanel.Setup(worn);
        if (!isWorn) m_selectionPanel.Setup(piece, worn);
        upgradeBtn.Interactable = Player.GetLV() >= VarnoConst.OPENRANK_EQUIP_LVUP;
        wearText.Key = hasOther ? "FUNCTION_CHANGE" : "FUNCTION_EQUIP";
    }

    public void OnClickEquipBtn() => Net.Send(new EquipEquipmentReq { EquipmentID = _piece.EquipmentID }, _ =>
    {
        PlayUISE(SystemSE.AGREE);
        Leave();
    });

    public void OnClickUpgradeBtn()
    {
        Leave();
        UI.Open(ItemBoxEquipUpgrade2.Id, page => page.Setup(_part));
    }

    private void Leave()
    {
        if (!Exists(this)) return;
        CloseSE = SystemSE.NONE;
        OnClickCloseBtn();
    }
}

/// <summary>All about one piece: its values between the worst and the best that its kind can have, and its set.</summary>
public sealed class ItemBoxEquipPanel : Component
{
    [Bound] private EquipIcon m_equipIcon = null!;
    [Bound] private Text m_equipmentName = null!, m_firePower = null!;
    [Bound] private SceneObject isWorn = null!;
    [Bound] private GearValueRow[] values = [];
    [Bound] private SuitRows suit = null!;

    /// <param name="other">What the values are compared with.</param>
    public void Setup(NetEquipmentInfo piece, NetEquipmentInfo? other = null)
    {
        GearIcons.Show(m_equipIcon, piece);
        if (!Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row)) return;
        m_equipmentName.Value = GearIcons.Name(row);
        m_firePower.Value = ItemStats.Power(piece.HpParam, 0, piece.DefParam).Grouped();
        isWorn.IsOn = piece.Equip != 0;
        GearValueRow.ShowAll(values, piece, row, other);
        suit.Show(row);
    }
}

/// <summary>A value of a piece, its place between worst and best, and what another piece has more or less.</summary>
public sealed class GearValueRow : Component
{
    [Bound] private Text value = null!, diff = null!;
    [Bound] private Gauge bar = null!;
    [Bound] private StarClearComponent stars = null!;

    /// <summary>Defence, health and luck.</summary>
    public static void ShowAll(GearValueRow[] rows, NetEquipmentInfo piece, EQUIP_TABLE row, NetEquipmentInfo? other = null)
    {
        int[] grades = GearGrades.Of(piece, row);
        rows[0].Show(piece.DefParam, row.n_DEF_MIN, row.n_DEF_MAX, grades[0], other?.DefParam);
        rows[1].Show(piece.HpParam, row.n_HP_MIN, row.n_HP_MAX, grades[1], other?.HpParam);
        rows[2].Show(piece.LukParam, row.n_LUK_MIN, row.n_LUK_MAX, grades[2], other?.LukParam);
    }

    private void Show(int now, int worst, int best, int grade, int? other)
    {
        value.Value = now.Grouped();
        bar.Amount = best > worst ? Math.Clamp(GearGrades.Place(now, worst, best), 0, 1) : 1;
        stars.SetActiveStar(grade);
        diff.SceneObject.IsOn = other is not null;
        int more = now - (other ?? now);
        (diff.Value, diff.Color) = (more.ToString("+0;-0;+0", CultureInfo.CurrentCulture), Theme.Color(more < 0 ? "ember" : "celadon"));
    }
}
