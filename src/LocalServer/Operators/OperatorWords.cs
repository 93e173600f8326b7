namespace Varno.LocalServer.Operators;

/// <summary>What whoever runs the servers can say while they run. Dates are written as in the tables, in the towns' own time.</summary>
internal sealed class OperatorWords
{
    /// <summary>A town that lets nobody in for a while, but for those who are named by their id.</summary>
    public sealed record Closure(int Town, string From = "", string Until = "")
    {
        public List<string> Admits { get; init; } = [];
        public bool IsOn(long now) => TableTexts.IsOpen(From, Until, now, Call.Zone);
    }

    /// <summary>Parts of a kiln's page that are closed for a while: the list of what may come out, and the free choice.</summary>
    public sealed record KilnNotice(int Kiln, bool List = false, bool Choice = false);

    /// <summary>A letter to everybody, once, with its words by language; whoever reads another one gets the English. Without words Tiri says sorry for servers that stood still.</summary>
    public sealed record Letter(int Id, string From = "", string Until = "")
    {
        public Dictionary<string, string> Title { get; init; } = [];
        public Dictionary<string, string> Text { get; init; } = [];
        public List<Thing> Things { get; init; } = [];
    }

    public sealed record Thing(int Item, int Amount);

    /// <summary>A gift code, good once for each player.</summary>
    public sealed record GiftCode(string Code, int Crystals = 0, int Coppers = 0, string From = "", string Until = "");

    public List<Closure> Closed { get; init; } = [];
    /// <summary>Towns that take in nobody who isn't there already.</summary>
    public List<int> Full { get; init; } = [];
    public int Recommended { get; init; } = Towns.First;
    /// <summary>Whether both stand still in a duel while one of them hears nothing.</summary>
    public bool DuelsWait { get; init; } = true;
    public List<KilnNotice> Kilns { get; init; } = [];
    public List<Letter> Letters { get; init; } = [];
    public List<GiftCode> Codes { get; init; } = [];

    // Rows of tables: each replaces the one of the same id as a whole.
    public List<NetShopInfoEx> Goods { get; init; } = [];
    public List<NetGachaEventInfoEx> Openings { get; init; } = [];
    public List<NetGachaInfoEx> Prizes { get; init; } = [];
    public List<NetItemInfoEx> Items { get; init; } = [];
    public List<NetEventEx> Events { get; init; } = [];
    public List<NetBannerEx> Banners { get; init; } = [];

    public bool IsClosed(int town, string player, long now) => Closed.Exists(closure => closure.Town == town && closure.IsOn(now) && !closure.Admits.Contains(player));

    /// <summary>Throws if an entry or a date is none, or if a letter holds more than it can.</summary>
    public void Check()
    {
        if (new System.Collections.IList[] { Closed, Kilns, Letters, Codes, Goods, Openings, Prizes, Items, Events, Banners }.Concat(Letters.Select(letter => letter.Things)).Any(entries => entries.Contains(null)))
            throw new FormatException("An entry is empty.");
        if (Letters.Find(letter => letter.Things.Count > MailRules.MostThings) is { } heavy) throw new FormatException($"Letter {heavy.Id} has more than {MailRules.MostThings} things.");
        foreach ((string from, string until) in Closed.Select(c => (c.From, c.Until)).Concat(Letters.Select(l => (l.From, l.Until))).Concat(Codes.Select(c => (c.From, c.Until)))
            .Concat(Goods.Select(g => (g.s_BEGIN_TIME, g.s_END_TIME))).Concat(Openings.Select(o => (o.s_BEGIN_TIME, o.s_END_TIME))).Concat(Banners.Select(b => (b.s_BEGIN_TIME, b.s_END_TIME))))
            TableTexts.IsOpen(from, until, 0, Call.Zone);
        // An event has a beginning and an end; its other two dates may be missing.
        foreach (string date in Events.SelectMany(e => new[] { e.s_RANKING_TIME, e.s_REMAIN_TIME }.Where(date => !TableTexts.IsNone(date)).Concat([e.s_BEGIN_TIME, e.s_END_TIME]))) TableTexts.Date(date);
    }
}
