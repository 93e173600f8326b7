using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Battle.Tests;

public class WoundTests : HeroFixture
{
    private static int Hit(VarnoCharacter hero, int damage, int part = 0) => hero.Hurt(new() { dmg = damage, nSubPartID = part, owner = "a moth" });

    /// <summary>Its shield leaves a percentage of each hit, unless it guards itself altogether.</summary>
    private sealed class Shielded : CharacterControlBase
    {
        public int Leaves = 100;
        public bool Guards;
        public override void CheckSkill() { }
        public override bool GuardCalculate(HurtPassParam hit) => Guards;
        public override int ShieldDmgReduce(HurtPassParam hit) => Leaves;
    }

    /// <summary>A figure of light wears nothing. He would get up as one, too.</summary>
    [Fact]
    public void Who_falls_while_he_arrives_takes_shape()
    {
        Hero hero = Come();
        hero.CharacterMaterials = hero.SceneObject.Add<CharacterMaterial>();
        SceneObject worn = new("worn", hero.Transform) { IsOn = false };
        hero.CharacterMaterials.EffectOBJ = worn.Transform;
        hero.PlayerDead(false);
        Assert.True(worn.IsOn);
    }

    /// <summary>As somebody does whose hero fell while his game was away.</summary>
    [Fact]
    public void Who_falls_while_he_arrives_lies_there_and_never_gets_up_by_himself()
    {
        Hero hero = Come();
        Assert.Equal(MainStatus.TELEPORT_IN, hero.CurMainStatus);
        hero.PlayerDead(false);
        Frames(30);
        Assert.Equal(MainStatus.HURT, hero.CurMainStatus);
        Frames(270);
        Assert.Equal((0, false), (hero.Hp, hero.Controller.Collider2D.ComponentEnabled));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_rival_who_falls_as_he_is_carried_or_thrown_stays_down(bool carried)
    {
        Hero hero = Arrive(), rival = Arrive(1.5f, before: h => (h.UserID, h.sPlayerID, h.IsLocalPlayer, h.bNeedUpdateAlways) = ("rival", "rival", false, true));
        rival.StartRoutine(rival.SetKnockOutWithAttacker(hero));
        Frames(10);
        Assert.Same(hero.Transform, rival.Transform.Parent);
        if (carried) rival.PlayerDead(false);
        hero.ReleaseJack = true;
        Frames(6);
        if (!carried) rival.PlayerDead(false);
        Assert.Null(rival.Transform.Parent);
        for (int i = 0; i < 60; i++)
        {
            Frames();
            Assert.NotEqual(MainStatus.FALL, rival.CurMainStatus);
        }
    }

    [Fact]
    public void Guards_come_first_then_shields_then_health()
    {
        Hero hero = Arrive(before: h => h.CreateCharacterControl(typeof(Shielded)));
        var shield = (Shielded)hero.Control!;
        int told = 0;
        hero.HurtActions += _ => told++;
        hero.GuardTransform!.Add(3);
        Assert.Equal((1000, 1, false), (Hit(hero, 100, part: 3), told, hero.IsInvincible));
        shield.Leaves = 25;
        Assert.Equal((975, 2, true), (Hit(hero, 100), told, hero.IsInvincible));
        Frames(49);
        Assert.False(hero.IsInvincible);
        shield.Leaves = 0;
        Assert.Equal((975, true), (Hit(hero, 100), hero.IsInvincible));
        VarnoBattleUtility.GlobalInvincible = true;
        shield.Leaves = 100;
        Assert.Equal(975, Hit(hero, 100));
        (VarnoBattleUtility.GlobalInvincible, shield.Guards) = (false, true);
        Assert.Equal(975, Hit(hero, 100));
        hero.Hp = 0;                                                      // another player's game has counted the last hit before the guard went up
        Hit(hero, 100);
        Assert.True(hero.IsDead());
        (hero.Hp, shield.Guards) = (975, false);
        StageUpdate.gbRegisterPvpPlayer = true;                          // other players may hit again at once
        Assert.Equal((875, false), (Hit(hero, 100), hero.IsInvincible));
    }

    [Fact]
    public void The_stage_takes_a_part_of_the_whole()
    {
        Hero hero = Arrive();
        hero.MaxHp = hero.Hp = 1004;
        Assert.Equal((878, 126), (hero.HurtPercent(12.5f, WeaponType.Buster, ""), hero.DmgHp));
    }

    [Fact]
    public void Whoever_falls_is_hidden_and_comes_back_whole()
    {
        List<bool> gone = [];
        int came = 0;
        Hero hero = Arrive();
        GenericEventManager.Instance.AttachEvent<VarnoCharacter, bool>(EventManager.ID.STAGE_PLAYER_DESTROY_ED, (_, removed) => gone.Add(removed));
        GenericEventManager.Instance.AttachEvent<VarnoCharacter>(EventManager.ID.STAGE_PLAYER_SPWAN_ED, _ => came++);
        Renderer[] parts = [.. hero.SceneObject.GetAllBelow<Renderer>().Where(part => part is not ParticleRenderer)];
        int shown = parts.Count(p => p.ComponentEnabled);
        hero.Down.Add(ButtonId.RIGHT);
        Ticks(5);
        Assert.Equal(0, Hit(hero, 5000));
        Assert.Equal((MainStatus.HURT, true, false), (hero.CurMainStatus, hero.IsDead(), hero.IsCanTriggerEvent()));
        Assert.Contains("LOSE1", hero.Heard);
        int fell = hero.Controller.LogicPosition.x;
        Frames(100);
        Assert.Equal((fell, 0), (hero.Controller.LogicPosition.x, parts.Count(p => p.ComponentEnabled)));
        Assert.Equal([false], gone);

        // A friend's help that comes too late doesn't keep him from getting up.
        hero.Heal(100);
        hero.RunDmgStack(new() { nDmg = -100, nHealHP = hero.HealHp + 100 });
        hero.ContinueCall("somebody else", false, 0, 0);
        Assert.Equal(0, hero.Hp);
        hero.ContinueCall("me", true, 3, 2);
        Assert.Equal((1000, 3000, shown), (hero.Hp, hero.Controller.LogicPosition.x, parts.Count(p => p.ComponentEnabled)));
        hero.ContinueCall("me", true, 9, 2);                             // he lives
        Until(() => came > 0);
        hero.Down.Clear();
        Until(() => hero.Motion.Stands);
        Assert.Equal((3000, 0, false), (hero.Controller.LogicPosition.x, hero.Controller.LogicPosition.y, hero.LockInput));
        Ticks(4);
        hero.Down.Add(ButtonId.RIGHT);
        Ticks(4);
        Assert.Equal(MainStatus.WALK, hero.CurMainStatus);
    }

    [Fact]
    public void Between_players_he_stands_in_his_beam_while_it_shines()
    {
        Hero hero = Arrive();
        FxManager.Instance.PreloadFx(hero.Looks.TeleportInFx);
        StageUpdate.gbRegisterPvpPlayer = true;
        Hit(hero, 5000);
        Frames(100);
        hero.ContinueCall("me", true, 3, 0);
        Frames(80);
        Assert.False(hero.LockInput);
    }

    [Fact]
    public void Whoever_leaves_doesnt_fall()
    {
        Hero hero = Arrive();
        hero.PlayerDead(true);
        Assert.Equal(MainStatus.IDLE, hero.CurMainStatus);
        Until(() => !hero.SceneObject.IsOn);
        Assert.DoesNotContain("LOSE1", hero.Heard);
    }

    [Fact]
    public void Bad_news_is_told_once_each()
    {
        List<string> said = [];
        Hero hero = Arrive();
        hero.Hooks.PlayVoiceCB = line => said.Add(line.ToString());
        foreach (int left in new[] { 900, 450, 440, 300, 150, 140 })
        {
            Hit(hero, hero.Hp - left);
            Frames(130);
        }
        Assert.Equal(["HURT1", "PINCH1", "HURT1", "PINCH2", "PINCH3", "HURT1"], said);
        hero.Hp = 900;
        Hit(hero, 1);
        Frames(130);
        Hit(hero, 500);
        Assert.Equal(["HURT1", "PINCH1"], said[^2..]);
    }

    /// <summary>Where a hero is his own player's game says: others only see him come.</summary>
    [Theory]
    [InlineData("me")]
    [InlineData("rival")]
    public void A_pull_is_up_to_the_game_of_whoever_is_pulled(string shooter)
    {
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("hook") { IsOn = false }.Add<BasicBullet>(), "hook", 1);
        SKILL_TABLE row = new() { n_ID = 902, s_MODEL = "hook", n_EFFECT = 24, n_SPEED = 20, f_DISTANCE = 20, s_FIELD = "null" };
        Hero own = Arrive();
        StageRun.Current.IsPvp = true;
        var rival = Make<VarnoNetCharacter>(10, 0, hero => (hero.UserID, hero.sPlayerID, hero.sNetSerialID) = ("rival", "rival", "rival"));
        (own.sNetSerialID, rival.Controller.Collider2D.ComponentEnabled, rival.SceneObject.Layer) = ("me", true, VarnoLayerManager.Instance.PvpPlayerLayer);
        VarnoCharacter from = shooter == "me" ? own : rival, victim = shooter == "me" ? rival : own;
        BulletBase hook = BulletBase.Take(row)!;
        hook.UpdateBulletData(row, shooter);
        hook.SetBulletAtk(new WeaponStatus(), from.selfBuffManager.sBuffStatus);
        hook.Active(from.AimPosition, from == own ? Vector3.UnitX : -Vector3.UnitX, 1 << victim.SceneObject.Layer);
        Until(() => hook.bIsEnd, within: 2);
        Assert.Equal(10, victim.Controller.LogicPosition.vec3.X, 0.1f);
    }
}
