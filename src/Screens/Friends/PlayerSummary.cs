using Varno.Game.Friends;

namespace Varno.Screens.Friends;

/// <summary>What is known of another player.</summary>
internal static class PlayerSummary
{
    private const int DefaultPortrait = 900001;

    /// <summary>The last summary that came; of a stranger, a blank one.</summary>
    public static SocketPlayerHUD Of(string id) => VarnoCommunityManager.Instance.dicHUD.GetValueOrDefault(id) ??
        new SocketPlayerHUD { m_PlayerId = id, m_Name = "---", m_Level = 1, m_IconNumber = DefaultPortrait };
}
