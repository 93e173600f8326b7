namespace Varno.LocalServer.Guilds;

/// <summary>A neighbour, as far as guilds care.</summary>
internal sealed record GuildNeighbour(string Id, int Level, int Power);

/// <summary>
/// What the neighbours do in guilds: they answer letters, bring coppers, and come to new guilds. All of it follows from the clock, so that it comes out the same whenever somebody looks.
/// </summary>
internal sealed class GuildLife(ServerTables tables, IReadOnlyList<GuildNeighbour> neighbours)
{
    // Seconds.
    private const int Day = 24 * 3600, Thought = 20, FirstKnock = 90, BetweenKnocks = 4 * 3600, LongestMemory = 30 * Day, LongestWayBack = Day;
    /// <summary>Coppers that make a point of the guild's score.</summary>
    public const int CoppersAPoint = 100;

    /// <summary>The texts are keys: everybody reads them in their own language.</summary>
    public const string TextPrefix = "NEIGHBOUR_GUILD_";

    /// <summary>The first guilds of the town. Who founds one is named by the place in the list of neighbours, from 1 on.</summary>
    private static readonly (int Rank, GuildApplyType Door, int Badge, int Days, int[] Members)[] First =
    [
        (1, GuildApplyType.Free, 1, 12, [8, 7]),
        (2, GuildApplyType.Apply, 4, 60, [13, 12, 11]),
        (3, GuildApplyType.Apply, 7, 200, [20, 19, 18, 17]),
        (1, GuildApplyType.NotHiring, 2, 90, [10]),
    ];

    /// <summary>From this rank on a guild wants strong people.</summary>
    private const int Strictest = 3;

    public IEnumerable<Guild> FoundFirst(int now)
    {
        for (int i = 0; i < First.Length; i++)
        {
            var (rank, door, badge, days, members) = First[i];
            GuildNeighbour[] people = [.. members.Where(place => place <= neighbours.Count).Select(place => neighbours[place - 1])];
            if (people.Length == 0) continue;
            var guild = new Guild
            {
                Info = new()
                {
                    GuildID = i + 1, GuildName = $"{TextPrefix}{i + 1}", Introduction = $"{TextPrefix}{i + 1}_INTRO", Board = $"{TextPrefix}{i + 1}_BOARD", Badge = badge, Rank = rank,
                    ApplyType = (int)door, PowerDemand = rank == Strictest ? people[^1].Power / 1000 * 1000 : 0, PowerTower = 2 * rank - 1, Money = 5000 * rank * rank,
                    HeaderPower = (int)(GuildHeaderPower.Apply | GuildHeaderPower.Invite),
                },
                Founded = now - days * Day, LivedUntil = now - Day,
            };
            GuildPrivilege[] posts = [GuildPrivilege.GuildLeader, GuildPrivilege.GuildDeputy];
            for (int j = 0; j < people.Length; j++) guild.Take(people[j].Id, guild.Founded + j * Day, j < posts.Length ? posts[j] : GuildPrivilege.GuildMember);
            yield return guild;
        }
    }

    /// <summary>Lets happen what has been due since somebody last wrote the guilds down.</summary>
    public void Go(List<Guild> all, int now)
    {
        foreach (Guild guild in all)
        {
            // The clock had been ahead when this was written: nobody waits until it gets there again.
            if (guild.LivedUntil > now + LongestWayBack)
            {
                (guild.LivedUntil, guild.Founded) = (now, Math.Min(guild.Founded, now));
                guild.Stays.ForEach(stay => stay.Came = Math.Min(stay.Came, now));
                // What neighbours give on these days they give when the days come.
                guild.Log.RemoveAll(line => line.LogTime > now && line.LogType == (sbyte)GuildLogType.GuildLogMoney && IsNeighbour(line.PlayerID));
                guild.Log.ForEach(line => line.LogTime = Math.Min(line.LogTime, now));
            }
            // The guild that took somebody in may have been written down without this one.
            guild.Applications.RemoveAll(letter => all.Exists(g => g.Find(letter.Player) is not null));
            if (IsNeighbour(guild.Leader.MemberId)) AnswerApplications(guild, all, now);
            else
            {
                foreach (GuildLetter invitation in Due(guild.Invitations, now))
                    if (IsNeighbour(invitation.Player)) Enter(guild, all, invitation);
                Knock(guild, all, now);
            }
            guild.LivedUntil = Math.Max(guild.LivedUntil, now - LongestMemory);
            for (int dusk = WorksBox.NextDay(guild.LivedUntil, tables); dusk <= now; dusk += Day)
            {
                BringCoppers(guild, dusk);
                WorksBox.Open(guild, dusk, tables);
                Spend(guild, dusk);
                guild.LivedUntil = dusk;
            }
            BringCoppers(guild, now);
            guild.LivedUntil = Math.Max(guild.LivedUntil, now);
        }
    }

