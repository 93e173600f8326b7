namespace Varno.Game.Tests;

/// <summary>Checks the pads that players can choose.</summary>
public class OfferedPadTests : EngineFixture
{
    public OfferedPadTests()
    {
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Varno.slnx"))) folder = Path.GetDirectoryName(folder)!;
        // Layouts stay for all tests that follow: pages would count as built there.
        foreach (string part in new[] { "templates", "ui/theme", "ui/widgets", "ui/controls" }) TextAssets.ReadFolder(Path.Combine(folder, "assets", part));
    }

    /// <summary>Heroes know by the stick what is being aimed: the weapon in hand, or one of two skills.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Weapon_and_skills_have_their_own_sticks(int type)
    {
        InputManager input = InputManager.Instance;
        input.LoadVirtualPad(type, false, null);
        Until(() => input.VirtualPadSystem is not null);
        AnalogSticks stick = AnalogSticks.SUB0;
        foreach (ButtonId id in new[] { ButtonId.SHOOT, ButtonId.SKILL0, ButtonId.SKILL1 })
        {
            VirtualButton button = input.GetVirtualButton(id)!;
            Assert.Equal(stick++, button.AnalogID);
            button.SetAnalogVisible(true);
            Assert.True(button.GetStickEnable());
        }
    }
}
