using System.Text.Json.Serialization;

namespace Varno.LocalServer.Guilds;

/// <summary>A guild as it is kept. Times are seconds since 1970.</summary>
internal sealed class Guild
{
    private const int LongestLog = 100, MostStays = 200;

    public NetGuildInfo Info = new();
    public List<NetMemberInfo> Members = [];
    /// <summary>From players who want to join, and to players whom the guild would like.</summary>
    public List<GuildLetter> Applications = [], Invitations = [];
    public List<NetGuildLog> Log = [];
    public List<NetOreInfo> Ores = [];
    public List<NetPowerPillarInfo> Pillars = [];
    /// <summary>The donation boxes of the last days, the newest last.</summary>
    public List<GuildBox> Boxes = [];
    /// <summary>Who has been a member from when to when.</summary>
    public List<GuildStay> Stays = [];
    public int Founded;
    /// <summary>When it was dissolved; 0 as long as it lasts. What it owes is still paid for a while.</summary>
    public int Ended;
    /// <summary>Since when members miss their leader; 0 while he comes by.</summary>
    public int Misses;
    /// <summary>Until when the neighbours' doings are in here.</summary>
    public int LivedUntil;
    /// <summary>Players whom the guild has written to by itself, and neighbours who have knocked at its door: nobody does so twice.</summary>
    public HashSet<string> Met = [];

    [JsonIgnore]
    public int Id => Info.GuildID;

    [JsonIgnore]
    public NetMemberInfo Leader => Members.Find(m => m.Privilege == (int)GuildPrivilege.GuildLeader) ?? Members[0];

    public NetMemberInfo? Find(string player) => Members.Find(m => m.MemberId == player);

    /// <summary>Takes a player in. What lay between the two is settled by that.</summary>
    public void Take(string player, int time, GuildPrivilege post = GuildPrivilege.GuildMember)
    {
        // Whoever comes back finds what he has put into today's box.
        Members.Add(new() { MemberId = player, Privilege = (int)post, ZuquakMoney = Stays.FindLast(stay => stay.Player == player)?.Gave ?? 0 });
        Stays.Add(new() { Player = player, Came = time });
        if (Stays.Count > MostStays && Stays.FindIndex(stay => stay.Went > 0) is >= 0 and var oldest) Stays.RemoveAt(oldest);
        Forget(player);
        Note(GuildLogType.GuildLogAdd, player, time);
    }

    /// <summary>When a member came. Of those who came before stays were noted only the diary knows it, and for long ago it says 0.</summary>
    public int Joined(string player) => Stay(player)?.Came ?? Log.FindLast(l => l.LogType == (sbyte)GuildLogType.GuildLogAdd && l.PlayerID == player)?.LogTime ?? 0;

    private GuildStay? Stay(string player) => Stays.Find(stay => stay.Player == player && stay.Went == 0);

    /// <summary>Whether somebody was a member at a time.</summary>
    public bool Had(string player, int time) => Stays.FindAll(stay => stay.Player == player) is { Count: > 0 } stays
        ? stays.Exists(stay => stay.Came <= time && (stay.Went == 0 || time < stay.Went)) : Find(player) is not null && Joined(player) <= time;

    /// <summary>A member's time here is over.</summary>
    public void EndStay(string player, int time)
    {
        int gave = Find(player)?.ZuquakMoney ?? 0;
        if (Stay(player) is { } stay) (stay.Went, stay.Gave) = (time, gave);
        else Stays.Add(new() { Player = player, Came = Joined(player), Went = time, Gave = gave });
    }

    public void Part(string player, int time, GuildLogType how)
    {
        EndStay(player, time);
        Members.RemoveAll(m => m.MemberId == player);
        Note(how, player, time);
    }

    public void Forget(string player)
    {
        Applications.RemoveAll(a => a.Player == player);
        Invitations.RemoveAll(i => i.Player == player);
    }

    /// <summary>Gives a post to a member. There is one of each, so whoever had it becomes a plain member.</summary>
    /// <returns>Those whose post has changed.</returns>
    public List<NetMemberInfo> Appoint(NetMemberInfo member, GuildPrivilege post)
    {
        List<NetMemberInfo> changed = post == GuildPrivilege.GuildMember ? [] : Members.FindAll(m => m.Privilege == (int)post && m != member);
        changed.ForEach(m => m.Privilege = (int)GuildPrivilege.GuildMember);
        member.Privilege = (int)post;
        return [.. changed, member];
    }

    /// <summary>Adds to what the guild has, and to what it has done.</summary>
    public void Earn(int money, int score, ServerTables tables)
    {
        Info.Money = (int)Math.Clamp((long)Info.Money + money, 0, tables["GUILD_MONEY_MAX"]);
        Info.Score = (int)Math.Clamp((long)Info.Score + score, 0, tables["GUILD_INTEGRAL_MAX"]);
    }

    public void Note(GuildLogType what, string player, int time, int money = 0, int score = 0, int about = 0)
    {
        Log.Add(new() { LogType = (sbyte)what, PlayerID = player, LogTime = time, Money = money, Score = score, EventID = about });
        if (Log.Count > LongestLog) Log.RemoveRange(0, Log.Count - LongestLog);
    }
}

/// <summary>A membership, from its first second to its last; 0 as long as it goes on.</summary>
internal sealed class GuildStay
{
    public string Player = "";
    public int Came, Went;
    /// <summary>Coppers of a member who has gone, in the box that isn't open yet.</summary>
    public int Gave;
}

/// <summary>What somebody has written, and when.</summary>
internal sealed class GuildLetter
{
    public string Player = "", Message = "";
    public int Time;
}
