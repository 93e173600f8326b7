using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Varno.Game.Events;

namespace Varno.Screens.Title;

/// <summary>A page of the web within the game: its words and links. The browser shows it as a whole.</summary>
public class GoltWebView : VarnoUIBase, IWebPage
{
    [Bound] protected SceneObject webViewParent = null!;
    [Bound] protected Text textTitle = null!;
    [Bound] protected Text textPage = null!;
    [Bound] protected Text textState = null!;
    [Bound] protected PageEvent eventRow = null!;
    [Bound] protected SceneObject events = null!;

    public string Url { get; private set; } = "";
    /// <summary>Enter closes what has been read, unless an arrow has led to something else.</summary>
    public override bool TakesEnter => false;
    /// <summary>So does a gamepad's A where there is nothing to choose but the browser.</summary>
    public override Button? GoesOn => webViewParent.IsOn && events.IsOn ? null : Array.Find(SceneObject.GetAllBelow<Button>(), ArrowWays.Closes);

    /// <summary>With the day events end and begin.</summary>
    protected override void OnEnabled() => this.Hear(EventManager.ID.CHANGE_DAY, () => Setup(Url));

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
        foreach (PageEvent old in events.GetAllBelow<PageEvent>(includeOff: true)) EngineObject.Remove(old.SceneObject);
        string page = Encoding.UTF8.GetString(www.Body!), rest = PageText.Event().Replace(page, ShowEvent);
        (textTitle.Value, textPage.Value) = PageText.WithTitle(rest);
        (events.IsOn, textPage.SceneObject.IsOn) = (rest.Length < page.Length, textPage.Value.Length > 0);
        webViewParent.IsOn = true;
    }

    /// <summary>Gives an event a row of its own. What the game doesn't know stays a line of the page.</summary>
    private string ShowEvent(Match line)
    {
        if (EventLinks.Find(int.Parse(line.Groups["id"].ValueSpan, CultureInfo.InvariantCulture)) is not { } row) return line.Value;
        SceneObject way = eventRow.SceneObject.Copy(events.Transform);
        way.IsOn = true;
        way.Get<PageEvent>()!.Setup(row, PageText.Of(line.Groups["words"].Value));
        return "";
    }

    public void OnClickBrowser()
    {
        Device.OpenUrl(Url);
        UIManager.Instance.CoverPress();
    }
}

/// <summary>An event on a page, and the way there.</summary>
public sealed class PageEvent : Component
{
    [Bound] private Text textEvent = null!;
    [Bound] private Image imgWay = null!;

    private EVENT_TABLE _event = null!;

    /// <summary>Of what isn't open yet the level counts, not how long it lasts.</summary>
    public void Setup(EVENT_TABLE row, string words)
    {
        (_event, textEvent.Value) = (row, words);
        int level = EventLinks.Level(row);
        if (Player.GetLV() >= level) return;
        textEvent.Value = $"<b>{Texts.GetStr(row.w_NAME)}</b> · {Texts.GetStr("HOME_LEVEL", level)}";
        imgWay.Sprite = Theme.Picture("icons/lock");
    }

    public void OnClick() => EventLinks.Follow(_event);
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
