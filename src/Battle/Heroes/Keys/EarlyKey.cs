namespace Varno.Battle;

/// <summary>A key that goes down a moment too early is tried again in each tick, until something comes of it or its player wants something else.</summary>
public sealed class EarlyKey(VarnoCharacter hero)
{
    /// <summary>Ticks for which it is still meant: 0.15 s.</summary>
    private const int Lasts = 3;
    /// <summary>Each of them takes the place of the one before. Shots go along with anything.</summary>
    private static readonly ButtonId[] Beginners = [ButtonId.SKILL0, ButtonId.SKILL1, ButtonId.JUMP, ButtonId.DASH, ButtonId.FS_SKILL, ButtonId.SELECT];

    private ButtonId _key = ButtonId.NONE, _tried = ButtonId.NONE;
    private int _until;

    /// <summary>The key that waits, if any does.</summary>
    public ButtonId Key => GameLogicUpdateManager.GameFrame <= _until ? _key : ButtonId.NONE;

    /// <summary>Once a tick, before the keys are looked at.</summary>
    internal void Listen()
    {
        _tried = ButtonId.NONE;
        foreach (ButtonId key in Beginners)
            if (hero.Keys.IsPressed(key)) _key = ButtonId.NONE;
    }

    /// <summary>Whether a key is to begin something now: it has just gone down, or did so too early.</summary>
    internal bool Counts(ButtonId key)
    {
        if (Key != key) return hero.Keys.IsPressed(key);
        (_key, _tried) = (ButtonId.NONE, key);
        return true;
    }

    /// <summary>Whoever can't do yet what a key asks for says so.</summary>
    internal void Wait(ButtonId key)
    {
        if (key == _tried) _key = key;
        else if (hero.Keys.IsPressed(key) && (key != ButtonId.SHOOT || Key == ButtonId.NONE)) (_key, _until) = (key, GameLogicUpdateManager.GameFrame + Lasts);
    }

    /// <summary>What it waits for ends because of it: it doesn't matter how long that takes.</summary>
    internal void WaitOn() => _until = Key == ButtonId.NONE ? 0 : GameLogicUpdateManager.GameFrame + Lasts;
}
