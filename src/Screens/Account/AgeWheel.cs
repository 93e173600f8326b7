namespace Varno.Screens.Account;

/// <summary>A wheel of numbers that counts down; the one in the middle counts.</summary>
public sealed class AgeWheel : Component
{
    /// <summary>The wheels stand still before anybody looks.</summary>
    private const float Speed = 100_000;

    private AgeConfirmUnit? _middle;

    private LoopScroll List => SceneObject.Get<LoopScroll>()!;

    public int First { get; private set; }

    public void Setup(AgeConfirmUnit unit, int first, int count, int now, Action<int> chosen)
    {
        First = first;
        List.Fill(unit.SceneObject, count);
        List.Snap(true, 0, first - now, Speed, _ => Mark(null), cell =>
        {
            AgeConfirmUnit now = cell.SceneObject.Get<AgeConfirmUnit>()!;
            Mark(now);
            chosen(now.idx);
        });
    }

    /// <summary>Dark numbers are read only on the light row: the one that has left it becomes light again, whatever has turned the wheel.</summary>
    private void Mark(AgeConfirmUnit? middle)
    {
        _middle?.SetSelectState(false);
        middle?.SetSelectState(true);
        _middle = middle;
    }
}

/// <summary>One number of a wheel; a tap brings it to the middle.</summary>
public sealed class AgeConfirmUnit : Component, ILoopCell
{
    [Bound] private Text textTitle = null!;

    public int idx { get; private set; } = -1;

    public void ScrollCellIndex(int index)
    {
        idx = SceneObject.GetAbove<AgeWheel>()!.First - index;
        textTitle.Value = idx.ToString(System.Globalization.CultureInfo.InvariantCulture);
        SetSelectState(false);
    }

    public void SetSelectState(bool isCenter) => textTitle.Color = Theme.Color(isCenter ? "ink" : "mist");

    public void OnClick() => SceneObject.GetAbove<LoopScroll>()!.TweenTo(SceneObject.Rect!);
}
