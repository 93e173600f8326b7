namespace Varno.Shared;

/// <summary>The bits of a foe's nStickWall: the surfaces of which it takes the nearest, and how it lives and dies.</summary>
[Flags]
public enum StickWall
{
    None = 0,
    OnFloor = 1,
    OnCeiling = 2,
    OnLeftWall = 4,
    OnRightWall = 8,
    /// <summary>The arrow that shows where it is has the marks of a boss.</summary>
    BossMark = 16,
    /// <summary>Doesn't walk over edges.</summary>
    StaysUp = 32,
    DropsItem = 64,
    /// <summary>Dies without shaking anything.</summary>
    DiesQuietly = 256,
    /// <summary>Runs into pits.</summary>
    FallsIn = 512,
}
