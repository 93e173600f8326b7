namespace Varno.Battle;

// Where it is. What follows from a decision each player's game works out by itself, and it sees the other heroes a little late: so a copy may turn to the other side, or go on with something else.
public abstract partial class PhasedEnemy
{
    /// <summary>Ticks. News may come so much sooner or later than usual.</summary>
    private const int Jitter = 2, Remembered = 80;
    /// <summary>Units. A copy that has done the same is no farther away.</summary>
    private const float Elsewhere = 1;

    private readonly (int Tick, int Status, int Phase, VInt3 At)[] _course = new (int, int, int, VInt3)[Remembered];

    /// <summary>What the host tells of it again and again.</summary>
    /// <param name="Rests">It stays there until something else is decided.</param>
    /// <param name="Goal">Where it flies to, if it flies to a place.</param>
    /// <param name="Event">How many of the phase's events are over.</param>
    /// <param name="Left">Ticks until the phase ends, if it has a length of its own.</param>
    /// <param name="Since">Milliseconds since the phase began.</param>
    internal readonly record struct Course(int Status, int Phase, bool Rests, VInt3 At, bool LooksBack, VInt3 Speed, VInt3 Goal, float Played, int Event, int Left, int Since)
    {
        public static Course Pass(StateText state, Course own) => new(state.Pass(own.Status), state.Pass(own.Phase), state.Pass(own.Rests), Pass(state, own.At), state.Pass(own.LooksBack),
            Pass(state, own.Speed), Pass(state, own.Goal), state.Pass(own.Played), Math.Max(0, state.Pass(own.Event)), state.Pass(own.Left), state.Pass(own.Since));

        private static VInt3 Pass(StateText state, VInt3 own) => new(state.Pass(own.x), state.Pass(own.y), 0);
    }

    internal virtual bool HasCourse => IsAlive() && Activate && _now is not null;

    internal Course Now => new(_now!.Status, _now.Number, IsResting, Controller.LogicPosition, Side < 0, Motion.Velocity, new(_goal), Played, _event, _ends - Frame, (int)AiTimer.GetMillisecond());

    /// <summary>A hero takes it along.</summary>
    protected virtual bool SitsOnSomebody => false;

    private bool IsResting => _now is { Next: null } && !bWaitNetStatus && Motion.Stands;

    private void Remember()
    {
        if (_now is { } now && StageUpdate.gbIsNetGame) _course[Frame % Remembered] = (Frame, now.Status, now.Number, Controller.LogicPosition);
    }

    /// <summary>The host has seen it so a moment ago. A copy that was elsewhere then goes on from there; where both rest, even the smallest difference ends. Whoever holds a hero, or sits on him, is where he is seen.</summary>
    /// <param name="then">The tick here in which it was so.</param>
    internal void Correct(Course told, int then)
    {
        if (SitsOnSomebody || Array.Exists(Hands, static hand => hand.IsCatching)) return;
        if (told.Rests && IsResting && IsIn(told.Status, told.Phase))
        {
            bool hasMoved = Array.Exists(_course, one => one.Tick > then && one.At != Controller.LogicPosition);
            if (!hasMoved && (told.At != Controller.LogicPosition || told.LooksBack != Side < 0)) SetPositionAndRotation(told.At.vec3, told.LooksBack);
            return;
        }
        bool wasHere = false;
        (int Late, VInt3 At)? same = null;
        foreach ((int tick, int status, int phase, VInt3 at) in _course)
        {
            int late = Math.Abs(tick - then);
            // It hasn't been here for so long; the first tick is 1.
            if (tick == 0 || late > 4 * Jitter) continue;
            if (late <= Jitter && Vector3.Distance(at.vec3, told.At.vec3) < Elsewhere) return;
            wasHere = true;
            if ((status, phase) == (told.Status, told.Phase) && !(same?.Late <= late)) same = (late, at);
        }
        if (!wasHere) return;
        int fall = told.Speed.y;
        if (same is { } its) Shift(told, its.At, Motion.IgnoreGravity ? null : Motion.Fall(ref fall, Frame - then));
        else GoOnWith(told);
        if (_now is null || !IsIn(told.Status, told.Phase)) return;
        (Motion.Velocity, _goal) = (told.Speed with { y = fall }, told.Goal.vec3);
        _way = (_goal - NowPos) with { Z = 0 };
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

    /// <summary>It has done something else.</summary>
    private void GoOnWith(Course told)
    {
        SetPositionAndRotation(told.At.vec3, told.LooksBack);
        // What begins may need something that has only happened there: the next decision mends it.
        try { Go(told.Status, told.Phase); }
        catch (Exception e) { Log.Error($"{GetType().Name} can't go on with {told.Status}, {told.Phase}", e); }
        if (_now is not { } now || !IsIn(told.Status, told.Phase)) return;
        SetPositionAndRotation(told.At.vec3, told.LooksBack);
        (Played, _event, _ends) = (told.Played, told.Event, Frame + told.Left);
        AiTimer.SetMillisecondsOffset(told.Since);
        if (now.Clip != 0) Animator?.Play(now.Clip, 0, Played);
    }
}
