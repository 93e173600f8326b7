namespace Varno.Game;

/// <summary>The sounds of the interface, by the number of their cue.</summary>
public enum SystemSE
{
    NONE = 0, SELECT = 2, KEY_SET = 3, TICK = 4, CONFIRM = 7, CURSOR = 14, OK = 18, ACCESS_STOP = 24, PICK = 29, ERROR = 31, BACK = 32, WINDOW_OPEN = 36, WINDOW_CLOSE = 37, WINDOW_OPEN3 = 42, HOME = 45,
}
