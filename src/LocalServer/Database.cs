using Microsoft.Data.Sqlite;

namespace Varno.LocalServer;

/// <summary>An open database file. Whoever owns it lets in one thread at a time.</summary>
internal sealed class Database : IDisposable
{
    private readonly SqliteConnection _connection;

    /// <param name="file">Its path; ":memory:" for one that ends with the program.</param>
    public Database(string file)
    {
        if (Path.GetDirectoryName(file) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
        _connection = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        _connection.Open();
        Run("PRAGMA journal_mode=WAL");
        Run("PRAGMA synchronous=NORMAL");
    }

    /// <summary>A database that can't be read is kept aside, and the copy of the last good start takes its place.</summary>
    public static void Ready(string file)
    {
        string spare = file + ".last";
        if (File.Exists(file) && new FileInfo(file).Length > 0)
        {
            if (IsWhole(file))
            {
                using var db = new Database(file);
                string beside = spare + ".new";
                File.Delete(beside);
                try
                {
                    db.Run("VACUUM INTO $f", ("$f", beside));
                    File.Move(beside, spare, overwrite: true);
                }
                // A full disk: the older copy stays.
                catch (SqliteException) { File.Delete(beside); }
                return;
            }
            foreach (string end in new[] { "", "-wal", "-shm" })
                if (File.Exists(file + end)) File.Move(file + end, file + ".damaged" + end, overwrite: true);
            Console.Error.WriteLine($"the players' database can't be read; it is kept as {Path.GetFileName(file)}.damaged");
        }
        if (File.Exists(spare)) File.Copy(spare, file, overwrite: true);
    }

    private static bool IsWhole(string file)
    {
        try
        {
            using var db = new Database(file);
            using SqliteCommand check = db.Command("PRAGMA quick_check");
            if (check.ExecuteScalar() is not "ok") return false;
            foreach ((string table, string column) in new[] { ("players", "state"), ("community", "record") })
            {
                using SqliteCommand rows = db.Command($"SELECT count(*) FROM {table} WHERE NOT json_valid({column})");
                if (rows.ExecuteScalar() is not 0L) return false;
            }
            return true;
        }
        catch (SqliteException e) when (e.SqliteErrorCode != 13) { return false; }
    }

    public SqliteCommand Command(string sql, params (string Name, object Value)[] values)
    {
        SqliteCommand command = _connection.CreateCommand();
        command.CommandText = sql;
        foreach (var (name, value) in values) command.Parameters.AddWithValue(name, value);
        return command;
    }

    public void Run(string sql, params (string, object)[] values)
    {
        using SqliteCommand command = Command(sql, values);
        command.ExecuteNonQuery();
    }

    public void Dispose() => _connection.Dispose();
}
