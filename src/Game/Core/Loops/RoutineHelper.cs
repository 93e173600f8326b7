namespace Varno.Game;

/// <summary>Runs actions later for those who have no component of their own.</summary>
public sealed class RoutineHelper : SceneSingleton<RoutineHelper>
{
    /// <summary>Without a delay the action runs at once.</summary>
    public void DelayAction(Action? action, float delay)
    {
        if (delay <= 0) action?.Invoke();
        else if (action is not null) StartRoutine(Run(action, delay));
    }

    private static IEnumerator<Wait?> Run(Action action, float delay)
    {
        yield return Wait.Seconds(delay);
        action();
    }
}
