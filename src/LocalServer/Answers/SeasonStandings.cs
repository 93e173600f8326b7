using Varno.LocalServer.Friends;

namespace Varno.LocalServer;

/// <summary>Who stands where in a season: all players who take part, and the neighbours, who get on bit by bit.</summary>
internal static class SeasonStandings
{
    /// <summary>What a neighbour has at the end for each level above the one from which seasons are open, and one more.</summary>
    private const int PointsALevel = 17;

    /// <summary>The best first.</summary>
    public static List<EventRankingInfo> Of(NetSeasonInfo season, Call call)
    {
        EVENT_TABLE row = call.Tables.Of<EVENT_TABLE>()[season.SeasonID];
        float part = 0.5f;
        if (!TableTexts.IsNone(row.s_BEGIN_TIME) && !TableTexts.IsNone(row.s_END_TIME))
        {
            long begin = TableTexts.UnixTime(row.s_BEGIN_TIME, Call.Zone), end = TableTexts.UnixTime(row.s_END_TIME, Call.Zone);
            part = Math.Clamp((float)(call.Now - begin) / (end - begin), 0, 1);
        }
        int opens = call.Tables["OPENRANK_PVP_RANKING"];
        Dictionary<string, int> scores = Neighbours.All.Where(n => n.Level >= opens).ToDictionary(n => n.Id, n => (int)(part * PointsALevel * (n.Level - opens + 1)));
        foreach (PlayerState player in call.Store.InSeason(season.SeasonID)) scores[player.Id] = player.Sparring.Seasons[^1].Score;
        // What this very call has changed isn't kept yet.
        scores[call.Player.Id] = season.Score;
        return [.. scores.OrderByDescending(s => s.Value).ThenBy(s => s.Key, StringComparer.Ordinal).Select((s, i) => new EventRankingInfo { PlayerID = s.Key, Ranking = i + 1, Score = s.Value })];
    }
}
