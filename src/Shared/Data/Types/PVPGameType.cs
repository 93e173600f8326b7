namespace Varno.Shared;

/// <summary>The rules of a match.</summary>
public enum PVPGameType
{
    None = 0, OneVSOneBattle = 1, ThreeVSThreeBattle = 2, OneVSOneSeasonTrial = 3, OneVSOneSeason = 4,
}
