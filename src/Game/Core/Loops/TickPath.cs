namespace Varno.Game;

/// <summary>The way of something that moves by ticks, to draw it between them: fighters, pets, rides. It is always one tick late, so every frame of a steady run has a step of the same width.</summary>
public struct TickPath
{
    private Vector3 _from, _to;
    private int _tick;

    /// <summary>Where it is drawn in this frame. Whoever hasn't gone on since another tick has arrived.</summary>
    public readonly Vector3 Now => GameLogicUpdateManager.GameFrame == _tick ? Vector3.Lerp(_from, _to, GameLogicUpdateManager.Instance.Phase) : _to;

    /// <summary>Once in every tick: where it has gone.</summary>
    public void Go(Vector3 to) => (_from, _to, _tick) = (_to, to, GameLogicUpdateManager.GameFrame);

    /// <summary>A lift or a push takes it along at once, between two ticks too.</summary>
    public void Carry(Vector3 by) => (_from, _to) = (_from + by, _to + by);

    /// <summary>It has gone farther in the same tick.</summary>
    public void Extend(Vector3 by) => _to += by;

    /// <summary>Stands there at once, without a flight.</summary>
    public void Put(Vector3 at) => _from = _to = at;
}
