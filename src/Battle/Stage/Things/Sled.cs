namespace Varno.Battle;

/// <summary>Goes sideways, now faster and now slower, as its curve says, with whoever stands on it.</summary>
internal sealed class Sled(MapObjEvent map) : MapThing(map)
{
    /// <summary>Its curve is read a little faster than events are stepped.</summary>
    private const float CurveStep = 0.017f;

    private readonly Riders _riders = new(map.SceneObject);
    private float _left;

    public override void Begin(Transform? cause) => (_left, Map.IsRunning) = (Data.fMoveTime, true);

    public override void Pass(StateText state)
    {
        state.Pass(Map.Transform);
        _left = state.Pass(_left);
    }

    public override void Run()
    {
        _left = MathF.Max(0, _left - CurveStep);
        var way = new Vector3(Data.mspd.At(Data.fMoveTime - _left) * CurveStep, 0, 0);
        Map.Transform.Position += way;
        _riders.Carry(way, null);
        Map.IsRunning = _left > 0;
    }
}
