namespace Varno.Game;

/// <summary>A short note that goes by itself, or as soon as the player presses something. What he presses isn't lost on it.</summary>
public class TipUI : VarnoUIBase
{
    public static readonly ScreenId<TipUI> Id = new("UI_Tip") { IsNote = true };

    /// <summary>Seconds that it takes to read a line.</summary>
    private const float Reading = 2;

    [Bound] protected Text textMsg = null!;

    /// <summary>Sounds once it stands there.</summary>
    public SystemSE alertSE { get; set; } = SystemSE.ERROR;
    /// <summary>Seconds that it stays longer than it takes to read it.</summary>
    public float Delay { get; set; } = 0.5f;

    protected override void OnCreated()
    {
        base.OnCreated();
        (CloseSE, _EscapeEvent) = (SystemSE.WINDOW_CLOSE, EscapeEvent.CLOSE_UI);
    }

    public void Setup(string p_msg)
    {
        textMsg.Value = p_msg.Replace("\\n", "\n");
        loadedCB += () =>
        {
            PlayUISE(alertSE);
            Tweens.Call(this, Reading + Delay, OnClickCloseBtn).IgnoreTimeScale();
        };
    }

    protected override void OnFrame()
    {
        if (Pointers.All.Any(p => p.Pressed)) OnClickCloseBtn();
    }
}
