using System.Numerics;

namespace Varno.Engine;

/// <summary>Reads rigs from text. A rig takes over the nodes of its base and changes some.</summary>
internal static class RigText
{
    private const int HoopPieces = 10;

    /// <summary>Reads a file; a rig with a fault is left out, and the fault is told.</summary>
    public static List<Rig> Read(string file, string text, Func<string, Rig?> known, Action<string> fault)
    {
        var rigs = new List<Rig>();
        Rig? rig = null;
        List<RigNode> current = [];
        foreach (TextLine line in TextLine.Of(file, text))
            try
            {
                if (line[0] == "rig")
                {
                    current = [];
                    rig = null;
                    rigs.Add(rig = Begin(line, name => rigs.Find(r => r.Name == name) ?? known(name)));
                }
                else if (rig is not null) Read(line, rig, ref current);
            }
            catch (FormatException e)
            {
                fault(e.Message);
            }
        return rigs;
    }

    private static Rig Begin(TextLine line, Func<string, Rig?> known)
    {
        if (line.Count < 2) throw line.Fault("a rig needs a name");
        if (line[2] != ":") return new Rig(line[1]);
        return (known(line[3]) ?? throw line.Fault($"there is no rig \"{line[3]}\"")).CopyAs(line[1]);
    }

    private static void Read(TextLine line, Rig rig, ref List<RigNode> current)
    {
        switch (line[0])
        {
            case "colors":
                foreach (string word in line.Words[1..])
                {
                    (int color, Vector4 value) = ReadColor(line, word);
                    rig.Colors[color] = value;
                }
                break;
            case "bare":                                                   // drops what the base put there
                for (int i = 1; i < line.Count; i++)
                {
                    RigNode node = rig.Nodes.Find(n => n.Name == line[i]) ?? throw line.Fault($"there is no node \"{line[i]}\"");
                    node.Solids.Clear();
                    node.Glows.Clear();
                    node.Effects.Clear();
                    node.Pictures.Clear();
                    node.Swing = null;
                }
                break;
            case "look":
                rig.Looks.Add([.. line.Words[1..].Select(w => ReadColor(line, w))]);
                break;
            case "outline":
                rig.Outline = line.Number(1);
                break;
            case "controller":
                rig.Controller = line[1];
                break;
            case "note":
                rig.Notes[line[1]] = line[2];
                break;
            case "node":
                current = [Place(line, rig, 1)];
                break;
            case "pair":
                current = [Place(line, rig, 1), Place(line, rig, -1)];
                break;
            default:
                if (current.Count == 0) throw line.Fault($"\"{line[0]}\" stands before the first node");
                if (line[0] == "sole" && !rig.HasOwnSoles)
                {
                    // Its base may have had longer legs.
                    foreach (RigNode node in rig.Nodes) node.Soles.Clear();
                    rig.HasOwnSoles = true;
                }
                for (int i = 0; i < current.Count; i++) Shape(line, current[i], i == 0 ? 1 : -1);
                break;
        }
    }

    private static (int Color, Vector4 Value) ReadColor(TextLine line, string word)
    {
        bool glows = word.EndsWith('!');
        if (word.Length < 8 || word[1] != '=' || word[0] - 'a' is < 0 or >= Rig.MostColors || !Color.TryParse(word.AsSpan(2).TrimEnd('!'), out Color c))
            throw line.Fault($"\"{word}\" is no colour like a=#F9F1E4");
        return (word[0] - 'a', new(c.R, c.G, c.B, glows ? 1 : 0));
    }

