namespace Varno.Screens.Rewards;

/// <summary>What has been improved: a star more, a small thing, a model, a model that has reached its next level, one that is the player's own only now, or a place that has just opened.</summary>
public enum Improvement { Star, Icon, Model, Level, Own, Place }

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
    /// <summary>In seconds. A star is over sooner: nothing answers meanwhile.</summary>
    private const float Length = 0.9f, StarLength = 0.6f, WordLength = 1.5f, Fade = 0.25f, OwnSound = 0.2f;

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
        if (kind == Improvement.Own) Tweens.Call(this, OwnSound, () => VarnoUIBase.PlayUISE(SystemSE.UPGRADE)).IgnoreTimeScale();
        else VarnoUIBase.PlayUISE(kind switch { Improvement.Star => SystemSE.STAR, Improvement.Level => SystemSE.LEVEL, Improvement.Place => SystemSE.UNLOCK, _ => SystemSE.UPGRADE });
        string part = kind switch
        {
            Improvement.Star => "StarUpEffect", Improvement.Model => "Upgrade3DEffect", Improvement.Level => "LevelUpEffect", Improvement.Own => "OwnEffect", _ => "UpgradeEffect",
        };
        float length = kind switch { Improvement.Star => StarLength, Improvement.Level => WordLength, _ => Length };
        UIManager.Instance.ShinesUntil = GameTime.RealNow + length - Fade;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("ui/" + part, part, template =>
        {
            if (!Exists(this)) return;
            SceneObject? light = template?.Copy(Transform);
            if (light is not null)
            {
                light.Transform.Position = at;
                _lights.Add(light);
                light.GetOrAdd<CanvasGroup>().TweenAlpha(0, Fade).Delay(length - Fade).IgnoreTimeScale();
            }
            Tweens.Call(SceneObject, length, () =>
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
