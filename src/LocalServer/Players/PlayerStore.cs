using Microsoft.Data.Sqlite;
using Varno.LocalServer.Account;
using Varno.LocalServer.Guilds;
using Varno.LocalServer.Mosaic;

namespace Varno.LocalServer;

/// <summary>Keeps the players in one database file. Every answer that changed something is kept before it leaves.</summary>
internal sealed class PlayerStore : IDisposable
{
    /// <summary>Seconds for which others may still be paid by what somebody did who is gone.</summary>
    private const int LongestDebt = 90 * 24 * 3600;

    private readonly Database _db;
    private readonly Lock _gate = new();
    private readonly string _file;

    public PlayerStore(string file, TimeProvider clock)
    {
        _db = new(_file = file);
        _db.Run("CREATE TABLE IF NOT EXISTS players (id INTEGER PRIMARY KEY AUTOINCREMENT, account TEXT UNIQUE NOT NULL, state TEXT NOT NULL)");
        // What players did in events that are over.
        _db.Run("CREATE TABLE IF NOT EXISTS ended (player INTEGER, event TEXT, time INTEGER, run TEXT NOT NULL, PRIMARY KEY (player, event, time))");
        // One line: the zone by which their days are counted.
        _db.Run("CREATE TABLE IF NOT EXISTS clock (id INTEGER PRIMARY KEY, zone INTEGER NOT NULL)");
        Guilds = new(_db);
        Accounts = new(_db, _gate, file);
        // By now everybody has been paid for what they did together.
        const string Gone = "SELECT id FROM players WHERE account LIKE 'gone %' AND coalesce(json_extract(state, '$.LastCall'), 0) < $t";
        (string, object) then = ("$t", clock.GetUtcNow().ToUnixTimeSeconds() - LongestDebt);
        _db.Run($"DELETE FROM ended WHERE player IN ({Gone})", then);
        _db.Run($"DELETE FROM players WHERE id IN ({Gone})", then);
    }

    public GuildStore Guilds { get; }
    public AccountBook Accounts { get; }

    /// <summary>The zone in which the players' days are counted: that of this machine, or the one before if somebody has played since the week began here.</summary>
    public sbyte KeepZone(sbyte here, long week)
    {
        const string Since = "SELECT id, state FROM players WHERE json_extract(state, '$.LastCall') >= $t";
        lock (_gate)
        {
            long? before = _db.Ask("SELECT zone FROM clock") as long?;
            if (before is { } kept && (kept == here || _db.Ask(Since, ("$t", week)) is not null)) return (sbyte)kept;
            using SqliteTransaction all = _db.Begin();
            // Farther east the week had begun sooner: whoever has played in it there goes on in the same one.
            int later = (int)(before - here ?? 0) * 3600;
            if (later > 0)
                foreach (PlayerState player in Find(Since, Read, ("$t", week - later)))
                {
                    player.BeginWeekLater(week, later);
                    Save(player);
                }
            _db.Run("INSERT OR REPLACE INTO clock VALUES (1, $z)", ("$z", here));
            all.Commit();
            return here;
        }
    }

    public PlayerState Get(string id)
    {
        lock (_gate) return Read(id);
    }

    /// <summary>None for an id that belongs to no player of this server.</summary>
    public PlayerState? Find(string id)
    {
        lock (_gate) return _db.Ask("SELECT 1 FROM players WHERE id = $k", ("$k", id)) is null ? null : Read(id);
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
            SELECT id, state, NULL FROM players WHERE json_extract(state, $f) = $t
            UNION ALL SELECT id, state, run FROM players JOIN ended ON player = id WHERE event = $e AND time = $t AND json_extract(state, $f) IS NOT $t
            """;
        return Find(Query, row => Read(row) is var player && row.IsDBNull(2) ? (player, now(player)!) : (player, JsonHelper.Deserialize<T>(row.GetString(2))!),
            ("$f", $"$.{name}.{field}"), ("$e", name), ("$t", time));
    }

    /// <summary>Everybody who takes part in a sparring season.</summary>
    public List<PlayerState> InSeason(int season) =>
        Find("SELECT id, state FROM players WHERE json_extract(state, $p) = $v", Read, ("$p", "$.Sparring.Seasons[#-1].SeasonID"), ("$v", season));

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

    private PlayerState Read(string id)
    {
        using SqliteCommand command = _db.Command("SELECT id, state FROM players WHERE id = $k", ("$k", id));
        using SqliteDataReader row = command.ExecuteReader();
        return row.Read() ? Read(row) : throw new KeyNotFoundException($"there is no player {id}");
    }

    internal static PlayerState Read(SqliteDataReader row)
    {
        PlayerState state = JsonHelper.Deserialize<PlayerState>(row.GetString(1)) ?? new();
        state.Id = row.GetInt64(0).ToString(System.Globalization.CultureInfo.InvariantCulture);
        return state;
    }

    /// <summary>Keeps a player, and what the same call has changed in guilds: both or nothing.</summary>
    public void Save(PlayerState state, List<(int Id, string State)>? guilds = null)
    {
        string json = JsonHelper.Serialize(state);
        Write(guilds, () => _db.Run("UPDATE players SET state = $s WHERE id = $i", ("$s", json), ("$i", state.Id)), state);
    }

    /// <param name="isOne">The player is kept by a single line, which is whole or not there.</param>
    private void Write(List<(int Id, string State)>? guilds, Action player, PlayerState state, bool isOne = true)
    {
        lock (_gate)
        {
            if (isOne && guilds is not { Count: > 0 } && state.Ended.Count == 0)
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

    /// <summary>Keeps what is left of a player whom nothing leads to any more.</summary>
    public void Delete(PlayerState remains, List<(int Id, string State)> guilds)
    {
        string json = JsonHelper.Serialize(remains);
        Write(guilds, () =>
        {
            _db.Run("UPDATE players SET state = $s WHERE id = $i", ("$s", json), ("$i", remains.Id));
            Accounts.Forget(remains.Id);
        }, remains, isOne: false);
        SpareCopy.Renew(_file);
    }

    public void Dispose() => _db.Dispose();
}
