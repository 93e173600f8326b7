using Varno.Game.Events;
using Varno.LocalServer;

namespace Varno.Game.Tests;

/// <summary>What operators write into their file while the servers run.</summary>
public sealed class OperatorTests : ServedGame
{
    private const int Crystals = 2, Cake = 500001, Offer = 990001;

    private int _written;

    /// <summary>Each writing has a date of its own, however quick they follow each other.</summary>
    private void Write(string words)
    {
        string file = Path.Combine(Folder, "server", Servers.OperatorsFile);
        File.WriteAllText(file, words);
        File.SetLastWriteTimeUtc(file, new DateTime(2026, 1, 1).AddMinutes(++_written));
    }

    private static Dictionary<int, EVENT_TABLE> Events => ExtendDataHelper.Instance.EVENT_TABLE_DICT;
    private static RetrieveServerStatusRes Status() => Ask<RetrieveServerStatusRes>(done => GlobalServerService.Instance.SendRequest(new RetrieveServerStatusReq(), done));

    [Fact]
    public void Letters_codes_and_goods_come_with_the_next_login()
    {
        Start();
        Login();
        int letters = Ask(new RetrieveMailListReq()).MailList.Count;
        Write($$"""
            {
                // To everybody, once
                "letters": [{ "id": 8, "things": [{ "item": {{Crystals}}, "amount": 5 }] }, { "id": 7, "title": { "en": "Snow", "de": "Schnee" }, "text": { "en": "It snows." }, "things": [{ "item": {{Cake}}, "amount": 2 }] }],
                "codes": [{ "code": "First Frost", "crystals": 30 }, { "code": "LASTFROST", "crystals": 30, "until": "2020-01-01 05:00:00", "from": "2019-12-01 05:00:00" }],
                "goods": [{ "n_ID": {{Offer}}, "n_MAIN_TYPE": 1, "n_SUB_TYPE": 1, "n_PRODUCT_TYPE": 1, "n_PRODUCT_ID": {{Cake}}, "n_PRODUCT_MOUNT": 3, "n_COIN_ID": {{Crystals}}, "n_COIN_MOUNT": 1, "n_LIMIT": 1 }],
            }
            """);
        for (int i = 0; i < 2; i++) Login();
        RetrieveMailListRes mail = Ask(new RetrieveMailListReq());
        Assert.Equal(letters + 2, mail.MailList.Count);
        Assert.Contains("servers are mended", VarnoTextDataManager.Instance.MAILTEXT_TABLE_DICT[$"MESSAGE_{mail.MailList[^2].ContextID}"].w_ENG);
        Assert.Equal(("Snow", "It snows."), (VarnoGameUtility.GetOperationText(mail.MailList[^1].TitleID), VarnoGameUtility.GetOperationText(mail.MailList[^1].ContextID)));
        int held = PlayerHelper.Instance.GetItemValue(Cake);
        Ask(new RetrieveMailItemReq { MailIDList = [mail.MailList[^1].MailID] });
        Ask(new PurchaseItemReq { ShopItemID = Offer, Count = 1 });
        Assert.Equal(held + 5, PlayerHelper.Instance.GetItemValue(Cake));
        Assert.Contains(Offer, Data.SHOP_TABLE_DICT.Keys.Concat(Net.dicShopEx.Keys));
        Assert.Equal((0, 2, 3), (Ask(new GiftBagCodeUseReq { CodeKey = "firstfrost" }).ErrorCode, Ask(new GiftBagCodeUseReq { CodeKey = "FIRST FROST" }).ErrorCode, Ask(new GiftBagCodeUseReq { CodeKey = "LASTFROST" }).ErrorCode));

        // Once the file says nothing of them the goods are gone, and the letter stays.
        Write("{}");
        AssertRefused(new PurchaseItemReq { ShopItemID = Offer, Count = 1 });
        Assert.Contains(Ask(new RetrieveMailListReq()).SystemContextList.Concat(Net.dicSystemContext.Values.SelectMany(all => all.Values).Select(one => one.netSystemContext!)), words => words.Context == "Snow");
    }

    [Fact]
    public void An_event_of_theirs_pays_while_the_file_says_so()
    {
        const int Stage = 121, Event = 990001, Weekly = 15301;
        Start();
        Login();
        string weekend = Events[Weekly].s_BEGIN_TIME;
        Write($$"""{ "events": [{ "n_ID": {{Event}}, "n_TYPE": 4, "n_TYPE_X": 1, "n_BONUS_TYPE": 1, "n_BONUS_RATE": 300, "s_BEGIN_TIME": "2020-01-01 05:00:00", "s_END_TIME": "2099-01-01 05:00:00" }] }""");
        Login();
        Assert.Contains(InfoLabel.Of(Stage), label => label.eventTable == Events[Event]);
        Ask<string>(done => Net.StageStartReq(Stage, "", 0, done));
        Assert.Equal(3 * Data.STAGE_TABLE_DICT[Stage].n_FIRST_EXP, Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = Stage, Result = (sbyte)StageResult.Win }, done)).DisplayExp);
        Assert.Equal(weekend, Events[Weekly].s_BEGIN_TIME);

        Write("{}");
        Login();
        Assert.Equal((false, weekend), (Events.ContainsKey(Event), Events[Weekly].s_BEGIN_TIME));
    }

    [Fact]
    public void A_game_that_speaks_otherwise_is_turned_away()
    {
        Start();
        Assert.True(Asks(VarnoGameManager.Spoken));
        Assert.False(Asks("13.1"));
        Until(() => UI.Find(CommonUI.Id) is not null);

        static bool Asks(string version) => Ask<bool>(over => GlobalServerService.Instance.SendRequest<CheckClientVersionRes>(new CheckClientVersionReq { AppVersion = version }, _ => { }, false, over));
    }

    [Fact]
    public void A_town_closes_for_all_but_a_few_and_a_fault_in_the_file_changes_nothing()
    {
        Start();
        Login();
        string me = GameServerService.Instance.PlayerIdentify;
        Write($$"""{ "closed": [{ "town": 1, "admits": ["{{me}}"] }], "recommended": 2, "duelsWait": false }""");
        Ask(new RetrieveMailListReq());
        RetrieveServerStatusRes status = Status();
        Assert.Equal((2, 1, 0), (status.BestServerInfo.ZoneID, Assert.Single(status.MaintenanceInfo.ZoneID), status.ControlInfo.LockStepSync));
        Assert.Contains(me, status.MaintenanceInfo.Whitelist.UID);
        foreach (string fault in new[] { """{ "closed": [{ "town": """, """{ "clozed": [] }""", """{ "closed": [{ "town": 1, "from": "tomorrow", "until": "later" }] }""", """{ "goods": null }""", """{ "codes": [null] }""", """{ "events": [{ "n_ID": 1 }] }""", """{ "letters": [{ "id": 1, "things": [{}, {}, {}, {}] }] }""" })
        {
            Write(fault);
            Assert.Equal(2, Status().BestServerInfo.ZoneID);
        }
        Write("""{ "closed": [{ "town": 1 }] }""");
        AssertRefused(new RetrieveMailListReq());
        Until(() => UI.Find(CommonUI.Urgent) is not null);
    }
}
