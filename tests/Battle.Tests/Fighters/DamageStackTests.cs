namespace Varno.Battle.Tests;

public class DamageStackTests : FighterFixture
{
    private readonly Dummy _target = Make<Dummy>("1");

    private static BulletBase.DmgStack Hit(int damage, int before, int after, int lost, int healed = 0, int shield = 0) =>
        new() { sPlayerID = "1", nDmg = damage, nHP = before, nEndHP = after, nDmgHP = lost, nHealHP = healed, nEnergyShield = shield };

    [Fact]
    public void Health_follows_from_the_sums_in_whatever_order_the_news_comes()
    {
        Assert.False(_target.RunDmgStack(Hit(200, 900, 700, 300)));
        _target.RunDmgStack(Hit(100, 1000, 900, 100));
        Assert.Equal((700, 300), (_target.Hp, _target.DmgHp));
        _target.RunDmgStack(Hit(-250, 700, 950, 300, 250));
        _target.RunDmgStack(Hit(-250, 700, 950, 300, 250));
        Assert.Equal((950, 250), (_target.Hp, _target.HealHp));
        Assert.Equal(["hurt 0", "hurt 0"], _target.Felt);
        Assert.Equal(["200 Normal", "100 Normal", "250 Recover", "250 Recover"], Shown);
    }

    [Theory]
    [InlineData(0, 1000, 1000, "0 Miss")]
    [InlineData(50, 1000, 1000, "0 Reduce")]
    [InlineData(500, 1000, 700, "300 Normal")]
    public void The_number_tells_what_was_really_lost(int damage, int before, int after, string shown)
    {
        _target.RunDmgStack(Hit(damage, before, after, before - after));
        Assert.Equal([shown], Shown);
    }

    [Fact]
    public void A_deadly_hit_ends_everything_that_still_waits()
    {
        _target.Record = -1;
        _target.listDmgStack.AddRange([Hit(10, 1000, 990, 10), Hit(1000, 1000, 0, 1000, shield: 200)]);
        _target.CheckDmgStackByRecordNO();
        Assert.Empty(_target.listDmgStack);
        Assert.Equal(["hurt 1000"], _target.Felt);
        Assert.Equal(["800 Normal"], Shown);
        Assert.False(_target.RunDmgStack(Hit(10, 1000, 990, 10)));
        Assert.Single(Shown);
    }

    [Fact]
    public void News_waits_until_as_many_inputs_were_followed()
    {
        BulletBase.DmgStack hit = Hit(10, 1000, 990, 10);
        hit.nRecordID = 10;
        _target.listDmgStack.Add(hit);
        _target.Record = 11;
        _target.CheckDmgStackByRecordNO();
        Assert.Empty(Shown);
        _target.Record = 12;
        _target.CheckDmgStackByRecordNO();
        Assert.Equal(990, _target.Hp);
    }

    [Fact]
    public void A_hit_that_was_worked_out_here_enters_the_sums()
    {
        BulletBase.DmgStack news = Fight.Now.Hit;
        news.Begin(_target, "me", 300);
        _target.Hurt(new() { dmg = 300 });
        news.End(_target);
        Assert.Equal((1000, 700, 300, 300), (news.nHP, news.nEndHP, news.nDmgHP, _target.DmgHp));
        news.Begin(_target, "me", -100);
        _target.Heal(100);
        news.End(_target);
        Assert.Equal((800, 100, 300), (news.nEndHP, _target.HealHp, _target.DmgHp));
    }

    [Fact]
    public void Health_that_a_fighter_takes_or_gives_himself_counts_in_the_next_hit()
    {
        _target.Hp -= 500;
        _target.Hp += 200;
        BulletBase.DmgStack news = Fight.Now.Hit;
        news.Begin(_target, "me", 100);
        _target.Hurt(new() { dmg = 100 });
        news.End(_target);
        Assert.Equal((700, 600, 100), (news.nHP, news.nEndHP, news.Lost));
        Assert.Equal((600, 200), (news.nDmgHP, news.nHealHP));
        Dummy elsewhere = Make<Dummy>("2");
        elsewhere.RunDmgStack(news);
        Assert.Equal(600, elsewhere.Hp);
    }
}
