using Varno.Game.Controls;

namespace Varno.Screens.Stories;

/// <summary>Plays a talk of the story: who speaks, and the words as they are spoken. A tap goes on.</summary>
public partial class DialogUI : VarnoUIBase, ITalkScreen
{
    public enum LogState { LOADING, TYPING, IGNORE, WAITING, SKIP }

    private const int heightMax = 3;
    /// <summary>How long a full page stays when more of the same line follows by itself.</summary>
    private const float Reading = 1.5f, GamepadRepeat = 0.3f;

    [Bound] protected Text textScript = null!;
    [Bound] protected Text textScriptChk = null!;
    [Bound] protected Image imgArrow = null!;

    private readonly Queue<SCENARIO_TABLE> scenarioQueue = new();
    private readonly Queue<string> cutStrList = new();
    private string[] nowPlaySE = ["", "", ""];
    private Language _language;
    private Callback? m_cb;
    private float dialogTimer;
    private bool _isOver;
    /// <summary>A button is still down from before the talk: whoever comes shooting wants to read it, too.</summary>
    private bool _heldBefore = true;

    public LogState logState { get; private set; }
    public bool IsSkipped => logState == LogState.SKIP;
    public Action<SCENARIO_TABLE>? LineBegins { get; set; }

    private static AudioManager Audio => AudioManager.Instance;

    protected override void OnCreated()
    {
        base.OnCreated();
        _EscapeEvent = EscapeEvent.CUSTOM;
        ShowArrow(false);
    }

    private void ShowArrow(bool on) => imgArrow.Color = imgArrow.Color.Fade(on ? 1 : 0);

    /// <summary>Without a talk of that number it ends as soon as it stands open.</summary>
    public void Setup(int idx, Callback? cb)
    {
        (m_cb, logState, _language) = (cb, LogState.LOADING, LocalizationScriptableObject.Instance.m_Language);
        if (Data.SCENARIO_TABLE_DICT.ContainsKey(idx))
            foreach (SCENARIO_TABLE row in Tables.GetScenarioGroupData(idx)) scenarioQueue.Enqueue(row);
        PlayUISE(SystemSE.TALK_OPEN);
        loadedCB += scenarioQueue.Count > 0 ? LoadDialogInfo : OnClickCloseBtn;
    }

    private void LoadDialogInfo()
    {
        ShowArrow(false);
        textScript.Value = "";
        SCENARIO_TABLE row = scenarioQueue.Dequeue();
        LineBegins?.Invoke(row);
        nowPlaySE = Tables.ParseSE(OwnHero(row) is null ? row.s_VOICE : "");
        string text = VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.SCENARIOTEXT_TABLE_DICT, row.w_CONTENT);
        cutStrList.Clear();
        foreach (string line in DialogLines.Break(text, _language, textScript.RectTransform.Rect.Width, SeparateWidth)) cutStrList.Enqueue(line);
        ShowSpeaker(row, () => StartRoutine(OnStartTypingText()));
    }

    private float SeparateWidth(string text)
    {
        textScriptChk.Value = text;
        return textScriptChk.PreferredSize.X;
    }

    /// <summary>Types page after page; a tap shows the rest of one at once, and the next then waits for another tap.</summary>
    private IEnumerator<Wait?> OnStartTypingText()
    {
        Wait letter = Wait.Seconds(DialogLines.TypingTime(_language));
        while (true)
        {
            logState = LogState.TYPING;
            yield return letter;
            Audio.Play(nowPlaySE[0], nowPlaySE[1]);
            string page = cutStrList.Dequeue(), shown = "";
            int lines = 1;
            for (; lines < heightMax && cutStrList.TryDequeue(out string? line); lines++) page += "\n" + line;
            foreach (string next in DialogLines.Letters(page))
            {
                if (logState != LogState.TYPING) break;
                shown += next;
                if (next == "\n") lines--;
                // The lines to come keep their places, so that nothing moves.
                textScript.Value = shown + new string('\n', lines - 1);
                yield return letter;
            }
            textScript.Value = page;
            Audio.Play(nowPlaySE[0], nowPlaySE[2]);
            for (float left = Reading; cutStrList.Count > 0 && logState == LogState.TYPING && left > 0; left -= GameTime.Delta) yield return null;
            if (logState != LogState.TYPING || cutStrList.Count == 0) break;
        }
        logState = LogState.WAITING;
        ShowArrow(true);
    }

    public void OnPlayerClickScreen()
    {
        if (IsLock) return;
        switch (logState)
        {
            case LogState.TYPING:
                logState = LogState.IGNORE;
                PlayUISE(SystemSE.NEXT_LINE);
                break;
            case LogState.WAITING when cutStrList.Count == 0 && scenarioQueue.Count == 0:
                CloseSE = SystemSE.TALK_CLOSE;
                OnClickCloseBtn();
                break;
            case LogState.WAITING:
                PlayUISE(SystemSE.NEXT_LINE);
                ShowArrow(false);
                if (cutStrList.Count > 0)
                {
                    StartRoutine(OnStartTypingText());
                    break;
                }
                logState = LogState.LOADING;
                StopVoice();
                LoadDialogInfo();
                break;
        }
    }

    public void OnClickSkipBtn()
    {
        if (IsLock || logState == LogState.SKIP) return;
        logState = LogState.SKIP;
        StopAllRoutines();
        StopVoice();
        CloseSE = SystemSE.SKIP;
        OnClickCloseBtn();
    }

    /// <summary>No arrow leads to the button while somebody talks.</summary>
    public override void DoCustomEscapeEvent() => OnClickSkipBtn();
    /// <summary>Also in a lesson that begins with a talk: its button is there to be pressed, too.</summary>
    public override bool IsEscapeVisible() => !IsWaiting;

    private void StopVoice()
    {
        if (!nowPlaySE[0].IsNullString()) Audio.Stop(nowPlaySE[0]);
    }

    /// <summary>Every way out leads through here, and the caller hears of it once.</summary>
    public override void OnClickCloseBtn()
    {
        if (IsLock || _isOver) return;
        _isOver = true;
        StopAllRoutines();
        Audio.Play(nowPlaySE[0], nowPlaySE[2]);
        Callback? over = m_cb;
        m_cb = null;
        over.CheckTargetToInvoke();
        base.OnClickCloseBtn();
    }

    /// <summary>Any button of a gamepad is a tap, also one that is held.</summary>
    public override void DoJoystickEvent()
    {
        _heldBefore &= InputManager.IsAnyKeyDown();
        if (InputManager.IsGoOnPressed())
        {
            dialogTimer = GamepadRepeat;
            base.DoJoystickEvent();
        }
        else if (dialogTimer > 0) dialogTimer -= GameTime.RealDelta;
        else if (InputManager.Instance.IsJoystickConnected && !_heldBefore && InputManager.IsAnyKeyDown() && !Pointers.All.Any(p => p.Down))
        {
            dialogTimer = GamepadRepeat;
            OnPlayerClickScreen();
        }
    }
}
