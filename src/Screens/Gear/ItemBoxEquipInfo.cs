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

    public void Setup(NetEquipmentInfo piece)
    {
        NetEquipmentInfo? worn = Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row) ? EquipHelper.Instance.GetDicEquipmentIsEquip().GetValueOrDefault((EquipPartType)row.n_PARTS) : null;
        bool isWorn = piece.Equip != 0, hasOther = worn is not null && !isWorn;
        window.SizeDelta = window.SizeDelta with { X = hasOther ? TwoWide : OneWide };
        m_equippedPanel.SceneObject.IsOn = worn is not null;
        m_selectionPanel.SceneObject.IsOn = !isWorn;
        if (worn is not null)
        {
            m_equippedPanel.Setup(worn);
            m_equippedPanel.SetButtonFunction("FUNCTION_EQUIP_POWERUP", () => Upgrade(worn), Player.GetLV() >= VarnoConst.OPENRANK_EQUIP_LVUP);
        }
        if (isWorn) return;
        m_selectionPanel.Setup(piece, worn);
        m_selectionPanel.SetButtonFunction(hasOther ? "FUNCTION_CHANGE" : "FUNCTION_EQUIP", () => Wear(piece));
    }

    private void Wear(NetEquipmentInfo piece) => Net.Send(new EquipEquipmentReq { EquipmentID = piece.EquipmentID }, _ =>
    {
        PlayUISE(SystemSE.AGREE);
        Leave();
    });

    private void Upgrade(NetEquipmentInfo worn)
    {
        Leave();
        if (Tables.GetEquip(worn.EquipItemID, out EQUIP_TABLE? row)) UI.Open(ItemBoxEquipUpgrade2.Id, page => page.Setup((EquipPartType)row.n_PARTS), closed: UI.Find(ItemScreens.Box) is ItemBoxUI box ? box.ShowAgain : null);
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
    [Bound] private Button m_panelBtn = null!;
    [Bound] private Text panelBtnText = null!;

    private Action? _clicked;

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

    public void SetButtonFunction(string label, Action clicked, bool interactable = true) =>
        (panelBtnText.Key, _clicked, m_panelBtn.Interactable) = (label, clicked, interactable);

    public void OnClickPanelBtn() => _clicked?.Invoke();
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
