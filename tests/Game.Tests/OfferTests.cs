using Varno.Game.Events;

namespace Varno.Game.Tests;

public class OfferTests : Workshop
{
    private const string May = "2026-05-01 00:00:00", June = "2026-06-01 00:00:00", July = "2026-07-01 00:00:00";

    private static ExtendDataHelper Offers => ExtendDataHelper.Instance;
    private static long At(string date) => VarnoTableHelper.Instance.ServerDateToUTC(date);

    private static SHOP_TABLE Good(int id, int sort = 0, int platform = 0) =>
        Data.SHOP_TABLE_DICT[id] = new() { n_ID = id, n_SORT = sort, n_PLATFORM = platform, n_AREA_VERSION = 255, s_BEGIN_TIME = May, s_END_TIME = June };

    [Fact]
    public void Goods_stand_in_their_order_and_time()
    {
        Good(5, 1);
        Good(4, 1, platform: 3).n_COIN_ID = 1;
        Good(3, 2, platform: 1);
        Good(2, 0, platform: 2);
        SHOP_TABLE late = Good(1);
        (late.n_SUB_TIME, late.s_BEGIN_TIME_SUB, late.s_END_TIME_SUB) = (1, June, July);
        Assert.Equal([2, 4, 5], Offers.GetShopTableByOpening(At(May)).Select(g => g.n_ID));
        Assert.Equal([1], Offers.GetShopTableByOpening(At(June)).Select(g => g.n_ID));
        Assert.Equal(June, Data.SHOP_TABLE_DICT[1].s_BEGIN_TIME);
    }

    [Fact]
    public void Events_stay_on_show_for_a_while()
    {
        Data.EVENT_TABLE_DICT[1] = new()
        {
            n_ID = 1, n_TYPE = (int)EventType.EVENT_RAID_BOSS, n_COUNTER = 8, n_AREA_VERSION = 255, s_BEGIN_TIME = May, s_END_TIME = June, s_REMAIN_TIME = July,
        };
        Assert.Equal((1, 0, 0, 1), (Open(May), Remaining(May), Open(June), Remaining(June)));
        Data.EVENT_TABLE_DICT[1].s_REMAIN_TIME = "null";
        Assert.Equal(0, Remaining(June));
        Assert.NotNull(Offers.GetEventTableByCounter(8));

        static int Open(string date) => Offers.GetEventTableByType(EventType.EVENT_RAID_BOSS, At(date)).Count;
        static int Remaining(string date) => Offers.GetEventTableRemainByType(EventType.EVENT_RAID_BOSS, At(date)).Count;
    }

    [Fact]
    public void Kiln_openings_add_up_to_a_free_choice()
    {
        for (int id = 1; id <= 3; id++) Data.GACHALIST_TABLE_DICT[id] = new() { n_ID = id, n_TYPE = 1, n_GACHASELECT_NUM = 50 };
        Data.GACHALIST_TABLE_DICT[3].n_SHOWTYPE = 1;
        Data.GACHALIST_TABLE_DICT[3].n_COIN_ID = 70;
        Net.dicGacha[1] = new() { netGachaEventRecord = new() { GachaEventID = 1, TotalDrawCount = 30, SetupDrawCount = 1 } };
        Net.dicGacha[2] = new() { netGachaEventRecord = new() { GachaEventID = 2, TotalDrawCount = 25 } };
        Assert.Equal(5, Offers.GetGachaDrawCount(Offers.GetGachaListTableByOpening(0, 1)));
        Hold((70, 1));
        Assert.Equal(3, Offers.GetGachaListTableByOpening(0, 1).Count);

        Data.GACHA_TABLE_DICT[1] = new() { n_ID = 1, n_GROUP = 5 };
        Data.GACHA_TABLE_DICT[2] = new() { n_ID = 2, n_GROUP = 6, n_TYPE = 3 };
        Assert.False(Offers.IsCeilingExist(5));
        Assert.True(Offers.IsCeilingExist(6, out List<GACHA_TABLE> choice));
        Assert.Equal(2, Assert.Single(choice).n_ID);
    }

    [Fact]
    public void A_banner_goes_with_what_it_tells_of()
    {
        Good(1);
        BANNER_TABLE banner = Data.BANNER_TABLE_DICT[1] = new() { n_ID = 1, n_DISABLETYPE = 1, n_DISABLETYPE_X = 1 };
        Data.BANNER_TABLE_DICT[2] = new() { n_ID = 2, n_SORT = -1, n_DISABLETYPE = 2, n_DISABLETYPE_X = 99 };
        Assert.Equal([2, 1], Offers.GetBannerListByOpening().Select(b => b.n_ID));
        Net.dicShop[1] = new() { netShopRecord = new() { ShopID = 1, LastShopTime = 5 } };
        Assert.False(Offers.ConfirmBannerVisible(banner));
    }
}
