using Varno.Game.Friends;

namespace Varno.Game.Guild;

/// <summary>What the screens in the guild's house share.</summary>
public static class GuildUIHelper
{
    /// <summary>Seconds.</summary>
    public const float LOADING_FADE_TIME = 0.12f;

    static GuildUIHelper() => Statics.OnReset(() => (IsLoadingUIOpened, IsStateLocked, OnStateUnlockedEvent) = (false, false, null));

    /// <summary>The black cover between the guild's house and other places is down.</summary>
    public static bool IsLoadingUIOpened { get; set; }
    /// <summary>The player is on the way into one of the guild's houses; news that would close it wait.</summary>
    public static bool IsStateLocked { get; private set; }
    /// <summary>What waits for the end of that way. Each runs once.</summary>
    public static event Action? OnStateUnlockedEvent;

    /// <summary>Covers the screen, unless it is covered already.</summary>
    public static void OpenLoadingUI(Callback? onFinished, float fadeInTime)
    {
        if (UIManager.Instance.IsLoading) Go();
        else UIManager.Instance.OpenLoadingUI(Go, VarnoSceneManager.LoadingType.BLACK, fadeInTime);

        void Go()
        {
            IsLoadingUIOpened = true;
            onFinished.CheckTargetToInvoke();
        }
    }

    public static void CloseLoadingUI(Callback? onFinished, float fadeOutTime)
    {
        if (!IsLoadingUIOpened) onFinished.CheckTargetToInvoke();
        else UIManager.Instance.CloseLoadingUI(() =>
        {
            IsLoadingUIOpened = false;
            onFinished.CheckTargetToInvoke();
        }, fadeOutTime);
    }

    /// <summary>Whether a screen may go home now. The first time it only covers the house, and presses the button again by itself.</summary>
    public static bool BackToHometop(VarnoUIBase ui)
    {
        if (IsLoadingUIOpened) return true;
        OpenLoadingUI(() => ui.SceneObject.GetBelow<Topbar>(includeOff: true)?.OnClickBackToHometop(), LOADING_FADE_TIME);
        return false;
    }

    /// <summary>Begins such a way. One release ends it, however often it was begun.</summary>
    public static void LockState(Action? action)
    {
        IsStateLocked = true;
        action?.Invoke();
    }

    public static void UnlockState()
    {
        if (!IsStateLocked) return;
        Action? waiting = OnStateUnlockedEvent;
        OnStateUnlockedEvent = null;
        waiting?.Invoke();
        IsStateLocked = false;
    }

    public static void SetOnlineStatus(string playerId, OnlineStatusHelper status) =>
        status.SetOnlineStatus(GuildSystem.Instance.PlayerBusyStatusCache.GetValueOrDefault(playerId));

    /// <summary>Shows the guild of any player, and tells whether there is one.</summary>
    public static bool SetCommunitySocketGuildInfo(string playerId, CommonGuildBadge guildBadge, Text guildName, GuildPrivilegeHelper guildPrivilege)
    {
        VarnoCommunityManager community = VarnoCommunityManager.Instance;
        if (!community.SocketGuildMemberInfoCache.TryGetValue(playerId, out SocketGuildMemberInfo? member) || member.GuildId < 1) return false;
        if (!community.SocketGuildInfoCache.TryGetValue(member.GuildId, out SocketGuildInfo? guild))
        {
            Log.Error($"Failed to get GuildInfo {member.GuildId} of Player {playerId}");
            return false;
        }
        guildBadge.Setup(guild.GuildBadge, 0);
        guildName.Value = VarnoChatText.ProgLanguage(guild.GuildName);
        guildPrivilege.Setup((GuildPrivilege)member.GuildPrivilege);
        return true;
    }
}
