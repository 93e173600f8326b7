using Varno.Game.Friends;

namespace Varno.Screens.Friends;

/// <summary>A red mark until the player has read what his guild, or his room, has said.</summary>
public sealed class TalkMark : Component
{
    [TemplateField] public ChatChannel Channel = ChatChannel.GuildChannel;

    protected override void OnCreated()
    {
        this.HearAlways(ChatHelper.Instance.Talked, Look);
        Look();
    }

    private void Look() => SceneObject.IsOn = ChatHelper.Instance.HasNewTalk(Channel);
}
