using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;
using Varno.LocalServer.Operators;

namespace Varno.LocalServer.Account;

/// <summary>What leads to a player beside the key: a code and perhaps a name, both with one password.</summary>
internal sealed record Credentials(string Player, string Code, string Name, Secret Secret, string Birth, string Region);

/// <summary>How a login with a key ends.</summary>
internal enum KeyUse { Refused, Known, Taken }

/// <summary>Who may play whom. Only a random key logs in; codes and names lead to a new key, which replaces the old one with its first use. Replaced keys are remembered, so that they never begin a new player.</summary>
/// <param name="file">The database's file: its spare copy is renewed as soon as somebody's key or password has changed, or the old one would come back with it.</param>
internal sealed class AccountBook
{
    /// <summary>None of these signs looks like another.</summary>
    private const string CodeSigns = "ACDEFGHJKMNPQRTUVWXY34679";
    private const int CodeLength = 12, ShortestKey = 24, LongestKey = 200, UniqueFault = 19;

    private readonly Database _db;
    private readonly Lock _gate;
    private readonly string _file;

    public AccountBook(Database db, Lock gate, string file)
    {
        (_db, _gate, _file) = (db, gate, file);
        db.Run("CREATE TABLE IF NOT EXISTS credentials (player INTEGER PRIMARY KEY, code TEXT UNIQUE NOT NULL, name TEXT, wanted TEXT UNIQUE, salt BLOB NOT NULL, hash BLOB NOT NULL, birth TEXT NOT NULL, region TEXT NOT NULL)");
        // Keys that were offered to somebody, with their player, and those that count no more, with none.
        db.Run("CREATE TABLE IF NOT EXISTS keys (hash TEXT PRIMARY KEY, player INTEGER)");
        db.Run("CREATE TABLE IF NOT EXISTS server (id TEXT NOT NULL)");
        if (db.Ask("SELECT id FROM server") is null) db.Run("INSERT INTO server (id) VALUES ($i)", ("$i", RandomNumberGenerator.GetHexString(16, lowercase: true)));
        ServerId = (string)db.Ask("SELECT id FROM server")!;
    }

    /// <summary>Where these players live.</summary>
    public string ServerId { get; }

    /// <summary>Codes and names can be guessed, and players' ids are known to all: none of them is a key.</summary>
    public static bool IsKey(string text) => text.Length is >= ShortestKey and <= LongestKey && text.All(char.IsAsciiHexDigitLower);

    /// <summary>Whose key this is, or to whom it was offered; a new player for one that nobody has had, and none for one that was replaced.</summary>
    public string? PlayerOf(string key)
    {
        if (!IsKey(key)) return null;
        lock (_gate)
        {
            // Whoever is known can log in on a full disk too.
            if (Text(_db.Ask("SELECT id FROM players WHERE account = $k", ("$k", key))) is { } known) return known;
            if (_db.Ask("SELECT 1 FROM keys WHERE hash = $h", ("$h", Hash(key))) is not null) return Text(_db.Ask("SELECT player FROM keys WHERE hash = $h", ("$h", Hash(key))));
            return Text(_db.Ask("INSERT INTO players (account, state) VALUES ($k, '{}') RETURNING id", ("$k", key)));
        }
    }

    // An account's own player lives in the first town. In each other one it has another, which belongs to that.

    /// <summary>Whom an account plays in a town, which may be new there.</summary>
    public string In(string owner, int town)
    {
        if (town == Towns.First) return owner;
        string place = $"{owner}@{town}";
        lock (_gate) return Text(_db.Ask("SELECT id FROM players WHERE account = $k", ("$k", place)) ?? _db.Ask("INSERT INTO players (account, state) VALUES ($k, '{}') RETURNING id", ("$k", place)))!;
    }

    /// <summary>Whose account a player belongs to.</summary>
    public string OwnerOf(string player)
    {
        lock (_gate) return _db.Ask("SELECT account FROM players WHERE id = $p", ("$p", player)) is string account && account.Split('@') is [var owner, _] ? owner : player;
    }

    /// <summary>All players of an account, by one of them.</summary>
    public List<string> PlayersWith(string player)
    {
        string owner = OwnerOf(player);
        lock (_gate) return [owner, .. Towns.All.Select(town => Text(_db.Ask("SELECT id FROM players WHERE account = $k", ("$k", $"{owner}@{town.Id}")))).OfType<string>()];
    }

    /// <summary>Somebody logs in with a key. An offered one becomes the player's only one.</summary>
    public KeyUse Use(string key, string player)
    {
        lock (_gate)
        {
            string? now = _db.Ask("SELECT account FROM players WHERE id = $p", ("$p", player)) as string;
            if (now == key) return KeyUse.Known;
            if (now is null || Text(_db.Ask("SELECT player FROM keys WHERE hash = $h", ("$h", Hash(key)))) != player) return KeyUse.Refused;
            using SqliteTransaction all = _db.Begin();
            Replace(player, now, key);
            all.Commit();
        }
        SpareCopy.Renew(_file);
        return KeyUse.Taken;
    }

