using Varno.Game.Heroes;

namespace Varno.Game.Tests;

/// <summary>The shop, between client and server: nothing is paid without being given, and limits begin anew in their time.</summary>
public sealed class ShopTests : ServedGame
{
    private const int Coppers = 1, Crystals = 2, Broom = 10102, Helper = 40101, Sheaf = 60101, SecondSheaf = 60102;

    private static int Held(int item) => PlayerHelper.Instance.GetItemValue(item);

    [Fact]
    public void Goods_are_sold_up_to_their_limit_of_the_day()
    {
        Start();
        Login();
        SHOP_TABLE row = Data.SHOP_TABLE_DICT[Broom];
        Give(RewardType.Item, Coppers, Math.Max(0, row.n_COIN_MOUNT * 4 - Held(Coppers)));
        int before = Held(Coppers), had = Held(row.n_PRODUCT_ID);

        AssertRefused(new PurchaseItemReq { ShopItemID = Broom, Count = (short)(row.n_LIMIT + 1) });
        AssertRefused(new PurchaseItemReq { ShopItemID = Broom, Count = 0 });
        Ask(new PurchaseItemReq { ShopItemID = Broom, Count = (short)row.n_LIMIT });
        Assert.Equal((before - row.n_COIN_MOUNT * row.n_LIMIT, had + row.n_PRODUCT_MOUNT * row.n_LIMIT), (Held(Coppers), Held(row.n_PRODUCT_ID)));
        Assert.Equal(row.n_LIMIT, Net.dicShop[Broom].netShopRecord!.Count);
        AssertRefused(new PurchaseItemReq { ShopItemID = Broom, Count = 1 });

        WallClock.Set(WallClock.UtcNow.AddDays(1));
        Ask(new PurchaseItemReq { ShopItemID = Broom, Count = 1 });
        Assert.Equal(1, Net.dicShop[Broom].netShopRecord!.Count);
    }

    [Fact]
    public void Some_goods_wait_until_others_are_sold_out()
    {
        Start();
        Login();
        Give(RewardType.Item, Crystals, 5000);
        int before = Held(Crystals);
        AssertRefused(new PurchaseItemReq { ShopItemID = SecondSheaf, Count = 1 });
        Assert.Equal(before, Held(Crystals));
        Ask(new PurchaseItemReq { ShopItemID = Sheaf, Count = 1 });
        Ask(new PurchaseItemReq { ShopItemID = SecondSheaf, Count = 1 });
        // Next month the first one is there again, and has to go first again.
        WallClock.Set(WallClock.UtcNow.AddDays(31));
        AssertRefused(new PurchaseItemReq { ShopItemID = SecondSheaf, Count = 1 });
        Assert.Equal(before - Data.SHOP_TABLE_DICT[Sheaf].n_COIN_MOUNT - Data.SHOP_TABLE_DICT[SecondSheaf].n_COIN_MOUNT, Held(Crystals));
    }

    [Fact]
    public void What_has_a_second_time_is_sold_then_and_only_then()
    {
        WallClock.Set(new(2026, 12, 22, 12, 0, 0));
        Start();
        Login();
        SHOP_TABLE again = Data.SHOP_TABLE_DICT.Values.First(row => row.n_SUB_TIME == 1);
        Give(RewardType.Item, Crystals, 5000);
        Ask(new PurchaseItemReq { ShopItemID = again.n_ID, Count = 1 });
        WallClock.Set(new(2026, 7, 1, 12, 0, 0));
        AssertRefused(new PurchaseItemReq { ShopItemID = again.n_ID, Count = 1 });
    }

    [Fact]
    public void Every_shard_on_sale_tells_what_grows_by_it()
    {
        Start();
        StarHelper stars = StarHelper.Instance;
        ITEM_TABLE[] shards = [.. Data.SHOP_TABLE_DICT.Values.Where(row => row.n_PRODUCT_TYPE == 1).Select(row => Data.ITEM_TABLE_DICT[row.n_PRODUCT_ID]).Where(item => item.n_TYPE == (int)ItemType.Shard)];
        Assert.NotEmpty(shards);
        Assert.All(shards, shard => Assert.True(stars.GetUnlockDataByItem(shard, out StarHelper.UnlockData belongs) && stars.GetCostByStarTable(belongs.StarType, belongs.Id, 0) > 0, $"item {shard.n_ID}"));
    }

    [Fact]
    public void A_service_runs_for_its_days_and_rows_without_a_coin_are_never_sold()
    {
        Start();
        Login();
        Give(RewardType.Item, Crystals, 5000);
        Ask(new PurchaseItemReq { ShopItemID = Helper, Count = 1 });
        SERVICE_TABLE service = Data.SERVICE_TABLE_DICT[Data.SHOP_TABLE_DICT[Helper].n_PRODUCT_ID];
        Assert.InRange(Net.dicService[service.n_ID].netServiceInfo!.ExpireTime - VarnoGameManager.Instance.ServerUnixTimeNowUTC, service.n_DURATION * 86400 - 60, service.n_DURATION * 86400);
        foreach (SHOP_TABLE row in Data.SHOP_TABLE_DICT.Values.Where(row => row.n_COIN_ID == 0)) AssertRefused(new PurchaseItemReq { ShopItemID = row.n_ID, Count = 1 });
    }

    [Fact]
    public void A_parcel_pays_at_once_and_then_by_mail_for_each_of_its_days()
    {
        const int Parcel = 40105, Letter = 9;
        Start();
        Login();
        Give(RewardType.Item, Crystals, 5000);
        SERVICE_TABLE[] parts = [.. VarnoTableHelper.Instance.GetServiceListByGroup(Data.SERVICE_TABLE_DICT[Data.SHOP_TABLE_DICT[Parcel].n_PRODUCT_ID].n_GROUP)];
        SERVICE_TABLE now = Array.Find(parts, s => s.n_TYPE == (int)ServiceType.InstantReward)!, daily = Array.Find(parts, s => s.n_TYPE == (int)ServiceType.DailyReward)!;
        int held = Held(now.n_TYPE_2);
        Ask(new PurchaseItemReq { ShopItemID = Parcel, Count = 1 });
        Assert.Equal((held + now.n_TYPE_3, 0), (Held(now.n_TYPE_2), Dust()));

        // Nobody loses what came while he was away, and nothing comes after the last day.
        After(3);
        Assert.Equal(3 * daily.n_TYPE_3, Dust());
        After(40);
        Assert.Equal((daily.n_DURATION - 3) * daily.n_TYPE_3, Dust());
        After(1);
        Assert.Equal(0, Dust());

        static void After(int days)
        {
            WallClock.Set(WallClock.UtcNow.AddDays(days));
            Login();
        }

        // Claims what has come.
        static int Dust()
        {
            List<NetMailInfo> letters = Ask(new RetrieveMailListReq()).MailList.FindAll(mail => mail.TitleID == Letter);
            if (letters.Count > 0) Ask(new RetrieveMailItemReq { MailIDList = [.. letters.Select(mail => mail.MailID)] });
            return letters.Sum(mail => mail.AttachmentAmount1);
        }
    }
}
