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

    private void Fling(int across, int up)
    {
        Vector3 way = Vector3.Normalize(new(across, up, 0));
        Load(Linked)?.Active(Transform.Position + way / 2, way, TargetMask);
    }

    protected override void Move()
    {
        base.Move();
        if (IsOver) Drip();
    }
}
