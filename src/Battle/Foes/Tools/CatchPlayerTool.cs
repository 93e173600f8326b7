namespace Varno.Battle;

/// <summary>Lets a foe grab a hero, carry him at a part of itself, and let go. No grab lasts for ever.</summary>
public sealed class CatchPlayerTool : Component
{
    public enum TargetStatus { Null, Dead, Alive }

    private const int TicksASecond = 20;

    private bool _isCatching;
    private int _end;

    /// <summary>Where the hero is held.</summary>
    [TemplateField] public Transform? CatchTransform;
    [TemplateField] public Vector3 PosOffset;
    /// <summary>Seconds that a grab lasts at most.</summary>
    [TemplateField] public float CatchTime = 3;
    /// <summary>Who dies in its hands falls from there, not from where he is seen.</summary>
    [TemplateField] public bool DieReleaseMasterPos;
    /// <summary>Carries the hero along by itself.</summary>
    [TemplateField] public bool Carries;

    public VarnoCharacter? TargetVC { get; private set; }
    public TargetStatus Status => !Exists(TargetVC) ? TargetStatus.Null : TargetVC!.Hp < 1 ? TargetStatus.Dead : TargetStatus.Alive;
    public bool IsCatching => _isCatching && Status == TargetStatus.Alive;
    private Vector3 Hand => (CatchTransform ?? Transform).Position + PosOffset;

    public void CatchTarget(VarnoCharacter? target, bool CanCatchUnBreakPlayer = false, bool CanCatchStunnedPlayer = false)
    {
        if (_isCatching || !Exists(target)) return;
        _end = GameLogicUpdateManager.GameFrame + (int)(CatchTime * TicksASecond);
        if (target!.IsUnBreakX() && !CanCatchUnBreakPlayer || target.IsStun && !CanCatchStunnedPlayer) return;
        (TargetVC, _isCatching) = (target, true);
        target.SetStun(true, true);
    }

    /// <summary>Carries the hero along.</summary>
    public void MoveTarget()
    {
        if (Status == TargetStatus.Alive) Put(Hand);
    }

    public void MoveTargetWithForce(VInt3 force) => TargetVC?.AddForce(force);

    public void ReleaseTarget()
    {
        if (!_isCatching) return;
        if (TargetVC is { } hero && Exists(hero))
        {
            // The hand may have been nearer to the viewer, or farther away.
            hero.Transform.Position = hero.Transform.Position with { Z = 0 };
            hero.Controller.SetLogicPosition(hero.Controller.LogicPosition with { z = 0 });
            hero.Transform.Rotation = Quaternion.Identity;
            hero.SetStun(false, true);
        }
        (TargetVC, _isCatching) = (null, false);
    }

    public void ReleaseTarget(Vector3 position)
    {
        if (!_isCatching) return;
        if (Exists(TargetVC)) Put(position);
        ReleaseTarget();
    }

    private void Put(Vector3 position)
    {
        TargetVC!.Transform.Position = position;
        TargetVC.Controller.SetLogicPosition(new(position));
    }

    protected override void OnFrame()
    {
        if (!_isCatching) return;
        if (Status == TargetStatus.Dead && DieReleaseMasterPos) ReleaseTarget(Hand);
        else if (Status != TargetStatus.Alive || GameLogicUpdateManager.GameFrame >= _end) ReleaseTarget();
        else if (Carries) MoveTarget();
    }

    /// <summary>Whoever is held is free when his captor goes.</summary>
    protected override void OnDisabled() => ReleaseTarget();
}
