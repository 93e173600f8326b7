using Varno.Battle;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>While a Warden fights, a firing box comes down on whoever stays at one place, and on nobody else.</summary>
public sealed class TidyingTests : WardenFixture
{
    private const int Snarp = 4921, Box = 40005, Health = 1_000_000, Share = 130_000;

    /// <summary>How far he goes to and fro, and what the box would take from him: a share of his health, whoever the Warden is. Whoever is held can't go.</summary>
    [Theory]
    [InlineData(0, false, true)]
    [InlineData(0.5f, false, true)]
    [InlineData(2, false, false)]
    [InlineData(0, true, false)]
    public void Whoever_stands_around_is_put_away(float goes, bool isHeld, bool isPutAway)
    {
        Comes(Snarp);
        BeTidy();
        if (isHeld) _hero.SetStun(true, false);
        int most = 0;
        _hero.HurtActions += _ => most = Math.Max(most, Health - _hero.Hp);
        for (int second = 0; second < 12; second++)
        {
            Stand(second % 2 == 0 ? -4 : -4 - goes);
            _hero.Hp = Health;
            Frames(60);
        }
        Assert.Equal(isPutAway, most >= Share);
    }

    /// <summary>A step, a hit, and on he goes.</summary>
    [Fact]
    public void Whoever_is_hit_on_his_way_has_moved_all_the_same()
    {
        Comes(Snarp);
        BeTidy();
        int most = 0;
        _hero.HurtActions += _ => most = Math.Max(most, Health - _hero.Hp);
        foreach (int step in Enumerable.Range(0, 24))
        {
            Stand(-4 - Math.Abs(step % 8 - 4));
            _hero.Hp = Health;
            Frames(15);
            _hero.SetStatus(MainStatus.HURT, SubStatus.HURT_BEGIN);
            Frames(6);
            _hero.SetStatus(MainStatus.IDLE, SubStatus.IDLE);
            Frames(9);
        }
        Assert.InRange(most, 0, Share);
    }

    /// <summary>It hurts them both, and also whoever was hit a moment ago: two at once would take twice as much.</summary>
    [Fact]
    public void Friends_who_stand_side_by_side_are_put_away_by_one_box()
    {
        Comes(Snarp);
        Hero friend = Friend();
        BeTidy();
        int most = 0;
        HashSet<Hero> met = [];
        foreach (Hero one in (Hero[])[_hero, friend])
            one.HurtActions += _ =>
            {
                if (Health - one.Hp >= Share) met.Add(one);
                one.Hp = Health;
            };
        for (int frame = 0; frame < 8 * 60; frame++)
        {
            Stand(-4);
            friend.Controller.SetLogicPosition(new(new Vector3(-4.5f, 0, 0)));
            Frames();
            most = Math.Max(most, Scenes.FindAll<BulletBase>().Count(static shot => !shot.bIsEnd && shot.GetBulletData?.n_ID == Box));
        }
        Assert.Equal((1, 2), (most, met.Count));
    }

    private static void BeTidy()
    {
        StageResManager.LoadBullet(Box);
        Fight.Now.IsTidy = true;
    }
}
