namespace Varno.Content.Tests;

/// <summary>Two real games meet in a guild.</summary>
[Trait("takes", "35 s")]
public sealed class SharedGuildTests : ServedGame
{
    private const int Leader = 0, Friend = 1, Practice = 60_000;
    private const float Patience = 200;
    // In the siege.
    private static readonly string[] Gate = ["click SiegeBtn", "see UI_GuildBossMain", "wait 1"],
        ToFight = ["click FightBtn", "see UI_GoCheck", "wait 1", "click GoBtn", "scene StageTest within 60"], Back = ["wait 12", "click GoOnBtn", "see UI_GuildBossMain within 60", "wait 1"];

    private readonly Guest?[] _games = new Guest?[2];

    private string Profile(int who) => $"{Folder}-{who}";

    /// <summary>Starts a game, or starts it anew.</summary>
    private void Come(int who)
    {
        _games[who]?.Leave();
        _games[who] = new Guest(Servers.Address, Profile(who));
        Do(who, "see PlayerBtn within 200", "wait 2");
    }

    private void Do(int who, params ReadOnlySpan<string> lines)
    {
        foreach (string line in lines)
        {
            _games[who]!.Say(line);
            Wait(who, line);
        }
    }

    private void Wait(int who, string line)
    {
        for (float left = Patience; _games[who]!.Now.Task != "idle"; left -= 1 / 60f)
        {
            Assert.True(left > 0, $"{line}: {_games[who]!.Said}");
            foreach (Guest? game in _games) game?.Frames(1);
            Frames();
        }
    }

    /// <summary>Both stand before the door of a guild.</summary>
    private void MoveIn()
    {
        const int Crystals = 1000;
        StartServers();
        for (int who = 0; who < _games.Length; who++)
        {
            Come(who);
            string token = _games[who]!.Now.State.Split(' ')[2];
            Servers.Give(token, RewardType.Item, 5, Practice);
            Servers.Give(token, RewardType.Item, 2, Crystals);
            for (int hero = 2; hero <= 5; hero++) Servers.Give(token, RewardType.Character, hero, 1);
            Come(who);
            Do(who, "home", "click GuildBtn");
        }
    }

    [Fact]
    public void Whoever_leads_a_guild_takes_friends_in_and_leaves_it_to_them()
    {
        MoveIn();
        Do(Leader, "click FoundBtn", "see UI_GuildCreate", "click _inputGuildName", "type Round Table", "clicktext On request", "click SubmitBtn", "see UI_CommonConsumeMsg", "wait 1", "click YesBtn", "see UI_GuildMain", "wait 3");
        Do(Leader, "click LobbyBtn", "see UI_GuildLobby", "wait 1", "clicktext Invitations", "click _inputSearchId", "type 2", "click SearchBtn", "see UI_GuildInviteConfirm", "wait 1", "clicktext Send", "gone UI_GuildInviteConfirm", "read Take all back");
        // A neighbour's guild has asked before.
        Do(Friend, "click InvitesBtn", "read Round Table", "wait 1", "clicktext Decline", "read 1/20", "clicktext Decline", "read No invitations yet", "click UI_GuildInviteGuildList/CloseBtn");
        Do(Leader, "read No invitation is waiting");
        Do(Friend, "click FindBtn", "see UI_GuildJoin", "click _inputSearch", "type Round", "click _buttonSearch", "wait 2", "read Round Table", "clicktext Apply", "see UI_GuildApplyConfirm", "clicktext Send", "gone UI_GuildApplyConfirm");
        Do(Leader, "clicktext Applications", "wait 1", "clicktext Decline", "read Nobody is at the door");
        Do(Friend, "click ApplyListBtn", "read No application is waiting", "click UI_GuildApplyGuildList/CloseBtn", "clicktext Apply", "see UI_GuildApplyConfirm", "clicktext Send", "gone UI_GuildApplyConfirm");
        Do(Leader, "clicktext Members", "wait 1", "clicktext Applications", "wait 1", "clicktext Take in", "read Nobody is at the door");
        Do(Friend, "see UI_CommonMsg", "wait 1", "click btnYes", "see UI_GuildMain", "wait 3");
        Do(Leader, "click UI_GuildLobby/BackBtn", "gone UI_GuildLobby", "click DonateBtn", "see UI_GuildZuquakDonate", "click MostBtn", "wait .5", "click _btnConfirm", "gone UI_GuildZuquakDonate", "read 50/300");
        Do(Friend, "read In the box today: 5,000", "click ErrandsBtn", "see UI_WantedMain", "wait 1", "click AutoBtn", "wait 1", "click SendBtn", "wait 1", "click NowBtn", "see UI_CommonConsumeMsg", "wait 1", "click YesBtn", "wait 1.5",
            "key Escape", "read Done", "click UI_WantedMain/BackBtn", "gone UI_WantedMain");
        // What a friend's errand is worth to the guild is seen on the square at once.
        Do(Leader, "unread 50/300", "click LobbyBtn", "see UI_GuildLobby", "wait 1");
        Do(Friend, "click LobbyBtn", "see UI_GuildLobby", "read Members: 2/10", "unread Guild rules");
        // So is what the leader writes down for the members.
        Do(Friend, "click UI_GuildLobby/BackBtn", "gone UI_GuildLobby");
        Do(Leader, "clicktext Guild rules", "click _inputAnnouncement", "type Tea at eight", "click BoardBtn", "read Written down");
        Do(Friend, "read Tea at eight", "click LobbyBtn", "see UI_GuildLobby", "wait 1");
        Do(Leader, "click LeaveBtn", "wait 1", "click btnYes", "gone UI_GuildLobby");
        Do(Friend, "read Guild rules", "read Members: 1/10");
    }

