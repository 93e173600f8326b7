namespace Varno.LocalServer.Operators;

/// <summary>Letters in the operators' own words. They stay with whoever got them, also when the file says nothing of them any more.</summary>
internal static class Letters
{
    /// <summary>The game's own letters have smaller numbers.</summary>
    private const int FirstText = 1_000_000;
    private const int Apology = 5;
    private const string Otherwise = "en";

    private static readonly Dictionary<string, Language> Languages = new()
    {
        ["en"] = Language.English, ["de"] = Language.GER, ["fr"] = Language.French, ["es"] = Language.SPA, ["pt"] = Language.POR, ["ru"] = Language.RUS, ["ja"] = Language.Japanese, ["ko"] = Language.KOR,
        ["th"] = Language.Thai, ["zh-Hans"] = Language.ChineseSimplified, ["zh-Hant"] = Language.ChineseTraditional,
    };

    /// <summary>Brings a player what has been written to everybody and hasn't come yet.</summary>
    public static void Deliver(Call call)
    {
        foreach (OperatorWords.Letter letter in call.Tables.Operators.Letters.Where(letter => !call.Player.Letters.ContainsKey(letter.Id) && TableTexts.IsOpen(letter.From, letter.Until, call.Now, Call.Zone)))
        {
            if (letter.Title.Count + letter.Text.Count == 0)
            {
                MailRules.Send(call, Apology, Things(letter));
                call.Player.Letters[letter.Id] = [];
                continue;
            }
            int title = FirstText + 2 * letter.Id, text = title + 1;
            NetMailInfo mail = MailRules.Send(call, title, Things(letter));
            mail.ContextID = text;
            call.Player.Letters[letter.Id] = [.. In(letter.Title, title), .. In(letter.Text, text)];
        }
    }

    private static (RewardType, int, int)[] Things(OperatorWords.Letter letter) => [.. letter.Things.Select(thing => (RewardType.Item, thing.Item, thing.Amount))];

    private static IEnumerable<NetExtraSystemContext> In(Dictionary<string, string> words, int id) => Languages.Select(language =>
        new NetExtraSystemContext { SystemTextID = id, Language = (sbyte)language.Value, Context = words.GetValueOrDefault(language.Key) ?? words.GetValueOrDefault(Otherwise) ?? "" });

    /// <summary>The words of all letters that the player still has.</summary>
    public static List<NetExtraSystemContext> Words(PlayerState player)
    {
        HashSet<int> held = [.. player.Mails.Concat(player.KeptMails).Select(mail => mail.TitleID)];
        foreach ((int id, List<NetExtraSystemContext> words) in player.Letters)
            if (!held.Contains(FirstText + 2 * id)) words.Clear();
        return [.. player.Letters.Values.SelectMany(words => words)];
    }
}
