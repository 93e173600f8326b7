namespace Varno.Shared;

/// <summary>How two rivals wait for each other, in seconds.</summary>
public static class DuelPace
{
    /// <summary>From one step of a duel to the next.</summary>
    public const float Step = 0.25f;
    /// <summary>So long in all each of them may keep the other one waiting. Then the duel goes on without him, and his hero stands.</summary>
    public const float LongestWait = 20;
}
