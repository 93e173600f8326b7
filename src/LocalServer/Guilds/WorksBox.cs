namespace Varno.LocalServer.Guilds;

/// <summary>A day's donation box: how full it was, and who drew what from it.</summary>
internal sealed class GuildBox
{
    public int Day, Coppers, Rank;
    /// <summary>Who gave most.</summary>
    public string Mvp = "";
    public List<NetZuquakBoxGachaRecord> Draws = [];
}

/// <summary>The guild's donation box. It is opened at the end of each day, and every member finds something in it if it is full enough.</summary>
internal sealed class WorksBox : AnswerRules
{
    private const int DayLength = 24 * 3600, HourLength = 3600;

    /// <summary>The next moment at which a day ends.</summary>
    public static int NextDay(int time, ServerTables tables)
    {
        int shift = (tables["CHANGEDAY_HOUR"] - Call.Zone) * HourLength;
        return time - (int)(((long)time - shift) % DayLength) + DayLength;
    }

    /// <summary>Ends a day. Whatever chance there is follows from the day, so that it comes out the same whenever somebody looks.</summary>
    public static void Open(Guild guild, int now, ServerTables tables)
    {
        int coppers = guild.Info.ZuquakMoney, day = now / DayLength;
        guild.Boxes.RemoveAll(b => b.Day < day - tables["GUILD_BOX_MAIL"]);
        if (coppers == 0) return;
        var box = new GuildBox { Day = day, Coppers = coppers, Rank = guild.Info.Rank, Mvp = guild.Members.MaxBy(m => m.ZuquakMoney)!.MemberId };
        int group = tables.Of<GUILD_MAIN>().GetValueOrDefault(guild.Info.Rank)?.n_GUILD_BOX ?? 0;
        if (tables.Of<BOXGACHA_TABLE>().Values.Where(row => row.n_GROUP == group && row.n_PRE <= coppers).MaxBy(row => row.n_PRE) is { } reached)
        {
            List<BOXGACHACONTENT_TABLE> prizes = [.. tables.Of<BOXGACHACONTENT_TABLE>().Values.Where(row => row.n_GROUP == reached.n_GACHA).SelectMany(row => Enumerable.Repeat(row, row.n_TOTAL))];
            var chance = new Random(day * 397 + guild.Id);
            int[] places = [.. Enumerable.Range(0, prizes.Count)];
            chance.Shuffle(places);
            // What lies where is a matter of chance as well.
            BOXGACHACONTENT_TABLE[] mixed = [.. prizes];
            chance.Shuffle(mixed);
            foreach ((NetMemberInfo member, int place) in guild.Members.Zip(places))
                box.Draws.Add(new() { PlayerID = member.MemberId, BoxGachaID = mixed[place].n_ID, BoxIndex = place, Count = mixed[place].n_AMOUNT_MAX });
        }
        guild.Boxes.Add(box);
        guild.Info.ZuquakMoney = 0;
        guild.Members.ForEach(m => m.ZuquakMoney = 0);
        guild.Stays.ForEach(stay => stay.Gave = 0);
    }

    private static bool Waits(NetZuquakBoxGachaRecord draw, string player) => draw.PlayerID == player && draw.Received == 0;
    private static List<NetZuquakBoxGachaRecord> Waiting(Guild guild, string player) => [.. guild.Boxes.SelectMany(b => b.Draws).Where(d => Waits(d, player))];

    public static bool HasPrize(Guild? guild, string player) => guild is not null && Waiting(guild, player).Count > 0;

    /// <summary>What still waits in a guild that the player has left, or that is no more, comes by mail.</summary>
    public static void SendLeftBehind(Call call)
    {
        const int Letter = 7;
        List<(RewardType, int, int)> things = [];
        foreach (Guild guild in call.Guilds.All.Where(g => g.Find(call.Player.Id) is null).Concat(call.Guilds.Past))
            foreach (NetZuquakBoxGachaRecord draw in Waiting(guild, call.Player.Id))
            {
                draw.Received = 1;
                if (call.Tables.Of<BOXGACHACONTENT_TABLE>().TryGetValue(draw.BoxGachaID, out BOXGACHACONTENT_TABLE? prize)) things.Add(((RewardType)prize.n_REWARD_TYPE, prize.n_REWARD_ID, draw.Count));
            }
        MailRules.SendAll(call, Letter, things);
    }

    /// <summary>Shows the last box, or the last one in which something still waits for the player.</summary>
    public GuildRetrieveZuquakBoxGachaRecordRes Answer(GuildRetrieveZuquakBoxGachaRecordReq _, Call call)
    {
        Guild guild = GuildRules.Mine(call);
        GuildBox last = guild.Boxes.FindLast(b => b.Draws.Exists(d => Waits(d, call.Player.Id))) ?? guild.Boxes.LastOrDefault() ?? new() { Rank = guild.Info.Rank };
        return new()
        {
            Code = (int)Code.GUILD_GET_ZUQUAK_BOX_GACHA_RECORD_SUCCESS, GuildRankRecord = last.Rank, ZuquakMoneyRecord = last.Coppers, MVPPlayerID = last.Mvp, ZuquakBoxGachaRecordList = last.Draws,
        };
    }

    /// <summary>Gives all that waits for the player, from earlier days too.</summary>
    public GuildReceiveZuquakRewardRes Answer(GuildReceiveZuquakRewardReq _, Call call)
    {
        List<NetZuquakBoxGachaRecord> waiting = Waiting(GuildRules.Mine(call), call.Player.Id);
        if (waiting.Count == 0) throw new GuildRefusal(Code.GUILD_RECEIVE_ZUQUAK_NO_REWARD);
        var given = new NetRewardsEntity();
        foreach (NetZuquakBoxGachaRecord draw in waiting)
        {
            draw.Received = 1;
            if (call.Tables.Of<BOXGACHACONTENT_TABLE>().TryGetValue(draw.BoxGachaID, out BOXGACHACONTENT_TABLE? prize)) call.Give(given, (RewardType)prize.n_REWARD_TYPE, prize.n_REWARD_ID, draw.Count);
        }
        return new() { Code = (int)Code.GUILD_RECEIVE_ZUQUAK_REWARD_SUCCESS, RewardEntities = given };
    }
}
