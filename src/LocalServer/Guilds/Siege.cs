using Varno.LocalServer.Friends;

namespace Varno.LocalServer.Guilds;

/// <summary>The siege of a week, as far as the guilds have brought it: players by their fights, neighbours by the clock.</summary>
internal sealed class Siege
{
    private const int Day = 24 * 3600, Minute = 60;
    /// <summary>The plain shots that a neighbour lands in a fight, and the guards that each sees off in a day.</summary>
    private const int Shots = 150, GuardsADay = 3;

    /// <param name="Place">The stage of a guard who was beaten; 0 for a fight with the giant.</param>
    private sealed record Fight(int Place, NetCrusadeOnTimeRecord What);

    private readonly EventSpan _span;
    private readonly Call _call;
    private readonly int _until;
    private readonly List<(PlayerState Player, SiegeRun Run)> _players;

    public Siege(EventSpan span, Call call, long until)
    {
        (_span, _call, _until) = (span, call, (int)Math.Min(until, span.End));
        _players = call.Store.InSiege(span.Begin).FindAll(p => p.Player.Id != call.Player.Id);
        // What this very call has changed isn't kept yet.
        if (call.Player.Siege is { } own && own.Since == span.Begin) _players.Add((call.Player, own));
    }

    public static Siege? Now(Call call) => EventSpan.Now(EventType.EVENT_CRUSADE, call) is { } span ? new(span, call, call.Now) : null;

    private IEnumerable<STAGE_TABLE> Stages => _call.Tables.Of<STAGE_TABLE>().Values;
    private int this[string constant] => _call.Tables[constant];

    /// <summary>Whoever has begun for a guild fights for it to the end. Of neighbours that counts which they did as members.</summary>
    private List<Fight> Fights(Guild guild) =>
    [
        .. _players.Where(p => p.Run.Guild == guild.Id).SelectMany(Of)
            .Concat(Neighbours.All.Where(n => guild.Find(n.Id) is not null || guild.Stays.Exists(stay => stay.Player == n.Id)).SelectMany(n => Of(n).Where(f => guild.Had(n.Id, f.What.BattleTime))))
            .Where(f => f.What.BattleTime <= _until).OrderBy(f => f.What.BattleTime),
    ];

    private static IEnumerable<Fight> Of((PlayerState Player, SiegeRun Run) one)
    {
        (PlayerState player, SiegeRun run) = one;
        return [.. run.Records.Select(r => new Fight(0, Told(r.BattleTime, r.Score))), .. run.Guards.Select(g => new Fight(g.StageID, Told(g.KillTime, 0)))];

        NetCrusadeOnTimeRecord Told(int time, long score) =>
            new() { PlayerID = player.Id, NickName = player.Info?.Nickname ?? "", PortraitID = player.Info?.PortraitID ?? 0, BattleTime = time, Score = (int)score };
    }

    /// <summary>All fights of a neighbour, at any hour, and none quite like the other.</summary>
    private IEnumerable<Fight> Of((string Id, string Name, int Level, int Hero) neighbour)
    {
        var luck = new Random(EventStandings.Seed(neighbour.Id, _span.Begin));
        int shot = 180 + 20 * neighbour.Level;
        for (int i = 0; i < this["GUILD_CRUSADE_PLAYNUMBER"]; i++) yield return new(0, Told(luck.Next(_span.Begin, _span.End), shot * Shots * luck.Next(70, 131) / 100));
        List<STAGE_TABLE> guards = Sieges.Guards(_span.Row, Stages);
        for (int i = 0; i < GuardsADay * (_span.End - _span.Begin) / Day; i++) yield return new(guards[luck.Next(guards.Count)].n_ID, Told(luck.Next(_span.Begin, _span.End), 0));

        NetCrusadeOnTimeRecord Told(int time, int score) => new() { PlayerID = neighbour.Id, NickName = neighbour.Name, PortraitID = Neighbours.Portrait(neighbour.Hero), BattleTime = time, Score = score };
    }

    public Dictionary<string, long> ScoresOf(Guild guild) => Fights(guild).GroupBy(f => f.What.PlayerID).ToDictionary(g => g.Key, g => g.Sum(f => (long)f.What.Score));

    /// <summary>The last fights with the giant, the newest first.</summary>
    public List<NetCrusadeOnTimeRecord> Latest(Guild guild, int count) => [.. Fights(guild).Where(f => f.Place == 0).Select(f => f.What).TakeLast(count).Reverse()];

    /// <summary>How often the guild has driven the giant back, and what is left of him now.</summary>
    public NetCrusadeBossInfo Giant(Guild guild)
    {
        List<STAGE_TABLE> places = Sieges.Giant(_span.Row, Stages);
        long done = ScoresOf(guild).Values.Sum();
        for (ushort step = 1; ; step++)
        {
            long health = Hills.Health(Hills.At(places, step), _call.Tables.Of<MOB_TABLE>().Values);
            if (done < health || step == ushort.MaxValue) return new() { BossStep = step, TotalHP = Math.Max(0, health - done) };
            done -= health;
        }
    }

    /// <summary>A guard who has lost often enough rests for a while. What happens to him meanwhile doesn't count.</summary>
    public List<NetCrusadeGuardInfo> Guards(Guild guild)
    {
        (int losses, int rest) = (this["GUILD_CRUSADE_KILLNUM"], this["GUILD_CRUSADE_KILLTIME"] * Minute);
        List<Fight> fights = Fights(guild);
        return [.. Sieges.Guards(_span.Row, Stages).Select((place, i) =>
        {
            var guard = new NetCrusadeGuardInfo { GuardID = i + 1, StageID = place.n_ID };
            foreach (int time in fights.Where(f => f.Place == place.n_ID).Select(f => f.What.BattleTime))
            {
                Rise(time);
                if (guard.Count < losses && ++guard.Count == losses) guard.KillTime = time;
            }
            Rise(_until);
            return guard;

            void Rise(int now)
            {
                if (guard.Count == losses && now >= guard.KillTime + rest) (guard.Count, guard.KillTime) = (0, 0);
            }
        })];
    }

    /// <summary>All guilds that have done something, the best first. One that was dissolved since keeps its place.</summary>
    public List<CrusadeEventRankingInfo> Places => [.. _call.Guilds.All.Concat(_call.Guilds.Past).Select(g => (Guild: g, Score: ScoresOf(g).Values.Sum())).Where(g => g.Score > 0).OrderByDescending(g => g.Score).ThenBy(g => g.Guild.Id)
        .Select((g, i) => new CrusadeEventRankingInfo { GuildInfo = GuildRules.Show(g.Guild, _call), Ranking = i + 1, Score = g.Score })];
}

/// <summary>What a player has done in a siege.</summary>
public sealed class SiegeRun
{
    /// <summary>When it began, in seconds since 1970: another week has another one.</summary>
    public int Since;
    /// <summary>The guild for which the player fights.</summary>
    public int Guild;
    public NetCrusadePlayerInfo Info = new();
    /// <summary>All fights with the giant, the newest first, and the guards who were beaten.</summary>
    public List<NetCrusadeBattleRecord> Records = [];
    public List<NetCrusadeGuardInfo> Guards = [];
    /// <summary>The steps that the player has been thanked for.</summary>
    public int Thanked;
    /// <summary>The guild's place has been paid.</summary>
    public bool IsPaid;
}
