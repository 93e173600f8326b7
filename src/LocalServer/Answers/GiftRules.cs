namespace Varno.LocalServer;

/// <summary>Gift codes, each good once for a player, those of seasons once a year. They stand here because clients read all tables: whoever wants one must find where it is told.</summary>
internal sealed class GiftRules : AnswerRules
{
    private const int Unknown = 1, Used = 2, Over = 3, Year = 12;

    /// <param name="Code">What players type.</param>
    /// <param name="First">The month in which it begins to count.</param>
    /// <param name="Months">For how many it does.</param>
    private sealed record Gift(string Code, int First, int Months, int Crystals, int Coppers)
    {
        public bool IsOn(int month) => Since(month) < Months;
        /// <summary>How it is kept whose season comes back each year.</summary>
        public string OfYear(long now) => Code + Local(now).AddMonths(-Since(Month(now))).Year;
        /// <summary>Months since it last began to count.</summary>
        private int Since(int month) => (month - First + Year) % Year;
    }

    /// <summary>The first stands in Tiri's first letter, the second in the news.</summary>
    private static readonly Gift[] Always = [new("KETTLEISON", 1, Year, 50, 2000), new(OfNews, 1, Year, 50, 2000)];
    /// <summary>The board tells that of the season.</summary>
    private static readonly Gift[] Seasons = [new("WARMSTOVE", 12, 3, 100, 5000), new("FRESHCLAY", 3, 3, 100, 5000), new("LONGEVENING", 6, 3, 100, 5000), new("SWEPTLEAVES", 9, 3, 100, 5000)];

    /// <summary>The code that the news tell.</summary>
    public const string OfNews = "CHIMNEYWALK";

    public static string OfSeason(long now) => Array.Find(Seasons, gift => gift.IsOn(Month(now)))!.Code;

    private static int Month(long now) => Local(now).Month;
    private static DateTimeOffset Local(long now) => DateTimeOffset.FromUnixTimeSeconds(now).AddHours(Call.Zone);

    /// <summary>One that the operators give out. It counts between its own dates, whatever the month.</summary>
    private static Gift? OfOperators(string code, Call call) => call.Tables.Operators.Codes.Find(known => TypedCode.Read(known.Code) == code) is { } own
        ? new(code, 1, TableTexts.IsOpen(own.From, own.Until, call.Now, Call.Zone) ? Year : 0, own.Crystals, own.Coppers) : null;

    public override void Begin(ResetRule period, Call call) => KeepYears(call, call.Player.LastCall);

    /// <summary>Those of seasons were once kept without their year: it was that of the last one before the player was here.</summary>
    private static void KeepYears(Call call, long then)
    {
        foreach (Gift gift in Seasons)
            if (call.Player.GiftCodes.Remove(gift.Code)) call.Player.GiftCodes.Add(gift.OfYear(then));
    }

    public GiftBagCodeUseRes Answer(GiftBagCodeUseReq r, Call call)
    {
        string code = TypedCode.Read(r.CodeKey);
        if ((OfOperators(code, call) ?? Always.Concat(Seasons).FirstOrDefault(known => known.Code == code)) is not { } gift) return new() { ErrorCode = Unknown };
        // The board tells the same one when its season comes back. Operators may give it out, too.
        if (Array.Find(Seasons, known => known.Code == code) is { } season) code = season.OfYear(call.Now);
        KeepYears(call, call.Now);
        if (call.Player.GiftCodes.Contains(code)) return new() { ErrorCode = Used };
        if (!gift.IsOn(Month(call.Now))) return new() { ErrorCode = Over };
        call.Player.GiftCodes.Add(code);
        var rewards = new NetRewardsEntity();
        call.Give(rewards, RewardType.Item, call.Tables["ITEMID_FREE_JEWEL"], gift.Crystals);
        call.Give(rewards, RewardType.Item, call.Tables["ITEMID_MONEY"], gift.Coppers);
        return new() { RewardEntities = rewards };
    }
}