    /// <summary>The right half of a pair is the left one mirrored: "L" at the start or between spaces becomes "R", and a name without a side gets one.</summary>
    private static RigNode Place(TextLine line, Rig rig, int side)
    {
        string Own(string s) => side > 0 ? s : s.StartsWith("L ", StringComparison.Ordinal) ? "R " + s[2..]
            : s.Contains(" L ") ? s.Replace(" L ", " R ") : s.EndsWith("_L", StringComparison.Ordinal) ? s[..^1] + "R" : s.StartsWith("L_", StringComparison.Ordinal) ? "R" + s[1..] : s;
        string name = Own(line[1]);
        if (side < 0 && name == line[1]) name += " R";
        if (name.Length == 0) throw line.Fault("a node needs a name");
        RigNode? node = rig.Nodes.Find(n => n.Name == name);
        if (node is null)
        {
            if (rig.Nodes.Count == Rig.MostNodes) throw line.Fault($"more than {Rig.MostNodes} nodes");
            rig.Nodes.Add(node = new(name));
        }
        int below = line.Find("<"), at = line.Find("@"), turn = line.Find("turn");
        if (below > 0)
        {
            node.Parent = rig.Find(Own(line[below + 1]));
            if (node.Parent < 0) throw line.Fault($"there is no node \"{Own(line[below + 1])}\" to hang it on");
        }
        if (at > 0) node.At = new(side * line.Number(at + 1), line.Number(at + 2), line.Number(at + 3));
        if (turn > 0) node.Turn = new(line.Number(turn + 1), side * line.Number(turn + 2), side * line.Number(turn + 3));
        if (line.Find("off") > 0) node.IsOff = true;
        if (line.Find("on") > 0) node.IsOff = false;
        return node;
    }

    /// <summary>
    /// box W H D | ball RX [RY RZ] | tube R LENGTH | cone R LENGTH | hoop R WIDTH | glow SIZE, then a colour, then @ X Y Z, turn X Y Z, round R, taper T.
    /// "effect NAME @ X Y Z" goes along with the node.
    /// "sole @ X Y Z" is a point that it stands on, instead of those of its base, "swing STIFFNESS DAMPING @ X Y Z" lets the node trail behind with that end.
    /// Tubes and cones hang down from their place, hoops face ahead. "seam WIDTH COLOUR" with two longitudes and latitudes runs over the solid before it.
    /// </summary>
    private static void Shape(TextLine line, RigNode node, int side)
    {
        if (line[0] == "effect")
        {
            node.Effects.Add((line[1], Option(line, "@") * new Vector3(side, 1, 1)));
            return;
        }
        if (line[0] is "sole" or "swing")
        {
            Vector3 point = Option(line, "@") * new Vector3(side, 1, 1);
            if (line[0] == "sole") node.Soles.Add(point);
            else node.Swing = new(point, line.Number(1), line.Number(2));
            return;
        }
        if (line[0] == "picture")
        {
            int place = line.Find("@");
            node.Pictures.Add(new(line[1], new(line.Number(2), line.Number(3)), place > 0 ? new(side * line.Number(place + 1), line.Number(place + 2)) : default));
            return;
        }
        int letter = Array.FindIndex(line.Words, 1, w => w.Length == 1 && w[0] is >= 'a' and < (char)('a' + Rig.MostColors));
        if (letter < 2) throw line.Fault("after its sizes a solid needs a colour from a to l");
        var size = new float[letter - 1];
        for (int i = 0; i < size.Length; i++) size[i] = line.Number(i + 1);
        int color = line[letter][0] - 'a';

        Vector3 at = Option(line, "@"), turn = Option(line, "turn");
        float? taperOption = line.Find("taper") is > 0 and int t ? line.Number(t + 1) : null, roundOption = line.Find("round") is > 0 and int r ? line.Number(r + 1) : null;
        var place3 = new Vector3(side * at.X, at.Y, at.Z);
        switch (line[0])
        {
            case "glow":
                node.Glows.Add(new(place3, size[0], color));
                return;
            case "seam":
                Seam(line, node, size[0], color, [line.Number(letter + 1), line.Number(letter + 2), line.Number(letter + 3), line.Number(letter + 4)], side);
                return;
        }
        Vector3 half = (line[0], size.Length) switch
        {
            ("box", 3) => new Vector3(size[0], size[1], size[2]) / 2,
            ("ball", 1) => new(size[0]),
            ("ball", 3) => new(size[0], size[1], size[2]),
            ("tube" or "cone", 2) => new(size[0], size[1] / 2, size[0]),
            ("hoop", 2) => new(size[1] / 2, size[0] * MathF.Tan(MathF.PI / HoopPieces) * 1.1f, size[1] / 2),
            _ => throw line.Fault($"\"{line[0]}\" with {size.Length} sizes is no solid"),
        };
        float thin = MathF.Min(half.X, MathF.Min(half.Y, half.Z));
        if (thin <= 0) throw line.Fault("a solid needs sizes above 0");
        Vector3 round = line[0] switch
        {
            "box" or "hoop" => new(MathF.Min(thin, roundOption ?? thin * 0.38f)),
            "ball" => half,
            _ => new(half.X, MathF.Min(half.Y, roundOption ?? half.X * (line[0] == "cone" ? 0.3f : 0.7f)), half.X),
        };
        Matrix4x4 m = Matrix4x4.CreateFromQuaternion(Rotations.Euler(turn.X, side * turn.Y, side * turn.Z)) * Matrix4x4.CreateTranslation(place3);
        if (line[0] is "tube" or "cone") m = Matrix4x4.CreateTranslation(0, -half.Y, 0) * m;
        if (line[0] == "hoop")
            for (int i = 0; i < HoopPieces; i++) node.Solids.Add(new(half, round, 1, Matrix4x4.CreateTranslation(size[0], 0, 0) * Matrix4x4.CreateRotationZ(i * 2 * MathF.PI / HoopPieces) * m, color));
        else node.Solids.Add(new(half, round, taperOption ?? (line[0] == "cone" ? 0.04f : 1), m, color));
    }

