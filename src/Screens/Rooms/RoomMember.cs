using Varno.Game.Rooms;
using Varno.Screens.Heroes;

namespace Varno.Screens.Rooms;

/// <summary>Somebody in the room: hero, weapons, power, and whether he is ready. An empty place says so.</summary>
public sealed class RoomMember : Component
{
    [Bound] private ModelFigure figure = null!;
    [Bound] private SceneObject about = null!, free = null!, objReady = null!, frameMain = null!, sendAway = null!;
    [Bound] private Text textName = null!, textPowerValue = null!;
    [Bound] private CommonIconBase[] weapons = [];

    private Raw_MemberInfo? memberInfo;
    private bool _wasReady;

    public void Setup(Raw_MemberInfo? member)
    {
        memberInfo = member;
        (about.IsOn, free.IsOn, figure.SceneObject.IsOn) = (member is not null, member is null, member is not null);
        ShowReady();
        _wasReady = member?.bPrepared ?? false;
        sendAway.IsOn = member is not null && SceneObject.GetAbove<RoomUI>() is { IsRoomMaster: true } && !Player.CheckPlayerIsSelf(member.PlayerId);
        if (member is null) return;
        textName.Value = member.Nickname;
        frameMain.IsOn = Player.CheckPlayerIsSelf(member.PlayerId);
        if (member.netSealBattleSettingInfo is not { } set) return;
        weapons[0].SetMemberWeapon(set, set.MainWeaponInfo);
        weapons[1].SetMemberWeapon(set, set.SubWeaponInfo);
        textPowerValue.Value = MemberPower.Of(member, set).Grouped();
        if (set.CharacterList.FirstOrDefault() is { } hero) figure.Show(hero.CharacterID, set.MainWeaponInfo.WeaponID, hero.Skin > 0 ? hero.Skin : ModelFigure.Plain);
    }

    /// <summary>Only the room's owner can do that.</summary>
    public void OnSendAway()
    {
        if (memberInfo is null) return;
        CMSocketClient.Instance.SendProtocol(FlatBufferCMHelper.CreateRQKickRoomMember(memberInfo.PlayerId));
        // The next one may take this place: arrows go on elsewhere, or one more stroke would send him away, too.
        sendAway.IsOn = false;
        SceneObject.GetAbove<RoomUI>()?.LeadOn();
    }

    private void ShowReady() => objReady.IsOn = memberInfo is { bPrepared: true };

    /// <summary>The match server tells of others whenever they change their minds.</summary>
    protected override void OnFrame()
    {
        if (memberInfo is null || memberInfo.bPrepared == _wasReady) return;
        _wasReady = memberInfo.bPrepared;
        ShowReady();
        if (!Player.CheckPlayerIsSelf(memberInfo.PlayerId)) VarnoUIBase.PlayUISE(_wasReady ? SystemSE.AGREE : SystemSE.CANCEL);
    }

    /// <summary>Stops filming while another page covers the room.</summary>
    public void SetActive(bool on) => figure.SetActive(on);
}
