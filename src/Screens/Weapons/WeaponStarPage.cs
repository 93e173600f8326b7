using Varno.Game.Heroes;
using Varno.Screens.Rewards;
using Varno.Screens.Heroes;

namespace Varno.Screens.Weapons;

/// <summary>The next star of a weapon: what it brings, and what it costs.</summary>
public sealed class WeaponStarPage : ShowcasePage<WeaponInfoUI>
{
    [Bound] private StarClearComponent stars = null!;
    [Bound] private StatusRows values = null!;
    [Bound] private SkillButton opened = null!;
    [Bound] private SceneObject atTop = null!, needrootinfo3 = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private Button StarButton = null!;

    private STAR_TABLE? Next => Tables.GetStarTable(StarTableType.Weapon, Screen.Shown, Screen.Record.Star) is { n_MATERIAL: not 0 } next ? next : null;

    public override void Refresh()
    {
        int star = Screen.Record.Star;
        stars.SetActiveStar(star, next: true);
        values.Show(Screen.Status, StatusHelper.Instance.GetWeaponStatusX(Screen.Weapon, bAddStar: Next is not null));
        int skill = Enumerable.Range(1, WeaponGrowth.SkillSlots).Select(slot => WeaponGrowth.Passive(Screen.Row, slot)).FirstOrDefault(s => s.Skill != 0 && s.Star == star + 1).Skill;
        opened.SceneObject.IsOn = skill != 0;
        if (skill != 0) opened.Setup(skill, 1, SkillButton.StatusType.DEFAULT);
        (atTop.IsOn, needrootinfo3.IsOn) = (Next is null, Next is not null);
        StarButton.Interactable = Next is { } next && cost.Show(next.n_MATERIAL) && Screen.IsOwned;
    }

    public void OnUpgradeStar()
    {
        if (Next is { } next) Net.Send(new WeaponUpgradeStarReq { WeaponID = Screen.Shown, UpgradeId = next.n_ID }, _ =>
        {
            Screen.Improved(Improvement.Star);
        });
    }
}