    private static Vector3 Option(TextLine line, string key) =>
        line.Find(key) is > 0 and int i ? new(line.Number(i + 1), line.Number(i + 2), line.Number(i + 3)) : default;

    /// <summary>A mended crack over the last solid: a zigzag from one longitude and latitude to another.</summary>
    private static void Seam(TextLine line, RigNode node, float width, int color, float[] way, int side)
    {
        Solid on = node.Solids.FindLast(s => s.Outlined) ?? throw line.Fault("a seam needs a solid before it");
        int steps = 2 + (int)(MathF.Abs(way[2] - way[0]) + MathF.Abs(way[3] - way[1])) / 20;
        (Vector3 Point, Vector3 Normal) from = default;
        for (int i = 0; i <= steps; i++)
        {
            float t = i / (float)steps, jag = i % 2 == 0 ? -5 : 5;
            float longitude = side * (way[0] + (way[2] - way[0]) * t + jag) * MathF.PI / 180, latitude = (way[1] + (way[3] - way[1]) * t + jag / 2) * MathF.PI / 180;
            var direction = new Vector3(MathF.Sin(longitude) * MathF.Cos(latitude), MathF.Sin(latitude), MathF.Cos(longitude) * MathF.Cos(latitude));
            (Vector3 Point, Vector3 Normal) to = on.Surface(direction, new(MathF.Sign(direction.X), MathF.Sign(direction.Y), MathF.Sign(direction.Z)));
            if (i > 0)
            {
                Vector3 y = Vector3.Normalize(to.Point - from.Point), x = Vector3.Normalize(Vector3.Cross(y, from.Normal)), z = Vector3.Cross(x, y), m = (from.Point + to.Point) / 2;
                var half = new Vector3(width / 2, Vector3.Distance(to.Point, from.Point) / 2 + width * 0.3f, width * 0.6f);
                node.Solids.Add(new(half, new(width * 0.2f), 1, new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, m.X, m.Y, m.Z, 1), color, Outlined: false));
            }
            from = to;
        }
    }
}
