namespace Varno.Content.Bosses;

/// <summary>A kitchen dresser between two doors. They slide by ticks, since moves wait for them, and push whoever stands in their way.</summary>
public abstract class Dresser : BossController
{
    private const float Open = 14.5f;

    [Part("L_Door")] private readonly Transform _leftDoor = null!;
    [Part("R_Door")] private readonly Transform _rightDoor = null!;

    private Riders[] _doors = [];
    private float _shut, _before;
    private bool _shuts;

    /// <summary>Nobody is hurt by a dresser that stands still.</summary>
    protected Dresser() => BodySlot = -1;

    /// <summary>How far from him the doors end, and the seconds that they need.</summary>
    protected abstract (float Way, float Seconds) Doors { get; }
    /// <summary>Which one slides: -1 is the left one, 0 are both.</summary>
    protected virtual int Door => 0;
    protected bool IsShut => _shut >= 1;
    protected bool IsOpen => _shut <= 0;

    protected override void OnCreated()
    {
        base.OnCreated();
        _doors = [new(_leftDoor.SceneObject), new(_rightDoor.SceneObject)];
    }

    protected override void OnSpawned()
    {
        (_shuts, _shut, _before) = (false, 0, 0);
        PlaceDoors(0);
        base.OnSpawned();
    }

    protected void Slide(bool shuts)
    {
        if (_shuts != shuts) Sound("vitt_doors");
        _shuts = shuts;
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        int goal = _shuts && Hp > 0 ? 1 : 0;
        _before = _shut;
        if (!InGame || _shut == goal) return;
        _shut = Math.Clamp(_shut + MathF.Sign(goal - _shut) * GameLogicUpdateManager.m_fFrameLen / Doors.Seconds, 0, 1);
        if (_shut == goal) Land();
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame) return;
        (float left, float right) = (_leftDoor.Position.X, _rightDoor.Position.X);
        PlaceDoors(float.Lerp(_before, _shut, GameLogicUpdateManager.Instance.Phase));
        _doors[0].Carry(new(_leftDoor.Position.X - left, 0, 0), null);
        _doors[1].Carry(new(_rightDoor.Position.X - right, 0, 0), null);
    }

    private void PlaceDoors(float shut)
    {
        float way = float.Lerp(Open, Doors.Way, shut);
        (_leftDoor.LocalPosition, _rightDoor.LocalPosition) = (new(Door <= 0 ? -way : -Open, 0, 0), new(Door >= 0 ? way : Open, 0, 0));
    }
}
