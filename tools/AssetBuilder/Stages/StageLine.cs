namespace Varno.AssetBuilder;

/// <summary>A line of a stage file, cut into words. Every fault names file, line and column.</summary>
internal sealed class StageLine
{
    private readonly string _file;
    private readonly int _number;
    private readonly int[] _columns;

    public StageLine(string file, int number, string text)
    {
        (_file, _number) = (file, number);
        var words = new List<string>();
        var columns = new List<int>();
        for (int i = 0; i < text.Length;)
        {
            if (text[i] is ' ' or ',') { i++; continue; }
            int end = i;
            while (end < text.Length && text[end] is not (' ' or ',')) end++;
            words.Add(text[i..end]);
            columns.Add(i + 1);
            // A comma ends a part of the line; it stands as a word of its own.
            if (end < text.Length && text[end] == ',')
            {
                words.Add(",");
                columns.Add(end + 1);
            }
            i = end;
        }
        (Words, _columns) = ([.. words], [.. columns]);
    }

    private StageLine(StageLine whole, int from, int to) => (_file, _number, Words, _columns) = (whole._file, whole._number, whole.Words[from..to], whole._columns[from..to]);

    /// <summary>The same for all who read it.</summary>
    public (string File, int Number) Place => (_file, _number);
    public string[] Words { get; }
    public int Count => Words.Length;
    public string this[int index] => index < Words.Length ? Words[index] : "";

    /// <summary>A number at that place, or else another one.</summary>
    public float Get(int index, float otherwise) => index < Words.Length ? Get(index) : otherwise;

    public float Get(int index) =>
        TextLine.TryNumber(this[index], out float value) ? value : throw Fault(index, index < Words.Length ? $"\"{this[index]}\" is no number" : "a number is missing");

    /// <summary>The number that follows a word, or else another one.</summary>
    public float After(string word, float otherwise) => Array.IndexOf(Words, word) is >= 0 and int i ? Get(i + 1) : otherwise;

    public bool Has(string word) => Array.IndexOf(Words, word) >= 0;

    /// <summary>What stands between the commas, from a word on.</summary>
    public IEnumerable<StageLine> Parts(int from)
    {
        while (from < Words.Length)
        {
            int comma = Array.IndexOf(Words, ",", from), end = comma < 0 ? Words.Length : comma;
            yield return new(this, from, end);
            from = end + 1;
        }
    }

    /// <summary>A fault at one of the words, or behind them all.</summary>
    public StageFault Fault(int word, string what) => new(_file, _number, _columns.Length == 0 ? 1 : word < _columns.Length ? _columns[word] : _columns[^1] + Words[^1].Length, what);
}

/// <summary>Something wrong at a place of a stage file.</summary>
internal sealed class StageFault(string file, int line, int column, string what) : Exception($"{file}:{line}:{column}: {what}");
