namespace Varno.Content.Bosses;

/// <summary>A piece of soap on wash day: a moment after each turn, and at its end, foam flies from it to all four corners.</summary>
public sealed class GormWashDaySoap : GormSoap
{
    protected override void Drip()
    {
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            foreach (int up in (ReadOnlySpan<int>)[1, -1]) Fling(side, up);
    }

    protected override void Burst() => Drip();

    protected override void Move()
    {
        base.Move();
        if (IsOver) Drip();
    }
}
