namespace Varno.Battle;

/// <summary>Where a stroke hits, seen from whoever looks to the right, and from which part of its motion on.</summary>
public sealed record SlashColliderInfo(Vector2 Offset, Vector2 Size, float Timing)
{
    /// <summary>What the strokes of every blade reach. Strokes without a line of their own reach as far as the one in the air.</summary>
    public static SlashColliderInfo Of(SlashType type) => type switch
    {
        SlashType.StandSlash1 => StandSlash1,
        SlashType.StandSlash2 => StandSlash2,
        SlashType.StandSlash3 => StandSlash3,
        SlashType.StandSlash4 => StandSlash4,
        SlashType.StandSlash5 => StandSlash5,
        SlashType.WalkSlash1 or SlashType.WalkSlash2 => Walking,
        SlashType.CrouchSlash1 => Crouching,
        SlashType.Skill => Skill,
        _ => Round,
    };

    private static readonly SlashColliderInfo
        StandSlash1 = new(new(0.8f, 1.4f), new(2.75f, 2.8f), 0.46f), StandSlash2 = new(new(1.1f, 1), new(4, 2), 0.54f),
        StandSlash3 = new(new(1.1f, 1), new(4, 2), 0.48f), StandSlash4 = new(new(1.1f, 1), new(3.5f, 2), 0.48f),
        StandSlash5 = new(new(1.2f, 2.2f), new(4, 4.4f), 0.57f), Walking = new(new(1.1f, 1), new(3.2f, 2), 0.46f),
        Round = new(new(0, 0.8f), new(3.8f, 3.8f), 0.1f), Crouching = new(new(0, 1), new(4, 2), 0.47f), Skill = new(new(1.5f, 1.5f), new(2.14f, 3), 0.64f);
}
