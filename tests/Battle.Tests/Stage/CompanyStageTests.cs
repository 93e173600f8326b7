using System.Collections.Concurrent;
using Varno.Game.Rooms;

namespace Varno.Battle.Tests;

/// <summary>What happens to a shared stage while a player is away, lags behind or never comes.</summary>
public sealed class CompanyStageTests : BattleFixture
{
    private const string Street = """
        ................................
        ................................
        ................................
        ...................111..........
        ................................
        ................................
        ..@...........................E.
        ################################
        ################################
        """;
    private const string Things = "1 lift right 2 in 3 rest 1 runs\nE end", Leader = "leader", Friend = "friend";
    private const int Call = 77;

    /// <summary>Somebody else leads.</summary>
    private static void Follow()
    {
        StageRun.Current.IsCoop = true;
        VarnoBattleServerManager.Instance.ListMemberInfo.AddRange([new("me", "me", 0, null), new(Leader, Leader, 0, null), new(Friend, Friend, 0, null)]);
        VarnoBattleServerManager.Instance.SetHost(Leader);
    }

    private static void Say(string speaker, object about, int news, string text) => Stage.OnNTSyncStageObj($"STSYNC,{about},{news},{text}", speaker);

    /// <summary>The leader's line dies while a script calls the Warden, or while somebody passes his gate: whoever leads next brings him.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_fight_that_nobody_has_begun_waits_for_the_next_leader(bool walks)
    {
        Hero hero = Play(Street, Things);
        Follow();
        Add<EnemyEventPoint>("stage_fight", StageText.Save(new GroupSpawnSL
        {
            nSetID = Call, bUseBoxCollider2D = walks, B2DW = 1, B2DH = 8, SpawnPoints = [new(20, 2, 0)], SpawnGroups = [new() { nDeadID = -1, mEnemySpawnDatas = [new() { nID = 1011 }] }],
        }), 10, 3);
        if (!walks) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = Call });
        else
        {
            hero.Down.Add(ButtonId.RIGHT);
            Until(() => hero.Transform.Position.X > 14);
            hero.Down.Clear();
        }
        Frames(30);
        Assert.Empty(Foes);
        VarnoBattleServerManager.Instance.SetHost("me");
        Frames(30);
        Assert.Single(Foes);
    }

    /// <summary>The leader's Warden has called them, and the leader's line dies. Nobody comes any more once that Warden has fallen.</summary>
    [Fact]
    public void The_next_leader_can_stop_those_whom_a_Warden_has_summoned()
    {
        const int stop = 2;
        Play(Street, Things);
        Follow();
        EnemyEventPoint fight = Add<EnemyEventPoint>("stage_fight", StageText.Save(new GroupSpawnSL
        {
            nSetID = Call, SpawnPoints = [new(20, 2, 0)], SpawnGroups = [new() { nDeadID = -1, mEnemySpawnDatas = [new() { nID = 1011 }, new() { nID = 1011, fTime = 1 }] }],
        }), 10, 3);
        Frames(2);
        fight.OnSyncStageObj("", 0, "1,");
        fight.OnSyncStageObj("", 1, "0,0,0");
        VarnoBattleServerManager.Instance.SetHost("me");
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nStageEvent = (StageLib.STAGE_EVENT)stop });
        Frames(90);
        Assert.Single(Foes);
    }

    /// <summary>Nobody comes out of a hero, and each game sees the other one's a moment late.</summary>
    [Theory]
    [InlineData(15.5f, 11)]
    [InlineData(11, 15.5f)]
    public void Foes_come_to_the_same_place_for_everybody_whoever_stands_there(float hostSees, float guestSees)
    {
        ConcurrentQueue<string> told = [];
        using SocketPeer room = SocketPeer.Room(told);
        Hero hero = Begin();
        StageRun.Current.IsCoop = true;
        CBSocketClient.Instance.ConnectToServer("127.0.0.1", room.Port, null, null, null);
        Until(CBSocketClient.Instance.Connected);
        Put(hero, 13.5f, 2);
        Frames(10);
        Put(hero, hostSees, 2);
        Until(() => Foes.Any(), within: 3);
        float place = Foes.Single().Transform.Position.X;
        string fight = $"STSYNC,{Fight.Now.Events.OfType<EnemyEventPoint>().Single().sSyncID},";
        Until(() => told.Count(IsOfFight) > 1, 600);

        Restart();
        Prepare();
        Put(Begin(), guestSees, 2);
        Follow();
        foreach (string news in told.Where(IsOfFight)) Stage.OnNTSyncStageObj(news, Leader);
        Assert.Equal(place, Foes.Single().Transform.Position.X);

        Hero Begin() => Play(Street.Replace("@.............", "@..........F.R", StringComparison.Ordinal), "1 lift right 2 in 3 rest 1\nF fight\n  wave dummy R 1\nE end");
        bool IsOfFight(string news) => news.StartsWith(fight, StringComparison.Ordinal);
    }

    /// <summary>He has beaten the last foe while his line was broken, and it still stands for the one who leads.</summary>
    [Fact]
    public void Whoever_has_won_only_for_himself_fights_on()
    {
        const int endsStage = 17;
        Play(Street, Things);
        EnemyEventPoint fight = Add<EnemyEventPoint>("stage_fight", StageText.Save(new GroupSpawnSL
        {
            bRunAtStart = true, nEndEventID = endsStage, SpawnPoints = [new(20, 2, 0)], SpawnGroups = [new() { nDeadID = -1, mEnemySpawnDatas = [new() { nID = 1011 }] }],
        }), 10, 3);
        Fight.Now.Things[fight.sSyncID] = fight;
        Frames(30);
        string told = new BattleState(Stage).Write(isOver: false);
        Foes.Single().Kill();
        Assert.Equal((true, false), (VarnoBattleUtility.GlobalInvincible, Stage.gbAddStageUseTime));
        new BattleState(Stage).Read(told, isOver: false);
        Frames(30);
        Assert.Contains(Foes, static foe => foe.Hp > 0);
        Assert.Equal((false, true), (VarnoBattleUtility.GlobalInvincible, Stage.gbAddStageUseTime));
    }

    /// <summary>His friends have won it without him, and he still read that there was a fight.</summary>
    [Fact]
    public void Whoever_comes_back_after_a_fight_is_told_to_go_on()
    {
        const int go = 2;
        List<int> signs = [];
        Play(Street, Things);
        EnemyEventPoint fight = Add<EnemyEventPoint>("stage_fight", StageText.Save(new GroupSpawnSL
        {
            bRunAtStart = true, SpawnPoints = [new(20, 2, 0)], SpawnGroups = [new() { nDeadID = -1, mEnemySpawnDatas = [new() { nID = 1011 }] }],
        }), 10, 3);
        Frames(30);
        string begun = How();
        BeatAll();
        Frames(30);
        string won = How();
        fight.Pass(new StateText(begun));
        GenericEventManager.Instance.AttachEvent<EventManager.BattleInfoUpdate>(EventManager.ID.BATTLE_INFO_UPDATE, news => signs.Add(news.nType));
        fight.Pass(new StateText(won));
        Assert.Equal([go], signs);

        string How()
        {
            var state = new StateText();
            fight.Pass(state);
            return state.ToString();
        }
    }

    /// <summary>The host's game has stood still, so lifts are ahead here. They wait for him.</summary>
    [Fact]
    public void Lifts_come_to_where_the_host_has_them()
    {
        Play(Street, Things);
        Follow();
        int before = Steps(Lift);
        for (int ahead = 30; ahead > 0; ahead -= 12)
        {
            Say(Leader, Lift.sSyncID, 0, $"{Steps(Lift) - ahead}");
            Frames(30);
        }
        int alone = (int)(90 / 60f / EventPointBase.Step);
        Assert.InRange(Steps(Lift) - before, alone - 32, alone - 28);
    }

    private static MapObjEvent Lift => Fight.Now.Things.Values.OfType<MapObjEvent>().First(thing => thing.IsRunning);

    private static int Steps(MapObjEvent lift)
    {
        var state = new StateText();
        lift.Pass(state);
        return int.Parse(state.ToString().Split(';')[2], System.Globalization.CultureInfo.InvariantCulture);
    }

    /// <summary>Each game sets them going when somebody comes near, and that is never the same moment.</summary>
    [Fact]
    public void A_press_strikes_with_the_host_s_and_a_cart_is_where_he_has_it()
    {
        const int SetsOut = 2, Goes = 0;
        Play(Street.Replace("..@...........................E.", "..@.....22....................E.", StringComparison.Ordinal), "1 crusher down wait 1\n2 cart 5\nE end");
        Follow();
        MapCollisionEvent press = Fight.Now.Things.Values.OfType<MapCollisionEvent>().Single();
        MapObjEvent cart = Fight.Now.Things.Values.OfType<MapObjEvent>().Single(thing => thing.Data.mapEvent == (int)MapEventEnum.RIDE_OBJ);
        Frames(300);
        float home = press.Transform.Position.Y;
        Frames(120);
        Assert.Equal(home, press.Transform.Position.Y);
        Say(Leader, press.sSyncID, SetsOut, "");
        Frames(30);
        Assert.True(press.Transform.Position.Y < home);

        cart.OnEvent(null);
        Frames(30);
        float here = cart.Transform.Position.X;
        Say(Leader, cart.sSyncID, Goes, FormattableString.Invariant($"{Steps(cart) + 1},{here + 6};{cart.Transform.Position.Y};0;-5;0;"));
        Assert.Equal(here + 6, cart.Transform.Position.X, 0.2f);
        Frames(30);
        Assert.InRange(cart.Transform.Position.X, here + 2, here + 5);
    }

    /// <summary>A friend has stepped on it while he was seen elsewhere. What falls here while the line is broken comes back if it holds for the host.</summary>
    [Fact]
    public void A_floor_falls_for_all_or_for_nobody()
    {
        Play(Street, "1 falls after .5\nE end");
        Follow();
        MapObjEvent floor = Fight.Now.Things.Values.OfType<MapObjEvent>().First(thing => thing.Data.mapEvent == (int)MapEventEnum.START_FALL);
        Transform piece = Scenes.FindAll<FallingFloor>().Single().Transform;
        float before = piece.Position.Y;
        var holds = new StateText();
        floor.Pass(holds);
        for (int time = 0; time < 2; time++)
        {
            Say(Friend, floor.sSyncID, 1, "");
            Frames(90);
            Assert.True(piece.Position.Y < before - 2);
            floor.Pass(new(holds.ToString()));
            Frames(90);
            Assert.Equal(before, piece.Position.Y, 3);
        }
    }

    /// <summary>The leader's stage runs already, and brings the Warden who waits there.</summary>
    [Fact]
    public void Nobody_misses_what_happens_while_his_loading_page_still_fades()
    {
        const int Ahead = 500;
        Play(Street, Things);
        Follow();
        GameLogicUpdateManager.Instance.Stop();
        Say(Leader, Lift.sSyncID, 0, $"{Steps(Lift) + Ahead}");
        Assert.InRange(Steps(Lift), 0, Ahead);
        GameLogicUpdateManager.Instance.Init();
        Frames(2);
        Assert.InRange(Steps(Lift), Ahead, 2 * Ahead);
    }

    /// <summary>News take longer than the leader waits between two looks. Whoever has come since the question wasn't asked for.</summary>
    [Fact]
    public void An_answer_sends_away_only_whom_the_leader_was_asked_for()
    {
        const int Looks = 18, Answers = 7;
        Play(Street.Replace("..@....", "..@.h.h", StringComparison.Ordinal), Things + "\nh foe dummy");
        Follow();
        string nobody = BattleState.WriteCalled("boss.1:1011");
        EnemyControllerBase[] called = [.. Foes];
        for (int i = 0; i < called.Length; i++)
        {
            called[i].sNetSerialID = $"boss.{i + 1}";
            Say(Leader, 3, Looks, "1;0;;");
        }
        Say(Leader, 3, Answers, $"me,0,{nobody}");
        Assert.Equal([false, true], called.Select(foe => foe.IsAlive()));
    }

    /// <summary>His game can't load the stage. The others have built his hero all the same.</summary>
    [Fact]
    public void Nobody_stands_there_who_can_t_come()
    {
        Play(Street, Things);
        Follow();
        Say(Friend, 3, 16, Friend);
        Frames(10);
        var friend = Make<VarnoNetCharacter>(5, 2, hero => (hero.UserID, hero.sPlayerID, hero.sNetSerialID) = (Friend, Friend, Friend));
        Frames(10);
        Assert.DoesNotContain(friend, Fight.Now.Players);
        Assert.False(friend.SceneObject.IsOn);
    }

    /// <summary>His machine stands still, and foes have beaten him here. The fight isn't lost for that.</summary>
    [Fact]
    public void A_friend_is_beaten_only_when_his_own_game_says_so()
    {
        Hero hero = Play(Street, Things);
        Follow();
        var friend = Make<VarnoNetCharacter>(5, 2, one => (one.UserID, one.sPlayerID, one.sNetSerialID) = (Friend, Friend, Friend));
        VarnoBattleServerManager.Instance.ListMemberInfo.ForEach(member => member.bInGame = true);
        Frames(10);
        hero.Hp = 0;
        friend.Hurt(new() { dmg = 100 * friend.MaxHp });
        Frames(90);
        Assert.True(friend.IsDead());
        Assert.False(StageUpdate.IsAllPlayerDead(true));
        Say(Friend, 3, 22, $"{Friend},0,0,0");
        Assert.True(StageUpdate.IsAllPlayerDead(true));
    }

    /// <summary>Whoever ends his game and comes back has no Moonstrike again, and falls back to where he stood.</summary>
    [Fact]
    public void A_hero_comes_back_as_he_was()
    {
        Hero hero = Play(Street, Things);
        hero.PlayerFSkills = [new() { MagazineRemain = 0 }, new() { MagazineRemain = 1 }];
        hero.vLastStandPt = new(7, 2, 0);
        string told = new BattleState(Stage).Write(isOver: false);
        (hero.PlayerFSkills[0].MagazineRemain, hero.vLastStandPt) = (1, default);
        new BattleState(Stage).Read(told, isOver: false);
        Assert.Equal((0f, 1f, 7f), (hero.PlayerFSkills[0].MagazineRemain, hero.PlayerFSkills[1].MagazineRemain, hero.vLastStandPt.X));
    }

    /// <summary>The leader has shot at most foes, too, and has counted them for himself.</summary>
    [Fact]
    public void The_end_takes_no_beaten_foe_from_whoever_has_beaten_it()
    {
        Play(Street, Things);
        Follow();
        string told = new BattleState(Stage).Write(isOver: true);
        for (int i = 0; i < 3; i++) VarnoBattleServerManager.Instance.AddPlayerKillEnemyNum("me");
        new BattleState(Stage).Read(told, isOver: true);
        Assert.Equal(3, VarnoBattleServerManager.Instance.GetMainPlayerKillEnemyNum());
    }

    /// <summary>Both results show the same shares, also when a shot lands after the leader has told how everybody has fought.</summary>
    [Fact]
    public void Shots_that_land_after_the_end_change_no_shares()
    {
        Play(Street, Things);
        Follow();
        Make<VarnoNetCharacter>(5, 2, one => (one.UserID, one.sPlayerID, one.sNetSerialID) = (Friend, Friend, Friend));
        string hit = JsonHelper.Serialize(new BulletBase.DmgStack { sShotPlayerID = Friend, sPlayerID = "foe", nDmg = 70 });
        Say(Friend, 0, 0, hit);
        Say(Leader, 3, 14, $"1,1,{new BattleState(Stage).Write(isOver: true)}");
        Say(Friend, 0, 0, hit);
        Assert.Equal(70, VarnoBattleServerManager.Instance.ListMemberInfo.Find(member => member.PlayerId == Friend)!.nALLDMG);
    }

    /// <summary>They come from far below him: the first one, too, though his hand has fired it.</summary>
    [Fact]
    public void Lights_of_a_friend_rise_in_one_row()
    {
        const int Lights = 903, All = 3;
        Play(Street, Things);
        Follow();
        var friend = Make<VarnoNetCharacter>(5, 2, one => (one.UserID, one.sPlayerID, one.sNetSerialID) = (Friend, Friend, Friend));
        Row(Lights, row => (row.s_MODEL, row.n_NUM_SHOOT, row.f_ANGLE, row.n_FLAG) = ("lights", All, 4, (int)BulletBase.BulletFlag.ThroughWall));
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("lights") { Layer = Layers.Number("Bullet"), IsOn = false }.Add<RisingRow>(), "lights", All);
        Say(Friend, 4, 2, JsonHelper.Serialize(new BulletBase.NetBulletData { sNetSerialID = Friend, nSkillID = Lights, sShotTransPath = "root", vPos = friend.Transform.Position, vShotDir = Vector3.UnitX }));
        float[] heights = [.. Scenes.FindAll<RisingRow>().Select(light => light.Transform.Position.Y - friend.Transform.Position.Y)];
        Assert.Equal(All, heights.Length);
        Assert.All(heights, height => Assert.InRange(height, -11, -9));
    }

    /// <summary>His line has broken while shots flew at him, and where it hadn't he has fallen and got up meanwhile.</summary>
    [Fact]
    public void Whoever_takes_over_another_life_has_no_wounds_of_the_old_one()
    {
        Hero hero = Play(Street, Things);
        Follow();
        string told = new BattleState(Stage).Write(isOver: false);
        hero.listDmgStack.Add(new() { sPlayerID = hero.sNetSerialID, nDmg = 1, nDmgHP = 1, nHP = hero.MaxHp, nEndHP = hero.MaxHp - 1 });
        new BattleState(Stage).Read(told, isOver: false);
        Assert.Empty(hero.listDmgStack);
    }

    /// <summary>In his rival's game it has met him, and here he has ducked.</summary>
    [Fact]
    public void A_shot_hurts_nobody_long_after_it_has_flown_past_him()
    {
        Hero hero = Play(Street, Things);
        Follow();
        BasicBullet shot = new SceneObject("shot").Add<BasicBullet>();
        (shot.nRecordID, shot.nNetID) = (hero.GetNowRecordNO() - 1, 1);
        Fight.Now.Bullets.Add(shot);
        hero.listDmgStack.Add(new() { sPlayerID = hero.sPlayerID, nRecordID = shot.nRecordID, nNetID = 1, nDmg = 1, nDmgHP = 1, nHP = hero.MaxHp, nEndHP = hero.MaxHp - 1 });
        foreach ((float ahead, int waiting) in new[] { (-1f, 1), (1, 0) })
        {
            shot.Transform.Position = hero.AimPosition + new Vector3(ahead, 1, 0);
            hero.CheckDmgStackByRecordNO();
            Assert.Equal(waiting, hero.listDmgStack.Count);
        }
    }

    /// <summary>Two friends have struck the last blow, each in his own game, and the first one's shot still flies here.</summary>
    [Fact]
    public void Nobody_is_beaten_twice()
    {
        Play(Street.Replace("..@....", "..@...h", StringComparison.Ordinal), Things + "\nh foe dummy");
        Follow();
        Make<VarnoNetCharacter>(5, 2, one => (one.UserID, one.sPlayerID, one.sNetSerialID) = (Friend, Friend, Friend));
        EnemyControllerBase foe = Foes.Single();
        Raw_MemberInfo friend = VarnoBattleServerManager.Instance.ListMemberInfo.Find(member => member.PlayerId == Friend)!;
        var blow = new BulletBase.DmgStack { sShotPlayerID = Leader, sPlayerID = foe.sNetSerialID, nDmg = 1, nNetID = 1, nRecordID = 1 };
        foe.listDmgStack.Add(blow);
        blow.sShotPlayerID = Friend;
        Say(Friend, 0, 0, JsonHelper.Serialize(blow));
        Assert.Equal((1, 0), (friend.nALLDMG, friend.nKillEnemyNum));
    }

    /// <summary>The foe who has left it was a step farther in one of the games: it lay above a ledge in one, below it in the other, and only the host's could be taken.</summary>
    [Fact]
    public void What_foes_leave_falls_where_the_host_has_seen_them()
    {
        Play(Street, Things);
        Follow();
        StageItems.Drop([Gift, 1], new(10, 3, 0));
        Say(Leader, 3, 23, $"{Gift},25,3");
        Frames(60);
        Assert.InRange(Assert.Single(Scenes.FindAll<DroppedItem>()).Transform.Position.X, 20, 25);
        VarnoBattleServerManager.Instance.SetHost("me");
        StageItems.Drop([Gift, 1], new(10, 3, 0));
        Assert.Equal(2, Scenes.FindAll<DroppedItem>().Length);
    }
}
