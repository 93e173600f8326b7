namespace Varno.Shared;

/// <summary>How many meet in a match.</summary>
public enum PVPMatchType
{
    None = 0, OneVSOne = 1, ThreeVSThree = 2, FiveVSFive = 3, FriendOneVSOne = 4,
}
