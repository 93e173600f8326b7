namespace Varno.Game.Controls;

/// <summary>The actions of a battle. The numbers travel between players.</summary>
public enum ButtonId
{
    NONE, UP, DOWN, LEFT, RIGHT, SHOOT, JUMP, DASH, SKILL0, SKILL1, SELECT, FS_SKILL, CHIP_SWITCH,
    AIM_UP, AIM_DOWN, AIM_LEFT, AIM_RIGHT, START, OPTION, MAX_BUTTON_ID,
}

/// <summary>Where an action stands in this tick.</summary>
public enum ButtonStatus { NONE, PRESSED, HELD, RELEASED }

/// <summary>The sticks of an input record: one moves, the others aim for the buttons that carry them.</summary>
public enum AnalogSticks { MAIN, SUB0, SUB1, SUB2, SUB3, SUB4, MAX_ANALOGSTICKS }

/// <summary>The buttons of the pad that show what is behind them.</summary>
public enum VirtualButtonId { SHOOT, SKILL0, SKILL1, SELECT, FS_SKILL, CHIP_SWITCH, MAX }
