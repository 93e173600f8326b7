using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Screens.Rooms;

namespace Varno.Screens.Stages;

/// <summary>Somebody who shared the stage: hero, weapons, and the part of the damage that was theirs.</summary>
public sealed class StageRewardPlayer : Component
{
    [Bound] private Image portrait = null!;
    [Bound] private Text textName = null!, textPower = null!, textShare = null!;
    [Bound] private SceneObject best = null!;
    [Bound] private CommonIconBase mainWeapon = null!, subWeapon = null!;
    [Bound] private Button addFriend = null!;

    private string _id = "";

    public void Setup(Raw_MemberInfo member, int share, bool isBest)
    {
        _id = member.PlayerId;
        textName.Value = member.Nickname;
        (textShare.Value, best.IsOn) = (share.Percent(), isBest);
        addFriend.Show(!Player.CheckPlayerIsSelf(_id) && !FriendHelper.Instance.IsFriend(_id) && UI.Has(FriendScreens.Invite));
        if (member.netSealBattleSettingInfo is not { } set) return;
        if (set.CharacterList.FirstOrDefault() is { } hero && Tables.GetCharacterTable(hero.CharacterID) is { } row)
        {
            string key = "icon_" + (Data.SKIN_TABLE_DICT.GetValueOrDefault(hero.Skin)?.s_ICON ?? row.s_ICON);
            portrait.Load(AssetBundleScriptableObject.Instance.GetIconCharacter(key), key, Color.White);
        }
        mainWeapon.SetMemberWeapon(set, set.MainWeaponInfo);
        subWeapon.SetMemberWeapon(set, set.SubWeaponInfo);
        textPower.Value = MemberPower.Of(member, set).Grouped();
    }

    public void OnClickAddFriend() => UI.Open(FriendScreens.Invite, invite => invite.Setup(_id));
}
