using Varno.Battle;
using Varno.Battle.Tests;
using Varno.Content.Heroes;
using Varno.Game.Stages;
using static Varno.Game.Controls.ButtonId;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>What each hero's two keys do. Skill rows are 10001 and what follows it for the first, 10011 for the second.</summary>
public class HeroSkillTests : HeroFixture
{
    private const int Second = 10011;

    private static Hero Made<T>(Action<SKILL_TABLE>? first = null, Action<SKILL_TABLE>? second = null, bool autoCharge = true,
        Action<Hero>? before = null) where T : CharacterControlBase
    {
        VarnoConst.AUTO_RELOAD = 60_000;                                  // what was used stays used
        Row(Skill, r => first?.Invoke(r));
        for (int i = 1; i < 3; i++) Row(Skill + i, r => (r.n_CHARGE, r.n_CHARGE_MAX_LEVEL) = (400 + 400 * i, 2));
        Row(Second, r => second?.Invoke(r));
        Data.CHARACTER_TABLE_DICT[1].n_SKILL2 = Second;
        return Arrive(before: h =>
        {
            h.PlayerSkills = [new() { weaponStatus = new() }, new() { weaponStatus = new() }];
            h.PlayerSetting.AutoCharge = autoCharge ? 1 : 0;
            var body = new SceneObject("body");
            body.Transform.SetParent(h.Transform, false);
            body.Add<CollideBullet>();
            before?.Invoke(h);
            h.CreateCharacterControl(typeof(T));
        });
    }

    private static void Charges(SKILL_TABLE row) => (row.n_CHARGE_MAX_LEVEL, row.n_MAGAZINE) = (2, 5);

    /// <summary>What the hero has fired since, by the numbers of the rows.</summary>
    private static int Shots(Hero hero, int slot) => 5 - (int)hero.PlayerSkills[slot].MagazineRemain;

    [Fact]
    public void Vermil_charges_with_one_press_and_shoots_with_the_next()
    {
        Hero hero = Made<Vermil>(Charges);
        WeaponStruct comet = hero.PlayerSkills[0];
        Sandbag.Hang(new(-3, 1, 0));
        new SceneObject("camera").Add<Camera>().Transform.Position = new(0, 2, -15);
        hero.PlayerAutoAimSystem!.UpdateAimRange(12);
        Ticks(6);
        Hold(hero, 2, SKILL0);
        Ticks(8);
        Assert.Equal((0, 0, 0), (Shots(hero, 0), comet.ChargeLevel, hero.ShootLevel));
        Hold(hero, 2, SKILL0);                                            // too early: nothing flies, and he turns to nobody
        Assert.Equal((0, false, CharacterDirection.RIGHT), (Shots(hero, 0), comet.ChargeTimer.IsStarted(), hero.direction));
        Ticks(2);
        Hold(hero, 2, SKILL0);
        Ticks(26);
        Assert.Equal(2, comet.ChargeLevel);
        Hold(hero, 1, SKILL0);
        Assert.Equal((1, 3, 0, CharacterDirection.LEFT), (Shots(hero, 0), hero.ShootLevel, hero.CurrentActiveSkill, hero.direction));
        Assert.Contains("SKILL1", hero.Heard);
        Until(() => hero.CurrentActiveSkill == -1, within: 1);
    }

    [Fact]
    public void Vermil_shoots_at_once_and_again_with_what_a_held_key_has_gathered()
    {
        Hero hero = Made<Vermil>(Charges, autoCharge: false);
        hero.Down.Add(SKILL0);
        Ticks(2);
        Assert.Equal((1, 1), (Shots(hero, 0), hero.ShootLevel));
        Until(() => hero.PlayerSkills[0].ChargeLevel == 1, within: 4);
        int before = Shots(hero, 0);
        hero.Down.Clear();
        Ticks();
        Assert.Equal((1, 2), (Shots(hero, 0) - before, hero.ShootLevel));
        Ticks(20);
        Hold(hero, 2, SKILL1);
        Assert.Equal(0, Shots(hero, 1));                                  // the other skill waits for the key to come up
        Ticks();
        Assert.Equal(1, Shots(hero, 1));
    }

    /// <summary>A gun's arm stays up for half a second, and keeps nobody from anything else.</summary>
    [Theory]
    [InlineData(SKILL1, NONE, 1, MainStatus.IDLE)]
    [InlineData(DASH, NONE, 0, MainStatus.DASH)]
    [InlineData(SKILL1, DASH, 0, MainStatus.DASH)]                        // he wants something else meanwhile
    public void A_key_struck_right_after_a_shot_or_before_its_skill_is_ready_counts(ButtonId key, ButtonId next, int shots, MainStatus then)
    {
        const int Rests = 1000, Early = 2;
        Hero hero = Made<Vermil>(Charges, r => (r.n_MAGAZINE, r.n_FIRE_SPEED) = (5, Rests), autoCharge: false);
        UpdateTimer rest = hero.PlayerSkills[1].LastUseTimer;
        hero.PlayerSkills[1].LastUseTimer.TimerStart();
        Until(() => rest.GetMillisecond() > Rests - (Early + 1.5f) * GameLogicUpdateManager.m_fFrameLenMS, within: 2);
        hero.Down.Add(SKILL0);
        Ticks();
        hero.Down.Clear();
        Hold(hero, 1, key);
        Assert.Equal((1, 0), (Shots(hero, 0), Shots(hero, 1)));
        if (next != NONE) Hold(hero, 1, next);
        Ticks(key == DASH || next == DASH ? 2 : Early + 1);
        Assert.Equal((shots, then), (Shots(hero, 1), hero.CurMainStatus));
        Ticks(5);
        Assert.Equal(shots, Shots(hero, 1));
    }

    [Fact]
    public void Argil_charges_while_he_rests_and_loses_what_he_cant_fire()
    {
        Hero hero = Made<Argil>(r => (r.n_CHARGE_MAX_LEVEL, r.n_MAGAZINE, r.n_RELOAD) = (2, 1, 60_000), autoCharge: false);
        WeaponStruct pigeon = hero.PlayerSkills[0];
        hero.Down.Add(SKILL0);
        Until(() => pigeon.ChargeLevel == 2, within: 4);
        Assert.Equal(0, pigeon.MagazineRemain);
        hero.LockSkill = true;
        hero.Down.Clear();
        Ticks(2);
        Assert.False(pigeon.ChargeTimer.IsStarted());
        hero.LockSkill = false;
        Hold(hero, 2, SKILL0);
        Assert.True(pigeon.ChargeTimer.IsStarted());
    }

    /// <summary>Whether his cone has just shot or could do so again.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(8)]
    public void Karbo_comes_out_from_behind_his_cape_with_its_key_and_stays_out(int ticks)
    {
        const int Caped = 12611;
        Row(Caped, static r => (r.n_MAGAZINE, r.n_FIRE_SPEED) = (5, 450));
        Hero hero = Made<Karbo>();
        Hold(hero, 1, SKILL1);
        Ticks(ticks);
        Assert.Equal(MainStatus.SKILL, hero.CurMainStatus);
        Hold(hero, 1, SKILL1);
        Ticks(6);
        Assert.Equal(MainStatus.IDLE, hero.CurMainStatus);
    }

    [Fact]
    public void Whoever_lands_in_the_middle_of_a_skill_stands_on_in_it()
    {
        Hero hero = Made<Chamot>();
        Hold(hero, 2, JUMP);
        Until(() => hero.CurMainStatus == MainStatus.FALL, within: 2);
        Hold(hero, 1, SKILL1);
        Ticks(2);
        HumanBase.AnimateId falls = hero.AnimateID;
        Assert.Equal((MainStatus.SKILL, false), (hero.CurMainStatus, hero.IsInGround()));
        Until(hero.IsInGround, within: 1);
        Ticks(1);
        Assert.Equal((MainStatus.SKILL, falls - 1), (hero.CurMainStatus, hero.AnimateID));
    }

    [Fact]
    public void Good_Lid_rises_on_when_he_punches_out_of_a_jump()
    {
        Hero hero = Made<GoodLid>(Charges);
        Hold(hero, 2, JUMP);
        int rises = hero.Velocity.y;
        Hold(hero, 1, SKILL0);
        Assert.Equal((MainStatus.SKILL, true), (hero.CurMainStatus, hero.Velocity.y > rises / 2));
    }

    [Fact]
    public void Celadon_draws_his_blade_on_the_ground_also_when_his_player_strikes_both_keys_at_once()
    {
        Hero hero = Made<Celadon>();
        Hold(hero, 2, JUMP, SKILL0);
        Assert.Equal((MainStatus.SKILL, 0), (hero.CurMainStatus, hero.Controller.LogicPosition.y));
    }

    [Fact]
    public void Good_Lids_punch_out_of_a_jump_is_over_when_he_stands()
    {
        Hero hero = Made<GoodLid>(Charges);
        Hold(hero, 2, JUMP);
        Until(() => hero.CurMainStatus == MainStatus.FALL, within: 2);
        Hold(hero, 1, SKILL0);
        Ticks(2);
        Assert.Equal((1, MainStatus.SKILL, false), (Shots(hero, 0), hero.CurMainStatus, hero.IsInGround()));
        Until(hero.IsInGround, within: 1);
        Ticks(1);
        Assert.Equal((MainStatus.IDLE, -1), (hero.CurMainStatus, hero.CurrentActiveSkill));
    }

