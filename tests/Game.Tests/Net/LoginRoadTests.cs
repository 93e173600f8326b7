using System.Text;
using Varno.Game.Friends;

namespace Varno.Game.Tests;

/// <summary>The whole road from the start to the first stage, through the client's own classes and over real connections.</summary>
public sealed class LoginRoadTests : ServedGame
{
    [Fact]
    public void A_new_player_gets_a_hero_and_keeps_what_is_done()
    {
        Start();
        Screen.IsFull = Save.Setting.BgmMute = true;   // by somebody else, who has logged out
        Login();
        Assert.True(VarnoGameManager.Instance.IsLogin && Save.Setting is { fullscreen: true, BgmMute: true });
        Assert.True(Net.dicCharacter.ContainsKey(Me.StandbyChara) && Net.dicWeapon.ContainsKey(Me.MainWeaponID));
        Assert.False(VarnoGameManager.Instance.IsPassedResetDate(VarnoGameManager.Instance.ServerUnixTimeNowUTC, ResetRule.DailyReset));

        int energy = Me.ActionPoint;
        STAGE_TABLE next = Data.STAGE_TABLE_DICT.Values.First(s => s.s_PRE == "111");
        string? key = null;
        Net.StageStartReq(next.n_ID, next.s_STAGE, 0, k => key = k);
        Until(() => key is not null);
        Assert.Equal((next.s_STAGE, energy - next.n_AP), (key, Me.ActionPoint));

        StageEndRes? end = null;
        Net.StageEndReq(new StageEndReq { StageID = next.n_ID, Result = (sbyte)StageResult.Win, Star = 3 }, r => end = r);
        Until(() => end is not null);
        int money = Net.dicItem[VarnoConst.ITEMID_MONEY].netItemInfo!.Stack;
        Assert.True(end!.DisplayMoney > 0);

        // Another login finds everything as it was, also what only this device knows.
        Save.Birth = "19990203";
        Login();
        Assert.Equal("19990203", Save.Birth);
        Assert.Equal(1, Net.dicStage[next.n_ID].netStageInfo!.ClearCount);
        Assert.Equal(money, Net.dicItem[VarnoConst.ITEMID_MONEY].netItemInfo!.Stack);
    }

    [Fact]
    public void What_can_not_be_had_is_refused_and_the_caller_is_told()
    {
        Start();
        Login();
        bool? ended = null;
        bool answered = false;
        Net.Send(new CharacterStandbyReq { CharacterId = 987654 }, _ => answered = true, completed: ok => ended = ok);
        Until(() => ended is not null);
        Assert.Equal((false, false), (ended!.Value, answered));
        Until(() => UI.IsOpen(CommonUI.Id));
        Assert.NotEqual(987654, Me.StandbyChara);

        // The next request goes on as if nothing had happened.
        Ask(new RetrieveShopRecordReq());
    }

    [Fact]
    public void A_new_day_logs_the_player_in_again_once()
    {
        Start();
        Login();
        VarnoPlayerLocalData.Instance.SaveData.LastChoseServiceZoneID = 1;       // as the title does
        int logins = 0;
        GenericEventManager.Instance.AttachEvent(EventManager.ID.UPDATE_PLAYER_IDENTIFY, () => logins++);
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        // Answered or refused, both tell the time; what waits behind goes on.
        int ended = 0;
        Net.Send(new RetrieveShopRecordReq(), completed: _ => ended++);
        Net.Send(new CharacterStandbyReq { CharacterId = 987654 }, completed: _ => ended++);
        Net.Send(new RetrieveGachaRecordReq(), completed: _ => ended++);
        Until(() =>
        {
            // Open screens still ask for what the player has.
            Assert.True(Net.dicCharacter.ContainsKey(Me.StandbyChara) && Net.dicWeapon.ContainsKey(Me.MainWeaponID) && PlayerHelper.Instance.GetItemValue(VarnoConst.ITEMID_MONEY) > 0);
            return ended == 3 && GameServerService.Instance.DayChange;
        }, 60);
        Frames(120);
        VarnoGameManager game = VarnoGameManager.Instance;
        Assert.Equal((1, true), (logins, game.IsLogin));
        Assert.False(game.IsPassedResetDate(game.ServerUnixTimeNowUTC, ResetRule.DailyReset));
        Assert.True(Net.dicCharacter.ContainsKey(Me.StandbyChara));
    }

