using Varno.Game.Weapons;
using Varno.Screens.Rewards;

namespace Varno.Screens.Gear;

/// <summary>Hammers the gear of one part of the body. What is hammered stays with the part, whatever it wears later.</summary>
public sealed class ItemBoxEquipUpgrade2 : GearPageUI
{
    public static readonly ScreenId<ItemBoxEquipUpgrade2> Id = new("UI_ItemBoxEquipUpgrade2");

    [Bound] private EquipIcon m_equipSelectedIcon = null!;
    [Bound] private Text nameText = null!, targetText = null!, limitText = null!;
    [Bound] private StatusRows values = null!;
    [Bound] private AmountChooser m_lvlSlider = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private Button upgradeBtn = null!;

    private EquipPartType _part;
    private NetEquipmentInfo _piece = null!;
    private EQUIP_TABLE _row = null!;
    private int _level, _most;

    public void Setup(EquipPartType part)
    {
        _part = part;
        Begin();
    }

    protected override void Show() => Choose(_part, m_lvlSlider.Amount);
    private void Choose(EquipPartType part) => Choose(part, 0);

    private void Choose(EquipPartType part, int target)
    {
        if (!EquipHelper.Instance.GetDicEquipmentIsEquip().TryGetValue(part, out NetEquipmentInfo? piece) || !Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row)) return;
        (_part, _piece, _row, _level) = (part, piece, row, GearIcons.Hammered(part));
        _most = _level;
        while (Obstacle(_most + 1) is null && Price(_most + 1) is { } price && price.Coppers <= Player.GetCoppers() && price.Rivets <= Player.GetItemValue(VarnoConst.ITEMID_EQUIP_POWERUP)) _most++;
        equipRoot.ShowWorn(Choose, part);
        GearIcons.Show(m_equipSelectedIcon, piece, hammered: _level);
        nameText.Value = GearIcons.Name(row);
        m_lvlSlider.Setup(_level, _most, Math.Clamp(target, _level, _most), ShowTarget);
    }

    private (int Coppers, int Rivets)? Price(int target) => GearGrowth.Price(Data.EXP_TABLE_DICT, _level, target);

    /// <summary>The key of the text that says why a level can't be reached yet.</summary>
    private string? Obstacle(int target) => target > _row.n_LV + GearGrowth.Headroom ? IsBest ? "SKILL_AT_TOP" : "RESTRICT_EQUIP_LV" : target > Player.GetLV() ? "RESTRICT_EQUIP_RANK" : null;

    private bool IsBest => Data.EQUIP_TABLE_DICT.Values.All(other => other.n_PARTS != _row.n_PARTS || other.n_LV <= _row.n_LV);

    /// <summary>Until a level is chosen the next one is shown: what it would bring, what it costs, or what it waits for.</summary>
    private void ShowTarget(int target)
    {
        int shown = Math.Max(target, _level + 1);
        string? obstacle = Obstacle(shown);
        targetText.Show(_most > _level);
        targetText.Value = Texts.GetStr("TARGET_LV", target, _most);
        values.Show(StatusAt(_level), obstacle is null ? StatusAt(shown) : null);
        (limitText.SceneObject.IsOn, cost.SceneObject.IsOn) = (obstacle is not null, obstacle is null);
        if (obstacle is not null) limitText.Key = obstacle;
        else if (Price(shown) is { } price) cost.Show([(VarnoConst.ITEMID_EQUIP_POWERUP, price.Rivets)], price.Coppers);
        upgradeBtn.Interactable = target > _level;
    }

    private WeaponStatus StatusAt(int level) => ItemStats.Equipment(_piece, Data.EXP_TABLE_DICT.GetValueOrDefault(level));

    public void OnClickUpgradeBtn()
    {
        if (m_lvlSlider.Amount > _level) Net.Send(new PowerUpEquipmentReq { EquipmentID = _piece.EquipmentID, EnhanceLv = (short)(m_lvlSlider.Amount - _level) }, _ =>
        {
            if (!Exists(this)) return;
            this.Celebrate(m_equipSelectedIcon.Transform.Position);
            Choose(_part);
        });
    }
}
