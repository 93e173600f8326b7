namespace Varno.Game;

/// <summary>Says what came of something, and goes by itself.</summary>
public class TipResultUI : VarnoUIBase
{
    public static readonly ScreenId<TipResultUI> Id = new("UI_TipResult");

    [Bound] protected Text textTip = null!;

    public void Setup(string msg)
    {
        textTip.Value = msg;
        CloseSE = SystemSE.NONE;
        Tweens.Call(this, 0.2f, () => PlayUISE(SystemSE.REWARD)).IgnoreTimeScale();
        Tweens.Call(this, 2.6f, () => PlayUISE(SystemSE.WINDOW_CLOSE)).IgnoreTimeScale();
        Tweens.Call(this, 3, OnClickCloseBtn).IgnoreTimeScale();
    }
}
