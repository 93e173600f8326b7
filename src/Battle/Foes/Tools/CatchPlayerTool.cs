namespace Varno.Battle;

/// <summary>Lets a foe grab a hero, carry him at a part of itself, throw him and let go. No grab lasts for ever.</summary>
public sealed class CatchPlayerTool : Component, ICatchesUp
{
    /// <summary>Thousandths a tick: whoever flies no faster has met something.</summary>
    private const int Slow = 100;

    private static readonly Arena Everywhere = new(new(float.MinValue), new(float.MaxValue));

    private bool _isCatching;
    private Arena _room;
    private int _end;
    /// <summary>He was thrown, and flies by himself.</summary>
    private bool _flies;
    /// <summary>Where he was at the last push that this player has seen.</summary>
    private VInt3? _flown;

    /// <summary>Where the hero is held, seen from here.</summary>
    [TemplateField] public Vector3 PosOffset;
    /// <summary>Seconds that a grab lasts at most.</summary>
    [TemplateField] public float CatchTime = 3;
    /// <summary>Carries the hero along by itself.</summary>
    [TemplateField] public bool Carries;

    public VarnoCharacter? TargetVC { get; private set; }
    public bool IsCatching => _isCatching && TargetVC is { Hp: > 0 } hero && Exists(hero);

    private PhasedEnemy? Captor => SceneObject.GetAbove<PhasedEnemy>();

    /// <summary>Nobody takes a hero out of another's hands or out of a machine, and whoever dashes gets through all of them. Among friends his own game says whether he is caught.</summary>
    public void CatchTarget(VarnoCharacter? target)
    {
        if (_isCatching || !Exists(target) || target!.IsStun || target.UsingVehicle || target.IsUnBreakX() || target.Dash.IsDashing || !StageUpdate.AnswersFor(target)) return;
        Hold(target);
        Captor?.TellCaught(this, target);
    }

    internal void Hold(VarnoCharacter target)
    {
        ReleaseTarget();
        _room = Captor is { } foe ? BossController.RoomAround(foe) : Everywhere;
        (TargetVC, _isCatching, _flies, _flown) = (target, true, false, null);
        _end = GameLogicUpdateManager.GameFrame + (int)(CatchTime * GameLogicUpdateManager.TicksASecond);
        target.SetStun(true, true);
    }

    public void Pass(StateText state)
    {
        (string who, int left, bool flies) = (state.Pass(IsCatching ? TargetVC!.sNetSerialID : ""), state.Pass(_end - GameLogicUpdateManager.GameFrame), state.Pass(_flies));
        if (!state.IsTold) return;
        if (who != TargetVC?.sNetSerialID) ReleaseTarget();
        if (!IsCatching && StageUpdate.GetPlayerByID(who) is { } hero) Hold(hero);
        (_end, _flies, _flown) = (GameLogicUpdateManager.GameFrame + left, flies, null);
    }

    /// <summary>Carries the hero along, unless it has thrown him.</summary>
    public void MoveTarget() => MoveTarget(Transform.Position + PosOffset);

    /// <summary>Carries him to where its owner says, but into no wall and not out of the picture. Heroes keep their depth, however deep the hand reaches.</summary>
    public void MoveTarget(Vector3 place)
    {
        if (!IsCatching || _flies) return;
        Vector2 open = Open;
        place = new(MathF.Max(MathF.Min(place.X, open.Y), open.X), place.Y, 0);
        TargetVC!.Transform.Position = place;
        TargetVC.Controller.SetLogicPosition(new(place));
    }

    /// <summary>Where somebody can hang, from left to right. What the stage has closed for this player is closed for his friends, too.</summary>
    private Vector2 Open
    {
        get
        {
            VarnoCharacter here = StageUpdate.GetMainPlayerVC() ?? TargetVC!;
            Vector2 open = here.SceneObject.Get<LockRangeObj>()?.Standing(here.Controller) ?? new(float.MinValue, float.MaxValue);
            return new(MathF.Max(open.X, _room.Min.X + HeroMovement.Width), MathF.Min(open.Y, _room.Max.X - HeroMovement.Width));
        }
    }

    /// <summary>Throws the hero, or pushes him on for another tick, at so many thousandths of a unit a second. False when he has met a wall, or the edge of what the stage has closed.</summary>
    public bool MoveTargetWithForce(VInt3 force)
    {
        if (!IsCatching) return false;
        VInt3 now = TargetVC!.Controller.LogicPosition, way = _flown is { } before ? now - before : force;
        (_flies, _flown) = (true, now);
        bool isAtEnd = force.x != 0 && (force.x > 0 ? now.vec3.X >= Open.Y : now.vec3.X <= Open.X);
        // What stops a friend his own game sees.
        if (StageUpdate.AnswersFor(TargetVC) && (isAtEnd || (force.x != 0 ? way.x * Math.Sign(force.x) : way.y * Math.Sign(force.y)) < Slow)) return false;
        if (!isAtEnd) TargetVC.AddForce(force);
        return true;
    }

    public void ReleaseTarget()
    {
        if (!_isCatching) return;
        if (TargetVC is { } hero && Exists(hero))
        {
            hero.Transform.Rotation = Quaternion.Identity;
            hero.SetStun(false, true);
            if (StageUpdate.gbIsNetGame && StageUpdate.AnswersFor(hero)) Captor?.TellFreed(this, hero);
        }
        (TargetVC, _isCatching) = (null, false);
    }

    protected override void OnFrame()
    {
        if (!_isCatching) return;
        if (!IsCatching || GameLogicUpdateManager.GameFrame >= _end) ReleaseTarget();
        else if (Carries) MoveTarget();
    }

    /// <summary>Whoever is held is free when his captor goes.</summary>
    protected override void OnDisabled() => ReleaseTarget();
}
