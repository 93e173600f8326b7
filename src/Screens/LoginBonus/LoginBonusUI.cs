namespace Varno.Screens.LoginBonus;

/// <summary>A row of days with a present each: today's gets its stamp, and only then the player may go on.</summary>
public abstract class LoginBonusUI : VarnoUIBase
{
    private const float LoadingFade = 0.5f, BeforeStamp = 2;

    [Bound] protected SceneObject canvasTapScreen = null!;
    [Bound] protected RectTransform getEffect = null!;

    private bool canClose, _isOnlyLook;

    protected override void OnCreated()
    {
        base.OnCreated();
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        canvasTapScreen.IsOn = false;
    }

    /// <summary>Everything is loaded: the days come, and then the loading screen goes.</summary>
    protected void Begin(int today) => StartRoutine(ShowDays(today));

    /// <summary>Shows the days to whoever has had today's present.</summary>
    protected void Look(int today)
    {
        foreach ((int day, LoginBonusUnit unit) in Days(today + 1).Index())
            if (day == today) unit.ShowToday();
        canClose = _isOnlyLook = canvasTapScreen.IsOn = true;
    }

    /// <summary>The days, one a frame.</summary>
    protected abstract IEnumerable<LoginBonusUnit> Days(int today);

    /// <summary>Whoever strikes on until he may go on doesn't mean the first present.</summary>
    public override bool TakesArrows => canClose;

    protected virtual void Greet() { }

    private IEnumerator<Wait?> ShowDays(int today)
    {
        var units = new List<LoginBonusUnit>();
        foreach (LoginBonusUnit unit in Days(today))
        {
            if (units.Count == today) unit.ShowToday();
            units.Add(unit);
            yield return Wait.EndOfFrame;
        }
        bool isSeen = false;
        UIManager.Instance.CloseLoadingUI(() => isSeen = true, LoadingFade);
        yield return Wait.Until(() => isSeen);
        Greet();
        yield return Wait.RealSeconds(BeforeStamp);
        if (today < units.Count)
        {
            PlayUISE(SystemSE.STAMP);
            yield return Wait.RealSeconds(units[today].PlayStampEft(getEffect));
        }
        canClose = canvasTapScreen.IsOn = true;
    }

    /// <summary>Whatever comes next opens behind the loading screen.</summary>
    public override void OnClickCloseBtn()
    {
        if (!canClose) return;
        canClose = false;
        if (_isOnlyLook)
        {
            base.OnClickCloseBtn();
            return;
        }
        PlayUISE(SystemSE.OK);
        UIManager.Instance.OpenLoadingUI(base.OnClickCloseBtn, VarnoSceneManager.LoadingType.DEFAULT, LoadingFade);
    }
}
