namespace Varno.Shared;

/// <summary>What all socket servers agree on.</summary>
public static class SocketCommon
{
    /// <summary>Every login tells it, so that a server can refuse clients of another time.</summary>
    public const int ProtocolVersion = 67;
}
