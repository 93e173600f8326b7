using static Varno.Game.Controls.ButtonId;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Battle.Tests;

/// <summary>Rides: an oven on legs with weapons of its own, and a deck that only carries.</summary>
public class RideTests : HeroFixture
{
    private const int Oven = 1, Deck = 4, Roll = 59001;

    internal static T Put<T>(string template, int id, float x, float y = 0) where T : RideBaseObj
    {
        Row(Roll, r => (r.s_MODEL, r.n_TYPE, r.n_SPEED, r.f_DISTANCE, r.n_MAGAZINE, r.n_FIRE_SPEED, r.n_RELOAD) = ("roll", 1, 12, 8, 12, 450, 1600));
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("roll").Add<BasicBullet>(), "roll", 4);
        Data.VEHICLE_TABLE_DICT[id] = new() { n_ID = id, n_HP = 150, n_SPEED = 100, n_SKILL_1 = Roll, n_SKILL_2 = Roll };
        SceneObject ride = Templates.Find(template)!.Copy();
        ride.Transform.Position = new(x, y, 0);
        ride.IsOn = true;
        T made = ride.Get<T>()!;
        if (made is RideArmorController armour) armour.Init(id, "ride", back: false);
        else ((NoActArmorControl)(object)made).Init(id, "ride", back: false);
        return made;
    }

    private static (Hero Hero, RideArmorController Ride) Board(string template = "ride_bolla", Hero? hero = null, float y = 0)
    {
        hero ??= Arrive(y: y);
        Fight.Now.Players.Add(hero);
        RideArmorController ride = Put<RideArmorController>(template, Oven, 2.5f, y);
        hero.Down.Add(RIGHT);
        Until(() => hero.UsingVehicle, within: 2);
        hero.Down.Clear();
        Ticks(30);                                                        // it wakes up first
        return (hero, ride);
    }

    [Fact]
    public void A_talk_in_the_middle_of_a_jump_spoils_no_key()
    {
        (Hero hero, RideArmorController ride) = Board();
        hero.Down.UnionWith([JUMP, DOWN]);
        Until(() => ride.Transform.Position.Y > 1, within: 2);
        hero.Down.Clear();
        ride.StopRideObj();
        Until(() => ride.Controller.Collisions.below, within: 3);
        Ticks(2);
        Hold(hero, 3, JUMP);
        Until(() => ride.Transform.Position.Y > 1, within: 1);
    }

    [Fact]
    public void Whoever_walks_into_it_gets_in_and_his_keys_are_its_own()
    {
        (Hero hero, RideArmorController ride) = Board();
        Assert.Equal((hero, 1500, MainStatus.RIDE_ARMOR, false), (ride.MasterPilot, ride.Hp, hero.CurMainStatus, hero.Controller.Collider2D.ComponentEnabled));
        float from = ride.Transform.Position.X;
        Hold(hero, 20, RIGHT);
        Assert.InRange(ride.Transform.Position.X - from, 4, 7);
        Assert.InRange(MathF.Abs(hero.Transform.Position.X - ride.Transform.Position.X), 0, 0.1f);
        Assert.Equal(ride.Controller.LogicPosition, hero.Controller.LogicPosition); // some foes fly there
        float top = 0;
        hero.Down.Add(JUMP);
        Until(() =>
        {
            top = MathF.Max(top, ride.Transform.Position.Y);
            return top > 1 && ride.Controller.Collisions.below;
        }, within: 3);
        hero.Down.Clear();
        Assert.InRange(top, 2.5f, 4.5f);
        Ticks(2);
        Hold(hero, 22, SHOOT);
        Assert.Equal(9, ride.RASkills[0].MagazineRemain);                 // as fast as its row says
        Assert.InRange(Scenes.FindAll<BasicBullet>().Count(b => !b.bIsEnd), 1, 3);
        Until(() => ride.RASkills[0].MagazineRemain == 12, within: 2);    // new ones are in the oven
    }

    /// <summary>Struck every other tick, one of the two is the first in which it may jump.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_jump_right_after_a_shot_goes_where_he_walks(int late)
    {
        (Hero hero, RideArmorController ride) = Board();
        hero.Down.Add(RIGHT);
        Hold(hero, late, SHOOT);
        for (int i = 0; i < 40 && ride.Controller.Collisions.below; i++, Ticks()) Hold(hero, 1, JUMP);
        float from = ride.Transform.Position.X;
        Until(() => ride.Controller.Collisions.below, within: 2);
        Assert.InRange(ride.Transform.Position.X - from, 2, 6);
    }

    [Theory]
    [InlineData(SKILL0)]
    [InlineData(JUMP)]
    public void A_key_struck_in_the_middle_of_held_fire_comes_after_that_shot(ButtonId key)
    {
        (Hero hero, RideArmorController ride) = Board();
        hero.Down.Add(SHOOT);
        Ticks(12);
        Hold(hero, 1, key);
        Until(() => key == JUMP ? ride.Transform.Position.Y > 1 : ride.RASkills[1].MagazineRemain < 12, within: 1);
    }

    [Fact]
    public void Whoever_falls_in_the_middle_of_a_shot_has_forgotten_the_key()
    {
        (Hero hero, RideArmorController ride) = Board();
        hero.Down.Add(SHOOT);
        Ticks(12);
        Hold(hero, 1, JUMP);
        ride.ComeBack(ride.Transform.Position, 0);
        float top = 0;
        for (int i = 0; i < 60; i++, Ticks()) top = MathF.Max(top, ride.Transform.Position.Y);
        Assert.InRange(top, 0.5f, 1.5f);
    }

    [Fact]
    public void It_takes_his_hits_and_falls_apart_around_him()
    {
        (Hero hero, RideArmorController ride) = Board();
        ride.Hurt(new() { dmg = 400 });
        Assert.Equal((1100, 1000, true), (ride.Hp, hero.Hp, hero.UsingVehicle));
        ride.Hurt(new() { dmg = 1100 });
        Assert.Equal((0, 1000, false, true), (ride.Hp, hero.Hp, hero.UsingVehicle, hero.Controller.Collider2D.ComponentEnabled));
        Assert.Equal(MainStatus.JUMP, hero.CurMainStatus);
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 3);
        Hold(hero, 10, RIGHT);
        Assert.False(hero.UsingVehicle);                                  // what is left of it carries nobody
    }

    [Theory]
    [InlineData(4, 0)]
    [InlineData(0xFFFF, 1)]
    public void A_wound_wakes_his_own_habits_in_there_and_not_those_of_his_weapon(int slots, int times)
    {
        const int Boils = 71;
        Row(Boils, r => (r.n_USE_TYPE, r.n_TRIGGER, r.n_TRIGGER_RATE, r.n_TRIGGER_X, r.n_FIRE_SPEED) = (101, 4, 10000, 1, 0));
        WeaponStruct weapon = new() { WeaponData = new() { n_ID = 1, n_TYPE = 1, n_SKILL = Skill }, weaponStatus = new() { nWeaponCheck = 4 } };
        (Hero hero, RideArmorController ride) = Board(hero: Arrive(before: h => h.PlayerWeapons = [weapon, new()]));
        PassiveskillStatus habit = hero.tRefPassiveskill!.AddPassivesSkill(Boils, slots, 1, false)!;
        ride.Hurt(new() { dmg = 10 });
        Assert.Equal(times, habit.nUseCount);
        Hold(hero, 1, SELECT);
        Until(() => !hero.UsingVehicle, within: 1);
        hero.Hurt(new() { dmg = 10 });
        Assert.Equal(times + 1, habit.nUseCount);
    }

    [Fact]
    public void Whoever_falls_in_it_goes_back_to_safe_ground_with_it()
    {
        (Hero hero, RideArmorController ride) = Board();
        var safe = new StageRebounSL { B2DW = 10, B2DH = 10, nBitParam = 2, ReturnPoints = [new(7, 0, 0)] };
        StageRebounEvent area = new SceneObject("area").Add<StageRebounEvent>();
        area.LoadByString(StageText.Save(safe));
        Ticks(2);
        hero.Hurt(new() { dmg = hero.Hp });
        Until(() => hero.Death.bIsDeadEnd, within: 4);
        hero.ContinueCall(hero.sNetSerialID, false, 0, 0);
        Ticks(60);
        Assert.Equal((ride, hero, hero.MaxHp), (hero.refRideBaseObj, ride.MasterPilot, hero.Hp));
        Assert.Equal(7, ride.Transform.Position.X, 0.1f);
        Assert.InRange(Vector3.Distance(hero.Transform.Position, ride.SeatTransform!.Position), 0, 0.01f);
    }

    [Fact]
    public void It_stops_with_its_pilot_when_poison_fells_him()
    {
        (Hero hero, RideArmorController ride) = Board();
        Hold(hero, 10, RIGHT);
        hero.Down.Add(RIGHT);
        Ticks(2);
        hero.Hurt(new() { dmg = hero.Hp, IsAilment = true });
        Ticks(2);
        float from = ride.Transform.Position.X;
        Until(() => hero.Death.bIsDeadEnd, within: 4);
        Assert.Equal(from, ride.Transform.Position.X, 0.3f);
    }

    [Fact]
    public void Its_pilot_tells_his_old_bar_nothing_because_it_may_be_the_rides_now()
    {
        Hero hero = Arrive();
        PoolManager.Instance.CreatePoolBaseLocal(InfoBarTests.Read().Copy().Get<ObjInfoBar>()!, "ObjInfoBar", 1);
        StageResManager.CreateHpBarToPlayer(hero);
        Assert.True(hero.CheckHurtAction());
        Board(hero: hero);
        Assert.False(hero.CheckHurtAction());
    }

    [Fact]
    public void A_foe_s_shot_and_a_gust_meet_it_and_not_him_and_no_hand_takes_him_out()
    {
        (Hero hero, RideArmorController ride) = Board();
        float from = ride.Transform.Position.X;
        for (int i = 0; i < 10; i++, Ticks()) ride.AddForce(new(-5000, 0, 0));
        Assert.InRange(from - ride.Transform.Position.X, 1.5f, 4);
        SKILL_TABLE row = Row(Roll + 1, r => (r.s_MODEL, r.n_EFFECT, r.f_EFFECT_X, r.n_SPEED, r.f_DISTANCE) = ("roll", 1, 100, 12, 8));
        BulletBase shot = BulletBase.Take(row)!;
        shot.UpdateBulletData(row, "foe");
        shot.SetBulletAtk(new WeaponStatus { nATK = 100, nHIT = 1000 }, new PerBuffManager.BuffStatus(new()));
        shot.Active(ride.Transform.Position + new Vector3(4, 1, 0), -Vector3.UnitX, VarnoLayerManager.Instance.EnemyUseMask);
        Until(() => ride.Hp < ride.MaxHp, within: 2);
        Assert.Equal(hero.MaxHp, hero.Hp);
        CatchPlayerTool hand = new SceneObject("hand").Add<CatchPlayerTool>();
        hand.CatchTarget(hero);
        Assert.False(hand.IsCatching);
    }

    [Fact]
    public void It_walks_below_every_ledge_below_which_he_does()
    {
        (Hero hero, RideArmorController ride) = Board();
        Block(7, 1.75f, 3, 0.4f, "SemiBlock");
        Hold(hero, 40, RIGHT);
        Assert.InRange(ride.Transform.Position.X, 9, 16);
    }

    [Fact]
    public void Its_feet_stand_on_slopes_as_on_level_ground()
    {
        (Hero hero, RideArmorController ride) = Board("ride_doppia");
        float seat = hero.Transform.Position.Y;
        Assert.Equal(0, ride.ModelTransform!.Position.Y, 2);
        Block(20, 0, 6, 6).Transform.LocalEuler = new(0, 0, 45);
        ride.Controller.SetLogicPosition(new(new Vector3(18, 3.5f, 0)));
        Ticks(20);
        float feet = ride.ModelTransform.Position.Y, slope = ride.Transform.Position.X - 20 + (3 * MathF.Sqrt(2));
        Assert.InRange(feet - slope, 0.2f, 0.4f);
        Assert.Equal(seat, hero.Transform.Position.Y - feet, 2);
    }

    /// <summary>Other players' games move it as well, and there somebody else may sit before the screen.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(0, 1)]
    public void Two_quick_taps_let_it_down_if_its_pilot_steers_so(int pilots, int players)
    {
        Block(0, 3.8f, 12, 0.4f, "SemiBlock");
        (Hero hero, RideArmorController ride) = Board(y: 4);
        VarnoPlayerLocalData.Instance.SaveData.Setting.DoubleTapThrough = players;
        hero.PlayerSetting = new() { DoubleTapThrough = pilots };
        Hold(hero, 1, DOWN);
        Ticks(2);
        Hold(hero, 1, DOWN);
        Ticks(10);
        Assert.Equal(pilots == 1, ride.Transform.Position.Y < 3);
    }

    [Fact]
    public void He_gets_out_by_the_key_that_changes_weapons_and_it_waits_for_the_next_one()
    {
        (Hero hero, RideArmorController ride) = Board();
        Hold(hero, 1, SELECT);
        Ticks(2);
        Assert.Equal((null, false, 1500), (ride.MasterPilot, hero.UsingVehicle, ride.Hp));
        hero.Down.Add(LEFT);
        Until(() => ride.Transform.Position.X - hero.Transform.Position.X > 2, within: 3);
        hero.Down.Clear();
        Ticks(30);
        Hold(hero, 20, RIGHT);
        Assert.Equal(hero, ride.MasterPilot);
    }

    [Fact]
    public void After_a_shot_in_a_dash_it_dashes_again()
    {
        (Hero hero, RideArmorController ride) = Board();
        hero.Down.Add(DASH);
        Ticks(3);
        Hold(hero, 2, SHOOT);
        hero.Down.Clear();
        Ticks(30);
        float from = ride.Transform.Position.X;
        Hold(hero, 10, DASH);
        Assert.True(ride.Transform.Position.X - from > 3, "it stays where it is");
    }

    [Fact]
    public void One_with_two_spouts_pours_out_of_both_and_level_without_a_target()
    {
        (Hero hero, RideArmorController ride) = Board("ride_doppia");
        hero.Down.Add(UP);
        hero.Down.Add(SHOOT);
        Until(() => Scenes.FindAll<BasicBullet>().Any(shot => !shot.bIsEnd), within: 1);
        BasicBullet[] shots = [.. Scenes.FindAll<BasicBullet>().Where(shot => !shot.bIsEnd)];
        Assert.Equal((2, 11), (shots.Length, ride.RASkills[0].MagazineRemain));
        Assert.All(shots, shot => Assert.Equal(Vector3.UnitX, shot.Direction));
        Assert.NotEqual(shots[0].Transform.Position.Y, shots[1].Transform.Position.Y, 0.3f);
    }

    [Fact]
    public void A_short_press_turns_it_while_it_shoots()
    {
        (Hero hero, RideArmorController ride) = Board();
        hero.Down.Add(SHOOT);
        Ticks(3);
        Hold(hero, 1, LEFT);
        Assert.Equal(CharacterDirection.LEFT, ride.direction);
    }

    [Fact]
    public void Whoever_comes_back_finds_it_as_worn_as_it_is()
    {
        (_, RideArmorController ride) = Board();
        RideArmorController there = Put<RideArmorController>("ride_bolla", Oven, 9);
        Tell(400);
        Assert.Equal((1100, 1500), (there.Hp, there.MaxHp));
        Tell(1100);
        Assert.Equal((0, false, false), (there.Hp, there.Activate, there.ModelTransform!.SceneObject.IsOn));

        void Tell(int lost)
        {
            ride.Hurt(new() { dmg = lost });
            var state = new StateText();
            ride.Pass(state);
            there.Pass(new StateText(state.ToString()));
        }
    }

    [Fact]
    public void Whoever_falls_out_of_it_comes_back_to_the_last_floor_on_which_it_stood()
    {
        (Hero hero, RideArmorController ride) = Board();
        hero.Down.Add(JUMP);
        Until(() => ride.Transform.Position.Y > 2, within: 2);
        hero.Down.Clear();
        Assert.InRange(hero.vLastStandPt.Y, -0.1f, 0.1f);
        ride.PlayerDead();
        Assert.InRange(hero.vLastStandPt.Y, -0.1f, 0.1f);
        Assert.False(hero.UsingVehicle);
    }

    [Fact]
    public void A_ride_whose_pilot_leaves_the_game_takes_the_next_one()
    {
        Hero first = Arrive();
        Fight.Now.Players.Add(first);
        NoActArmorControl deck = Put<NoActArmorControl>("ride_tray_ferry", Deck, 0.1f);
        Until(() => deck.MasterPilot == first, within: 3);
        Fight.Now.Players.Remove(first);
        deck.LosePilot();
        Hero next = Arrive();
        Fight.Now.Players.Add(next);
        Until(() => deck.MasterPilot == next, within: 3);
    }

    /// <summary>He stands on a deck whose berth is three units up.</summary>
    private static (Hero Hero, NoActArmorControl Deck) Fly()
    {
        Hero hero = Arrive(0, 3, h => Block(0, 2.5f, 0.5f, 1));
        Fight.Now.Players.Add(hero);
        NoActArmorControl deck = Put<NoActArmorControl>("ride_tray_ferry", Deck, 0, 3);
        Until(() => deck.MasterPilot == hero, within: 3);
        return (hero, deck);
    }

    [Fact]
    public void A_deck_whose_pilot_falls_waits_for_him_and_then_goes_back_to_its_berth()
    {
        (Hero hero, NoActArmorControl deck) = Fly();
        Hold(hero, 10, UP);
        hero.Hp = 0;
        Ticks(60);
        Assert.Equal((null, true), (deck.MasterPilot, deck.Transform.Position.Y > 4));
        // He gets up at a return point.
        hero.Controller.SetLogicPosition(new(new Vector3(25, 0, 0)));
        Until(() => MathF.Abs(deck.Transform.Position.Y - 3) < 0.01f, within: 4);
    }

    [Theory]
    [InlineData(25, 8, true)]
    [InlineData(25, 0, false)]
    [InlineData(6, 0, false)]
    // Right beside it, where he would drop past it
    [InlineData(2, 5.1f, true)]
    public void A_deck_comes_for_its_pilot_where_he_has_no_ground_under_his_feet_and_else_waits_in_its_berth(float x, float height, bool comes)
    {
        (Hero hero, NoActArmorControl deck) = Fly();
        Block(x, -0.5f, 4, 1);
        Hold(hero, 3, UP);
        hero.Hp = 0;
        Ticks(60);
        hero.Hp = hero.MaxHp;
        hero.Controller.SetLogicPosition(new(new Vector3(x, height, 0)));
        hero.Transform.Position = new(x, height, 0);
        // It is there as soon as one sees him come back, and not only once he stands.
        hero.Controller.Collider2D.ComponentEnabled = false;
        Ticks(3);
        Assert.Equal((null, comes ? x : 0), (deck.MasterPilot, MathF.Round(deck.Transform.Position.X)));
        hero.Controller.Collider2D.ComponentEnabled = true;
        Ticks(60);
        Assert.Equal(comes ? (hero, x) : (null, 0), (deck.MasterPilot, MathF.Round(deck.Transform.Position.X)));
        if (!comes)
        {
            Assert.Equal(3, deck.Transform.Position.Y, 0.01f);
            return;
        }
        Hold(hero, 10, RIGHT);
        Assert.True(hero.Transform.Position.X > x + 1);
    }

    [Fact]
    public void A_deck_never_sinks_below_its_berth()
    {
        (Hero hero, NoActArmorControl deck) = Fly();
        Hold(hero, 10, RIGHT);
        Hold(hero, 30, DOWN);
        Assert.InRange(deck.Transform.Position.Y, 2.9f, 3.2f);
    }

    [Fact]
    public void A_lift_that_comes_down_on_a_deck_pushes_it_aside_with_its_pilot()
    {
        (Hero hero, NoActArmorControl deck) = Fly();
        var way = new Vector3(0, -0.1f, 0);
        SceneObject solid = Block(0, 8, 3, 3);
        var lift = new Riders(solid);
        for (int i = 0; i < 40; i++)
        {
            solid.Transform.Position += way;
            lift.Carry(way, null);
            Ticks();
        }
        Ticks(10);
        Assert.Equal(deck, hero.refRideBaseObj);
        Assert.True(MathF.Abs(hero.Transform.Position.X) > 1.5f, $"he is inside it at {hero.Transform.Position}");
    }

    [Fact]
    public void A_deck_carries_its_pilot_in_four_directions_and_he_fights_on()
    {
        Hero hero = Arrive();
        Fight.Now.Players.Add(hero);
        NoActArmorControl deck = Put<NoActArmorControl>("ride_tray_ferry", Deck, 3);
        Ticks();
        Assert.True(deck.SceneObject.GetBelow<Animator>()!.Current().IsNamed("idle_loop"), "its sail is up before anybody comes");
        hero.Down.Add(RIGHT);
        Until(() => deck.MasterPilot == hero, within: 3);
        hero.Down.Clear();
        Ticks(2);
        Assert.True(hero.Hooks.IsBarred(JUMP) && hero.Hooks.IsBarred(DASH), "a key that does nothing looks free");
        Vector3 from = hero.Transform.Position;
        Hold(hero, 20, UP);
        Hold(hero, 20, RIGHT);
        Ticks();
        Vector3 way = hero.Transform.Position - from;
        Assert.InRange(way.X, 3.5f, 6);
        Assert.InRange(way.Y, 3.5f, 6);
        Assert.Equal((MainStatus.IDLE, false), (hero.CurMainStatus, hero.UsingVehicle));
        deck.UnRide(false);
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 4);
        Assert.Equal((0f, null), (MathF.Round(hero.Transform.Position.Y, 1), hero.refRideBaseObj));
        // It has flown on, out of the picture.
        Assert.False(EngineObject.Exists(deck));
    }
}
