using static Varno.Game.Controls.ButtonId;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Battle.Tests;

public class HeroControllerTests : HeroFixture
{
    /// <summary>Throws something with the first skill, and kicks in three phases with the second.</summary>
    private sealed class Thrower : HeroController
    {
        public readonly List<string> Did = [];
        private int _began;

        protected override void Skills()
        {
            Transform chest = ShootPoint(0, 0, 0.85f);
            Skill(0).Starts(() => _began = NowFrame).After(0.2668f, () =>
            {
                Note("acts");
                Shoot(chest);
            }).KeysEndItAfter(0.4f).Ends(0.667f).Finally(() => Note("ends"));
            Skill(1).Starts(() => _began = NowFrame).Ends(0.167f).Next(66, 66, 69).Starts(() => Note("spins")).After(0.1f, () => StartHitPause(0.2f)).Ends(0.417f)
                .Next(0, 0, 0).Starts(() => Note("stands")).KeysEndItAfter(0, BreakBy.OtherKeys).Ends(0.4f).Finally(() => Note("ends"));
            Skill(1, step: 1).Starts(() => Did.Add("step"));
        }

        private void Note(string what) => Did.Add($"{what} {NowFrame - _began}");
    }

    private static (Hero, Thrower) Made()
    {
        VarnoConst.AUTO_RELOAD = 60_000;
        Hero hero = Arrive(before: h =>
        {
            h.PlayerSkills = [new(), new()];
            h.CreateCharacterControl(typeof(Thrower));
        });
        return (hero, (Thrower)hero.Control!);
    }

    [Fact]
    public void Acts_breaks_and_ends_fall_on_their_ticks()
    {
        (Hero hero, Thrower control) = Made();
        Hold(hero, 2, SKILL0);
        Ticks(3);
        Assert.Equal(5, hero.PlayerSkills[0].MagazineRemain);
        Ticks(12);
        Assert.Equal((4f, MainStatus.IDLE, -1), (hero.PlayerSkills[0].MagazineRemain, hero.CurMainStatus, hero.CurrentActiveSkill));
        hero.Down.Add(RIGHT);
        Ticks(6);
        hero.Down.Add(SKILL0);
        Ticks(14);                                                        // held all the time: over as soon as it can be
        hero.Down.Clear();
        Assert.Equal("acts 5, ends 13, acts 5, ends 9", string.Join(", ", control.Did));
    }

    [Fact]
    public void Phases_follow_each_other_and_a_pause_holds_them()
    {
        (Hero hero, Thrower control) = Made();
        Hold(hero, 2, SKILL1);
        Until(() => hero.CurrentActiveSkill == -1, within: 3);
        Assert.Equal("spins 3, stands 16, ends 24", string.Join(", ", control.Did));
        Assert.Equal(1, hero.Animator.animator.Speed);

        hero.PlayerSkills[1].Reload_index = 1;
        Ticks(5);
        Hold(hero, 2, SKILL1);
        Assert.Equal("step", control.Did[^1]);
        hero.PlayerSkills[1].Reload_index = 2;
        Until(() => hero.CurrentActiveSkill == -1, within: 3);
        Ticks(5);
        Hold(hero, 2, SKILL1);                                            // a step without a skill
        Assert.Equal(-1, hero.CurrentActiveSkill);
    }

    [Fact]
    public void He_hangs_in_the_air_and_goes_on_as_he_was()
    {
        (Hero hero, Thrower _) = Made();
        Hold(hero, 4, JUMP);
        Hold(hero, 2, SKILL0);
        int height = hero.Controller.LogicPosition.y;
        Ticks(6);
        Assert.Equal((height, true), (hero.Controller.LogicPosition.y, height > 500));
        Until(() => hero.CurMainStatus == MainStatus.FALL, within: 1);
        Until(() => hero.CurMainStatus == MainStatus.IDLE, within: 2);
        Ticks(5);

        hero.Down.Add(DOWN);
        Ticks(8);
        hero.Down.Add(SKILL0);
        Ticks(20);
        Assert.Equal((MainStatus.CROUCH, SubStatus.CROUCH_LOOP), (hero.CurMainStatus, hero.CurSubStatus));
    }

    [Fact]
    public void Whoever_stuns_him_ends_all_of_it()
    {
        (Hero hero, Thrower control) = Made();
        Hold(hero, 2, SKILL1);
        Until(() => hero.Animator.animator.Speed == 0, within: 1);
        hero.SetStun(true, true);
        Assert.Equal((-1, false, 1f, MainStatus.HURT), (hero.CurrentActiveSkill, hero.IgnoreGravity, hero.Animator.animator.Speed, hero.CurMainStatus));
        hero.SetStun(false, true);
        Ticks(20);
        Assert.Equal(MainStatus.IDLE, hero.CurMainStatus);
        Assert.DoesNotContain(control.Did, d => d.StartsWith("stands", StringComparison.Ordinal));
    }

    /// <summary>Has a letter with him when he comes and when he has won, and then waves.</summary>
    private sealed class Postman : HeroController
    {
        public int Waves;

        protected override void Skills()
        {
            Skill(0);
            Brings("Letter", Occasion.Arrives, from: 0.2f, to: 0.6f);
            Brings("Letter", Occasion.Wins);
            On(Occasion.Wins, 0.3f, () => Waves++);
        }
    }

    [Fact]
    public void What_he_brings_is_there_for_its_part_of_each_motion()
    {
        Hero hero = Come(before: h =>
        {
            h.PlayerSkills = [new(), new()];
            h.CreateCharacterControl(typeof(Postman));
        });
        SceneObject letter = hero.Transform.FindDeep("Letter")!.SceneObject;
        List<bool> seen = [letter.IsOn];
        Until(() =>
        {
            if (seen[^1] != letter.IsOn) seen.Add(letter.IsOn);
            return !hero.LockInput;
        });
        Assert.Equal([false, true, false], seen);

        hero.SetWinPose(null);
        Until(() => hero.CurrentFrame is > 0.9f and < 1, within: 4);
        Assert.Equal((true, 1), (letter.IsOn, ((Postman)hero.Control!).Waves));
        hero.SetTeleportOutPose();
        Ticks(4);
        Assert.False(letter.IsOn);
    }

    private sealed class Rusher : HeroController
    {
        protected override void Skills() => DashStrike(0);
        public override void SlotsReady() => InitEnhanceSkill(0, HeroFixture.Skill, HeroFixture.Skill + 5);
    }

    [Fact]
    public void A_chosen_skill_rushes_through_foes()
    {
        Row(Skill + 5, r => r.n_MAGAZINE = 2);
        Hero hero = Arrive(before: h =>
        {
            h.PlayerSkills = [new() { EnhanceEXIndex = 1 }, new()];
            new SceneObject("body").Transform.SetParent(h.Transform, false);
            h.Transform.Find("body")!.SceneObject.Add<CollideBullet>();
            h.CreateCharacterControl(typeof(Rusher));
        });
        Assert.Equal(Skill + 5, hero.PlayerSkills[0].BulletData!.n_ID);
        Hold(hero, 2, SKILL0);
        Until(() => hero.BulletCollider!.IsActivate, within: 1);
        float from = hero.Transform.Position.X;
        Until(() => hero.CurMainStatus != MainStatus.SKILL, within: 1);
        Assert.InRange(hero.Transform.Position.X - from, 8, 10);
        Ticks();                                                          // he hits where his way ends
        Assert.Equal((false, 0, 1f), (hero.BulletCollider!.IsActivate, hero.Velocity.x, hero.PlayerSkills[0].MagazineRemain));
    }
}
