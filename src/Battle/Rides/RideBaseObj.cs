namespace Varno.Battle;

/// <summary>Whatever a hero can board. Hits on his seat are hits on the ride.</summary>
public abstract class RideBaseObj : StageObjBase
{
    /// <summary>Its row of VEHICLE_TABLE.</summary>
    public int nRideID;
    /// <summary>Who drives it.</summary>
    public VarnoCharacter? MasterPilot;
    public ObjInfoBar? tObjInfoBar;
    public Controller2D Controller = null!;
    public Transform? SeatTransform;
    public bool bCanRide = true;
    /// <summary>Called when somebody has boarded.</summary>
    internal Callback? Boarded;

    /// <summary>Seconds in which a light that is told to end goes out.</summary>
    private const float Fades = 0.3f;
    /// <summary>As many as no ride takes: a light that began anew would be gone for a moment each time.</summary>
    private const float Endless = 9999;

    private LockRangeObj? _range;
    private FxBase? _jet;

    /// <summary>Also what its motions sound like comes from here.</summary>
    public SoundEmitter SoundSource { get; private set; } = null!;

    protected override void OnCreated()
    {
        SoundSource = SceneObject.GetOrAdd<SoundEmitter>();
        SoundSource.Initial(VarnoSSType.HIT);
    }

    public override int GetCurrentWeaponCheck() => MasterPilot?.GetCurrentWeaponCheck() ?? base.GetCurrentWeaponCheck();
    public override bool CheckIsLocalPlayer() => MasterPilot?.IsLocalPlayer == true;

    /// <summary>One tick of its own, before its pilot's keys are heard.</summary>
    public virtual void LogicUpdatePrepare() { }
    /// <summary>And after them: it moves.</summary>
    public virtual void LogicUpdateCall() { }
    /// <summary>Whoever boards it aims as far as its weapons reach.</summary>
    public virtual void Update_AutoAim(PlayerAutoAimSystem aim) { }
    /// <summary>Its pilot gets out.</summary>
    public virtual void UnRide(bool bDisable) { }
    /// <summary>Its pilot has left the game, and the next one may board.</summary>
    public virtual void LosePilot() => UnRide(false);
    /// <summary>It stands still.</summary>
    public virtual void StopRideObj() { }
    /// <summary>A crusher takes it, or nothing is left of it.</summary>
    public virtual void PlayerDead() => UnRide(false);
    /// <summary>It has fallen into a pit: it comes back to that place with its pilot, hurt by so many percent.</summary>
    public virtual void ComeBack(Vector3 place, int percent) => PlayerDead();
    /// <summary>Passes where it is and what is left of it. Whoever sits in it boards it anew.</summary>
    public virtual void Pass(StateText state)
    {
        (Vector3 at, int most) = (state.Pass(Controller.LogicPosition.vec3), state.Pass(MaxHp));
        (int hp, int healed, int lost) = (state.Pass(Hp), state.Pass(HealHp), state.Pass(DmgHp));
        if (!state.IsTold) return;
        if (MasterPilot is null) Controller.SetLogicPosition(new(at));
        MaxHp = most;
        TakeHealth(hp, healed, lost);
        if (Hp < 1) PlayerDead();
    }

    /// <summary>Takes over its health from the host. How much it can have follows from whoever boards it first, and that may have been somebody else there.</summary>
    internal void Wear(int most, int healed, int lost)
    {
        if (most != MaxHp)
        {
            BeginLife(Math.Max(1, most));
            UpdateHurtAction();
        }
        KeepUp(healed, lost);
    }

    /// <summary>Wind and belts push it, for one tick.</summary>
    public virtual void AddForce(VInt3 force) { }

    /// <summary>A light that goes along with it for as long as that is so. Effects look to the right.</summary>
    protected void Jet(string effect, bool on)
    {
        if (on == _jet is { IsEnd: false }) return;
        if (on) _jet = FxManager.Instance.PlayReturn<FxBase>(effect, Transform, Rotations.Euler(0, direction == CharacterDirection.LEFT ? 180 : 0, 0), new StageFXParam { fPlayTime = Endless });
        else _jet!.StopEmittingBackToPool(Fades);
        if (!on) _jet = null;
    }

    /// <summary>Its pilot stands on it and fights on: neither a lunge nor the wind moves his feet.</summary>
    internal virtual bool HoldsFeet => false;
    /// <summary>Nobody is in it, and it stands on its own feet in the way of what moves.</summary>
    internal bool StandsAlone => MasterPilot is null && !HoldsFeet && Hp > 0;
    /// <summary>Nobody has just left it, and the next one may board.</summary>
    internal virtual bool IsAtRest => bCanRide;
    /// <summary>He drives from now on, if he can.</summary>
    protected abstract bool Board(VarnoCharacter pilot);

    internal void Take(VarnoCharacter pilot)
    {
        if (Board(pilot)) Boarded?.Invoke();
    }

    /// <summary>The first player who touches it so near its middle and may ride. Whoever has won is on his way out.</summary>
    protected VarnoCharacter? FindRider(float within = Endless)
    {
        if (StageUpdate.Running is { IsEnd: true }) return null;
        Bounds own = Controller.Collider2D.Bounds;
        return Fight.Now.Players.Find(hero => hero is { UsingVehicle: false, refRideBaseObj: null, bIsNpcCpy: false, Hp: > 0 } && !hero.IsDead() && !hero.IsStun
            && MathF.Abs(hero.Transform.Position.X - Transform.Position.X) < within && Meets(hero.Controller.Collider2D.Bounds, own));
    }

    private static bool Meets(Bounds a, Bounds b) => a.Min.X < b.Max.X && b.Min.X < a.Max.X && a.Min.Y < b.Max.Y && b.Min.Y < a.Max.Y;

    /// <summary>It is seen in the row of whoever sits in it.</summary>
    protected void StandWithPilot() => SeenIn = MasterPilot is { } pilot ? RowOf(pilot) : FigureRow.Front;

    /// <summary>The range that is closed for its pilot is closed for it.</summary>
    protected void TakeRange(VarnoCharacter pilot)
    {
        _range = SceneObject.Add<LockRangeObj>();
        if (pilot.SceneObject.Get<LockRangeObj>() is { } his) _range.TakeOver(his);
    }

    protected void ForgetRange()
    {
        if (_range is { } range) Remove(range);
        _range = null;
    }

    protected static void Follow(Controller2D body)
    {
        if (CameraControl.Main is { } camera) camera.Target = body;
    }
}
