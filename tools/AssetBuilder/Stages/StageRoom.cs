namespace Varno.AssetBuilder;

/// <summary>The sides of a room, as its file numbers them.</summary>
internal enum Side { None, Left, Right, Bottom, Top }

/// <summary>One picture of a stage: what the camera may show at a time. Places count in columns and rows of the whole stage, upward from the first room's lower left corner.</summary>
internal sealed class StageRoom(StageLine line)
{
    public const int LeastWidth = 16, LeastHeight = 9;

    private (string File, int Line) _drawn;

    public StageLine Line { get; } = line;
    /// <summary>What a variant says of it.</summary>
    public StageLine? Also { get; set; }
    public string Name => Line[1];
    public List<string> Rows { get; private set; } = [];
    public Dictionary<char, StageOrder> Orders { get; set; } = [];
    /// <summary>Whatever shines lights its surroundings there.</summary>
    public bool IsDark => Orders.Values.Any(static order => order.Kind == "dark");
    public int X { get; set; }
    public int Y { get; set; }

    public bool Has(string word) => Line.Has(word) || Also?.Has(word) == true;
    /// <summary>The number that follows a word.</summary>
    public float After(string word, float otherwise) => Line.After(word, Also?.After(word, otherwise) ?? otherwise);

    /// <summary>Where there is no way back.</summary>
    public Side Shut => Has("rising") ? Side.Bottom : !Has("onward") ? Side.None : Line.Has("left") ? Side.Right : Line.Has("above") ? Side.Bottom : Line.Has("below") ? Side.Top : Side.Left;

    /// <summary>Takes over a picture.</summary>
    public void Draw(List<string> rows, string file, int line) => (Rows, _drawn) = (rows, (file, line));

    /// <summary>"W 12 3": one more letter, at that column and row from the upper left corner.</summary>
    public void Put(StageLine letter)
    {
        (int column, int row) = ((int)letter.Get(1) - 1, (int)letter.Get(2) - 1);
        if (letter[0].Length != 1 || StageGrid.IsGround(letter[0][0]) || char.IsAsciiDigit(letter[0][0])) throw letter.Fault(0, "only letters can be added to a picture");
        if ((uint)row >= (uint)Height || (uint)column >= (uint)Width || Rows[row][column] != '.') throw letter.Fault(1, "there is no air at that place");
        Rows[row] = Rows[row][..column] + letter[0] + Rows[row][(column + 1)..];
    }

    public int Width => Rows.Count == 0 ? 0 : Rows[0].Length;
    public int Height => Rows.Count;
    public int Right => X + Width;
    public int Top => Y + Height;
    /// <summary>Its floors lie above each other, and whoever comes through it climbs or falls.</summary>
    public bool IsTall => Height > Width;

    /// <summary>All cells that aren't air.</summary>
    public IEnumerable<(int X, int Y, char Letter)> Cells
    {
        get
        {
            for (int row = 0; row < Rows.Count; row++)
                for (int column = 0; column < Rows[row].Length; column++)
                    if (Rows[row][column] != '.') yield return (X + column, Top - 1 - row, Rows[row][column]);
        }
    }

    public bool Holds(int x, int y) => x >= X && x < Right && y >= Y && y < Top;

    /// <summary>Where a letter is drawn first; null when it isn't.</summary>
    public (int X, int Y)? Find(char letter)
    {
        foreach ((int x, int y, char c) in Cells)
            if (c == letter) return (x, y);
        return null;
    }

    /// <summary>The place of the letter that a line names.</summary>
    public (int X, int Y) Find(StageLine line, int word)
    {
        if (line[word] is not [var letter]) throw line.Fault(word, "a letter is missing");
        return Find(letter) ?? throw line.Fault(word, $"{letter} is not in the picture of {Name}");
    }

    /// <summary>A fault at a place of the picture.</summary>
    public StageFault Fault(int x, int y, string what) => new(_drawn.File, _drawn.Line + Top - 1 - y, x - X + 1, what);
}
