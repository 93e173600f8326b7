using Varno.Game.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>Chooses what shall burn in a fire. Each ore burns in one fire at a time.</summary>
public sealed class OreSelectionUI : VarnoUIBase
{
    public static readonly ScreenId<OreSelectionUI> Id = new("UI_OreSelection");

    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private OreSelectionCell cell = null!;
    [Bound] private PanelValueBeforeAfterHelper money = null!;
    [Bound] private Text textTime = null!;
    [Bound] private Button buttonConfirm = null!;

    private int _fire;

    public override bool IsSerious => true;

    internal List<OreInfoData> Ores { get; } = [.. PowerTowerSystem.Instance.OreInfoDataListCache];
    /// <summary>-1 while all ores burn.</summary>
    internal int SelectedIndex { get; private set; }

    internal static bool IsBurning(OreInfoData ore) => PowerTowerSystem.Instance.PowerPillarInfoDataListCache.Exists(fire => fire.OreInfo?.AttrData.n_ORE_GROUP == ore.AttrData.n_ORE_GROUP);

    public void Setup(int fire)
    {
        _fire = fire;
        textTime.Value = Texts.GetStr("GUILD_POWERPILLAR_BEINGTIME", VarnoGameUtility.GetTimeText(VarnoConst.GUILD_POWERPILLAR_MAXTIME * 60, skipDay: true));
        SelectedIndex = Ores.FindIndex(ore => !IsBurning(ore));
        scrollRect.Fill(cell.SceneObject, Ores.Count);
        ShowPrice();
    }

    internal void Select(int index)
    {
        SelectedIndex = index;
        scrollRect.Refresh();
        ShowPrice();
    }

    private void ShowPrice()
    {
        int held = GuildSystem.Instance.GuildInfoCache!.Money, after = held - (SelectedIndex < 0 ? 0 : Ores[SelectedIndex].AttrData.n_ORE_MONEY);
        money.Setup(held, after, true);
        buttonConfirm.Interactable = SelectedIndex >= 0 && after >= 0;
    }

    public void OnClickConfirmBtn()
    {
        CloseSE = SystemSE.NONE;
        PowerTowerSystem.Instance.ReqOpenPowerPillar(_fire, Ores[SelectedIndex], OnClickCloseBtn);
    }
}

/// <summary>An ore that can be chosen, unless it burns already.</summary>
public sealed class OreSelectionCell : ScrollIndexCallback
{
    [Bound] private OreLine ore = null!;
    [Bound] private Text textMoney = null!;
    [Bound] private SceneObject selected = null!, burning = null!, price = null!;
    [Bound] private Button button = null!;

    private int _idx;

    private OreSelectionUI Window => SceneObject.GetAbove<OreSelectionUI>()!;

    public override void ScrollCellIndex(int idx)
    {
        _idx = idx;
        OreInfoData shown = Window.Ores[idx];
        ore.Show(shown);
        textMoney.Value = shown.AttrData.n_ORE_MONEY.Grouped();
        selected.IsOn = Window.SelectedIndex == idx;
        burning.IsOn = OreSelectionUI.IsBurning(shown);
        price.IsOn = button.Interactable = !burning.IsOn;
    }

    public void OnClickSelectBtn() => Window.Select(_idx);
}
