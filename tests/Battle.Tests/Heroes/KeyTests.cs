using static Varno.Game.Controls.ButtonId;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Battle.Tests;

public class KeyTests : HeroFixture
{
    /// <summary>Notes what a hero's own class is asked.</summary>
    private sealed class Special : CharacterControlBase
    {
        public int Checks;
        public override void OverrideDelegateEvent() => SceneObject.Get<VarnoCharacter>()!.Hooks.PlayerPressJumpCB = () => Checks++;
        public override void CheckSkill() { }
    }

    private static StageCtrlInsTruction Step(int kind, float seconds, float x = 0, Action? done = null) =>
        new() { tStageCtrl = kind, fTime = seconds, nParam1 = x, RemoveCB = done };

    [Fact]
    public void A_stages_script_moves_him_while_his_player_cannot()
    {
        Hero hero = Arrive();
        int done = 0;
        hero.EventLockInput = true;
        hero.Down.Add(LEFT);
        hero.ObjCtrl(hero.SceneObject, Step(3, 0.5f, done: () => done++));
        hero.ObjCtrl(hero.SceneObject, Step(3, 1, done: () => done += 10));
        hero.ObjCtrl(new SceneObject("somebody else"), Step(9, 1));
        Ticks(15);
        Assert.True(hero.Controller.LogicPosition.x > 2000 && done == 0);
        Ticks(10);
        Assert.Equal((11, MainStatus.IDLE), (done, hero.CurMainStatus));

        // Until a place is passed, however long that takes.
        hero.ObjCtrl(hero.SceneObject, Step(21, 99, 1, () => done = 0));
        Until(() => done == 0);
        Assert.InRange(hero.Transform.Position.X, 0.3f, 1);
        Assert.Equal(MainStatus.IDLE, hero.CurMainStatus);
        hero.EventLockInput = false;
        Ticks(3);
        Assert.Equal(MainStatus.WALK, hero.CurMainStatus);
    }

    [Theory]
    [InlineData(LEFT)]
    [InlineData(DOWN)]
    public void Whoever_is_locked_in_the_air_lands_and_stands(ButtonId key)
    {
        Hero hero = Arrive();
        Hold(hero, 6, JUMP);
        hero.StopPlayer();
        hero.EventLockInput = true;
        Hold(hero, 40, key);
        Ticks(3);
        Assert.Equal((true, MainStatus.IDLE, 0), (hero.Motion.Stands, hero.CurMainStatus, hero.Velocity.x));
    }

    [Fact]
    public void Whoever_takes_a_key_gives_it_back_with_all_others()
    {
        Special special = null!;
        Hero hero = Arrive(before: h => special = h.SceneObject.Add<Special>());
        Assert.False(hero.Hooks.IsStandJumpCB());
        Hold(hero, 2, JUMP);
        Assert.Equal((1, MainStatus.IDLE), (special.Checks, hero.CurMainStatus));
        hero.RemoveSelfLRCB();
        hero.Hooks.ResetPressJump();
        Ticks();
        Hold(hero, 2, RIGHT, JUMP);
        Assert.Equal((1, MainStatus.JUMP, 0), (special.Checks, hero.CurMainStatus, hero.Jump.Count - 1));
        hero.ConnectStandardCtrlCB();
        Until(() => hero.Motion.Stands);
        Hold(hero, 4, RIGHT, JUMP);
        Assert.Equal((2, MainStatus.WALK), (special.Checks, hero.CurMainStatus));
    }

