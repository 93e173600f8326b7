namespace Varno.Content.Bosses;

/// <summary>A kitchen dresser between two doors. They slide by ticks, since moves wait for them, and push whoever stands in their way.</summary>
public abstract class Dresser : BossController
{
    private const float Open = 14.5f, Rumbles = 0.25f;

    [Part("L_Door")] private readonly Transform _leftDoor = null!;
    [Part("R_Door")] private readonly Transform _rightDoor = null!;
    [Part("L_Wall")] private readonly SolidPart _leftWall = null!;
    [Part("R_Wall")] private readonly SolidPart _rightWall = null!;

    private float _shut, _before;
    private bool _shuts;

    /// <summary>Nobody is hurt by a dresser that stands still.</summary>
    protected Dresser() => BodySlot = NoBody;

    /// <summary>How far from him the doors end, and the seconds that they need.</summary>
    protected abstract (float Way, float Seconds) Doors { get; }
    /// <summary>Which one slides: -1 is the left one, 0 are both.</summary>
    protected virtual int Door => 0;
    protected bool IsShut => _shut >= 1;
    protected bool IsOpen => _shut <= 0;

    protected override void OnSpawned()
    {
        (_shuts, _shut, _before) = (false, 0, 0);
        (_leftWall.Home, _rightWall.Home) = Places(0);
        base.OnSpawned();
    }

    protected void Slide(bool shuts)
    {
        if (_shuts != shuts) Sound("vitt_doors");
        _shuts = shuts;
    }

    public override void LogicUpdate()
    {
        if (InGame && Activate) MoveDoors();
        base.LogicUpdate();
    }

    private void MoveDoors()
    {
        int goal = _shuts && Hp > 0 ? 1 : 0;
        _before = _shut;
        if (_shut != goal)
        {
            _shut = Math.Clamp(_shut + MathF.Sign(goal - _shut) * GameLogicUpdateManager.m_fFrameLen / Doors.Seconds, 0, 1);
            if (_shut == goal) Land();
            else Shake(Rumbles);
        }
        (_leftWall.Home, _rightWall.Home) = Places(_shut);
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame) (_leftDoor.LocalPosition, _rightDoor.LocalPosition) = Places(float.Lerp(_before, _shut, GameLogicUpdateManager.Instance.Phase));
    }

    private (Vector3 Left, Vector3 Right) Places(float shut)
    {
        float way = float.Lerp(Open, Doors.Way, shut);
        return (new(Door <= 0 ? -way : -Open, 0, 0), new(Door >= 0 ? way : Open, 0, 0));
    }
}
