using Microsoft.Data.Sqlite;

namespace Varno.LocalServer.Friends;

/// <summary>A line of a conversation, as it is kept.</summary>
internal sealed record ChatLine(int Channel, int Zone, string Sender, string Target, int Time, string Text);

/// <summary>Keeps the players' records and what they said, in the database of the players.</summary>
internal sealed class CommunityStore : IDisposable
{
    private const int Month = 30 * 86400;
    /// <summary>As many lines are kept of each zone, of each guild and of each two friends.</summary>
    private const int MostLines = 300;

    private readonly Database _db;
    /// <summary>The log knows that nothing can be kept.</summary>
    private bool _isTold;

    public CommunityStore(string file, TimeProvider clock)
    {
        _db = new(file);
        _db.Run("CREATE TABLE IF NOT EXISTS community (id TEXT PRIMARY KEY, record TEXT NOT NULL)");
        _db.Run("CREATE TABLE IF NOT EXISTS chat " +
            "(number INTEGER PRIMARY KEY, channel INTEGER, zone INTEGER, sender TEXT, target TEXT, time INTEGER, text TEXT)");
        _db.Run("CREATE INDEX IF NOT EXISTS lines_of_channel ON chat (channel, number)");
        _db.Run("CREATE INDEX IF NOT EXISTS lines_of_place ON chat (channel, zone, number)");
        _db.Run("CREATE INDEX IF NOT EXISTS lines_of_friends ON chat (channel, min(sender, target), max(sender, target), number)");
        _db.Run("DELETE FROM chat WHERE time < $t", ("$t", clock.GetUtcNow().ToUnixTimeSeconds() - Month));
    }

    public IEnumerable<PlayerRecord> Load()
    {
        using SqliteCommand command = _db.Command("SELECT record FROM community");
        using SqliteDataReader row = command.ExecuteReader();
        while (row.Read()) yield return JsonHelper.Deserialize<PlayerRecord>(row.GetString(0))!;
    }

    /// <summary>Keeps all of them or none: what is between two players stands in both records. False when nothing can be kept, as on a full disk.</summary>
    public bool Save(IEnumerable<PlayerRecord> changed) => Try(() =>
    {
        using SqliteTransaction all = _db.Begin();
        foreach (PlayerRecord player in changed)
            _db.Run("INSERT OR REPLACE INTO community (id, record) VALUES ($i, $r)", ("$i", player.Id), ("$r", JsonHelper.Serialize(player)));
        all.Commit();
    });

    private bool Try(Action keep)
    {
        try
        {
            keep();
            _isTold = false;
            return true;
        }
        catch (SqliteException e)
        {
            if (!_isTold) Console.Error.WriteLine($"what players tell each other can't be kept: {e.Message}");
            _isTold = true;
            return false;
        }
    }

    /// <summary>Deletes a player's record, and all lines from and to him.</summary>
    public void Delete(string player) => Try(() =>
    {
        using SqliteTransaction all = _db.Begin();
        _db.Run("DELETE FROM community WHERE id = $i", ("$i", player));
        _db.Run("DELETE FROM chat WHERE sender = $i OR target = $i", ("$i", player));
        all.Commit();
    });

    public void Add(ChatLine line) => Try(() =>
    {
        (string, object)[] values = [("$c", line.Channel), ("$z", line.Zone), ("$s", line.Sender), ("$t", line.Target), ("$w", line.Time), ("$m", line.Text)];
        _db.Run("INSERT INTO chat (channel, zone, sender, target, time, text) VALUES ($c, $z, $s, $t, $w, $m)", values);
        string talk = line.Channel == (int)ChatChannel.FriendChannel ? "channel = $c AND min(sender, target) = min($s, $t) AND max(sender, target) = max($s, $t)" : "channel = $c AND zone = $z";
        _db.Run($"DELETE FROM chat WHERE {talk} AND number <= (SELECT number FROM chat WHERE {talk} ORDER BY number DESC LIMIT 1 OFFSET {MostLines})", values);
    });

    /// <summary>The newest lines of a channel, the last one first: those of a zone unless that is 0, and those from or to a player if one is given.</summary>
    public List<ChatLine> Newest(int channel, int zone, string player, int count)
    {
        const string Wanted = "channel = $c AND ($z = 0 OR zone = $z) AND ($p = '' OR sender = $p OR target = $p)";
        using SqliteCommand command = _db.Command($"SELECT channel, zone, sender, target, time, text FROM chat WHERE {Wanted} ORDER BY number DESC LIMIT $n",
            ("$c", channel), ("$z", zone), ("$p", player), ("$n", count));
        using SqliteDataReader row = command.ExecuteReader();
        var lines = new List<ChatLine>();
        while (row.Read()) lines.Add(new(row.GetInt32(0), row.GetInt32(1), row.GetString(2), row.GetString(3), row.GetInt32(4), row.GetString(5)));
        return lines;
    }

    public void Dispose() => _db.Dispose();
}
