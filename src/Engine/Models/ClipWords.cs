namespace Varno.Engine;

/// <summary>The name of a clip as words with one meaning each, to find the clip that is most like another name.</summary>
internal sealed class ClipWords
{
    private static readonly Dictionary<string, string> Same = new()
    {
        ["idl"] = "idle", ["walk"] = "run", ["move"] = "run", ["death"] = "dead", ["skl"] = "skill", ["damage"] = "hurt",
        ["casting"] = "start", ["castloop"] = "loop", ["castout"] = "end",
    };

    private readonly List<string> _words = [];
    private readonly string _phase = "";

    public ClipWords(string name)
    {
        name = name.ToLowerInvariant();
        bool isStep = false;
        for (int i = 0, end; i < name.Length; i = end)
        {
            end = i + 1;
            if (!char.IsAsciiLetterOrDigit(name[i])) continue;
            bool number = char.IsAsciiDigit(name[i]);
            while (end < name.Length && char.IsAsciiLetterOrDigit(name[end]) && char.IsAsciiDigit(name[end]) == number) end++;
            string word = name[i..end];
            word = number ? word.TrimStart('0') : Same.GetValueOrDefault(word, word);
            // "step2" numbers the parts of one skill, not the skill.
            if (!(number && isStep) && word != "step") _words.Add(word);
            isStep = word == "step";
            if (word is "start" or "loop" or "end") _phase = word;
        }
    }

    /// <summary>Drops what only says whose clip it is: "osk@" or "ch022_".</summary>
    public static string WithoutOwner(string name)
    {
        name = name[(name.IndexOf('@') + 1)..];
        bool hero = name.Length > 6 && name.StartsWith("ch", StringComparison.Ordinal) && char.IsAsciiDigit(name[2]);
        return hero && name.IndexOf('_') is > 0 and int end ? name[(end + 1)..] : name;
    }

    /// <summary>How much of this name another one covers; 0 when that one says anything else, or is another phase.</summary>
    public int Shared(ClipWords other)
    {
        if (other._phase != _phase || _words.Contains("skill") && !other._words.Contains("skill")) return 0;
        int at = 0, shared = 0;
        foreach (string word in other._words)
        {
            int found = _words.IndexOf(word, at);
            shared += 2;
            if (found < 0)
            {
                found = _words.FindIndex(at, w => Turn(w) == word);
                shared--;
            }
            if (found < 0) return 0;
            at = found + 1;
        }
        return shared;
    }

    /// <summary>Whoever has more than four skills begins again with the motions of the first.</summary>
    private static string Turn(string number) => int.TryParse(number, out int n) && n > 4 ? $"{(n - 1) % 4 + 1}" : "";
}
