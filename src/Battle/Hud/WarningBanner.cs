namespace Varno.Battle;

/// <summary>A band across the picture before somebody great comes in. Its beats are those of its sound.</summary>
public sealed class WarningBanner : Component
{
    private const int WarningSound = 37, CautionSound = 38;
    /// <summary>Enough for the widest screens.</summary>
    private const int Stripes = 40;
    private const float In = 0.2f, Out = 0.2f, StripeStep = 104, StripePace = 260;

    [Bound] private readonly CanvasGroup band = null!;
    [Bound] private readonly Text word = null!;
    [Bound] private readonly SceneObject stripe = null!;
    [Bound] private readonly RectTransform upper = null!, lower = null!;

    private Action? _done;
    private bool _isCaution;
    private float _time, _home;

    protected override void OnCreated()
    {
        _home = upper.AnchoredPosition.X;
        foreach (RectTransform row in new[] { upper, lower })
            for (int i = 0; i < Stripes; i++)
            {
                SceneObject copy = stripe.Copy(row);
                copy.IsOn = true;
                copy.Rect!.AnchoredPosition = new(i * StripeStep, 0);
            }
    }

    private float Beat => _isCaution ? 0.4f : 0.55f;
    private float Length => Beat * (_isCaution ? 4 : 4.2f);

    /// <summary>A banner that still flies gives way at once, and whoever waited for it goes on.</summary>
    public void Show(bool isCaution, Action done)
    {
        End();
        (_isCaution, _done, _time) = (isCaution, done, 0);
        word.Value = LocalizationManager.Instance.GetStr(isCaution ? "BATTLE_CAUTION" : "BATTLE_WARNING");
        AudioManager.Instance.PlayBattleSE(isCaution ? CautionSound : WarningSound);
        SceneObject.IsOn = true;
        Draw();
    }

    protected override void OnFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause) return;
        _time += GameTime.Delta;
        if (_time < Length) Draw();
        else End();
    }

    private void Draw()
    {
        float come = Math.Min(1, _time / In), go = Math.Clamp((_time - Length + Out) / Out, 0, 1), land = Tweens.Curve(Ease.CubicOut, come);
        band.Alpha = come * (1 - go);
        band.Transform.LocalScale = new(1, land * (1 - go), 1);
        // The word swells with each stroke of the bell.
        float beat = _time % Beat / Beat;
        word.Transform.LocalScale = Vector3.One * (1.9f - 0.9f * land + 0.1f * (1 - beat) * (1 - beat));
        float way = _time * StripePace % StripeStep;
        (upper.AnchoredPosition, lower.AnchoredPosition) = (upper.AnchoredPosition with { X = _home + way - StripeStep }, lower.AnchoredPosition with { X = _home - way });
    }

    private void End()
    {
        SceneObject.IsOn = false;
        Action? done = _done;
        _done = null;
        done?.Invoke();
    }
}
