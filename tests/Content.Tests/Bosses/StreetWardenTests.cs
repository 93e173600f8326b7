using Varno.Battle;
using Varno.Content.Bosses;
using Varno.Content.Mobs;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Wardens of the first areas.</summary>
public class StreetWardenTests : WardenFixture
{
    private const int Mirror = 2922;

    [Theory]
    [InlineData(1901, (int)Osk.MainStatus.Run, 4)]
    [InlineData(1901, (int)Osk.MainStatus.Spin, 4)]
    [InlineData(1901, (int)Osk.MainStatus.Punch, 2.2f)]
    [InlineData(1901, (int)Osk.MainStatus.Jump, 7)]
    [InlineData(1911, (int)Nedd.MainStatus.Punch, 4)]
    [InlineData(1911, (int)Nedd.MainStatus.LeftSwing, 4)]
    [InlineData(1911, (int)Nedd.MainStatus.RightSwing, 4)]
    [InlineData(1921, (int)Mott.MainStatus.DashAttack, 7)]
    [InlineData(1921, (int)Mott.MainStatus.SwingAttack, 6)]
    [InlineData(1931, (int)Rost.MainStatus.Punch, 2)]
    [InlineData(1931, (int)Rost.MainStatus.DashAttack, 7)]
    [InlineData(1931, (int)Rost.MainStatus.SemiCharge, 7)]
    [InlineData(1931, (int)Rost.MainStatus.Charge, 7)]
    [InlineData(1931, (int)Rost.MainStatus.Trap, 9)]
    [InlineData(1941, (int)Trig.MainStatus.Run, 9)]
    [InlineData(1941, (int)Trig.MainStatus.DashJump, 9)]
    [InlineData(1941, (int)Trig.MainStatus.VerticalBullet, 6, true)]
    [InlineData(1941, (int)Trig.MainStatus.HorizontalBullet, 6)]
    [InlineData(1942, (int)Trig.MainStatus.SuperJump, 8)]
    [InlineData(1951, (int)Trum.MainStatus.Run, 8)]
    [InlineData(1953, (int)Trum.MainStatus.Skill2, 8)]
    [InlineData(1961, (int)Laag.MainStatus.Skill1, 7)]
    [InlineData(2901, (int)Rask.MainStatus.Run, 9)]
    [InlineData(2901, (int)Rask.MainStatus.Punch, 2)]
    [InlineData(2901, (int)Rask.MainStatus.Shoot, 5)]
    [InlineData(2901, (int)Rask.MainStatus.Jump, 7)]
    [InlineData(2911, (int)Ula.MainStatus.Skill0, 3)]
    [InlineData(2911, (int)Ula.MainStatus.Skill1, 6)]
    [InlineData(2911, (int)Ula.MainStatus.Skill2, 8)]
    [InlineData(2921, (int)Fyr.MainStatus.Skill0, 8)]
    [InlineData(2931, (int)Harl.MainStatus.ShootClaw, 6)]
    [InlineData(2931, (int)Harl.MainStatus.PushAttack, 3)]
    [InlineData(2931, (int)Harl.MainStatus.Jump, 7)]
    [InlineData(2941, (int)Gorm.MainStatus.Skill_01, 7)]
    [InlineData(2941, (int)Gorm.MainStatus.Skill_02, 5)]
    [InlineData(2941, (int)Gorm.MainStatus.Skill_03, 7)]
    [InlineData(2941, (int)Gorm.MainStatus.Skill_04, 7)]
    [InlineData(2951, (int)Pluv.MainStatus.Skill2, 8)]
    [InlineData(2951, (int)Pluv.MainStatus.Skill4, 7)]
    [InlineData(2961, (int)Sisk.MainStatus.Skill0, 7)]
    [InlineData(2961, (int)Sisk.MainStatus.Skill1, 7, true)]
    [InlineData(2961, (int)Sisk.MainStatus.Skill2, 7)]
    [InlineData(2961, (int)Sisk.MainStatus.Skill5, 8)]
    [InlineData(2915, (int)Ula.MainStatus.Skill0, 5)]
    [InlineData(2915, (int)Ula.MainStatus.Skill4, 2)]
    [InlineData(3901, (int)Bram.MainStatus.Thorns, 6)]
    [InlineData(3901, (int)Bram.MainStatus.Seeds, 6)]
    [InlineData(3921, (int)Aljo.MainStatus.Skill0, 5)]
    [InlineData(3921, (int)Aljo.MainStatus.Skill1, 6, true)]
    [InlineData(3921, (int)Aljo.MainStatus.Skill2, 7)]
    [InlineData(3931, (int)Kluk.MainStatus.Mgun, 7)]
    [InlineData(3931, (int)Kluk.MainStatus.Mgun, 1.8f)]
    [InlineData(3931, (int)Kluk.MainStatus.Missile, 7)]
    [InlineData(3931, (int)Kluk.MainStatus.Missile, 1.8f)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away, bool sends = false) => StandsOpen(HitsAfterFairWarning(id, move, away, sends));