    /// <summary>He jumps twice, so that only the ground gives him another jump or dash.</summary>
    [Theory]
    [InlineData(JUMP, 1, MainStatus.JUMP)]
    [InlineData(DASH, 2, MainStatus.DASH)]
    [InlineData(JUMP, 5, MainStatus.IDLE)]                                // nobody means that any more
    public void A_key_that_goes_down_right_before_he_lands_counts_when_he_stands(ButtonId key, int tooEarly, MainStatus then)
    {
        int Fall(int ticks)
        {
            Hero hero = Arrive();
            Hold(hero, 2, JUMP);
            Ticks(4);
            Hold(hero, 2, JUMP);
            for (int passed = 0; passed < ticks; passed++)
            {
                if (hero.Motion.Stands) return passed;
                Ticks();
            }
            Hold(hero, 1, key);
            Ticks(tooEarly + 1);
            Assert.Equal(then, hero.CurMainStatus);
            // Nobody holds it any more.
            Ticks(2);
            Assert.False(hero.Dash.IsDashing);
            return ticks;
        }

        int lands = Fall(100);
        Restart();
        Prepare();
        Fall(lands - tooEarly);
    }

    [Fact]
    public void Both_directions_are_none_and_a_spell_may_swap_them()
    {
        Hero hero = Arrive();
        Hold(hero, 5, LEFT, RIGHT);
        Assert.Equal(0, hero.Controller.LogicPosition.x);
        hero.ReverseRightAndLeft = true;
        Hold(hero, 5, LEFT);
        Assert.True(hero.Controller.LogicPosition.x > 0);
    }

    [Fact]
    public void The_same_keys_lead_the_same_way()
    {
        string Play()
        {
            Hero hero = Arrive();
            var dice = new Random(5);
            var way = new System.Text.StringBuilder();
            for (int i = 0; i < 400; i++)
            {
                ButtonId key = LEFT + dice.Next(5);
                if (!hero.Down.Remove(key)) hero.Down.Add(key);
                Ticks();
                way.Append(hero.Controller.LogicPosition).Append(hero.CurMainStatus);
            }
            return way.ToString();
        }

        string first = Play();
        Restart();
        Prepare();
        Assert.Equal(first, Play());
    }

    [Fact]
    public void He_arrives_undisturbed_and_with_a_word_until_his_player_wants_to_run()
    {
        Hero hero = Come();
        hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
        Ticks(20);
        Assert.Equal((MainStatus.TELEPORT_IN, 0, false, true), (hero.CurMainStatus, hero.Controller.LogicPosition.x, hero.IsCanTriggerEvent(), hero.IsDead()));
        Assert.Equal(["START1", "CHAKUCHI"], hero.Heard);
        Hold(hero, 2, RIGHT);
        Assert.Equal((MainStatus.WALK, true), (hero.CurMainStatus, hero.IsCanTriggerEvent()));
    }

    [Theory]
    [InlineData(MainStatus.IDLE, SubStatus.SLASH2_END, 0, HumanBase.AnimateId.ANI_SLASH2_END)]
    [InlineData(MainStatus.IDLE, SubStatus.SLASH2_END, 1, HumanBase.AnimateId.ANI_CLASSIC_SLASH2_END)]
    [InlineData(MainStatus.IDLE, SubStatus.SLASH5_END, 1, HumanBase.AnimateId.ANI_SLASH5_END)]
    [InlineData(MainStatus.SLASH, SubStatus.SLASH3, 1, HumanBase.AnimateId.ANI_CLASSIC_SLASH3)]
    [InlineData(MainStatus.WALK, SubStatus.WALKSLASH2_END, 0, HumanBase.AnimateId.ANI_WALKSLASH2_END)]
    [InlineData(MainStatus.WALLGRAB, SubStatus.WALLGRAB_SLASH, 0, HumanBase.AnimateId.ANI_WALLGRAB_SLASH)]
    [InlineData(MainStatus.SKILL, SubStatus.SKILL0_4, 0, HumanBase.AnimateId.ANI_STAND)]
    [InlineData(MainStatus.TELEPORT_OUT, SubStatus.TELEPORT_POSE, 0, HumanBase.AnimateId.ANI_LOGOUT2)]
    public void Each_status_has_its_motion(MainStatus main, SubStatus sub, int classic, HumanBase.AnimateId motion)
    {
        Hero hero = Arrive();
        hero.PlayerSetting.SlashClassic = classic;
        hero.SetStatus(main, sub);
        Assert.Equal(motion, hero.AnimateID);
    }
}
