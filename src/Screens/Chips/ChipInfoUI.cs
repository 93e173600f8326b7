using Varno.Game.Heroes;
using Varno.Game.Weapons;
using Varno.Screens.Heroes;
using Varno.Screens.Weapons;

namespace Varno.Screens.Chips;

/// <summary>A chip with the foe who thought it up, and the pages that improve it.</summary>
public sealed class ChipInfoUI : ShowcaseUI, IChipScreen
{
    [Bound] private SceneObject figure = null!, pageArea = null!, tabLine = null!, wide = null!;
    [Bound] private RectTransform beside = null!, alone = null!;

    private bool _isAlone;

    public DISC_TABLE Row => Data.DISC_TABLE_DICT[Shown];
    public bool IsOwned => Net.dicChip.ContainsKey(Shown);
    /// <summary>A chip that isn't owned counts as new.</summary>
    public ChipInfo Chip => Net.dicChip.GetValueOrDefault(Shown) ?? new() { netChipInfo = new() { ChipID = Shown } };
    public NetChipInfo Record => Chip.netChipInfo!;
    /// <summary>What it is worth in a weapon.</summary>
    public WeaponStatus Status => StatusHelper.Instance.GetChipStatusX(Chip, refbIsMainSubChip: true);

    public void Setup(int chipId) => Begin(chipId);

    /// <summary>The player's own come first here, whichever way the list is turned.</summary>
    protected override int[] Sort()
    {
        EquipHelper.Instance.SortChipList();
        return [.. EquipHelper.Instance.GetUnlockedChipList(), .. EquipHelper.Instance.GetFragmentChipList()];
    }

    protected override void Present(ShowcaseStand stand)
    {
        stand.Show(VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.DISCTEXT_TABLE_DICT, Row.w_NAME), Row.n_RARITY, Record.Star, Status.nBattlePower);
        stand.Figure.ShowFoe(Row.s_MODEL);
    }

    protected override bool IsWorthALook(int page) => IsOwned && page switch
    {
        2 => EquipHelper.Instance.IsCanChipUpgradeStart(Record), 3 => EquipHelper.Instance.IsCanChipAnalyse(Record), _ => false,
    };

    /// <summary>Puts tabs and page away, so that the foe has the whole screen, or brings them back. The strip goes on changing the chip.</summary>
    public void OnSwitchOnlyShowModel()
    {
        _isAlone = !_isAlone;
        PlayUISE(_isAlone ? SystemSE.SIDE_CLOSE : SystemSE.SIDE_OPEN);
        figure.Transform.SetParent(_isAlone ? alone : beside, false);
        (pageArea.IsOn, tabLine.IsOn, wide.IsOn) = (!_isAlone, !_isAlone, _isAlone);
        stand.Figure.Refit();
        FillStrip();
    }

    /// <summary>From the foe alone one comes back to the page.</summary>
    public override void OnClickCloseBtn()
    {
        if (_isAlone) OnSwitchOnlyShowModel();
        else base.OnClickCloseBtn();
    }

    protected internal override void ShowNeighbour(CommonIconBase icon, int id) => ChipIcons.Show(icon, id, Choose, marks: true);
}
