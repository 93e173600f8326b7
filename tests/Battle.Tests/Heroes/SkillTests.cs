using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Battle.Tests;

public class SkillTests : HeroFixture
{
    /// <summary>Notes which keys reach a hero's own class.</summary>
    private sealed class Special : CharacterControlBase
    {
        public readonly List<string> Asked = [];
        public override void CheckSkill() { }
        public override void PlayerPressSkillCharacterCall(int skillID) => Asked.Add("press " + skillID);
        public override void PlayerReleaseSkillCharacterCall(int skillID) => Asked.Add("release " + skillID);
    }

    private List<string> _asked = [];

    private Hero Skilled(Action<SKILL_TABLE>? change = null)
    {
        Row(Skill, change);
        for (int i = 1; i < 3; i++) Row(Skill + i);
        Hero hero = Arrive(before: h =>
        {
            h.CreateCharacterControl(typeof(Special));
            h.PlayerSkills = [new(), new()];
            h.PlayerWeapons = [Weapon(1), Weapon(2)];
        });
        _asked = ((Special)hero.Control!).Asked;
        return hero;
    }

    private static WeaponStruct Weapon(int bits) =>
        new() { WeaponData = new() { n_ID = bits, n_TYPE = 1, n_SKILL = Skill }, weaponStatus = new() { nATK = 10 * bits, nWeaponCheck = 4 * bits } };

    [Fact]
    public void A_key_asks_for_a_skill_that_is_ready()
    {
        Hero hero = Skilled(r => (r.n_FIRE_SPEED, r.n_CHARGE_MAX_LEVEL) = (1000, 2));
        hero.PlayerSetting.AutoCharge = 0;
        WeaponStruct skill = hero.PlayerSkills[1];
        VarnoBattleUtility.UpdateSkillCD(skill);
        Hold(hero, 2, ButtonId.SKILL1);
        Ticks();
        Assert.Empty(_asked);
        hero.SkillKeys.Ready(1);
        hero.Down.Add(ButtonId.SKILL1);
        Ticks(4);
        Assert.True(skill.ChargeTimer.IsStarted());
        hero.Down.Clear();
        Ticks();
        Assert.Equal((false, "press 1, release 1"), (skill.ChargeTimer.IsStarted(), string.Join(", ", _asked)));
        hero.CurrentActiveSkill = 0;
        Hold(hero, 1, ButtonId.SKILL1);
        hero.SetBanSkill(true);
        Hold(hero, 2, ButtonId.SKILL0);
        Assert.Equal(2, _asked.Count);
    }

    [Fact]
    public void The_end_of_a_skill_gives_the_keys_back()
    {
        Hero hero = Skilled();
        hero.CurrentActiveSkill = 1;
        hero.SetStatus(MainStatus.SKILL, SubStatus.SKILL1);
        Hold(hero, 3, ButtonId.RIGHT, ButtonId.JUMP);
        Assert.Equal((MainStatus.SKILL, 0), (hero.CurMainStatus, hero.Controller.LogicPosition.x));
        (hero.SkillEnd, hero.ShootLevel) = (true, 1);
        hero.SetStatus(MainStatus.IDLE, SubStatus.IDLE);
        Ticks();
        Assert.Equal((-1, 0, false), (hero.CurrentActiveSkill, hero.ShootLevel, hero.SkillEnd));
    }

    [Fact]
    public void What_a_skill_would_still_fire_after_a_pause_in_company_is_dropped()
    {
        Hero hero = Skilled();
        hero.CurrentActiveSkill = 1;
        hero.SetStatus(MainStatus.SKILL, SubStatus.SKILL1);
        hero.Shots.DropSkill();
        Ticks();
        Assert.False(Fires());
        hero.SetStatus(MainStatus.IDLE, SubStatus.IDLE);
        Ticks();
        Assert.True(Fires());

        bool Fires()
        {
            int before = hero.Shots.nBulletRecordID;
            hero.Shots.PushBulletDetail(Data.SKILL_TABLE_DICT[Skill], new(), Vector3.Zero, 0);
            return hero.Shots.nBulletRecordID > before;
        }
    }

