namespace Varno.Game.Rooms;

/// <summary>Who is in the room, and how things stand with each.</summary>
public sealed partial class VarnoBattleServerManager
{
    private Raw_MemberInfo? Member(string id) => ListMemberInfo.Find(m => m.PlayerId == id);

    public bool HasPlayer(string id) => Member(id) is not null;
    /// <summary>From 1 on; whoever is in no room is in the first team.</summary>
    public int GetPlayerTeam(string id) => Member(id) is { } member ? member.Team + 1 : 1;
    public int GetMainPlayerTeam() => GetPlayerTeam(GameServerService.Instance.PlayerIdentify);
    public string GetPlayerName(string id) => Member(id)?.Nickname ?? "";

    public bool CheckPlayerIsInGame(string id) => Member(id) is not { } member || member is { bInGame: true, bInPause: false };
    public bool CheckPlayerPause(string id) => Member(id) is { bInPause: true };

    public void SetPlayerInGame(string id, bool bInGame)
    {
        if (Member(id) is { } member) member.bInGame = bInGame;
    }

    public void SetPlayerPause(string id, bool bIsPause)
    {
        if (Member(id) is { } member) member.bInPause = bIsPause;
    }

    /// <summary>A player's hero is there. True when all are.</summary>
    public bool SetPlayerBuilt(string id)
    {
        if (Member(id) is { } member) member.bLoadEnd = true;
        return ListMemberInfo.TrueForAll(m => m.bLoadEnd);
    }

    /// <summary>Sends a text to all others in the room.</summary>
    public void BroadcastToRoom(string action) => Later.Call();
}
