namespace Varno.Game.Controls;

/// <summary>A mouse can't push the stick and press a button at once. While its left button holds the stick, or keys move the hero, the rest of it does what the pad's buttons do.</summary>
public sealed partial class InputManager
{
    /// <summary>The pointer that is no finger.</summary>
    private const int Mouse = 0;
    /// <summary>One flick of the wheel moves it on by several notches, for so many seconds at most between two of them.</summary>
    private const float OneFlick = 0.2f;

    /// <summary>For so many seconds after a step by keys the other hand only helps out, as with a shot.</summary>
    private const float KeysRest = 3;
    /// <summary>After so many seconds without a hand on the mouse its arrow leaves a fight that somebody plays by keys.</summary>
    private const float MouseRests = 2;

    private const string SavedMouseInUse = "mouse_in_use";

    private double _turnedAt, _steppedAt = double.MinValue;

    /// <summary>The pad was used with the mouse last, also on an evening before.</summary>
    private bool IsMouse
    {
        get;
        set
        {
            if (field != value) Prefs.Set(SavedMouseInUse, (field = value) ? 1 : 0);
        }
    }

    /// <summary>Two taps dash unless the player doesn't want them to. Those of a mouse may be slower than those of fingers and keys.</summary>
    private static bool DashesByClicks => Save.Setting.DoubleTapDash != 0;

    /// <summary>The player has used the pad last, and with the mouse.</summary>
    public bool IsMouseInUse => IsMouse && !AreKeysInUse;

    /// <summary>Whoever then runs by keys still has his other hand there. With a gamepad it lies where it may be pushed by chance.</summary>
    private bool IsMouseAtHand => IsMouse && !IsGamepadInUse;

    /// <summary>A finger or the mouse has pushed the stick, pressed another part of the pad, or looks for it. Whoever runs by keys meanwhile needs no stick: the pad would grow and shrink with every shot.</summary>
    internal void TakeUpPad(int pointer, bool pushes = false)
    {
        if (!pushes && GameTime.RealNow - _steppedAt < KeysRest) return;
        (AreKeysInUse, IsMouse) = (false, pointer == Mouse);
        // The other hand is on the keyboard then.
        IsGamepadInUse &= !IsMouse;
    }

    /// <summary>The picture that tells mouse players what else does an action; null for others, and where only the pad's button does it.</summary>
    public string? MouseSign(ButtonId action) => !IsMouseInUse ? null : action switch
    {
        ButtonId.JUMP => "icons/mouse-right",
        ButtonId.SHOOT => "icons/mouse-wheel",
        ButtonId.SKILL0 => "icons/mouse-up",
        ButtonId.SKILL1 => "icons/mouse-down",
        ButtonId.DASH when DashesByClicks => "icons/mouse-twice",
        _ => null,
    };

    /// <summary>Whether the player has just done what that picture tells him, or told him before he took up the keys.</summary>
    public bool IsSignFollowed(ButtonId action) => IsMouseAtHand && action switch
    {
        ButtonId.JUMP => Keyboard.Pressed(Keyboard.MouseRight),
        ButtonId.SHOOT => Keyboard.Pressed(Keyboard.MouseWheel) || Keyboard.Pressed(Keyboard.MouseSide),
        ButtonId.SKILL0 => Pointers.Wheel > 0,
        ButtonId.SKILL1 => Pointers.Wheel < 0,
        _ => false,
    };

    /// <summary>The left button may still hold the stick when a talk begins.</summary>
    private static bool IsMousePressed(ButtonId action) => HasInstance && Instance.IsSignFollowed(action);

    /// <summary>Whether an action's key is down, or the button of the mouse that does the same.</summary>
    private bool HoldsKey(ButtonId id) => KeyInput.Held(ButtonHash[(int)id]) || IsMouseAtHand && id switch
    {
        ButtonId.JUMP => Keyboard.Held(Keyboard.MouseRight),
        ButtonId.SHOOT => Keyboard.Held(Keyboard.MouseWheel) || Keyboard.Held(Keyboard.MouseSide),
        ButtonId.DASH => DashesByClicks && VirtualPadSystem?.VirtualAnalogStickInstance is { Dashes: true },
        _ => false,
    };

    /// <summary>Turned away it uses one skill, turned back the other. A finger that presses it turns it a little, too.</summary>
    private void FollowWheel()
    {
        if (Pointers.Wheel == 0 || Keyboard.Held(Keyboard.MouseWheel)) return;
        if (VirtualPadSystem is not null && GameTime.RealNow - _turnedAt > OneFlick) Strike(Pointers.Wheel > 0 ? ButtonId.SKILL0 : ButtonId.SKILL1);
        _turnedAt = GameTime.RealNow;
    }
}
