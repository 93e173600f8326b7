namespace Varno.Screens;

/// <summary>Private rooms for two friends.</summary>
public static class FriendPVPHelper
{
    public static void CreatePrivateRoomAndWaitForGuest() => Later.Call();
    public static void StartReconnectingToHost() => Later.Call();
}
