using System.Globalization;
using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Guild;

namespace Varno.Screens.Profile;

/// <summary>A place on a board.</summary>
/// <param name="Rank">From 1; 0 for none yet.</param>
/// <param name="Weapon">Where weapons are ranked: the one that counts.</param>
/// <param name="Guild">Where guilds are ranked: the one whose leader this is.</param>
internal sealed record RankingPlace(int Rank, SocketPlayerHUD Player, string Value, int Weapon = 0, NetGuildInfo? Guild = null)
{
    public bool IsOwn => Guild is null ? Player.m_PlayerId == GameServerService.Instance.PlayerIdentify : Guild.GuildID == GuildSystem.Instance.GuildId;

    private string? Thing => Guild?.GuildName ?? (Weapon > 0 ? Tables.GetWeaponName(Weapon) : null);

    public void Show(RankingRow row, string chosen, Callback clicked) => row.Setup(Rank, Player, Value, IsOwn, Player.m_PlayerId == chosen, Thing, Guild?.Badge, clicked);
}

/// <param name="Tip">The key of what it is about.</param>
/// <param name="Own">Where the player stands.</param>
/// <param name="IsOfGuilds">Also while none of them has a place yet.</param>
internal sealed record RankingBoard(string Tip, List<RankingPlace> Places, RankingPlace? Own, bool IsOfGuilds = false)
{
    public static readonly RankingBoard Empty = new("", [], null);
}

/// <summary>Brings the boards. Those of players are known already; those of seasons and events are asked for.</summary>
internal static class RankingBoards
{
    /// <summary>Places on either side of the player, and how many a board shows without them.</summary>
    private const int Near = 10, Top = 100;
    /// <summary>Whoever needs longer hasn't finished.</summary>
    private const int LongestTime = 100 * 24 * 3600;

    private static VarnoCommunityManager Community => VarnoCommunityManager.Instance;
    private static string Self => GameServerService.Instance.PlayerIdentify;
    /// <summary>What is over stays to be looked at for a while, if the table says so.</summary>
    private static IEnumerable<EVENT_TABLE> Open => ExtendDataHelper.Instance.EVENT_TABLE_DICT.Values.Where(Tables.IsShown);

