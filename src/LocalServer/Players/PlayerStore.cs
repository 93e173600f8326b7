using Microsoft.Data.Sqlite;
using Varno.LocalServer.Guilds;
using Varno.LocalServer.Mosaic;

namespace Varno.LocalServer;

/// <summary>Keeps the players in one database file. Every answer that changed something is kept before it leaves.</summary>
internal sealed class PlayerStore : IDisposable
{
    private readonly Database _db;
    private readonly Lock _gate = new();

    public PlayerStore(string file)
    {
        _db = new(file);
        _db.Run("CREATE TABLE IF NOT EXISTS players (id INTEGER PRIMARY KEY AUTOINCREMENT, account TEXT UNIQUE NOT NULL, state TEXT NOT NULL)");
        // What players did in events that are over.
        _db.Run("CREATE TABLE IF NOT EXISTS ended (player INTEGER, event TEXT, time INTEGER, run TEXT NOT NULL, PRIMARY KEY (player, event, time))");
        Guilds = new(_db);
    }

    public GuildStore Guilds { get; }

    /// <summary>The player of an account, made when there is none.</summary>
    public PlayerState OfAccount(string account)
    {
        lock (_gate)
        {
            // Whoever is known can log in on a full disk too.
            if (_db.Ask("SELECT 1 FROM players WHERE account = $a", ("$a", account)) is null) _db.Run("INSERT INTO players (account, state) VALUES ($a, '{}')", ("$a", account));
            return Read("account = $k", account);
        }
    }

    public PlayerState Get(string id)
    {
        lock (_gate) return Read("id = $k", id);
    }

    /// <summary>None for an id that belongs to no player of this server.</summary>
    public PlayerState? Find(string id)
    {
        lock (_gate) return _db.Ask("SELECT 1 FROM players WHERE id = $k", ("$k", id)) is null ? null : Read("id = $k", id);
    }

    // Everybody who was there, and what they did: also those for whom it has ended since.

    /// <summary>On the Mosaic until this time.</summary>
    public List<(PlayerState Player, MosaicRun Run)> OnMosaic(int resetTime) => In("Mosaic", "ResetTime", resetTime, p => p.Mosaic);

    /// <summary>In the Guild Siege that began at this time.</summary>
    public List<(PlayerState Player, SiegeRun Run)> InSiege(int since) => In("Siege", "Since", since, p => p.Siege);

    /// <summary>On the Walking Hill that set out at this time.</summary>
    public List<(PlayerState Player, HillRun Run)> OnHill(int since) => In("Hill", "Since", since, p => p.Hill);

    /// <summary>On the Three Fronts that opened at this time.</summary>
    public List<(PlayerState Player, FrontRun Run)> OnFronts(int since) => In("Fronts", "Since", since, p => p.Fronts);

    /// <summary>In the glaze game of the month that began at this time.</summary>
    public List<(PlayerState Player, GlazeRun Run)> InGlazeGame(int since) => In("Glazes", "Month", since, p => p.Glazes);

    /// <summary>In the Candle Run of the week that began at this time.</summary>
    public List<(PlayerState Player, CandleRun Run)> InCandleRun(int since) => In("CandleRun", "Since", since, p => p.CandleRun);

    /// <summary>In the boss rush that began at this time.</summary>
    public List<(PlayerState Player, RushRun Run)> InRush(int since) => In("Rush", "Since", since, p => p.Rush);

    private List<(PlayerState, T)> In<T>(string name, string field, int time, Func<PlayerState, T?> now) where T : class
    {
        const string Query = """
            SELECT id, account, state, NULL FROM players WHERE json_extract(state, $f) = $t
            UNION ALL SELECT id, account, state, run FROM players JOIN ended ON player = id WHERE event = $e AND time = $t AND json_extract(state, $f) IS NOT $t
            """;
        return Find(Query, row => Read(row) is var player && row.IsDBNull(3) ? (player, now(player)!) : (player, JsonHelper.Deserialize<T>(row.GetString(3))!),
            ("$f", $"$.{name}.{field}"), ("$e", name), ("$t", time));
    }

