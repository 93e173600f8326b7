namespace Varno.Engine.Tests;

/// <summary>What the game makes of presses that come while a frame takes long.</summary>
public class PressTests : EngineFixture
{
    [Fact]
    public void All_presses_of_a_long_frame_count_one_after_the_other()
    {
        for (int i = 0; i < 5; i++)
        {
            Keyboard.Feed("A", true);
            Keyboard.Feed("A", false);
            Pointers.Feed(0, new(i, 0), true);
            Pointers.Feed(0, new(i, 0), false);
        }
        (int keys, string clicks) = (0, "");
        for (int i = 0; i < 12; i++)
        {
            EngineHost.RunFrame(1 / 60f);
            if (Keyboard.Pressed("A")) keys++;
            if (Pointers.Find(0) is { Pressed: true } click) clicks += click.Position.X;
        }
        Assert.Equal((5, "01234", false), (keys, clicks, Keyboard.Held("A")));
    }

    [Fact]
    public void A_stick_that_trembles_half_way_is_pressed_once()
    {
        int presses = 0;
        for (int i = 0; i < 20; i++)
        {
            Keyboard.Feed("Joy Axis 1+", i % 2 == 0 ? 0.52f : 0.48f);
            EngineHost.RunFrame(1 / 60f);
            if (Keyboard.Pressed("Joy Axis 1+")) presses++;
        }
        Assert.Equal(1, presses);
    }
}
