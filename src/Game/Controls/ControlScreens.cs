namespace Varno.Game.Controls;

/// <summary>Where players choose how they steer.</summary>
public static class ControlScreens
{
    public static readonly ScreenId Keys = new("UI_GameInputEditor");
    public static readonly ScreenId Pad = new("UI_VirtualPadEditor");
}
