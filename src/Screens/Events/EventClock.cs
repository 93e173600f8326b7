namespace Varno.Screens.Events;

/// <summary>Counts down to the end of a weekly event.</summary>
internal static class EventClock
{
    /// <summary>Seconds after the end at which the server surely knows of it.</summary>
    private const float Later = 2;

    /// <param name="ask">Asks anew when the end comes while the player looks. What had ended before stays as it is until its next week.</param>
    public static void Show(Countdown clock, long end, Action ask)
    {
        bool isOn = VarnoGameManager.Instance.ServerUnixTimeNowUTC < end;
        clock.Begin(end, () =>
        {
            clock.SceneObject.Get<Text>()!.Key = "EVENT_OUTDATE";
            if (isOn) Tweens.Call(clock, Later, ask);
        });
    }
}
