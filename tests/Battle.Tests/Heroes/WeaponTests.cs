using static Varno.Game.Controls.ButtonId;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Battle.Tests;

public class WeaponTests : HeroFixture
{
    private const int Gun = 7;

    private static WeaponStruct Slot(WeaponType type = WeaponType.Buster, int row = Skill, int bits = 4)
    {
        Data.WEAPON_TABLE_DICT[Gun] = new() { n_ID = Gun, n_TYPE = (int)type, n_SKILL = row, s_MODEL = "gun" };
        return new() { WeaponData = Data.WEAPON_TABLE_DICT[Gun], weaponStatus = new() { nWeaponCheck = bits }, SkillLV = 3 };
    }

    private static Hero Armed(WeaponStruct slot, params WeaponStruct[] skills) => Arrive(before: h =>
    {
        (h.PlayerWeapons, h.PlayerSkills) = ([slot], skills);
        for (int i = 0; i < 2; i++)
        {
            var part = new SceneObject("NormalWeapon0_" + i);
            part.Transform.SetParent(h.Transform, false);
            var muzzle = new SceneObject("ShootPoint");
            muzzle.Transform.SetParent(part.Transform, false);
            muzzle.Transform.LocalPosition = new(0.6f, 1 + 0.1f * i, 0);
        }
    });

    [Fact]
    public void A_slot_holds_charges_combos_and_links_in_their_order()
    {
        Row(Skill, r => (r.n_CHARGE_MAX_LEVEL, r.n_COMBO_SKILL, r.s_COMBO, r.n_LINK_SKILL) = (2, 20001, "2,501,1,502,3", 20003));
        Row(Skill + 1, r => r.n_CHARGE = 700);
        Row(Skill + 2, r => (r.n_CHARGE, r.n_COMBO_SKILL, r.s_COMBO) = (1500, 20002, "null"));
        Row(20001, r => r.n_LINK_SKILL = 20004);
        Row(20002, r => r.n_COMBO_SKILL = 99);                            // leads nowhere
        foreach (int id in new[] { 20003, 20004 }) Row(id);
        WeaponStruct slot = Armed(Slot(), new WeaponStruct()).PlayerSkills[0];
        Assert.Equal([Skill, Skill + 1, Skill + 2, 20001, 20004, 20003, 20002], slot.FastBulletDatas.Select(r => r.n_ID));
        Assert.Equal([0, 700, 1500], slot.ChargeTime);
        Assert.Equal([Skill, Skill + 2, 20002], slot.ComboCheckDatas.Select(c => c.nTriggerSkillID));
        Assert.Equal([new(501, 1), new(502, 3)], slot.ComboCheckDatas[0].ComboCheckBuffs);
        Assert.True(slot.ComboCheckDatas[1].ComboCheckBuffs[0].nBuffID < 0);
        Assert.NotSame(Data.SKILL_TABLE_DICT[Skill], slot.BulletData);
    }

    [Fact]
    public void Everything_hits_with_all_that_a_hero_has_and_skills_are_as_precise_as_the_main_weapon()
    {
        Hero hero = Armed(Slot());
        (hero.PlayerWeapons, hero.PlayerSkills, hero.PlayerFSkills) = ([new(), new()], [new(), new()], [new(), new()]);
        hero.SetPBP = new() { mainWStatus = new() { nATK = 100, nHP = 10, nHIT = 7 }, subWStatus = new() { nATK = 40, nHP = 5, nHIT = 3 }, chipStatus = new() { nATK = 2, nHP = 1 }, tPlayerStatus = new() { nATK = 8, nHP = 500 } };
        HeroGear.FillValues(hero, isOwn: false);
        WeaponStruct[] slots = [.. hero.PlayerWeapons, .. hero.PlayerSkills, .. hero.PlayerFSkills];
        Assert.Equal([7, 3, 7, 7, 7, 7], slots.Select(s => s.weaponStatus!.nHIT));
        Assert.Equal([4, 8, 1, 2, 16, 32], slots.Select(s => s.weaponStatus!.nWeaponCheck));
        Assert.All(slots, s => Assert.Equal((150, 15), (s.weaponStatus!.nATK, s.weaponStatus.nHP)));
        Assert.Equal(516, hero.MaxHp);
    }

