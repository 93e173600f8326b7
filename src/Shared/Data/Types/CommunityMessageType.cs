namespace Varno.Shared;

/// <summary>What a notice of the community server is about.</summary>
public enum CommunityMessageType { Friend = 1, BattleInvite = 2, FriendBattleInvite = 5 }
