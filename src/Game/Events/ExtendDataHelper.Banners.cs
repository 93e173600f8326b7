namespace Varno.Game.Events;

/// <summary>Which banners the home screen shows.</summary>
public sealed partial class ExtendDataHelper
{
    /// <summary>What takes a banner away: a purchase, or a kiln opening.</summary>
    public enum BANNER_DISABLETYPE { DEFAULT = 0, SHOP_RECORD = 1, GACHA_RECORD = 2 }

    public List<BANNER_TABLE> GetBannerListByOpening()
    {
        long now = Now;
        IEnumerable<BANNER_TABLE> open = BANNER_TABLE_DICT.Values.Where(b => IsOpen(b.s_BEGIN_TIME, b.s_END_TIME, now) && ConfirmBannerVisible(b)
            // Whoever can't go there yet has no use for it.
            && !(Data.HOWTOGET_TABLE_DICT.GetValueOrDefault(b.n_UILINK)?.n_RANK > Player.GetLV()));
        return [.. open.OrderBy(b => b.n_SORT).ThenBy(b => b.n_ID)];
    }

    /// <summary>A banner hides once the player has what it tells of.</summary>
    public bool ConfirmBannerVisible(BANNER_TABLE banner) => (BANNER_DISABLETYPE)banner.n_DISABLETYPE switch
    {
        BANNER_DISABLETYPE.GACHA_RECORD => GACHALIST_TABLE_DICT.GetValueOrDefault(banner.n_DISABLETYPE_X) is not { } kiln || ShowBannerByGachaRecord(kiln),
        BANNER_DISABLETYPE.SHOP_RECORD => SHOP_TABLE_DICT.GetValueOrDefault(banner.n_DISABLETYPE_X) is not { } good || ShowBannerByShopRecord(good),
        _ => true,
    };

    public bool ShowBannerByShopRecord(SHOP_TABLE shopTable) =>
        IsDueAgain(Net.dicShop.GetValueOrDefault(shopTable.n_ID)?.netShopRecord?.LastShopTime, shopTable.n_RESET_RULE);

    public bool ShowBannerByGachaRecord(GACHALIST_TABLE table) =>
        IsDueAgain(Net.dicGacha.GetValueOrDefault(table.n_ID)?.netGachaEventRecord?.LastDrawTime, table.n_RESET_RULE);

    // What isn't sold anew every day, week or month never is.
    private static bool IsDueAgain(int? last, int rule) => last is null || VarnoGameManager.Instance.IsPassedResetDate(last.Value, (ResetRule)rule);
}
