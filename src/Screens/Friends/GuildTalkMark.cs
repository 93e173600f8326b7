using Varno.Game.Friends;

namespace Varno.Screens.Friends;

/// <summary>A red mark until the player has read what the guild has said.</summary>
public sealed class GuildTalkMark : Component
{
    protected override void OnCreated()
    {
        ChatHelper.Instance.GuildTalked += Look;
        UntilRemoved(() => ChatHelper.Instance.GuildTalked -= Look);
        Look();
    }

    private void Look() => SceneObject.IsOn = ChatHelper.Instance.HasNewGuildTalk;
}
