namespace Varno.Screens.Rewards;

public enum Improvement { Star, Icon, Model }

/// <summary>Light on what has just been improved.</summary>
public static class Celebration
{
    /// <summary>Shows it at a place of the screen; the callback runs when it is over. Until then a star, and whatever goes on afterwards, keeps the screen from answering.</summary>
    public static void Celebrate(this VarnoUIBase screen, Vector3 at, Improvement kind = Improvement.Icon, Callback? ended = null) =>
        screen.SceneObject.GetOrAdd<Celebrations>().Begin(screen, at, kind, ended);

    /// <summary>Puts out what still shines: something else stands there now.</summary>
    public static void StopCelebrating(this VarnoUIBase screen) => screen.SceneObject.Get<Celebrations>()?.PutOut();
}

/// <summary>What shines on a screen, and how much of it keeps the screen locked.</summary>
internal sealed class Celebrations : Component
{
    private const float Length = 0.9f;

    private readonly List<SceneObject> _lights = [];
    private int _locks;

    public void PutOut()
    {
        foreach (SceneObject light in _lights) Remove(light);
        _lights.Clear();
    }

    public void Begin(VarnoUIBase screen, Vector3 at, Improvement kind, Callback? ended)
    {
        bool locks = kind == Improvement.Star || ended is not null;
        if (locks && _locks++ == 0) Lock(screen, true);
        VarnoUIBase.PlayUISE(kind == Improvement.Star ? SystemSE.STAR : SystemSE.UPGRADE);
        string part = kind switch { Improvement.Star => "StarUpEffect", Improvement.Model => "Upgrade3DEffect", _ => "UpgradeEffect" };
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("ui/" + part, part, template =>
        {
            if (!Exists(this)) return;
            SceneObject? light = template?.Copy(Transform);
            if (light is not null)
            {
                light.Transform.Position = at;
                _lights.Add(light);
            }
            Tweens.Call(SceneObject, Length, () =>
            {
                if (light is not null && _lights.Remove(light)) Remove(light);
                if (locks && --_locks == 0) Lock(screen, false);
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
