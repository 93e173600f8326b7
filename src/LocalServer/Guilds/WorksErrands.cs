namespace Varno.LocalServer.Guilds;

/// <summary>The errands that members of a guild send their heroes on. Each player has a few; with the next day others come wherever nobody is out.</summary>
internal sealed class WorksErrands : AnswerRules
{
    private const int Places = 4, MeritAStar = 10;

    public override void Begin(ResetRule period, Call call)
    {
        if (period != ResetRule.DailyReset) return;
        call.Player.ErrandHelps = 0;
        // Those that nobody could go on would otherwise fill all places in time.
        call.Player.Errands.RemoveAll(errand => errand.Received > 0 || errand.StartTime == 0);
    }

    /// <summary>Offers errands for the free places, the harder ones to guilds of a higher rank.</summary>
    private static List<NetWantedInfo> Offer(Call call, Guild guild)
    {
        List<NetWantedInfo> errands = call.Player.Errands;
        for (sbyte place = 1; place <= Places; place++)
            if (!errands.Exists(e => e.Slot == place)) errands.Add(new() { Slot = place, WantedID = Draw(call, guild) });
        errands.Sort((a, b) => a.Slot.CompareTo(b.Slot));
        return errands;
    }

    private static int Draw(Call call, Guild guild)
    {
        WANTED_TABLE[] open = [.. call.Tables.Of<WANTED_TABLE>().Values.Where(row => row.n_GUILDLEVEL <= guild.Info.Rank && !call.Player.Errands.Exists(e => e.WantedID == row.n_ID))];
        int ticket = Random.Shared.Next(open.Sum(row => row.n_APPEAR_RATE));
        return open.First(row => (ticket -= row.n_APPEAR_RATE) < 0).n_ID;
    }

    private static (NetWantedInfo, WANTED_TABLE) Find(Call call, Guild guild, int place)
    {
        NetWantedInfo errand = Offer(call, guild).Find(e => e.Slot == place) ?? throw new GuildRefusal(Code.WANTED_NO_FOUND_MISSION_FAIL);
        return (errand, call.Tables.Of<WANTED_TABLE>().GetValueOrDefault(errand.WantedID) ?? throw new GuildRefusal(Code.WANTED_TABLE_ERROR));
    }

    public RetrieveWantedInfoRes Answer(RetrieveWantedInfoReq _, Call call) =>
        new() { Code = (int)Code.WANTED_GET_INFO_SUCCESS, WantedInfoList = Offer(call, GuildRules.Mine(call)), HelpCount = (sbyte)call.Player.ErrandHelps };

    public WantedStartRes Answer(WantedStartReq r, Call call)
    {
        (NetWantedInfo errand, WANTED_TABLE row) = Find(call, GuildRules.Mine(call), r.Slot);
        if (errand.Received > 0) throw new GuildRefusal(Code.WANTED_RECEIVED_FAIL);
        if (errand.StartTime > 0) throw new GuildRefusal(Code.WANTED_STARTED_FAIL);
        int[] crew = [.. r.CharacterIDs.Distinct()];
        if (crew.Length > Errands.MostMembers || !Array.TrueForAll(crew, call.Player.Heroes.ContainsKey) ||
            call.Player.Errands.Exists(e => e.CharacterIDs.Intersect(crew).Any())) throw new GuildRefusal(Code.WANTED_CHARACTER_USED_FAIL);
        NetWantedHelpInfo? help = r.WantedHelpInfo is { PlayerID.Length: > 0 } asked ? Help(call, asked) : null;
        if (!Errands.Met(row, Members(call, crew, help)).HasFlag(WantedConditionFlag.BasicCondition)) throw new GuildRefusal(Code.WANTED_GO_CONDITION_1_FAIL);
        call.Rest();
        if (call.Info.ActionPoint < row.n_WANTEDAP) throw new GuildRefusal(Code.WANTED_START_PLAYERAP_NOT_ENOUGH);
        call.Info.ActionPoint -= row.n_WANTEDAP;
        if (help is not null) call.Player.ErrandHelps++;
        (errand.CharacterIDs, errand.WantedHelpInfo, errand.StartTime, errand.FinishTime) = ([.. crew], help, (int)call.Now, (int)call.Now + row.n_WANTEDTIME);
        return new() { Code = (int)Code.WANTED_START_SUCCESS, WantedInfo = errand, PlayerInfo = call.Info, HelpCount = (sbyte)call.Player.ErrandHelps };
    }

