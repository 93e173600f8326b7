/*
 * Shows one weapon and decides which of its pages are open and which are worth a look. Setup
 * passes the id and the page to the base screen; the properties are worked out from Shown on each
 * read, so after an upgrade they follow the player's records without being set again. The pages
 * read the weapon through them, and the overrides supply the neighbours, the stand and the state
 * of each page.
 */
using Varno.Game.Heroes;
using Varno.Game.Stages;
using Varno.Game.Weapons;
using Varno.Screens.Heroes;

namespace Varno.Screens.Weapons;

/// <summary>A weapon, and the pages that tell about and improve it.</summary>
public sealed class WeaponInfoUI : ShowcaseUI, IWeaponScreen
{
    /// <summary>
    /// Needs Shown to be in the weapon table: unlike Weapon, it has no fallback.
    /// </summary>
    public WEAPON_TABLE Row => Data.WEAPON_TABLE_DICT[Shown];
    public bool IsOwned => Net.dicWeapon.ContainsKey(Shown);
    public bool IsInHand => IsOwned && EquipHelper.IsInHand(Shown);
    /// <summary>A weapon that isn't owned counts as new.</summary>
    public WeaponInfo Weapon => Net.dicWeapon.GetValueOrDefault(Shown) ?? new() { netInfo = new() { WeaponID = Shown }, netExpertInfos = [], netSkillInfos = [] };
    public NetWeaponInfo Record => Weapon.netInfo!;
    public int Level => WeaponGrowth.Level(Data.EXP_TABLE_DICT, Record.Exp, Player.GetExp()).n_ID;
    public WeaponStatus Status => StatusHelper.Instance.GetWeaponStatusX(Weapon);

    public void Setup(int weaponId, WeaponPage page) => Begin(weaponId, (int)page);

    /// <summary>Before a battle the neighbours are those that stand there to choose from.</summary>
    protected override int[] Sort() => UI.IsOpen(StageScreens.GoCheck) ? EquipHelper.Instance.SortWeaponListForGoCheck() : EquipHelper.Instance.SortWeaponList();

    protected override void Present(ShowcaseStand stand)
    {
        stand.Show(VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.WEAPONTEXT_TABLE_DICT, Row.w_NAME), Row.n_RARITY, Record.Star, Status.nBattlePower);
        stand.Figure.ShowWeapon(Shown);
    }

    /// <summary>
    /// The first reason that applies wins: the about page has none, a missing weapon closes the
    /// others, and only then does the rank count.
    /// </summary>
    protected override string? WhyClosed(int page) => page == (int)WeaponPage.About ? null : !IsOwned ? Texts.GetStr("NOT_HAVE") : OpensAt((WeaponPage)page switch
    {
        WeaponPage.Level => VarnoConst.OPENRANK_WEAPON_LVUP, WeaponPage.Expert => VarnoConst.OPENRANK_WEAPON_UPGRADE, WeaponPage.Stars => VarnoConst.OPENRANK_STARUP,
        WeaponPage.Skills => VarnoConst.OPENRANK_SKILL_LVUP, _ => VarnoConst.OPENRANK_DISC,
    });

    /// <summary>
    /// Stars are judged wherever the weapon is, the other improvements only while it is in hand.
    /// </summary>
    protected override bool IsWorthALook(int page) => (WeaponPage)page switch
    {
        WeaponPage.Stars => EquipHelper.Instance.IsCanWeaponUpgradeStart(Record),
        WeaponPage.Level => IsInHand && EquipHelper.Instance.CanPolish(Shown),
        WeaponPage.Expert => IsInHand && EquipHelper.Instance.CanPractise(Shown),
        WeaponPage.Skills => IsInHand && EquipHelper.Instance.CanImproveAnySkill(Shown),
        _ => false,
    };

    protected internal override void ShowNeighbour(CommonIconBase icon, int id) => WeaponIcons.Show(icon, id, Choose);
}
