using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Some must come near to hurt somebody, another one holds his muzzle far before him: nobody is safe close to either.</summary>
public class NearFoeTests : WardenFixture
{
    private const int Hopper = 1031, Admiral = 2081, Turtle = 1071, PanFrog = 1111, Ram = 1571, Dancer = 5301, Boxer = 5311, Tongsman = 6811, LidCarter = 6821;
    private const float InTime = 15;

    [Theory]
    [InlineData(Hopper)]
    [InlineData(Admiral)]
    [InlineData(Turtle)]
    [InlineData(PanFrog)]
    [InlineData(Ram)]
    [InlineData(Dancer)]
    [InlineData(Boxer)]
    [InlineData(Tongsman)]
    [InlineData(LidCarter)]
    public void Whoever_stands_still_is_hit_however_far_away_he_stands(int id)
    {
        PhasedEnemy foe = Comes(id);
        for (float away = 0.5f; away < 7; away += 0.4f)
        {
            foe.Controller.SetLogicPosition(new VInt3(_hero.Transform.Position + new Vector3(away, 0, 0)));
            int health = _hero.Hp;
            double since = GameTime.Now;
            while (_hero.Hp == health && GameTime.Now - since < InTime) Frames();
            Assert.True(_hero.Hp < health, $"at {away:0.0} he wasn't hit");
        }
    }
}
