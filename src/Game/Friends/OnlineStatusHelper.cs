namespace Varno.Game.Friends;

/// <summary>Whether a player is there, or since when not.</summary>
public sealed class OnlineStatusHelper : Component
{
    [TemplateField] public Color STATUS_COLOR_OFFLINE = new(183 / 255f, 183 / 255f, 183 / 255f), STATUS_COLOR_ONLINE = new(107 / 255f, 194 / 255f, 222 / 255f);
    [Bound] private SceneObject _onlineIcon = null!, _offlineIcon = null!;
    [Bound] private Text _textStatus = null!;

    public void SetOnlineStatus(int busy)
    {
        bool online = Player.GetOnlineStatus(busy, out string status);
        (_onlineIcon.IsOn, _offlineIcon.IsOn) = (online, !online);
        (_textStatus.Value, _textStatus.Color) = (status, online ? STATUS_COLOR_ONLINE : STATUS_COLOR_OFFLINE);
    }
}
