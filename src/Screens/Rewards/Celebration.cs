namespace Varno.Screens.Rewards;

public enum Improvement { Star, Icon, Model }

/// <summary>Light on what has just been improved.</summary>
public static class Celebration
{
    /// <summary>Shows it at a place of the screen. Until it is over nothing there answers; then the callback runs.</summary>
    public static void Celebrate(this VarnoUIBase screen, Vector3 at, Improvement kind = Improvement.Icon, Callback? ended = null) =>
        screen.SceneObject.GetOrAdd<Celebrations>().Begin(screen, at, kind, ended);
}

/// <summary>Counts what still shines on a screen, and keeps it locked so long.</summary>
internal sealed class Celebrations : Component
{
    private const float Length = 0.9f;

    private int _running;

    public void Begin(VarnoUIBase screen, Vector3 at, Improvement kind, Callback? ended)
    {
        if (_running++ == 0) Lock(screen, true);
        VarnoUIBase.PlayUISE(kind == Improvement.Star ? SystemSE.STAR : SystemSE.UPGRADE);
        string part = kind switch { Improvement.Star => "StarUpEffect", Improvement.Model => "Upgrade3DEffect", _ => "UpgradeEffect" };
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("ui/" + part, part, template =>
        {
            if (!Exists(this)) return;
            SceneObject? light = template?.Copy(Transform);
            if (light is not null) light.Transform.Position = at;
            Tweens.Call(SceneObject, Length, () =>
            {
                if (light is not null) Remove(light);
                if (--_running == 0) Lock(screen, false);
                ended.CheckTargetToInvoke();
            }).IgnoreTimeScale();
        });
    }

    private static void Lock(VarnoUIBase screen, bool on)
    {
        screen.IsLock = on;
        screen.SetInteractable(!on);
    }
}
