/*
 * Exercises the mail box, first through its list logic and then through its screens against a
 * local server. The first test puts mails straight into the shared Net.dicMail and checks which
 * ones MailHelper would collect. The others open UI_MailSelect, click a cell, claim in
 * UI_MailDetail and compare the player's balance, the prepared list or the screens that follow.
 * MailHelper, PlayerHelper and Net are reached statically, so counts and indices refer to the list
 * prepared last. Tests that need extra letters write the operators' file before calling Login.
 */
using Varno.Screens.Mail;
using Varno.Screens.Rewards;

namespace Varno.Screens.Tests;

public class MailTests : ScreenFixture
{
    private const int Crystals = 2;

    /// <summary>
    /// With days at 0 the RecycleTime equals the current server second, which the box already
    /// treats as run out. Without an item the attachment type is 0, making a letter with nothing to
    /// collect.
    /// </summary>
    private static NetMailInfo Mail(int id, int item = 0, int amount = 0, int days = 1) => new()
    {
        MailID = id, RecycleTime = (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC + days * 86400, AttachmentType2 = (sbyte)(item > 0 ? RewardType.Item : 0), AttachmentID2 = item, AttachmentAmount2 = amount,
    };

    /// <summary>Puts mails into the box as the server would list them.</summary>
    private static void Fill(params NetMailInfo[] mails)
    {
        // Mails left from before would distort the counts, and the prepared list has to be rebuilt
        // before it reflects the dictionary.
        Net.dicMail.Clear();
        foreach (NetMailInfo mail in mails) Net.dicMail[mail.MailID] = new() { netMailInfo = mail };
        MailHelper.Instance.PrepareMailList(MailHelper.MailType.NEW);
    }

    [Fact]
    public void The_box_collects_what_fits_newest_first()
    {
        // Room is the stamina still missing to the maximum: mail 2 fills it exactly, while mail 3
        // is one point too big and turns the flag true. Mail 4 has no attachment, so it is listed
        // but not collected. With no room at all, mail 2 drops out too.
        int room = VarnoConst.EP_MAX - PlayerHelper.Instance.GetEventStamina();
        Fill(Mail(1, Crystals, 5), Mail(2, VarnoConst.ITEMID_EVENTAP, room), Mail(3, VarnoConst.ITEMID_EVENTAP, room + 1), Mail(4), Mail(5, Crystals, 5, days: 0));
        // The last one's time has just run out.
        Assert.Equal(4, MailHelper.Instance.PreparedMailCount);
        Assert.Equal(4, MailHelper.Instance.GetMailInfo(0)!.netMailInfo!.MailID);
        Assert.Equal(room > 0 ? [2, 1] : [1], MailHelper.Instance.CollectRetrieveAllMailIDList(out bool left));
        Assert.True(left);

        // The cap cuts the result to the two newest. Mail 1 stays behind, yet the flag is false:
        // it reports mails that don't fit, not those beyond the cap.
        VarnoConst.MAIL_ONECOUNT = 2;
        Fill(Mail(1, Crystals, 5), Mail(2, Crystals, 5), Mail(3, Crystals, 5));
        Assert.Equal([3, 2], MailHelper.Instance.CollectRetrieveAllMailIDList(out left));
        Assert.False(left);
    }

    [Fact]
    public void A_mail_is_opened_and_claimed_once()
    {
        int crystals = PlayerHelper.Instance.GetFreeJewel();
        Assert.True(MailHelper.Instance.DisplayHint);
        MailSelectUI box = Open<MailSelectUI>("UI_MailSelect", ui => ui.Setup());
        Until(() => MailHelper.Instance.PreparedMailCount == 1);

        box.SceneObject.GetAllBelow<MailSelectCell>().Single().OnClickMailOpenBtn();
        MailDetailUI mail = Shown<MailDetailUI>("UI_MailDetail");
        mail.OnClickRetrieveBtn();
        // The second click comes before the rewards are awaited, so a claim sent twice would show
        // up as more than 100 crystals.
        mail.OnClickRetrieveBtn();
        RewardPopupUI rewards = Shown<RewardPopupUI>("UI_RewardPopup");
        Assert.Equal(crystals + 100, PlayerHelper.Instance.GetFreeJewel());
        Assert.Equal(0, MailHelper.Instance.PreparedMailCount);
        Assert.False(MailHelper.Instance.DisplayHint);
        Until(() => { rewards.OnClickScreen(); return rewards.IsLock; });
        Gone(rewards);

        // PreparedMailCount follows the chosen tab: the claimed mail left the new list, which fell
        // to 0, and is counted here instead.
        box.OnClickTab((int)MailHelper.MailType.HISTORY);
        Assert.Equal(1, MailHelper.Instance.PreparedMailCount);

        // The server remembers it too.
        Login();
        Assert.False(MailHelper.Instance.DisplayHint);
        Assert.Equal(crystals + 100, PlayerHelper.Instance.GetFreeJewel());
    }

    [Fact]
    public void A_new_level_out_of_a_letter_is_celebrated()
    {
        File.WriteAllText(Path.Combine(Folder, "server", LocalServer.Servers.OperatorsFile), $$"""{ "letters": [{ "id": 2, "things": [{ "item": {{VarnoConst.ITEMID_PLAYER_EXP}}, "amount": 5000 }] }] }""");
        Login();
        MailSelectUI box = Open<MailSelectUI>("UI_MailSelect", ui => ui.Setup());
        // The letter written above joins the one already in the box, making two. The first cell
        // must be the one with the experience, or no level-up would follow.
        Until(() => MailHelper.Instance.PreparedMailCount == 2);
        box.SceneObject.GetAllBelow<MailSelectCell>().First().OnClickMailOpenBtn();
        Shown<MailDetailUI>("UI_MailDetail").OnClickRetrieveBtn();
        RewardPopupUI rewards = Shown<RewardPopupUI>("UI_RewardPopup");
        Until(() => { rewards.OnClickScreen(); return rewards.IsLock; });
        Until(() => UI.IsOpen(RewardScreens.LevelUp));
    }

    [Fact]
    public void A_server_that_was_away_loses_nothing_and_gives_nothing_twice()
    {
        int crystals = PlayerHelper.Instance.GetFreeJewel();
        Open<MailSelectUI>("UI_MailSelect", ui => ui.Setup()).SceneObject.GetAllBelow<MailSelectCell>().Single().OnClickMailOpenBtn();
        MailDetailUI mail = Shown<MailDetailUI>("UI_MailDetail");
        string there = GameServerService.Instance.ServerUrl;
        // Nothing normally listens on this loopback port, so the claim fails to connect and the
        // question appears.
        GameServerService.Instance.ServerUrl = "http://127.0.0.1:1";
        mail.OnClickRetrieveBtn();
        CommonUI question = Shown<CommonUI>("UI_CommonMsg");
        Assert.Equal(crystals, PlayerHelper.Instance.GetFreeJewel());
        question.OnClickYes();                                       // still away: the player is asked again
        // Both questions use the same screen name; without this wait the next lookup could return
        // the one just answered.
        Gone(question);
        question = Shown<CommonUI>("UI_CommonMsg");
        GameServerService.Instance.ServerUrl = there;
        question.OnClickYes();
        Shown<RewardPopupUI>("UI_RewardPopup");
        Assert.Equal(crystals + 100, PlayerHelper.Instance.GetFreeJewel());

        // Who doesn't want to wait goes back to the title, and from there home again.
        GameServerService.Instance.ServerUrl = "http://127.0.0.1:1";
        Net.Send(new RetrieveMailListReq());
        Shown<CommonUI>("UI_CommonMsg").OnClickCloseBtn();
        // Waiting for the title first proves that home was left; otherwise the next wait could
        // pass on the old home scene.
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_TITLE, IsLoading: false }, 60);
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false }, 60);
        Assert.Equal(crystals + 100, PlayerHelper.Instance.GetFreeJewel());
    }

    [Fact]
    public void Whoever_claims_a_letter_stays_where_it_lay()
    {
        File.WriteAllText(Path.Combine(Folder, "server", LocalServer.Servers.OperatorsFile),
            $$"""{ "letters": [{{string.Join(',', Enumerable.Range(2, 30).Select(id => $$"""{ "id": {{id}}, "things": [{ "item": {{Crystals}}, "amount": 1 }] }"""))}}] }""");
        Login();
        MailSelectUI box = Open<MailSelectUI>("UI_MailSelect", ui => ui.Setup());
        Until(() => MailHelper.Instance.PreparedMailCount == 31);
        LoopScroll letters = Part<LoopScroll>(box, "scrollRect");
        letters.Normalized = Vector2.One;
        int first = letters.ItemStart;
        Assert.True(first > 10);
        box.SceneObject.GetAllBelow<MailSelectCell>().First().OnClickMailOpenBtn();
        Shown<MailDetailUI>("UI_MailDetail").OnClickRetrieveBtn();
        Until(() => MailHelper.Instance.PreparedMailCount == 30);
        // Losing one entry at the end of the list may pull the start back by one, say from 25 to
        // 24. A list rebuilt from the top would give 0 and fail.
        Assert.InRange(letters.ItemStart, first - 1, first);

        // Those that are claimed at once lie there as they did in the box.
        int newest = MailHelper.Instance.GetMailInfo(0)!.netMailInfo!.MailID;
        box.OnClickRetrieveAllBtn();
        // Any drop is enough, because one round may stop at the cap and leave letters behind.
        Until(() => MailHelper.Instance.PreparedMailCount < 30);
        box.OnClickTab((int)MailHelper.MailType.HISTORY);
        Assert.Equal(newest, MailHelper.Instance.GetMailInfo(0)!.netMailInfo!.MailID);
    }
}
