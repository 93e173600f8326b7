namespace Varno.Game;

/// <summary>A number that counts to its new value. The first one stands at once.</summary>
public sealed class CountingText : Component
{
    private const float Time = 0.3f;

    private int? _value;

    public void Set(int value)
    {
        if (value == _value) return;
        int from = _value ?? value;
        _value = value;
        Tweens.CancelOwner(this);
        if (from == value) Show(value);
        else Tweens.Value(this, 0f, 1f, Time, (float part) => Show((int)(from + ((long)value - from) * part))).With(Ease.QuadOut).IgnoreTimeScale().OnComplete(() => Show(value));
    }

    private void Show(int value) => SceneObject.Get<Text>()!.Value = value.Grouped();
}
