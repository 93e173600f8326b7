using Varno.Content.Bosses;

namespace Varno.Content.Tests;

public class CastOfMadraTests() : BossFixture<CastOfMadra>("enemy_cast_of_madra", 1)
{
    [Theory]
    [InlineData(CastOfMadra.MainStatus.Skill0, 6)]
    [InlineData(CastOfMadra.MainStatus.Skill2, 10)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(CastOfMadra.MainStatus move, float away)
    {
        Fights(CastOfMadra.MainStatus.Idle);
        HitsAfterFairWarning(move, away, lasts: 14);
    }
}

public class CastOfKaolinTests() : BossFixture<CastOfKaolin>("enemy_cast_of_kaolin", 1)
{
    [Theory]
    [InlineData(CastOfKaolin.MainStatus.Skill0, 6)]
    [InlineData(CastOfKaolin.MainStatus.Skill1, 6)]
    [InlineData(CastOfKaolin.MainStatus.Skill2, 6)]
    [InlineData(CastOfKaolin.MainStatus.Skill3, 6)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(CastOfKaolin.MainStatus move, float away)
    {
        Fights(CastOfKaolin.MainStatus.Idle);
        HitsAfterFairWarning(move, away);
    }
}