    private static (int, int)[] Members(Call call, IEnumerable<int> crew, NetWantedHelpInfo? help) =>
        [.. crew.Select(id => (id, (int)call.Player.Heroes[id].Star)), .. help is null ? [] : new[] { (help.CharacterID, (int)help.CharacterStar) }];

    /// <summary>A friend's hero as it is, whatever the player's game says of it.</summary>
    private static NetWantedHelpInfo Help(Call call, NetWantedHelpInfo asked)
    {
        if (call.Player.ErrandHelps >= call.Tables["GUILD_WANTED_HELP"]) throw new GuildRefusal(Code.WANTED_START_HELP_COUNT_NOT_ENOUGH_FAIL);
        if (call.Player.Errands.Exists(e => e.WantedHelpInfo?.PlayerID == asked.PlayerID) || !call.Community.AreFriends(call.Player.Id, asked.PlayerID) ||
            call.Community.StarsOf(asked.PlayerID, asked.CharacterID) is not { } stars) throw new GuildRefusal(Code.WANTED_HELP_CHARACTER_USED_FAIL);
        return new() { PlayerID = asked.PlayerID, CharacterID = asked.CharacterID, CharacterStar = stars };
    }

    /// <summary>Pays what the crew brings home. The better it fitted, the luckier it may have been.</summary>
    public ReceiveWantedRes Answer(ReceiveWantedReq r, Call call)
    {
        Guild guild = GuildRules.Mine(call);
        (NetWantedInfo errand, WANTED_TABLE row) = Find(call, guild, r.Slot);
        if (errand.Received > 0) throw new GuildRefusal(Code.WANTED_RECEIVED_FAIL);
        int left = errand.FinishTime - (int)call.Now;
        if (errand.StartTime == 0 || left > 0 && r.IsBoost == 0) throw new GuildRefusal(Code.WANTED_FINISH_TIME_ERROR);
        var answer = new ReceiveWantedRes { Code = (int)Code.WANTED_RECEIVE_SUCCESS, WantedInfo = errand, RewardEntities = new() };
        if (left > 0) answer.ItemList = call.PayCrystals(Errands.PriceOfHaste(left, call.Tables["GUILD_WANTED_RATIO"], call.Tables["GUILD_WANTED_FAST"]), Code.WANTED_FINISH_TIME_ERROR);

        int[] chances = Errands.Chances(call.Tables.Of<WANTED_SUCCESS_TABLE>()[row.n_WANTED_SUCCESS], Errands.Met(row, Members(call, errand.CharacterIDs, errand.WantedHelpInfo)));
        int luck = Random.Shared.Next(100), success = luck < chances[2] ? 2 : luck < chances[2] + chances[1] ? 1 : 0;
        foreach ((int item, int amount) in Errands.Rewards(row)) call.Give(answer.RewardEntities, RewardType.Item, item, amount * (2 + success) / 2);
        int merit = row.n_STAR * MeritAStar * (2 + success) / 2;
        guild.Earn(0, merit, call.Tables);
        guild.Note(GuildLogType.GuildLogWanted, call.Player.Id, (int)call.Now, score: merit);
        call.Guilds.Spend(guild);
        (errand.CharacterIDs, errand.WantedHelpInfo) = ([], null);
        // It counts for the day on which they left: whoever fetches yesterday's prizes can send them out again today.
        if (errand.StartTime >= call.Period(ResetRule.DailyReset).PreResetTime) errand.Received = 1;
        else (errand.WantedID, errand.StartTime, errand.FinishTime) = (Draw(call, guild), 0, 0);
        (answer.SuccessType, answer.GuildScore) = ((sbyte)success, guild.Info.Score);
        return answer;
    }

    public RefreshWantedSlotRes Answer(RefreshWantedSlotReq r, Call call)
    {
        Guild guild = GuildRules.Mine(call);
        (NetWantedInfo errand, _) = Find(call, guild, r.Slot);
        if (errand.StartTime > 0) throw new GuildRefusal(errand.Received > 0 ? Code.WANTED_RECEIVED_FAIL : Code.WANTED_STARTED_FAIL);
        List<NetItemInfo> paid = call.PayCrystals(call.Tables["GUILD_WANTED_RESET"], Code.WANTED_NO_FOUND_MISSION_FAIL);
        errand.WantedID = Draw(call, guild);
        return new() { Code = (int)Code.WANTED_REFRESH_SLOT_SUCCESS, WantedInfo = errand, ItemList = paid };
    }
}
