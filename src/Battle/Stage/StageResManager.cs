namespace Varno.Battle;

/// <summary>Loads what a stage needs before it begins, and counts it.</summary>
public static partial class StageResManager
{
    private static readonly Dictionary<Type, Queue<object>> Spare = [];

    static StageResManager() => Statics.OnReset(Spare.Clear);

    private static AssetBundleScriptableObject Paths => AssetBundleScriptableObject.Instance;
    private static AssetsBundleManager Bundles => AssetsBundleManager.Instance;

    /// <summary>What runs the scene's stage; none outside a battle.</summary>
    public static StageUpdate? GetStageUpdate() => StageUpdate.Running;

    private static bool Names(string? text) => !string.IsNullOrEmpty(text) && text != "null";

    public static void LoadObject(string bundle, string asset)
    {
        if (!Names(bundle)) return;
        Callback done = StageLoads.Await();
        Bundles.GetAssetAndAsyncLoad<object>(bundle, asset, _ => done());
    }

    public static void LoadFx(string? fxpath, int nCount = 1)
    {
        if (Names(fxpath)) FxManager.Instance.PreloadFx(fxpath, nCount, StageLoads.Await());
    }

    public static void LoadSE(string? sheet)
    {
        if (Names(sheet)) AudioManager.Instance.PreloadAtomSource(sheet!, StageLoads.Await());
    }

    public static void LoadUI(ScreenName screen) => UI.Preload(screen, StageLoads.Await());

    public static void LoadIcon(string? icon)
    {
        if (Names(icon)) LoadObject(Paths.GetIconSkill(icon!), icon!);
    }

    /// <summary>What a buff shows, and what it fires when it is full.</summary>
    public static void LoadBuff(int nBuffID)
    {
        if (!Data.CONDITION_TABLE_DICT.TryGetValue(nBuffID, out CONDITION_TABLE? buff)) return;
        LoadIcon(buff.s_ICON);
        LoadFx(buff.s_HIT_FX, 5);
        LoadFx(buff.s_DURING_FX, 5);
        if (buff.n_MAX_TRIGGER != 0) LoadBullet(buff.n_MAX_TRIGGER);
    }

    /// <summary>The faces of a talk.</summary>
    public static void LoadScenario(int nScenarioID)
    {
        if (nScenarioID == 0) return;
        foreach (SCENARIO_TABLE line in Tables.GetScenarioGroupData(nScenarioID))
        {
            string[] head = line.s_HEAD.Split(',');
            if (Names(head[0])) LoadObject(string.Format(System.Globalization.CultureInfo.InvariantCulture, line.n_HEAD_TYPE == 1 ? Paths.m_texture_2d_stand_st : Paths.m_texture_scenario, head[0]), head[^1]);
        }
        LoadUI(StoryScreens.Talk);
    }

    /// <summary>A small record that somebody has given back, as he left it, or a new one.</summary>
    public static T GetObjFromPool<T>() where T : class, new() => Spare.TryGetValue(typeof(T), out Queue<object>? spare) && spare.TryDequeue(out object? old) ? (T)old : new T();

    public static void BackObjToPool<T>(T tBack) where T : class, new()
    {
        if (!Spare.TryGetValue(typeof(T), out Queue<object>? spare)) Spare[typeof(T)] = spare = [];
        spare.Enqueue(tBack);
    }
}
