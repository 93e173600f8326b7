namespace Varno.Shared;

/// <summary>Who may join a guild: anybody, those whom it accepts, or nobody.</summary>
public enum GuildApplyType : short { Free, Apply, NotHiring }
