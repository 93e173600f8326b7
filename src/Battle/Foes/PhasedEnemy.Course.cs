namespace Varno.Battle;

// Where it is. What follows from a decision each player's game works out by itself, and it sees the other heroes a little late: so a copy may turn to the other side, or go on with something else.
public abstract partial class PhasedEnemy
{
    /// <summary>Ticks. News may come so much sooner or later than usual.</summary>
    private const int Jitter = 2, Remembered = 80;
    /// <summary>Ticks, more than between two looks.</summary>
    private const int LongRest = 20;
    /// <summary>Units. A copy that has done the same is no farther away.</summary>
    private const float Elsewhere = 1;
    /// <summary>Looks. One may come at an odd moment.</summary>
    private const int MostApart = 3;

    private readonly (int Tick, int Status, int Phase, VInt3 At)[] _course = new (int, int, int, VInt3)[Remembered];
    /// <summary>Looks, one after the other, in which it was a moment ahead of the host's, or behind it.</summary>
    private int _apart;

    /// <summary>What the host tells of it again and again.</summary>
    /// <param name="Rests">It stays there until something else is decided.</param>
    /// <param name="Goal">Where it flies to, if it flies to a place.</param>
    /// <param name="Event">How many of the phase's events are over.</param>
    /// <param name="Left">Ticks until the phase ends, if it has a length of its own.</param>
    /// <param name="Since">Milliseconds since the phase began.</param>
    internal readonly record struct Course(int Status, int Phase, bool Rests, VInt3 At, bool LooksBack, VInt3 Speed, bool Floats, VInt3 Goal, float Played, int Event, int Left, int Since)
    {
        public static Course Pass(StateText state, Course own) => new(state.Pass(own.Status), state.Pass(own.Phase), state.Pass(own.Rests), Pass(state, own.At), state.Pass(own.LooksBack),
            Pass(state, own.Speed), state.Pass(own.Floats), Pass(state, own.Goal), state.Pass(own.Played), Math.Max(0, state.Pass(own.Event)), state.Pass(own.Left), state.Pass(own.Since));

        private static VInt3 Pass(StateText state, VInt3 own) => new(state.Pass(own.x), state.Pass(own.y), 0);
    }

    internal virtual bool HasCourse => IsAlive() && Activate && _now is not null;

    internal Course Now => new(_now!.Status, _now.Number, IsResting, Controller.LogicPosition, Side < 0, Motion.Velocity, Motion.IgnoreGravity, new(_goal), Played, _event, _ends - Frame, (int)AiTimer.GetMillisecond());

    /// <summary>Nobody decides what it does: from where it is now follows where it will be.</summary>
    protected virtual bool GoesByItself => false;
    /// <summary>It is about to go the last part of its way once more.</summary>
    protected virtual void OnSetBack() { }

    private bool IsResting => _now is { Next: null } && !bWaitNetStatus && Motion.Stands;

    /// <summary>It has rested there for so long that the host has told of it already.</summary>
    internal bool HasRested => IsResting && Remembers(Frame - LongRest) && _course[(Frame - LongRest) % Remembered] is var then && IsIn(then.Status, then.Phase) && then.At == Controller.LogicPosition;

    private void Remember()
    {
        if (_now is { } now && StageUpdate.gbIsNetGame) _course[Frame % Remembered] = (Frame, now.Status, now.Number, Controller.LogicPosition);
    }