    [Theory]
    [InlineData(MagazineType.NORMAL, 0, 999, 0, false)]
    [InlineData(MagazineType.NORMAL, 0, 1000, 5, false)]
    [InlineData(MagazineType.NORMAL, 3, 799, 3, false)]
    [InlineData(MagazineType.NORMAL, 3, 800, 5, false)]
    [InlineData(MagazineType.ENERGY, -0.5f, 999, -0.5f, true)]
    [InlineData(MagazineType.ENERGY, -0.5f, 1000, 5, false)]
    [InlineData(MagazineType.ENERGY, 4.9f, 0, 5, false)]
    [InlineData(MagazineType.ENERGY, 2, 0, 2.488f, false)]
    public void Magazines_refill(MagazineType type, float left, int since, float then, bool locked)
    {
        (VarnoConst.AUTO_RELOAD, VarnoConst.AUTO_RELOAD_PERCENT) = (300, 50);
        var row = new SKILL_TABLE { n_MAGAZINE_TYPE = (int)type, n_MAGAZINE = 5, n_RELOAD = 1000, f_ENERGY_RATE = 1 };
        var slot = new WeaponStruct { BulletData = row, FastBulletDatas = [row], MagazineRemain = left };
        slot.LastUseTimer.SetTime(since);
        slot.UpdateMagazine();
        Assert.Equal(then, slot.MagazineRemain, 3);
        Assert.Equal(locked, slot.ForceLock);
    }

    [Fact]
    public void A_held_key_fires_at_the_weapons_pace_until_the_magazine_is_empty()
    {
        VarnoConst.AUTO_RELOAD = 300;
        Row(Skill, r => (r.n_FIRE_SPEED, r.n_MAGAZINE, r.n_RELOAD) = (110, 20, 5000));
        Hero hero = Armed(Slot());
        hero.Down.Add(SHOOT);
        Ticks(4);
        Assert.Equal((1, true), (hero.ShootLevel, hero.PlayerWeapons[0].MagazineRemain < 20));
        float before = hero.PlayerWeapons[0].MagazineRemain;
        Ticks(27);                                                        // 1318 ms: twelve shots, though 110 ms are no whole ticks
        Assert.Equal(12, before - hero.PlayerWeapons[0].MagazineRemain, 1f);
        Assert.Single(hero.Heard, "ATTACK1");
        Ticks(40);
        Assert.Equal(0, hero.PlayerWeapons[0].MagazineRemain);
        Ticks(14);                                                        // the pose outlasts the last shot by half a second
        Assert.Equal(0, hero.ShootLevel);
    }

    [Fact]
    public void A_slow_weapon_stays_up_from_one_shot_to_the_next()
    {
        Row(Skill, r => (r.n_FIRE_SPEED, r.n_MAGAZINE, r.n_RELOAD) = (800, 20, 5000));
        Hero hero = Armed(Slot());
        hero.Down.Add(SHOOT);
        Ticks(3);
        for (int i = 0; i < 60; i++)
        {
            Ticks(1);
            Assert.Equal(1, hero.ShootLevel);
        }
        hero.Down.Clear();
        Ticks(20);
        Assert.Equal(0, hero.ShootLevel);
    }

    [Fact]
    public void Two_guns_shoot_twice_and_linked_rows_with_them()
    {
        Row(Skill, r => r.n_LINK_SKILL = 20003);
        Row(20003);
        WeaponStruct slot = Slot(WeaponType.DualGun);
        Hero hero = Armed(slot);
        hero.Shots.nBulletRecordID = 1;
        hero.Shots.FireSlot(slot, false, 0, 0, null);
        Assert.Equal((5, 4f), (hero.Shots.nBulletRecordID, slot.MagazineRemain));
        Assert.NotEqual(slot.ShootTransform[0]!.Position, slot.ShootTransform[1]!.Position);
    }

