namespace Varno.Battle;

/// <summary>A key that goes down a moment too early is tried again in each tick, until something comes of it or its player wants something else.</summary>
public sealed class EarlyKey(VarnoCharacter hero)
{
    /// <summary>Ticks for which it is still meant: 0.15 s. They are his own, and so the same on every device.</summary>
    private const int Lasts = 3;
    /// <summary>Each of them takes the place of the one before. Shots go along with anything.</summary>
    private static readonly ButtonId[] Beginners = [ButtonId.SKILL0, ButtonId.SKILL1, ButtonId.JUMP, ButtonId.DASH, ButtonId.FS_SKILL, ButtonId.SELECT];

    private ButtonId _key = ButtonId.NONE, _tried = ButtonId.NONE, _late = ButtonId.NONE;
    private int _now, _until, _down, _held, _ends;

    /// <summary>The key that waits, if any does.</summary>
    public ButtonId Key => _now <= _until ? _key : ButtonId.NONE;

    internal void PassTime() => _now++;

    /// <summary>Once a tick, before the keys are looked at.</summary>
    internal void Listen()
    {
        _tried = ButtonId.NONE;
        if (hero.Keys.IsReleased(_key)) _held = _now - _down;
        foreach (ButtonId key in Beginners)
            if (hero.Keys.IsPressed(key)) _key = _late = ButtonId.NONE;
    }

    /// <summary>Whether a key is to begin something now: it has just gone down, or did so too early.</summary>
    public bool Counts(ButtonId key)
    {
        if (Key != key) return hero.Keys.IsPressed(key);
        (_key, _tried) = (ButtonId.NONE, key);
        if (!hero.Keys.IsHeld(key)) (_late, _ends) = (key, _now + _held);
        return true;
    }

    /// <summary>Whoever can't do yet what a key asks for says so.</summary>
    internal void Wait(ButtonId key)
    {
        if (key == _tried) (_key, _late) = (key, ButtonId.NONE);
        else if (hero.Keys.IsPressed(key) && (key != ButtonId.SHOOT || Key == ButtonId.NONE)) (_key, _until, _down) = (key, _now + Lasts, _now);
    }

    /// <summary>What it waits for ends because of it: it doesn't matter how long that takes.</summary>
    internal void WaitOn() => _until = Key == ButtonId.NONE ? 0 : _now + Lasts;

    /// <summary>It was up again before anything came of it: what it has begun lasts for as long as it was held.</summary>
    internal bool ComesUp(ButtonId key) => key == _late && _now == _ends;
}
