namespace Varno.Battle;

/// <summary>How a hero shows that he has won, and leaves the stage.</summary>
public sealed class Exit(VarnoCharacter hero)
{
    /// <summary>Set to work one after the other.</summary>
    internal enum Phase { Posed, Plays, Beams, Gone, Done }

    private bool _isFresh;
    private Callback? _won;

    internal Phase Now;
    /// <summary>The win pose was shown, so he leaves another way.</summary>
    public bool HasWon { get; private set; }
    /// <summary>He has left.</summary>
    public bool IsTeleportOut { get; internal set; }

    internal void TellWhenWon(Callback? done) => _won = done;

    internal void BeginPose(bool wins)
    {
        _isFresh = true;
        HasWon |= wins;
    }

    /// <summary>The first end is that of the motion before.</summary>
    internal void EndPose(bool wins)
    {
        if (_isFresh) _isFresh = false;
        else if (wins)
        {
            (Callback? won, _won) = (_won, null);
            won?.Invoke();
        }
    }

    internal void Go()
    {
        hero.Hooks.TeleportOutCharacterDependEvt?.Invoke();
        if (hero.CurSubStatus != SubStatus.TELEPORT_POSE || _isFresh) return;
        switch (Now)
        {
            case Phase.Posed: Now = Phase.Plays; break;
            case Phase.Plays when hero.CurrentFrame >= 1: hero.TeleportOut(); break;
            case Phase.Beams when !hero.IsTeleporting: Now = Phase.Gone; break;
            case Phase.Gone when hero.CurrentFrame >= 1: Now = Phase.Done; break;
        }
    }
}
