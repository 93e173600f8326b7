using Varno.Game.Friends;
using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>Beside a screen for which officers need the leader's word: closes it when the player may not use it any more.</summary>
public sealed class GuildPrivilegeRelatedEventUIHelper : VarnoPartialUIHelperBase
{
    /// <summary>What the screen needs; anything that changes closes one that names nothing.</summary>
    [TemplateField] public GuildHeaderPower _headerPowerFilter;

    protected override void OnEnabled()
    {
        this.Hear(GuildSystem.Instance.OnSocketMemberPrivilegeChangedEvent, OnSocketMemberPrivilegeChangedEvent);
        this.Hear(GuildSystem.Instance.OnSocketHeaderPowerChangedEvent, CheckHeaderPower);
    }

    private void OnSocketMemberPrivilegeChangedEvent(bool isSelf)
    {
        if (isSelf) CheckHeaderPower();
    }

    private void CheckHeaderPower()
    {
        if (_headerPowerFilter == GuildHeaderPower.None || !GuildSystem.Instance.HasPower(_headerPowerFilter)) _mainUI.OnClickCloseBtn();
    }
}

/// <summary>Beside a screen for players without a guild: a guild has taken the player in meanwhile.</summary>
public sealed class GuildMemberJoinedEventUIHelper : VarnoPartialUIHelperBase
{
    public enum ActionType { CloseUI, ChangeScene }

    [TemplateField] public ActionType _actionType;

    protected override void OnEnabled() => this.Hear(GuildSystem.Instance.OnSocketMemberJoinedEvent, OnSocketMemberJoinedEvent);

    private void OnSocketMemberJoinedEvent()
    {
        if (_actionType == ActionType.ChangeScene) GuildSystem.Instance.ConfirmChangeScene();
        else _mainUI.OnClickCloseBtn();
    }
}

/// <summary>Beside a page about somebody from the chat: whoever loses the guild in whose chat it was opened leaves it.</summary>
public sealed class GuildLostEventUIHelper : VarnoPartialUIHelperBase
{
    protected override void OnEnabled()
    {
        if (!GuildSystem.Instance.HasGuild || UI.Find(FriendScreens.Chat) is null) return;
        this.Hear(GuildSystem.Instance.OnSocketGuildRemovedEvent, _mainUI.OnClickCloseBtn);
        this.Hear(GuildSystem.Instance.OnSocketMemberKickedEvent, OnSocketMemberKickedEvent);
    }

    private void OnSocketMemberKickedEvent(string memberId, bool isSelf)
    {
        if (isSelf) _mainUI.OnClickCloseBtn();
    }
}
