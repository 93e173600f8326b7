namespace Varno.AssetBuilder;

/// <summary>Where a hero can stand, by column and height; or a wall that he clings to, by place and side. Heights are in quarters.</summary>
internal readonly record struct ReachPlace(int X, int Quarters, int Side)
{
    public bool IsFloor => Side == 0;
    public int Y => Quarters / 4;
    public float Height => Quarters / 4f;

    public static ReachPlace Floor(int x, int y) => new(x, y * 4, 0);
}