    private void Replace(string player, string old, string key)
    {
        _db.Run("UPDATE keys SET player = NULL WHERE player = $p", ("$p", player));
        _db.Run("INSERT OR REPLACE INTO keys (hash, player) VALUES ($h, NULL)", ("$h", Hash(old)));
        _db.Run("UPDATE players SET account = $k WHERE id = $p", ("$k", key), ("$p", player));
    }

    /// <summary>Part of a player's deletion: nothing leads to him any more.</summary>
    public void Forget(string player)
    {
        if (_db.Ask("SELECT account FROM players WHERE id = $p", ("$p", player)) is string old) Replace(player, old, $"gone {player}");
        _db.Run("DELETE FROM credentials WHERE player = $p", ("$p", player));
    }

    /// <summary>A key for whoever knows the password. One that was offered before counts no more. None if the password has changed meanwhile.</summary>
    public string? Offer(Credentials to)
    {
        string key = RandomNumberGenerator.GetHexString(48, lowercase: true);
        lock (_gate)
        {
            if (_db.Ask("SELECT hash FROM credentials WHERE player = $p", ("$p", to.Player)) is not byte[] hash || !hash.AsSpan().SequenceEqual(to.Secret.Hash)) return null;
            using SqliteTransaction all = _db.Begin();
            _db.Run("UPDATE keys SET player = NULL WHERE player = $p", ("$p", to.Player));
            _db.Run("INSERT INTO keys (hash, player) VALUES ($h, $p)", ("$h", Hash(key)), ("$p", to.Player));
            all.Commit();
        }
        return key;
    }

    /// <summary>Keeps a new password. The code until now counts no more, nor does a key that was offered for it.</summary>
    public string Renew(string player, Secret secret, string birth, string region)
    {
        string code = RandomNumberGenerator.GetString(CodeSigns, CodeLength);
        lock (_gate)
        {
            using SqliteTransaction all = _db.Begin();
            _db.Run("UPDATE keys SET player = NULL WHERE player = $p", ("$p", player));
            _db.Run("""
                INSERT INTO credentials (player, code, salt, hash, birth, region) VALUES ($p, $c, $s, $h, $b, $r)
                ON CONFLICT (player) DO UPDATE SET code = $c, salt = $s, hash = $h, birth = $b, region = $r
                """, ("$p", player), ("$c", code), ("$s", secret.Salt), ("$h", secret.Hash), ("$b", birth), ("$r", region));
            all.Commit();
        }
        SpareCopy.Renew(_file);
        return code;
    }

    /// <summary>False if somebody else is called so.</summary>
    public bool Name(string player, string name)
    {
        lock (_gate)
            try { _db.Run("UPDATE credentials SET name = $n, wanted = $w WHERE player = $p", ("$n", name), ("$w", TypedCode.Read(name)), ("$p", player)); }
            catch (SqliteException e) when (e.SqliteErrorCode == UniqueFault) { return false; }
        return true;
    }

    public void Born(string player, string birth)
    {
        lock (_gate) _db.Run("UPDATE credentials SET birth = $b WHERE player = $p", ("$b", birth), ("$p", player));
    }

    /// <summary>False if the account had no name.</summary>
    public bool Unname(string player)
    {
        lock (_gate) return _db.Ask("UPDATE credentials SET name = NULL, wanted = NULL WHERE player = $p AND name IS NOT NULL RETURNING player", ("$p", player)) is not null;
    }

    public Credentials? Of(string player) => Find("player = $w", player);

    /// <summary>By a code or a name, however they are written.</summary>
    public Credentials? Find(string way) => Find("code = $w", TypedCode.Read(way)) ?? Find("wanted = $w", TypedCode.Read(way));

    private Credentials? Find(string where, string value)
    {
        lock (_gate)
        {
            using SqliteCommand command = _db.Command($"SELECT player, code, name, salt, hash, birth, region FROM credentials WHERE {where}", ("$w", value));
            using SqliteDataReader row = command.ExecuteReader();
            return row.Read() ? new(Text(row.GetValue(0))!, row.GetString(1), row.IsDBNull(2) ? "" : row.GetString(2), new((byte[])row.GetValue(3), (byte[])row.GetValue(4)), row.GetString(5), row.GetString(6)) : null;
        }
    }

    private static string? Text(object? id) => id is long number ? number.ToString(CultureInfo.InvariantCulture) : null;
    private static string Hash(string key) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(key)));
}
