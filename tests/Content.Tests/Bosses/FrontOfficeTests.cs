using Varno.Battle;
using Varno.Content.Bosses;

namespace Varno.Content.Tests;

public class FrontOfficeTests : WardenFixture
{
    private const int Tolv = 8811, Vesk = 8821, Lupp = 8831, TolvQueue = 8841;

    [Theory]
    [InlineData(Tolv, (int)Bosses.Tolv.MainStatus.Jump, 7)]
    [InlineData(Tolv, (int)Bosses.Tolv.MainStatus.Belly, 7)]
    [InlineData(Tolv, (int)Bosses.Tolv.MainStatus.Barrier, 5)]
    [InlineData(Vesk, (int)Bosses.Vesk.MainStatus.Skill1, 9)]
    [InlineData(Vesk, (int)Bosses.Vesk.MainStatus.Skill2, 9)]
    [InlineData(Vesk, (int)Bosses.Vesk.MainStatus.Skill3, 9, true)]
    [InlineData(Lupp, (int)Bosses.Lupp.MainStatus.Skill0, 6)]
    [InlineData(Lupp, (int)Bosses.Lupp.MainStatus.Skill2, 7)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away, bool sends = false) => HitsAfterFairWarning(id, move, away, sends);

    [Theory]
    [InlineData(Tolv)]
    [InlineData(TolvQueue)]
    [InlineData(Vesk)]
    [InlineData(Lupp)]
    public void A_minute_with_them_hurts_and_their_end_leaves_nothing(int id) => HurtsAndLeavesNothing(id);

    [Fact]
    public void What_the_pendulum_sends_off_runs_up_the_walls()
    {
        Comes(Vesk).UpdateStatus((int)Bosses.Vesk.MainStatus.Skill3, "", null);
        Until(() => Scenes.FindAll<VeskThunderBullet>().Any(static tick => tick is { bIsEnd: false, Transform.Position.Y: > 4 }), 20);
    }

    [Theory]
    [InlineData(-8)]
    [InlineData(6)]
    public void Vesk_holds_whoever_waits_for_him_at_either_side(float x)
    {
        PhasedEnemy vesk = Comes(Vesk);
        _hero.Controller.SetLogicPosition(new VInt3(new Vector3(x, 0, 0)));
        Frames(20);
        (vesk.Target, vesk.TargetPos) = (_hero, _hero.Controller.LogicPosition);
        vesk.UpdateStatus((int)Bosses.Vesk.MainStatus.Skill2, "", null);
        Until(() => _hero.IsStun, 10);
        Until(() => !_hero.IsStun, 10);
    }
}
