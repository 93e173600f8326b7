using static Varno.Battle.PerBuffManager.BUFF_TYPE;
using static Varno.Game.Controls.ButtonId;

namespace Varno.Battle.Tests;

/// <summary>What each kind of buff does to a hero whose player goes on pressing keys, and that it ends.</summary>
public class HeroBuffTests : HeroFixture
{
    private const int Id = 60, Passive = 500;

    private sealed class Foe : StageObjBase;

    private static Hero Armed()
    {
        VarnoConst.AUTO_RELOAD = 60_000;
        Row(Skill, r => r.n_RELOAD = 60_000);
        Data.WEAPON_TABLE_DICT[7] = new() { n_ID = 7, n_TYPE = (int)WeaponType.Buster, n_SKILL = Skill, s_MODEL = "gun" };
        return Arrive(before: h =>
        {
            h.PlayerWeapons = [new() { WeaponData = Data.WEAPON_TABLE_DICT[7], weaponStatus = new() { nWeaponCheck = 4, nATK = 100 } }];
            h.PlayerSkills = [new() { weaponStatus = new() { nWeaponCheck = 1 } }];
            h.sNetSerialID = "me";
        });
    }

    /// <summary>He tries to run to the right and to shoot: how far he comes, in units, and how many shots he fires.</summary>
    private static (int Way, int Shots) Tries(Hero hero)
    {
        int from = hero.Controller.LogicPosition.x;
        float loaded = hero.PlayerWeapons[0].MagazineRemain;
        Hold(hero, 20, RIGHT);
        int way = hero.Controller.LogicPosition.x - from;
        Hold(hero, 1, SHOOT);
        Ticks();
        return ((int)MathF.Round(way / 1000f), (int)(loaded - hero.PlayerWeapons[0].MagazineRemain));
    }

    [Theory]
    [InlineData(BUFF_REDUCE_DMG, 0, 1, 1)]
    [InlineData(BUFF_ADD_MOVESPEED, 100, 2, 1)]
    [InlineData(DEBUFF_DE_MOVESPEED, 50, 0.5f, 1)]
    [InlineData(DEBUFF_DE_MOVESPEED_SP, 100, 0, 1)]
    [InlineData(DEBUFF_STOP_ACT, 0, 0, 0)]
    [InlineData(DEBUFF_BAN_WEAPON, 0, 1, 0)]
    [InlineData(DEBUFF_BAN_SKILL, 0, 1, 1)]
    [InlineData(DEBUFF_REVERSE_RIGHT_AND_LEFT, 0, -1, 1)]
    [InlineData(DEBUFF_NOMOVE, 0, 0, 1)]
    [InlineData(DEBUFF_SCARE, 0, -1, 0)]
    public void He_does_what_his_buffs_let_him(PerBuffManager.BUFF_TYPE kind, float x, float runs, int shoots)
    {
        Hero hero = Armed();
        int steps = Tries(hero).Way;
        Assert.True(steps > 3);
        Foe adder = new SceneObject("foe").Add<Foe>();
        adder.sNetSerialID = "foe";
        adder.Transform.Position = new(20, 0, 0);
        Fight.Now.Others.Add(adder);
        Data.CONDITION_TABLE_DICT[Id] = new() { n_ID = Id, n_EFFECT = (int)kind, f_EFFECT_X = x, n_MAX_STACK = 1, n_DURATION = 3 };
        hero.selfBuffManager.AddBuff(Id, 0, 0, 0, "foe");
        (int way, int shots) = Tries(hero);
        Assert.InRange(way, runs * steps - 1, runs * steps + 1);
        Assert.Equal(shoots, shots);
        Until(() => hero.selfBuffManager.listBuffs.Count == 0, 4);
        Ticks(50);
        Assert.Equal((steps, 1), Tries(hero));
    }

