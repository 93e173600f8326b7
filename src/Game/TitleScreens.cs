namespace Varno.Game;

public static class TitleScreens
{
    /// <summary>Covers the start-up.</summary>
    public static readonly ScreenId Start = new("UI_Title");
    public static readonly ScreenId<ITitleScreen> Title = new("UI_Title_3");
    public static readonly ScreenId<IWebPage> WebPage = new("UI_WebView");
    /// <summary>The notices that open by themselves.</summary>
    public static readonly ScreenId<IWebPage> Notices = new("UI_WebView_Notice");
}

public interface ITitleScreen
{
    void Setup();
}

/// <summary>Shows a page of the web.</summary>
public interface IWebPage { void Setup(string url); }
