using Varno.Game.Controls;

namespace Varno.Game.Rooms;

/// <summary>The room in which a battle is fought: who is there, and what the server tells of it.</summary>
public sealed partial class VarnoBattleServerManager
{
    private const string Nobody = "無";

    public readonly List<Raw_MemberInfo> ListMemberInfo = [];
    /// <summary>What players pressed whose figures aren't built yet, by the player's id.</summary>
    public readonly Dictionary<string, List<InputInfo>> InputInfoBuff = [];

    public string sHostPlayerID { get; set; } = "";
    /// <summary>The room that the player is in.</summary>
    public string strRoomID { get; set; } = "";
    public bool bCurrentCoopChallengeMode { get; set; }

    private IEnumerable<(CB Type, Action<object?> Handler)> RoomHandlers =>
    [
        (CB.NTEveryoneJoinedLockedRoom, OnNTEveryoneJoinedLockedRoom), (CB.NTLeaveBattleRoom, OnNTLeaveBattleRoom),
        (CB.RSLeaveBattleRoom, OnRSLeaveBattleRoom), (CB.NTBattleRoomOwnerChange, OnNTBattleRoomOwnerChange),
        (CB.NTBroadcastToRoomIncludeSelf, NTBroadcastToRoomIncludeSelf), (CB.NTBroadcastBinaryToRoom, OnNTBroadcastBinaryToRoom),
    ];

    public void AddHandler()
    {
        foreach ((CB type, Action<object?> handler) in RoomHandlers) SignalDispatcher.Instance.AddHandler(type, handler);
    }

    public void RemoveHandler()
    {
        foreach ((CB type, Action<object?> handler) in RoomHandlers) SignalDispatcher.Instance.RemoveHandler(type, handler);
    }

    public string GetHostPlayerName() => ListMemberInfo.Find(m => m.PlayerId == sHostPlayerID)?.Nickname ?? Nobody;

    public void ShowPvpReport(string killer, string killed, string id) => Later.Call();

    private void OnNTEveryoneJoinedLockedRoom(object? message) => Later.Call();
    private void OnNTLeaveBattleRoom(object? message) => Later.Call();
    private void OnRSLeaveBattleRoom(object? message) => Later.Call();
    private void OnNTBattleRoomOwnerChange(object? message) => Later.Call();
    private void NTBroadcastToRoomIncludeSelf(object? message) => Later.Call();
    private void OnNTBroadcastBinaryToRoom(object? message) => Later.Call();

    /// <summary>Takes the player back into a battle that they lost the connection to; without one it calls back.</summary>
    public void CheckReturnLastNetGame(Callback? callback)
    {
        Later.Call();
        callback.CheckTargetToInvoke();
    }

    /// <summary>The link is lost. There is no way back into a room yet, so the battle is over.</summary>
    public void CheckWhenDisconnect() => CheckReturnLastNetGame(StageUpdateOpenPauseCommonOut);
}
