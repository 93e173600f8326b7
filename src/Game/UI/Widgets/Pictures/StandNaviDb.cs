namespace Varno.Game;

/// <summary>Tiri beside a screen's content: she moves by the number of her mood, and may be touched.</summary>
public sealed class StandNaviDb : Component
{
    public enum NAVI_DB_TYPE { NORMAL = 0, GLASS = 1 }

    private const string Tiri = "ch_navi_0";

    [Bound] private Armature armatureComp = null!;
    /// <summary>What only belongs to the second look.</summary>
    [Bound(Optional = true)] private SceneObject[] objNormalNeedOff = [];
    [Bound(Optional = true)] private HitArea? nonDrawingGraphic;

    private int nowPlayingId = -1;
    private Callback? touchCb;

    /// <summary>Fetches Tiri and puts her somewhere; null when she can't come.</summary>
    public static void Load(Transform place, Action<StandNaviDb?> come) => AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(
        string.Format(System.Globalization.CultureInfo.InvariantCulture, AssetBundleScriptableObject.Instance.m_skeletal_chdb, Tiri), Tiri + "_db",
        template => come(Exists(place) ? template?.Copy(place).Get<StandNaviDb>() : null), AssetsBundleManager.AssetKeepMode.KEEP_IN_SCENE);

    public void Setup(NAVI_DB_TYPE type, int index, Callback? touched = null)
    {
        touchCb = touched;
        if (nonDrawingGraphic is not null) nonDrawingGraphic.RaycastTarget = touched is not null;
        UpdateType(type);
        Play(index);
    }

    public void UpdateType(NAVI_DB_TYPE type)
    {
        foreach (SceneObject part in objNormalNeedOff) part.IsOn = type == NAVI_DB_TYPE.GLASS;
    }

    /// <summary>The motion that she is in already goes on.</summary>
    public void Play(int index, int loop = 0)
    {
        if (index == nowPlayingId || GetAnimationName(index) is not { } name) return;
        nowPlayingId = index;
        armatureComp.Play(name, loop);
    }

    public string? GetAnimationName(int index) => armatureComp.AnimationNames.ElementAtOrDefault(index);
}
