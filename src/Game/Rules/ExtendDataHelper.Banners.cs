namespace Varno.Game;

/// <summary>Which banners the home screen shows.</summary>
public sealed partial class ExtendDataHelper
{
    private enum BannerHiding { DEFAULT, SHOP_RECORD, GACHA_RECORD }

    public List<BANNER_TABLE> GetBannerListByOpening()
    {
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        return
        [
            .. BANNER_TABLE_DICT.Values.Where(b => VarnoTableHelper.Instance.IsOpeningDate(b.s_BEGIN_TIME, b.s_END_TIME, now) && ConfirmBannerVisible(b))
                .OrderBy(b => b.n_SORT).ThenBy(b => b.n_ID),
        ];
    }

    /// <summary>A banner for something that can be had once in a while hides until it can be had again.</summary>
    public bool ConfirmBannerVisible(BANNER_TABLE banner) => (BannerHiding)banner.n_DISABLETYPE switch
    {
        BannerHiding.SHOP_RECORD => !SHOP_TABLE_DICT.TryGetValue(banner.n_DISABLETYPE_X, out SHOP_TABLE? goods) || ShowBannerByShopRecord(goods),
        BannerHiding.GACHA_RECORD => !GACHALIST_TABLE_DICT.TryGetValue(banner.n_DISABLETYPE_X, out GACHALIST_TABLE? draw) || ShowBannerByGachaRecord(draw),
        _ => true,
    };

    public bool ShowBannerByShopRecord(SHOP_TABLE shopTable) =>
        Net.dicShop.GetValueOrDefault(shopTable.n_ID)?.netShopRecord is not { } record || IsAgain(record.LastShopTime, shopTable.n_RESET_RULE);

    public bool ShowBannerByGachaRecord(GACHALIST_TABLE table) =>
        Net.dicGacha.GetValueOrDefault(table.n_ID)?.netGachaEventRecord is not { } record || IsAgain(record.LastDrawTime, table.n_RESET_RULE);

    private static bool IsAgain(int last, int rule) => VarnoGameManager.Instance.IsPassedResetDate(last, (ResetRule)rule);
}
