using System.Numerics;

namespace Varno.Engine;

/// <summary>Goes to rows, and comes to rest with one in the middle of the window.</summary>
public sealed partial class LoopScroll
{
    /// <summary>Slower than this, in points a second, a thrown list looks for its resting place.</summary>
    private const float SettleBelow = 250;
    private const float SettleSpeed = 1500;

    private int _goal = -1, _resting = -1;
    private float _speed;
    private Action? _arrived;
    private bool _snaps;
    private float _snapOffset;
    private Action<RectTransform>? _snapBegins, _snapEnds;

    /// <summary>A cell has come to the middle and stays there.</summary>
    public bool IsResting => _resting >= 0 && !IsDragging;

    /// <summary>How far a list goes between two ticks, and what part of its way one does that rests only with a cell in the middle.</summary>
    private const float Tick = 100, SnapTick = 0.08f;

    private Vector2 _seenAt;
    private float _passed;
    private bool _isLed;

    /// <summary>Hears of each stretch that a list goes by once the player has moved it; the first one is silent.</summary>
    public static Action<LoopScroll>? Passing { get; set; }

    /// <summary>Whether it comes to rest only with a cell in the middle.</summary>
    public bool Snaps => _snaps;

    private void Pass()
    {
        Vector2 now = Content!.AnchoredPosition;
        float way = Vector2.Distance(now, _seenAt);
        _seenAt = now;
        // Whoever fills it anew hasn't moved it.
        if (way == 0 || !_isLed || way > Length) return;
        _passed += way;
        if (_passed < (_snaps ? Math.Max(Tick, SnapTick * (Extent() - Length)) : Tick)) return;
        _passed = 0;
        Passing?.Invoke(this);
    }

    private float Middle => Length / 2 + _snapOffset;

    /// <summary>Moves to a cell at a speed in points a second. A cell that doesn't exist is told, and nobody is called.</summary>
    public bool ScrollTo(int row, float speed, Action? done = null)
    {
        if (row < 0 || row >= _total)
        {
            Log.Warn($"invalid index {row}");
            return false;
        }
        (_goal, _speed, _arrived, _resting, Velocity) = (row, Math.Max(0, speed), done, -1, default);
        return true;
    }

    /// <summary>
    /// Lets the list rest only with a cell in the middle of the window, moved by an offset, and goes to one at a speed. The player's hand tells
    /// <paramref name="begin"/> which cell leaves that place; whatever moved the list, <paramref name="end"/> hears which one has come.
    /// </summary>
    public void Snap(bool on, float offset, int row, float speed, Action<RectTransform>? begin, Action<RectTransform>? end)
    {
        (_snaps, _snapOffset, _snapBegins, _snapEnds) = (on, offset, begin, end);
        if (on) ScrollTo(row, speed);
    }

    /// <summary>Moves a shown cell to the resting place.</summary>
    public void TweenTo(RectTransform cell)
    {
        int i = _cells.IndexOf(cell);
        _isLed = true;
        if (i >= 0) ScrollTo(_start + i, SettleSpeed);
    }

    /// <inheritdoc/>
    public override void Stop()
    {
        base.Stop();
        (_goal, _resting, _arrived) = (-1, -1, null);
    }

    /// <inheritdoc/>
    public override void OnBeginDrag(PointerEvent e)
    {
        base.OnBeginDrag(e);
        _isLed = true;
        if (!_snaps || _cells.Count == 0) return;
        RectTransform cell = _cells[Nearest() - _start];
        (_goal, _resting) = (-1, -1);
        _snapBegins?.Invoke(cell);
    }

    /// <inheritdoc/>
    public override void Reveal(RectTransform part)
    {
        _isLed = true;
        RectTransform whole = _cells.Find(cell => ReferenceEquals(cell, part) || part.IsBelow(cell)) ?? part;
        if (_snaps) TweenTo(whole);
        else base.Reveal(whole);
    }

    /// <inheritdoc/>
    public override void OnWheel(float turn)
    {
        _isLed = true;
        if (!_snaps) base.OnWheel(turn);
        else if ((Horizontal || Vertical) && _cells.Count > 0)
        {
            int to = Math.Clamp((_goal >= 0 ? _goal : Nearest()) - Math.Sign(turn) * _columns, 0, _total - 1);
            if (to != _resting) ScrollTo(to, SettleSpeed);
        }
    }

    protected override void OnLateFrame()
    {
        if (Content is null) return;
        if (_isFilled && _cells.Count == 0 && _total > 0) Begin(Math.Min(_start, _total - 1), atEnd: _start >= _total);
        FollowWindow();
        Build();
        if (!IsDragging && _cells.Count > 0)
        {
            if (_goal >= 0) Approach(_speed * GameTime.RealDelta);
            else if (_resting >= _start && _resting < ItemEnd) MoveBy(Along(-WayTo(_resting)));      // its size may change while it rests
            else if (_snaps && Velocity.LengthSquared() < SettleBelow * SettleBelow) ScrollTo(Nearest(), SettleSpeed);
        }
        base.OnLateFrame();
        Pass();
    }

    /// <summary>How far a built cell is from where it should come to rest.</summary>
    private float WayTo(int index) => _snaps ? PlaceOf(index) + RowSize(index - _start) / 2 - Middle : PlaceOf(index) - EdgePadding;

    private int Nearest()
    {
        int nearest = _start;
        for (int i = _start; i < ItemEnd; i++)
            if (MathF.Abs(WayTo(i)) < MathF.Abs(WayTo(nearest))) nearest = i;
        return nearest;
    }

    private void Approach(float step)
    {
        bool IsBuilt() => _goal >= _start && _goal < ItemEnd;
        float rows = (_goal - _start) / _columns * (_usual + Gap);
        if (!IsBuilt() && MathF.Abs(rows) > 2 * Length && step > MathF.Abs(rows))
        {
            // Faster than anybody can see: begin there instead of building all rows on the way.
            (int goal, Action? then) = (_goal, _arrived);
            Refill(goal);
            (_goal, _arrived) = (goal, then);
        }
        while (true)
        {
            float way = IsBuilt() ? WayTo(_goal) : _goal < _start ? -Length : Length, by = Math.Clamp(way, -Math.Min(step, Length), Math.Min(step, Length));
            float before = First;
            int start = _start;
            MoveBy(Along(-by));
            KeepInRoom();
            step -= MathF.Abs(by);
            bool there = IsBuilt() && MathF.Abs(WayTo(_goal)) < 0.5f;
            // Near the end of the list a row can't come to the top: this is as far as it goes.
            bool stuck = start == _start && MathF.Abs(First - before) < MathF.Abs(by) / 2;
            if (there || stuck) break;
            if (step < Nothing) return;
        }
        (int arrived, Action? done) = (_goal, _arrived);
        (_goal, _arrived) = (-1, null);
        if (_snaps && arrived < ItemEnd)
        {
            _resting = arrived;
            _snapEnds?.Invoke(_cells[arrived - _start]);
        }
        done?.Invoke();
    }
}
