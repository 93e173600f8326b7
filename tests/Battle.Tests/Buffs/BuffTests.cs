using static Varno.Battle.PerBuffManager.BUFF_TYPE;

namespace Varno.Battle.Tests;

public class BuffTests : FighterFixture
{
    private readonly Dummy _target = Make<Dummy>("1");
    private PerBuffManager Own => _target.selfBuffManager;

    private PerBuff? Add(int id, string adder = "a", int attack = 100, int maxHp = 1000, int skill = 0) => Own.AddBuff(id, attack, maxHp, skill, adder);

    [Fact]
    public void The_sum_follows_what_is_there()
    {
        Add(Buff(1, BUFF_ADD_ATK_DMG, 10));
        Add(1);
        Add(Buff(2, DEBUFF_DE_ATK_DMG, 5));
        Add(Buff(3, DEBUFF_DE_MOVESPEED, 80));
        Add(Buff(4, DEBUFF_DE_MOVESPEED_SP, 80));
        Add(Buff(5, BUFF_HEAL_ENHANCE, 3, 2));
        Assert.Equal((15f, -100f, 5), (Own.sBuffStatus.fAtkDmgPercent, Own.sBuffStatus.fMoveSpeed, Own.sBuffStatus.nHealEnhance));
        Own.RemoveBuffByBuffID(1);
        Own.UpdateBuffTime();
        Assert.Equal(-5, Own.sBuffStatus.fAtkDmgPercent);
    }

    [Fact]
    public void The_same_buff_again_begins_its_time_anew_and_counts_up_to_its_most()
    {
        PerBuff buff = Add(Buff(1, BUFF_ADD_ATK_DMG, 10, most: 2))!;
        Ticks(_target, 50);
        Add(1);
        Add(1);
        Assert.Equal((2, 5f, 1), (buff.nStack, buff.fDuration, Own.listBuffs.Count));
        Ticks(_target, 102);
        Assert.Single(Own.listBuffs);
        Ticks(_target, 1);
        Assert.Empty(Own.listBuffs);
        Assert.Equal(0, Own.sBuffStatus.fAtkDmgPercent);
    }

    [Theory]
    [InlineData(0, 0, "1 2")]
    [InlineData(0, 2, "1")]
    [InlineData(0, 3, "2")]
    [InlineData(3, 4, "2")]
    [InlineData(4, 3, "1")]
    [InlineData(4, 4, "1 2")]
    public void Others_of_its_kind_stay_or_go_by_rule(int first, int second, string left)
    {
        Add(Buff(1, BUFF_ADD_ATK_DMG, rule: first));
        Add(Buff(2, BUFF_ADD_ATK_DMG, rule: second));
        Assert.Equal(left, string.Join(' ', Own.listBuffs.Select(b => b.nBuffID)));
    }

    [Fact]
    public void Marks_belong_to_whoever_set_them()
    {
        Add(Buff(1, DEBUFF_MARKED), "a");
        Add(1, "b");
        Add(1, "a");
        Add(Buff(2, DEBUFF_SKILLDMG_ADD, 7), skill: 10);
        Add(2, skill: 11);
        Add(2, skill: 11);
        Assert.Equal(4, Own.listBuffs.Count);
        Assert.True(Own.CheckHasMarkedEffect((int)DEBUFF_MARKED, "b", out _));
        Assert.Equal(14, Own.GetEffectXByIDParam((int)DEBUFF_SKILLDMG_ADD, 11, Make<Dummy>("a").selfBuffManager));
        Own.RemoveMarkedEffect(1, "b", false);
        Assert.False(Own.CheckHasMarkedEffect((int)DEBUFF_MARKED, "b", out _));
        Add(-5);
        Add(-5);
        Assert.True(Own.CheckHasEffectByCONDITIONID(-5, 2));
    }

    /// <summary>Dough becomes a crust: its shine begins with it, and takes nobody else's along when it ends.</summary>
    [Fact]
    public void What_grows_out_of_another_buff_is_seen()
    {
        EffectLibrary.Read("test.effect", "shine life=1 loop | flash t=.1");
        FxManager.Instance.PreloadFx("shine");
        Frames(2);
        _target.AimTransform = _target.Transform;
        Add(Buff(1, BUFF_ADD_ATK_DMG));
        Buffs[Buff(2, BUFF_ADD_ATK_DMG)].s_DURING_FX = Buffs[Buff(3, BUFF_ADD_ATK_DMG)].s_DURING_FX = "shine";
        bool Shines() => _target.SceneObject.GetAllBelow<FxBase>(includeOff: true).Any(fx => !fx.IsEnd);
        Own.AddBuffAndApplyCurrentBuffStatus(new() { f_EFFECT_X = 1, f_EFFECT_Y = 2 });
        Assert.True(Shines());
        Add(3);
        Own.RemoveBuffByBuffID(2);
        Assert.True(Shines());
        Own.RemoveBuffByBuffID(3);
        Assert.False(Shines());
    }

    [Fact]
    public void A_stun_lasts_as_long_as_the_last_one()
    {
        Add(Buff(1, DEBUFF_STOP_ACT));
        Add(Buff(2, DEBUFF_STOP_ACT, seconds: 9));
        Own.RemoveBuffByBuffID(1);
        Assert.Equal(["stun"], _target.Felt);
        Own.RemoveBuffByBuffID(2);
        Assert.Equal(["stun", "free"], _target.Felt);
    }