    [Fact]
    public void The_other_weapon_lends_its_strength_to_the_skills()
    {
        VarnoConst.WEAPON_SWITCH_CD = 500;
        Hero hero = Skilled();
        Hold(hero, 1, ButtonId.SELECT);
        Assert.Equal((1, 20, 2), (hero.WeaponCurrent, hero.PlayerSkills[1].weaponStatus!.nATK, hero.PlayerSkills[1].weaponStatus!.nWeaponCheck));
        Ticks();
        Hold(hero, 1, ButtonId.SELECT);
        Ticks();
        Hold(hero, 1, ButtonId.SELECT);
        Assert.Equal(0, hero.WeaponCurrent);                             // too soon after the first one
        Ticks(11);
        Hold(hero, 1, ButtonId.SELECT);
        Assert.Equal(1, hero.WeaponCurrent);
    }

    [Fact]
    public void Stuns_add_up_and_bans_stay_with_their_debuffs()
    {
        Hero hero = Skilled();
        hero.SetStun(true, true);
        hero.SetStun(true, true);
        hero.SetStun(false, true);
        Hold(hero, 5, ButtonId.RIGHT);
        Assert.Equal((MainStatus.HURT, 0), (hero.CurMainStatus, hero.Controller.LogicPosition.x));
        hero.SetStun(false, true);
        Ticks(3);
        hero.SetNoMove(true, true);
        Hold(hero, 5, ButtonId.RIGHT, ButtonId.JUMP);
        Assert.Equal((MainStatus.IDLE, 0), (hero.CurMainStatus, hero.Controller.LogicPosition.x));
        hero.SetNoMove(false, true);
        Hold(hero, 5, ButtonId.RIGHT);
        Assert.True(hero.Controller.LogicPosition.x > 0);

        Data.CONDITION_TABLE_DICT[5] = new() { n_ID = 5, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.DEBUFF_BAN_WEAPON, n_DURATION = 1, n_MAX_STACK = 1 };
        hero.selfBuffManager.AddBuff(5, 0, 0, 0);
        hero.SetBanWeapon(false);
        Assert.True(hero.LockWeapon);
        Ticks(25);
        Assert.False(hero.LockWeapon);
    }

    [Fact]
    public void Who_has_other_eyes_for_it_shows_them_as_long_as_he_is_dazed()
    {
        Hero hero = Skilled();
        SceneObject eyes = hero.Transform.FindDeep("Eyes")!.SceneObject, dazed = new("Dazed") { IsOn = false };
        dazed.Transform.SetParent(hero.Transform, keepWorld: false);
        hero.SetStun(true, true);
        hero.SetStun(true, true);
        hero.SetStun(false, true);
        Assert.Equal((false, true), (eyes.IsOn, dazed.IsOn));
        hero.SetStun(false, true);
        Assert.Equal((true, false), (eyes.IsOn, dazed.IsOn));
    }

    [Fact]
    public void He_wins_and_leaves()
    {
        Hero hero = Skilled();
        int won = 0;
        hero.SetWinPose(() => won++);
        Until(() => won > 0);
        hero.SetTeleportOutPose();
        Until(() => !hero.IsTeleporting);
        Frames(60);
        Assert.Equal((1, false, true, MainStatus.TELEPORT_OUT), (won, hero.IsDead(), hero.Exit.IsTeleportOut, hero.CurMainStatus));
        Assert.False(hero.IsCanTriggerEvent());
    }

