using Varno.Game.Rooms;

namespace Varno.Battle.Tests;

/// <summary>When this game has stuttered, a friend's hero is suddenly a long way on. He has walked it all the same.</summary>
public sealed class StutterTests : BattleFixture
{
    private const string Street = """
        ................................
        ................................
        ................................
        ................................
        ................................
        ................................
        ..@.......F.....P.............E.
        ################################
        ################################
        """;
    private const string Friend = "friend";
    private const float From = 5, Pace = 0.3f;

    private int _told;

    /// <summary>His player's word of the next tick.</summary>
    private void Tell(VarnoNetCharacter friend, float x, float y = 2, bool isHeld = false, ButtonId key = ButtonId.NONE, int weapon = 0)
    {
        var record = new InputInfo { nRecordNO = ++_told, UpdatePos = new(x, y, 0), bLockInput = isHeld, tVcSyncData = new() };
        record.tVcSyncData.Numbers[(int)VcSyncData.Number.CurrentWeapon] = weapon;
        record._buttonStatus[(int)key] = key == ButtonId.NONE ? 0 : (int)ButtonStatus.HELD;
        friend.RecvNetworkRuntimeData(record);
    }

    private VarnoNetCharacter BringFriend()
    {
        InputStorage.Instance.AddInputData(Friend);
        var friend = Make<VarnoNetCharacter>(From, 2, hero =>
        {
            (hero.UserID, hero.sPlayerID, hero.sNetSerialID) = (Friend, Friend, Friend);
            (hero.PlayerWeapons, hero.PlayerSkills) = ([new(), new()], [new(), new()]);
        });
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYERBUILD_PLAYER_NETCTRLON, Friend, false);
        // His own player's word is enough: nobody watches him arrive while he fights over there.
        Until(() =>
        {
            Tell(friend, From);
            return !friend.LockInput && friend.CurMainStatus == HeroStatus.MainStatus.IDLE;
        }, within: 1);
        Frames(60);
        return friend;
    }

    /// <summary>A street without foes, and what moves two steps above it.</summary>
    private MapObjEvent PlayLift(string row, string way)
    {
        Play(Street.Replace("................................\n..@.......F.....P..", row + "\n..@................"), $"1 lift {way}\nE end");
        return Fight.Now.Events.OfType<MapObjEvent>().Single(thing => thing.Lists.listMutliMove.Count > 0);
    }

    private static Collider2D Deck(MapObjEvent thing) => thing.SceneObject.GetAllBelow<Collider2D>().First(part => !part.IsTrigger);

    /// <summary>He comes, and then tells of so many steps at once.</summary>
    private void Walk(int steps, float pace)
    {
        VarnoNetCharacter friend = BringFriend();
        for (int i = 1; i <= steps; i++) Tell(friend, From + i * pace);
        Frames(60);
        Assert.InRange(friend.Transform.Position.X, From + steps * pace - 1, From + steps * pace + 1);
    }

    [Theory]
    [InlineData("F fight\n  wave dummy P")]
    [InlineData("F script\n  call P\nP event CALL_EVENT_ID nType=77")]
    [InlineData("F event CALL_EVENT_ID nType=77")]
    [InlineData("F item gift")]
    public void Whatever_waits_for_somebody_notices_him(string line)
    {
        Play(line.Contains('P') ? Street : Street.Replace('P', '.'), line + "\nE end");
        Walk(60, Pace);
        Assert.True(Foes.Any() || Calls.Contains(77) || Struck.Contains(Gift));
    }

    [Fact]
    public void Whoever_was_brought_somewhere_has_passed_nothing()
    {
        Play(Street, "F fight\n  wave dummy P\nE end");
        Walk(1, 60 * Pace);
        Assert.Empty(Foes);
    }

    /// <summary>Over there no time has passed between two words of his.</summary>
    [Fact]
    public void A_key_that_was_a_moment_too_early_waits_until_he_is_heard_again()
    {
        Play(Street.Replace('F', '.').Replace('P', '.'), "E end");
        VarnoNetCharacter friend = BringFriend();
        friend.SetStatus(HeroStatus.MainStatus.HURT, HeroStatus.SubStatus.HURT_BEGIN);
        Tell(friend, From, key: ButtonId.JUMP);
        Frames(30);
        friend.SetStatus(HeroStatus.MainStatus.IDLE, HeroStatus.SubStatus.IDLE);
        Tell(friend, From, key: ButtonId.JUMP);
        Frames(4);
        Assert.Equal(HeroStatus.MainStatus.JUMP, friend.CurMainStatus);
    }

    /// <summary>Over there he still aims at somebody behind him who has fallen here already.</summary>
    [Theory]
    [InlineData("fallen", CharacterDirection.RIGHT)]
    [InlineData("", CharacterDirection.LEFT)]
    public void A_friend_turns_only_where_he_has_turned(string target, CharacterDirection looks)
    {
        Play(Street.Replace('P', '.'), "F item gift\nE end");
        VarnoNetCharacter friend = BringFriend();
        friend.direction = CharacterDirection.RIGHT;
        friend.RecvNetworkRuntimeData(new InputInfo { nRecordNO = ++_told, UpdatePos = new(From, 2, 0), ShootDir = -Vector3.UnitX, tVcSyncData = new() { sTargetID = target } });
        Frames(6);
        Assert.Equal(looks, friend.direction);
    }

    /// <summary>The news that he has done it may come before he can do it here.</summary>
    [Fact]
    public void A_friend_takes_his_other_weapon_once()
    {
        Play(Street.Replace('F', '.').Replace('P', '.'), "E end");
        VarnoNetCharacter friend = BringFriend();
        friend.PlayerWeapons[1].WeaponData = new() { n_ID = 1 };
        friend.CurrentActiveSkill = 0;
        Tell(friend, From, key: ButtonId.SELECT);
        Frames(4);
        friend.CurrentActiveSkill = -1;
        Tell(friend, From, weapon: 1);
        Frames(4);
        Assert.Equal(1, friend.WeaponCurrent);
    }

    /// <summary>It begins here before his last steps are heard. From then on each game leads him by itself.</summary>
    [Fact]
    public void A_friend_whom_a_talk_stops_stands_where_he_has_come_to()
    {
        const int steps = 6;
        Play(Street.Replace('F', '.').Replace('P', '.'), "E end");
        VarnoNetCharacter friend = BringFriend();
        StageSyncManager.Instance.bPauseAllPlayerInput = true;
        for (int i = 1; i <= steps; i++) Tell(friend, From + i * Pace, isHeld: i == steps);
        Tell(friend, From, isHeld: true);
        Frames(60);
        StageSyncManager.Instance.bPauseAllPlayerInput = false;
        Assert.Equal(From + steps * Pace, friend.Transform.Position.X, 0.05f);
    }

    /// <summary>A Warden comes, and whoever was far behind is fetched to him before the fight begins.</summary>
    [Fact]
    public void A_friend_who_is_fetched_while_everybody_waits_stands_there_at_once()
    {
        const float there = 20;
        Play(Street.Replace('F', '.').Replace('P', '.'), "E end");
        VarnoNetCharacter friend = BringFriend();
        StageSyncManager.Instance.bPauseAllPlayerInput = true;
        Tell(friend, From, isHeld: true);
        Frames(10);
        for (int tick = 0; tick < 5; tick++) Tell(friend, there, isHeld: true);
        Frames(10);
        float stands = friend.Transform.Position.X;
        StageSyncManager.Instance.bPauseAllPlayerInput = false;
        Assert.Equal(there, stands, 0.05f);
    }

    /// <summary>His own picture goes down with him, and he is out of it later than out of this one.</summary>
    [Fact]
    public void A_friend_who_has_fallen_into_a_pit_comes_back_when_he_does_so_over_there()
    {
        const int heldThere = 200;
        Play(Street.Replace('F', '.').Replace('P', '.').Replace("############", "######...###", StringComparison.Ordinal), "E end");
        VarnoNetCharacter friend = BringFriend();
        for (int step = 0; !friend.DeadAreaLockInput && step < 60; step++)
        {
            Tell(friend, 7, 2 - step * Pace);
            Frames(1);
        }
        for (int tick = 0; tick < heldThere; tick++)
        {
            Tell(friend, 7, -9, isHeld: true);
            Frames(1);
            Assert.InRange(friend.Transform.Position.Y, -99, 1);
        }
        Tell(friend, From, 3);
        Until(() => !friend.DeadAreaLockInput && friend.Transform.Position.Y > 1.9f, within: 0.5f);
    }

    /// <summary>With him the tower is already farther.</summary>
    [Fact]
    public void A_friend_who_passes_a_tower_that_moves_doesn_t_leap_onto_it()
    {
        Play(Street.Replace("................................\n................................\n..@.......F.....P..", "........11......................\n........11......................\n..@.....11.........", StringComparison.Ordinal), "1 lift right 1 in 90\nE end");
        VarnoNetCharacter friend = BringFriend();
        float highest = 0;
        for (int tick = 0; tick < 10; tick++)
        {
            Tell(friend, 8.1f, 3.7f - 0.02f * tick);
            Frames(3);
            highest = MathF.Max(highest, friend.Transform.Position.Y);
        }
        Assert.InRange(highest, 3.4f, 4);
    }

    /// <summary>His lift is not yet as high as this one, or as low. He rides on this one, also when nothing more is heard of him.</summary>
    [Theory]
    [InlineData("up 3 in 6", 0.5f)]
    [InlineData("down 1 in 3", -0.5f)]
    public void A_friend_stands_on_a_lift_that_is_farther_here(string way, float behind)
    {
        Transform lift = PlayLift("........1111....................", way).Transform;
        VarnoNetCharacter friend = BringFriend();
        Until(() => lift.Position.Y < 3.1f);
        for (int tick = 0; tick < 20; tick++)
        {
            Tell(friend, 10, lift.Position.Y + 1 - behind);
            Frames(3);
            if (tick <= 2) continue;
            Assert.Equal(HeroStatus.MainStatus.IDLE, friend.CurMainStatus);
            // What he lays down goes by that.
            Assert.Equal(behind, friend.Lifted.Y, 0.2f);
        }
        Frames(60);
        Assert.InRange(friend.Transform.Position.Y - lift.Position.Y, 0.9f, 1.2f);
    }

    /// <summary>He stands at its end, and it is already farther here; a fast one by more than two columns, and one that a press has stopped over there by more and more.</summary>
    [Theory]
    [InlineData(0.9f)]
    [InlineData(2.3f)]
    [InlineData(0.9f, 0.3f)]
    public void A_friend_doesn_t_hang_in_the_air_behind_a_cart(float behind, float more = 0)
    {
        Transform cart = PlayLift("........1111....................", "right 16 in 8").Transform;
        VarnoNetCharacter friend = BringFriend();
        for (int tick = 0; tick < 20; tick++)
        {
            Tell(friend, cart.SceneObject.GetAllBelow<Collider2D>().Min(part => part.Bounds.Min.X) - behind, 4);
            behind += more;
            Frames(3);
            if (tick > 8) Assert.Equal(HeroStatus.MainStatus.IDLE, friend.CurMainStatus);
        }
    }

    /// <summary>He stands at an end of one of its trays, and his line is slow: it is aslant above or below that place here.</summary>
    [Theory]
    [InlineData(3, 0.5f)]
    [InlineData(9, 0.5f)]
    [InlineData(9, 2.5f)]
    [InlineData(6, -0.3f)]
    [InlineData(9, 3.3f)]
    public void A_friend_stays_on_a_wheel_that_is_farther_here(int late, float beside)
    {
        Play("""
            ................................
            ................................
            ................................
            ................................
            ..........111...................
            ................................
            ................................
            ................................
            .......111...111................
            ................................
            ................................
            ................................
            ..@.......111.................E.
            ################################
            ################################
            """, "1 wheel 4 in 14\nE end");
        Collider2D tray = Deck(Fight.Now.Events.OfType<MapObjEvent>().Single(thing => thing.Data.mapEvent == (int)MapEventEnum.CIRCLE_OBJ_MOVE));
        VarnoNetCharacter friend = BringFriend();
        List<Vector3> places = [];
        for (int tick = 0; tick < 300; tick++)
        {
            places.Add(new(tray.Bounds.Min.X + beside, tray.Bounds.Max.Y, 0));
            if (tick < late) continue;
            Tell(friend, places[tick - late].X, places[tick - late].Y);
            Frames(3);
            if (tick < late + 10) continue;
            Assert.Equal(HeroStatus.MainStatus.IDLE, friend.CurMainStatus);
            Assert.Equal(tray.Bounds.Max.Y, friend.Legs.LogicPosition.vec3.Y, 0.2f);
        }
    }

    /// <summary>His line is slow, and he only stands there. As soon as he is off it he is where his player has him.</summary>
    [Fact]
    public void A_friend_doesn_t_slide_from_end_to_end_when_a_cart_turns()
    {
        const int late = 9;
        Collider2D cart = Deck(PlayLift("........1111....................", "right 16 in 4"));
        VarnoNetCharacter friend = BringFriend();
        List<float> places = [];
        for (int tick = 0; tick < 200; tick++)
        {
            places.Add(cart.Bounds.Center.X);
            Tell(friend, places[Math.Max(0, tick - late)], cart.Bounds.Max.Y);
            Frames(3);
            if (tick > 5) Assert.Equal(cart.Bounds.Center.X, friend.Legs.LogicPosition.vec3.X, 0.8f);
        }
        for (int tick = 0; tick < 20; tick++)
        {
            Tell(friend, From);
            Frames(3);
        }
        Assert.Equal(From, friend.Legs.LogicPosition.vec3.X, 0.05f);
    }

    [Fact]
    public void A_friend_on_a_cart_is_pushed_aside_by_a_press()
    {
        Play("""
            ................................
            ..........22....................
            ................................
            ................................
            ................................
            ........1111....................
            ..@.......................E.....
            ################################
            ################################
            """, "1 lift right 1 in 60\n2 crusher down wait 3.4\nE end");
        Collider2D press = Fight.Now.Events.OfType<MapCollisionEvent>().Single().SceneObject.GetAllBelow<Collider2D>().First(part => !part.IsTrigger);
        VarnoNetCharacter friend = BringFriend();
        for (int tick = 0; tick < 80; tick++)
        {
            Tell(friend, press.Bounds.Min.Y < 4.5f ? 9.5f : 11, 4);
            Frames(3);
        }
        Assert.InRange(friend.Legs.GetNewNowBounds().Max.X, 9, press.Bounds.Min.X + 0.1f);
    }

    [Fact]
    public void A_friend_who_begins_to_walk_on_a_cart_isn_t_thrown_back()
    {
        const int late = 6;
        Collider2D cart = Deck(PlayLift("......11111111..................", "right 16 in 4"));
        VarnoNetCharacter friend = BringFriend();
        List<float> places = [];
        float before = 0, walked = 0;
        for (int tick = 0; tick < 118; tick++)
        {
            places.Add(cart.Bounds.Center.X);
            bool walks = tick > 110;
            if (walks) walked += 0.2f;
            Tell(friend, places[Math.Max(0, tick - late)] + walked, cart.Bounds.Max.Y, key: walks ? ButtonId.RIGHT : ButtonId.NONE);
            Frames(3);
            float place = friend.Legs.LogicPosition.vec3.X - cart.Bounds.Center.X;
            if (walks) Assert.Equal(before, place, 0.4f);
            before = place;
        }
    }

    private sealed class Visitor : PetControllerBase
    {
        protected override void Act() { }
    }

    /// <summary>At the top of a jump he is as slow as whoever stands on one.</summary>
    [Fact]
    public void A_friend_who_jumps_over_a_lift_isn_t_pulled_down_onto_it()
    {
        const float deck = 4;
        PlayLift("........1111....................", "up 1 in 900");
        VarnoNetCharacter friend = BringFriend();
        int speed = HeroMovement.JumpSpeed;
        for (float y = deck - 1.4f; speed > 0 || y > deck; y += speed / 1000f * HeroMovement.Tick)
        {
            friend.Motion.Velocity = new(0, speed, 0);
            Tell(friend, 10, y);
            Frames(3);
            Assert.InRange(friend.Legs.LogicPosition.vec3.Y, y - 0.3f, y + 0.7f);
            speed += HeroMovement.GravityOfTick;
        }
    }

    /// <summary>With him no time has passed for it: it is still there when he goes on, and leaves a moment later.</summary>
    [Fact]
    public void A_friend_s_companion_waits_while_his_game_stands_still()
    {
        Play(Street.Replace('F', '.').Replace('P', '.'), "E end");
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("visitor").Add<Visitor>(), "visitor", 1);
        VarnoNetCharacter friend = BringFriend();
        Data.SKILL_TABLE_DICT[901] = new() { n_ID = 901 };
        PetControllerBase visitor = PetControllerBase.Call(friend, new() { n_ID = 5, s_MODEL = "visitor", n_SKILL_0 = 901 }, friend.PlayerSkills[0], 2, 1, null)!;
        Frames(5 * 60);
        Assert.True(visitor.SceneObject.IsOn);
        for (int tick = 0; tick < 50; tick++)
        {
            Tell(friend, From);
            Frames(3);
        }
        Assert.False(visitor.SceneObject.IsOn);
    }

    /// <summary>Told from here it would reach him after he has left, and stay on him.</summary>
    [Fact]
    public void A_friend_gets_the_warmth_of_a_bed_from_his_own_game_alone()
    {
        const int warmth = 38;
        Data.CONDITION_TABLE_DICT[warmth] = new() { n_ID = warmth, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.BUFF_ADD_ATK_DMG, n_MAX_STACK = 5, n_DURATION = 20 };
        Hero own = Play(Street.Replace("@..", "@.K", StringComparison.Ordinal).Replace('F', '.').Replace('P', '.'), $"K buff {warmth} every 1 wide 10 here\nE end");
        VarnoNetCharacter friend = BringFriend();
        own.selfBuffManager.ClearBuff();
        friend.selfBuffManager.ClearBuff();
        own.sNetSerialID = own.sPlayerID = GameServerService.Instance.PlayerIdentify;
        StageRun.Current.IsCoop = true;
        VarnoBattleServerManager.Instance.SetHost(Friend);
        Frames(90);
        Assert.Contains(friend, Fight.Now.Players);
        Assert.NotEmpty(own.selfBuffManager.listBuffs);
        Assert.Empty(friend.selfBuffManager.listBuffs);
    }
}
