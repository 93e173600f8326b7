using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Players who aim by hand.</summary>
public sealed class HandAimTests : PracticeFixture
{
    [Fact]
    public void A_line_shows_where_he_aims_for_whoever_wants_it()
    {
        const int Vermil = 1, Moment = 12;
        Begin();
        Practise(Vermil);
        LineRenderer line = Pupil.SceneObject.Get<LineRenderer>()!;
        Assert.False(line.ComponentEnabled);
        Keyboard.Feed("Keypad8", true);
        Ticks(Moment);
        Assert.True(line.ComponentEnabled);
        Assert.Equal(Vector3.UnitY, Vector3.Normalize(line[1] - line[0]), (a, b) => Vector3.Distance(a, b) < 0.1f);
        Pupil.PlayerSetting.AimLine = 0;
        Ticks(1);
        Assert.False(line.ComponentEnabled);
        Pupil.PlayerSetting.AimLine = 1;
        Ticks(1);
        Assert.True(line.ComponentEnabled);
        Keyboard.Feed("Keypad8", false);
        Ticks(1);
        Assert.False(line.ComponentEnabled);
    }

    /// <summary>Else it hangs beside its target, and finds one by itself.</summary>
    [Theory]
    [InlineData(106, 1)]
    [InlineData(38, 0)]
    public void A_ring_flies_where_he_aims_whoever_stands_elsewhere(int hero, int slot)
    {
        const float High = 9;
        Begin();
        Practise(hero);
        float highest = 0;
        Keyboard.Feed("Keypad8", true);
        Try(slot, [new(3, 0)], meanwhile: _ => highest = Fight.Now.Bullets.OfType<RimeifakBullet>().Select(ring => ring.Transform.Position.Y - Floor).Append(highest).Max());
        Keyboard.Feed("Keypad8", false);
        Assert.InRange(highest, High, 2 * High);
    }
}