    private sealed class Foe : StageObjBase
    {
        public int Hurts;

        public override int Hurt(HurtPassParam hit)
        {
            Hurts++;
            return Hp;
        }
    }

    private static Foe Target(float x, float y)
    {
        Foe foe = new SceneObject("foe").Add<Foe>();
        foe.Transform.Position = new(x, y, 0);
        foe.AimTransform = foe.Transform;
        return foe;
    }

    [Fact]
    public void A_foe_that_the_player_touches_is_aimed_at_until_he_stops_shooting()
    {
        Camera eye = new SceneObject("camera").Add<Camera>();
        eye.Transform.Position = new(0, 2, -15);
        Hero hero = Armed(Slot());
        PlayerAutoAimSystem aim = hero.PlayerAutoAimSystem!;
        aim.UpdateAimRange(12);
        Foe near = Target(3, 1), high = Target(4, 6);
        foreach (Foe foe in new[] { near, high })
        {
            foe.SceneObject.Layer = Layers.Number("Enemy");
            foe.SceneObject.Add<BoxCollider2D>();
            (foe.Activate, foe.AllowAutoAim) = (true, true);
        }
        Frames(5);
        Assert.Same(near, aim.AutoAimTarget);
        Vector3 seen = eye.WorldToScreen(high.Transform.Position);
        Pointers.Feed(0, new(seen.X, seen.Y), true);
        Frames(5);
        Assert.Same(high, aim.AutoAimTarget);
        Pointers.Feed(0, new(seen.X, seen.Y), false);
        hero.Down.Add(SHOOT);
        Frames(60);
        Assert.Same(high, aim.AutoAimTarget);
        // Nobody can be aimed at in a pause or a talk, and he means the same one after it.
        foreach (bool isHeld in (bool[])[true, false])
        {
            VarnoGameManager.Instance.IsGamePause = isHeld;
            Frames(10);
        }
        Assert.Same(high, aim.AutoAimTarget);
        foreach (bool isHeld in (bool[])[true, false])
        {
            (high.Activate, StageHelper.Instance.bEnemyActive) = (!isHeld, !isHeld);
            Frames(10);
        }
        Assert.Same(high, aim.AutoAimTarget);
        hero.Down.Clear();
        Frames(5);
        Assert.Same(near, aim.AutoAimTarget);
        // Whoever falls is put away far outside the stage at once: a skill that begins in that moment would go there.
        near.Activate = false;
        Assert.Null(aim.AutoAimTarget);
        near.Activate = true;
        aim.SetEnable(false);
        Frames(5);
        Assert.Null(aim.AutoAimTarget);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(3, true)]
    public void Whoever_is_large_is_aimed_at_before_his_middle_is_in_the_picture(float width, bool isSeen)
    {
        Camera eye = new SceneObject("camera").Add<Camera>();
        eye.Transform.Position = new(0, 2, -15);
        PlayerAutoAimSystem aim = Armed(Slot()).PlayerAutoAimSystem!;
        aim.UpdateAimRange(30);
        float edge = 0;
        while (eye.WorldToScreen(new(edge, 1, 0)).X < Screen.Width) edge += 0.1f;
        Foe foe = Target(edge + 0.4f, 1);
        foe.SceneObject.Layer = Layers.Number("Enemy");
        foe.SceneObject.Add<BoxCollider2D>().Size = new(width, 1);
        (foe.Activate, foe.AllowAutoAim) = (true, true);
        Frames(5);
        Assert.Equal(isSeen, ReferenceEquals(foe, aim.AutoAimTarget));
    }

