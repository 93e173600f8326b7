namespace Varno.Game;

/// <summary>The sounds of the interface, by the number of their cue.</summary>
public enum SystemSE
{
    NONE = 0,
    SELECT = 2,
    KEY_SET = 3,
    TICK = 4,
    ENTER = 5,
    AGREE = 6,
    CONFIRM = 7,
    CURSOR = 14,
    PAGE = 17,
    OK = 18,
    TAB = 21,
    ACCESS_STOP = 24,
    TURN = 28,
    PICK = 29,
    SLIDE = 30,
    ERROR = 31,
    BACK = 32,
    WINDOW_OPEN = 36,
    WINDOW_CLOSE = 37,
    SIDE_OPEN = 38,
    SIDE_CLOSE = 39,
    WINDOW_OPEN3 = 42,
    HOME = 45,
    ROLL = 64,
    STORE = 65,
    STAMP = 83,
    REWARD = 93,
}
