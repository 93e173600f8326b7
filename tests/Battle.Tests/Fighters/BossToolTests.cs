namespace Varno.Battle.Tests;

/// <summary>What bosses and other foes are helped by: chance without repeats, patience, grabs.</summary>
public class BossToolTests : HeroFixture
{
    /// <summary>His only move waits for something that never happens.</summary>
    private sealed class Waiting : BossController
    {
        public enum MainStatus { Idle, Waits }

        protected override void Statuses()
        {
            On(MainStatus.Idle).Enter(StopX);
            On(MainStatus.Waits).Until(static () => false).Then(MainStatus.Idle);
        }

        protected override Enum NextMove() => MainStatus.Waits;
    }

    [Fact]
    public void A_deck_deals_every_card_before_any_comes_again_and_weights_never_draw_a_zero()
    {
        var deck = new Deck<int>(1, 2, 3, 3);
        for (int round = 0; round < 5; round++) Assert.Equal([1, 2, 3, 3], Enumerable.Range(0, 4).Select(_ => deck.Draw()).Order());
        var weights = new Weights<int>((1, 0), (2, 30), (3, 70));
        int[] drawn = [.. Enumerable.Range(0, 1000).Select(_ => weights.Draw())];
        Assert.DoesNotContain(1, drawn);
        Assert.InRange(drawn.Count(n => n == 3), 620, 780);
    }

    [Fact]
    public void No_move_of_a_Warden_lasts_for_ever()
    {
        Data.MOB_TABLE_DICT[1] = new() { n_ID = 1, n_TYPE = 2, n_HP = 100 };
        var body = new SceneObject("foe") { Layer = Layers.Number("Enemy") };
        body.Add<BoxCollider2D>();
        body.Add<Controller2D>();
        var touch = new SceneObject("CollideBullet");
        touch.Transform.SetParent(body.Transform, keepWorld: false);
        touch.Add<CollideBullet>();
        Waiting warden = body.Add<Waiting>();
        warden.UpdateEnemyID(1);
        StageHelper.Instance.bEnemyActive = true;
        warden.SetActive(true);
        warden.Unlock();
        warden.Go(Waiting.MainStatus.Waits);
        Ticks(590);
        Assert.True(warden.Is(Waiting.MainStatus.Waits));
        Ticks(20);
        Assert.True(warden.Is(Waiting.MainStatus.Idle));
    }

    [Fact]
    public void A_grabbed_hero_is_carried_and_let_go_in_time()
    {
        Hero hero = Arrive();
        var hand = new SceneObject("hand");
        hand.Transform.Position = new(5, 3, 0);
        CatchPlayerTool grip = hand.Add<CatchPlayerTool>();
        grip.CatchTarget(hero);
        grip.MoveTarget();
        Assert.Equal((true, true, new VInt3(5000, 3000, 0)), (grip.IsCatching, hero.IsStun, hero.Controller.LogicPosition));
        Ticks(59);
        Assert.True(grip.IsCatching);
        Ticks(2);
        Assert.Equal((false, false), (grip.IsCatching, hero.IsStun));

        hero.SetStun(true, true);
        grip.CatchTarget(hero);
        Assert.False(grip.IsCatching);                                    // others hold him already
        hero.SetStun(false, true);
        grip.CatchTarget(hero);
        hero.Hp = 0;
        Frames();
        Assert.Null(grip.TargetVC);
    }

    [Fact]
    public void A_thrown_hero_flies_until_he_meets_a_wall_and_can_be_carried_again()
    {
        Block(8, 5, 1, 10);
        Hero hero = Arrive();
        var hand = new SceneObject("hand");
        hand.Transform.Position = new(2, 3, 4);
        CatchPlayerTool grip = hand.Add<CatchPlayerTool>();
        grip.Carries = true;
        for (int i = 0; i < 2; i++)
        {
            grip.CatchTarget(hero);
            Frames();
            Assert.Equal(new VInt3(2000, 3000, 0), hero.Controller.LogicPosition);
            int ticks = 0;
            for (; grip.MoveTargetWithForce(new(10_000, 0, 0)); ticks++) Ticks(1);
            Assert.InRange(ticks, 8, 14);
            Assert.InRange(hero.Transform.Position.X, 6.5f, 7.5f);
            grip.ReleaseTarget();
        }
    }
}
