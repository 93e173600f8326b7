using System.Text.Json;
using Microsoft.Data.Sqlite;
using Varno.LocalServer.Friends;
using Varno.LocalServer.Guilds;

namespace Varno.LocalServer;

/// <summary>Keeps a copy of the players' database from each good start, and from each time that a key or a password has changed. What can't be read any more comes from there: a player, a guild, or the whole file.</summary>
internal static class SpareCopy
{
    private const int OtherShape = 1, Corrupt = 11, Full = 13, NoDatabase = 26;
    /// <summary>The log comes first: left behind, it would be taken for that of the next database.</summary>
    private static readonly string[] Parts = ["-wal", "-shm", ""];

    /// <summary>Where letters are kept, and how they are read.</summary>
    private static readonly (string Table, string Column, Action<string> Read)[] Letters =
    [
        ("players", "state", text => JsonHelper.Deserialize<PlayerState>(text)), ("community", "record", text => JsonHelper.Deserialize<PlayerRecord>(text)),
        ("guilds", "state", text => { if (text.Length > 0) JsonHelper.Deserialize<Guild>(text); }),
    ];

    /// <summary>Letters that can't be read, by their table and id.</summary>
    private sealed record Damaged(string Table, string Column, Action<string> Read, object Id, bool IsTorn);

    /// <summary>Called before anybody opens the database.</summary>
    public static void Ready(string file)
    {
        string spare = file + ".last";
        if (IsEmpty(file) && IsEmpty(spare)) return;
        List<Damaged>? damaged = Look(file);
        if (damaged is null)
        {
            bool returns = Look(spare) is not null;
            PutAside(file);
            if (returns)
            {
                string beside = file + ".new";
                File.Copy(spare, beside, overwrite: true);
                File.Move(beside, file);
            }
            else PutAside(spare);
            Console.Error.WriteLine($"the players' database can't be read and {(returns ? "goes back to the last start" : "begins anew")}; the damaged one is kept as {Path.GetFileName(file)}.damaged");
        }
        else if (damaged.Count == 0) Renew(spare, file);
        else Mend(file, spare, damaged);
    }

    /// <summary>Nobody else loses an evening by one who can't be read. What has no copy and is torn would stop the others: it begins anew. Otherwise a later version may understand it.</summary>
    private static void Mend(string file, string spare, List<Damaged> damaged)
    {
        foreach (string part in Parts)
            if (File.Exists(file + part)) File.Copy(file + part, file + ".damaged" + part, overwrite: true);
        using Database? copy = Look(spare) is null ? null : new(spare);
        using var db = new Database(file);
        foreach (Damaged one in damaged)
        {
            string? before = copy?.Ask("SELECT 1 FROM sqlite_master WHERE name = $t", ("$t", one.Table)) is null ? null : copy.Ask($"SELECT {one.Column} FROM {one.Table} WHERE id = $i", ("$i", one.Id)) as string;
            if (before is not null && IsReadable(before, one.Read)) db.Run($"UPDATE {one.Table} SET {one.Column} = $s WHERE id = $i", ("$s", before), ("$i", one.Id));
            else if (!one.IsTorn) continue;
            else if (one.Table == "players") db.Run("UPDATE players SET state = '{}' WHERE id = $i", ("$i", one.Id));
            else db.Run($"DELETE FROM {one.Table} WHERE id = $i", ("$i", one.Id));
        }
        Console.Error.WriteLine($"{damaged.Count} entries of the players' database can't be read and go back to the last start; the damaged one is kept as {Path.GetFileName(file)}.damaged");
    }

    private static bool IsEmpty(string file) => !Directory.Exists(file) && (!File.Exists(file) || new FileInfo(file).Length == 0);

    private static void PutAside(string file)
    {
        foreach (string part in Parts)
            if (File.Exists(file + part)) File.Move(file + part, file + ".damaged" + part, overwrite: true);
        if (!Directory.Exists(file)) return;
        string aside = file + ".folder";
        for (int i = 2; Path.Exists(aside); i++) aside = $"{file}.folder{i}";
        Directory.Move(file, aside);
    }

    /// <summary>What can't be read in a file; null if that is all of it. Only what is surely damaged may be put aside: a file that is in use or may not be read is whole.</summary>
    private static List<Damaged>? Look(string file)
    {
        if (IsEmpty(file) || Directory.Exists(file)) return null;
        try
        {
            using var db = new Database(file);
            return db.Ask("PRAGMA quick_check") is "ok" ? [.. Letters.SelectMany(letters => Look(db, letters.Table, letters.Column, letters.Read))] : null;
        }
        catch (SqliteException e) when (e.SqliteErrorCode is OtherShape or Corrupt or NoDatabase) { return null; }
        catch (SqliteException) { return []; }
    }

    /// <summary>A page of letters can be damaged without harm to the order of pages, and letters can be whole and yet tell of nobody.</summary>
    private static List<Damaged> Look(Database db, string table, string column, Action<string> read)
    {
        List<Damaged> found = [];
        if (db.Ask("SELECT 1 FROM sqlite_master WHERE name = $t", ("$t", table)) is null) return found;
        using SqliteCommand command = db.Command($"SELECT id, {column}, {column} = '' OR json_valid({column}) FROM {table}");
        using SqliteDataReader row = command.ExecuteReader();
        while (row.Read())
            if (row.GetInt32(2) == 0 || !IsReadable(row.GetString(1), read)) found.Add(new(table, column, read, row.GetValue(0), row.GetInt32(2) == 0));
        return found;
    }

    private static bool IsReadable(string text, Action<string> read)
    {
        try { read(text); }
        catch (JsonException) { return false; }
        return true;
    }

    /// <summary>Somebody's key or password has changed, or somebody is gone. A copy that can't be renewed goes: it would bring back what counts no more.</summary>
    public static void Renew(string file)
    {
        string spare = file + ".last";
        if (!File.Exists(file)) return;
        lock (Parts)
            if (!Renew(spare, file)) File.Delete(spare);
    }

    /// <returns>False when there is no room for it.</returns>
    private static bool Renew(string spare, string file)
    {
        string beside = spare + ".new";
        File.Delete(beside);
        Database.KeepToOwner(beside);
        try
        {
            using (var db = new Database(file)) db.Run("VACUUM INTO $f", ("$f", beside));
            File.Move(beside, spare, overwrite: true);
            return true;
        }
        // The older copy stays.
        catch (SqliteException e) when (e.SqliteErrorCode == Full)
        {
            File.Delete(beside);
            return false;
        }
    }
}
