namespace Varno.Shared;

/// <summary>What became of an invitation to a battle room.</summary>
public enum BattleInviteMessageType { BattleInvite = 1, InviteDisagree = 2, RoomFull = 3 }
