using Varno.Game.Stages;

namespace Varno.Game.Rooms;

/// <summary>The room while its battle runs: who leaves, who leads, and whom nobody has heard for a while.</summary>
public sealed partial class VarnoBattleServerManager
{
    public readonly List<Raw_MemberInfo> ListMemberInfo = [];

    /// <summary>Who decides what foes do.</summary>
    public string sHostPlayerID { get; set; } = "";
    /// <summary>The room that the player is in.</summary>
    public string strRoomID { get; set; } = "";
    public bool bCurrentCoopChallengeMode { get; set; }
    /// <summary>The rule by which a stage is played now: a challenge in a room has its own. 0 for none.</summary>
    public int RuleOf(STAGE_TABLE stage) =>
        bCurrentCoopChallengeMode && stage is { n_TYPE: (int)StageType.TeamUp, n_SECRET: not 0 } ? stage.n_SECRET : Math.Max(0, stage.n_STAGE_RULE);
    /// <summary>Seconds that a battle between players goes on without a step of the room; 0 if none are granted.</summary>
    public float StepLimit { get; private set; }
    /// <summary>What the room tells whoever comes back into a duel: for how many seconds it has waited for him in all, and how he has said that he stands.</summary>
    public (float Waited, string Stands) Kept { get; set; } = (0, "");

    private IEnumerable<(CB Type, Action<object?> Handler)> RoomHandlers =>
    [
        (CB.NTEveryoneJoinedLockedRoom, OnNTEveryoneJoinedLockedRoom), (CB.NTLeaveBattleRoom, OnNTLeaveBattleRoom), (CB.NTBattleRoomOwnerChange, OnNTBattleRoomOwnerChange),
    ];

    public void AddHandler()
    {
        foreach ((CB type, Action<object?> handler) in RoomHandlers) SignalDispatcher.Instance.AddHandler(type, handler);
    }

    public void RemoveHandler()
    {
        foreach ((CB type, Action<object?> handler) in RoomHandlers) SignalDispatcher.Instance.RemoveHandler(type, handler);
    }

    /// <summary>From now on this player decides what foes do.</summary>
    public void SetHost(string id)
    {
        sHostPlayerID = id;
        StageRun.Current.IsHost = id == Me;
    }

    /// <summary>This player can't lead without a line. Who does, the server tells him when he is back.</summary>
    private void PassHostOn()
    {
        if (ListMemberInfo.Find(m => m.bInGame) is { } next) SetHost(next.PlayerId);
    }

    private void OnNTLeaveBattleRoom(object? message)
    {
        if (message is not NTLeaveBattleRoom { Playerid: { } id } || Member(id) is not { } gone) return;
        IBattle.Current.GoOnWithout(id);
        SetPlayerInGame(id, false);
        VarnoMatchManager.Instance.ListMemberInfo.Remove(gone);
    }

    private void OnNTBattleRoomOwnerChange(object? message)
    {
        if (message is NTBattleRoomOwnerChange { Playerid: { } id }) SetHost(id);
    }

    /// <summary>Passes time for everybody, and tells whether somebody who should be heard has been silent for too long. Who stays silent for longer still counts as away.</summary>
    public bool UpdateCheckConnectTime(float fTimeEscape, float fTimeLimit, float fChangeToPauseTime)
    {
        bool anybody = false;
        foreach (Raw_MemberInfo member in ListMemberInfo)
        {
            member.fLastCheckConnectTime += fTimeEscape;
            if (member is not { bInGame: true, bInPause: false } || member.fLastCheckConnectTime < fTimeLimit) continue;
            anybody = true;
            member.bInPause = member.fLastCheckConnectTime >= fTimeLimit + fChangeToPauseTime;
        }
        return anybody;
    }

    public void ResetCheckConnectTime(string id)
    {
        if (Member(id) is { } member) member.fLastCheckConnectTime = 0;
    }

    /// <summary>Others are there, and not away for a moment; or there will never be any.</summary>
    public bool HasCompany => ListMemberInfo.Count == 1 || ListMemberInfo.Exists(m => m is { bInGame: true, bInPause: false } && m.PlayerId != Me);
}