    /// <summary>Each fights the giant for the guild, one starts his game anew in a fight with a guard, and a third member drives the giant back in the end.</summary>
    [Fact]
    public void Members_of_a_guild_fight_in_one_siege_and_are_thanked_for_it()
    {
        const int Giant = 157011;
        DateTime saturday = new(2026, 12, 26, 12, 0, 0);
        WallClock.Set(saturday);
        MoveIn();
        Do(Leader, "click FoundBtn", "see UI_GuildCreate", "click _inputGuildName", "type Round Table", "click SubmitBtn", "see UI_CommonConsumeMsg", "wait 1", "click YesBtn", "see UI_GuildMain", "wait 3");
        Do(Friend, "click FindBtn", "see UI_GuildJoin", "click _inputSearch", "type Round", "click _buttonSearch", "wait 2", "read Round Table", "clicktext Join", "see UI_GuildMain", "wait 3");
        foreach (int who in new[] { Leader, Friend }) Do(who, [.. Gate, .. ToFight]);
        // Too short a time to drive the giant back.
        foreach (string line in new[] { "play 20", "time 3" })
        {
            foreach (Guest? game in _games) game!.Say(line);
            for (int who = 0; who < _games.Length; who++) Wait(who, line);
        }
        foreach (int who in new[] { Leader, Friend }) Do(who, Back);
        Do(Friend, ["click Guard1", "wait .5", .. ToFight, "play 5"]);
        _games[Friend]!.Dispose();
        Come(Friend);
        Do(Friend, ["home", "click GuildBtn", "see UI_GuildMain", "wait 3", .. Gate, "click Guard1", "wait .5", .. ToFight, "play within 150", .. Back]);

        Boot();
        UntilTitle();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Practice);
        Ask(new GuildJoinGuildReq { GuildID = Assert.Single(Ask(new GuildSearchGuildReq { SearchName = "Round" }).GuildInfoList).GuildID });
        RetrieveCrusadeInfoRes siege = Ask(new RetrieveCrusadeInfoReq());
        Assert.Equal((2, 1), (siege.CrusadeOnTimeRecordList.Select(fight => fight.PlayerID).Distinct().Count(), siege.CrusadeGuardInfoList[0].Count));
        Ask(new CrusadeStartReq { StageID = Giant });
        Ask(new CrusadeEndReq { StageID = Giant, Score = (int)siege.CrusadeBossInfo!.TotalHP });
        string left = Ask(new RetrieveCrusadeInfoReq()).CrusadeBossInfo!.TotalHP.Grouped();
        foreach (int who in new[] { Leader, Friend })
            Do(who, ["key Escape", "gone UI_GuildBossMain", "wait 2", .. Gate, "see UI_RewardPopup", "wait 1.5", "click TapArea", "gone UI_RewardPopup", $"read {left} / {left}", .. siege.CrusadeOnTimeRecordList.Select(fight => $"read {fight.Score.Grouped()}")]);

        WallClock.Set(saturday.AddDays(2));
        for (int who = 0; who < _games.Length; who++)
        {
            Come(who);
            Do(who, "home", "click MailBtn", "read Guild Siege · Place");
        }
    }

    public override void Dispose()
    {
        foreach (Guest? game in _games) game?.Leave();
        base.Dispose();
        for (int who = 0; who < _games.Length; who++)
            if (Directory.Exists(Profile(who))) Directory.Delete(Profile(who), recursive: true);
    }
}
