using Microsoft.Data.Sqlite;
using Varno.LocalServer.Guilds;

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

    /// <summary>Everybody whose crew is on the Mosaic until this time.</summary>
    public List<PlayerState> OnMosaic(int resetTime) => With("$.Mosaic.ResetTime", resetTime);

    /// <summary>Everybody who fights in the Guild Siege that began at this time.</summary>
    public List<PlayerState> InSiege(int since) => With("$.Siege.Since", since);

    /// <summary>Everybody who has been on the Walking Hill that set out at this time.</summary>
    public List<PlayerState> OnHill(int since) => With("$.Hill.Since", since);

    /// <summary>Everybody who fights on the Three Fronts that opened at this time.</summary>
    public List<PlayerState> OnFronts(int since) => With("$.Fronts.Since", since);

    /// <summary>Everybody who has won the boss rush that began at this time.</summary>
    public List<PlayerState> InRush(int since) => With("$.Rush.Since", since);

    /// <summary>Everybody who takes part in a sparring season.</summary>
    public List<PlayerState> InSeason(int season) => With("$.Sparring.Seasons[#-1].SeasonID", season);

    private List<PlayerState> With(string path, int value)
    {
        lock (_gate)
        {
            using SqliteCommand command = _db.Command("SELECT id, account, state FROM players WHERE json_extract(state, $p) = $v", ("$p", path), ("$v", value));
            using SqliteDataReader row = command.ExecuteReader();
            List<PlayerState> found = [];
            while (row.Read()) found.Add(Read(row));
            return found;
        }
    }

    /// <summary>What players have on a counter, of those who have played since a time.</summary>
    public List<(string Id, int Count)> Collected(int counter, long since)
    {
        lock (_gate)
        {
            const string Query = "SELECT id, json_extract(state, $c) FROM players WHERE json_extract(state, $c) > 0 AND json_extract(state, '$.LastCall') >= $t";
            using SqliteCommand command = _db.Command(Query, ("$c", $"$.Counters.\"{counter}\".Count"), ("$t", since));
            using SqliteDataReader row = command.ExecuteReader();
            List<(string, int)> found = [];
            while (row.Read()) found.Add((row.GetInt64(0).ToString(System.Globalization.CultureInfo.InvariantCulture), row.GetInt32(1)));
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
        Write("UPDATE players SET state = $s WHERE id = $i", guilds, ("$s", json), ("$i", state.Id));
    }

    private void Write(string player, List<(int Id, string State)>? guilds, params (string, object)[] values)
    {
        lock (_gate)
        {
            if (guilds is not { Count: > 0 })
            {
                _db.Run(player, values);
                return;
            }
            using SqliteTransaction both = _db.Begin();
            _db.Run(player, values);
            string[] kept = Guilds.Write(guilds);
            both.Commit();
            Guilds.Took(kept);
        }
    }

    public void Delete(PlayerState state, List<(int Id, string State)> guilds) => Write("DELETE FROM players WHERE id = $i", guilds, ("$i", state.Id));

    public void Dispose() => _db.Dispose();
}
