namespace Varno.Shared;

/// <summary>The stars of a cleared stage, one for each of its conditions.</summary>
[Flags]
public enum StageClearStar
{
    First = 1, Second = 2, Third = 4, FullStar = 7,
}
