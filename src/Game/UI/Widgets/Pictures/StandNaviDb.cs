namespace Varno.Game;

/// <summary>Tiri beside a screen's content: she moves by the number of her mood.</summary>
public sealed class StandNaviDb : Component
{
    private const string Tiri = "ch_navi_0";

    [Bound] private Armature armatureComp = null!;

    private int nowPlayingId = -1;

    public bool WithGlasses { set => TiriFigure.WearGlasses(armatureComp, value); }

    /// <summary>Fetches Tiri and puts her somewhere; null when she can't come.</summary>
    public static void Load(Transform place, Action<StandNaviDb?> come) => AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(
        string.Format(System.Globalization.CultureInfo.InvariantCulture, AssetBundleScriptableObject.Instance.m_skeletal_chdb, Tiri), Tiri + "_db",
        template => come(Exists(place) ? template?.Copy(place).Get<StandNaviDb>() : null), AssetsBundleManager.AssetKeepMode.KEEP_IN_SCENE);

    /// <summary>The motion that she is in already goes on.</summary>
    public void Play(int index, int loop = 0)
    {
        if (index == nowPlayingId || GetAnimationName(index) is not { } name) return;
        nowPlayingId = index;
        armatureComp.Play(name, loop);
    }

    /// <summary>Once a motion is over she breathes on.</summary>
    protected override void OnFrame()
    {
        if (nowPlayingId < 0 || armatureComp.IsPlaying) return;
        nowPlayingId = -1;
        Play(0);
    }

    public string? GetAnimationName(int index) => armatureComp.AnimationNames.ElementAtOrDefault(index);
}
