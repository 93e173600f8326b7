namespace Varno.Battle;

/// <summary>A part that its foe sends out on its own: a fist, a bucket, a hand. Without an errand it is at home beside him.</summary>
public sealed class SentPart : Component, ICatchesUp
{
    private Vector3 _home, _goal;
    private float _speed;
    private bool _isOut;
    private Action? _there;
    private EnemyControllerBase? _foe;

    /// <summary>Its home is at the side to which its foe looks.</summary>
    [TemplateField] public bool Mirrors;

    /// <summary>It has nothing more to do.</summary>
    public bool Arrived { get; private set; } = true;
    public bool IsHome => Arrived && !_isOut;

    private Vector3 Home => _foe is null ? Transform.Position : _foe.Transform.Position + (Mirrors && _foe.direction == CharacterDirection.LEFT ? _home with { X = -_home.X } : _home);

    protected override void OnCreated() => (_home, _foe) = (Transform.LocalPosition, SceneObject.GetAbove<EnemyControllerBase>());

    /// <summary>To a place, at so many units a second.</summary>
    public void Send(Vector3 goal, float speed, Action? there = null) => (_goal, _speed, _isOut, _there, Arrived) = (goal, speed, true, there, false);
    public void Return(float speed, Action? there = null) => (_speed, _isOut, _there, Arrived) = (speed, false, there, false);

    public void Pass(StateText state)
    {
        (_goal, _speed, _isOut, Arrived) = (state.Pass(_goal), state.Pass(_speed), state.Pass(_isOut), state.Pass(Arrived));
        state.Pass(Transform);
    }

    protected override void OnFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause) return;
        Vector3 goal = _isOut ? _goal : Home, way = goal - Transform.Position;
        float step = _speed * GameTime.Delta, left = way.Length();
        bool isThere = Arrived || left <= step;
        Transform.Position = isThere ? goal : Transform.Position + way * (step / left);
        if (!isThere || Arrived) return;
        Arrived = true;
        _there?.Invoke();
    }
}
