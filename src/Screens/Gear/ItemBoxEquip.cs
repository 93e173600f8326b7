using Varno.Game.Weapons;
using Varno.Screens.Heroes;

namespace Varno.Screens.Gear;

/// <summary>The player's hero among six places, one for each part of the body.</summary>
public sealed class ItemBoxEquip : Component
{
    [Bound] private ModelFigure modeImg = null!;
    [Bound] private ModelRotateDrag objDrag = null!;
    [Bound] private EquipIcon[] equipIcons = [];
    [Bound] private SceneObject[] equipSelection = [];

    /// <summary>Where an upgrade begins if nothing has been chosen.</summary>
    private static readonly EquipPartType[] Order = [EquipPartType.Head, EquipPartType.UpperBody, EquipPartType.Hand, EquipPartType.Part, EquipPartType.LowerBody, EquipPartType.Shoes];

    protected override void OnCreated() => modeImg.Turner = objDrag;

    /// <summary>The first part that wears something; null for nobody's.</summary>
    public static EquipPartType? First()
    {
        Dictionary<EquipPartType, NetEquipmentInfo> worn = EquipHelper.Instance.GetDicEquipmentIsEquip();
        return Order.Where(worn.ContainsKey).Select(part => (EquipPartType?)part).FirstOrDefault();
    }

    /// <summary>What is worn, and how far each part has been hammered.</summary>
    public void ShowWorn(Action<EquipPartType> clicked, EquipPartType? chosen = null)
    {
        Dictionary<EquipPartType, NetEquipmentInfo> worn = EquipHelper.Instance.GetDicEquipmentIsEquip();
        Show((icon, part) => GearIcons.Show(icon, worn.GetValueOrDefault(part), (int)part, _ => clicked(part), GearIcons.Hammered(part)), chosen);
    }

    public void Show(Action<EquipIcon, EquipPartType> show, EquipPartType? chosen)
    {
        for (int i = 0; i < equipIcons.Length; i++)
        {
            var part = (EquipPartType)(i + 1);
            show(equipIcons[i], part);
            equipSelection[i].IsOn = part == chosen;
        }
    }

    /// <summary>Stops filming while another page covers it.</summary>
    public void SetActive(bool on) => modeImg.SetActive(on);
}

/// <summary>A page with the hero at its left. It keeps up with what the player has.</summary>
public abstract class GearPageUI : VarnoUIBase
{
    [Bound] protected ItemBoxEquip equipRoot = null!;

    private bool _isReady;

    protected override void OnEnabled() => RefreshWhenItemsChange();
    protected override void OnReturned() => ShowAgain();

    /// <summary>Shows what there is by now.</summary>
    protected abstract void Show();

    protected void Begin()
    {
        (_EscapeEvent, _isReady) = (EscapeEvent.CLOSE_UI, true);
        Show();
    }

    internal void ShowAgain()
    {
        if (_isReady && Exists(this)) Show();
    }

    public override void SetCanvas(bool enable)
    {
        base.SetCanvas(enable);
        equipRoot.SetActive(enable);
    }
}
