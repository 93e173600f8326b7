namespace Varno.Game;

/// <summary>Runs actions later for those who have no component of their own.</summary>
public sealed class RoutineHelper : SceneSingleton<RoutineHelper>
{
    /// <summary>A number on its way, evenly in game time; for a component to start.</summary>
    public static IEnumerator<Wait?> TweenFloatCoroutine(float fStart, float fEnd, float fTime, Action<float>? updatecb = null, Action? endcb = null)
    {
        float rate = (fEnd - fStart) / fTime, left = fTime, value = fStart;
        yield return CoroutineDefine._waitForEndOfFrame;
        while (left > 0)
        {
            float step = Math.Min(GameTime.Delta, left);
            left -= step;
            value += step * rate;
            updatecb?.Invoke(value);
            yield return CoroutineDefine._waitForEndOfFrame;
            while (VarnoGameManager.Instance.IsGamePause) yield return null;
        }
        endcb?.Invoke();
    }
}
