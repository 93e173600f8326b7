namespace Varno.Battle;

/// <summary>Takes a player's keys away for some ticks, and may put the hero somewhere meanwhile.</summary>
public sealed class VarnoInputLocker : Component, ILogicUpdate
{
    [Flags] public enum CONTROL { NONE, MOVE_POSITION }

    private VarnoCharacter? _hero;
    private int _until;

    /// <summary>Where <see cref="CONTROL.MOVE_POSITION"/> puts him.</summary>
    public Vector3 ControlPosition { get; set; }

    public void Lock(VarnoCharacter p_vc, int p_frame, CONTROL p_control)
    {
        (_hero, _until) = (p_vc, GameLogicUpdateManager.GameFrame + p_frame);
        p_vc.LockControl();
        if (p_control.HasFlag(CONTROL.MOVE_POSITION)) p_vc.Controller.SetLogicPosition(new VInt3(ControlPosition));
        GameLogicUpdateManager.Instance.AddUpdate(this);
    }

    public void LogicUpdate()
    {
        if (GameLogicUpdateManager.GameFrame < _until) return;
        if (Exists(_hero)) _hero.LockInput = false;
        _hero = null;
        GameLogicUpdateManager.Instance.RemoveUpdate(this);
    }

    protected override void OnDisabled() => GameLogicUpdateManager.Instance.RemoveUpdate(this);
}
