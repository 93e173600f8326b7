namespace Varno.Battle;

/// <summary>A row of platforms without an end: what passes the end of the way comes in again at its beginning. Whoever sets it off once more stops it.</summary>
internal sealed class Lane(MapObjEvent map) : MapThing(map)
{
    [Flags] private enum Marks { Level = 1, Upright = 2, Crushes = 4 }

    private sealed class Platform(Piece piece, float at)
    {
        public readonly Piece Piece = piece;
        public readonly Riders Riders = new(piece.Place.SceneObject);
        public readonly Vector3 Home = piece.Place.Position;
        /// <summary>How far along the way it was drawn, and has come since.</summary>
        public readonly float From = at;
        public float Way;
    }

    private const float Same = 0.001f;

    private Platform[] _all = [];
    private Vector3 _toward;
    private float _end, _length, _top, _speed;
    private bool _stops;

    public override bool AnswersAlways => true;

    private Marks Kind => (Marks)Data.nType;
    private MutliMove Ramp => Map.Lists.listMutliMove.FirstOrDefault() ?? new();

    public override void Begin(Transform? cause)
    {
        if (Map.IsRunning)
        {
            _stops = true;
            return;
        }
        if (!Gather()) return;
        (_speed, _stops, Map.IsRunning, Map.bCheckAble) = (Ramp.fMoveTime > 0 ? 0 : _top, false, true, false);
    }

    /// <summary>False when there is no way or no row.</summary>
    private bool Gather()
    {
        if (_top > 0) return true;
        Vector3 way = (Kind & (Marks.Level | Marks.Upright)) switch { Marks.Level => Data.MoveToPos with { Y = 0 }, Marks.Upright => Data.MoveToPos with { X = 0 }, _ => Data.MoveToPos };
        if (way == Vector3.Zero || Data.fMoveTime <= 0) return false;
        _toward = Vector3.Normalize(way);
        _all = [.. Piece.Of(Map).Select(p => new Platform(p, Vector3.Dot(p.Place.Position, _toward))).OrderBy(p => p.From)];
        float[] rows = [.. _all.Select(p => p.From).Where((at, i) => i == 0 || at - _all[i - 1].From > Same)];
        if (rows.Length < 2) return false;
        // The gap behind the last one is that before it.
        _length = rows[^1] - rows[0] + rows[1] - rows[0];
        _end = Vector3.Dot(Map.Transform.Position + way, _toward);
        _top = way.Length() / Data.fMoveTime;
        return true;
    }

    public override void Pass(StateText state)
    {
        Gather();
        (_speed, _stops) = (state.Pass(_speed), state.Pass(_stops));
        state.Pass(_all, platform => platform.Way = state.Pass(platform.Way));
    }

    public override void Run()
    {
        foreach (Platform p in _all)
        {
            p.Way += _speed * Step;
            bool returns = p.From + p.Way > _end;
            if (returns) p.Way -= _length;
            Vector3 before = p.Piece.Place.Position;
            p.Piece.Place.Position = p.Home + Whole(_toward * p.Way);
            if (!returns) p.Riders.Carry(p.Piece.Place.Position - before, (Kind & Marks.Crushes) != 0 ? Ramp.nIntParam1 : null);
            // Nobody sees where they come from.
            float left = _end - p.From - p.Way;
            p.Piece.Fade(Math.Clamp(Math.Min(left, _length - left), 0, 1));
        }
        if (_stops) _speed -= Ramp.fDT > 0 ? _top * Step / Ramp.fDT : _top;
        else if (_speed < _top) _speed = MathF.Min(_top, _speed + _top * Step / Ramp.fMoveTime);
        if (_speed > 0) return;
        (_speed, Map.IsRunning) = (0, false);
    }
}
