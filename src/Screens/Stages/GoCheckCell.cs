/*
 * Fills one place of the list in GoCheckUI with the hero or weapon at the same index in Choices,
 * and hands a click back to Take there. The cell remembers no choice itself: each fill reads the
 * mode and the line-up or season team anew. GoCheckUI draws its own two weapon slots through
 * ShowWeapon as well, so a change there shows in both.
 */
using Varno.Game.Rooms;

namespace Varno.Screens.Stages;

/// <summary>A hero or a weapon that could come along; the chosen one has a golden ring.</summary>
public sealed class GoCheckCell : Component, ILoopCell
{
    [Bound] private CommonIconBase icon = null!;
    [Bound] private SceneObject chosen = null!;

    public void ScrollCellIndex(int p_idx)
    {
        // An index past the end yields 0, which the pattern rejects just like an id of 0; the cell
        // then keeps what it showed before.
        if (SceneObject.GetAbove<GoCheckUI>() is not { } check || check.Choices.ElementAtOrDefault(p_idx) is not (> 0 and var id) || Net.playerInfo.netPlayerInfo is not { } own) return;
        if (check.NowSelectMode == GoCheckUI.SelectMode.HERO)
        {
            NetCharacterInfo hero = Net.dicCharacter[id].netInfo!;
            icon.SetupCharacter(hero, p_idx, _ => check.Take(id), marks: false);
            if (check.IsTired(id, true)) icon.SetOtherInfo(hero, id == own.StandbyChara, bUsed: true);
            icon.UpdateFatiguedImage(hero.FatiguedValue);
            check.MarkBonus(icon, id, true);
            if (check.IsSeason) icon.SetSeasonPlace(VarnoBattleServerManager.Instance.CheckSeasonCharacterNum(id));
            chosen.IsOn = check.IsSeason ? VarnoBattleServerManager.Instance.CheckSeasonCharacterNum(id) > 0 : id == own.StandbyChara;
            return;
        }
        CommonIconBase.WeaponEquipType hand = id == own.MainWeaponID ? CommonIconBase.WeaponEquipType.Main
            : id == own.SubWeaponID ? CommonIconBase.WeaponEquipType.Sub : CommonIconBase.WeaponEquipType.UnEquip;
        ShowWeapon(icon, id, hand, check.IsTired(id, false), _ => check.Take(id));
        check.MarkBonus(icon, id, false);
        // The ring follows only the hand being chosen for: with 5 in the main hand and 7 in the
        // second, SUB rings 7, though 5 is still marked Main.
        chosen.IsOn = id == (check.NowSelectMode == GoCheckUI.SelectMode.MAIN ? own.MainWeaponID : own.SubWeaponID);
    }

    /// <summary>A weapon in a hand, or an empty place.</summary>
    internal static void ShowWeapon(CommonIconBase icon, int id, CommonIconBase.WeaponEquipType hand, bool isTired, CallbackIdx clicked)
    {
        NetWeaponInfo? weapon = Net.dicWeapon.GetValueOrDefault(id)?.netInfo;
        WEAPON_TABLE? row = Tables.GetWeaponTable(id);
        // An empty hand has id 0; without both record and row the icon is set up blank, but still
        // gets the click.
        bool isThere = weapon is not null && row is not null;
        icon.Setup(id, isThere ? AssetBundleScriptableObject.Instance.m_iconWeapon : "", isThere ? row!.s_ICON : "", clicked);
        icon.SetOtherInfo(isThere ? weapon : null, hand, bUsed: isTired);
    }
}
