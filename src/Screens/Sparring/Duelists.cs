using Varno.Game.Rooms;
using Varno.Screens.Heroes;

namespace Varno.Screens.Sparring;

/// <summary>Those who fight each other, with what they have brought.</summary>
internal static class Duelists
{
    /// <summary>Those of a team, from 0 on.</summary>
    public static List<Raw_MemberInfo> Of(int team) => VarnoBattleServerManager.Instance.ListMemberInfo.FindAll(m => (m.Team == 0 ? 0 : 1) == team);

    /// <summary>Whether there are more than two, so that nobody stands for a whole side.</summary>
    public static bool AreTeams => VarnoBattleServerManager.Instance.ListMemberInfo.Count > 2;

    public static void Show(ModelFigure figure, NetCharacterInfo hero, NetWeaponInfo weapon) => figure.Show(hero.CharacterID, weapon.WeaponID, hero.Skin > 0 ? hero.Skin : ModelFigure.Plain);

    /// <summary>Both weapons; whoever has brought one shows one.</summary>
    public static void Show(CommonIconBase[] icons, NetSealBattleSettingInfo brought)
    {
        Show(icons[0], brought.MainWeaponInfo);
        Show(icons[1], brought.SubWeaponInfo);

        void Show(CommonIconBase icon, NetWeaponInfo weapon)
        {
            icon.SceneObject.IsOn = weapon.WeaponID > 0;
            if (icon.SceneObject.IsOn) icon.SetDeepRecordWeaponInfo(weapon, brought.PlayerInfo.Exp);
        }
    }
}
