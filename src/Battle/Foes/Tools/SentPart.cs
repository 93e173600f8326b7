namespace Varno.Battle;

/// <summary>A part that its foe sends out on its own: a fist, a bucket, a hand. It goes by ticks, since moves wait for it. Without an errand it is at home beside him.</summary>
public sealed class SentPart : Component, ILogicUpdate, ICatchesUp
{
    private Vector3 _home, _goal;
    private float _speed;
    private bool _isOut;
    private Action? _there;
    private EnemyControllerBase? _foe;
    private TickPath _path;

    /// <summary>Its home is at the side to which its foe looks.</summary>
    [TemplateField] public bool Mirrors;

    /// <summary>It has nothing more to do.</summary>
    public bool Arrived { get; private set; } = true;
    public bool IsHome => Arrived && !_isOut;
    /// <summary>Where it is, whatever the picture shows.</summary>
    public Vector3 Place { get; private set; }

    protected override void OnCreated()
    {
        (_home, _foe) = (Transform.LocalPosition, SceneObject.GetAbove<EnemyControllerBase>());
        Put(Transform.Position);
    }

    protected override void OnEnabled() => GameLogicUpdateManager.Instance.AddUpdate(this);
    protected override void OnDisabled() => GameLogicUpdateManager.Instance.RemoveUpdate(this);

    /// <summary>At a place at once.</summary>
    public void Put(Vector3 place)
    {
        Transform.Position = Place = place;
        _path.Put(place);
    }

    /// <summary>To a place, at so many units a second.</summary>
    public void Send(Vector3 goal, float speed, Action? there = null) => (_goal, _speed, _isOut, _there, Arrived) = (goal, speed, true, there, false);
    public void Return(float speed) => (_speed, _isOut, _there, Arrived) = (speed, false, null, false);

    public void Pass(StateText state)
    {
        SceneObject.IsOn = state.Pass(SceneObject.IsOn);
        (_goal, _speed, _isOut, Arrived) = (state.Pass(_goal), state.Pass(_speed), state.Pass(_isOut), state.Pass(Arrived));
        Put(state.Pass(Place));
    }

    public void LogicUpdate()
    {
        Vector3 goal = _isOut ? _goal : HomeBeside(_foe?.Controller.LogicPosition.vec3), way = goal - Place;
        float step = _speed * GameLogicUpdateManager.m_fFrameLen, left = way.Length();
        bool isThere = Arrived || left <= step;
        Place = isThere ? goal : Place + way * (step / left);
        _path.Go(Place);
        if (!isThere || Arrived) return;
        Arrived = true;
        _there?.Invoke();
    }

    /// <summary>At home it is drawn where he is drawn.</summary>
    protected override void OnFrame() => Show();
    protected override void OnFixedStep() => Show();

    private void Show() => Transform.Position = IsHome ? HomeBeside(_foe?.Transform.Position) : _path.Now;

    private Vector3 HomeBeside(Vector3? foe) => foe is { } him ? him + (Mirrors && _foe!.direction == CharacterDirection.LEFT ? _home with { X = -_home.X } : _home) : Place;
}