    [Theory]
    [InlineData(1911)]
    [InlineData(1921)]
    [InlineData(1922)]
    [InlineData(1923)]
    [InlineData(1931)]
    [InlineData(1933)]
    [InlineData(1941)]
    [InlineData(1942)]
    [InlineData(1951)]
    [InlineData(1952)]
    [InlineData(1953)]
    [InlineData(1961)]
    [InlineData(1971)]
    [InlineData(2921)]
    [InlineData(2931)]
    [InlineData(2932)]
    [InlineData(2933)]
    [InlineData(2934)]
    [InlineData(2941)]
    [InlineData(2942)]
    [InlineData(2951)]
    [InlineData(2961)]
    [InlineData(2915)]
    [InlineData(3911)]
    [InlineData(3921)]
    [InlineData(3931)]
    public void A_minute_of_fight_hurts_and_its_end_leaves_nothing(int id) => HurtsAndLeavesNothing(id, stays: true);

    [Fact]
    public void Mirrors_strike_whom_the_harbour_lamp_sees_and_leave_when_a_shutter_breaks()
    {
        PhasedEnemy lamp = Comes(2921);
        var mirror = PoolManager.Instance.GetPoolObj<PhasedEnemy>(Ready(Mirror).s_MODEL)!;
        mirror.UpdateEnemyID(Mirror);
        mirror.SetPositionAndRotation(new(_hero.Transform.Position.X + 3, 3, 0), true);
        lamp.UpdateStatus((int)Fyr.MainStatus.Skill3, "", null);
        Until(() => lamp.Is(Fyr.MainStatus.Idle), 20);
        lamp.UpdateStatus((int)Fyr.MainStatus.Skill1, "", null);
        mirror.SetActive(true);
        Fight.Now.Foes.Add(new() { mEnemy = mirror });
        int health = _hero.Hp;
        Until(() => _hero.Hp < health && mirror.Is(MirrorPage.MainStatus.Skill0), 20);
        lamp.Hurt(new() { dmg = lamp.MaxHp, owner = "" });
        Until(() => !mirror.InGame, 2);
        Assert.True(lamp.Hp > 0);
    }

    /// <summary>A friend jumps over her eye a moment before that is seen here.</summary>
    [Fact]
    public void The_harbour_lamp_has_found_a_friend_once_his_own_game_says_so()
    {
        const int Strikes = 3;
        PhasedEnemy lamp = Comes(2921);
        lamp.UpdateStatus((int)Fyr.MainStatus.Skill3, "", null);
        Until(() => lamp.Is(Fyr.MainStatus.Idle), 20);
        (StageRun.Current, StageUpdate.bIsHost, _hero.sPlayerID, _hero.sNetSerialID) = (new() { Difficulty = 1, IsCoop = true }, false, "friend", "friend");
        lamp.UpdateStatus((int)Fyr.MainStatus.Skill1, "", null);
        for (int frame = 0; frame < 10 * 60; frame++)
        {
            Frames();
            Assert.False(lamp.CheckActStatus((int)Fyr.MainStatus.Skill1, Strikes));
        }
        lamp.UpdateStatus((int)Fyr.MainStatus.Found, JsonHelper.Serialize(new StageNetSyncObj.NetSyncData { sTarget = "friend" }), null);
        Assert.True(lamp.CheckActStatus((int)Fyr.MainStatus.Skill1, Strikes));
    }

