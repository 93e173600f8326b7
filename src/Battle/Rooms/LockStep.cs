namespace Varno.Battle;

/// <summary>
/// Lets a duel wait for both. As long as the room hears both players it grants them one step after the other; whoever gets none stands still until two have come, the quick one and the slow one alike.
/// </summary>
public sealed class LockStep : Component
{
    /// <summary>So many steps must come before the duel goes on.</summary>
    private const int Awaited = 2;
    /// <summary>Seconds between two words to the room, and after which the player reads why nothing moves.</summary>
    private const float BetweenWords = 0.1f, Patience = 3;
    /// <summary>Seconds for which a game that has hung may still find old steps in its line, and in which nobody else decides yet what hits a hero whose player is silent.</summary>
    private const float OldNews = 0.2f, Moment = 3;

    private int _missing;
    private double _lastFrame, _lastStep, _waitsSince, _countsFrom;
    private float _nextWord;
    private bool _wasCut, _isExcused;
    /// <summary>For how long this game has hung or had no line.</summary>
    private double _away, _excusedAt;

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;
    private static StageUpdate? Stage => StageUpdate.Running;

    /// <summary>Steps have come: both fight.</summary>
    internal bool IsPaced { get; private set; }
    /// <summary>The duel stands still, since a step is missing.</summary>
    public static bool IsWaiting { get; private set; }
    /// <summary>The duel has stood still whenever this player was away, or he was away only for a moment.</summary>
    internal bool HasWaitedForHim => IsPaced && !_isExcused && !IsLate && Math.Max(_away, Room.Kept.Waited) < DuelPace.LongestWait;

    static LockStep() => Statics.OnReset(() => IsWaiting = false);

    protected override void OnEnabled() => this.Hear(CB.NTLockStepMoveForward, _ => Step());

    protected override void OnRemoved() => IsWaiting = false;

    /// <summary>This game is new, and has heard from the room how its player stood in the last one.</summary>
    internal void Resume() => (IsPaced, IsLate, _lastStep) = (true, false, GameTime.RealNow);

    /// <summary>This game is new, and its player had left: nobody has waited for him, and until his hero stands here his rival knows better how he does.</summary>
    internal bool IsLate { private get; set; }

    /// <summary>Nobody waits for whoever puts the window away, but nothing happens to him at once either.</summary>
    protected override void OnAppPaused(bool paused)
    {
        if (paused && !_isExcused) _excusedAt = GameTime.RealNow;
        _isExcused = paused || GameTime.RealNow - _excusedAt > Moment;
    }

    protected override void OnFrame()
    {
        if (Stage is not { } stage) return;
        if (IsPaced && !_isExcused && (HasHung || !CBSocketClient.Instance.IsAnswering)) _away += GameTime.RealNow - _lastFrame;
        if (stage.IsEnd)
        {
            // What is decided is never held.
            Say(isAwaited: false);
            Free(stage, StageUpdate.Why.Any);
            ComponentEnabled = false;
        }
        else if (!CBSocketClient.Instance.Connected()) LeaveToWayBack(stage);
        else if (!stage.IsAway || stage.LetsHostGoOn)
        {
            if ((_nextWord -= GameTime.RealDelta) <= 0)
            {
                _nextWord = BetweenWords;
                Say(isAwaited: true);
            }
            if (!stage.IsAway)
            {
                _isExcused = false;
                LookForStep();
            }
        }
        // Whoever finds no way back is asked something else.
        if (!stage.IsHeld || !CBSocketClient.Instance.IsTrying) _waitsSince = GameTime.RealNow;
        else if (GameTime.RealNow - _waitsSince > Patience) stage.ExplainHold();
        _lastFrame = GameTime.RealNow;
    }

    /// <summary>Whether the room is to wait for this player.</summary>
    internal static void Say(bool isAwaited) => CBSocketClient.Instance.SendProtocol(FlatBufferCBHelper.CreateRQLockStepMoveForward(!isAwaited));

    private bool HasHung => GameTime.RealNow - _lastFrame > Room.StepLimit / 2;

    private void Step()
    {
        if (Stage is not { IsEnd: false } stage || !StageUpdate.gbStageReady) return;
        // It may have waited here longer than allowed.
        LookForStep();
        (IsPaced, _wasCut, _lastStep) = (true, false, GameTime.RealNow);
        if (IsWaiting && GameTime.RealNow >= _countsFrom && --_missing <= 0) Free(stage);
    }

    private void LookForStep()
    {
        if (!IsPaced || IsWaiting || Room.StepLimit <= 0 || GameTime.RealNow - _lastStep <= Room.StepLimit || Stage is not { } stage) return;
        bool hasHung = HasHung;
        // His rival has heard one step more, and stands still only if that is long ago, too.
        if ((hasHung || _wasCut) && GameTime.RealNow - _lastStep <= Room.StepLimit + DuelPace.Step) return;
        // The first step that is new is the second one for his rival.
        (IsWaiting, _missing, _countsFrom) = (true, hasHung ? Awaited - 1 : Awaited, hasHung ? GameTime.RealNow + OldNews : 0);
        stage.Hold(StageUpdate.Why.Step);
    }

    private static void Free(StageUpdate stage, StageUpdate.Why from = StageUpdate.Why.Step)
    {
        IsWaiting = false;
        stage.GoOn(from);
    }

    /// <summary>Without a line no step can come. Nobody fights on alone meanwhile: what he did would count for nobody.</summary>
    private void LeaveToWayBack(StageUpdate stage)
    {
        _wasCut = true;
        if (IsPaced) stage.Hold(StageUpdate.Why.Return);
        if (IsWaiting) Free(stage);
    }
}
