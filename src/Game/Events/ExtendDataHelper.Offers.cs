using System.Diagnostics.CodeAnalysis;
using Varno.Game.Missions;

namespace Varno.Game.Events;

/// <summary>Which events, kiln openings and goods there are at a time.</summary>
public sealed partial class ExtendDataHelper
{
    /// <summary>The kind of openings that are kilns, and the one with which everybody begins.</summary>
    public const int Kilns = 1, FirstKiln = 1;
    private const int NewPlayers = 15;
    /// <summary>What a kiln opening gives for many others before it.</summary>
    private const int Exchange = 3;
    /// <summary>Shows a kiln opening only to those who hold its coin.</summary>
    private const int CoinHolders = 1;
    /// <summary>A release that shows no advertisements.</summary>
    private const string QuietChannel = "AND0013_1";

    private static long Now => VarnoGameManager.Instance.ServerUnixTimeNowUTC;
    private static bool IsOpen(string begin, string end, long now) => Tables.IsOpeningDate(begin, end, now);
    private IEnumerable<EVENT_TABLE> Events(EventType type) => EVENT_TABLE_DICT.Values.Where(e => e.n_TYPE == (int)type);

    /// <summary>The events of a kind that are open at the time. Those for new players go once their missions are done.</summary>
    public List<EVENT_TABLE> GetEventTableByType(EventType p_eventType, long now)
    {
        bool isNewPlayer = MissionHelper.Instance.CheckHasNewPlayerEvent();
        return [.. Events(p_eventType).Where(e => (isNewPlayer || e.n_TYPE_X != NewPlayers) && IsOpen(e.s_BEGIN_TIME, e.s_END_TIME, now))];
    }

    /// <summary>The events of a kind that are over but still on show, so that rewards can be fetched.</summary>
    public List<EVENT_TABLE> GetEventTableRemainByType(EventType p_eventType, long now) =>
        [.. Events(p_eventType).Where(e => IsOpen(e.s_END_TIME, TableTexts.IsNone(e.s_REMAIN_TIME) ? e.s_END_TIME : e.s_REMAIN_TIME, now))];

    public EVENT_TABLE? GetEventTableByCounter(int n_COUNTER) => EVENT_TABLE_DICT.Values.FirstOrDefault(e => e.n_COUNTER == n_COUNTER);

    public List<GACHA_TABLE> GetListGachaByGroup(int group) => [.. GACHA_TABLE_DICT.Values.Where(g => g.n_GROUP == group)];

    public bool GetFirstGachaTableByGroup(int group, [NotNullWhen(true)] out GACHA_TABLE? gachaTable) =>
        (gachaTable = GACHA_TABLE_DICT.Values.FirstOrDefault(g => g.n_GROUP == group)) is not null;

    /// <summary>Whether enough openings earn a free choice, and of what.</summary>
    public bool IsCeilingExist(int gachaId, out List<GACHA_TABLE> listExchange) =>
        (listExchange = [.. GACHA_TABLE_DICT.Values.Where(g => g.n_GROUP == gachaId && g.n_TYPE == Exchange)]).Count > 0;

    public bool IsCeilingExist(int gachaId) => IsCeilingExist(gachaId, out _);

    /// <summary>The openings that still count towards a free choice.</summary>
    public int GetGachaDrawCount(List<GACHALIST_TABLE> gachaList)
    {
        int drawn = 0, exchanged = 0;
        foreach (GACHALIST_TABLE row in gachaList)
        {
            if (Net.dicGacha.GetValueOrDefault(row.n_ID)?.netGachaEventRecord is not { } record) continue;
            drawn += record.TotalDrawCount;
            exchanged += record.SetupDrawCount;
        }
        return drawn - exchanged * gachaList[0].n_GACHASELECT_NUM;
    }

    public List<GACHALIST_TABLE> GetGachaListTableByOpening(long now, int n_type) =>
        [.. GACHALIST_TABLE_DICT.Values.Where(g => g.n_TYPE == n_type && IsOpen(g.s_BEGIN_TIME, g.s_END_TIME, now) && ConfirmGachaVisible(g))];

    /// <summary>Whether a kiln can be opened for nothing now.</summary>
    public bool HasFreeOpening => GetGachaListTableByOpening(VarnoGameManager.Instance.ServerUnixTimeNowUTC, Kilns).Exists(g => g is { n_ID: not FirstKiln, n_COIN_MOUNT: 0, n_LIMIT: > 0 } && IsOffered(g));

    /// <summary>Tells whoever says yes when an offer's time has run out meanwhile, or a new day has put another one in its place. The server would take it for one that his game's tables don't know yet.</summary>
    public static bool TellIfOver(string begin, string end, bool isOffered = true)
    {
        if (isOffered && IsOpen(begin, end, VarnoGameManager.Instance.ServerUnixTimeNowUTC)) return false;
        VarnoGameManager.ShowTipDialogByKey("OFFER_OVER");
        return true;
    }

    /// <summary>An opening is offered until it is used up, and only after the one that comes before it.</summary>
    public bool IsOffered(GACHALIST_TABLE opening) => !IsUsedUp(opening) && (opening.n_PRE == 0 || GACHALIST_TABLE_DICT.TryGetValue(opening.n_PRE, out GACHALIST_TABLE? before) && IsUsedUp(before));

    private static bool IsUsedUp(GACHALIST_TABLE opening) => opening.n_LIMIT > 0 && Net.dicGacha.GetValueOrDefault(opening.n_ID)?.netGachaEventRecord is { } record
        && !VarnoGameManager.Instance.IsPassedResetDate(record.LastDrawTime, (ResetRule)opening.n_RESET_RULE) && record.DrawCount >= opening.n_LIMIT;

    public bool ConfirmGachaVisible(GACHALIST_TABLE gachaListTable) =>
        gachaListTable.n_SHOWTYPE != CoinHolders || Player.GetItemValue(gachaListTable.n_COIN_ID) > 0;

    /// <summary>The goods on sale, in the order of the shelf. Some have a second time of sale, which from now on is their only one.</summary>
    public List<SHOP_TABLE> GetShopTableByOpening(long now)
    {
        foreach (SHOP_TABLE row in SHOP_TABLE_DICT.Values)
            if (row.n_SUB_TIME == 1) (row.s_BEGIN_TIME, row.s_END_TIME) = (row.s_BEGIN_TIME_SUB, row.s_END_TIME_SUB);
        return [.. OnSale(now).Where(s => (s.n_PLATFORM == 0 || IsSoldBy(s, IAPStoreType.GooglePlay)) && IsIOSAd(s.n_AD_OPEN == 1))];
    }

    private IEnumerable<SHOP_TABLE> OnSale(long now) =>
        SHOP_TABLE_DICT.Values.Where(s => IsOpen(s.s_BEGIN_TIME, s.s_END_TIME, now)).OrderBy(s => s.n_SORT).ThenBy(s => s.n_ID);

    private static bool IsSoldBy(SHOP_TABLE row, IAPStoreType store) => ((IAPStoreType)row.n_PLATFORM & store) == store;

    /// <summary>False for what an advertisement pays for, in a release without any.</summary>
    public bool IsIOSAd(bool isAd) => !isAd || Save.ChannelID != QuietChannel;
}
