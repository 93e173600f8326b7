using Varno.Battle;
using Varno.Content.Mobs;

namespace Varno.Content.Tests;

/// <summary>What sets single Carters apart, and what they do when they come again.</summary>
public class CarterTests : DuelFixture
{
    private const int Aims = 4, Shoots = 5;

    private EnemyControllerBase Meet(int id, float away = 4)
    {
        Begin();
        return Meet(Foe(id), new(1, Away: away));
    }

    [Fact]
    public void A_tongsman_who_has_just_come_is_half_rested()
    {
        const int tongsman = 7011, lastBlow = 24;
        EnemyControllerBase foe = Meet(tongsman, 1.5f);
        int rest = foe.EnemyWeapons[0].BulletData!.n_RELOAD * Second / 1000;
        Assert.InRange(Until(Aims), rest / 2, rest / 2 + 5);
        Until(lastBlow);
        Until(0);
        Assert.InRange(Until(Aims), rest, rest + 5);

        int Until(int phase) => Watch(foe, new(1), 20 * Second, over: () => foe.CheckActStatus((int)Carter.MainStatus.Idle, phase)).Count;
    }

    [Fact]
    public void A_tongsman_strikes_no_air_before_a_wall()
    {
        const int tongsman = 7011;
        EnemyControllerBase foe = Meet(tongsman, 5);
        Block(2.5f, 0.5f, 1, 1);
        Assert.Equal(10 * Second, Watch(foe, new(1), 10 * Second, over: () => foe.CheckActStatus((int)Carter.MainStatus.Idle, Aims)).Count);
    }

    /// <summary>The first has waited in line, and makes up for it.</summary>
    [Fact]
    public void Who_has_waited_for_sweets_shoots_twice_as_fast()
    {
        const int sweetCarter = 7061, carter = 7001;
        int quick = Empties(sweetCarter), usual = Empties(carter);
        Assert.InRange(usual / (float)quick, 1.7f, 2.3f);

        int Empties(int id)
        {
            EnemyControllerBase foe = Meet(id);
            Watch(foe, new(1), 10 * Second, over: () => foe.CheckActStatus((int)Carter.MainStatus.Idle, Shoots));
            return Watch(foe, new(1), 10 * Second, over: () => foe.EnemyWeapons[0].MagazineRemain == 0).Count;
        }
    }

    [Fact]
    public void Whoever_comes_back_sees_no_love_in_those_who_fight()
    {
        const int sweetTongsman = 7071;
        EnemyControllerBase foe = Meet(sweetTongsman);
        Watch(foe, new(1), 10 * Second, over: () => foe.CheckActStatus((int)Carter.MainStatus.Idle, Aims));
        StateText state = new();
        foe.Pass(state);
        foe.BackToPool();
        Frames(120);
        foe.SetActive(true);
        Assert.Equal((true, true, false), Seen());
        foe.Pass(new(state.ToString()));
        Frames(2);
        Assert.Equal((false, false, true), Seen());

        (bool Loves, bool Lifts, bool Strikes) Seen() => (Scenes.FindAll<FxBase>().Any(static fx => !fx.IsEnd && fx.itemName == "fxuse_lineup_heart_frame"),
            foe.Transform.FindDeep("L Stick")!.SceneObject.IsOn, foe.Transform.FindDeep("Tongs")!.SceneObject.IsOn);
    }

