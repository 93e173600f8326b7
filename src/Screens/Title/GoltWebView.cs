using System.Text;

namespace Varno.Screens.Title;

/// <summary>A page of the web within the game: its words and links. The browser shows it as a whole.</summary>
public class GoltWebView : VarnoUIBase, IWebPage
{
    [Bound] protected SceneObject webViewParent = null!;
    [Bound] protected Text textTitle = null!;
    [Bound] protected Text textPage = null!;
    [Bound] protected Text textState = null!;

    public string Url { get; private set; } = "";
    /// <summary>Enter closes what has been read, unless an arrow has led to something else.</summary>
    public override bool TakesEnter => false;

    public void Setup(string url)
    {
        Url = url.Replace(" ", "%20");
        StopAllRoutines();
        StartRoutine(LoadPage());
    }

    private IEnumerator<Wait?> LoadPage()
    {
        webViewParent.IsOn = false;
        textState.Key = "PAGE_LOADING";
        using WebRequest www = Web.Get(Url, HttpSetting.Timeout, language: LocalizationScriptableObject.GetPopupInfo(LocalizationScriptableObject.Instance.m_Language).Code);
        yield return Wait.Until(() => www.IsDone);
        if (www.Outcome != WebOutcome.Ok)
        {
            textState.Key = "PAGE_MISSING";
            yield break;
        }
        textState.Key = "";
        textState.Value = "";
        (textTitle.Value, textPage.Value) = PageText.WithTitle(Encoding.UTF8.GetString(www.Body!));
        webViewParent.IsOn = true;
    }

    public void OnClickBrowser() => Device.OpenUrl(Url);
}

/// <summary>The notices that open by themselves, until the player has had enough of them.</summary>
public sealed class GoltWebViewNotice : GoltWebView
{
    public const string FLAG_NOTICE_NEVER_SHOWING_TODAY = nameof(FLAG_NOTICE_NEVER_SHOWING_TODAY);

    [Bound] private Toggle imgNeverShowing = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        OpenSE = SystemSE.NONE;
        imgNeverShowing.SetQuietly(Prefs.GetInt(FLAG_NOTICE_NEVER_SHOWING_TODAY) == 1);
    }

    public void OnClickNeverShowing(bool on)
    {
        PlayUISE(SystemSE.SELECT);
        Prefs.Set(FLAG_NOTICE_NEVER_SHOWING_TODAY, on ? 1 : 0);
    }
}
