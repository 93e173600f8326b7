using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>While a Warden fights, a firing box comes down on whoever stays at one place, and on nobody else.</summary>
public sealed class TidyingTests : WardenFixture
{
    private const int Snarp = 4921, Box = 40005;

    /// <summary>How far he goes to and fro, and what the box would take from him: a share of his health, whoever the Warden is.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(0.5f, true)]
    [InlineData(2, false)]
    public void Whoever_stands_around_is_put_away(float goes, bool isPutAway)
    {
        Comes(Snarp);
        StageResManager.LoadBullet(Box);
        Fight.Now.IsTidy = true;
        const int health = 1_000_000, share = 130_000;
        int most = 0;
        _hero.HurtActions += _ => most = Math.Max(most, health - _hero.Hp);
        for (int second = 0; second < 12; second++)
        {
            Stand(second % 2 == 0 ? -4 : -4 - goes);
            _hero.Hp = health;
            Frames(60);
        }
        Assert.Equal(isPutAway, most >= share);
    }
}
