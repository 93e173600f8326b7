/*
 * Plays bare clients against the account server and checks who may open, move, name and delete an
 * account. Most tests take the same path: Player logs in and picks a nickname, Secure sets a
 * password and brings an inherit code, Take trades that code or a bound name for a key, and
 * LogInWith plays with the key. A login that is turned down shows as an empty Token, a request
 * with a dead token as a Refusal. Tests move Clock.Ahead by hand so that limits on tries run out,
 * which makes the order of tries and jumps part of what they check.
 */
using Google.FlatBuffers;

namespace Varno.Game.Tests;

/// <summary>Accounts that move from one game to another, and what somebody else may try with them.</summary>
public sealed class AccountTests : Street
{
    private const string Password = "a good long one";

    /// <summary>
    /// The name serves twice, for the login and as nickname, so a later LogIn with the same name
    /// means the same account.
    /// </summary>
    private static async Task<BareClient> Player(string name)
    {
        BareClient player = await BareClient.LogIn(name);
        await player.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = name });
        return player;
    }

    /// <summary>
    /// The first password goes with an empty old one; a change has to name the one before. Only the
    /// Answer comes back, so a test that expects a Refusal must ask by itself.
    /// </summary>
    private static async Task<AuthorizeInheritCodeRes> Secure(BareClient player, string password = Password, string old = "") =>
        (await player.AskGlobal<AuthorizeInheritCodeRes>(new AuthorizeInheritCodeReq { OldPassword = old, NewPassword = password, BirthTime = "19990203" })).Answer!;

    /// <summary>
    /// The one who asks needs no tie to the account. The UniqueIdentifier in the answer is a key
    /// for LogInWith, and until it is used there the account stays where it is.
    /// </summary>
    private static async Task<RetrieveSNSLinkUIDRes> Take(BareClient by, string way, string password = Password) =>
        (await by.AskGlobal<RetrieveSNSLinkUIDRes>(new RetrieveSNSLinkUIDReq { Account = way, Password = password })).Answer!;

    /// <summary>
    /// Gives null when the request is refused, where the helpers above would hand on an Answer that
    /// is missing.
    /// </summary>
    private static async Task<string?> NameOf(BareClient player) => (await player.Ask<RetrievePlayerInfoRes>(50, new RetrievePlayerInfoReq())).Answer?.PlayerInfo?.Nickname;

    [Fact]
    public async Task An_account_that_is_taken_along_is_played_in_one_place()
    {
        using BareClient old = await Player("Umi"), guest = await Player("Tiko");
        string code = (await Secure(old)).InheritCode;
        // Opened with the old token before the move, so that the test can show further down that
        // this connection ends too, not only the requests.
        using var line = new Neighbour(old.PlayerId, old.Token, CommunityServer.Port);
        // The second take writes the same code with a blank in front, a dash after four characters
        // and the rest in lower case, and must still be understood. Both keys are made before
        // either is used; the later one wins.
        RetrieveSNSLinkUIDRes first = await Take(guest, code), second = await Take(guest, $" {code[..4]}-{code[4..].ToLowerInvariant()}");
        // Until somebody uses it nothing has happened. Of two who take it at the same moment one gets it.
        Assert.Equal("Umi", await NameOf(old));
        Assert.Equal("", (await BareClient.LogInWith(first.UniqueIdentifier)).Token);
        // Changed after the second key was handed out. The new place must see 19990204 and not the
        // 19990203 that Secure sent, so a key leads to the living account and not to a copy from
        // the moment of the take.
        await old.AskGlobal<ChangeBirthTimeRes>(new ChangeBirthTimeReq { BirthTime = "19990204" });
        using BareClient now = await BareClient.LogInWith(second.UniqueIdentifier);
        Assert.Equal((old.PlayerId, "Umi", "19990204"), (now.PlayerId, await NameOf(now), now.Birth));

        Assert.Equal(Code.SYSTEM_INVALID_TOKEN, (await old.Ask<RetrievePlayerInfoRes>(51, new RetrievePlayerInfoReq())).Refusal);
        Assert.ThrowsAny<Exception>(() => line.Say(FlatBufferCCHelper.CreateRQFriendGetList()));
        // The old key begins no new player either.
        Assert.Equal(("", ""), ((await BareClient.LogIn("Umi")).PlayerId, (await BareClient.LogInWith(first.UniqueIdentifier)).PlayerId));
        Assert.Equal("Umi", await NameOf(now));
        // The code is still good, until there is a new password.
        Assert.Equal((int)Code.ACCOUNT_SNSLINK_SUCCESS, (await Take(guest, code)).Code);
        // This key is left unused on purpose. The new password has to end both it and the old
        // code, or somebody who took the account along earlier could still come in later.
        string offered = (await Take(guest, code)).UniqueIdentifier;
        Assert.NotEqual(code, (await Secure(now, "another good one", Password)).InheritCode);
        Assert.Equal("", (await BareClient.LogInWith(offered)).Token);
        Assert.Equal((int)Code.ACCOUNT_SNSLINK_WRONG_PASSWORD, (await Take(guest, code)).Code);
    }

    [Fact]
    public async Task Only_its_key_opens_an_account()
    {
        using BareClient umi = await Player("Umi"), thief = await Player("Tiko");
        string code = (await Secure(umi)).InheritCode;
        Assert.Equal((int)Code.ACCOUNT_SNSLINK_SUCCESS, (await umi.Ask<VisitorBindRes>(2, new VisitorBindReq { VesaproUid = "Umi of Chimney Row" })).Answer!.Code);
        // These are things that others may see or guess, and a part of a longer UID. None of them
        // may do as a key, and neither may an empty one.
        foreach (string known in new[] { code, "Umi of Chimney Row", umi.PlayerId, "Umi", VarnoPlayerLocalData.Instance.SaveData.UID[..20], "" }) Assert.Equal("", (await BareClient.LogInWith(known)).Token);

        // Whoever names somebody else speaks for himself, or for nobody.
        Assert.Empty((await thief.AskGlobal<RetrieveSNSLinkInfoRes>(new RetrieveSNSLinkInfoReq { UniqueIdentifier = BareClient.Key("Umi") })).Answer!.SNSLinkInfoList);
        // The request names Umi's player, but the session decides whose password is set. The next
        // line shows that her code doesn't open with the thief's password.
        await thief.AskGlobal<AuthorizeInheritCodeRes>(new AuthorizeInheritCodeReq { UniqueIdentifier = umi.PlayerId, NewPassword = "my own password" });
        Assert.Equal((int)Code.ACCOUNT_SNSLINK_WRONG_PASSWORD, (await Take(thief, code, "my own password")).Code);
        // The same rule for deleting: the thief names Umi's key and loses his own account. Umi can
        // still be asked for her name, while a login as Tiko gets no token.
        await thief.Ask<DeleteAccountRes>(3, new DeleteAccountReq { Account = BareClient.Key("Umi") });
        Assert.Equal(("Umi", ""), (await NameOf(umi), (await BareClient.LogIn("Tiko")).Token));
        Assert.Equal(Code.SYSTEM_INVALID_TOKEN, (await thief.AskGlobal<AuthorizeInheritCodeRes>(new AuthorizeInheritCodeReq { NewPassword = Password })).Refusal);

        // A password is changed by whoever knows it. The same question twice has the same answer: the first one may have got lost.
        Assert.Equal((int)Code.ACCOUNT_INHERIT_AUTHORIZE_ALREADY_DID, (await Secure(umi, "another good one", "not this one")).Code);
        string changed = (await Secure(umi, "another good one", Password)).InheritCode;
        // The old password named here is no longer the current one. The repeat is accepted because
        // the new password is already in place, and it brings the same code instead of making
        // another.
        Assert.Equal(changed, (await Secure(umi, "another good one", Password)).InheritCode);
        // Nobody else can be called so.
        using BareClient third = await Player("Ash");
        Clock.Ahead += TimeSpan.FromMinutes(1);
        await Secure(third);
        // Only the case differs from Umi's name, so names are compared without it, both when one
        // is claimed here and when one is looked up in the next line.
        Assert.Equal((int)Code.ACCOUNT_SNSLINK_SNS_ALREADY_BE_LINKED, (await third.Ask<VisitorBindRes>(2, new VisitorBindReq { VesaproUid = "umi of chimney ROW" })).Answer!.Code);
        Assert.Equal((int)Code.ACCOUNT_SNSLINK_SUCCESS, (await Take(third, "UMI of Chimney row", "another good one")).Code);
    }

    [Fact]
    public async Task A_name_that_is_given_up_leads_nowhere_and_somebody_else_may_take_it()
    {
        const string Name = "Umi of Chimney Row";
        using BareClient umi = await Player("Umi"), tiko = await Player("Tiko");
        string code = (await Secure(umi)).InheritCode;
        await Secure(tiko);
        // The request names Umi's player whoever sends it, so the different answers for Umi and
        // Tiko can only come from the session.
        async Task<int> GiveUp(BareClient who) => (await who.AskGlobal<CancelSNSLinkRes>(new CancelSNSLinkReq { UniqueIdentifier = umi.PlayerId })).Answer!.Code;
        Assert.Equal((int)Code.ACCOUNT_CANCELLINK_NO_VALID_LINK, await GiveUp(umi));
        await umi.Ask<VisitorBindRes>(2, new VisitorBindReq { VesaproUid = Name });
        // Nobody else can do it.
        Assert.Equal((int)Code.ACCOUNT_CANCELLINK_NO_VALID_LINK, await GiveUp(tiko));
        Assert.Equal((int)Code.ACCOUNT_CANCELLINK_SUCCESS, await GiveUp(umi));
        // Giving up the name leaves the inherit code as it was. The dead name is answered like a
        // wrong password, so the answer doesn't tell whether anybody has it.
        Assert.Equal(((int)Code.ACCOUNT_SNSLINK_WRONG_PASSWORD, (int)Code.ACCOUNT_SNSLINK_SUCCESS), ((await Take(tiko, Name)).Code, (await Take(tiko, code)).Code));
        Assert.Equal((int)Code.ACCOUNT_SNSLINK_SUCCESS, (await tiko.Ask<VisitorBindRes>(3, new VisitorBindReq { VesaproUid = Name })).Answer!.Code);
    }

    [Fact]
    public async Task Whoever_guesses_has_few_tries_and_the_owner_plays_on()
    {
        const string Name = "Umi of Chimney Row";
        using BareClient umi = await Player("Umi"), thief = await Player("Tiko");
        string code = (await Secure(umi)).InheritCode, own = (await Secure(thief)).InheritCode;
        await umi.Ask<VisitorBindRes>(2, new VisitorBindReq { VesaproUid = Name });
        int wrong = (int)Code.ACCOUNT_SNSLINK_WRONG_PASSWORD;
        for (int i = 0; i < 5; i++) Assert.Equal(wrong, (await Take(thief, Name, $"password{i}")).Code);
        // The password is right this time, but five wrong ones have used up the tries for this
        // name. The answer is the same as before, so whoever guesses can't learn that he has hit
        // it.
        Assert.Equal(wrong, (await Take(thief, Name)).Code);
        // Others may know the name, but not the code. It leads there also while somebody asks without end for names that nobody has, and for his own account.
        foreach (string way in (string[])["Nobody", own]) await Task.WhenAll(Enumerable.Range(0, 30).Select(_ => Take(thief, way)));
        // To reckon so many passwords takes real servers longer.
        Clock.Ahead += TimeSpan.FromSeconds(2);
        // The tries on the name and the sixty questions about other ways must not have used up
        // those of the code.
        Assert.Equal((int)Code.ACCOUNT_SNSLINK_SUCCESS, (await Take(umi, code)).Code);
        // Four are enough here: with the take by Umi just above they make five tries on the code,
        // and the right password after them is refused.
        for (int i = 0; i < 4; i++) Assert.Equal(wrong, (await Take(thief, code, $"password{i}")).Code);
        Assert.Equal(wrong, (await Take(thief, code)).Code);
        // The used-up tries bar the way by code and password only. The owner's own key still logs
        // in.
        Assert.NotEqual("", (await BareClient.LogIn("Umi")).Token);
        Clock.Ahead += TimeSpan.FromMinutes(16);
        Assert.Equal((int)Code.ACCOUNT_SNSLINK_SUCCESS, (await Take(thief, code)).Code);
        // All together have a few tries at once, whatever they try, and then one a second.
        RetrieveSNSLinkUIDRes[] all = await Task.WhenAll(Enumerable.Range(0, 40).Select(_ => Take(thief, code)));
        // The password is right in all forty, so only the limit can turn one down. The range is
        // wide because the limit goes on refilling while the requests run.
        Assert.InRange(all.Count(one => one.Code != wrong), 1, 20);
    }

    /// <summary>Somebody with many accounts tries them without end. Three are enough for a moment, and 180 for ever.</summary>
    [Fact]
    public async Task Nobody_uses_up_the_tries_of_those_who_seldom_need_them()
    {
        using BareClient umi = await Player("Umi"), thief = await Player("Tiko"), second = await Player("Ash"), third = await Player("Nori");
        string code = (await Secure(umi)).InheritCode;
        List<string> own = [];
        foreach (BareClient one in (BareClient[])[thief, second, third]) own.Add((await Secure(one)).InheritCode);
        List<Task> tries = [];
        for (int i = 0; i < 2; i++)
        {
            // The first round must be over before the clock jumps, or some of its tries would
            // count after the jump. In the first pass the list is empty.
            await Task.WhenAll(tries);
            Clock.Ahead += TimeSpan.FromMinutes(16);
            // Three codes with five tries each make fifteen a round. The spread starts them at
            // once and nothing waits for them, so Umi's take below has to get through while the
            // second round is still under way.
            tries = [.. own.SelectMany(way => Enumerable.Range(0, 5).Select(_ => Take(thief, way)))];
        }
        Assert.Equal((int)Code.ACCOUNT_SNSLINK_SUCCESS, (await Take(thief, code)).Code);
        await Task.WhenAll(tries);

        // And whoever knows his password can always change it, while others make up new ones.
        Clock.Ahead += TimeSpan.FromMinutes(1);
        BareClient[] guests = await Task.WhenAll(Enumerable.Range(0, 15).Select(i => BareClient.LogIn($"Guest {i}")));
        // Fifteen first passwords are being set while Umi changes hers. They are awaited only
        // after her answer, so that she really competes with them.
        tries = [.. guests.Select(one => Secure(one))];
        Assert.Equal((int)Code.ACCOUNT_INHERIT_AUTHORIZE_SUCCESS, (await Secure(umi, "another good one", Password)).Code);
        await Task.WhenAll(tries);
        Array.ForEach(guests, one => one.Dispose());
    }

    [Fact]
    public async Task Each_town_has_a_player_of_the_account_and_all_of_them_go_together()
    {
        using BareClient umi = await Player("Umi"), there = await BareClient.LogIn("Umi", town: 1);
        Assert.NotEqual(umi.PlayerId, there.PlayerId);
        await there.Ask<CreatePlayerRes>(1, new CreatePlayerReq { Nickname = "Umi at the gate" });
        // One town at a time. A code that was made in one leads to both.
        Assert.Equal(Code.SYSTEM_INVALID_TOKEN, (await umi.Ask<RetrievePlayerInfoRes>(2, new RetrievePlayerInfoReq())).Refusal);
        // Ten logins for either town race for one account, and exactly one token may outlive them.
        // A race can come out right by luck, so it is run ten times.
        for (int i = 0; i < 10; i++)
        {
            BareClient[] both = await Task.WhenAll(Enumerable.Range(0, 20).Select(one => BareClient.LogIn("Umi", town: one % 2)));
            Assert.Single(await Task.WhenAll(both.Select(one => one.Ask<RetrievePlayerInfoRes>(1, new RetrievePlayerInfoReq()))), answer => answer.Refusal != Code.SYSTEM_INVALID_TOKEN);
            Array.ForEach(both, one => one.Dispose());
        }
        using BareClient again = await BareClient.LogIn("Umi", town: 1);
        // Nobody knows who won the last race, so a fresh login comes first. The code is made in
        // town 1, and its key must open the players of both towns.
        string key = (await Take(again, (await Secure(again)).InheritCode)).UniqueIdentifier;
        using BareClient home = await BareClient.LogInWith(key), gate = await BareClient.LogInWith(key, town: 1);
        Assert.Equal((umi.PlayerId, there.PlayerId, "Umi at the gate"), (home.PlayerId, gate.PlayerId, await NameOf(gate)));
        Assert.Equal("", (await BareClient.LogIn("Umi", town: 1)).Token);

        // Deleted from the gate only, yet the key must be dead in both towns afterwards: the
        // account goes, not just one of its players.
        Assert.Equal((int)Code.LOGIN_DELETE_ACCOUNT_SUCCESS, (await gate.Ask<DeleteAccountRes>(60, new DeleteAccountReq())).Answer!.Code);
        Assert.Equal(("", ""), ((await BareClient.LogInWith(key)).Token, (await BareClient.LogInWith(key, town: 1)).Token));
    }

    [Fact]
    public async Task Whoever_is_deleted_is_gone_for_friends_but_not_for_the_hill()
    {
        using BareClient umi = await Player("Umi"), tiko = await Player("Tiko");
        string code = (await Secure(umi)).InheritCode;
        using Neighbour gone = new(umi.PlayerId, umi.Token, CommunityServer.Port), friend = new(tiko.PlayerId, tiko.Token, CommunityServer.Port);
        gone.Say(FlatBufferCCHelper.CreateRQFriendInvite(friend.Id, "Hello"));
        friend.Say(FlatBufferCCHelper.CreateRQFriendInviteAgree(gone.Id));
        // The friendship and this line give the deletion something to remove. Without them the two
        // zeros below would hold from the start.
        gone.Say(FlatBufferCCHelper.CreateRQChatSendMessage((int)ChatChannel.FriendChannel, 1, friend.Id, Line("I'm off"), ""));
        Assert.Equal(1, friend.Hear<RSFriendGetList>(FlatBufferCCHelper.CreateRQFriendGetList()).FriendIDLength);
        int step = await PushTheHill(umi, tiko);

        Assert.Equal((int)Code.LOGIN_DELETE_ACCOUNT_SUCCESS, (await umi.Ask<DeleteAccountRes>(60, new DeleteAccountReq())).Answer!.Code);
        List<IFlatbufferObject> told = friend.Say(FlatBufferCCHelper.CreateRQFriendGetList(), FlatBufferCCHelper.CreateRQChatGetMessage((int)ChatChannel.FriendChannel));
        Assert.Equal((0, 0), (told.OfType<RSFriendGetList>().Single().FriendIDLength, told.OfType<RSChatGetMessage>().Single().ChannelLength));
        // The connection was opened before the deletion, so it has to be cut off as well as the
        // token of the requests.
        Assert.ThrowsAny<Exception>(() => gone.Say(FlatBufferCCHelper.CreateRQSetPlayerHUD(1, "", JsonHelper.Serialize(new SocketPlayerHUD { m_PlayerId = umi.PlayerId, m_Name = "Umi" }))));
        Assert.Equal(Code.SYSTEM_INVALID_TOKEN, (await umi.Ask<RetrievePlayerInfoRes>(61, new RetrievePlayerInfoReq())).Refusal);
        Assert.Equal(("", (int)Code.ACCOUNT_SNSLINK_WRONG_PASSWORD), ((await BareClient.LogIn("Umi")).Token, (await Take(tiko, code)).Code));
        // What a deleted player did for the hill stays done, as it belongs to everybody.
        Assert.Equal(step, await Step(tiko, 90));
    }

    private static async Task<int> Step(BareClient player, int number) => (await player.Ask<RetrieveRaidBossInfoRes>(number, new RetrieveRaidBossInfoReq())).Answer!.RBBossInfo!.BossStep;

    /// <summary>One player fights until the hill is pushed on, and the other sees where it stands.</summary>
    private async Task<int> PushTheHill(BareClient player, BareClient other)
    {
        const int Stairs = 130011, Level = 19;
        // The other player looks before and after, which shows that the step is shared and not
        // kept for the one who fights.
        int before = await Step(other, 88);
        // Experience for level 19 and the way to the stairs come before the start, so that a new
        // player can be let into this stage.
        Servers.Give(player.Token, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Level].n_TOTAL_RANKEXP);
        Servers.LeadTo(player.Token, Stairs);
        Assert.NotNull((await player.Ask<RaidBossStartRes>(10, new RaidBossStartReq { StageID = Stairs })).Answer);
        await player.Ask<RaidBossEndRes>(11, new RaidBossEndReq { StageID = Stairs, Score = 1_000_000_000 });
        int after = await Step(other, 89);
        // If the hill had not moved, the comparison after the deletion would hold without proving
        // anything.
        Assert.True(after > before, $"the hill stands at {after}");
        return after;
    }
}
