using Microsoft.Data.Sqlite;

namespace Varno.LocalServer.Guilds;

/// <summary>Keeps the guilds in the database of the players. One call at a time may change them; everybody may look.</summary>
internal sealed class GuildStore
{
    private readonly Database _db;
    /// <summary>The guilds by their ids, from 1 on; empty texts for those that are gone, so that no id comes twice.</summary>
    private volatile string[] _kept;

    public GuildStore(Database db)
    {
        _db = db;
        db.Run("CREATE TABLE IF NOT EXISTS guilds (id INTEGER PRIMARY KEY, state TEXT NOT NULL)");
        using SqliteCommand command = db.Command("SELECT state FROM guilds ORDER BY id");
        using SqliteDataReader row = command.ExecuteReader();
        List<string> all = [];
        while (row.Read()) all.Add(row.GetString(0));
        _kept = [.. all];
    }

    /// <summary>Held by the call that may change the guilds.</summary>
    public Lock Gate { get; } = new();
    /// <summary>What the neighbours do in them.</summary>
    public GuildLife? Life { get; private set; }

    /// <summary>Lets the neighbours in, who found their guilds if there are none.</summary>
    public void Settle(GuildLife life, int now)
    {
        Life = life;
        if (_kept.Length == 0) Took(Write([.. life.FoundFirst(now).Select(g => (g.Id, JsonHelper.Serialize(g)))]));
    }

    /// <summary>All guilds as they are now, for the caller alone.</summary>
    public List<Guild> Read(int now)
    {
        List<Guild> all = [.. _kept.Where(state => state.Length > 0).Select(state => JsonHelper.Deserialize<Guild>(state)!)];
        Life?.Go(all.FindAll(g => g.Ended == 0), now);
        return all;
    }

    /// <summary>Whether a guild's record names a player: whoever is a member, has asked or is asked stands in it.</summary>
    public bool Names(string player) => Array.Exists(_kept, state => state.Contains($"\"{player}\"", StringComparison.Ordinal));

    public int NextId => _kept.Length + 1;

    /// <summary>Writes changed guilds, as a part of what the caller keeps.</summary>
    /// <returns>What counts once that is done.</returns>
    public string[] Write(List<(int Id, string State)> changed)
    {
        string[] kept = [.. _kept, .. Enumerable.Repeat("", Math.Max(0, changed.Select(c => c.Id).DefaultIfEmpty().Max() - _kept.Length))];
        foreach ((int id, string state) in changed)
        {
            _db.Run("INSERT OR REPLACE INTO guilds (id, state) VALUES ($i, $s)", ("$i", id), ("$s", state));
            kept[id - 1] = state;
        }
        return kept;
    }

    public void Took(string[] kept) => _kept = kept;
}

/// <summary>The guilds while one call looks at them or changes them.</summary>
internal sealed class GuildBook : IDisposable
{
    /// <summary>Seconds for which a guild that is no more still owes something: nobody is paid for a week that is longer ago.</summary>
    private const int LongestDebt = 90 * 24 * 3600;

    private readonly GuildStore _store;
    private readonly Dictionary<int, string> _before;

    public GuildBook(GuildStore store, int now)
    {
        (_store, Now) = (store, now);
        store.Gate.Enter();
        try
        {
            List<Guild> all = store.Read(now);
            // What the clock alone has done needn't be kept: it comes out the same the next time.
            _before = all.ToDictionary(g => g.Id, Write);
            All = all.FindAll(g => g.Ended == 0);
            // An empty battery sets the clock to the first days of 1970.
            Past = all.FindAll(g => g.Ended > Math.Max(0, now - LongestDebt));
        }
        catch
        {
            store.Gate.Exit();
            throw;
        }
    }

    public int Now { get; }
    public List<Guild> All { get; }
    /// <summary>Those that were dissolved lately.</summary>
    public List<Guild> Past { get; }

    public Guild? Of(string player) => All.Find(g => g.Find(player) is not null);
    public Guild? Find(int id) => All.Find(g => g.Id == id);
    /// <summary>The guild for which somebody has fought, also if it is no more.</summary>
    public Guild? Served(int id) => Find(id) ?? Past.Find(g => g.Id == id);

    /// <summary>A neighbour who leads sees that there is more to spend.</summary>
    public void Spend(Guild guild) => _store.Life?.Spend(guild, Now);

    /// <summary>Dissolves a guild. Its members' fights and the prizes that wait for them are kept.</summary>
    public void End(Guild guild)
    {
        guild.Ended = Now;
        guild.Members.ForEach(member => guild.EndStay(member.MemberId, Now));
        guild.Applications.Clear();
        guild.Invitations.Clear();
        All.Remove(guild);
        Past.Add(guild);
    }

    public Guild Found(NetGuildInfo info, string leader)
    {
        _store.Life?.SetFree(All, Now);
        info.GuildID = _store.NextId;
        var guild = new Guild { Info = info, Founded = Now, LivedUntil = Now };
        guild.Take(leader, Now, GuildPrivilege.GuildLeader);
        All.Add(guild);
        return guild;
    }

    /// <summary>What the call has changed; an empty text for a guild that is no more.</summary>
    public List<(int Id, string State)> Changes()
    {
        Dictionary<int, string> after = All.Concat(Past).ToDictionary(g => g.Id, Write);
        return [.. after.Where(g => _before.GetValueOrDefault(g.Key) != g.Value).Select(g => (g.Key, g.Value)), .. _before.Keys.Except(after.Keys).Select(id => (id, ""))];
    }

    private static string Write(Guild guild) => JsonHelper.Serialize(guild);

    public void Dispose() => _store.Gate.Exit();
}
