using Varno.Game.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>A red mark that follows what waits for the player in or around the guild.</summary>
public sealed class GuildRedDotHelper : Component
{
    [Flags]
    public enum EventType { None = 0, NewGuild = 1, NewInviteGuild = 2, NewApplyPlayer = 4, HasZuquakReward = 8, ErrandBack = 16 }

    [TemplateField] public EventType _checkType;

    protected override void OnCreated()
    {
        this.HearAlways<bool>(EventManager.ID.UPDATE_GUILD_HINT, Check);
        Check(false);
    }

    /// <param name="isPushed">Another player has caused it: a guild may have taken the player in.</param>
    private void Check(bool isPushed)
    {
        GuildSystem guild = GuildSystem.Instance;
        EventType waiting = guild.HasGuild
            ? (isPushed ? EventType.NewGuild : 0) | (guild.HasApplyPlayer ? EventType.NewApplyPlayer : 0) | (guild.HasZuquakReward ? EventType.HasZuquakReward : 0) | (WantedSystem.IsAnybodyBack ? EventType.ErrandBack : 0)
            : guild.HasInviteGuild ? EventType.NewInviteGuild : 0;
        SceneObject.IsOn = (waiting & _checkType) != 0;
    }
}