    [Fact]
    public void Who_can_be_hit_comes_first_then_who_is_ahead()
    {
        new SceneObject("camera").Add<Camera>().Transform.Position = new(0, 2, -15);
        PlayerAutoAimSystem aim = Armed(Slot()).PlayerAutoAimSystem!;
        aim.UpdateAimRange(12);
        Foe behind = Target(-3, 1), ahead = Target(6, 1);
        foreach (Foe foe in new[] { behind, ahead })
        {
            foe.SceneObject.Layer = Layers.Number("Enemy");
            foe.SceneObject.Add<BoxCollider2D>();
            (foe.Activate, foe.AllowAutoAim) = (true, true);
        }
        Frames(5);
        Assert.Same(ahead, aim.AutoAimTarget);
        Wall(4);
        Frames(5);
        Assert.Same(behind, aim.AutoAimTarget);
        Wall(-1.5f);
        Frames(5);
        Assert.Same(ahead, aim.AutoAimTarget);
        ahead.AllowAutoAim = false;
        Frames(5);
        Assert.Null(aim.AutoAimTarget);                                  // he shoots where he runs
        behind.Transform.Position = new(1.5f, 5, 0);
        Frames(5);
        Assert.Same(behind, aim.AutoAimTarget);
        Wall(0, 3, 6, 0.5f);                                             // a ceiling
        Frames(5);
        Assert.Null(aim.AutoAimTarget);

        static void Wall(float x, float y = 2, float width = 0.5f, float height = 6)
        {
            var wall = new SceneObject("wall") { Layer = Layers.Number("Block") };
            wall.Transform.Position = new(x, y, 0);
            wall.Add<BoxCollider2D>().Size = new(width, height);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_shot_that_seeks_is_sent_to_nobody_above_the_ceiling(bool isHidden)
    {
        new SceneObject("camera").Add<Camera>().Transform.Position = new(0, 2, -15);
        Data.TRACKING_TABLE_DICT[3] = new() { n_ID = 3, f_RANGE = 12 };
        Row(Skill, r => (r.n_SPEED, r.n_MAGAZINE, r.n_TRACKING, r.f_DISTANCE) = (10, 1000, 3, 12));
        Hero hero = Armed(Slot());
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("shot") { Layer = Layers.Number("Bullet") }.Add<BasicBullet>(), "shot", 1);
        Foe foe = Target(1.5f, 5);
        foe.SceneObject.Layer = Layers.Number("Enemy");
        foe.SceneObject.Add<BoxCollider2D>();
        (foe.Activate, foe.AllowAutoAim) = (true, true);
        if (isHidden) Block(0, 3, 12, 0.5f);
        Ticks(3);
        hero.Shots.AskForShots(hero.Slots.Weapon, 0, 0, null);
        Frames();
        Assert.Same(isHidden ? null : foe, Scenes.FindAll<BasicBullet>().Single(shot => !shot.bIsEnd).Target);
    }

    private static float Degrees(Vector3 way) => MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;

    [Theory]
    [InlineData(6, 1, 0)]
    [InlineData(5.6f, 6, 45)]
    [InlineData(20, 21, 0)]                                              // out of reach: ahead
    [InlineData(0.1f, 0.9f, 0)]                                          // where he stands: level, to that side
    [InlineData(-0.1f, 0.9f, 180)]
    [InlineData(0, 3, 90)]
    public void He_aims_at_whom_the_weapon_reaches(float x, float y, float degrees)
    {
        Hero hero = Armed(Slot());
        hero.ShootLevel = 1;
        hero.IAimTargetLogicUpdate = Target(x, y);
        hero.Aim.UpdateAimDirection();
        Assert.Equal(degrees, Degrees(hero.ShootDirection), 0.5f);
    }

    /// <summary>While he looks the other way his muzzle is farther from them than he is, and the middle of whoever is large is farther than the edge that he can hit.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void Whoever_is_marked_far_behind_him_is_shot_at(float width)
    {
        const float Reach = 8;
        new SceneObject("camera").Add<Camera>().Transform.Position = new(0, 2, -25);
        Row(Skill, r => (r.n_SPEED, r.n_FIRE_SPEED, r.n_MAGAZINE, r.f_DISTANCE) = (10, 100, 1000, Reach));
        Hero hero = Armed(Slot());
        Block(1.5f, 3, 1, 6);
        hero.Down.Add(RIGHT);
        Ticks(15);
        Foe foe = Target(hero.Transform.Position.X - Reach + 0.6f - width / 2, 1);
        foe.SceneObject.Layer = Layers.Number("Enemy");
        foe.SceneObject.Add<BoxCollider2D>().Size = new(width, 1);
        (foe.Activate, foe.AllowAutoAim) = (true, true);
        Ticks(2);
        hero.Down.Add(SHOOT);
        Ticks(25);
        Assert.Same(foe, hero.PlayerAutoAimSystem!.AutoAimTarget);
        Assert.Equal(-1, hero.ShootDirection.X, 0.1f);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, -0.7f)]
    [InlineData(1, 0)]
    public void With_the_muzzle_in_his_target_or_beyond_it_he_shoots_ahead_in_whichever_hand_he_holds_it(float longer, float hand)
    {
        Row(Skill, r => (r.n_SPEED, r.n_MAGAZINE) = (10, 1000));
        Hero hero = Armed(Slot());
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("shot").Add<BasicBullet>(), "shot", 1);
        hero.Slots.Muzzle!.LocalPosition += new Vector3(longer, 0, hand);
        hero.IAimTargetLogicUpdate = Target(0.7f, 0.9f);
        hero.Shots.AskForShots(hero.Slots.Weapon, 0, 0, null);
        Frames();
        Assert.InRange(Degrees(Scenes.FindAll<BasicBullet>().Single(b => !b.bIsEnd).Direction), -15, 15);
    }

    [Theory]
    [InlineData(0.05f, 0.3f)]                                            // once he shot at the sky
    [InlineData(-0.2f, -0.2f)]
    public void Whoever_stands_in_him_is_hit_however_long_his_gun_is(float x, float y)
    {
        Row(Skill, r => (r.n_SPEED, r.n_MAGAZINE, r.n_EFFECT, r.f_EFFECT_X, r.f_DISTANCE) = (10, 1000, 1, 100, 8));
        Hero hero = Armed(Slot());
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("shot") { Layer = Layers.Number("Bullet") }.Add<BasicBullet>(), "shot", 1);
        hero.Slots.Muzzle!.LocalPosition += new Vector3(1, hero.AimPosition.Y - hero.Slots.Muzzle.Position.Y, 0);
        Foe foe = Target(hero.AimPosition.X + x, hero.AimPosition.Y + y);
        (foe.SceneObject.Layer, foe.Hp, foe.MaxHp, foe.Activate) = (Layers.Number("Enemy"), 1000, 1000, true);
        foe.SceneObject.Add<BoxCollider2D>().Size = new(0.8f, 1);
        foe.SceneObject.Add<StageObjParam>().tLinkSOB = foe;
        foe.selfBuffManager.Init(foe);
        hero.IAimTargetLogicUpdate = foe;
        hero.Aim.UpdateAimDirection();
        Assert.Equal((x < 0 ? -1 : 1, 0), (hero.ShootDirection.X, hero.ShootDirection.Y));
        hero.Shots.AskForShots(hero.Slots.Weapon, 0, 0, null);
        Frames(10);
        Assert.Equal(1, foe.Hurts);
    }

    [Fact]
    public void A_stick_aims_after_a_moment_and_a_little_longer()
    {
        Hero hero = Armed(Slot());
        VInt2[] sticks = InputStorage.Instance.GetInputInfo("me")._analogStickValue;
        hero.Down.Add(SHOOT);
        sticks[(int)AnalogSticks.SUB0] = new(0, 900);
        Frames(17);
        Assert.True(hero.UseAutoAim);
        Frames(5);
        Assert.Equal((false, 90f), (hero.UseAutoAim, Degrees(hero.ShootDirection)));
        sticks[(int)AnalogSticks.SUB0] = default;
        Frames(28);
        Assert.Equal(90, Degrees(hero.ShootDirection), 0.5f);
        Frames(4);
        Assert.Equal(0, Degrees(hero.ShootDirection), 0.5f);
    }

    [Fact]
    public void A_shot_leaves_the_muzzle_in_the_frame_of_its_tick()
    {
        Row(Skill, r => (r.n_SPEED, r.n_FIRE_SPEED, r.n_MAGAZINE) = (10, 100, 1000));
        Hero hero = Armed(Slot());
        hero.Down.Add(SHOOT);
        Ticks(60);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        hero.Down.Clear();
        Ticks(20);

        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("shot").Add<BasicBullet>(), "shot", 1);
        hero.direction = CharacterDirection.LEFT;
        hero.Down.Add(SHOOT);
        Ticks();
        BasicBullet shot = Scenes.FindAll<BasicBullet>().Single(b => !b.bIsEnd);
        Assert.Equal((3, 1, "me", -1f), (shot.BulletLevel, shot.nNetID, shot.refPBMShooter!.SOB!.sNetSerialID, shot.Direction.X));
        Assert.Equal(hero.Slots.Muzzle.Position.X, shot.Transform.Position.X, 0.4f);
    }

    [Fact]
    public void Barrels_spin_about_their_length_and_run_out()
    {
        GatlingSpinner barrels = new SceneObject("Barrels_sub").Add<GatlingSpinner>();
        Vector3 muzzle = -Vector3.UnitY;
        barrels.Activate = true;
        Frames(10);
        Assert.InRange(Vector3.Distance(muzzle, barrels.Transform.ToWorld(muzzle)), 0, 0.001f);
        Assert.NotEqual(Vector3.UnitX, barrels.Transform.ToWorld(Vector3.UnitX));
        VarnoGameManager.Instance.IsGamePause = true;
        Frames(3);
        Vector3 side = barrels.Transform.ToWorld(Vector3.UnitX);
        Frames(1);
        Assert.Equal(side, barrels.Transform.ToWorld(Vector3.UnitX));
        VarnoGameManager.Instance.IsGamePause = false;
        Frames(5);
        Assert.NotEqual(side, barrels.Transform.ToWorld(Vector3.UnitX));
        barrels.Activate = false;
        Frames(60);
        side = barrels.Transform.ToWorld(Vector3.UnitX);
        Frames(1);
        Assert.Equal(side, barrels.Transform.ToWorld(Vector3.UnitX));
    }

    [Fact]
    public void Barrels_spin_as_fast_at_any_rate_of_pictures()
    {
        float[] turned = Array.ConvertAll([60, 120], rate =>
        {
            GatlingSpinner barrels = new SceneObject("Barrels_sub").Add<GatlingSpinner>();
            barrels.Activate = true;
            Frames(rate / 6, 1f / rate);
            Vector3 side = barrels.Transform.ToWorld(Vector3.UnitX);
            barrels.Activate = false;
            return MathF.Abs(MathF.Atan2(side.Z, side.X));
        });
        Assert.Equal(turned[0], turned[1], 0.1f);
    }

    [Fact]
    public void He_walks_backward_to_shoot_behind()
    {
        Hero hero = Armed(Slot());
        hero.Down.UnionWith([RIGHT, SHOOT]);
        InputStorage.Instance.GetInputInfo("me")._analogStickValue[(int)AnalogSticks.SUB0] = new(-900, 0);
        Ticks(15);
        Assert.Equal((MainStatus.WALK, SubStatus.WALKBACK, CharacterDirection.LEFT), (hero.CurMainStatus, hero.CurSubStatus, hero.direction));
        Assert.Equal(Motion.WalkSpeed, hero.Velocity.x);
    }

    /// <summary>The wall may be one that has to be shot.</summary>
    [Fact]
    public void Whoever_presses_against_a_wall_shoots_there_and_no_longer_behind()
    {
        Hero hero = Armed(Slot());
        Block(1.5f, 3, 1, 6);
        hero.Down.UnionWith([RIGHT, SHOOT]);
        Ticks(25);
        (hero.direction, hero.ShootDirection) = (CharacterDirection.LEFT, -Vector3.UnitX);
        Ticks(5);
        Assert.Equal((MainStatus.IDLE, CharacterDirection.RIGHT, 1), (hero.CurMainStatus, hero.direction, hero.ShootDirection.X));
    }
}
