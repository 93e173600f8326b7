namespace Varno.Shared;

/// <summary>The kinds of map collision. Stage files store the numbers.</summary>
public enum MapCollisionEnum
{
    NONE = 0,
    COLLISION_TRACK = 1,
    COLLISION_BUMPOBJ = 2,
    COLLISION_DESTRUCTIBLE = 3,
    COLLISION_KICKOBJ = 4,
    COLLISION_BUMPOBJ2 = 5,
    COLLISION_QUICKSAND = 6,
    MAX_NUM = 7,
}
