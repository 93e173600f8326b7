using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

public class CastCrewTests : WardenFixture
{
    private const int First = 7961, Celadon = 7971, Galena = 7981;

    [Theory]
    [InlineData(First, (int)BS059_Controller.MainStatus.Skill0, 4)]
    [InlineData(First, (int)BS059_Controller.MainStatus.Skill2, 7)]
    [InlineData(First, (int)BS059_Controller.MainStatus.Skill3, 7)]
    [InlineData(First, (int)BS059_Controller.MainStatus.Skill4, 7)]
    [InlineData(First, (int)BS059_Controller.MainStatus.Skill5, 7)]
    [InlineData(Celadon, (int)BS060_Controller.MainStatus.Skill0, 7)]
    [InlineData(Celadon, (int)BS060_Controller.MainStatus.Skill1, 3)]
    [InlineData(Celadon, (int)BS060_Controller.MainStatus.Skill4, 8)]
    [InlineData(Celadon, (int)BS060_Controller.MainStatus.Skill5, 8)]
    [InlineData(Celadon, (int)BS060_Controller.MainStatus.Skill7, 7)]
    [InlineData(Celadon, (int)BS060_Controller.MainStatus.Skill8, 2)]
    [InlineData(Galena, (int)BS076_Controller.MainStatus.Skill0, 7)]
    [InlineData(Galena, (int)BS076_Controller.MainStatus.Skill1, 7)]
    [InlineData(Galena, (int)BS076_Controller.MainStatus.Skill2, 4)]
    [InlineData(Galena, (int)BS076_Controller.MainStatus.Skill3, 4)]
    [InlineData(Galena, (int)BS076_Controller.MainStatus.Skill4, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away) => StandsOpen(HitsAfterFairWarning(id, move, away));

    [Theory]
    [InlineData(First)]
    [InlineData(Celadon)]
    [InlineData(Galena)]
    public void A_minute_with_them_hurts_and_their_end_leaves_nothing(int id) => HurtsAndLeavesNothing(id);

    [Fact]
    public void The_first_cast_changes_its_glaze_with_each_fifth_and_mends_itself_once()
    {
        PhasedEnemy cast = Comes(First);
        Loses(21);
        Until(() => cast.Is(BS059_Controller.MainStatus.Skill6), 30);
        Until(() => cast.Is(BS059_Controller.MainStatus.Idle), 5);
        Loses(35);
        int low = cast.Hp;
        Until(() => cast.Is(BS059_Controller.MainStatus.Skill7), 30);
        Until(() => cast.Hp > low, 3);
        int mending = cast.Hp;
        Loses(10);
        Assert.Equal(mending, cast.Hp);
        Until(() => cast.Is(BS059_Controller.MainStatus.Idle), 10);
        Assert.Equal(low + cast.MaxHp / 2, cast.Hp);
        Loses(50);
        Until(() => cast.Is(BS059_Controller.MainStatus.Skill6), 30);        // it can do that only once

        void Loses(int percent) => cast.Hurt(new() { dmg = cast.MaxHp / 100 * percent });
    }
}
