using Microsoft.Data.Sqlite;

namespace Varno.LocalServer;

/// <summary>An open database file. Whoever owns it lets in one thread at a time.</summary>
internal sealed class Database : IDisposable
{
    private readonly SqliteConnection _connection;

    /// <param name="file">Its path; ":memory:" for one that ends with the program.</param>
    public Database(string file)
    {
        if (Path.GetDirectoryName(file) is { Length: > 0 } folder)
        {
            Directory.CreateDirectory(folder);
            KeepToOwner(file);
        }
        _connection = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        _connection.Open();
        Run("PRAGMA journal_mode=WAL");
        Run("PRAGMA synchronous=NORMAL");
    }

    /// <summary>It holds what logs players in. What is written beside it gets the same rights.</summary>
    public static void KeepToOwner(string file)
    {
        if (OperatingSystem.IsWindows()) return;                 // there a player's folder is closed to others
        const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        // Whoever closes a file gives up all locks that this program holds on it, also those of an open database: another program would then throw away its log.
        if (!File.Exists(file)) new FileStream(file, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.ReadWrite, UnixCreateMode = Owner }).Dispose();
        File.SetUnixFileMode(file, Owner);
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

    /// <summary>Until it is committed, nothing of what follows counts.</summary>
    public SqliteTransaction Begin() => _connection.BeginTransaction();

    /// <summary>The first value of the answer; null when there is none.</summary>
    public object? Ask(string sql, params (string, object)[] values)
    {
        using SqliteCommand command = Command(sql, values);
        return command.ExecuteScalar();
    }

    public void Dispose() => _connection.Dispose();
}
