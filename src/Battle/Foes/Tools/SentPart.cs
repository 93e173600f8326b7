namespace Varno.Battle;

/// <summary>A part that its foe sends out on its own: a fist, a bucket, a hand. Without an errand it is at home beside him.</summary>
public sealed class SentPart : Component
{
    private Vector3 _home, _goal;
    private float _speed;
    private bool _isOut;
    private Action? _there;

    /// <summary>It has nothing more to do.</summary>
    public bool Arrived { get; private set; } = true;

    protected override void OnCreated() => _home = Transform.LocalPosition;

    /// <summary>To a place, at so many units a second.</summary>
    public void Send(Vector3 goal, float speed, Action? there = null) => (_goal, _speed, _isOut, _there, Arrived) = (goal, speed, true, there, false);
    public void Return(float speed, Action? there = null) => (_speed, _isOut, _there, Arrived) = (speed, false, there, false);

    protected override void OnFrame()
    {
        if (Arrived || VarnoGameManager.Instance.IsGamePause) return;
        Vector3 goal = _isOut ? _goal : Transform.Parent is { } foe ? foe.Position + _home : _goal, way = goal - Transform.Position;
        float step = _speed * GameTime.Delta, left = way.Length();
        Transform.Position = left <= step ? goal : Transform.Position + way * (step / left);
        if (left > step) return;
        Arrived = true;
        _there?.Invoke();
    }
}
