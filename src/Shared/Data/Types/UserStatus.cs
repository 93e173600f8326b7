namespace Varno.Shared;

/// <summary>What another player is doing.</summary>
public enum UserStatus { Offline = 0, Online = 1, Fighting = 2, Preparing = 3 }
