using Varno.Game.Rooms;

namespace Varno.Battle.Tests;

/// <summary>Texts that a changed client can send to those who play with it.</summary>
public sealed class ForgedNewsTests : BattleFixture
{
    private const string Street = """
        ........................
        ........................
        ..................111...
        ........................
        ........................
        ........................
        ..@...........h.......E.
        ########################
        ########################
        """;
    private const string Leader = "leader", Guest = "guest", Range = "901", Wave = "902";
    private const int Steps = 0, Events = 3, News = 4, LastChannel = 6;

    private static void Say(string speaker, object about, int news, string text) => Stage.OnNTSyncStageObj($"STSYNC,{about},{news},{text}", speaker);

    /// <summary>About the room itself.</summary>
    private static void SayToRoom(string speaker, string text) =>
        SignalDispatcher.Instance.Dispatch(CB.NTBroadcastToRoom, NTBroadcastToRoom.GetRootAsNTBroadcastToRoom(new(FlatBufferCBHelper.CreateNTBroadcastToRoom(text, speaker).Data)));

    private (Hero Hero, string Lift) PlayWithOthers()
    {
        Hero hero = Play(Street, "1 lift right 2 in 3 rest 1 runs\nh foe 1011\nE end");
        T Named<T>(T thing, string id) where T : EventPointBase
        {
            thing.sSyncID = id;
            Fight.Now.Things[id] = thing;
            return thing;
        }
        Named(Add<LockRangeEvent>("stage_lock", StageText.Save(new LockRangeSL { fMin = 10, fMax = 28, fTop = 9, bLockNet = true, B2DW = 2, B2DH = 4 }), 20, 3), Range);
        Named(Add<EnemyEventPoint>("stage_fight", StageText.Save(new GroupSpawnSL
        {
            nSetID = 300, bUseBoxCollider2D = false, SpawnPoints = [new(16, 2, 0)], SpawnGroups = [new() { nDeadID = -1, mEnemySpawnDatas = [new() { nID = 1011 }] }],
        }), 10, 3), Wave);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = 300 });
        Frames(5);
        (StageRun.Current.IsCoop, StageUpdate.bIsHost, VarnoBattleServerManager.Instance.sHostPlayerID) = (true, false, Leader);
        return (hero, Fight.Now.Things.First(thing => thing.Value is MapObjEvent { Data.mapEvent: (int)MapEventEnum.MOVEREPEATE or (int)MapEventEnum.MOVETO }).Key);
    }

    [Fact]
    public void No_word_stops_a_game_or_throws_anybody_out_of_the_stage()
    {
        (Hero hero, string lift) = PlayWithOthers();
        Vector3 before = hero.Transform.Position;
        // Processor time: other work on the machine doesn't count.
        TimeSpan start = Environment.CpuUsage.TotalTime;
        Say(Leader, lift, Steps, $"{int.MaxValue}");
        SayToRoom(Leader, "QPAX2,1,1e30");
        Say(Leader, lift, Steps, $"{int.MaxValue}");
        Assert.InRange((Environment.CpuUsage.TotalTime - start).TotalSeconds, 0, 5);
        foreach (string text in (string[])[$"{Guest},{int.MaxValue},1", $"{Guest},NaN,1", "me,20,3"]) Say(Guest, Range, 0, text);
        Frames(60);
        Assert.Equal(before, hero.Transform.Position);
        Assert.DoesNotContain(Range, Stage.Locks.Passed);
        Say(Guest, Range, 0, $"{Guest},20,3");
        Assert.Contains(Range, Stage.Locks.Passed);
    }

    [Fact]
    public void Shots_of_others_are_no_more_than_a_game_can_bear()
    {
        (Hero hero, _) = PlayWithOthers();
        SKILL_TABLE known = Data.SKILL_TABLE_DICT[Jet], forged = known.Clone();
        (forged.n_NUM_SHOOT, forged.f_ANGLE) = (int.MaxValue, 90);
        Assert.Equal(known.n_NUM_SHOOT, NetDiffDataPacker.Unpack(NetDiffDataPacker.Pack(forged, known), known).n_NUM_SHOOT);
        (forged = known.Clone()).s_CONTI = "0.01,1000000";
        Assert.Equal(known.s_CONTI, NetDiffDataPacker.Unpack(NetDiffDataPacker.Pack(forged, known), known).s_CONTI);
        // An effect that nobody has is none.
        Say(Guest, News, 11, $"{hero.sNetSerialID},fxhit_nobody_000");
        Frames(30);
        Assert.Contains(hero, Fight.Now.Players);
    }

    private const int Hit = 0, Condition = 1, Shot = 2, Gauge = 3, Removal = 5;
    private const int Shell = 501, Stun = 502;

    /// <summary>About the hero, from a friend and from who leads: only his own game knows what hurts and holds him. A foe's shell and health are for who leads.</summary>
    [Theory]
    [InlineData(Guest)]
    [InlineData(Leader)]
    public void No_word_of_a_friend_takes_health_freedom_or_items(string speaker)
    {
        (Hero hero, _) = PlayWithOthers();
        VarnoBattleServerManager room = VarnoBattleServerManager.Instance;
        foreach (string player in (string[])[hero.sPlayerID, Leader, Guest]) room.ListMemberInfo.Add(new(player, player, 0, null));
        foreach ((int id, PerBuffManager.BUFF_TYPE kind) in ((int, PerBuffManager.BUFF_TYPE)[])[(Shell, PerBuffManager.BUFF_TYPE.BUFF_ENERGY_SHIELD), (Stun, PerBuffManager.BUFF_TYPE.DEBUFF_STOP_ACT)])
            Data.CONDITION_TABLE_DICT[id] = new() { n_ID = id, n_EFFECT = (int)kind, f_EFFECT_X = 100, n_MAX_STACK = 1, n_DURATION = 20 };
        int health = hero.Hp, foes = Foes.Count();
        hero.selfBuffManager.AddBuff(Shell, 0, 0, 0);
        EnemyControllerBase foe = Foes.First();

        foreach (string shooter in (string[])["nobody", speaker, hero.sNetSerialID, foe.sNetSerialID])
            Say(speaker, News, Shot, JsonHelper.Serialize(new BulletBase.NetBulletData { sNetSerialID = shooter, nSkillID = Jet, nATK = 1_000_000, vPos = hero.AimPosition - Vector3.UnitX, vShotDir = Vector3.UnitX, nRecordNO = 1, nBulletID = 1 }));
        foreach (int damage in (int[])[int.MaxValue, -1])
            Say(speaker, Hit, Hit, JsonHelper.Serialize(new BulletBase.DmgStack { sPlayerID = hero.sNetSerialID, sShotPlayerID = speaker, nDmg = damage, nDmgHP = int.MaxValue, nHealHP = damage < 0 ? int.MaxValue : 0 }));
        var heroes = new StateText();
        heroes.Count(1);
        heroes.Pass(JsonHelper.Serialize(new HeroState { Player = hero.sPlayerID, Hero = hero.CharacterID }));
        var state = new StateText();
        state.Pass("heroes");
        state.Pass(heroes.ToString());
        // How the battle stands he hears when he was away, and nobody sends him away.
        foreach ((int news, string text) in ((int, string)[])[(7, $",0,{state}"), (11, ""), (7, $",1,{state}"), (7, ",0,torn;")]) Say(speaker, Events, news, hero.sPlayerID + text);
        foreach ((int news, string text) in ((int, string)[])[(Condition, $"{Stun},1,0,0,{speaker}"), (Condition, $"{Stun},{int.MaxValue},1,0,{hero.sNetSerialID}"), (Removal, $"0,{Shell}"), (Gauge, "-9")])
            Say(speaker, News, news, $"{hero.sNetSerialID},{text}");
        Frames(60);
        Assert.Equal(Shell, Assert.Single(hero.selfBuffManager.listBuffs).nBuffID);
        Assert.InRange(hero.Hp, health, 2 * hero.MaxHp);

        // He lies there, and hasn't asked for anything.
        hero.PlayerDead(false);
        Frames(5);
        Say(speaker, Events, 3, $"{hero.sPlayerID},1,1");
        Frames(60);
        Assert.True(hero.Hp < 1);

        if (speaker == Leader) return;
        Say(speaker, News, Condition, $"{foe.sNetSerialID},{Shell},{int.MaxValue},0,0,{speaker}");
        Say(speaker, Hit, Hit, JsonHelper.Serialize(new BulletBase.DmgStack { sPlayerID = foe.sNetSerialID, sShotPlayerID = speaker, nDmg = 1, nEndHP = foe.Hp, nHealHP = 1_000_000 }));
        Assert.Equal((0, true), (foe.selfBuffManager.listBuffs.Count, foe.Hp <= foe.MaxHp));
        RideArmorController ride = RideTests.Put<RideArmorController>("ride_bolla", 1, 30);
        Say(speaker, Hit, Hit, JsonHelper.Serialize(new BulletBase.DmgStack { sPlayerID = ride.sNetSerialID, sShotPlayerID = speaker, nDmg = 1_000_000 }));
        Assert.Equal((ride, ride.MaxHp), (StageUpdate.GetSOBByNetSerialID(ride.sNetSerialID), ride.Hp));
        Assert.Equal(foes, Foes.Count());
    }

    /// <summary>Whoever leads speaks for a player who is away.</summary>
    [Fact]
    public void Who_leads_says_what_hurts_a_hero_whose_player_is_away()
    {
        PlayWithOthers();
        VarnoBattleServerManager room = VarnoBattleServerManager.Instance;
        foreach (string player in (string[])["me", Leader, Guest]) room.ListMemberInfo.Add(new(player, player, 0, null));
        var friend = Make<VarnoNetCharacter>(5, 2, hero => (hero.UserID, hero.sPlayerID, hero.sNetSerialID) = (Guest, Guest, Guest));
        Fight.Now.Players.Add(friend);
        Assert.Equal([1000, 900], ((bool[])[true, false]).Select(isThere =>
        {
            room.SetPlayerInGame(Guest, isThere);
            Say(Leader, Hit, Hit, JsonHelper.Serialize(new BulletBase.DmgStack { sPlayerID = Guest, nDmg = 100, nHP = 1000, nEndHP = 900, nDmgHP = 100 }));
            return friend.Hp;
        }));
    }

    /// <summary>Unreadable texts of every kind, as long as the server carries them, in many frames.</summary>
    [Fact]
    public void Nobody_fills_a_friends_log()
    {
        const int Seconds = 3, MostLetters = 5000;
        (Hero hero, _) = PlayWithOthers();
        string noise = new('x', 20_000);
        string[] texts = [noise, $"{noise},{noise}", $"me,{noise}", $"{hero.sNetSerialID},{noise},{noise}", $"1,{noise},1,1", $"{{\"{noise}\":{noise}"];
        string[] things = [.. Fight.Now.Things.Keys, .. Enumerable.Range(0, LastChannel + 1).Select(n => $"{n}")];
        Said.Clear();
        for (int frame = 0; frame < Seconds * 60; frame++)
        {
            foreach (string speaker in (string[])[Leader, Guest])
                foreach (string text in texts) Say(speaker, things[frame % things.Length], frame / things.Length % 23, text);
            Frames(1);
        }
        Assert.InRange(Said.Sum(line => line.Length), 1, (Seconds + 1) * MostLetters);
    }

    /// <summary>It protects him once a game, and only he knows whether it has.</summary>
    [Fact]
    public void Nobody_uses_up_what_a_friend_has_learnt()
    {
        const int Passive = 804, Always = 10_000;
        (Hero hero, _) = PlayWithOthers();
        Data.CONDITION_TABLE_DICT[Shell] = new() { n_ID = Shell, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.BUFF_REDUCE_DMG, n_MAX_STACK = 1, n_DURATION = 20 };
        Row(Passive, r =>
        {
            (r.n_USE_TYPE, r.n_TRIGGER, r.n_TRIGGER_RATE, r.n_RELOAD) = ((int)RefPassiveskill.PS_USE_TYPE.PASSIVE_SKILL, (int)Trigger.TRIGGER_PER_SECOND, Always, 600_000);
            (r.n_TARGET, r.n_EFFECT, r.s_MODEL, r.n_CONDITION_ID, r.n_CONDITION_RATE, r.n_CONDITION_TARGET) = (3, (int)SkillEffect.ADDSTATUS, "null", Shell, Always, 1);
        });
        foreach (string speaker in (string[])[Guest, Leader]) Say(speaker, News, 7, $"{hero.sNetSerialID},{hero.CharacterID},{Passive}");
        hero.PlayerWeapons = [new() { WeaponData = new(), weaponStatus = new() { nWeaponCheck = 4 } }, new()];
        hero.tRefPassiveskill!.AddPassivesSkill(Passive, 0xFFFF, 1, false);
        Frames(30);
        Assert.True(hero.selfBuffManager.CheckHasEffectByCONDITIONID(Shell));
    }

    /// <summary>Counts how often somebody is told of it.</summary>
    private sealed class Called : EnemyControllerBase
    {
        public int Told { get; private set; }
        public override bool IsAlive() => true;
        public override void Pass(StateText state) => Told++;
    }

    /// <summary>To write down how things stand takes a while.</summary>
    [Fact]
    public void Questions_without_end_are_answered_now_and_then()
    {
        const int Seconds = 3, IsBack = 6, AsksCalled = 21;
        PlayWithOthers();
        StageUpdate.bIsHost = true;
        Called foe = new SceneObject("called").Add<Called>();
        foe.sNetSerialID = "foe.1";
        Fight.Now.Foes.Add(new() { mEnemy = foe });
        foreach ((int question, string text) in ((int, string)[])[(IsBack, Guest), (AsksCalled, $"{Guest},foe.1:0")])
        {
            int before = foe.Told;
            for (int frame = 0; frame < Seconds * 60; frame++)
            {
                for (int i = 0; i < 5; i++) Say(Guest, Events, question, text);
                Frames(1);
            }
            Assert.InRange(foe.Told - before, Seconds, 3 * Seconds);
        }
    }

    /// <summary>Before the stage begins here all that others say waits for it.</summary>
    [Fact]
    public void What_comes_too_early_fills_no_memory()
    {
        const int Texts = 300, Long = 250_000, Most = 50 << 20;
        PlayWithOthers();
        GameLogicUpdateManager.Instance.Stop();
        var late = new StageUpdate();
        long before = GC.GetTotalMemory(forceFullCollection: true);
        for (int i = 0; i < Texts; i++) late.OnNTSyncStageObj("STSYNC,3,6," + new string('x', Long), Guest);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, Most);
        GC.KeepAlive(late);
    }

    /// <summary>Friends may help him up, and that is all.</summary>
    [Fact]
    public void Whoever_has_fallen_rises_where_he_lies_and_keeps_his_keys()
    {
        (Hero hero, _) = PlayWithOthers();
        (Vector3 before, int keys) = (hero.Transform.Position, hero.GetNowRecordNO());
        hero.PlayerDead(false);
        Frames(5);
        Say(Guest, Events, 3, $"{hero.sPlayerID},2,0,1e9,1e9,{int.MaxValue}");
        Frames(60);
        Assert.True(hero.Hp > 0);
        Assert.InRange(hero.Transform.Position.X, before.X - 1, before.X + 1);
        Assert.InRange(hero.GetNowRecordNO(), keys, keys + 1000);
    }

    /// <summary>Whoever fights sees its end himself.</summary>
    [Fact]
    public void Nobody_ends_a_duel_before_it_is_decided()
    {
        PlayWithOthers();
        (StageRun.Current.IsCoop, StageRun.Current.IsPvp) = (false, true);
        const int Yard = 900011;
        Data.STAGE_TABLE_DICT[Yard] = new() { n_ID = Yard, n_TIME = 180 };
        (StageHelper.Instance.nLastStageID, VarnoConst.PVP_1VS1_CONTINUE) = (Yard, 3);
        UI.Open(RoomScreens.DuelBar, bar => bar.Setup());
        for (int how = 0; how <= 2; how++) Say(Leader, Events, 14, $"2,{how},");
        Say(Leader, Events, 4, "0");
        Frames(5);
        Assert.False(Stage.IsEnd);
    }

    [Theory]
    [InlineData("14,1,0,", true)]
    [InlineData("14,1,2,", true)]
    [InlineData("14,2,1,", true)]
    [InlineData("10,0,0", false)]
    public void Nobody_loses_a_stage_while_he_stands(string text, bool endsOnceHeLies)
    {
        (Hero hero, _) = PlayWithOthers();
        Say(Leader, Events, int.Parse(text[..2]), text[3..]);
        Frames(60);
        Assert.False(Stage.IsEnd);
        hero.PlayerDead(false);
        Frames(5);
        Say(Leader, Events, int.Parse(text[..2]), text[3..]);
        Frames(60);
        Assert.Equal(endsOnceHeLies, Stage.IsEnd);
    }

    [Theory]
    [InlineData(0, 1_000_000)]
    [InlineData(1_000_000, 0)]
    [InlineData(-1_000_000, -1_000_000)]
    public void Nobody_throws_a_foe_out_of_the_fight(float x, float y)
    {
        PlayWithOthers();
        EnemyControllerBase foe = Foes.First();
        Vector3 before = foe.Transform.Position;
        Say(Guest, Hit, Hit, JsonHelper.Serialize(new BulletBase.DmgStack { sPlayerID = foe.sNetSerialID, sShotPlayerID = Guest, nDmg = 1, nHP = foe.Hp, nEndHP = foe.Hp - 1, nDmgHP = 1, vHitBack = new(x, y, 0) }));
        Frames(60);
        Assert.InRange(Vector3.Distance(before, foe.Transform.Position), 0, 5);
    }

    [Fact]
    public void Nobody_but_the_host_decides()
    {
        (Hero hero, _) = PlayWithOthers();
        int foes = Foes.Count();
        Say(Guest, Wave, 3, "");
        foreach ((int news, string text) in ((int, string)[])[(14, "1,0,;"), (14, "1,1,;"), (4, "0"), (7, "me,1,stage;0;"), (11, "me")]) Say(Guest, Events, news, text);
        Frames(30);
        Assert.Equal((foes, false, false), (Foes.Count(foe => foe.Hp > 0), Stage.IsEnd, VarnoBattleServerManager.Instance.bIsReConnect));
        // Everybody says for himself that he is away.
        VarnoBattleServerManager room = VarnoBattleServerManager.Instance;
        room.ListMemberInfo.Add(new(Leader, "", 0, null));
        Assert.Equal([false, true], ((string[])[Guest, Leader]).Select(speaker =>
        {
            SayToRoom(speaker, $"QPAX5,{Leader},1");
            return room.CheckPlayerPause(Leader);
        }));
        // Whatever else they make up, the stage goes on.
        foreach (string about in Fight.Now.Things.Keys.Concat(Enumerable.Range(0, LastChannel + 1).Select(n => $"{n}")).ToArray())
            for (int news = -1; news <= 20; news++)
                foreach (string text in (string[])["", "1", "me,1,1", $"{Guest},{int.MinValue},1,1,1,1", "NaN,NaN,NaN", "null", "{}", "[]", "1;2;3;"]) Say(Guest, about, news, text);
        float time = Stage.fStageUseTime;
        Frames(60);
        Assert.Equal((false, true), (Stage.IsEnd, Stage.fStageUseTime > time));
        Assert.Contains(hero, Fight.Now.Players);
    }
}