    /// <summary>
    /// A neighbour who leads players has the guild rise, builds the chimney higher and lights its fires, one of each a day and whenever somebody has brought something, as long as there is enough.
    /// Among themselves neighbours are content with what they have.
    /// </summary>
    public void Spend(Guild guild, int time)
    {
        string leader = guild.Leader.MemberId;
        if (!IsNeighbour(leader) || guild.Members.TrueForAll(m => IsNeighbour(m.MemberId))) return;
        GuildRules.Rise(guild, tables);
        WorksChimney.Build(guild, tables);
        // Once only coppers are missing for the next rank, one fire is enough, and the rest is saved.
        int most = tables.Of<GUILD_MAIN>().GetValueOrDefault(guild.Info.Rank) is { n_GUILD_MONEY: > 0 } rank && guild.Info.Score >= rank.n_GUILD_INTEGRAL ? 1 : int.MaxValue;
        foreach (NetPowerPillarInfo place in WorksChimney.Fires(guild, tables, time).Where(fire => fire.OreID == 0).TakeWhile(_ => guild.Pillars.Count < most))
            if (WorksChimney.Ores(guild, tables).LastOrDefault(ore => ore.n_ORE_MONEY <= guild.Info.Money && !WorksChimney.Burns(guild, ore, tables)) is { } best) WorksChimney.Light(guild, place.PillarID, best, leader, time, tables);
    }

    private bool IsNeighbour(string player) => neighbours.Any(n => n.Id == player);
    private static List<GuildLetter> Due(List<GuildLetter> letters, int now) => letters.FindAll(letter => letter.Time + Thought <= now || letter.Time > now);

    private void AnswerApplications(Guild guild, List<Guild> all, int now)
    {
        foreach (GuildLetter application in Due(guild.Applications, now)) Enter(guild, all, application);
    }

    /// <summary>Whoever has found another guild meanwhile, or no place, has written in vain.</summary>
    private void Enter(Guild guild, List<Guild> all, GuildLetter letter)
    {
        if (HasRoom(guild) && !all.Exists(g => g.Find(letter.Player) is not null))
        {
            guild.Take(letter.Player, letter.Time + Thought);
            all.ForEach(g => g.Forget(letter.Player));
        }
        else guild.Forget(letter.Player);
    }

    private int Room(Guild guild) => tables.Of<GUILD_MAIN>().GetValueOrDefault(guild.Info.Rank)?.n_GUILD_NUMBER ?? 0;
    private bool HasRoom(Guild guild) => guild.Members.Count < Room(guild);

    /// <summary>Neighbours whom all players have left are free for a new guild. Whoever leads them stays, and the players' way back with him.</summary>
    public void SetFree(List<Guild> all, int now)
    {
        foreach (Guild left in all.Where(g => !g.Info.GuildName.StartsWith(TextPrefix, StringComparison.Ordinal) && g.Members.TrueForAll(m => IsNeighbour(m.MemberId))))
            foreach (NetMemberInfo member in left.Members.FindAll(m => m != left.Leader)) left.Part(member.MemberId, now, GuildLogType.GuildLogLeave);
    }

    /// <summary>Neighbours without a guild hear of a new one, and come or ask, one after the other. Half of its places they leave to players; once it has more, others come.</summary>
    private void Knock(Guild guild, List<Guild> all, int now)
    {
        if (guild.Info.ApplyType == (int)GuildApplyType.NotHiring) return;
        foreach (GuildNeighbour visitor in neighbours.Where(n => n.Level >= tables["OPENRANK_GUILD"] && n.Power >= guild.Info.PowerDemand))
        {
            int time = Math.Max(guild.LivedUntil, guild.Founded + FirstKnock + guild.Met.Count * BetweenKnocks);
            if (time > now || guild.Members.Count + guild.Applications.Count >= Room(guild) / 2) return;
            if (guild.Met.Contains(visitor.Id) || all.Exists(g => g.Find(visitor.Id) is not null) || guild.Invitations.Exists(i => i.Player == visitor.Id)) continue;
            guild.Met.Add(visitor.Id);
            var letter = new GuildLetter { Player = visitor.Id, Message = $"{TextPrefix}ASKS_{guild.Met.Count % 3 + 1}", Time = time };
            if (guild.Info.ApplyType == (int)GuildApplyType.Apply) guild.Applications.Add(letter);
            else Enter(guild, all, letter);
        }
    }

    /// <summary>Each neighbour gives something on about every second day, at an hour of their own.</summary>
    private void BringCoppers(Guild guild, int now)
    {
        int from = guild.LivedUntil;
        for (int day = from / Day; day <= now / Day; day++)
            foreach (NetMemberInfo member in guild.Members.Where(m => IsNeighbour(m.MemberId)))
            {
                uint chance = Chance(day, member.MemberId);
                int time = day * Day + (int)(chance % Day);
                // Whoever has come since brings nothing for the time before.
                if (chance % 2 == 0 || time <= from || time > now || time < guild.Joined(member.MemberId)) continue;
                int coppers = 500 * (1 + (int)(chance / 7 % 6));
                guild.Earn(coppers, coppers / CoppersAPoint, tables);
                guild.Info.ZuquakMoney += coppers;
                member.ZuquakMoney += coppers;
                guild.Note(GuildLogType.GuildLogMoney, member.MemberId, time, coppers, coppers / CoppersAPoint);
            }
    }

    private static uint Chance(int day, string member) => ((uint)day * 31 + uint.Parse(member, System.Globalization.CultureInfo.InvariantCulture)) * 2654435761u >> 5;
}
