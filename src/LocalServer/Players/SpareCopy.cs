using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Varno.LocalServer;

/// <summary>Keeps a copy of the players' database from each good start, and puts it in the place of one that can't be read any more.</summary>
internal static class SpareCopy
{
    private const int OtherShape = 1, Corrupt = 11, Full = 13, NoDatabase = 26;
    /// <summary>The log comes first: left behind, it would be taken for that of the next database.</summary>
    private static readonly string[] Parts = ["-wal", "-shm", ""];

    /// <summary>What a file is worth: everybody in it can log in, or only some can.</summary>
    private enum Worth { Nothing, Some, All }

    /// <summary>Called before anybody opens the database.</summary>
    public static void Ready(string file)
    {
        string spare = file + ".last";
        if (IsEmpty(file) && IsEmpty(spare)) return;
        Worth own = Look(file);
        if (own == Worth.All)
        {
            Renew(spare, file);
            return;
        }
        Worth kept = Look(spare);
        if (own == Worth.Some && kept < Worth.All) return;
        bool returns = kept > Worth.Nothing;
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

    /// <summary>Only what is surely damaged may be put aside: a file that is in use or may not be read is worth all.</summary>
    private static Worth Look(string file)
    {
        if (IsEmpty(file) || Directory.Exists(file)) return Worth.Nothing;
        try
        {
            using var db = new Database(file);
            if (db.Ask("PRAGMA quick_check") is not "ok" || !IsReadable(db, "players", "state") || !IsReadable(db, "community", "record")) return Worth.Nothing;
            return ArePlayers(db) ? Worth.All : Worth.Some;
        }
        catch (SqliteException e) when (e.SqliteErrorCode is OtherShape or Corrupt or NoDatabase) { return Worth.Nothing; }
    }

    /// <summary>Letters can be whole and yet tell of no player.</summary>
    private static bool ArePlayers(Database db)
    {
        if (db.Ask("SELECT 1 FROM sqlite_master WHERE name = 'players'") is null) return true;
        using SqliteCommand command = db.Command("SELECT id, account, state FROM players");
        using SqliteDataReader row = command.ExecuteReader();
        try { while (row.Read()) PlayerStore.Read(row); }
        catch (JsonException) { return false; }
        return true;
    }

    /// <summary>A page of letters can be damaged without harm to the order of pages.</summary>
    private static bool IsReadable(Database db, string table, string column) =>
        db.Ask("SELECT 1 FROM sqlite_master WHERE name = $t", ("$t", table)) is null || db.Ask($"SELECT 1 FROM {table} WHERE NOT json_valid({column}) LIMIT 1") is null;

    private static void Renew(string spare, string file)
    {
        string beside = spare + ".new";
        File.Delete(beside);
        Database.KeepToOwner(beside);
        try
        {
            using (var db = new Database(file)) db.Run("VACUUM INTO $f", ("$f", beside));
            File.Move(beside, spare, overwrite: true);
        }
        // The older copy stays.
        catch (SqliteException e) when (e.SqliteErrorCode == Full) { File.Delete(beside); }
    }
}
