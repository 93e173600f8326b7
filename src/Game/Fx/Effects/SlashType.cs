namespace Varno.Game;

/// <summary>The kinds of swing; weapons and hits count them alike.</summary>
public enum SlashType
{
    None = -1,
    StandSlash1, StandSlash2, StandSlash3, StandSlash4, StandSlash5, Reserved3, WalkSlash1, WalkSlash2, DashSlash1, CrouchSlash1,
    JumpSlash1, WallGrabSlash, Reserved5, Reserved6, Reserved7, Reserved8, Reserved9, Reserved10, Reserved11, Skill,
    MAX_SLASH_TYPE,
}
