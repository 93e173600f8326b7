using Varno.Battle;
using Varno.Content.Bosses;
using Varno.Content.Mobs;

namespace Varno.Content.Tests;

/// <summary>Wardens of the first areas.</summary>
public class StreetWardenTests : WardenFixture
{
    private const int Mirror = 2922;

    [Theory]
    [InlineData(1911, (int)Boss01Controller.MainStatus.Punch, 4)]
    [InlineData(1911, (int)Boss01Controller.MainStatus.LeftSwing, 4)]
    [InlineData(1911, (int)Boss01Controller.MainStatus.RightSwing, 4)]
    [InlineData(1921, (int)BS015_Controller.MainStatus.DashAttack, 7)]
    [InlineData(1921, (int)BS015_Controller.MainStatus.SwingAttack, 6)]
    [InlineData(1931, (int)BS016_Controller.MainStatus.Punch, 2)]
    [InlineData(1931, (int)BS016_Controller.MainStatus.DashAttack, 7)]
    [InlineData(1931, (int)BS016_Controller.MainStatus.SemiCharge, 7)]
    [InlineData(1931, (int)BS016_Controller.MainStatus.Charge, 7)]
    [InlineData(1931, (int)BS016_Controller.MainStatus.Trap, 9)]
    [InlineData(1941, (int)BS032_Controller.MainStatus.Run, 9)]
    [InlineData(1941, (int)BS032_Controller.MainStatus.DashJump, 9)]
    [InlineData(1941, (int)BS032_Controller.MainStatus.VerticalBullet, 6)]
    [InlineData(1941, (int)BS032_Controller.MainStatus.HorizontalBullet, 6)]
    [InlineData(1942, (int)BS032_Controller.MainStatus.SuperJump, 8)]
    [InlineData(1951, (int)BS035_Controller.MainStatus.Run, 8)]
    [InlineData(1953, (int)BS035_Controller.MainStatus.Skill2, 8)]
    [InlineData(1961, (int)BS050_Controller.MainStatus.Skill1, 7)]
    [InlineData(2921, (int)BS028_Controller.MainStatus.Skill0, 8)]
    [InlineData(2931, (int)BS034_Controller.MainStatus.ShootClaw, 6)]
    [InlineData(2931, (int)BS034_Controller.MainStatus.PushAttack, 3)]
    [InlineData(2931, (int)BS034_Controller.MainStatus.Jump, 7)]
    [InlineData(2941, (int)BS040_Controller.MainStatus.Skill_01, 7)]
    [InlineData(2941, (int)BS040_Controller.MainStatus.Skill_02, 5)]
    [InlineData(2941, (int)BS040_Controller.MainStatus.Skill_03, 7)]
    [InlineData(2941, (int)BS040_Controller.MainStatus.Skill_04, 7)]
    [InlineData(2951, (int)BS049_Controller.MainStatus.Skill2, 8)]
    [InlineData(2951, (int)BS049_Controller.MainStatus.Skill4, 7)]
    [InlineData(2961, (int)BS105_Controller.MainStatus.Skill0, 7)]
    [InlineData(2961, (int)BS105_Controller.MainStatus.Skill1, 7)]
    [InlineData(2961, (int)BS105_Controller.MainStatus.Skill2, 7)]
    [InlineData(2961, (int)BS105_Controller.MainStatus.Skill5, 8)]
    [InlineData(2915, (int)BS102_Controller.MainStatus.Skill0, 5)]
    [InlineData(2915, (int)BS102_Controller.MainStatus.Skill4, 2)]
    [InlineData(3921, (int)BS075_Controller.MainStatus.Skill0, 5)]
    [InlineData(3921, (int)BS075_Controller.MainStatus.Skill1, 6)]
    [InlineData(3921, (int)BS075_Controller.MainStatus.Skill2, 7)]
    [InlineData(3931, (int)BS033_Controller.MainStatus.Mgun, 7)]
    [InlineData(3931, (int)BS033_Controller.MainStatus.Missile, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away) => StandsOpen(HitsAfterFairWarning(id, move, away));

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
        lamp.UpdateStatus((int)BS028_Controller.MainStatus.Skill3, "", null);
        Until(() => lamp.Is(BS028_Controller.MainStatus.Idle), 20);
        lamp.UpdateStatus((int)BS028_Controller.MainStatus.Skill1, "", null);
        mirror.SetActive(true);
        StageUpdate.runEnemys.Add(new() { mEnemy = mirror });
        int health = _hero.Hp;
        Until(() => _hero.Hp < health && mirror.Is(EM163_Controller.MainStatus.Skill0), 20);
        lamp.Hurt(new() { dmg = lamp.MaxHp, owner = "" });
        Until(() => !mirror.InGame, 2);
        Assert.True(lamp.Hp > 0);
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

    private static EM201_Controller? FootBath => Scenes.FindAll<EM201_Controller>().FirstOrDefault(static bath => bath is { InGame: true, Hp: > 0 });

    /// <summary>One blow breaks a shutter as soon as it stands, at whatever moment of her round.</summary>
    [Fact]
    public void Who_strikes_without_a_pause_still_beats_the_harbour_lamp()
    {
        PhasedEnemy lamp = Comes(2921);
        Until(() => lamp.Hurt(new() { dmg = lamp.MaxHp, owner = "" }) < 1, 90);
    }
}
