namespace Varno.Game;

/// <summary>How far a download is.</summary>
public class LoadBar : Component
{
    private const float FillTime = 0.1f;

    [Bound] protected Gauge FillFg = null!;

    /// <summary>Shows it empty.</summary>
    public void Begin()
    {
        SceneObject.IsOn = true;
        FillFg.Jump(0);
    }

    public void Fill(float part) => FillFg.Amount = part;

    /// <summary>A bar that vanished half full would look like a failure.</summary>
    public void FillUp(Action done)
    {
        FillFg.Amount = 1;
        Tweens.Call(this, FillTime, done).IgnoreTimeScale();
    }
}

/// <summary>The bar while a single file is fetched.</summary>
public class CommonResLoadingBar : VarnoUIBase
{
    public static readonly ScreenId<CommonResLoadingBar> Id = new("UI_CommonResLoadingBar");

    [Bound] protected LoadBar bar = null!;
    [Bound] protected HitArea block = null!;

    public void Setup(bool showBlocker)
    {
        block.RaycastTarget = showBlocker;
        bar.Begin();
    }

    public void UpdateFill(float value) => bar.Fill(value);

    public override void OnClickCloseBtn() => bar.FillUp(base.OnClickCloseBtn);
}
