namespace Varno.Battle;

/// <summary>Platforms that hang from one place and swing there to and fro, always upright, with whoever stands on them.</summary>
internal sealed class Swing(MapObjEvent map) : MapThing(map)
{
    private readonly List<(Transform Place, Vector3 Home, Riders Riders)> _platforms = [];
    private readonly List<Transform> _arms = [];
    private float _angle, _speed, _most, _pull;

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        if (Map.Lists.listMutliMove is not [{ tMovePos: var push }, ..]) return;
        _speed = push.X;
        Gather(push);
        Map.IsRunning = _platforms.Count > 0;
    }

    private void Gather(Vector3 push)
    {
        if (_platforms.Count > 0) return;
        (_most, _pull) = (MathF.Abs(push.X), push.Y);
        foreach (MutliAni name in Map.Lists.listMutliAni)
            if (name.nIntParam1 == 1 && Map.Transform.Find(name.aniName) is { } arm) _arms.Add(arm);
        foreach (Piece piece in Piece.Of(Map)) _platforms.Add((piece.Place, piece.Place.LocalPosition, new(piece.Place.SceneObject)));
    }

    public override void Pass(StateText state)
    {
        if (Map.Lists.listMutliMove is [{ tMovePos: var push }, ..]) Gather(push);
        (_angle, _speed) = (state.Pass(_angle), state.Pass(_speed));
    }

    public override void Run()
    {
        _angle += _speed * Step;
        // It is always drawn back to the middle.
        _speed = Math.Clamp(_speed - MathF.Sign(_angle) * _pull * Step, -_most, _most);
        foreach ((Transform place, Vector3 home, Riders riders) in _platforms)
        {
            Vector3 before = place.LocalPosition;
            place.LocalPosition = Whole(Wheel.Turned(home, _angle));
            riders.Carry(place.LocalPosition - before, null);
        }
        foreach (Transform arm in _arms) arm.LocalEuler = new(0, 0, _angle);
    }
}
