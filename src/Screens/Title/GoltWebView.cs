using System.Text;

namespace Varno.Screens.Title;

/// <summary>A page of the web within the game: its words and links. The browser shows it as a whole.</summary>
public class GoltWebView : VarnoUIBase, IWebPage
{
    [Bound] protected SceneObject webViewParent = null!;
    [Bound] protected Text textTitle = null!;
    [Bound] protected Text textPage = null!;
    [Bound] protected Text textState = null!;

    private readonly List<string> _visited = [];
    private int _at = -1;

    public string Url => _at >= 0 ? _visited[_at] : "";
    /// <summary>Told the address of a page that has come, or why one hasn't.</summary>
    public Action<string>? m_ld { get; set; }
    public Action<string>? m_err { get; set; }

    public void Setup(string url) => Visit(url);

    private void Visit(string url)
    {
        _visited.RemoveRange(_at + 1, _visited.Count - _at - 1);
        _visited.Add(url.Replace(" ", "%20"));
        _at++;
        Load();
    }

    private void Load()
    {
        StopAllRoutines();
        StartRoutine(LoadPage(Url));
    }

    private IEnumerator<Wait?> LoadPage(string url)
    {
        webViewParent.IsOn = false;
        textState.Key = "PAGE_LOADING";
        using WebRequest www = Web.Get(url, HttpSetting.Timeout, language: LocalizationScriptableObject.GetPopupInfo(LocalizationScriptableObject.Instance.m_Language).Code);
        yield return Wait.Until(() => www.IsDone);
        if (www.Outcome != WebOutcome.Ok)
        {
            textState.Key = "PAGE_MISSING";
            m_err.CheckTargetToInvoke(www.Error ?? www.Status.ToString(System.Globalization.CultureInfo.InvariantCulture));
            yield break;
        }
        textState.Key = "";
        textState.Value = "";
        (textTitle.Value, textPage.Value) = PageText.WithTitle(Encoding.UTF8.GetString(www.Body!));
        webViewParent.IsOn = true;
        m_ld.CheckTargetToInvoke(url);
    }

    public bool CanGoBack() => _at > 0;

    public void GoBack()
    {
        if (!CanGoBack()) return;
        _at--;
        Load();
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
