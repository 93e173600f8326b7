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
}
