namespace Varno.Battle;

/// <summary>Turns some of its parts. It gathers speed, and whoever sets it off once more lets it run down.</summary>
internal sealed class Spinner(MapObjEvent map) : MapThing(map)
{
    private const float AtOnce = 0.05f;
    private static readonly Vector3[] Axes = [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];

    private readonly List<Transform> _parts = [];
    private float _speed, _angle, _turned;
    private bool _slows;

    public override bool AnswersAlways => true;

    private MutliMove Turn => Map.Lists.listMutliMove.FirstOrDefault() ?? new();

    public override void Begin(Transform? cause)
    {
        if (Map.IsRunning) (_slows, Map.IsRunning) = (true, Turn.tMovePos.Y >= AtOnce);
        else if (Turn.fMoveTime != 0)
        {
            (_slows, _turned, Map.IsRunning) = (false, 0, true);
            _speed = Turn.tMovePos.X < AtOnce ? Turn.fMoveTime : 0;
            Gather();
        }
    }

    private void Gather()
    {
        if (_parts.Count > 0) return;
        foreach (MutliAni name in Map.Lists.listMutliAni)
            if (Map.Transform.Find(name.aniName) is { } part) _parts.Add(part);
    }

    public override void Pass(StateText state)
    {
        Gather();
        (_speed, _angle, _turned, _slows) = (state.Pass(_speed), state.Pass(_angle), state.Pass(_turned), state.Pass(_slows));
    }

    public override void Run()
    {
        MutliMove turn = Turn;
        float step = _speed * Step, most = MathF.Abs(turn.tMovePos.Z);
        _angle = (_angle + step) % 360;
        _turned += MathF.Abs(step);
        foreach (Transform part in _parts) part.LocalEuler = Axes[Math.Clamp(turn.nIntParam1, 0, 2)] * _angle;
        float change = turn.fMoveTime * Step / (_slows ? turn.tMovePos.Y : MathF.Max(AtOnce, turn.tMovePos.X)), before = _speed;
        if (_slows) _speed -= change;
        else if (MathF.Abs(_speed) < MathF.Abs(turn.fMoveTime)) _speed = MathF.Abs(_speed + change) < MathF.Abs(turn.fMoveTime) ? _speed + change : turn.fMoveTime;
        if (_slows && _speed * before <= 0 || most > AtOnce && _turned >= most) Map.IsRunning = false;
    }
}