    [Fact]
    public void Whatever_ends_a_stun_frees_its_victim()
    {
        Buff(1, DEBUFF_STOP_ACT);
        Buff(2, BUFF_REDUCE_DMG);
        Buffs[2].n_REMOVE = 1;
        Buff(3, DEBUFF_STOP_ACT, rule: 3);
        Action[] ends = [() => Own.RemoveBuffByCONDITIONID(1), () => Own.BuffStackDown(1, 1), () => Add(2), () => Own.RemoveBuffByBullet(new(), PerBuffManager.CHECH_BUFF_TYPE.DEBUFF)];
        foreach (Action end in ends)
        {
            _target.Felt.Clear();
            Add(1);
            end();
            Assert.Equal(["stun", "free"], _target.Felt);
        }
        Add(1);
        _target.Felt.Clear();
        Add(3);                                                           // another stun takes its place
        Assert.Empty(_target.Felt);
    }

    [Fact]
    public void Wards_keep_off_what_they_name_and_wear_out()
    {
        Add(Buff(1, DEBUFF_ANTI_BUFF, 1, 0, (int)BUFF_ADD_ATK_DMG));
        Assert.NotNull(Add(Buff(2, BUFF_REDUCE_DMG)));
        Assert.Null(Add(Buff(3, BUFF_ADD_ATK_DMG)));
        Assert.False(Own.IsHasBuffType((int)DEBUFF_ANTI_BUFF));
        Assert.NotNull(Add(3));
        Add(Buff(4, BUFF_PREVENT_DEBUFF));
        Assert.Null(Add(Buff(5, DEBUFF_MISS)));
    }

    [Fact]
    public void Shields_break_one_after_the_other()
    {
        Add(Buff(1, BUFF_ENERGY_SHIELD, 30));
        Add(Buff(2, BUFF_ENERGY_SHIELD, 0, 0, 4));
        Assert.Equal((70, 70), (Own.sBuffStatus.nEnergyShield, Own.sBuffStatus.nEnergyShieldMax));
        Assert.Equal(0, Own.ReduceDmgByEnergyShield(50));
        Assert.Equal((20, 40, 2), (Own.sBuffStatus.nEnergyShield, Own.sBuffStatus.nEnergyShieldMax, Own.GetEnergyShieldBuffId()));
        Assert.Equal(5, Own.ReduceDmgByEnergyShield(25));
        Assert.Empty(Own.listBuffs);
    }

    [Fact]
    public void Poison_takes_its_share_again_and_again_until_death()
    {
        _target.BeginLife(100);
        Add(Buff(1, DEBUFF_PERIOD_DMG, 30, 0, 0.5f));
        Add(1, "weaker", attack: 10);
        Assert.Equal((30, "a"), (Own.listBuffs[0].nStack, Own.listBuffs[0].sPlayerID));
        Ticks(_target, 10);
        Assert.Equal(100, _target.Hp);
        Ticks(_target, 1);
        Assert.Equal((70, 30), (_target.Hp, _target.DmgHp));
        Ticks(_target, 30);
        Assert.Equal(0, _target.Hp);
        Assert.Equal(["30 Normal", "30 Normal", "30 Normal", "30 Normal"], Shown);
        _target.IsInvincible = true;
        _target.BeginLife(100);
        Ticks(_target, 11);
        Assert.Equal((100, "0 Reduce"), (_target.Hp, Shown[^1]));
    }

    [Fact]
    public void Nothing_rises_over_whoever_has_faded_away()
    {
        Dummy faded = new SceneObject("faded").Add<Ghost>();
        (faded.Hp, faded.MaxHp, faded.IsInvincible) = (100, 100, true);
        faded.selfBuffManager.Init(faded);
        faded.selfBuffManager.AddBuff(Buff(1, DEBUFF_PERIOD_DMG, 30, 0, 0.5f), 10, 0, 0);
        Ticks(faded, 40);
        Assert.Equal(100, faded.Hp);
        Assert.Empty(Shown);
    }

    private sealed class Ghost : Dummy
    {
        public Ghost() => VanishStatus = true;
    }

    [Fact]
    public void The_gauge_fills_by_itself_and_a_curse_drains_it()
    {
        (_target.tRefPassiveskill!.nMeasureMaxValue, _target.tRefPassiveskill.nMeasureInitValue, _target.tRefPassiveskill.nAddMeasureTime) = (10, 9, 1000);
        Own.Init(_target);
        Ticks(_target, 20);
        Assert.Equal(9, Own.nMeasureNow);
        Ticks(_target, 1);
        Assert.Equal(10, Own.nMeasureNow);
        Own.AddMeasure(5);
        Own.AddMeasure(-9);
        Assert.Equal(1, Own.nMeasureNow);
        _target.tRefPassiveskill.nAddMeasureTime = 0;
        Own.Init(_target);
        Own.nMeasureNow = 1;
        Add(Buff(1, BUFF_ADD_ATK_DMG));
        Add(Buff(2, DEBUFF_MEASURE_REDUCE, 1, 0, 1));
        Ticks(_target, 21);
        Assert.Equal((1, 2), (Own.nMeasureNow, Own.listBuffs.Count));
        Ticks(_target, 1);
        Assert.Equal(0, Own.nMeasureNow);
        Assert.Empty(Own.listBuffs);
    }

    [Fact]
    public void A_steady_tick_needs_no_memory()
    {
        Add(Buff(1, BUFF_ADD_ATK_DMG, 10, seconds: 1000));
        Add(Buff(2, DEBUFF_DE_MOVESPEED, 10, seconds: 1000));
        Ticks(_target, 10);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Ticks(_target, 100);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