    [Fact]
    public void Vermils_scarf_opens_when_he_runs_and_closes_when_he_stands()
    {
        Transform scarf = new SceneObject("ShawlMesh_e").Transform;
        Hero hero = Made<Vermil>(Charges, before: h => scarf.SetParent(h.Transform, false));
        float rolled = scarf.LocalScale.Z;
        hero.Down.Add(RIGHT);
        Ticks(3);
        hero.Down.Clear();
        float most = 0;
        Until(() =>
        {
            most = MathF.Max(most, scarf.LocalScale.Z);
            return most > rolled && scarf.LocalScale.Z == rolled;
        }, within: 2);
        Assert.Equal((0.2f, 1f), (rolled, most));                         // it opened whole, though he had stopped by then
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Vermil_Upstairs_shoots_whenever_his_key_comes_up(bool autoCharge)
    {
        Hero hero = Made<Upstairs>(second: Charges, autoCharge: autoCharge);
        for (int shots = 1; shots < 4; shots++)
        {
            Hold(hero, 2, SKILL1);
            Ticks(16);
            Assert.Equal(shots, Shots(hero, 1));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Basalt_holds_his_fist_back_whatever_the_setting(bool autoCharge)
    {
        Hero hero = Made<Basalt>(Charges, autoCharge: autoCharge);
        Hold(hero, 19, SKILL0);
        Assert.Equal((0, 1), (Shots(hero, 0), hero.PlayerSkills[0].ChargeLevel));
        Ticks();
        Assert.Equal((1, 2, false), (Shots(hero, 0), hero.ShootLevel, hero.PlayerSkills[0].ChargeTimer.IsStarted()));
    }

    [Fact]
    public void Jarra_holds_his_breath_until_the_key_comes_up()
    {
        Transform hand = new SceneObject("L WeaponPoint").Transform;
        Hero hero = Made<Jarra>(Charges, autoCharge: false, before: h => hand.SetParent(h.Transform, false));
        hero.Down.Add(SKILL0);
        Until(() => hero.PlayerSkills[0].ChargeLevel == 1, within: 4);
        Assert.Equal(0, Shots(hero, 0));
        hero.Down.Clear();
        Ticks(4);
        Assert.Equal(1, Shots(hero, 0));
        Until(() => hero.CurrentActiveSkill == -1, within: 2);
        Hold(hero, 1, SKILL0);                                            // a short breath is one, too
        Ticks(4);
        Assert.Equal(2, Shots(hero, 0));

        Until(() => hero.CurrentActiveSkill == -1, within: 2);
        hero.Down.Add(SKILL0);
        Until(() => hero.PlayerSkills[0].ChargeLevel == 1, within: 4);
        Hold(hero, 2, SKILL1);                                            // his other skill begins when its key comes up
        Ticks();
        hero.Down.Clear();
        Ticks(2);
        Assert.Equal((1, 2, true), (hero.CurrentActiveSkill, Shots(hero, 0), hero.PlayerSkills[0].ChargeTimer.IsStarted()));
        Until(() => hero.CurrentActiveSkill == -1, within: 2);
        Hold(hero, 1, SKILL0);
        Ticks(4);
        Assert.Equal(3, Shots(hero, 0));
    }

    [Fact]
    public void Who_is_hit_on_the_way_up_holds_Celadon_for_a_moment_and_no_lower()
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = Made<CeladonHarbour>(HitsByBody);
        (float alone, float held) = (Top(null), Top(Put(0, 2.5f, 1)));
        Assert.Equal(alone, held, 0.4f);

        float Top(Target? foe)
        {
            float top = 0, still = 0;
            Hold(hero, 2, SKILL0);
            Until(() =>
            {
                if (hero.Animator.animator.Speed == 0) still += 1 / 60f;
                top = MathF.Max(top, hero.Transform.Position.Y);
                return hero.CurMainStatus == MainStatus.FALL;
            }, within: 3);
            Assert.InRange(still, foe is null ? 0 : 0.15f, foe is null ? 0 : 0.3f);
            Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 3);
            return top;
        }
    }

    [Fact]
    public void Basalts_lights_go_on_while_he_does_something_else()
    {
        Model<CollideBullet>("lamp", 6);
        Hero hero = Made<Basalt>(second: r =>
            (r.s_MODEL, r.n_NUM_SHOOT, r.f_DISTANCE, r.s_FIELD) = ("lamp", 4, 2, "0,0,1,1,1,9000,300"));
        hero.direction = CharacterDirection.LEFT;
        Block(-5, 0, 1, 1);                                               // the last two stand on a stair
        Block(-7, 1, 1, 2);
        Hold(hero, 1, SKILL1);
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 2);
        Hold(hero, 12, RIGHT);
        CollideBullet[] lamps = [.. Scenes.FindAll<CollideBullet>().Where(b => b.IsActivate).OrderBy(b => b.Transform.Position.X)];
        Vector2[] lit = [.. lamps.Select(b => new Vector2(b.Transform.Position.X, b.Transform.Position.Y))];
        Assert.Equal([new(-7.25f, 2), new(-5.25f, 0.5f), new(-3.25f, 0), new(-1.25f, 0)], lit);
        Assert.Equal((1, true), (Shots(hero, 1), hero.Controller.LogicPosition.x > 0));

        SceneObject ferry = Block(-3.25f, -1, 1, 2);
        ferry.Transform.Position += Vector3.UnitX;
        Fight.Now.Bullets.AddRange(lamps.Except(Fight.Now.Bullets));
        new Riders(ferry).Carry(Vector3.UnitX, null);
        Assert.Equal([-7.25f, -5.25f, -2.25f, -1.25f], lamps.Select(b => b.Transform.Position.X));
        lamps[2].Active(new Vector3(-2.25f, 1, 0), default, 0);           // one that hangs above the deck
        ferry.Transform.Position += Vector3.UnitX;
        new Riders(ferry).Carry(Vector3.UnitX, null);
        Assert.Equal([-7.25f, -5.25f, -1.25f, -1.25f], lamps.Select(b => b.Transform.Position.X));

        Ticks(6);
        Hold(hero, 2, JUMP);
        Hold(hero, 2, SKILL1);
        Assert.Equal(1, Shots(hero, 1));                                  // not in the air
    }

    [Fact]
    public void Zaffers_lightning_strikes_on_when_he_is_stunned()
    {
        Model<CollideBullet>("bolt", 8);
        Hero hero = Made<ZafferThunder>(second: r => (r.s_MODEL, r.s_FIELD) = ("bolt", "0,0,1,1,1,9000,300"));
        Hold(hero, 1, SKILL1);
        Until(() => Bolts().Length == 2, within: 1);
        hero.SetStun(true, false);
        Ticks(12);
        Assert.Equal([-5.2f, -3.8f, -2.2f, -0.8f, 0.8f, 2.2f, 3.8f, 5.2f], Bolts());

        static float[] Bolts() => [.. Scenes.FindAll<CollideBullet>().Where(b => b.IsActivate).Select(b => MathF.Round(b.Transform.Position.X, 1)).Order()];
    }

