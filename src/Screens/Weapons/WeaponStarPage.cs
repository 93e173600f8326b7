/*
 * Compares the weapon now with the weapon one star higher and sends the upgrade. Refresh works out
 * both and gives them to the star panel with the action to run.
 */
using Varno.Game.Heroes;
using Varno.Game.Mosaic;
using Varno.Screens.Heroes;
using Varno.Screens.Rewards;

namespace Varno.Screens.Weapons;

/// <summary>Gives a weapon its next star.</summary>
public sealed class WeaponStarPage : ShowcasePage<WeaponInfoUI>
{
    [Bound] private StarPanel stars = null!;

    public override void Refresh()
    {
        int star = Screen.Record.Star;
        STAR_TABLE? next = Tables.GetStarTable(StarTableType.Weapon, Screen.Shown, star);
        // Looks for the skill that the next star opens: at star 2 it seeks one with star 3. None
        // gives 0.
        int skill = Enumerable.Range(1, WeaponGrowth.SkillSlots).Select(slot => WeaponGrowth.Passive(Screen.Row, slot)).FirstOrDefault(s => s.Skill != 0 && s.Star == star + 1).Skill;
        // The second status adds a star only if the next step has a material.
        stars.Show(star, next, Screen.Status, StatusHelper.Instance.GetWeaponStatusX(Screen.Weapon, bAddStar: next is { n_MATERIAL: not 0 }), skill, Screen.IsOwned,
            () => Net.Send(new WeaponUpgradeStarReq { WeaponID = Screen.Shown, UpgradeId = next!.n_ID }, _ =>
            {
                // Stars count in the Mosaic, which shall ask anew.
                DeepRecordHelper.Instance.ApiRefreshTime = VarnoGameManager.Instance.ServerTimeNowUTC;
                Screen.Improved(Improvement.Star);
            }));
    }
}
