namespace Varno.Game;

/// <summary>A line in a chat log.</summary>
public sealed class SocketChatLogInfo
{
    public int Channel;
    public string PlayerID = "", TargetID = "";
    public DateTime UpdateTime = WallClock.Now;
    /// <summary>JSON of <see cref="MessageStruct"/>.</summary>
    public string MessageInfo = "";
    public bool RequestedHUD;
}