    [Fact]
    public void Whoever_shoots_out_of_the_queue_lifts_a_stick_until_the_stage_calls()
    {
        const int queueing = 7051, other = 9;
        EnemyControllerBase foe = Meet(queueing);
        for (int life = 0; life < 2; life++)
        {
            foe.BackToPool();
            Frames(120);
            foe.SetEventCtrlID(Wakes);
            foe.SetActive(true);
            Assert.True(Stick(foe).IsOn, $"life {life}");
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = other });
            Assert.False(Stick(foe).IsOn);
        }

        static SceneObject Stick(EnemyControllerBase foe) => foe.Transform.FindDeep("R Stick")!.SceneObject;
    }

    [Theory]
    [InlineData(7121)]
    [InlineData(7131)]
    public void A_neighbour_has_his_sign_in_hand_only_while_he_shows_it(int neighbour)
    {
        const int shows = 41, goesHome = 42, ownParams = 3;
        EnemyControllerBase foe = Meet(neighbour);
        foe.SetStageCustomParams(ownParams, neighbour == 7121 ? [shows, 0, goesHome] : [0, shows, goesHome]);
        SceneObject sign = foe.Transform.FindDeep("Sign")!.SceneObject;
        for (int life = 0; life < 2; life++)
        {
            Assert.False(sign.IsOn, $"life {life}");
            Call(shows);
            Assert.True(sign.IsOn, $"life {life}");
            Ticks(3 * Second);
            Assert.False(sign.IsOn, $"life {life}");
            Call(shows);
            Call(goesHome);
            Frames(120);
            foe.UpdateEnemyID(neighbour);
            foe.SetActive(true);
        }

        static void Call(int id) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id });
    }

    [Fact]
    public void Who_plays_in_love_is_angry_when_somebody_interrupts()
    {
        const int bandTongsman = 7091, angry = 2;
        EnemyControllerBase foe = Meet(bandTongsman);
        foe.BackToPool();
        Frames(120);
        foe.UpdateEnemyID(bandTongsman);
        foe.SetEventCtrlID(Wakes);
        foe.SetActive(true);
        Assert.True(Loves());
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = Wakes });
        Assert.Equal((true, false), (foe.CheckActStatus((int)Carter.MainStatus.EventIdle, angry), Loves()));
        Watch(foe, new(1), 10 * Second, over: () => foe.CheckActStatus((int)Carter.MainStatus.Idle, 0));
        Assert.True(foe.AllowAutoAim);

        static bool Loves() => Scenes.FindAll<FxBase>().Any(static fx => !fx.IsEnd && fx.itemName == "fxuse_lineup_heart_frame");
    }

    /// <summary>Those of the band only shake a fist; those who wait for sweets can't believe it for four seconds.</summary>
    [Theory]
    [InlineData(81751, 1.8f)]
    [InlineData(81761, 1.8f)]
    [InlineData(81661, 4)]
    public void Whoever_is_called_out_of_a_line_fights_as_soon_as_he_has_been_angry(int waiting, float seconds)
    {
        EnemyControllerBase foe = Meet(waiting);
        foe.SetEventCtrlID(Wakes);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = Wakes });
        int ticks = Watch(foe, new(1), 10 * Second, over: () => foe.CheckActStatus((int)Carter.MainStatus.Idle, 0)).Count;
        Assert.InRange(ticks / (float)Second, seconds, seconds + 0.3f);
        Assert.True(foe.AllowAutoAim);
    }

    [Fact]
    public void Whoever_blows_his_horn_has_put_his_gun_away()
    {
        const int bandCarter = 7081;
        EnemyControllerBase foe = Meet(bandCarter);
        SceneObject gun = foe.Transform.FindDeep("Gun")!.SceneObject;
        Watch(foe, new(1), 90 * Second, over: () => foe.CheckActStatus((int)Carter.MainStatus.SpecialMotion, 0));
        Assert.False(gun.IsOn);
        Watch(foe, new(1), 90 * Second, over: () => foe.CheckActStatus((int)Carter.MainStatus.Idle, 0));
        Assert.True(gun.IsOn);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_carter_on_his_round_goes_it_once_shoots_ahead_and_then_looks_for_somebody(int side)
    {
        const int onHisRound = 6845, patrols = 2;
        Begin();
        EnemyControllerBase foe = Meet(Foe(onHisRound), new(side, Away: 8));
        foe.BackToPool();
        Frames(120);
        foe.UpdateEnemyID(onHisRound);
        foe.SetPositionAndRotation(new(2 * side, 0, 0), side > 0);
        foe.SetPatrolPath(false, 0, [new(2 * side, 0, 0), new(8 * side, 0, 0)]);
        foe.SetActive(true);
        foe.Unlock();
        Until(() => foe.CheckActStatus((int)Carter.MainStatus.Walk, patrols), within: 2);
        Until(() => !foe.CheckActStatus((int)Carter.MainStatus.Walk, patrols), within: 6);
        BasicBullet shot = Assert.Single(Scenes.FindAll<BasicBullet>(), static shot => !shot.bIsEnd);
        Assert.True(shot.Direction.X * side > 0.9f && foe.Controller.LogicPosition.vec3.X * side is > 7.5f and < 8.5f, $"he shoots {shot.Direction} at {foe.Controller.LogicPosition}");
        Until(() => foe.direction != (CharacterDirection)side, within: 3);
    }

    [Fact]
    public void A_carter_who_comes_down_raises_dust()
    {
        const int carter = 7001;
        EnemyControllerBase foe = Meet(carter);
        Ticks(2 * Second);
        Assert.False(Dust());
        foe.SetPositionAndRotation(new(4, 3, 0), true);
        Until(() => foe.CheckActStatus((int)Carter.MainStatus.Fall, 0), within: 1);
        Assert.False(Dust());
        Until(Dust, within: 2);
        Assert.True(foe.CheckActStatus((int)Carter.MainStatus.Idle, 1));

        static bool Dust() => Scenes.FindAll<FxBase>().Any(static fx => !fx.IsEnd && fx.itemName == "OBJ_LAND");
    }
}
