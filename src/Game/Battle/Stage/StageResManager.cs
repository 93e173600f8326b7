namespace Varno.Game.Battle;

/// <summary>Loads what a stage needs, and offers routines that stand still with the game.</summary>
public static partial class StageResManager
{
    /// <summary>What runs the scene's stage; none outside a battle.</summary>
    public static StageUpdate? GetStageUpdate() => StageUpdate.Running;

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