    /// <summary>The one that is on, as the server chooses it: a row without dates stands behind those that have some.</summary>
    public static List<EVENT_TABLE> Seasons => [.. ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_PVPSEASON, VarnoGameManager.Instance.ServerUnixTimeNowUTC).Take(1)];
    public static List<EVENT_TABLE> Events => [.. Open.Where(e => e.n_RANKING > 0 && e.n_TYPE != (int)EventType.EVENT_PVPSEASON).OrderByDescending(IsSiege)];

    /// <summary>There guilds are ranked, not players.</summary>
    public static bool IsSiege(EVENT_TABLE what) => what.n_TYPE == (int)EventType.EVENT_CRUSADE;

    public static void Load(RankType type, bool amongFriends, bool aroundPlayer, Action<RankingBoard> loaded)
    {
        bool isWeapon = type == RankType.TopWeapon;
        List<SocketRankingInfo> rows = (amongFriends ? Community.dicFriendRankingList : aroundPlayer ? Community.dicPersonalRankingList : Community.dicRankingList).GetValueOrDefault(type) ?? [];
        List<RankingPlace> places = [.. rows.Select(r => new RankingPlace(r.m_Rank + 1, HudOf(r.m_PlayerId), r.m_Score.Grouped(), !isWeapon ? 0 : r.m_BestWeaponModelID > 0 ? r.m_BestWeaponModelID : r.m_MainWeaponModelID))];
        SocketRankingTypeInfo? own = (amongFriends ? Community.dicPlayerFriendRank : Community.dicPlayerRank).GetValueOrDefault(type);
        loaded(new($"RANKING_TIP_{(int)type}", places, new((own?.m_Rank ?? -1) + 1, HudOf(Self), (own?.m_Score ?? 0).Grouped(), isWeapon ? Community.OnGetBestWeaponID(false) : 0)));
    }

    public static void Load(EVENT_TABLE what, bool aroundPlayer, Action<RankingBoard> loaded)
    {
        bool isLab = what.n_TYPE == (int)EventType.EVENT_LABO, isRush = what.n_TYPE == (int)EventType.EVENT_BOSSRUSH;
        STAGE_TABLE? stage = isRush ? Data.STAGE_TABLE_DICT.Values.FirstOrDefault(s => s.n_MAIN == what.n_ID) : null;
        if (isLab) Net.Send(new GetPersonnelLaboEventRankingReq { LaboEventID = what.n_ID }, answer => AskForPlaces(answer.EventRanking));
        else Net.Send(new RetrievePersonnelEventRankingReq { EventID = what.n_ID }, answer => AskForPlaces(answer.EventRanking));

        void AskForPlaces(EventRankingInfo? own)
        {
            int rank = own?.Ranking ?? 0;
            (int first, int last) = !aroundPlayer || rank <= 0 ? (1, Top) : rank < Near ? (1, Near + 1) : (rank - Near + 1, rank + Near + 1);
            if (isLab) Net.Send(new GetLaboEventRankingReq { LaboEventID = what.n_ID, RankingStart = first, RankingStop = last }, answer => Describe(own, answer.EventRankingList));
            else Net.Send(new RetrieveEventRankingReq { EventID = what.n_ID, StartRanking = first, StopRanking = last }, answer => Describe(own, answer.EventRankingList));
        }

        void Describe(EventRankingInfo? own, List<EventRankingInfo> ranking) => GuildSystem.Instance.RenewHUD([.. ranking.Select(r => r.PlayerID)], () =>
            loaded(new(isLab || isRush ? "RANKING_TIP_14" : "RANKING_TIP_13", [.. ranking.Select(Place)], Place(own ?? new() { PlayerID = Self }))));

        RankingPlace Place(EventRankingInfo r) => new(Math.Max(r.Ranking, 0), HudOf(r.PlayerID.Length > 0 ? r.PlayerID : Self), r.Ranking < 1 ? "" : isLab ? RestOf(r.Score) : isRush ? TimeOf(r.Score, stage) : r.Score.Grouped());
    }

    public static void LoadGuilds(EVENT_TABLE siege, Action<RankingBoard> loaded)
    {
        if (GuildSystem.Instance is { HasGuild: true, GuildInfoCache: null })
        {
            GuildSystem.Instance.ReqGetGuildInfo(false, () => LoadGuilds(siege, loaded));
            return;
        }
        Net.Send(new RetrieveCrusadeEventRankingReq { EventID = siege.n_ID, StartRanking = 1, StopRanking = Top }, answer =>
        {
            List<CrusadeEventRankingInfo> guilds = answer.CrusadeEventRankingList.FindAll(g => g.GuildInfo is not null);
            NetGuildInfo? own = GuildSystem.Instance.HasGuild ? GuildSystem.Instance.GuildInfoCache : null;
            GuildSystem.Instance.SearchHUD([.. guilds.Select(g => g.GuildInfo!.LeaderPlayerID).Append(own?.LeaderPlayerID ?? Self)], () =>
            {
                List<RankingPlace> places = [.. guilds.Select(g => new RankingPlace(g.Ranking, HudOf(g.GuildInfo!.LeaderPlayerID), g.Score.Grouped(), Guild: g.GuildInfo))];
                loaded(new("RANKING_TIP_15", places, places.Find(p => p.IsOwn) ?? new(0, HudOf(own?.LeaderPlayerID ?? Self), "", Guild: own), IsOfGuilds: true));
            });
        });
    }

    /// <summary>The days stand above the hours: a row has no room for both.</summary>
    private static string RestOf(int seconds)
    {
        if (seconds > LongestTime) return "–";
        TimeSpan time = TimeSpan.FromSeconds(seconds);
        return (time.Days > 0 ? $"{time.Days}{Texts.GetStr("TIME_DAY")}\n" : "") + time.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);
    }

    /// <summary>The score is what was left of the stage's time, in milliseconds.</summary>
    private static string TimeOf(int score, STAGE_TABLE? stage) => (stage is null ? score : stage.n_TIME * 1000 - score).Clocked();

    private static SocketPlayerHUD HudOf(string player) => Community.dicHUD.GetValueOrDefault(player) ?? new() { m_PlayerId = player, m_Name = PlayerHelper.Nameless };
}
