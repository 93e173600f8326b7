using Google.FlatBuffers;

namespace Varno.LocalServer.Friends;

/// <summary>Rankings of all players of a zone, by what the game server knows of them.</summary>
internal sealed partial class Community
{
    // Places shown on either side of the player.
    private const int PlacesAround = 5;

    private SendProtocol? AnswerRankings(PlayerRecord player, IFlatbufferObject request)
    {
        switch (request)
        {
            case RQSetPlayerRankInfos { RankDataLength: var count } told:
                // The weapon's value comes with a message of its own.
                for (int kind = 0; kind < Math.Min(count, player.Scores.Length); kind++)
                    if (kind != (int)RankType.TopWeapon) player.Scores[kind] = told.RankData(kind);
                player.BestWeapon = told.BestWeaponID;
                Correct(player);
                return null;
            case RQSetPlayerRankInfo told when IsRanked(told.RankType):
                player.Scores[told.RankType] = told.Prm1;
                if (told.RankType == (int)RankType.TopWeapon) player.BestWeapon = told.Prm2;
                Correct(player);
                return null;
            case RQTopRankGetList asked:
            {
                List<PlayerRecord> all = Ranking(player, asked.ServerID, asked.RankType);
                PlayerRecord[] top = [.. all.Skip(Math.Max(asked.Start, 0)).Take(Math.Max(asked.Stop - Math.Max(asked.Start, 0), -1) + 1)];
                int place = all.IndexOf(player);
                return FlatBufferCCHelper.CreateRSTopRankGetList((int)Code.COMMUNITY_TOP_RANK_GET_LIST_SUCCESS, asked.ServerID, asked.RankType, all.Count,
                    Ids(top), Names(top), Scores(top, asked.RankType), Weapons(top), place, place < 0 ? 0 : player.Scores[asked.RankType], Huds(top));
            }
            case RQTopRankMyNearGetList asked:
            {
                List<PlayerRecord> all = Ranking(player, asked.ServerID, asked.RankType);
                int start = Math.Max(all.IndexOf(player) - PlacesAround, 0);
                PlayerRecord[] near = [.. all.Skip(start).Take(2 * PlacesAround + 1)];
                return FlatBufferCCHelper.CreateRSTopRankMyNearGetList((int)Code.COMMUNITY_TOP_RANK_GET_LIST_SUCCESS, asked.RankType,
                    Ids(near), Names(near), Scores(near, asked.RankType), Weapons(near), start, Huds(near));
            }
            default:
                return null;
        }
    }

    private void Correct(PlayerRecord player)
    {
        _changed.Add(player);
        if (StandingOf(player) is not { } known) return;
        (player.Scores[(int)RankType.TopLevel], player.Scores[(int)RankType.TopPower], player.Scores[(int)RankType.TopTrophy]) = (known.Level, known.Power, known.Trophies);
        (player.Scores[(int)RankType.TopThreeByThreeVictor], player.Scores[(int)RankType.TopWeapon], player.BestWeapon) = (known.Wins, known.WeaponPower, known.BestWeapon);
    }

    private static bool IsRanked(int kind) => kind is > (int)RankType.TopID and < (int)RankType.TopMaxCount;

    /// <summary>The best first. Zone 0 stands for the player and its friends; the neighbours count in all towns.</summary>
    private List<PlayerRecord> Ranking(PlayerRecord player, int zone, int kind)
    {
        if (!IsRanked(kind)) return [];
        IEnumerable<PlayerRecord> ranked = _players.Values.Where(p => p.Scores[kind] > 0 &&
            (zone == 0 ? p == player || player.Friends.Contains(p.Id) : p.Zone == zone || _neighbours.Contains(p)));
        return [.. ranked.OrderByDescending(p => p.Scores[kind]).ThenBy(p => p.Id, StringComparer.Ordinal)];
    }

    private static int[] Scores(PlayerRecord[] players, int kind) => Array.ConvertAll(players, p => p.Scores[kind]);
    private static int[] Weapons(PlayerRecord[] players) => Array.ConvertAll(players, p => p.BestWeapon);
}
