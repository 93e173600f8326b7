namespace Varno.Shared;

/// <summary>What the nType of a lift says, as the builder writes it and the battle reads it. The others below are the same for their things.</summary>
[Flags]
public enum LiftMarks
{
    HasWay = 1, RunsBack = 2, RunsOn = 4, MovesRange = 8, WaitsForDead = 0x10, MovesWholeRange = 0x20, StopsByCall = 0x40, MovesCamera = 0x80, Crushes = 0x100, IsHeard = 0x200, HomeTime = 0x400,
    MovesLeftEnd = 0x800, MovesRightEnd = 0x1000, MovesTop = 0x2000, MovesBottom = 0x4000, ComesBack = 0x8000,
}

/// <summary>Those from Rumbles on are for carts that lean.</summary>
[Flags] public enum CartMarks { Drives = 1, Bounces = 2, Rumbles = 4, OnlyRight = 8, Follows = 16 }

[Flags] public enum BoulderMarks { Shakes = 1, Bounces = 2, Crushes = 4, GoesOutOfSight = 8 }

[Flags] public enum CrumblerMarks { FromRight = 2, FromWhoCame = 4 }

[Flags] public enum DraftMarks { Turns = 1 }

[Flags] public enum SwitcherMarks { Shown = 1, Once = 2, Fades = 4 }

/// <summary>The fourth word of its settings.</summary>
[Flags] public enum BreakableMarks { SparedByHeroes = 1, SparedByFoes = 2, NeverBreaks = 4 }

/// <summary>In nBitParam0 of its lists.</summary>
[Flags] public enum FaderMarks { BeginsHidden = 1, WaitsAgain = 2, IsHeard = 4 }
