using System.Text;

namespace Varno.Game;

/// <summary>The words that names and chat may not hold. Heroes' names are always fine.</summary>
public sealed partial class VarnoDataReader
{
    private const float Patience = 5;
    private const char blurSymbol = '*';

    private OperationForbiddenInfo? operationInfo;

    /// <summary>Fetches the lists, and goes on without them when they take too long.</summary>
    public IEnumerator<Wait?> LoadForbiddenInfo()
    {
        bool answered = false;
        double end = GameTime.RealNow + Patience;
        VarnoWebRequestLoad.Instance.Load(VarnoWebRequestLoad.LoadType.UNIQUE, ServerConfig.Instance.PatchUrl + "Designs/forbiddenInfo.json",
            VarnoWebRequestLoad.LoadingFlg.TEXT_DEFAULT | VarnoWebRequestLoad.LoadingFlg.CAN_DO_WITHOUT, (bytes, _) =>
        {
            SetOperationForbiddenInfo(bytes);
            answered = true;
        });
        while (!answered && GameTime.RealNow < end) yield return null;
    }

    public void SetOperationForbiddenInfo(byte[]? rawData)
    {
        if (rawData is not null && JsonHelper.TryDeserialize(Encoding.UTF8.GetString(rawData), out OperationForbiddenInfo? info)) operationInfo = info.Whole();
    }

    private static IEnumerable<string> HeroNames() =>
        VarnoTextDataManager.Instance.CHARATEXT_TABLE_DICT.Values.SelectMany(t => new[] { t.w_CHT, t.w_ENG, t.w_JP, t.w_THA }).Where(n => n.Length > 0);

    public bool IsContainForbiddenName(string name, bool allowCharacterName)
    {
        if (operationInfo is null) return false;
        if (allowCharacterName)
            foreach (string hero in HeroNames())
                if (name.IndexOf(hero, StringComparison.OrdinalIgnoreCase) is >= 0 and int at) name = name.Remove(at, hero.Length);
        return operationInfo.ForbiddenName.Exists(word => word.Length > 0 && name.Contains(word, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>Puts a star in place of every letter of a forbidden word; all else stays as it was written.</summary>
    public void BlurChatMessage(ref string message)
    {
        if (operationInfo is null) return;
        string text = message;
        var isFree = new bool[text.Length];
        foreach (string word in HeroNames().Concat(operationInfo.WhiteMessage)) Mark(text, word, isFree, null);
        var hidden = new bool[text.Length];
        foreach (string word in operationInfo.ForbiddenMessage) Mark(text, word, hidden, isFree);
        message = string.Create(text.Length, (text, hidden), static (into, from) =>
        {
            for (int i = 0; i < into.Length; i++) into[i] = from.hidden[i] ? blurSymbol : from.text[i];
        });
    }

    /// <summary>Marks every place of a word. Blanks between its letters don't hide it.</summary>
    private static void Mark(string text, string word, bool[] marks, bool[]? except)
    {
        word = word.Replace(" ", "");
        for (int start = 0; word.Length > 0 && start < text.Length; start++)
        {
            int at = start, letter = 0;
            while (at < text.Length && letter < word.Length && except?[at] != true)
                if (text[at] == ' ' && letter > 0) at++;
                else if (char.ToUpperInvariant(text[at]) == char.ToUpperInvariant(word[letter])) (at, letter) = (at + 1, letter + 1);
                else break;
            if (letter < word.Length) continue;
            for (int i = start; i < at; i++) marks[i] |= text[i] != ' ';
        }
    }
}

/// <summary>The server's lists of words.</summary>
public sealed class OperationForbiddenInfo
{
    public List<string> ForbiddenName = [], ForbiddenMessage = [], WhiteMessage = [];

    /// <summary>Whoever writes the file may leave a list or a word out as null.</summary>
    internal OperationForbiddenInfo Whole()
    {
        return new() { ForbiddenName = Words(ForbiddenName), ForbiddenMessage = Words(ForbiddenMessage), WhiteMessage = Words(WhiteMessage) };

        static List<string> Words(List<string>? list) => [.. (list ?? []).Where(word => !string.IsNullOrEmpty(word))];
    }
}