    [Fact]
    public void Celadon_leaps_from_the_ground_and_comes_down_free()
    {
        Hero hero = Made<Celadon>();
        Hold(hero, 2, SKILL0);
        Assert.Equal((1, MainStatus.SKILL, 0), (Shots(hero, 0), hero.CurMainStatus, hero.Controller.LogicPosition.y));
        float top = 0;
        Until(() =>
        {
            top = MathF.Max(top, hero.Transform.Position.Y);
            return hero.CurMainStatus == MainStatus.FALL;
        }, within: 3);
        Assert.InRange(top, 2, 6);
        Assert.Equal(0, hero.Velocity.x);
        Hold(hero, 2, SKILL1);                                            // no thump in the air
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 3);
        Assert.Equal((0, -1, false), (Shots(hero, 1), hero.CurrentActiveSkill, hero.IgnoreGravity));
        Hold(hero, 2, SKILL1);
        Until(() => Shots(hero, 1) == 1, within: 1);
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 2);
    }

    /// <summary>Counts its hits and stays.</summary>
    private sealed class Target : StageObjBase
    {
        public int Hits;

        public override int Hurt(HurtPassParam hit)
        {
            Hits++;
            return Hp;
        }
    }

    private static Target Put(float x, float y, float height)
    {
        var body = new SceneObject("foe") { Layer = Layers.Number("Enemy") };
        body.Transform.Position = new(x, y, 0);
        body.Add<BoxCollider2D>().Size = new(1, height);
        Target foe = body.Add<Target>();
        body.Add<StageObjParam>().tLinkSOB = foe;
        (foe.sNetSerialID, foe.Hp, foe.MaxHp) = ($"foe{x}", 1000, 1000);
        foe.selfBuffManager.Init(foe);
        return foe;
    }

    [Fact]
    public void Celadons_thump_hits_everybody_around()
    {
        StageHelper.Instance.bEnemyActive = true;
        Model<BasicBullet>("thump", 2);
        Hero hero = Made<Celadon>(second: r =>
            (r.s_MODEL, r.n_SPEED, r.f_DISTANCE, r.f_RANGE, r.n_EFFECT, r.f_EFFECT_X) = ("thump", 12, 0.3f, 3, 1, 100));
        Target[] near = [Put(-2.5f, 0.5f, 1), Put(2.5f, 0.5f, 1), Put(1, 2.5f, 1)];
        Target far = Put(5, 0.5f, 1);
        Hold(hero, 2, SKILL1);
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 2);
        Assert.All(near, f => Assert.Equal(1, f.Hits));
        Assert.Equal(0, far.Hits);
    }

    [Fact]
    public void Each_hit_of_Celadons_leap_holds_her_and_the_fifth_ends_it()
    {
        StageHelper.Instance.bEnemyActive = true;
        WEAPON_TABLE ladle = Data.WEAPON_TABLE_DICT[4] = new() { n_ID = 4, n_TYPE = (int)WeaponType.Melee, s_MODEL = "ladle" };
        Hero hero = Made<Celadon>(r => (r.n_FIRE_SPEED, r.n_USE_DEFAULT_WEAPON, r.n_TYPE, r.n_EFFECT, r.f_EFFECT_X) = (50, 0, 2, 1, 100), before: h =>
        {
            h.PlayerSkills[0].WeaponData = ladle;
            new SceneObject("SkillWeapon0").Transform.SetParent(h.Transform, false);
        });
        Target foe = Put(1.5f, 3, 6);
        Hold(hero, 2, SKILL0);
        float held = 0;
        Until(() =>
        {
            if (hero.Animator.animator.Speed == 0) held += 1 / 60f;
            return hero.CurMainStatus == MainStatus.FALL;
        }, within: 4);
        Assert.Equal(5, foe.Hits);
        Assert.InRange(held, 0.5f, 0.9f);
        Ticks(2);
        Assert.Equal((false, false, 1f), (hero.PlayerSkills[0].MeleeBullet!.IsActivate, hero.IsHitStop, hero.Animator.animator.Speed));
    }

    [Fact]
    public void Her_rival_goes_up_with_Celadon_and_is_free_again()
    {
        const int Carries = 112, KnocksOut = 108;
        Data.CONDITION_TABLE_DICT[Carries] = new() { n_ID = Carries, n_EFFECT = KnocksOut, n_MAX_STACK = 1, n_DURATION = 1 };
        StageHelper.Instance.bEnemyActive = true;
        Data.WEAPON_TABLE_DICT[4] = new() { n_ID = 4, n_TYPE = (int)WeaponType.Melee, s_MODEL = "ladle" };
        Hero hero = Made<Celadon>(r => (r.n_FIRE_SPEED, r.n_USE_DEFAULT_WEAPON, r.n_TYPE, r.n_EFFECT, r.f_EFFECT_X) = (50, 0, 2, 1, 1), before: h =>
        {
            h.PlayerSkills[0].WeaponData = Data.WEAPON_TABLE_DICT[4];
            new SceneObject("SkillWeapon0").Transform.SetParent(h.Transform, false);
        });
        Hero rival = Arrive(1.5f, before: h => (h.UserID, h.sPlayerID) = ("rival", "rival"));
        rival.SceneObject.Layer = Layers.Number("Enemy");
        rival.SceneObject.GetOrAdd<StageObjParam>().tLinkSOB = rival;
        foreach (Hero one in (Hero[])[hero, rival])
            if (!Fight.Now.Players.Contains(one)) Fight.Now.Players.Add(one);
        Hold(hero, 2, SKILL0);
        float top = 0;
        Until(() =>
        {
            top = MathF.Max(top, rival.Transform.Position.Y);
            return hero.CurMainStatus == MainStatus.FALL;
        }, within: 4);
        Assert.InRange(top, 1, 6);
        Until(() => rival is { CurMainStatus: MainStatus.IDLE, IsJacking: false, LockInput: false, Transform.Parent: null }, within: 3);
    }

    /// <summary>What a row can fire by that name.</summary>
    private static void Model<T>(string name, int count) where T : PoolBaseObject, new() => PoolManager.Instance.CreatePoolBaseLocal(new SceneObject(name).Add<T>(), name, count);

    private static void HitsByBody(SKILL_TABLE row) =>
        (row.n_TYPE, row.n_MAGAZINE, row.s_FIELD, row.n_DAMAGE_COUNT, row.n_EFFECT, row.f_EFFECT_X) = (5, 5, "0,0,1,4,2,-1,900", 1, 1, 100);

    [Fact]
    public void Tinna_rushes_through_foes_and_hits_each_once()
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = Made<Tinna>(second: HitsByBody);
        Target[] inTheWay = [Put(3, 0.5f, 1), Put(5, 0.5f, 1)];
        Target above = Put(3, 5, 1);
        Hold(hero, 1, SKILL1);
        Assert.Equal(0, Shots(hero, 1));                                  // she pays when she lets fly
        Until(() => hero.CurrentActiveSkill == -1, within: 3);
        Assert.Equal((1, 0), (Shots(hero, 1), above.Hits));
        Assert.All(inTheWay, f => Assert.Equal(1, f.Hits));
        Assert.InRange(hero.Transform.Position.X, 3, 8);
        Assert.False(hero.BulletCollider!.IsActivate);
    }

    [Fact]
    public void Marl_swings_three_times_and_only_on_the_ground()
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = Made<Marl>(HitsByBody);
        Target foe = Put(4, 0.5f, 1);
        foe.SceneObject.Get<BoxCollider2D>()!.Size = new(12, 1);          // he walks on as he swings
        Hold(hero, 2, SKILL0);
        Ticks();
        Until(() => hero.CurrentActiveSkill == -1, within: 8);
        Assert.Equal((3, 1), (foe.Hits, Shots(hero, 0)));
        Hold(hero, 2, JUMP);
        Hold(hero, 2, SKILL0);
        Ticks();
        Assert.Equal(1, Shots(hero, 0));
    }

    [Theory]
    [InlineData(CharacterDirection.RIGHT)]
    [InlineData(CharacterDirection.LEFT)]
    public void Madras_line_cracks_only_where_she_looks(CharacterDirection facing)
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = Made<Madra>(r =>
        {
            HitsByBody(r);
            r.s_FIELD = "0,1.9,1,3.8,1.8,-1,900";
        });
        hero.direction = facing;
        Target ahead = Put(3 * (int)facing, 0.5f, 1), behind = Put(-2 * (int)facing, 0.5f, 1);
        Hold(hero, 2, SKILL0);
        Ticks();
        Until(() => hero.CurrentActiveSkill == -1, within: 3);
        Assert.Equal((1, 0, 1), (ahead.Hits, behind.Hits, Shots(hero, 0)));
    }

    [Fact]
    public void Chamots_coal_hops_along_the_street_and_through_foes()
    {
        StageHelper.Instance.bEnemyActive = true;
        Model<HoppingBullet>("coal", 2);
        Hero hero = Made<Chamot>(second: r =>
            (r.s_MODEL, r.n_SPEED, r.f_DISTANCE, r.n_THROUGH, r.n_THROUGH_DAMAGE, r.n_EFFECT, r.f_EFFECT_X) = ("coal", 9, 18, 400, 100, 1, 100));
        Target[] onTheWay = [Put(4, 0.5f, 1), Put(9, 0.5f, 1)];
        Hold(hero, 2, SKILL1);
        Ticks();
        int hops = 0;
        float last = 0, before = 0;
        Until(() =>
        {
            if (Scenes.FindAll<HoppingBullet>().FirstOrDefault(b => !b.bIsEnd) is not { } coal) return hops > 0;
            float height = coal.Transform.Position.Y;
            if (last < before && height > last) hops++;
            (before, last) = (last, height);
            return false;
        }, within: 4);
        Assert.InRange(hops, 2, 5);
        Assert.All(onTheWay, f => Assert.Equal(1, f.Hits));
    }

    [Fact]
    public void The_doorbell_rises_into_foes_once_for_each_dash()
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = Made<Doorbell>(second: r =>
        {
            HitsByBody(r);
            r.n_RELOAD = 0;
        });
        Target above = Put(1.5f, 3, 1);
        Hold(hero, 1, SKILL1);
        float top = Rises(hero);
        Assert.Equal((1, 1), (above.Hits, Shots(hero, 1)));
        Assert.InRange(top, 1.5f, 5);
        Hold(hero, 2, SKILL1);                                            // no dash is left in the air
        Assert.Equal(1, Shots(hero, 1));
    }

    [Fact]
    public void The_bell_gains_nothing_from_the_jump_out_of_which_it_rises()
    {
        Hero hero = Made<Doorbell>(second: HitsByBody);
        Hold(hero, 2, JUMP);
        Hold(hero, 1, SKILL1);
        Assert.Equal((MainStatus.SKILL, true), (hero.CurMainStatus, hero.Velocity.y <= 0));
    }

    [Fact]
    public void The_evening_set_vanishes_through_foes_and_falls_thrice_as_fast()
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = Made<Evening>(HitsByBody, r => r.n_MAGAZINE = 5);
        Target foe = Put(3, 0.5f, 1);
        Hold(hero, 2, SKILL0);
        Until(() => hero.CurrentActiveSkill == -1, within: 3);
        Assert.Equal((1, 1), (foe.Hits, Shots(hero, 0)));
        Assert.True(hero.Transform.Position.X > 4);
        hero.Down.UnionWith([JUMP, RIGHT]);
        Ticks(5);
        hero.Down.Remove(RIGHT);
        Hold(hero, 1, SKILL1);
        Assert.Equal(3000, hero.Motion.GravityMultiplier.i);
        float falls = hero.Transform.Position.X;
        Until(() => Shots(hero, 1) == 1, within: 2);
        Until(() => hero.CurrentActiveSkill == -1, within: 3);
        Assert.Equal(1000, hero.Motion.GravityMultiplier.i);
        Assert.InRange(hero.Transform.Position.X - falls, 0, 0.5f);       // he doesn't slide on
    }

    [Fact]
    public void Tile_wings_hop_and_then_rush_through_foes()
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = Made<TileWings>(Charges, HitsByBody);
        Target foe = Put(4, 0.8f, 1);
        Hold(hero, 2, SKILL1);
        Assert.Equal(0, Shots(hero, 1));                                  // whoever is hit on the hop pays nothing
        Until(() => hero.CurMainStatus == MainStatus.FALL, within: 3);
        Assert.Equal((1, 1), (foe.Hits, Shots(hero, 1)));
        Assert.InRange(hero.Transform.Position.X, 5, 14);
    }

    [Theory]
    [InlineData(false, 1.5f)]
    [InlineData(true, 0)]
    public void Front_gate_hops_off_the_street_but_hangs_in_the_air_and_rushes_level(bool jumps, float hop)
    {
        Hero hero = Made<FrontGate>(second: HitsByBody);
        if (jumps) Hold(hero, 6, JUMP);
        float Height() => hero.Controller.LogicPosition.vec3.Y;
        float street = Height();
        Hold(hero, 1, SKILL1);
        Assert.Equal(1, Shots(hero, 1));                                  // also if it is cut short
        List<float> heights = [];
        Until(() =>
        {
            if (hero.Velocity.x > 2 * Motion.DashSpeed) heights.Add(Height() - street);
            return hero.CurMainStatus == MainStatus.FALL;
        }, within: 3);
        Assert.InRange(heights[^1], hop - 0.3f, hop + 0.3f);
        Assert.Equal(heights[1], heights[^1], 2);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sepion_comes_down_from_his_leap_as_he_cuts_but_hangs_if_he_was_in_the_air(bool jumps)
    {
        Hero hero = Made<Sepion>(second: HitsByBody);
        if (jumps)
        {
            Hold(hero, 1, JUMP);
            Ticks(3);
        }
        Hold(hero, 1, SKILL1);
        Until(() => hero.CurSubStatus == SubStatus.SKILL1_1, within: 1);
        float height = hero.Transform.Position.Y;
        Assert.True(height > 0.5f);
        Ticks(8);
        if (jumps) Assert.Equal(height, hero.Transform.Position.Y, 0.2f);
        else Assert.True(hero.Transform.Position.Y < height - 0.4f);
    }

    [Fact]
    public void Whoever_has_a_gun_on_each_arm_stands_for_a_full_charge()
    {
        Hero hero = Made<TwoForks>(Charges);
        Hold(hero, 2, SKILL0);
        Until(() => hero.PlayerSkills[0].ChargeLevel == 2, within: 4);
        hero.Down.Add(RIGHT);
        Ticks(4);
        Hold(hero, 1, SKILL0);
        Ticks();
        float stands = hero.Transform.Position.X;
        Ticks(3);
        Assert.Equal((stands, MainStatus.SKILL), (hero.Transform.Position.X, hero.CurMainStatus));
        Until(() => hero.Transform.Position.X > stands + 0.5f, within: 1);
    }

    [Fact]
    public void Kermes_rises_through_foes_from_the_ground_alone()
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = Made<Kermes>(second: HitsByBody);
        Target above = Put(1, 3, 1);
        Hold(hero, 2, SKILL1);
        float top = Rises(hero);
        Assert.Equal((1, 1), (above.Hits, Shots(hero, 1)));
        Assert.InRange(top, 3, 5);
        Hold(hero, 2, SKILL1);
        Assert.Equal(1, Shots(hero, 1));
    }

    [Fact]
    public void A_sweet_flies_straight_up_wherever_he_aims()
    {
        Model<BasicBullet>("sweet", 2);
        Hero hero = Made<SweetDay>(r => (r.s_MODEL, r.n_SPEED, r.f_DISTANCE, r.n_MAGAZINE) = ("sweet", 9, 3, 5));
        Hold(hero, 2, SKILL0);
        Until(() => Scenes.FindAll<BasicBullet>().Any(b => !b.bIsEnd), within: 2);
        Assert.Equal(Vector3.UnitY, Scenes.FindAll<BasicBullet>().First(b => !b.bIsEnd).Direction);
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 3);
        Assert.Equal(1, Shots(hero, 0));
    }

    [Fact]
    public void Kaolins_feather_flies_at_once_and_his_pillow_when_he_has_swung_it()
    {
        Hero hero = Made<Kaolin>(r => r.n_MAGAZINE = 5, r => r.n_MAGAZINE = 5);
        Hold(hero, 2, SKILL0);
        Ticks();
        Assert.Equal(1, Shots(hero, 0));
        Until(() => hero.CurrentActiveSkill == -1, within: 3);
        Hold(hero, 2, SKILL1);
        Ticks(3);
        Assert.Equal(0, Shots(hero, 1));
        Until(() => Shots(hero, 1) == 1, within: 2);
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 2);
    }

    [Fact]
    public void Two_storms_cost_as_much_as_one()
    {
        const int SecondStorm = Skill + 5, Opens = 1171;
        Row(SecondStorm, r => r.n_MAGAZINE = 5);
        Data.CONDITION_TABLE_DICT[Opens] = new() { n_ID = Opens, n_EFFECT = 1000, f_EFFECT_X = SecondStorm, n_LINK = SecondStorm, n_MAX_STACK = 1, n_DURATION = 2 };
        Hero hero = Made<Sienna>(r => (r.n_MAGAZINE, r.s_COMBO, r.n_COMBO_SKILL) = (5, $"1,{Opens},1", SecondStorm));
        void Storm()
        {
            Hold(hero, 2, SKILL0);
            Until(() => hero.CurrentActiveSkill == -1, within: 3);
        }
        Storm();
        Assert.Equal((0, 1), (Shots(hero, 0), hero.PlayerSkills[0].Reload_index));
        Storm();
        Assert.Equal((1, 0), (Shots(hero, 0), hero.PlayerSkills[0].Reload_index));
        Storm();
        Until(() => hero.PlayerSkills[0].Reload_index == 0, within: 3);   // she waited too long
        Assert.Equal(2, Shots(hero, 0));
    }

    /// <summary>A condition that opens a row for so many seconds.</summary>
    private static void Opens(int condition, int row, int seconds) =>
        Data.CONDITION_TABLE_DICT[condition] = new() { n_ID = condition, n_EFFECT = 1000, f_EFFECT_X = row, n_LINK = row, n_MAX_STACK = 1, n_DURATION = seconds };

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void In_a_duel_Levada_spins_where_the_rival_is_whom_her_loaf_has_met(bool isDuel)
    {
        const int Spin = Skill + 5, Opened = 1151, Away = 6, Mark = 35;
        StageHelper.Instance.bEnemyActive = true;
        Model<BasicBullet>("loaf", 2);
        Row(Spin, HitsByBody);
        Opens(Opened, Spin, 3);
        Data.CONDITION_TABLE_DICT[Mark] = new() { n_ID = Mark, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.DEBUFF_MARKED, n_MAX_STACK = 1, n_DURATION = 5 };
        Hero hero = Made<Levada>(r => (r.s_MODEL, r.n_SPEED, r.f_DISTANCE, r.n_MAGAZINE, r.n_EFFECT, r.f_EFFECT_X, r.s_COMBO, r.n_COMBO_SKILL) = ("loaf", 14, 10, 5, 1, 1, $"1,{Opened},1", Spin));
        StageRun.Current = new() { IsPvp = isDuel };
        Target rival = Put(Away, 0.5f, 2);
        rival.AimTransform = rival.Transform;
        Hold(hero, 2, SKILL0);
        Until(() => rival.Hits == 1 && hero.CurrentActiveSkill == -1, within: 3);
        Assert.Equal(isDuel, rival.selfBuffManager.CheckHasEffectByCONDITIONID(Mark, 0));
        Hold(hero, 2, SKILL0);
        Until(() => hero.CurrentActiveSkill == -1, within: 3);
        Assert.InRange(hero.Transform.Position.X, isDuel ? Away - 1 : -1, isDuel ? Away + 1 : 1);
    }

    [Fact]
    public void Only_the_last_of_three_steps_costs()
    {
        const int Next = Skill + 5, Last = Skill + 6, OpensNext = 171, OpensLast = 172;
        Row(Last, _ => { });
        Row(Next, r => (r.s_COMBO, r.n_COMBO_SKILL) = ($"1,{OpensLast},1", Last));
        Opens(OpensNext, Next, 3);
        Opens(OpensLast, Last, 3);
        Hero hero = Made<HeavyPost>(r => (r.n_MAGAZINE, r.s_COMBO, r.n_COMBO_SKILL) = (1, $"1,{OpensNext},1", Next));
        WeaponStruct parcels = hero.PlayerSkills[0];
        foreach ((int left, int open) in (ReadOnlySpan<(int, int)>)[(1, 1), (1, 2), (0, 0)])
        {
            Hold(hero, 1, SKILL0);
            Ticks(2);
            Until(() => hero.CurrentActiveSkill == -1, within: 3);
            Assert.Equal((left, open), ((int)parcels.MagazineRemain, parcels.Reload_index));
        }
    }

    [Theory]
    [InlineData("waits")]
    [InlineData("rams")]
    [InlineData("shoots")]
    [InlineData("is stunned")]
    [InlineData("falls")]
    public void A_shield_is_paid_for_once_and_ends_with_his_next_act(string act)
    {
        (Hero hero, SceneObject lid) = WithLid();
        Hold(hero, 2, SKILL1);
        Until(() => lid.IsOn && hero.CurrentActiveSkill == -1, within: 1.5f);
        Assert.Equal(0, Shots(hero, 1));
        if (act == "rams")
        {
            Hold(hero, 2, SKILL1);
            Ticks(5);
            Assert.True(lid.IsOn); // he rams with it
            Until(() => hero.CurrentActiveSkill == -1, within: 1);
            Assert.True(lid.IsOn); // and stands behind it again
        }
        if (act == "shoots") Hold(hero, 1, SHOOT);
        if (act == "is stunned") hero.SetStun(true, false);
        if (act == "falls") hero.PlayerDead(false);
        Until(() => !lid.IsOn, within: act is "waits" or "rams" ? 4 : 0.1f);
        Ticks(20);
        Assert.Equal(1, Shots(hero, 1));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(3, true)]
    public void Whoever_has_learnt_to_stay_stands_still_behind_his_lid_until_he_rams(int learnt, bool stays)
    {
        (Hero hero, SceneObject lid) = WithLid(learnt);
        Hold(hero, 2, SKILL1);
        Ticks(10);
        float at = hero.Transform.Position.X;
        Hold(hero, 10, RIGHT);
        Assert.Equal((stays, true), (hero.Transform.Position.X == at, lid.IsOn));
        at = hero.Transform.Position.X;
        Hold(hero, 2, SKILL1);
        Until(() => hero.Transform.Position.X > at + 2, within: 1);
    }

    private (Hero Hero, SceneObject Lid) WithLid(int learnt = 0)
    {
        const int Ram = Second + 2, Opened = 191;
        Row(Ram, HitsByBody);
        Opens(Opened, Ram, 4);
        SceneObject lid = new("Lid");
        Hero hero = Made<Saggar>(second: r =>
        {
            HitsByBody(r);
            (r.s_COMBO, r.n_COMBO_SKILL) = ($"1,{Opened},1", Ram);
        }, before: h =>
        {
            lid.Transform.SetParent(h.Transform, false);
            h.PlayerSkills[1].EnhanceEXIndex = learnt;
        });
        hero.Control!.SlotsReady();
        return (hero, lid);
    }

    [Fact]
    public void Nobody_hides_behind_a_cape_for_nothing()
    {
        const int Caped = 12611;
        Row(Caped, r => (r.n_MAGAZINE, r.n_FIRE_SPEED) = (5, 450));
        Hero hero = Made<Karbo>();
        Hold(hero, 2, SKILL1);
        Assert.True(hero.Control!.GuardCalculate(new()));
        Ticks();
        Hold(hero, 2, SKILL1);
        Until(() => hero.CurrentActiveSkill == -1, within: 1);
        Assert.Equal((1, false), (Shots(hero, 1), hero.Control.GuardCalculate(new())));
    }

    [Fact]
    public void A_cone_without_a_cape_shoots_on_until_it_is_put_out()
    {
        const int Alone = 12612, Choice = 3;
        Row(Alone, r => (r.n_MAGAZINE, r.n_FIRE_SPEED) = (5, 450));
        Hero hero = Made<Karbo>(before: h => h.PlayerSkills[1].EnhanceEXIndex = Choice);
        Hold(hero, 2, SKILL1);
        Until(() => Shots(hero, 1) == 2, within: 2);
        Hold(hero, 2, SKILL1);
        Ticks(30);
        Assert.Equal((2, -1), (Shots(hero, 1), hero.CurrentActiveSkill));
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Who_is_gilded_leaps_once_more_unless_he_is_nailed_to_the_spot(bool isGilded, bool isNailed)
    {
        const int Gold = 371;
        Data.CONDITION_TABLE_DICT[Gold] = new() { n_ID = Gold, n_EFFECT = 1, n_MAX_STACK = 1, n_DURATION = 20 };
        Hero hero = Made<GoldLeaf>(second: r => r.n_CONDITION_ID = Gold);
        if (isGilded) hero.selfBuffManager.AddBuff(Gold, 0, 0, 0);
        float Leap(params ButtonId[] keys)
        {
            float from = hero.Transform.Position.Y;
            Hold(hero, 4, keys);
            Until(() => hero.CurMainStatus is MainStatus.FALL or MainStatus.IDLE, within: 2);
            return hero.Transform.Position.Y - from;
        }
        Leap(JUMP);
        hero.Down.Add(UP);
        Ticks(2);
        Assert.InRange(Leap(DASH), 2, 5);
        if (isNailed) hero.SetNoMove(true, false);
        // Without another one he only flies on a little.
        Assert.InRange(Leap(JUMP), isGilded && !isNailed ? 2 : -9, isGilded && !isNailed ? 5 : 0.5f);
        Assert.InRange(Leap(DASH), -9, 0.5f);
    }

    [Fact]
    public void With_the_classic_jump_his_dash_up_is_over_when_its_key_comes_up()
    {
        Hero hero = Made<GoldLeaf>();
        hero.PlayerSetting.JumpClassic = 1;
        Hold(hero, 4, JUMP);
        hero.Down.Add(UP);
        Hold(hero, 3, DASH);
        Assert.Equal(MainStatus.SKILL, hero.CurMainStatus);
        Ticks(2);
        Assert.Equal((MainStatus.FALL, true), (hero.CurMainStatus, hero.Velocity.y <= 0));
    }

    [Fact]
    public void Whoever_points_up_and_aside_dashes_aside()
    {
        Hero hero = Made<GoldLeaf>();
        hero.Down.UnionWith([JUMP, UP, RIGHT]);
        Ticks(6);
        Hold(hero, 1, DASH);
        Assert.Equal(MainStatus.AIRDASH, hero.CurMainStatus);
    }

    [Fact]
    public void Steam_lifts_him_when_he_has_no_jump_left_and_only_once()
    {
        Hero hero = Made<TeaSet>(Charges);
        float Rise()
        {
            hero.Down.Add(JUMP);
            Ticks(2);
            hero.Down.Clear();
            float from = hero.Transform.Position.Y;
            Until(() => hero.CurMainStatus == MainStatus.FALL, within: 2);
            return hero.Transform.Position.Y - from;
        }
        Rise();
        Assert.Equal(1, hero.Jump.Count);
        Rise();
        Assert.Equal(2, hero.Jump.Count);
        Assert.InRange(Rise(), 1, 5);
        Assert.Equal((3, false), (hero.Jump.Count, hero.IgnoreGravity));
        Assert.InRange(Rise(), -2, 0);                                    // that was all
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 3);
    }

    [Fact]
    public void Sienna_rains_where_she_lands()
    {
        Hero hero = Made<Sienna>(second: r => r.n_MAGAZINE = 5);
        hero.Down.Add(JUMP);
        Ticks(5);
        Hold(hero, 1, SKILL1);
        Until(() => hero.Velocity.y < 0, within: 2);
        Assert.Equal((MainStatus.SKILL, 1), (hero.CurMainStatus, Shots(hero, 1)));
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 3);
        Assert.Equal(0, hero.Transform.Position.Y, 0.1f);
    }

    [Theory]
    [InlineData("TinnaLamp", 2)]
    [InlineData("TopShelf", 1)]
    [InlineData("SiennaHarbour", 1)]
    [InlineData("Pastella", 1)]
    public void Whoever_comes_near_while_a_rush_ends_is_hit_too(string name, int halts)
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = name switch
        {
            "TopShelf" => Made<TopShelf>(Reaches),
            "SiennaHarbour" => Made<SiennaHarbour>(Reaches),
            "Pastella" => Made<Pastella>(second: Reaches),
            _ => Made<TinnaLamp>(Reaches),
        };
        Target early = Put(3, 0.5f, 2);
        Hold(hero, 1, name == "Pastella" ? SKILL1 : SKILL0);
        Until(() => hero.Transform.Position.X > 3, within: 2);
        Until(() => hero.Velocity.x == 0, within: 2);
        Ticks(halts);
        Target late = Put(hero.Transform.Position.X, 0.5f, 2);
        Until(() => hero.CurrentActiveSkill == -1, within: 2);
        Assert.Equal((1, 1), (early.Hits, late.Hits));

        static void Reaches(SKILL_TABLE row)
        {
            HitsByBody(row);
            row.f_DISTANCE = 7;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_rush_where_aimed_has_an_end_only_for_those_it_meets(bool meets)
    {
        const int Burst = 10013;
        StageHelper.Instance.bEnemyActive = true;
        Model<CollideBullet>("burst", 2);
        Row(Burst, r =>
        {
            HitsByBody(r);
            (r.s_MODEL, r.s_FIELD) = ("burst", "1,0,.9,3,0,300,900");
        });
        Hero hero = Made<SinopaOverfired>(second: r =>
        {
            HitsByBody(r);
            (r.f_DISTANCE, r.n_LINK_SKILL) = (6, Burst);
        });
        Target foe = Put(meets ? 4 : -4, 0.5f, 2);
        Hold(hero, 1, SKILL1);
        Ticks();
        Until(() => hero.CurrentActiveSkill == -1, within: 4);
        Assert.Equal((meets ? 2 : 0, 1, false), (foe.Hits, Shots(hero, 1), hero.IgnoreGravity));
        Assert.InRange(hero.Transform.Position.X, meets ? 2 : 4, meets ? 5 : 9);
    }

    /// <summary>He may stand on it.</summary>
    [Fact]
    public void A_drawer_that_nothing_hurts_stops_no_rush()
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = Made<Krakel>(second: r =>
        {
            HitsByBody(r);
            r.f_DISTANCE = 6;
        });
        Drawer drawer = new SceneObject("drawer").Add<Drawer>();
        (drawer.AllowAutoAim, drawer.Hp, drawer.MaxHp) = (false, 1000, 1000);
        Put(0, 0.5f, 2).SceneObject.Get<StageObjParam>()!.tLinkSOB = drawer;
        Target foe = Put(4, 0.5f, 2);
        Hold(hero, 1, SKILL1);
        Until(() => foe.Hits == 1, within: 2);
    }

    private sealed class Drawer : EnemyControllerBase
    {
        public override bool CanBeCrushed => false;
        public override int Hurt(HurtPassParam hit) => Hp;
    }

    /// <summary>Whoever holds a key since the rush goes on as soon as there is nobody left to knead.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Levada_kneads_on_for_as_long_as_somebody_is_there(bool stays)
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = Made<Levada>(second: r =>
        {
            HitsByBody(r);
            r.f_DISTANCE = 6;
        });
        Target foe = Put(4, 0.5f, 2);
        Hold(hero, 1, SKILL1);
        Until(() => foe.Hits == 1, within: 2);
        hero.Down.Add(RIGHT);
        if (!stays) foe.Hp = 0;
        int since = GameLogicUpdateManager.GameFrame;
        Until(() => hero.CurrentActiveSkill == -1, within: 3);
        float lasted = (GameLogicUpdateManager.GameFrame - since) * GameLogicUpdateManager.m_fFrameLen;
        if (stays) Assert.True(lasted > 0.6f, $"{lasted}");
        else Assert.InRange(lasted, 0.3f, 0.55f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Krakel_stands_before_whom_he_has_caught_until_one_of_them_is_done(bool stays)
    {
        const int Crack = 10013;
        StageHelper.Instance.bEnemyActive = true;
        Model<CollideBullet>("crack", 5);
        Row(Crack, r =>
        {
            HitsByBody(r);
            (r.s_MODEL, r.s_FIELD) = ("crack", "0,0,.9,2,2,120,900");
        });
        Hero hero = Made<Krakel>(second: r =>
        {
            HitsByBody(r);
            (r.f_DISTANCE, r.n_LINK_SKILL) = (7, Crack);
        });
        const float At = 4;
        Target foe = Put(At, 0.5f, 0.6f);
        Hold(hero, 1, SKILL1);
        Until(() => foe.Hits == 2, within: 2);
        Ticks();
        Assert.InRange(hero.Transform.Position.X, At - 2, At - 0.8f);
        if (!stays) foe.Hp = 0;
        Until(() => hero.CurrentActiveSkill == -1, within: stays ? 4 : 1.4f);
        Assert.Equal(stays ? 5 : 2, foe.Hits);
    }

    [Fact]
    public void Whoever_holds_down_stays_on_guard_whatever_else_he_holds()
    {
        Hero hero = Made<LongReach>();
        Hold(hero, 2, SKILL1);
        Hold(hero, 8, DOWN, RIGHT);
        Assert.Equal(1, hero.CurrentActiveSkill);
        Hold(hero, 3, RIGHT);
        Assert.Equal(-1, hero.CurrentActiveSkill);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void In_the_air_Trass_comes_down_before_her_skill_is_over(bool answers)
    {
        Hero hero = answers ? Made<LongReach>() : Made<Trass>();
        Hold(hero, 4, JUMP);
        Hold(hero, 2, answers ? SKILL1 : SKILL0);
        if (answers)
        {
            Assert.True(hero.Control!.GuardCalculate(new()));
            Hold(hero, 2, SKILL1);
        }
        float high = hero.Transform.Position.Y;
        Until(() => hero.Transform.Position.Y < high - 0.3f, within: 1.5f);
        Assert.Equal(answers ? 1 : 0, hero.CurrentActiveSkill);
    }

    [Fact]
    public void A_shot_in_passing_goes_off_like_a_full_charge_and_stops_nobody()
    {
        Hero hero = Made<VermilSweep>();
        Hold(hero, 2, SKILL0, RIGHT);
        Hold(hero, 1, RIGHT);
        Assert.Equal((3, -1, MainStatus.WALK), (hero.ShootLevel, hero.CurrentActiveSkill, hero.CurMainStatus));
    }

    /// <summary>Her eyes are shut, and somebody stands before her.</summary>
    private static (Hero Hero, Target Foe) Sleep()
    {
        StageHelper.Instance.bEnemyActive = true;
        Model<CollideBullet>("answer", 2);
        Hero hero = Made<Sleepwalk>(second: r =>
        {
            HitsByBody(r);
            (r.s_MODEL, r.s_FIELD) = ("answer", "0,0,.9,4,2,200,900");
        });
        Target foe = Put(2, 0.5f, 2);
        Hold(hero, 2, SKILL1);
        return (hero, foe);
    }

    [Fact]
    public void Whoever_hits_a_sleeper_gets_the_answer_at_the_next_press_and_nobody_else_does()
    {
        (Hero hero, Target foe) = Sleep();
        Until(() => hero.CurrentActiveSkill == -1, within: 3);            // nobody came
        Assert.Equal((0, 1), (foe.Hits, Shots(hero, 1)));
        Hold(hero, 2, SKILL1);
        Ticks(3);
        Assert.True(hero.Control!.GuardCalculate(new() { IsAilment = true }));   // fire is nobody to answer
        Ticks(3);
        Assert.Equal(0, foe.Hits);
        Assert.True(hero.Control.GuardCalculate(new()));
        Ticks(3);
        Assert.True(hero.Control.GuardCalculate(new()));                  // whoever comes second doesn't hurt him either
        Assert.Equal(0, foe.Hits);
        Hold(hero, 2, SKILL1);
        Assert.True(hero.Control.GuardCalculate(new()));                  // nor does the third one, while he answers
        Until(() => hero.CurrentActiveSkill == -1, within: 3);
        Assert.Equal((1, 2, false), (foe.Hits, Shots(hero, 1), hero.Control.GuardCalculate(new())));
    }

    [Theory]
    [InlineData(SKILL1, 1)]
    [InlineData(JUMP, 0)]
    public void Whoever_is_hit_late_can_still_answer_while_she_lowers_her_arms(ButtonId key, int hits)
    {
        (Hero hero, Target foe) = Sleep();
        int safe = 0;
        for (; hero.Control!.GuardCalculate(new() { IsAilment = true }); safe++)
        {
            if (safe == 20) hero.Control.GuardCalculate(new());
            Ticks();
        }
        Assert.InRange(safe, 21, 26);
        Ticks(3);
        Assert.Equal(1, hero.CurrentActiveSkill);
        Hold(hero, 2, key);
        Ticks(4);
        Assert.Equal((hits, key == JUMP), (foe.Hits, hero.CurMainStatus == MainStatus.JUMP));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_held_skill_key_aims_by_hand(int side)
    {
        Model<BasicBullet>("blot", 2);
        Hero hero = Made<SinopaOverfired>(r => (r.s_MODEL, r.n_SPEED, r.f_DISTANCE) = ("blot", 9, 5), before: h => h.PlayerSetting.AimManual = 1);
        Put(4, 0.5f, 1);
        VInt2[] sticks = InputStorage.Instance.GetInputInfo("me")._analogStickValue;
        hero.Down.Add(SKILL0);
        sticks[(int)AnalogSticks.SUB1] = new(new Vector2(side, 1));
        Ticks(10);
        hero.Down.Clear();
        sticks[(int)AnalogSticks.SUB1] = default;
        Until(() => Scenes.FindAll<BasicBullet>().Any(b => !b.bIsEnd), within: 1);
        Vector3 way = Scenes.FindAll<BasicBullet>().First(b => !b.bIsEnd).Direction;
        Assert.Equal((0.71f, 0.71f, side), (MathF.Round(side * way.X, 2), MathF.Round(way.Y, 2), (int)hero.direction));
        Assert.True(hero.Control!.IsAimed(0));
    }

    [Fact]
    public void An_aim_by_hand_lasts_until_a_late_shot_leaves()
    {
        const int FullDraw = 17104, Choice = 3;
        Model<BasicBullet>("bolt", 2);
        Row(FullDraw, r => (r.s_MODEL, r.n_SPEED, r.f_DISTANCE, r.n_FIRE_SPEED) = ("bolt", 9, 5, 700));
        Hero hero = Made<LongReach>(before: h => (h.PlayerSetting.AimManual, h.PlayerSkills[0].EnhanceEXIndex) = (1, Choice));
        hero.Control!.SlotsReady();
        Put(4, 0.5f, 1);
        VInt2[] sticks = InputStorage.Instance.GetInputInfo("me")._analogStickValue;
        Ticks(16);
        hero.Down.Add(SKILL0);
        sticks[(int)AnalogSticks.SUB1] = new(new Vector2(-1, 1));
        Ticks(10);
        hero.Down.Clear();
        sticks[(int)AnalogSticks.SUB1] = default;
        Until(() => Scenes.FindAll<BasicBullet>().Any(b => !b.bIsEnd), within: 1);
        Assert.Equal(0.71f, Scenes.FindAll<BasicBullet>().First(b => !b.bIsEnd).Direction.Y, 2);
    }

    /// <summary>Also when whoever was there has fallen in its first light.</summary>
    [Fact]
    public void An_arm_points_where_its_beam_goes_until_that_ends()
    {
        Model<BeamBullet>("beam", 2);
        Hero hero = Made<LustraSweet>(r => (r.s_MODEL, r.n_TYPE, r.f_DISTANCE, r.s_FIELD) = ("beam", 5, 12, "0,5,0,10,1,450,900"));
        Sandbag above = Sandbag.Hang(new(0, 5, 0));
        new SceneObject("camera").Add<Camera>().Transform.Position = new(0, 2, -15);
        hero.PlayerAutoAimSystem!.UpdateAimRange(12);
        Ticks(6);
        Hold(hero, 2, SKILL0);
        Until(() => Scenes.FindAll<BeamBullet>().Any(beam => beam.IsActivate), within: 1);
        above.SceneObject.IsOn = above.AllowAutoAim = above.Activate = false;
        Ticks(4);
        Assert.Equal((1, 0), (hero.ShootDirection.X, MathF.Round(hero.Animator.animator.GetFloat(AnimatorBase.hashDirection), 1)));
    }

    private const int Pet = 970;

    /// <summary>A row that calls a companion of a kind for ten seconds, and the shot that it has.</summary>
    private static Action<SKILL_TABLE> Calls<T>(Action<SKILL_TABLE> shot) where T : PetControllerBase, new()
    {
        const int Shot = 10021;
        StageHelper.Instance.bEnemyActive = true;
        Model<T>("companion", 6);
        Model<BasicBullet>("seed", 8);
        Model<CollideBullet>("bang", 8);
        Row(Shot, r =>
        {
            (r.s_MODEL, r.n_TYPE, r.n_SPEED, r.f_DISTANCE, r.n_EFFECT, r.f_EFFECT_X, r.n_FIRE_SPEED, r.n_MAGAZINE) = ("seed", 1, 20, 12, 1, 100, 400, 3);
            shot(r);
        });
        Data.PET_TABLE_DICT[Pet] = new() { n_ID = Pet, s_MODEL = "companion", n_SKILL_0 = Shot, n_ENABLE_FLAG = 1 };
        return r => (r.n_EFFECT, r.f_EFFECT_X, r.f_EFFECT_Z, r.n_MAGAZINE) = (16, Pet, 10, 5);
    }

    private static IEnumerable<PetControllerBase> Companions => Scenes.FindAll<PetControllerBase>().Where(pet => pet is { Owner: not null, SceneObject.IsOn: true });
    private static int Out => Companions.Count();

    [Fact]
    public void A_companion_stays_at_his_shoulder_until_its_time_or_his_is_over()
    {
        Action<SKILL_TABLE> calls = Calls<FollowingPet>(_ => { });
        Hero hero = Made<OchraSnow>(r =>
        {
            calls(r);
            (r.f_EFFECT_Z, r.s_USE_SE) = (1, "SHEET,comes");
        });
        Hold(hero, 2, SKILL0);
        Until(() => Out == 1, within: 1);
        Assert.Contains("comes", hero.Heard);
        Assert.Equal(1, Shots(hero, 0));
        Until(() => hero.CurrentActiveSkill == -1, within: 1);
        Hold(hero, 6, RIGHT);
        Assert.InRange(hero.Transform.Position.X - Companions.First().Place.X, 0.5f, 1.5f);
        Until(() => Out == 0, within: 1);
        Hold(hero, 2, SKILL0);
        Until(() => Out == 1, within: 1);
        hero.Control!.RemovePet();
        Assert.Equal(0, Out);
    }

    [Fact]
    public void The_sugar_bowl_doesnt_get_into_a_ride()
    {
        Hero hero = Made<TeaSet>(second: Calls<RammingPet>(_ => { }));
        Hold(hero, 2, SKILL1);
        Until(() => Out == 1, within: 1);
        hero.Control!.Board(new SceneObject("ride").Add<NoActArmorControl>());
        Assert.Equal(0, Out);
    }

    [Fact]
    public void A_trap_waits_until_somebody_comes_near()
    {
        Hero hero = Made<CobaltSnow>(Calls<TrapPet>(r => (r.s_MODEL, r.n_TYPE, r.s_FIELD, r.n_DAMAGE_COUNT) = ("bang", 5, "1,0,0,1.8,0,300,900", 1)));
        hero.Down.Add(RIGHT);
        Ticks(4);
        Hold(hero, 1, SKILL0);                                            // without a halt
        Assert.Equal((1, MainStatus.WALK, -1, 1), (Out, hero.CurMainStatus, hero.CurrentActiveSkill, Shots(hero, 0)));
        hero.Down.Clear();
        Ticks(30);
        Assert.Equal(1, Out);
        float x = Companions.First().Place.X;
        Target foe = Put(x + 1, 0.5f, 1);
        Until(() => Out == 0, within: 1);
        Until(() => foe.Hits == 1, within: 1);
    }

    [Fact]
    public void With_nobody_there_a_fir_stands_on_the_street_before_a_wall()
    {
        Model<CollideBullet>("fir", 1);
        Hero hero = Made<CobaltSnow>(second: r => (r.s_MODEL, r.f_DISTANCE, r.s_FIELD) = ("fir", 9, "0,0,1,1,1,9000,300"));
        Block(6, 2, 6, 4);
        Hold(hero, 1, SKILL1);
        Until(() => Shots(hero, 1) == 1, within: 1);
        Ticks(2);
        Vector3 fir = Scenes.FindAll<CollideBullet>().Single(b => b.IsActivate).Transform.Position;
        Assert.InRange(fir.X, 2.4f, 3);
        Assert.Equal(0, fir.Y, 0.01f);
    }

    [Fact]
    public void Whoever_comes_back_calls_nobody_by_the_number_of_a_companion_who_is_still_there()
    {
        Hero hero = Made<CobaltSnow>(Calls<TrapPet>(_ => { }));
        hero.Control!.CallPet(Pet, true, petNum: 1);                      // as his friends hear of it
        var told = new StateText();
        hero.Control.PassPets(told);
        hero.Control.PassPets(new(told.ToString()));                      // as they tell him
        hero.Control.CallPet(Pet, false);
        Assert.Equal(2, Companions.Select(pet => pet.sNetSerialID).Distinct().Count());
    }

    [Fact]
    public void Whoever_comes_back_sees_whom_a_Moonstrike_has_called()
    {
        Hero hero = Made<CobaltSnow>(Calls<TrapPet>(_ => { }));
        SKILL_TABLE call = new() { n_ID = 900, n_EFFECT = 16, f_EFFECT_X = Pet, f_EFFECT_Z = 5 };
        hero.PlayerFSkills = [new() { BulletData = call, FastBulletDatas = [call], MagazineRemain = 1, weaponStatus = new() }, new()];
        Hold(hero, 1, ButtonId.FS_SKILL);
        var told = new StateText();
        hero.Control!.PassPets(told);
        Companions.Single().Leave();                                      // his game has just begun
        hero.Control.PassPets(new(told.ToString()));
        Assert.Single(Companions);
    }

    private sealed class Egg : LostEggPet
    {
        public bool IsLarge => Skill == Skills[1];
    }

    [Fact]
    public void Nobody_knows_whether_the_next_forgotten_egg_is_a_large_one()
    {
        const int Laid = 16;
        Action<SKILL_TABLE> calls = Calls<Egg>(_ => { });
        Data.PET_TABLE_DICT[Pet].n_SKILL_1 = Row(Skill + 8).n_ID;
        Hero hero = Made<EggHunt>(second: calls);
        bool[] large = [.. Enumerable.Range(0, Laid).Select(_ =>
        {
            hero.Control!.CallPet(Pet, false);
            bool isLarge = Companions.OfType<Egg>().Single().IsLarge;
            hero.Control.RemovePet();
            return isLarge;
        })];
        Assert.InRange(Enumerable.Range(1, Laid - 1).Count(i => large[i] != large[i - 1]), Laid / 4, Laid * 3 / 4);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(2, 0)]
    public void Only_a_fragile_mine_can_be_shot(int kind, int left)
    {
        Action<SKILL_TABLE> calls = Calls<MinePet>(r => (r.s_MODEL, r.n_TYPE, r.s_FIELD) = ("bang", 5, "1,0,0,1.8,0,300,900"));
        (Data.PET_TABLE_DICT[Pet].n_TYPE, Data.PET_TABLE_DICT[Pet].f_PARAM_HP) = (kind, 100);
        Hero hero = Made<CobaltSnow>(calls);
        Hold(hero, 1, SKILL0);
        Hold(hero, 20, LEFT);
        SKILL_TABLE row = Row(Skill + 8, r => (r.s_MODEL, r.n_EFFECT, r.f_EFFECT_X, r.n_SPEED, r.f_DISTANCE) = ("seed", 1, 100, 12, 3));
        BulletBase shot = BulletBase.Take(row)!;
        shot.UpdateBulletData(row, "foe");
        shot.SetBulletAtk(new WeaponStatus { nATK = 100, nHIT = 1000 }, new PerBuffManager.BuffStatus(new()));
        shot.Active(Companions.First().Place + 2 * Vector3.UnitY, -Vector3.UnitY, VarnoLayerManager.Instance.EnemyUseMask);
        Ticks(12);
        Assert.Equal(left, Out);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void A_rivals_blow_bursts_a_fragile_mine_and_a_foes_body_does_not(bool isRival, int left)
    {
        StageHelper.Instance.bEnemyActive = true;
        Action<SKILL_TABLE> calls = Calls<MinePet>(r => (r.s_MODEL, r.n_TYPE, r.s_FIELD) = ("bang", 5, "1,0,0,1.8,0,300,900"));
        (Data.PET_TABLE_DICT[Pet].n_TYPE, Data.PET_TABLE_DICT[Pet].f_PARAM_HP) = (2, 100);
        Hold(Made<CobaltSnow>(calls), 1, SKILL0);
        Ticks(20);
        var rival = new SceneObject("rival") { Layer = VarnoLayerManager.Instance.PvpPlayerLayer }.Add<VarnoNPCCharacter>();
        rival.sNetSerialID = GameServerService.Instance.PlayerIdentify;       // this is his game
        rival.selfBuffManager.Init(rival);
        SKILL_TABLE row = Row(Skill + 8, r => (r.s_MODEL, r.n_TYPE, r.s_FIELD, r.n_EFFECT, r.f_EFFECT_X) = ("bang", 5, "1,0,0,1,0,300,900", 1, 100));
        BulletBase blow = BulletBase.Take(row)!;
        blow.UpdateBulletData(row, "rival");
        blow.SetBulletAtk(new WeaponStatus { nATK = 100, nHIT = 1000 }, isRival ? rival.selfBuffManager.sBuffStatus : new PerBuffManager.BuffStatus(new()));
        blow.Active(Companions.First().Place, Vector3.UnitX, VarnoLayerManager.Instance.EnemyUseMask);
        Ticks(4);
        Assert.Equal(left, Out);
    }

    [Fact]
    public void A_fountain_sprays_from_the_ground_under_somebody_until_it_is_empty()
    {
        Hero hero = Made<LustraHarbour>(second: Calls<FountainPet>(r => (r.s_MODEL, r.n_TYPE, r.s_FIELD, r.n_DAMAGE_COUNT) = ("bang", 5, "0,0,1.6,1.4,3.4,700,900", 1)));
        Target foe = Put(3, 1, 2);
        Hold(hero, 2, SKILL1);
        Until(() => Out == 1, within: 1);
        PetControllerBase fountain = Companions.First();
        Until(() => foe.Hits == 1, within: 2);
        Assert.Equal((3, 0), (MathF.Round(fountain.Place.X), MathF.Round(fountain.Place.Y, 1)));

        SceneObject ferry = Block(3, -1, 1, 2);
        ferry.Transform.Position += Vector3.UnitX / 2;
        float under = fountain.Place.X;
        new Riders(ferry).Carry(Vector3.UnitX / 2, null);
        Assert.Equal(under + 0.5f, fountain.Place.X, 0.01f);
        ferry.IsOn = false;

        Until(() => foe.Hits == 3, within: 4);
        Until(() => Out == 0, within: 2);
    }

    [Theory]
    [InlineData(SKILL1, MainStatus.SKILL)]
    [InlineData(JUMP, MainStatus.JUMP)]
    [InlineData(DASH, MainStatus.DASH)]
    public void The_key_that_ends_a_skill_begins_its_own_however_short_the_tap(ButtonId key, MainStatus begins)
    {
        Hero hero = Made<Bisca>();
        Hold(hero, 2, SKILL0);
        Until(() => Shots(hero, 0) == 1, within: 1);
        Ticks(4);
        Hold(hero, 1, key);
        Until(() => hero.CurMainStatus == begins && hero.CurrentActiveSkill != 0, within: 0.3f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_gun_whose_key_went_down_too_early_charges_from_when_it_is_ready(bool autoCharge)
    {
        Hero hero = Made<Upstairs>(second: Charges, autoCharge: autoCharge);
        Hold(hero, 2, SKILL1);
        Ticks(2);
        Assert.Equal(1, Shots(hero, 1));
        hero.Down.Add(SKILL1);
        Until(() => hero.PlayerSkills[1].ChargeLevel == 2, within: 4);
        hero.Down.Clear();
        Ticks(2);
        Assert.Equal((2, 3), (Shots(hero, 1), hero.ShootLevel));
    }

    [Fact]
    public void Letting_go_of_the_key_that_opened_a_step_doesnt_use_it()
    {
        const int Spray = 10005, Opens = 361;
        Row(Spray);
        Data.CONDITION_TABLE_DICT[Opens] = new() { n_ID = Opens, n_EFFECT = 1000, f_EFFECT_X = Spray, n_LINK = Spray, n_MAX_STACK = 1, n_DURATION = 5 };
        Hero hero = Made<Ferra>(r => (r.s_COMBO, r.n_COMBO_SKILL, r.f_DISTANCE) = ($"1,{Opens},1", Spray, 3));
        Hold(hero, 30, SKILL0);
        Ticks(12);
        Assert.Equal((-1, true), (hero.CurrentActiveSkill, hero.PlayerSkills[0].Reload_index > 0));
        Hold(hero, 2, SKILL0);
        Ticks();
        Assert.Equal(0, hero.CurrentActiveSkill);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_stunned_as_she_throws_her_ring_has_used_it_as_well(bool isStunned)
    {
        Hero hero = Made<PumikaHarbour>();
        Hold(hero, 1, SKILL0);
        Assert.Equal((0, 1), (hero.CurrentActiveSkill, Shots(hero, 0)));
        if (isStunned) hero.SetStun(true, false);
        Ticks(20);
        Assert.Equal((-1, 1), (hero.CurrentActiveSkill, Shots(hero, 0)));
    }

    private const int InMachine = 2;

    /// <summary>A hero with a machine for so many seconds, and so many uses of it. Its arm and its gun hit for nothing.</summary>
    private static Hero MadeWithMachine(int uses, out SceneObject machine)
    {
        const int Opens = 361, Inside = 10005, Gun = 10006;
        Model<BasicBullet>("cup", 8);
        Row(Inside, r => (r.s_MODEL, r.n_SPEED, r.f_DISTANCE, r.n_RELOAD, r.n_MAGAZINE) = ("cup", 10, 5, 5000, 1));
        Row(Gun, r => (r.s_MODEL, r.n_SPEED, r.f_DISTANCE, r.n_FIRE_SPEED, r.n_MAGAZINE) = ("cup", 10, 12, 450, 5));
        Data.CONDITION_TABLE_DICT[Opens] = new() { n_ID = Opens, n_EFFECT = 1000, f_EFFECT_X = Inside, n_LINK = Inside, n_MAX_STACK = 1, n_DURATION = InMachine };
        Transform body = new SceneObject("Machine").Transform;
        machine = body.SceneObject;
        return Made<Borax>(r => (r.n_MAGAZINE, r.n_RELOAD, r.s_COMBO, r.n_COMBO_SKILL, r.n_LINK_SKILL) = (uses, 60_000, $"1,{Opens},1", Inside, Gun), before: h =>
        {
            body.SetParent(h.Transform, false);
            foreach (string part in (string[])["L Machine foot", "R Machine foot", "Spout"]) new SceneObject(part).Transform.SetParent(h.Transform, false);
        });
    }

    /// <summary>His key goes down once, and he climbs in.</summary>
    private static void ClimbIn(Hero hero)
    {
        Hold(hero, 2, SKILL0);
        Until(() => hero.CurrentActiveSkill == -1, within: 0.5f);
    }

    [Fact]
    public void A_machine_lends_its_skills_and_its_gun_while_he_sits_in_it()
    {
        Hero hero = MadeWithMachine(5, out SceneObject machine);
        Ticks();
        Assert.Equal((false, 100), (machine.IsOn, hero.Control!.ShieldDmgReduce(new())));
        ClimbIn(hero);
        Assert.Equal((true, 60, 0), (machine.IsOn, hero.Control.ShieldDmgReduce(new()), Shots(hero, 0)));
        WeaponStruct second = hero.PlayerSkills[1];
        foreach (SKILL_TABLE row in second.FastBulletDatas) row.n_RELOAD = 60_000;
        VarnoBattleUtility.UpdateSkillCD(second, 5, 0);                   // the machine's, not his own
        hero.Down.Add(SHOOT);
        Until(() => Scenes.FindAll<BasicBullet>().Count(b => !b.bIsEnd) == 2, within: 1);
        hero.Down.Clear();
        Until(() => !machine.IsOn, within: InMachine + 1);
        Assert.Equal((1, 0, 100), (Shots(hero, 0), Shots(hero, 1), hero.Control.ShieldDmgReduce(new())));   // only now does the machine rest
        Ticks(20);
        ClimbIn(hero);
        Assert.True(machine.IsOn);
        Hold(hero, 1, SELECT);                                            // climbs out
        Ticks();
        Assert.Equal((false, 2), (machine.IsOn, Shots(hero, 0)));
    }

    [Fact]
    public void Whoever_wins_in_a_machine_stays_in_it()
    {
        Hero hero = MadeWithMachine(5, out SceneObject machine);
        ClimbIn(hero);
        hero.selfBuffManager.EndAll();
        hero.EventLockInput = true;
        Ticks(5);
        Assert.True(machine.IsOn);
        hero.EventLockInput = false;
        Ticks();
        Assert.False(machine.IsOn);
    }

    [Fact]
    public void A_machine_looks_where_it_walks_and_shoots_behind_it()
    {
        StageHelper.Instance.bEnemyActive = true;
        Hero hero = MadeWithMachine(5, out _);
        Put(3, 0.5f, 2);
        ClimbIn(hero);
        hero.Down.UnionWith([LEFT, SHOOT]);
        Ticks(3);
        for (int tick = 0; tick < 20; tick++)
        {
            Ticks();
            Assert.Equal(CharacterDirection.LEFT, hero.direction);
        }
    }

    [Fact]
    public void Spray_stays_with_her_through_a_stun()
    {
        const int Spray = 21711, Wave = Spray + 1, Opened = 1172;
        Model<CollideBullet>("spray", 2);
        Row(Wave, HitsByBody);
        Opens(Opened, Wave, 6);
        Row(Spray, r =>
        {
            HitsByBody(r);
            (r.s_MODEL, r.s_FIELD, r.s_COMBO, r.n_COMBO_SKILL) = ("spray", "1,0,.9,1.9,0,6000,450", $"1,{Opened},1", Wave);
        });
        Hero hero = Made<Kelpa>();
        Hold(hero, 2, SKILL1);
        Until(() => hero.PlayerSkills[1].Reload_index > 0 && hero.CurrentActiveSkill == -1, within: 2);
        hero.SetStun(true, false);
        Ticks(4);
        hero.SetStun(false, false);
        Ticks(4);
        Assert.True(hero.PlayerSkills[1].Reload_index > 0 && Scenes.FindAll<CollideBullet>().Any(b => b is { IsActivate: true, GetBulletData.s_MODEL: "spray" }));
    }

    [Fact]
    public void Whoever_comes_back_sees_the_smoke_that_stands_guard()
    {
        Model<CollideBullet>("smoke", 2);
        Hero hero = Made<Murexa>(second: r =>
        {
            HitsByBody(r);
            (r.s_MODEL, r.s_FIELD) = ("smoke", "1,0,.9,1.9,0,6000,450");
        });
        Hold(hero, 2, SKILL1);
        Until(() => Smoke().Any() && hero.CurrentActiveSkill == -1, within: 2);
        var told = new StateText();
        hero.Control!.PassPets(told);
        Smoke().Single().BackToPool();                                    // his game has just begun
        hero.Control.PassPets(new(told.ToString()));
        Assert.Single(Smoke());

        static IEnumerable<CollideBullet> Smoke() => Scenes.FindAll<CollideBullet>().Where(b => b is { IsActivate: true, GetBulletData.s_MODEL: "smoke" }).ToArray();
    }

    [Fact]
    public void Ink_whirls_around_overfired_Sinopa_for_as_long_as_her_frenzy()
    {
        const int Frenzy = 1271, Ink = 22633;
        StageHelper.Instance.bEnemyActive = true;
        Model<CollideBullet>("ink", 2);
        Row(Ink, r =>
        {
            HitsByBody(r);
            (r.s_MODEL, r.s_FIELD, r.n_DAMAGE_COUNT) = ("ink", "1,0,.9,2,0,-1,500", 0);
        });
        Data.CONDITION_TABLE_DICT[Frenzy] = new() { n_ID = Frenzy, n_EFFECT = 1, n_MAX_STACK = 1, n_DURATION = 2 };
        Hero hero = Made<SinopaOverfired>();
        hero.Control!.SlotsReady();
        Target foe = Put(1.5f, 0.5f, 1);
        hero.selfBuffManager.AddBuff(Frenzy, 0, 0, 0);
        Ticks(60);
        int hits = foe.Hits;
        Assert.InRange(hits, 3, 5);
        Ticks(20);
        Assert.Equal(hits, foe.Hits);
    }

    [Fact]
    public void Whoever_hammers_its_key_gets_one_blow_of_a_slow_arm_and_no_time_for_nothing()
    {
        Hero hero = MadeWithMachine(1, out SceneObject machine);
        ClimbIn(hero);
        int blows = 0, last = -1;
        for (int tick = 0; tick < 100; tick++)
        {
            Hold(hero, 1, SKILL0);
            if (hero.CurrentActiveSkill == 0 && last != 0) blows++;
            last = hero.CurrentActiveSkill;
            Ticks(tick % 3);                                              // one of them comes in the tick in which its time is over
        }
        Assert.Equal((1, false), (blows, machine.IsOn));
    }

    /// <summary>How high he comes before he falls.</summary>
    private static float Rises(Hero hero)
    {
        float top = 0;
        Until(() =>
        {
            top = MathF.Max(top, hero.Transform.Position.Y);
            return hero.CurMainStatus == MainStatus.FALL;
        }, within: 2);
        return top;
    }

    [Fact]
    public void Vermil_Upstairs_hangs_from_a_ceiling_until_he_wants_to_go()
    {
        SceneObject ceiling = Block(0, 3, 16, 1);
        Hero hero = Made<Upstairs>();
        hero.Down.Add(JUMP);
        Until(() => hero.Animator.IsUpsideDown, within: 1);
        hero.Down.Clear();
        Ticks(2);
        int height = hero.Controller.LogicPosition.y;
        Ticks(60);
        Assert.Equal((height, true), (hero.Controller.LogicPosition.y, height > 1000));
        var lift = new Riders(ceiling);
        if (!Fight.Now.Players.Contains(hero)) Fight.Now.Players.Add(hero);
        foreach (Vector3 way in (Vector3[])[new(0.1f, 0, 0), new(0, 0.1f, 0), new(0, -0.1f, 0)])
            for (int i = 0; i < 10; i++)
            {
                ceiling.Transform.Position += way;
                lift.Carry(way, null);
                Ticks();
            }
        Assert.Equal((1000, height, true), (hero.Controller.LogicPosition.x, hero.Controller.LogicPosition.y, hero.Animator.IsUpsideDown));
        Hold(hero, 5, DASH);                                              // along the ceiling, as long as that lasts
        Assert.True(hero.Animator.IsUpsideDown);
        Assert.InRange(hero.Controller.LogicPosition.y, height - 50, height);
        Assert.InRange(hero.Controller.LogicPosition.x, 2000, 7000);
        Ticks(4);
        Assert.Equal((false, 0), (hero.Animator.IsUpsideDown, hero.Dash.Chance));
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 2);

        foreach (ButtonId key in (ButtonId[])[LEFT, SELECT])
        {
            Hold(hero, 20, JUMP);
            Assert.True(hero.Animator.IsUpsideDown);
            Hold(hero, 2, key);
            Assert.False(hero.Animator.IsUpsideDown);
            Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 2);
        }

        Hold(hero, 20, JUMP);
        foreach (int pull in (int[])[400, -400])
            for (int i = 0; i < 4; i++)
            {
                hero.AddForceFieldProxy(new(0, pull, 0));                 // as some Wardens do
                Ticks();
                Assert.False(hero.Animator.IsUpsideDown);
            }
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 2);

        Hold(hero, 20, JUMP);
        hero.SetStatus(MainStatus.FALL, SubStatus.FALL_SLASH);            // a blade is swung on the way down
        Ticks(4);
        Assert.InRange(hero.Controller.LogicPosition.y, 0, height - 100);
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 2);

        Hold(hero, 20, JUMP);
        hero.SetStatus(MainStatus.GIGA_ATTACK, SubStatus.GIGA_ATTACK_START);
        hero.IgnoreGravity = true;                                        // as a Moonstrike does
        Ticks(4);
        Assert.Equal(height, hero.Controller.LogicPosition.y);
    }

    /// <summary>A ledge is no ground for whoever has it around the feet.</summary>
    [Fact]
    public void Whoever_jumps_up_through_a_ledge_hangs_there_for_a_skill()
    {
        Hero hero = Made<Realgar>(r => (r.n_NUM_SHOOT, r.f_DISTANCE) = (1, 1));
        Block(0, 1.5f, 6, 0.8f, "SemiBlock");
        hero.Down.Add(JUMP);
        Until(() => hero.Controller.LogicPosition.y > 1500, within: 1);
        Hold(hero, 1, SKILL0);
        int height = hero.Controller.LogicPosition.y;
        Assert.InRange(height, 1500, 1900);
        Ticks(5);
        Assert.Equal((MainStatus.SKILL, height), (hero.CurMainStatus, hero.Controller.LogicPosition.y));
    }
}
