namespace Varno.Battle;

/// <summary>A foe who is hit stops for a moment and gives way a little. That is only seen: where he stands, and what he does, stays as it is.</summary>
internal sealed class Flinch(EnemyControllerBase foe)
{
    private const float Stops = 0.035f, Lasts = 0.14f, Way = 0.12f, Rests = 0.12f;

    private float _since = float.MaxValue;
    private int _side;
    private Vector3 _place;

    /// <summary>Away from where the hit came from.</summary>
    /// <param name="stops">For longer than usual where a blow holds him.</param>
    public void Begin(float direction, float stops = Stops)
    {
        if (_since < Lasts + Rests && stops <= Stops) return;
        (_since, _side, _place) = (Stops - stops, MathF.Sign(direction), foe.Transform.Position);
    }

    public void Forget() => _since = float.MaxValue;

    /// <summary>Once a frame, after he has gone to his place.</summary>
    public void Show()
    {
        if (_since >= Lasts + Rests) return;
        _since += GameTime.Delta;
        if (_since < Stops) foe.Transform.Position = _place;
        else if (_since < Lasts) foe.Transform.Position += new Vector3(_side * Way * (1 - _since / Lasts), 0, 0);
    }
}
