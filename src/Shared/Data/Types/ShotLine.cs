namespace Varno.Shared;

/// <summary>The way that a shot takes, and those that come with it. Areas count theirs anew: <c>BeamBullet</c> and <c>IceRingCenter</c>.</summary>
public enum ShotLine
{
    /// <summary>Straight; several make a fan.</summary>
    Fan,
    /// <summary>Fifteen in waves.</summary>
    Threefold = 3,
    /// <summary>Two that swing about each other.</summary>
    Twin = 4,
    /// <summary>The same far apart, straight ahead.</summary>
    WideTwin = 6,
    /// <summary>Several one after the other, as s_CONTI tells.</summary>
    Burst = 7,
    /// <summary>A fan straight ahead, wherever he aims.</summary>
    FlatFan = 8,
    /// <summary>A fan that begins at its upper edge.</summary>
    HalfFan = 11,
    /// <summary>Drops from the shooter.</summary>
    Falls = 12,
    /// <summary>Comes in from behind the camera.</summary>
    FromBehind = 13,
    /// <summary>A fan that goes all around.</summary>
    FullFan = 14,
}