    [Theory]
    [InlineData(1, 3)]
    [InlineData(3, 1)]
    public void Only_the_last_that_holds_him_gives_him_back_his_keys(int stunned, int scared)
    {
        Hero hero = Armed();
        Data.CONDITION_TABLE_DICT[Id] = new() { n_ID = Id, n_EFFECT = (int)DEBUFF_STOP_ACT, n_MAX_STACK = 1, n_DURATION = stunned };
        Data.CONDITION_TABLE_DICT[Id + 1] = new() { n_ID = Id + 1, n_EFFECT = (int)DEBUFF_SCARE, n_MAX_STACK = 1, n_DURATION = scared };
        for (int id = Id; id < Id + 2; id++) hero.selfBuffManager.AddBuff(id, 0, 0, 0);
        Until(() => hero.selfBuffManager.listBuffs.Count == 1, 2);
        Ticks(5);
        Assert.True(hero.LockInput);
        Until(() => hero.selfBuffManager.listBuffs.Count == 0, 3);
        Ticks(5);
        Assert.False(hero.LockInput);
    }

    [Fact]
    public void A_buff_lends_passives_and_takes_them_back()
    {
        Hero hero = Armed();
        Row(Passive, r => (r.n_USE_TYPE, r.n_TRIGGER_X, r.n_SPEED) = ((int)RefPassiveskill.PS_USE_TYPE.PARAMS_REPLACE, Skill, 77));
        Data.CONDITION_TABLE_DICT[Id] = new() { n_ID = Id, n_EFFECT = (int)BUFF_GAIN_PASSIVE_SKILL, f_EFFECT_X = Passive, n_DURATION = 1 };
        int before = hero.PlayerWeapons[0].BulletData!.n_SPEED;
        hero.selfBuffManager.AddBuff(Id, 0, 0, 0);
        Assert.Equal(77, hero.PlayerWeapons[0].BulletData!.n_SPEED);
        Until(() => hero.selfBuffManager.listBuffs.Count == 0, 2);
        Assert.Equal(before, hero.PlayerWeapons[0].BulletData!.n_SPEED);
    }

    [Fact]
    public void Whoever_has_learned_what_a_buff_lends_keeps_it()
    {
        const int MainWeapon = 4;
        Hero hero = Armed();
        Row(Passive, r => (r.n_USE_TYPE, r.n_TRIGGER, r.n_EFFECT) = ((int)RefPassiveskill.PS_USE_TYPE.PASSIVE_SKILL, 5, 5));
        Data.CONDITION_TABLE_DICT[Id] = new() { n_ID = Id, n_EFFECT = (int)BUFF_GAIN_PASSIVE_SKILL, f_EFFECT_X = Passive, n_DURATION = 1 };
        RefPassiveskill passives = hero.tRefPassiveskill!;
        PassiveskillStatus own = passives.AddPassivesSkill(Passive, MainWeapon, 1, false)!;
        hero.selfBuffManager.AddBuff(Id, 0, 0, 0);
        Assert.True(own.nWeaponCheck > MainWeapon);
        Until(() => hero.selfBuffManager.listBuffs.Count == 0, 2);
        Assert.Equal([own], passives.listEquipPassiveskill);
        Assert.Equal(MainWeapon, own.nWeaponCheck);
    }

    [Fact]
    public void Blindness_and_darkness_are_seen()
    {
        Hero hero = Armed();
        List<string> seen = [];
        GenericEventManager.Instance.AttachEvent<bool, string>(EventManager.ID.CAMERA_EFFECT_CTRL, (on, name) => seen.Add($"{name} {on}"));
        Data.CONDITION_TABLE_DICT[Id] = new() { n_ID = Id, n_EFFECT = (int)DEBUFF_BLIND, n_DURATION = 1 };
        Data.CONDITION_TABLE_DICT[Id + 1] = new() { n_ID = Id + 1, n_EFFECT = (int)DEBUFF_BLACK, f_EFFECT_X = 2, n_MAX_STACK = 5, n_DURATION = 1 };
        hero.selfBuffManager.AddBuff(Id, 0, 0, 0);
        for (int i = 0; i < 4; i++) hero.selfBuffManager.AddBuff(Id + 1, 0, 0, 0);
        Assert.Equal(5, hero.selfBuffManager.sBuffStatus.nLaskBlackStack);
        Until(() => hero.selfBuffManager.listBuffs.Count == 0, 2);
        Assert.Equal(["fxcamera_blind True", "fxcamera_blind False"], seen);
        Assert.Equal(5, hero.selfBuffManager.sBuffStatus.nLaskBlackStack);
    }
}
