namespace Varno.Game.Guild;

/// <summary>The guild's house.</summary>
public class GuildMainSceneController : Component
{
    /// <summary>Opens the way to the errands, at once if asked.</summary>
    public void TriggerWantedBtnAction(bool isDirect) => Later.Call();
    /// <summary>Opens the way to the siege, at once if asked.</summary>
    public void TriggerGuildBossBtnAction(bool isDirect) => Later.Call();
}
