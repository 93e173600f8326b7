namespace Varno.Engine;

/// <summary>The game's clocks. They move once a frame, by the frame's time.</summary>
public static class GameTime
{
    /// <summary>The longest frame that game time takes over: after a stall the game goes on where it was.</summary>
    public const float LongestFrame = 0.1f;

    static GameTime() => Statics.OnReset(() =>
    {
        Delta = RealDelta = 0;
        Now = RealNow = Played = Scenery = 0;
        SceneryRests = false;
        Scale = 1;
        Frame = 0;
    });

    /// <summary>Scaled seconds of this frame, or of the step that runs now.</summary>
    public static float Delta { get; internal set; }
    /// <summary>Unscaled seconds of this frame, clamped like game time.</summary>
    public static float RealDelta { get; private set; }
    /// <summary>Speed of game time; kept exactly as it was set.</summary>
    public static float Scale { get; set; } = 1;
    /// <summary>Scaled seconds since the engine started.</summary>
    public static double Now { get; private set; }
    /// <summary>Real seconds since the engine started; never clamped.</summary>
    public static double RealNow { get; private set; }
    /// <summary>Real seconds in which the game ran, at whatever speed: stalls and the time in the background don't count.</summary>
    public static double Played { get; private set; }

    /// <summary>The clock of all that moves by itself behind a game: water, smoke, lamps.</summary>
    public static double Scenery { get; private set; }
    /// <summary>It stands still, as in a pause.</summary>
    public static bool SceneryRests { get; set; }

    /// <summary>Real seconds since the engine started.</summary>
    public static float RealSinceStart => (float)RealNow;
    /// <summary>Frames since the engine started.</summary>
    public static int Frame { get; private set; }

    internal static void Advance(float seconds)
    {
        Frame++;
        RealNow += seconds;
        RealDelta = Math.Min(seconds, LongestFrame);
        Delta = RealDelta * Scale;
        Played += RealDelta;
        Now += Delta;
        if (!SceneryRests) Scenery += Delta;
    }
}