    /// <summary>Shots of her level, as many as a hero of that level fires, must leave her time for what she does between two shutters.</summary>
    [Fact]
    public void The_harbour_lamp_stares_and_looks_before_her_shutter_breaks()
    {
        const int Shot = 680, Every = 12;
        PhasedEnemy lamp = Comes(2921);
        Dictionary<Fyr.MainStatus, int> frames = new() { [Fyr.MainStatus.Skill0] = 0, [Fyr.MainStatus.Skill1] = 0 };
        int health = _hero.Hp;
        for (int frame = 0, breaks = 0; breaks < 2 && frame < 3600; frame++)
        {
            bool wasHurt = lamp.Is(Fyr.MainStatus.Skill4);
            if (frame % Every == 0)
            {
                bool isShut = lamp.Transform.FindDeep("Lid")!.SceneObject.IsOn;
                int before = lamp.Hp;
                lamp.Hurt(new() { dmg = Shot, owner = "" });
                Assert.Equal(isShut, lamp.Hp == before);                      // one sees when nobody can hurt her
            }
            if (!wasHurt && lamp.Is(Fyr.MainStatus.Skill4)) breaks++;
            Frames();
            foreach (Fyr.MainStatus move in frames.Keys.Where(move => lamp.Is(move))) frames[move]++;
        }
        Assert.True(_hero.Hp < health, "she never fought");
        Assert.All(frames, static move => Assert.InRange(move.Value, 3 * 60, 8 * 60));
    }

    [Fact]
    public void Trum_stands_still_while_she_pours()
    {
        PhasedEnemy trum = Comes(1951);
        Until(() => trum.Is(Trum.MainStatus.Skill0), 30);
        float from = trum.Transform.Position.X;
        StandsOpen(trum);
        Assert.InRange(MathF.Abs(trum.Transform.Position.X - from), 0, 0.5f);
    }

    [Fact]
    public void Gorm_bathes_again_when_his_foot_bath_is_broken()
    {
        Comes(2942);
        for (int i = 0; i < 2; i++)
        {
            Until(() => FootBath is not null, 60);
            FootBath!.Kill();
            Until(() => FootBath is null, 5);
        }
    }

    [Fact]
    public void Gorms_foot_bath_leaves_its_foam_where_it_splashed()
    {
        Comes(2942);
        Until(() => FootBath is { Threatens: true }, 120);
        GormFootBath bath = FootBath!;
        float splashed = bath.Transform.Position.X;
        Until(() => bath.IsInvincible, 8);
        Frames(12);
        Assert.True(bath.Transform.FindDeep("Pool")!.SceneObject.Get<CollideBullet>()!.IsActivate);
        Assert.Equal(splashed, bath.Transform.Position.X, 0.1f);
    }

    /// <summary>A way into the ground would end at once, and cost him one of his rushes.</summary>
    [Fact]
    public void Trig_shows_one_way_at_whoever_stands_on_his_floor()
    {
        Begins(1942, (int)Trig.MainStatus.SuperJump, 8);
        Until(() => Scenes.FindAll<psSwingTarget>().Any(), 5);
        Frames(12);
        Assert.Single(Scenes.FindAll<psSwingTarget>());
    }

    [Fact]
    public void Trig_comes_back_from_a_sky_without_a_roof()
    {
        PhasedEnemy trig = Comes(1942, hasRoof: false);
        for (int i = 0; i < 60 * 60; i++)
        {
            _hero.Controller.SetLogicPosition(new VInt3(new Vector3(i / 480 * 5 % 16 - 8, 6, 0)));
            Frames();
            Assert.InRange(trig.Transform.Position.Y, -1, 12);
        }
    }

    private static GormFootBath? FootBath => Scenes.FindAll<GormFootBath>().FirstOrDefault(static bath => bath is { InGame: true, Hp: > 0 });

    /// <summary>One blow breaks a shutter as soon as it stands, at whatever moment of her round.</summary>
    [Fact]
    public void Who_strikes_without_a_pause_still_beats_the_harbour_lamp()
    {
        PhasedEnemy lamp = Comes(2921);
        Until(() => lamp.Hurt(new() { dmg = lamp.MaxHp, owner = "" }) < 1, 90);
    }

    [Fact]
    public void Nobody_jumps_while_Aljo_pulls_and_everybody_can_when_he_falls()
    {
        PhasedEnemy aljo = Begins(3921, (int)Aljo.MainStatus.Skill0, 9);
        Until(() => _hero.Hooks.IsBarred(ButtonId.JUMP), 5);
        Assert.False(_hero.Hooks.IsBarred(ButtonId.DASH));
        aljo.Kill();
        Frames(6);
        Assert.True(_hero.Hooks.IsStandJumpCB());
    }
}
