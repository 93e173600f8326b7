namespace Varno.Bench;

/// <summary>Rays among the blocks of a long stage, beside a bare grid of boxes: short ones, and some that look for the ground or a wall however far it is.</summary>
internal sealed class Rays : Benchmark
{
    private const int Blocks = 1500, Count = 10_000, CellSize = 4, Columns = 512;
    private const float Length = 1.5f, Width = 1010, Height = 60;

    private readonly (Vector2 Min, Vector2 Max)[] _boxes = new (Vector2, Vector2)[Blocks];
    private readonly List<int>[] _cells = [.. Enumerable.Range(0, Columns * 16).Select(_ => new List<int>())];

    public override void Run()
    {
        var chance = new Random(7);
        for (int i = 0; i < Blocks; i++)
        {
            Vector2 at = new(chance.NextSingle() * 1000, chance.NextSingle() * 50), size = new(1 + chance.NextSingle() * 3, 1 + chance.NextSingle());
            var block = new SceneObject("block") { Layer = Layers.Number("Block") }.Add<BoxCollider2D>();
            block.Size = size;
            block.Transform.Position = new(at, 0);
            _boxes[i] = (at - size / 2, at + size / 2);
            for (int x = Cell(_boxes[i].Min.X); x <= Cell(_boxes[i].Max.X); x++)
                for (int y = Cell(_boxes[i].Min.Y); y <= Cell(_boxes[i].Max.Y); y++) _cells[y * Columns + x].Add(i);
        }
        var rays = new (Vector2 From, Vector2 Way)[Count];
        for (int i = 0; i < Count; i++)
        {
            Vector2 way = (i & 1) == 0 ? Vector2.UnitX : Vector2.UnitY;
            rays[i] = (new(chance.NextSingle() * 1000, chance.NextSingle() * 50), (i & 2) == 0 ? way : -way);
        }

        int mask = Layers.Mask("Block"), hits = 0, floorHits = 0;
        Action cast = () => { foreach ((Vector2 from, Vector2 way) in rays) if (Physics2D.Ray(from, way, Length, mask).Found) hits++; };
        Action floor = () => { foreach ((Vector2 from, Vector2 way) in rays) if (Nearest(from, from + way * Length) < 1) floorHits++; };
        Compare("10,000 short rays among 1,500 blocks", cast, floor, 2);
        Allocates("  allocated in them", cast);
        Check();

        Action endless = () => { foreach ((Vector2 from, Vector2 way) in rays) if (Physics2D.Ray(from, way, float.PositiveInfinity, mask).Found) hits++; };
        Action far = () => { foreach ((Vector2 from, Vector2 way) in rays) if (Nearest(from, Vector2.Clamp(from + way * Width, default, new(Width, Height))) < 1) floorHits++; };
        Compare("10,000 rays without an end", endless, far, 20, 20);
        Allocates("  allocated in them", endless, 20);
        (cast, floor) = (endless, far);
        Check();

        void Check()
        {
            hits = floorHits = 0;
            cast();
            floor();
            if (hits != floorHits) throw new InvalidOperationException($"{hits} rays hit, and {floorHits} of the floor's");
        }
    }

    private static int Cell(float v) => Math.Max(0, (int)v / CellSize);

    private float Nearest(Vector2 from, Vector2 to)
    {
        Vector2 low = Vector2.Min(from, to), high = Vector2.Max(from, to), way = to - from;
        float best = 1;
        for (int x = Cell(low.X); x <= Cell(high.X); x++)
            for (int y = Cell(low.Y); y <= Cell(high.Y); y++)
                foreach (int i in _cells[y * Columns + x])
                {
                    (Vector2 min, Vector2 max) = _boxes[i];
                    if (min.X > high.X || max.X < low.X || min.Y > high.Y || max.Y < low.Y) continue;
                    float enter = 0;
                    if (way.X != 0) enter = ((way.X > 0 ? min.X : max.X) - from.X) / way.X;
                    if (way.Y != 0) enter = Math.Max(enter, ((way.Y > 0 ? min.Y : max.Y) - from.Y) / way.Y);
                    best = Math.Min(best, Math.Max(0, enter));
                }
        return best;
    }
}
