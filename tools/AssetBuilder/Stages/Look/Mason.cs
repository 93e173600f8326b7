namespace Varno.AssetBuilder;

/// <summary>Builds walls, cap stones and ledges from the common drawings.</summary>
internal sealed class Mason(TileList tiles)
{
    private const float Pixel = 1 / 96f, Line = 0.04f, Back = 0.3f, Jut = 0.1f, Shade = 0.7f;
    private static readonly string[] Colors = ["_a", "_b", "_a", "_c", "_a"];

    /// <summary>What the common drawings bring along for the ground of every area.</summary>
    public static readonly string[] Parts =
    [
        "stone_a", "stone_b", "stone_c", "stone_first", "stone_last", "stone_alone", "thin_a", "thin_b", "thin_c", "thin_first", "thin_last", "thin_alone",
        "ink", "gold", "dark", "shade", "bricks", "foot", "smooth", "red", "crack", "golden_crack", "split", "bracket", "motor", "rail", "bars", "band", "belt", "wave", "depth", "chain", "pane", "mire", "mire_top", "cog", "spout", "tap", "embers", "wet_glaze", "jug", "flag_free", "flag_blue", "flag_red", "flag_bar", "flag_light", "cord", "keg", "flap", "fire", "doorway", "curtain", "weeds", "lamp_post", "lamp_light",
    ];

    /// <summary>What a theme may draw of its own besides: whatever breaks looks like its pot, what drops like its ball, what crumbles like its floes, and thin things that move hang from its kite.</summary>
    public static readonly string[] Choice = ["pot", "ball", "floe", "kite"];

    /// <summary>Where its first column lies in the stage: walls go on there as they are beside it.</summary>
    public int First { get; init; }

    /// <summary>One cell of a wall; two of them make a pattern.</summary>
    public void Wall(string part, int x, float y, float rise = 0) => tiles.Add(part, x, y, 1, 1, rise, from: (x + First & 1) / 2f, share: 0.5f);

    /// <summary>What would be seen of a wall in a box that lies in one of its cells.</summary>
    public void Patch(string part, float x, float y, float width, float height)
    {
        float column = x + First;
        tiles.AddRows(part, x, y, width, height, MathF.Floor(y) + 1 - y - height, height, column / 2 - MathF.Floor(column / 2), width / 2);
    }

    /// <summary>A part of what makes a wall darker on its way down.</summary>
    public void Dark(float x, float width, float from, float end, (int Foot, int Top) wall)
    {
        float height = wall.Top - wall.Foot;
        tiles.AddRows("dark", x, from, width, end - from, (wall.Top - end) / height, (end - from) / height);
    }

    public void Left(float x, float y, float height) => tiles.Add("ink", x - Line / 2, y, Line, height);
    public void Under(float x, float y, float width) => tiles.Add("ink", x - Line / 2, y - Line / 2, width + Line, Line);

    /// <summary>The outline and the golden line of a row of cap stones, which jut out where the row is open.</summary>
    public void Cap(int x, int end, float height, bool thin, RowEnd left, RowEnd right, float rise = 0, bool shades = true)
    {
        float low = thin ? 0.34f : 0.44f, from = x, to = end;
        if (left == RowEnd.Open) from -= Jut;
        if (right == RowEnd.Open) to += Jut;
        float inkFrom = left == RowEnd.Open ? from - Line : from, inkTo = right == RowEnd.Open ? to + Line : to;
        // Thick rows jut out over the wall below them.
        if (!thin && shades) tiles.Add("shade", x, height - low - Line - Shade, end - x, Shade, rise);
        tiles.Add("ink", inkFrom, height - low - Line, inkTo - inkFrom, Back + low + 2 * Line, rise);
        tiles.Add("gold", left == RowEnd.Open ? from + 0.05f : from, height - low, to - from - (left == RowEnd.Open ? 0.05f : 0) - (right == RowEnd.Open ? 0.05f : 0), 0.075f, rise);
        string kind = thin ? "thin" : "stone";
        // A row that goes on begins with the last stone before it, which leans over here. Behind a slope there is none.
        for (int i = left == RowEnd.GoesOn && rise == 0 ? x - 1 : x; i < end; i++)
        {
            bool first = i == x && left < RowEnd.GoesOn, last = i == end - 1 && right < RowEnd.GoesOn;
            string part = kind + (first && last ? "_alone" : first ? "_first" : last ? "_last" : Colors[Math.Abs(i * 7 + (int)height * 3) % Colors.Length]);
            float stone = first ? from : i, tall = tiles.SizeOf(part).Y;
            // The drawing is a little wider than a stone, because its upper edge leans over the next one.
            tiles.Add(part, stone, height + Back - tall, ((last ? to : i + 1) - stone) * 104 * Pixel, tall, rise);
        }
    }

    /// <summary>A ledge, on brackets at its open ends.</summary>
    public void Ledge(int x, int end, float height, RowEnd left, RowEnd right)
    {
        if (left == RowEnd.Open) tiles.Add("bracket", x + 0.25f, height - 0.34f - 0.3f);
        if (right == RowEnd.Open) tiles.Add("bracket", end - 0.25f - tiles.SizeOf("bracket").X, height - 0.34f - 0.3f);
        Cap(x, end, height, thin: true, left, right);
    }
}

/// <summary>What comes after the last stone of a row: air, a wall, more of the row, or a slope that leads up.</summary>
internal enum RowEnd { Open, Wall, GoesOn, Slope }