    [Fact]
    public void A_Moonstrike_holds_him_in_the_air_and_is_used_once()
    {
        Data.SKILL_TABLE_DICT[900] = new() { n_ID = 900, s_MODEL = "strike", n_SPEED = 10, f_DISTANCE = 8, n_LINK_SKILL = 901 };
        Data.SKILL_TABLE_DICT[901] = new() { n_ID = 901, s_MODEL = "strike", n_SPEED = 10, f_DISTANCE = 8 };
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("strike").Add<BasicBullet>(), "strike", 4);
        Hero hero = Arrive(before: h =>
        {
            h.PlayerWeapons = [Weapon(1), Weapon(2)];
            h.PlayerFSkills = [new() { BulletData = Data.SKILL_TABLE_DICT[900], MagazineRemainMax = 1, weaponStatus = new() }, new()];
        });
        Hold(hero, 4, ButtonId.JUMP);
        Hold(hero, 1, ButtonId.FS_SKILL);
        int height = hero.Controller.LogicPosition.y;
        Assert.Equal((MainStatus.GIGA_ATTACK, WeaponSlots.Strike, 2), (hero.CurMainStatus, hero.CurrentActiveSkill, Scenes.FindAll<BasicBullet>().Count(b => !b.bIsEnd)));
        Hold(hero, 5, ButtonId.RIGHT, ButtonId.FS_SKILL);
        Assert.Equal((height, 0), (hero.Controller.LogicPosition.y, hero.Controller.LogicPosition.x));
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 5);
        Assert.Equal((-1, false), (hero.CurrentActiveSkill, hero.IgnoreGravity));
        Hold(hero, 1, ButtonId.FS_SKILL);
        Assert.Equal(MainStatus.IDLE, hero.CurMainStatus);
    }

    private sealed class Visitor : PetControllerBase
    {
        protected override void Act() { }
    }

    [Fact]
    public void A_Moonstrike_can_call_somebody_who_stays_for_a_while()
    {
        const int Pet = 9006;
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("visitor").Add<Visitor>(), "visitor", 1);
        Row(901, _ => { });
        Data.PET_TABLE_DICT[Pet] = new() { n_ID = Pet, s_MODEL = "visitor", n_SKILL_0 = 901, n_ENABLE_FLAG = 1 };
        SKILL_TABLE row = new() { n_ID = 900, n_EFFECT = 16, f_EFFECT_X = Pet, f_EFFECT_Z = 2 };
        Hero hero = Arrive(before: h => (h.PlayerWeapons, h.PlayerFSkills) = ([Weapon(1), Weapon(2)], [new() { BulletData = row, MagazineRemainMax = 1, weaponStatus = new() }, new()]));
        Hold(hero, 1, ButtonId.FS_SKILL);
        Assert.Single(Out());
        Ticks(30);
        Assert.Single(Out());
        Until(() => !Out().Any(), within: 2);

        IEnumerable<Visitor> Out() => Scenes.FindAll<Visitor>().Where(v => v.Owner == hero && v.SceneObject.IsOn);
    }

    [Fact]
    public void Whoever_leaves_an_area_that_helps_him_loses_the_help()
    {
        const int Help = 5;
        Data.CONDITION_TABLE_DICT[Help] = new() { n_ID = Help, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.BUFF_ADD_MOVESPEED, n_DURATION = 60, n_MAX_STACK = 1 };
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("help") { IsOn = false }.Add<CollideBullet>(), "help", 1);
        SKILL_TABLE row = new()
        {
            n_ID = 901, s_MODEL = "help", n_TYPE = 5, n_TARGET = 3, n_FLAG = (int)BulletBase.BulletFlag.CollideBulletExit, s_FIELD = "0,0,0,4,4,9000,200", n_CONDITION_ID = Help, n_CONDITION_RATE = 10000,
        };
        Hero hero = Arrive();
        BulletBase area = BulletBase.Take(row)!;
        area.UpdateBulletData(row, "me");
        area.SetBulletAtk(new WeaponStatus(), hero.selfBuffManager.sBuffStatus);
        area.Active(hero.Transform.Position, Vector3.UnitX, 1 << hero.SceneObject.Layer);
        Ticks(3);
        Assert.Single(hero.selfBuffManager.listBuffs);
        hero.Down.Add(ButtonId.RIGHT);
        Until(() => hero.selfBuffManager.listBuffs.Count == 0, within: 2);
    }

    [Fact]
    public void A_row_of_areas_comes_one_after_the_other_from_the_ground()
    {
        var pattern = new SceneObject("light") { IsOn = false };
        PoolManager.Instance.CreatePoolBaseLocal(pattern.Add<CollideBullet>(), "light", 4);
        SKILL_TABLE row = new() { n_ID = 900, s_MODEL = "light", n_TYPE = 5, n_NUM_SHOOT = 3, f_DISTANCE = 2, s_FIELD = "0,0,1,1,2,9000,300" };
        Hero hero = Arrive(before: h => (h.PlayerWeapons, h.PlayerFSkills) = ([Weapon(1), Weapon(2)], [new() { BulletData = row, MagazineRemainMax = 1, weaponStatus = new() }, new()]));
        Hold(hero, 4, ButtonId.JUMP);
        Hold(hero, 2, ButtonId.FS_SKILL);
        Assert.Single(Lights());
        Ticks(10);
        Assert.Equal([(1.25f, 0), (3.25f, 0), (5.25f, 0)], Lights());

        static IEnumerable<(float, float)> Lights() => from light in Scenes.FindAll<CollideBullet>() where light.IsActivate let at = light.Transform.Position orderby at.X select (MathF.Round(at.X, 2), MathF.Round(at.Y, 2));
    }
}
