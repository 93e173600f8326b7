using Varno.LocalServer.Friends;

namespace Varno.LocalServer.Events;

/// <summary>The Walking Hill, as far as everybody together has brought it: players by their fights, neighbours by the clock.</summary>
internal sealed class WalkingHill
{
    private const int Day = 24 * 3600;
    /// <summary>The plain shots that a neighbour lands in a fight.</summary>
    private const int Shots = 150;

    private readonly List<NetRBOnTimeRecord> _fights;

    public WalkingHill(EventSpan span, Call call, long until)
    {
        until = Math.Min(until, span.End);
        IEnumerable<(PlayerState Player, HillRun Run)> players = call.Store.OnHill(span.Begin).Where(p => p.Player.Id != call.Player.Id);
        // What this very call has changed isn't kept yet.
        if (call.Player.Hill is { } own && own.Since == span.Begin) players = players.Append((call.Player, own));
        _fights = [.. players.SelectMany(Of).Concat(Neighbours.All.SelectMany(n => Of(n, span, call.Tables["DAILY_RAID_COUNT"])).Where(f => f.BattleTime <= until)).OrderBy(f => f.BattleTime)];
        Places = Hills.Places(span.Row, call.Tables.Of<STAGE_TABLE>().Values);
        Boss = Stand(call.Tables.Of<MOB_TABLE>().Values);
    }

    public List<STAGE_TABLE> Places { get; }
    /// <summary>The steps that it has taken, and what is left of it where it stands.</summary>
    public NetRBBossInfo Boss { get; }

    public EventStandings Standings => new(_fights.GroupBy(f => f.PlayerID).ToDictionary(g => g.Key, g => (int)Math.Min(int.MaxValue, g.Sum(f => (long)f.Score))));
    /// <summary>The last fights, the newest first.</summary>
    public List<NetRBOnTimeRecord> Latest(int count) => [.. _fights.TakeLast(count).Reverse()];

    private static IEnumerable<NetRBOnTimeRecord> Of((PlayerState Player, HillRun Run) one) => one.Run.Records.Select(r => new NetRBOnTimeRecord
    {
        PlayerID = one.Player.Id, NickName = one.Player.Info?.Nickname ?? "", PortraitID = one.Player.Info?.PortraitID ?? 0, Score = r.Score, BattleTime = r.BattleTime,
    });

    /// <summary>All fights of a neighbour: so many a day, at any hour, and none quite like the other.</summary>
    private static IEnumerable<NetRBOnTimeRecord> Of((string Id, string Name, int Level, int Hero) neighbour, EventSpan span, int tries)
    {
        var luck = new Random(EventStandings.Seed(neighbour.Id, span.Begin));
        int shot = 180 + 12 * neighbour.Level;
        for (int day = span.Begin; day < span.End; day += Day)
            for (int i = 0; i < tries; i++)
                yield return new()
                {
                    PlayerID = neighbour.Id, NickName = neighbour.Name, PortraitID = Neighbours.Portrait(neighbour.Hero), BattleTime = day + luck.Next(Day), Score = shot * Shots * luck.Next(70, 131) / 100,
                };
    }

    private NetRBBossInfo Stand(IReadOnlyCollection<MOB_TABLE> foes)
    {
        long done = _fights.Sum(f => (long)f.Score);
        for (ushort step = 1; ; step++)
        {
            long health = Hills.Health(Hills.At(Places, step), foes);
            if (done < health || step == ushort.MaxValue) return new() { BossStep = step, TotalHP = Math.Max(0, health - done) };
            done -= health;
        }
    }
}

/// <summary>What a player has done to the Walking Hill.</summary>
public sealed class HillRun
{
    /// <summary>When the hill set out, in seconds since 1970: another week has another one.</summary>
    public int Since;
    public NetRBPlayerInfo Info = new();
    /// <summary>All fights, the newest first.</summary>
    public List<NetRBBattleRecord> Records = [];
    /// <summary>The steps that the player has been thanked for.</summary>
    public int Thanked;
}
