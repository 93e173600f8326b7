namespace Varno.Game;

/// <summary>The weather of a stage: loads it and turns it up and down. Players with a weak machine see none.</summary>
public sealed class WeatherSystem : Component
{
    public enum Weath_Type { NONE, RAIN, CLOUD, SNOW }

    private const string Folder = "prefab/fx/weather/", Clouds = "multicloud", Rain = "RainPrefab2D", Snow = "SnowPrefab2D";

    [TemplateField] public Weath_Type WeatherType;
    /// <summary>How clouds begin.</summary>
    [TemplateField] public bool isStartActive, isStartActiveFade;
    [TemplateField] public int StartActiveLevel;
    /// <summary>Other clouds than the usual ones.</summary>
    [TemplateField] public string AssetsName = "";

    private SceneObject? WeatherEffect;

    private static bool IsOff => Save.Setting is { scrEffect: 0 } or { ResolutionRate: VarnoGameManager.RESOLUTION_LOW };

    protected override void OnStarted()
    {
        this.HearAlways<Weath_Type, Transform>(EventManager.ID.WEATHER_SYSTEM_INIT, Init_System);
        this.HearAlways<bool, int, bool>(EventManager.ID.WEATHER_SYSTEM_CTRL, EffectCTRL);
        if (WeatherType != Weath_Type.NONE) GenericEventManager.Instance.NotifyEvent(EventManager.ID.WEATHER_SYSTEM_INIT, WeatherType, Transform);
    }

    private void Init_System(Weath_Type type, Transform parent)
    {
        // A stage may have rain and clouds, each from a system of its own.
        bool isOthers = WeatherType != Weath_Type.NONE && parent != Transform;
        if (IsOff || type == Weath_Type.NONE || isOthers) return;
        string name = type switch { Weath_Type.RAIN => Rain, Weath_Type.SNOW => Snow, _ => AssetsName.Length > 0 ? AssetsName : Clouds };
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(Folder + name.ToLowerInvariant(), name, template =>
        {
            if (template is null || !Exists(parent)) return;
            // One weather at a time.
            Remove(WeatherEffect);
            WeatherEffect = template.Copy(parent);
        });
    }

    private void EffectCTRL(bool open, int level, bool fade)
    {
        if (IsOff || !Exists(WeatherEffect) || WeatherEffect.Get<IWeather>() is not { } weather) return;
        if (open) weather.EffectSubjoin(level, fade);
        else weather.EffectLessen(level, fade);
    }
}

/// <summary>A weather that can be turned up and down.</summary>
public interface IWeather
{
    /// <summary>Raises it to a level from 1 to 4, at once or little by little.</summary>
    void EffectSubjoin(int level, bool fade);
    /// <summary>Lowers it to a level from 0 to 4.</summary>
    void EffectLessen(int level, bool fade);
}
