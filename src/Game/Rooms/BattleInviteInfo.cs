namespace Varno.Game.Rooms;

/// <summary>An invitation to a battle room: who asks, and where the room is.</summary>
public sealed class BattleInviteInfo
{
    public string InviterName = "", Host = "";
    public int Port;
    public string RoomId = "";
    public int StageId, Capacity;
}
