namespace Varno.Shared;

/// <summary>What a stage is played for: its own rewards, or a part in something larger.</summary>
public enum StageMode { Normal = 0, Contribute = 1 }
