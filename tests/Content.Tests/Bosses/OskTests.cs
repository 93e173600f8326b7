using Varno.Battle;
using Varno.Battle.Tests;
using Varno.Content.Bosses;
using Varno.Game.Stages;
using static Varno.Content.Bosses.BS019_Controller;

namespace Varno.Content.Tests;

/// <summary>Osk on a floor with walls, as his template makes him, and a hero who stands still.</summary>
public class OskTests : HeroFixture
{
    private const float FairWarning = 0.7f;

    private readonly BS019_Controller _osk;
    private readonly Hero _hero;

    public OskTests()
    {
        Block(-15, 5, 1, 12);
        Block(15, 5, 1, 12);
        for (int i = 0; i < 4; i++) Row(40101 + i, r => (r.n_EFFECT, r.f_EFFECT_X, r.f_DISTANCE, r.n_SPEED, r.s_MODEL) = (1, 100, 20, 8, i == 3 ? "coal" : "null"));
        Data.MOB_TABLE_DICT[1901] = new() { n_ID = 1901, n_TYPE = 2, n_HP = 10000, n_ATK = 100, s_AI = "mob_001", n_SKILL_1 = 40101, n_SKILL_2 = 40102, n_SKILL_3 = 40103, n_SKILL_4 = 40104 };
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("coal").Add<BasicBullet>(), "coal", 10);
        StageHelper.Instance.bEnemyActive = true;
        _hero = Arrive(-4);
        if (!Fight.Now.Players.Contains(_hero)) Fight.Now.Players.Add(_hero);
        (_hero.AllowAutoAim, _hero.Hp, _hero.MaxHp) = (true, 100_000, 100_000);
        _osk = Templates.Find("enemy_bs019")!.Copy().Get<BS019_Controller>()!;
        _osk.sNetSerialID = "osk";
        _osk.UpdateEnemyID(1901);
        _osk.SetPositionAndRotation(default, true);
        _osk.SetActive(true);
    }

    private void Fights()
    {
        _osk.Unlock();
        Until(() => _osk.Is(MainStatus.Idle));
    }

    [Fact]
    public void He_lands_before_he_is_introduced_and_can_be_hurt_only_when_he_fights()
    {
        bool isSeen = false;
        _osk.BossIntro(() => isSeen = true);
        _osk.enemylock();                                                 // a stage that holds its foes lets him land all the same
        Assert.True(_osk.Controller.LogicPosition.y > 7000);
        Until(() => isSeen, 3);
        Assert.InRange(_osk.Controller.LogicPosition.y, -50, 50);
        Frames(200);
        Assert.Equal((10000, MainStatus.Debut), (_osk.Hurt(new() { dmg = 10 }), Doing()));
        Fights();
        Assert.Equal(9990, _osk.Hurt(new() { dmg = 10 }));
    }

    private MainStatus Doing() => Enum.GetValues<MainStatus>().First(s => _osk.Is(s));

    [Theory]
    [InlineData(MainStatus.Run, 4)]
    [InlineData(MainStatus.Spin, 4)]
    [InlineData(MainStatus.Punch, 2.2f)]
    [InlineData(MainStatus.Jump, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(MainStatus move, float away)
    {
        Fights();
        _osk.Controller.SetLogicPosition(new(new Vector3(_hero.Transform.Position.X + away, 0, 0)));
        _osk.Target = _hero;
        _osk.Go(move);
        int health = _hero.Hp;
        double since = GameTime.Now;
        Until(() => _hero.Hp < health || !_osk.Is(move), 8);
        Assert.True(_hero.Hp < health, $"{move} never hit");
        Assert.True(GameTime.Now - since >= FairWarning, $"{move} hit after {GameTime.Now - since:0.00} s");
        Until(() => _osk.Is(MainStatus.Idle), 8);                    // and then he stands open
    }

    [Fact]
    public void Coals_fall_from_wall_to_wall_when_he_lands()
    {
        Fights();
        _osk.Go(MainStatus.Jump, 1);
        Until(() => _osk.Controller.LogicPosition.y > 1000);
        Until(() => Coals().Count > 0);
        Assert.InRange(Coals().Count, 5, 10);
        Assert.True(Coals().Max() - Coals().Min() > 20);
        Until(() => Coals().Count == 0, 3);

        static List<float> Coals() => [.. Scenes.FindAll<BasicBullet>().Where(b => !b.bIsEnd).Select(b => b.Transform.Position.X)];
    }

    [Fact]
    public void He_falls_once_and_the_stage_waits_until_he_is_gone()
    {
        Fights();
        _osk.Kill();
        _osk.Kill();                                                      // a won stage clears its field
        Assert.Equal((true, false, true), (_osk.InGame, _osk.DeadPlayCompleted, _osk.Is(MainStatus.Dead)));
        _osk.UpdateStatus((int)MainStatus.Run, "", null);                 // a decision that comes too late
        Assert.True(_osk.Is(MainStatus.Dead));
        Until(() => _osk.DeadPlayCompleted, 10);
        Assert.False(_osk.InGame);
    }
}
