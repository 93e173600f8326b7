namespace Varno.Battle;

/// <summary>A blow of his own holds a hero still for a moment; then he goes on as fast as he was.</summary>
internal sealed class HitPause(VarnoCharacter hero)
{
    private int _since, _until;
    private VInt3 _speed;
    private bool _floated;

    public bool IsOn { get; private set; }
    public bool IsOver => IsOn && GameLogicUpdateManager.GameFrame >= _until;
    /// <summary>Ticks since it began.</summary>
    public int Passed => GameLogicUpdateManager.GameFrame - _since;

    public void Begin(float seconds)
    {
        IsOn = true;
        _since = GameLogicUpdateManager.GameFrame;
        _until = _since + (int)MathF.Ceiling(seconds / GameLogicUpdateManager.m_fFrameLen);
        (_speed, _floated) = (hero.Velocity, hero.IgnoreGravity);
        (hero.Velocity, hero.IgnoreGravity) = (VInt3.zero, true);
        hero.Animator.animator.Speed = 0;
    }

    public void End()
    {
        Break();
        (hero.IgnoreGravity, hero.Velocity) = (_floated, _speed with { z = 0 });
    }

    /// <summary>He goes on at once, without the speed that he had.</summary>
    public void Break()
    {
        IsOn = false;
        hero.Animator.animator.Speed = 1;
        hero.IgnoreGravity = false;
    }
}
