
namespace Varno.Content.Tests;

public class FurnishingsTests : WardenFixture
{
    private const int Tapp = 8701, Knagg = 8711, Onni = 8721, Poss = 8731, Klapp = 8741, Stipp = 8751, TappStripes = 8761, TappFour = 8771;

    [Theory]
    [InlineData(Tapp, (int)Bosses.Tapp.MainStatus.Jump, 7)]
    [InlineData(Tapp, (int)Bosses.Tapp.MainStatus.WallTongue, 6)]
    [InlineData(Tapp, (int)Bosses.Tapp.MainStatus.WallMoveTop, 6)]
    [InlineData(Knagg, (int)Bosses.Knagg.MainStatus.Boomerang, 7)]
    [InlineData(Knagg, (int)Bosses.Knagg.MainStatus.Dash, 8)]
    [InlineData(Knagg, (int)Bosses.Knagg.MainStatus.Throw, 2)]
    [InlineData(Onni, (int)Bosses.Onni.MainStatus.Skill0, 7)]
    [InlineData(Onni, (int)Bosses.Onni.MainStatus.Skill1, 7)]
    [InlineData(Onni, (int)Bosses.Onni.MainStatus.Skill3, 7)]
    [InlineData(Poss, (int)Bosses.Poss.MainStatus.Skill1, 3)]
    [InlineData(Poss, (int)Bosses.Poss.MainStatus.Skill3, 8)]
    [InlineData(Poss, (int)Bosses.Poss.MainStatus.Skill4, 7)]
    [InlineData(Poss, (int)Bosses.Poss.MainStatus.Skill5, 7)]
    [InlineData(Klapp, (int)Bosses.Klapp.MainStatus.Skill0, 6)]
    [InlineData(Klapp, (int)Bosses.Klapp.MainStatus.Skill1, 7)]
    [InlineData(Stipp, (int)Bosses.Stipp.MainStatus.Body_Shoot, 9)]
    [InlineData(Stipp, (int)Bosses.Stipp.MainStatus.Body_Strafe, 9)]
    [InlineData(Stipp, (int)Bosses.Stipp.MainStatus.Head_Throw, 9)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away) => HitsAfterFairWarning(id, move, away);

    [Theory]
    [InlineData(Tapp)]
    [InlineData(TappStripes)]
    [InlineData(TappFour)]
    [InlineData(Knagg)]
    [InlineData(Onni)]
    [InlineData(Poss)]
    [InlineData(Klapp)]
    [InlineData(Stipp)]
    public void A_minute_with_them_hurts_and_their_end_leaves_nothing(int id) => HurtsAndLeavesNothing(id);
}
