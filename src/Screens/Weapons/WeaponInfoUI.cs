using Varno.Game.Heroes;
using Varno.Game.Stages;
using Varno.Game.Weapons;
using Varno.Screens.Heroes;

namespace Varno.Screens.Weapons;

/// <summary>A weapon, and the pages that tell about and improve it.</summary>
public sealed class WeaponInfoUI : ShowcaseUI, IWeaponScreen
{
    private int[] _order = [];

    public WEAPON_TABLE Row => Data.WEAPON_TABLE_DICT[Shown];
    public bool IsOwned => Net.dicWeapon.ContainsKey(Shown);
    /// <summary>A weapon that isn't owned counts as new.</summary>
    public WeaponInfo Weapon => Net.dicWeapon.GetValueOrDefault(Shown) ?? new() { netInfo = new() { WeaponID = Shown }, netExpertInfos = [], netSkillInfos = [] };
    public NetWeaponInfo Record => Weapon.netInfo!;
    public int Level => WeaponGrowth.Level(Data.EXP_TABLE_DICT, Record.Exp, Player.GetExp()).n_ID;
    public WeaponStatus Status => StatusHelper.Instance.GetWeaponStatusX(Weapon);

    protected internal override IReadOnlyList<int> Neighbours => _order;

    public void Setup(int weaponId, WeaponPage page)
    {
        // Before a battle the neighbours are those that stand there to choose from.
        _order = UI.IsOpen(StageScreens.GoCheck) ? EquipHelper.Instance.SortWeaponListForGoCheck() : EquipHelper.Instance.SortWeaponList();
        if (!_order.Contains(weaponId)) _order = [weaponId];
        Begin(weaponId, (int)page);
    }

    protected override void Present(ShowcaseStand stand)
    {
        stand.Show(VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.WEAPONTEXT_TABLE_DICT, Row.w_NAME), Row.n_RARITY, Record.Star, Status.nBattlePower);
        stand.Figure.ShowWeapon(Shown);
    }

    protected override string? WhyClosed(int page) => page == (int)WeaponPage.About ? null : !IsOwned ? Texts.GetStr("NOT_HAVE") : OpensAt((WeaponPage)page switch
    {
        WeaponPage.Level => VarnoConst.OPENRANK_WEAPON_LVUP, WeaponPage.Expert => VarnoConst.OPENRANK_WEAPON_UPGRADE, WeaponPage.Stars => VarnoConst.OPENRANK_STARUP,
        WeaponPage.Skills => VarnoConst.OPENRANK_SKILL_LVUP, _ => VarnoConst.OPENRANK_DISC,
    });

    protected override bool IsWorthALook(int page) => page == (int)WeaponPage.Stars && IsOwned && EquipHelper.Instance.IsCanWeaponUpgradeStart(Record);

    protected internal override void ShowNeighbour(CommonIconBase icon, int id) => WeaponIcons.Show(icon, id, Choose);
}
