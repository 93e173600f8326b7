namespace Varno.Battle;

/// <summary>When a hero shows himself instead of fighting. Whoever leaves has won, or was only a part of it.</summary>
[Flags] public enum Occasion { None, Arrives = 1, Wins = 2, LeavesEarly = 4, LeavesAsWinner = 8, Leaves = LeavesEarly | LeavesAsWinner, All = Arrives | Wins | Leaves }

/// <summary>What a hero has with him, and does, while he arrives, wins and leaves.</summary>
internal sealed class Occasions(VarnoCharacter hero)
{
    private readonly List<(SceneObject Part, bool IsWorn, Occasion When, float From, float To)> _brought = [];
    private readonly List<(Occasion When, float At, Action Do)> _gestures = [];
    private Occasion _last;
    /// <summary>A bit for each gesture that he has made on this one.</summary>
    private int _made;

    public Occasion Now => hero.CurMainStatus switch
    {
        MainStatus.TELEPORT_IN => Occasion.Arrives,
        MainStatus.TELEPORT_OUT when hero.CurSubStatus == SubStatus.WIN_POSE => Occasion.Wins,
        MainStatus.TELEPORT_OUT => hero.Exit.HasWon ? Occasion.LeavesAsWinner : Occasion.LeavesEarly,
        _ => Occasion.None,
    };

    public void Bring(SceneObject part, Occasion when, float from, float to) => _brought.Add((part, part.IsOn, when, from, to));
    public void Add(Occasion when, float at, Action act) => _gestures.Add((when, at, act));

    /// <param name="carried">What is on his back as long as he holds nothing.</param>
    /// <param name="held">What a skill has put into his hands: it may begin in the very tick in which he has arrived.</param>
    /// <param name="travelsLight">Whatever he brings along otherwise has stayed elsewhere.</param>
    public void Tend(SceneObject? carried, SceneObject[] held, bool travelsLight)
    {
        Occasion now = Now;
        if (now == Occasion.None && _last == now) return;
        if (now != _last) (_last, _made) = (now, 0);
        // Until the new motion is shown, the old one counts.
        float played = hero.LastSetAnimateFrame > hero.Animator.LastUpdateFrame ? 0 : hero.CurrentFrame;
        foreach (var (part, isWorn, _, _, _) in _brought) part.IsOn = isWorn || now == Occasion.None && Array.IndexOf(held, part) >= 0;
        foreach ((SceneObject part, bool isWorn, Occasion when, float from, float to) in _brought)
            if (!travelsLight && (when & now) != 0 && played >= from && played < to) part.IsOn = !isWorn;
        if (carried is not null) carried.IsOn = held.Length == 0 && !_brought.Exists(static brought => !brought.IsWorn && brought.Part.IsOn);
        for (int i = 0; i < _gestures.Count; i++)
        {
            if ((_gestures[i].When & now) == 0 || played < _gestures[i].At || (_made & 1 << i) != 0) continue;
            _made |= 1 << i;
            _gestures[i].Do();
        }
    }
}