    /// <summary>Some pages ask for more as soon as they have an answer, while the login of the new day is on its way.</summary>
    [Fact]
    public void A_new_day_loses_nothing_that_is_asked_meanwhile()
    {
        Start();
        Login();
        VarnoPlayerLocalData.Instance.SaveData.LastChoseServiceZoneID = 1;
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        var ended = new List<bool>();
        Net.Send(new RetrieveShopRecordReq(), _ =>
        {
            Net.Send(new RetrieveGachaRecordReq(), completed: ended.Add);
            Net.Send(new RetrieveShopRecordReq(), completed: ended.Add);
        }, completed: ended.Add);
        Until(() => ended.Count == 3 && GameServerService.Instance.DayChange, 60);
        Frames(120);
        Assert.Equal([true, true, true], ended);
        Assert.True(VarnoGameManager.Instance.IsLogin);
        Ask(new RetrieveShopRecordReq());
    }

    /// <summary>Servers that have begun anew know nobody. The player comes back while a page still asks for him as before, and his old line to the others is just opened again.</summary>
    [Fact]
    public void A_login_takes_no_harm_from_the_session_before_it()
    {
        Start();
        Login();
        GameServerService.Instance.ServiceToken = "of yesterday";
        VarnoGameManager.Instance.Clean();
        Ask<bool>(over => Net.Send(new RetrieveShopRecordReq(), completed: over));
        // So soon after an answer this one waits for a moment, and the login behind it.
        Net.Send(new RetrieveShopRecordReq());
        VarnoCommunityManager.Instance.CommunityServerLogout();
        VarnoCommunityManager.Instance.CommunityServerLogin();
        Login();
        Frames(60);
        Assert.False(UI.IsOpen(CommonUI.Id));
        Ask(new RetrieveShopRecordReq());
    }

    /// <summary>A login whose answer got lost goes out again; nobody else can use its code.</summary>
    [Fact]
    public async Task A_login_that_is_sent_twice_is_answered_twice()
    {
        Start();
        using BareClient client = await BareClient.LogIn("somebody"), again = await client.LogInAgain("somebody");
        Assert.Equal(client.Token, again.Token);
        Assert.Equal("", (await client.LogInAgain("somebody else")).Token);
        await BareClient.LogIn("somebody");
        Assert.Equal("", (await client.LogInAgain("somebody")).Token);
    }

    [Fact]
    public async Task The_servers_stand_whatever_is_sent_to_them()
    {
        Start();
        string game = ServerConfig.Instance.ServerSetting!.Game[0].Zone[0].Host, patch = ServerConfig.Instance.PatchUrl;
        using var client = new HttpClient();
        var random = new Random(7);
        for (int i = 0; i < 300; i++)
        {
            var junk = new byte[random.Next(0, 400)];
            random.NextBytes(junk);
            string name = i % 3 == 0 ? "LoginToServerReq" : i % 3 == 1 ? "StageEndReq" : "Nothing";
            byte[] body = i % 2 == 0 ? junk : Encoding.ASCII.GetBytes(AesCrypto.Encode(Convert.ToBase64String(junk)));
            using HttpResponseMessage answer = await client.PostAsync($"{game}/{name}", new ByteArrayContent(body), TestContext.Current.CancellationToken);
            Assert.False(answer.IsSuccessStatusCode);
            Assert.Contains("\"_b\"", await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken));
        }
        // Nothing outside the folder of built assets may be read.
        foreach (string way in new[] { "..%2f..%2fbuiltin.bundle", "%2e%2e/%2e%2e/builtin.bundle", "Designs/..%2f..%2f..%2fbuiltin.bundle" })
        {
            using HttpResponseMessage answer = await client.GetAsync(patch + way, TestContext.Current.CancellationToken);
            Assert.False(answer.IsSuccessStatusCode);
        }
    }
}
