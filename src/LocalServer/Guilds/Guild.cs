using System.Text.Json.Serialization;

namespace Varno.LocalServer.Guilds;

/// <summary>A guild as it is kept. Times are seconds since 1970.</summary>
internal sealed class Guild
{
    private const int LongestLog = 100;

    public NetGuildInfo Info = new();
    public List<NetMemberInfo> Members = [];
    /// <summary>From players who want to join, and to players whom the guild would like.</summary>
    public List<GuildLetter> Applications = [], Invitations = [];
    public List<NetGuildLog> Log = [];
    public List<NetOreInfo> Ores = [];
    public List<NetPowerPillarInfo> Pillars = [];
    /// <summary>The donation boxes of the last days, the newest last.</summary>
    public List<GuildBox> Boxes = [];
    /// <summary>When each member came.</summary>
    public Dictionary<string, int> Came = [];
    public int Founded;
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
        Members.Add(new() { MemberId = player, Privilege = (int)post });
        Came[player] = time;
        Forget(player);
        Note(GuildLogType.GuildLogAdd, player, time);
    }

    /// <summary>When a member came; 0 if that was too long ago for the diary.</summary>
    public int Joined(string player) => Came.TryGetValue(player, out int time) ? time : Log.FindLast(l => l.LogType == (sbyte)GuildLogType.GuildLogAdd && l.PlayerID == player)?.LogTime ?? 0;

    public void Part(string player, int time, GuildLogType how)
    {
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

/// <summary>What somebody has written, and when.</summary>
internal sealed class GuildLetter
{
    public string Player = "", Message = "";
    public int Time;
}
