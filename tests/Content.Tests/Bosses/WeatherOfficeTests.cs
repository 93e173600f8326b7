
namespace Varno.Content.Tests;

public class WeatherOfficeTests : WardenFixture
{
    private const int Huff = 8601, HuffDraught = 8611, Vant = 8621, Nimb = 8631, Halm = 8641;

    [Theory]
    [InlineData(Huff, (int)Bosses.Huff.MainStatus.SkillTornadoBuster, 6)]
    [InlineData(Huff, (int)Bosses.Huff.MainStatus.SkillDash, 6)]
    [InlineData(HuffDraught, (int)Bosses.Huff.MainStatus.SkillWind, 8)]
    [InlineData(HuffDraught, (int)Bosses.Huff.MainStatus.SkillTornadoBuster, 2)]
    [InlineData(Vant, (int)Bosses.Vant.MainStatus.Skill_WingAttack, 9)]
    [InlineData(Vant, (int)Bosses.Vant.MainStatus.Skill_JumpAttack, 9)]
    [InlineData(Vant, (int)Bosses.Vant.MainStatus.Skill_LockShot, 9)]
    [InlineData(Vant, (int)Bosses.Vant.MainStatus.Skill_LineShot, 9)]
    [InlineData(Nimb, (int)Bosses.Nimb.MainStatus.Skill0, 9, true)]
    [InlineData(Nimb, (int)Bosses.Nimb.MainStatus.Skill1, 9)]
    [InlineData(Nimb, (int)Bosses.Nimb.MainStatus.Skill2, 7)]
    [InlineData(Nimb, (int)Bosses.Nimb.MainStatus.Skill3, 8)]
    [InlineData(Nimb, (int)Bosses.Nimb.MainStatus.Skill4, 2)]
    [InlineData(Halm, (int)Bosses.Halm.MainStatus.Skill3, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away, bool sends = false) => HitsAfterFairWarning(id, move, away, sends);

    [Theory]
    [InlineData(Huff)]
    [InlineData(HuffDraught)]
    [InlineData(Vant)]
    [InlineData(Nimb)]
    [InlineData(Halm)]
    public void A_minute_with_them_hurts_and_their_end_leaves_nothing(int id) => HurtsAndLeavesNothing(id);
}
