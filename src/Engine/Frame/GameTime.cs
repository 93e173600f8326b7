namespace Varno.Engine;

/// <summary>The game's clocks. They move once a frame, by the frame's time.</summary>
public static class GameTime
{
    /// <summary>The longest frame that game time takes over: after a stall the game goes on where it was.</summary>
    public const float LongestFrame = 0.1f;

    private static double _fixedDue;

    static GameTime() => Statics.OnReset(() =>
    {
        Delta = RealDelta = 0;
        Now = RealNow = Played = Scenery = FixedTime = _fixedDue = 0;
        SceneryRests = false;
        Scale = 1;
        Frame = 0;
    });

    /// <summary>Scaled seconds of this frame.</summary>
    public static float Delta { get; private set; }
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
    /// <summary>Length of a fixed step in scaled seconds.</summary>
    public static float FixedStep => 0.02f;
    /// <summary>The clock of the fixed steps, readable at any time.</summary>
    public static float FixedNow => (float)FixedTime;
    /// <summary>Frames since the engine started.</summary>
    public static int Frame { get; private set; }

    private static double FixedTime { get; set; }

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

    /// <summary>Takes the next fixed step of this frame, if one is due.</summary>
    internal static bool TakeFixedStep()
    {
        if (_fixedDue + FixedStep > Now + 1e-9) return false;
        _fixedDue += FixedStep;
        FixedTime = _fixedDue;
        return true;
    }
}
