namespace Varno.Battle.Tests;

public class FighterTests : FighterFixture
{
    private sealed class Foe : StageNetSyncObj;

    [Fact]
    public void A_pause_holds_what_moves_and_gives_it_back_as_it_was()
    {
        Dummy fighter = Make<Dummy>("1");
        Animator walking = fighter.SceneObject.Add<Animator>(), slowed = Below(fighter).Add<Animator>();
        ParticleSystem breath = Below(fighter).Add<ParticleSystem>(), spark = Below(fighter).Add<ParticleSystem>(), idle = Below(fighter).Add<ParticleSystem>();
        spark.Transform.SetParent(breath.Transform);
        (breath.Loop, spark.Loop) = (true, true);
        idle.Stop();
        walking.Speed = 1.5f;
        fighter.LockAnimator(true);
        fighter.LockAnimator(true);
        Assert.Equal((0, 0, true, true), (walking.Speed, slowed.Speed, breath.IsPaused, spark.IsPaused));
        slowed.Speed = 0.5f;
        fighter.LockAnimator(false);
        Assert.Equal((1.5f, 0.5f, true, true, false), (walking.Speed, slowed.Speed, breath.IsPlaying, spark.IsPlaying, idle.IsPlaying));
    }

    private static SceneObject Below(StageObjBase fighter)
    {
        var below = new SceneObject("part");
        below.Transform.SetParent(fighter.Transform);
        return below;
    }

    [Fact]
    public void Rolls_of_its_own_follow_from_the_battle_and_its_id_alone()
    {
        int Roll(uint seed, string id)
        {
            Fight.Begin();
            VarnoBattleUtility.SeedRandom(seed);
            VarnoBattleUtility.Random(0, seed == 5 ? 10 : 20);
            return Make<Foe>(id).OwnRandom.Range(0, int.MaxValue);
        }
        Assert.Equal(Roll(5, "a"), Roll(5, "a"));
        Assert.Equal(4, new[] { Roll(5, "a"), Roll(5, "b"), Roll(6, "a"), Roll(6, "b") }.Distinct().Count());
    }

    [Fact]
    public void Walls_stay_locked_for_the_last_time_that_was_asked_for()
    {
        var calls = new List<int>();
        GenericEventManager.Instance.AttachEvent<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, call => calls.Add(call.nID));
        WallJumpLock.Instance.Begin(2000);
        Frames(90);
        WallJumpLock.Instance.Begin(3000);
        Frames(175);
        Assert.Single(calls);
        Frames(10);
        Assert.Equal([991, 991], calls);
    }

    [Fact]
    public void The_hash_tells_every_difference_that_counts()
    {
        Hero hero = Make<Hero>("1");
        Fight.Now.Players.Add(hero);
        ulong before = Fight.Now.Hash();
        Assert.Equal(before, Fight.Now.Hash());
        hero.Hp--;
        ulong hurt = Fight.Now.Hash();
        VarnoBattleUtility.Random(0, 2);
        Assert.Equal(3, new[] { before, hurt, Fight.Now.Hash() }.Distinct().Count());
    }
}
