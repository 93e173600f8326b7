namespace Varno.Shared;

/// <summary>How an account signs in; the numbers travel.</summary>
public enum AccountSourceType : sbyte
{
    None = 0, Device = 1, Limited = 6,
}

/// <summary>The kind of device, as the servers number it. This client counts as the second kind.</summary>
public enum DeviceType : sbyte
{
    None = 0, IOS = 1, Android = 2,
}

/// <summary>The rewards of matches with others.</summary>
public enum MultiPlayGachaType : short
{
    PVP_DAILY = 1, PVP_WEEKLY = 2, ARENA_DAILY = 3, ARENA_WEEKLY = 4,
}
