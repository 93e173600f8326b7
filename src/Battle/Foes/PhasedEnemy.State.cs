using System.Globalization;

namespace Varno.Battle;

// How it stands, for players whose copy has missed something.
public abstract partial class PhasedEnemy
{
    private const int Nothing = -1;

    /// <summary>The last decision that all players' copies have begun.</summary>
    private (int Status, string? Said) _decided;
    private Action? _remembers;

    /// <summary>It can be met. Some hide, or wait for something.</summary>
    private protected virtual bool IsThere { get => AllowAutoAim; set => TakePart(value); }

    /// <summary>Whoever was away sees it go on with what it does, from the moment at which it is.</summary>
    public override void Pass(StateText state)
    {
        base.Pass(state);
        Action remember = FoeMemory.Pass(this, state);
        string decision = state.Pass(_decided.Said is not null && IsIn(_decided.Status) ? _decided.Said : "");
        (int status, int phase) = (state.Pass(_now?.Status ?? Nothing), state.Pass(_now?.Number ?? 0));
        if (state.IsTold)
        {
            // What it begins may need what it knows, and may change it.
            (_remembers = remember)();
            if (status != Nothing && Hp > 0) Begin(decision, status, phase);
            remember();
        }
        (Played, _event, _ends, _ticks) = (state.Pass(Played), Math.Max(0, state.Pass(_event)), Frame + state.Pass(_ends - Frame), state.Pass(_ticks));
        (int Done, int Passed) rounds = (state.Pass(_now?.Rounds.Done ?? 0), state.Pass(_now?.Rounds.Passed ?? 0));
        if (_now is { } now) now.Rounds = rounds;
        if (state.Pass(_meant is not null)) _meant = state.Pass(_meant ?? "");
        (_goal, _way, _late, _turns) = (state.Pass(_goal), state.Pass(_way), Frame + state.Pass(_late - Frame), Frame + state.Pass(_turns - Frame));
        (int passed, bool isThere, bool isAimedAt) = (state.Pass((int)AiTimer.GetMillisecond()), state.Pass(IsThere), state.Pass(AllowAutoAim));
        (IsFlying, Motion.IgnoreGravity, Motion.Velocity) = (state.Pass(IsFlying), state.Pass(Motion.IgnoreGravity), new(state.Pass(Motion.Velocity.vec3)));
        Weapons.Pass(state);
        IsInvincible = state.Pass(IsInvincible);
        string guarded = state.Pass(string.Join(',', GuardTransform!));
        string shown = state.Pass(string.Concat(Parts.Select(part => part.SceneObject.IsOn ? '1' : '0')));
        state.Pass([.. SceneObject.GetAllBelow<Component>(includeOff: true).Where(part => part is ICatchesUp && part != this)], part => ((ICatchesUp)part).Pass(state));
        if (!state.IsTold)
        {
            Weapons.PassBoxes(state);
            return;
        }
        AiTimer.SetMillisecondsOffset(passed);
        if (_now is { Clip: not 0 and var clip }) Animator?.Play(clip, 0, Played);
        if (isThere != IsThere) IsThere = isThere;
        AllowAutoAim = isAimedAt;
        GuardTransform!.Clear();
        foreach (string part in guarded.Split(',', StringSplitOptions.RemoveEmptyEntries)) GuardTransform.Add(int.Parse(part, CultureInfo.InvariantCulture));
        if (shown.Length == Parts.Count())
            foreach ((Transform part, char on) in Parts.Zip(shown)) part.SceneObject.IsOn = on == '1';
        Weapons.PassBoxes(state);
    }

    protected internal override void Recognise()
    {
        _remembers?.Invoke();
        _remembers = null;
        base.Recognise();
    }

    /// <summary>It hears once more what was decided, and is where that has led by now. Whom it calls on that way the others know by another number.</summary>
    private void Begin(string decision, int status, int phase)
    {
        (Vector3 place, int side, int called) = (NowPos, Side, LastCalled);
        try
        {
            if (decision.Length > 0) UpdateStatus(status, decision, null);
            SetPositionAndRotation(place, side < 0);
            Go(status, phase);
        }
        // A moment that needs what went before it: the rest still holds, and the next decision mends it.
        catch (Exception e) { Log.Error($"{GetType().Name} can't go on with {status}, {phase}", e); }
        SetPositionAndRotation(place, side < 0);
        LastCalled = called;
    }

    /// <summary>What its model is made of: lids, hands and weights may be gone.</summary>
    private IEnumerable<Transform> Parts => ModelTransform?.SceneObject.GetAllBelow<Transform>(includeOff: true) ?? [];
}
