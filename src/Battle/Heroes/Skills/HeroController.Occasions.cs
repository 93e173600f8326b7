namespace Varno.Battle;

/// <summary>When a hero shows himself instead of fighting. Whoever leaves has won, or was only a part of it.</summary>
[Flags] public enum Occasion { None, Arrives = 1, Wins = 2, LeavesEarly = 4, LeavesAsWinner = 8, Leaves = LeavesEarly | LeavesAsWinner, All = Arrives | Wins | Leaves }

/// <summary>What a hero has with him, and does, while he arrives, wins and leaves. To be said in <see cref="Skills"/>.</summary>
public abstract partial class HeroController
{
    private readonly List<(SceneObject Part, bool IsWorn, Occasion When, float From, float To)> _brought = [];
    private readonly List<(Occasion When, float At, Action Do)> _gestures = [];
    private Occasion _occasion;
    private int _shown;

    /// <summary>A part of his model that is off otherwise, also one that he holds in a skill. It is there on all these occasions, or for a part of the motion, and fades with him. What he always wears is off instead.</summary>
    protected void Brings(string node, Occasion when = Occasion.All, float from = 0, float to = float.MaxValue)
    {
        if (Transform.FindDeep(node) is { } part) _brought.Add((part.SceneObject, part.SceneObject.IsOn, when, from, to));
        else Log.Error($"{GetType().Name} has no {node} to bring along");
    }

    /// <summary>Something that happens once when the motion has come so far: a word, a sound.</summary>
    protected void On(Occasion when, float part, Action act) => _gestures.Add((when, part, act));

    /// <summary>The same with an effect where he stands.</summary>
    protected void On(Occasion when, float part, string effect)
    {
        FxManager.Instance.PreloadFx(effect);
        On(when, part, () => Effect(effect, Hero.Transform.Position));
    }

    /// <summary>He comes as somebody else, and shows himself when the motion has come so far.</summary>
    protected void ComesAs(string model, float until)
    {
        StageResManager.LoadObject(AssetBundleScriptableObject.Instance.m_modelCharacter + model, model + "_G.prefab");
        Hero.Arrival.Guise = (model, until);
    }

    /// <summary>His player doesn't see his health before he has arrived.</summary>
    protected void HidesHealthAtFirst() => Hero.Arrival.HidesBar = true;

    /// <summary>He lands without a word.</summary>
    protected void SaysNothingAtFirst() => Hero.Arrival.IsSilent = true;

    /// <summary>Whatever he brings along otherwise has stayed elsewhere.</summary>
    protected virtual bool TravelsLight => false;

    private Occasion Now => Hero.CurMainStatus switch
    {
        MainStatus.TELEPORT_IN => Occasion.Arrives,
        MainStatus.TELEPORT_OUT when Hero.CurSubStatus == SubStatus.WIN_POSE => Occasion.Wins,
        MainStatus.TELEPORT_OUT => Hero.Exit.HasWon ? Occasion.LeavesAsWinner : Occasion.LeavesEarly,
        _ => Occasion.None,
    };

    private void TendOccasion()
    {
        Occasion now = Now;
        if (now == Occasion.None && _occasion == now) return;
        if (now != _occasion) (_occasion, _shown) = (now, 0);
        // Until the new motion is shown, the old one counts.
        float played = Hero.LastSetAnimateFrame > Hero.Animator.LastUpdateFrame ? 0 : Hero.CurrentFrame;
        foreach (var (part, isWorn, _, _, _) in _brought) part.IsOn = isWorn;
        foreach ((SceneObject part, bool isWorn, Occasion when, float from, float to) in _brought)
            if (!TravelsLight && (when & now) != 0 && played >= from && played < to) part.IsOn = !isWorn;
        if (_carried is not null) _carried.IsOn = !_brought.Exists(static brought => !brought.IsWorn && brought.Part.IsOn);
        for (int i = 0; i < _gestures.Count; i++)
        {
            if ((_gestures[i].When & now) == 0 || played < _gestures[i].At || (_shown & 1 << i) != 0) continue;
            _shown |= 1 << i;
            _gestures[i].Do();
        }
    }
}