    /// <summary>Everybody who takes part in a sparring season.</summary>
    public List<PlayerState> InSeason(int season) =>
        Find("SELECT id, account, state FROM players WHERE json_extract(state, $p) = $v", Read, ("$p", "$.Sparring.Seasons[#-1].SeasonID"), ("$v", season));

    /// <summary>What players have found for a festival in a week, by its first and its last second: those who have played in it, and those for whom it has ended since.</summary>
    public List<(string Id, int Count)> Collected(int counter, long begin, long end)
    {
        const string Query = """
            SELECT id, json_extract(state, $c) FROM players WHERE json_extract(state, $c) > 0 AND json_extract(state, '$.LastCall') BETWEEN $b AND $l
            UNION ALL SELECT player, run FROM ended WHERE event = $e AND time = $b
            """;
        return Find(Query, row => (row.GetInt64(0).ToString(System.Globalization.CultureInfo.InvariantCulture), row.GetInt32(1)),
            ("$c", $"$.Counters.\"{counter}\".Count"), ("$e", Festival(counter)), ("$b", begin), ("$l", end));
    }

    /// <summary>How a festival is called among what has ended.</summary>
    public static string Festival(int counter) => $"Festival {counter}";

    private List<T> Find<T>(string query, Func<SqliteDataReader, T> read, params (string, object)[] values)
    {
        lock (_gate)
        {
            using SqliteCommand command = _db.Command(query, values);
            using SqliteDataReader row = command.ExecuteReader();
            List<T> found = [];
            while (row.Read()) found.Add(read(row));
            return found;
        }
    }

    private PlayerState Read(string where, string key)
    {
        using SqliteCommand command = _db.Command($"SELECT id, account, state FROM players WHERE {where}", ("$k", key));
        using SqliteDataReader row = command.ExecuteReader();
        return row.Read() ? Read(row) : throw new KeyNotFoundException($"there is no player {key}");
    }

    internal static PlayerState Read(SqliteDataReader row)
    {
        PlayerState state = JsonHelper.Deserialize<PlayerState>(row.GetString(2)) ?? new();
        (state.Id, state.Account) = (row.GetInt64(0).ToString(System.Globalization.CultureInfo.InvariantCulture), row.GetString(1));
        return state;
    }

    /// <summary>Keeps a player, and what the same call has changed in guilds: both or nothing.</summary>
    public void Save(PlayerState state, List<(int Id, string State)>? guilds = null)
    {
        string json = JsonHelper.Serialize(state);
        Write(guilds, () => _db.Run("UPDATE players SET state = $s WHERE id = $i", ("$s", json), ("$i", state.Id)), state);
    }

    private void Write(List<(int Id, string State)>? guilds, Action player, PlayerState state)
    {
        lock (_gate)
        {
            if (guilds is not { Count: > 0 } && state.Ended.Count == 0)
            {
                player();
                return;
            }
            using SqliteTransaction all = _db.Begin();
            player();
            foreach ((string name, long time, object run) in state.Ended) KeepEnded(state.Id, name, time, JsonHelper.Serialize(run));
            string[] kept = Guilds.Write(guilds ?? []);
            all.Commit();
            Guilds.Took(kept);
        }
    }

    /// <summary>Nobody stays away for longer than so many others.</summary>
    private void KeepEnded(string player, string name, long time, string run)
    {
        const int Most = 12;
        _db.Run("INSERT OR REPLACE INTO ended (player, event, time, run) VALUES ($i, $e, $t, $r)", ("$i", player), ("$e", name), ("$t", time), ("$r", run));
        _db.Run($"DELETE FROM ended WHERE player = $i AND event = $e AND time NOT IN (SELECT time FROM ended WHERE player = $i AND event = $e ORDER BY time DESC LIMIT {Most})", ("$i", player), ("$e", name));
    }

    public void Dispose() => _db.Dispose();
}