    /// <summary>The host has seen it so a moment ago. A copy that was elsewhere then goes on from there; where both rest, even the smallest difference ends. Whoever holds a hero, or sits on him, is where he is seen.</summary>
    /// <param name="then">The tick here in which it was so.</param>
    internal void Correct(Course told, int then)
    {
        if (Held is not null) return;
        Vector3 seen = Controller.Seen;
        if (told.Rests && IsResting && IsIn(told.Status, told.Phase))
        {
            bool hasMoved = !Remembers(then) || Array.Exists(_course, one => one.Tick > then && one.At != Controller.LogicPosition);
            if (hasMoved || told.At == Controller.LogicPosition && told.LooksBack == Side < 0) return;
            SetPositionAndRotation(told.At.vec3, told.LooksBack);
            Controller.SlideFrom(seen);
            return;
        }
        // What the host saw before it began something new, or was set right, says nothing of what it does now.
        if (!Remembers(then - 4 * Jitter)) return;
        (int Late, VInt3 At)? same = null;
        bool hasDone = false, wasThere = false;
        foreach ((int tick, int status, int phase, VInt3 at) in _course)
        {
            int late = Math.Abs(tick - then);
            bool isSame = (status, phase) == (told.Status, told.Phase);
            hasDone |= isSame && tick > 0 && tick < then && IsWarden;
            if (late > 4 * Jitter) continue;
            if ((isSame || late <= Jitter) && Vector3.Distance(at.vec3, told.At.vec3) < Elsewhere)
            {
                wasThere = true;
                if (late == 0) _apart = -1;
            }
            if (isSame && !(same?.Late <= late)) same = (late, at);
        }
        // The next decision brings both together again, if there will be one.
        if (wasThere && (!GoesByItself || ++_apart < MostApart)) return;
        // It has come farther by itself: where that leads tells the next look. And a Warden strikes once for each decision.
        if ((same is not null || hasDone) && !IsIn(told.Status, told.Phase)) return;
        if (GoesByItself)
        {
            GoOnFrom(told, Frame - then);
            Controller.SlideFrom(seen);
            Forget();
            return;
        }
        int fall = told.Speed.y;
        // An event of the phase may have let it leap since then.
        bool isAsThen = _event == told.Event;
        if (same is { } its) Shift(told, its.At, isAsThen && !Motion.IgnoreGravity ? Motion.Fall(ref fall, Frame - then) : null);
        else GoOnWith(told);
        Controller.SlideFrom(seen);
        Forget();
        if (_now is null || !IsIn(told.Status, told.Phase) || _event != told.Event) return;
        (Motion.Velocity, _goal) = (told.Speed with { y = fall }, told.Goal.vec3);
        _way = (_goal - NowPos) with { Z = 0 };
    }

    /// <summary>It is there, and is seen on its way for a moment.</summary>
    private void SetRight(VInt3 place)
    {
        Vector3 seen = Controller.Seen;
        Controller.SetLogicPosition(place);
        Controller.SlideFrom(seen);
    }

    /// <summary>The first tick is 1.</summary>
    private bool Remembers(int tick) => tick > 0 && _course[tick % Remembered].Tick == tick;

    /// <summary>From now on it is where the host wants it. What the host has seen before that moves it no more.</summary>
    private void Forget()
    {
        Array.Clear(_course);
        _apart = 0;
    }

    private bool IsIn(int status, int phase) => (_now!.Status, _now.Number) == (status, phase);

    /// <summary>It has done the same from another place, or to the other side. What it has gone since then it goes from there; whoever hops falls from there.</summary>
    private void Shift(Course told, VInt3 from, int? fall)
    {
        VInt3 way = Controller.LogicPosition - from;
        way.y = fall ?? way.y;
        bool turns = IsIn(told.Status, told.Phase) && told.LooksBack != Side < 0;
        SetPositionAndRotation(told.At.vec3, turns ? told.LooksBack : Side < 0);
        Controller.Move(turns ? new(-way.x, way.y, 0) : way);
    }

    /// <summary>It does once more what it has done since then, from the right place.</summary>
    private void GoOnFrom(Course told, int ticks)
    {
        SetPositionAndRotation(told.At.vec3, told.LooksBack);
        Controller.Move(VInt3.zero);
        Motion.Velocity = told.Speed;
        OnSetBack();
        for (; ticks > 0; ticks--)
        {
            Motion.Move(false);
            _turns = 0;
            _now!.Ticking?.Invoke();
        }
    }

    /// <summary>It has done something else.</summary>
    private void GoOnWith(Course told)
    {
        SetPositionAndRotation(told.At.vec3, told.LooksBack);
        // What begins may need something that has only happened there: the next decision mends it.
        try { Go(told.Status, told.Phase); }
        catch (Exception e) { Log.Error($"{GetType().Name} can't go on with {told.Status}, {told.Phase}", e); }
        if (_now is not { } now || !IsIn(told.Status, told.Phase)) return;
        Motion.IgnoreGravity = told.Floats;
        SetPositionAndRotation(told.At.vec3, told.LooksBack);
        (Played, _event, _ends) = (told.Played, told.Event, Frame + told.Left);
        AiTimer.SetMillisecondsOffset(told.Since);
        if (now.Clip != 0) Animator?.Play(now.Clip, 0, Played);
    }
}
