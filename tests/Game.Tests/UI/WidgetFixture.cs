namespace Varno.Game.Tests;

/// <summary>A page on which widgets stand as their layouts make them.</summary>
public abstract class WidgetFixture : ServedGame
{
    protected RectTransform Page { get; private set; } = null!;

    protected WidgetFixture()
    {
        Start();
        Frames(60);
        UIManager.Instance.CloseAllUI();
        Page = new RectTransform();
        new SceneObject("Page", Page).Add<Canvas>().Order = 100;
        PlayerNetManager.Instance.playerInfo.netPlayerInfo = new() { StandbyChara = 1 };
    }

    /// <summary>A widget of 200 points in the middle of the page.</summary>
    protected T Put<T>(string layout) where T : Component
    {
        SceneObject? template = null;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("ui/" + layout, layout, found => template = found);
        Until(() => template is not null);
        var place = new RectTransform();
        new SceneObject("Place", place).Transform.SetParent(Page, false);
        place.SizeDelta = new(200);
        T widget = template!.Copy(place).Get<T>()!;
        Frames(2);
        return widget;
    }

    /// <summary>A part by the name that the layout gives it.</summary>
    protected static SceneObject Part(Component widget, string name) => widget.Transform.FindDeep(name)!.SceneObject;
    protected static string Says(Component widget, string name) => Part(widget, name).Get<Text>()!.Value;

    /// <summary>Which of some parts are to be seen.</summary>
    protected static string Seen(Component widget, params string[] names) => string.Join(' ', names.Where(n => Part(widget, n).IsOnInHierarchy));
}
