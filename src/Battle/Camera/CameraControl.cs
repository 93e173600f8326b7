namespace Varno.Battle;

/// <summary>The camera of a battle: follows the hero within the range that the stage allows, and shakes when something heavy falls.</summary>
public sealed partial class CameraControl : Component
{
    /// <summary>What it does in this frame.</summary>
    public enum CameraEvent { None, Focus, Shake }

    private const int AllEffects = 2;
    private const float WideScreen = 16 / 9f, ShakeMovement = 0.1f, ShakeTimeMax = 0.2f, MostShake = 3;
    /// <summary>Units a second in which the picture goes along with whoever has come to a higher or a lower floor.</summary>
    private const float Settling = 5;
    /// <summary>The same for whoever climbs on, and what there is to see above him.</summary>
    private const float Climbing = 9, Headroom = 0.6f;
    /// <summary>How high a hero is who sits, with his hat.</summary>
    private const float Sitting = 1.8f;
    /// <summary>How far the picture of a fight rises for a jump.</summary>
    private const float Leap = 2.2f;
    /// <summary>Seconds that it stays behind a jump.</summary>
    private const float Lag = 0.25f;
    /// <summary>What there is to see below whoever falls; from so much more on it stays the less behind the nearer he comes to that, down to such a part.</summary>
    private const float Footroom = 0.5f, Nears = 1.9f, Closest = 0.2f;
    /// <summary>So many seconds ahead it looks for whoever goes or drives down a slope, at so many units a second at most. That comes and goes so fast: small hills don't rock it.</summary>
    private const float Ahead = 0.4f, Steepest = 10, Leading = 3;
    /// <summary>From top to bottom on a screen of 16 by 9, in degrees.</summary>
    private const float UsualFov = 31.5f;
    /// <summary>In which the hero moves without the camera.</summary>
    private static readonly Vector2 FocusAreaSize = new(2, 5.5f);

    /// <summary>How far above the focus area's middle it looks.</summary>
    public float VerticalOffset = 0.1f;
    /// <summary>Looks there, but never below the room: a window higher than most would show that there is nothing under the ground.</summary>
    private float Seen(float y, float lowest) => Math.Max(y + VerticalOffset, Math.Min(y, lowest));
    private Vector2 Seen(Vector2 place) => new(place.X, Seen(place.Y, CurrentLockRange.MinY));

    /// <summary>Whom it follows.</summary>
    public Controller2D? Target;
    public LockRange CurrentLockRange = new(0, 1000, 0, 1000);

    private FocusArea _focusArea;
    private Vector3 _backPosition, _jolt;
    private float _depth, _speedY, _halfHeight, _halfWidth, _shakeLevel, _shakeTime;
    private CameraEvent _back, _saved;
    private bool _isReady, _saves, _climbs;
    /// <summary>The height at which he stood a frame ago.</summary>
    private float? _stood;
    /// <summary>The last floor on which he has stood.</summary>
    private float _floor;
    /// <summary>The lowest place of its frame in this fight.</summary>
    private float? _lowest;
    private float _lead;
    /// <summary>The stage is slow, and the camera isn't.</summary>
    private bool _hurries;
    private int _noBack;
    private Camera _camera = null!;
    private Camera[] _cameras = [];

    public CameraEvent CurrentCameraEvent { get; private set; }
    /// <summary>Units a second that the focus area moves at most.</summary>
    public float fSpeed { get; private set; } = 30;
    /// <summary>Where it looks.</summary>
    public Vector2 FocusPosition { get; private set; }

    /// <summary>That of the fight that is seen now, if there is one.</summary>
    public static CameraControl? Main => VarnoSceneManager.Instance.MainCamera?.SceneObject.Get<CameraControl>();

    /// <summary>Where the main camera stands, without its shaking and its glances: whatever decides the fight looks from here. None without a camera.</summary>
    public static Vector3? StillPlace => VarnoSceneManager.Instance.MainCamera is { } camera ? camera.Transform.Position - (camera.SceneObject.Get<CameraControl>() is { } control ? control._jolt + control._lean : default) : null;

    /// <summary>What can be seen of the range at most.</summary>
    public float CameraMinRangeX => CurrentLockRange.MinX - StageHelper.Instance.fCameraWHalf;
    public float CameraMaxRangeX => CurrentLockRange.MaxX + StageHelper.Instance.fCameraWHalf;
    public float CameraMinRangeY => CurrentLockRange.MinY - StageHelper.Instance.fCameraHHalf;
    public float CameraMaxRangeY => CurrentLockRange.MaxY + StageHelper.Instance.fCameraHHalf;

    protected override void OnCreated()
    {
        _camera = SceneObject.Get<Camera>()!;
        VarnoSceneManager.Instance.MainCamera = _camera;
        this.HearAlways<float>(EventManager.ID.CAMERA_SHAKE, EventCameraShake);
        this.HearAlways<EventManager.LockRangeParam>(EventManager.ID.LOCK_RANGE, EventLockRange);
        this.HearAlways<EventManager.StageCameraFocus>(EventManager.ID.STAGE_CAMERA_FOCUS, EventFocus);
        if (Exists(Target)) Init();
    }

    /// <summary>The window may change its shape in the middle of a fight.</summary>
    protected override void OnEnabled() => this.Hear(EventManager.ID.UPDATE_RESOLUTION, () =>
    {
        if (!_isReady) return;
        UpdateCameraFov(WantedFov);
        // Whoever has fallen isn't followed until he gets up, but seen as before.
        if ((CurrentCameraEvent != CameraEvent.None || _saves && _saved != CameraEvent.None) && Exists(Target)) GoToTarget();
    });

    /// <summary>At once, wherever it was.</summary>
    private void GoToTarget()
    {
        (_focusArea, _speedY) = (AreaAroundTarget(), 0);
        LookAt(Seen(_focusArea.Center));
        StayWithFriend();
    }

    /// <summary>Makes it ready for its target; it follows when the stage tells it to.</summary>
    public void Init()
    {
        if (_isReady) return;
        (_isReady, _hasCome) = (true, IsAlone);
        _depth = Transform.Position.Z;
        _cameras = SceneObject.GetAllBelow<Camera>(includeOff: true);
        UpdateCameraFov(UsualFov);
        // Shots, lamps and blasts shine, and hot air trembles, for whoever has chosen all effects and has a card that draws them.
        ParticleRenderer.ShowsHeat = Screen.HasTimeToShine && Save.Setting is { scrEffect: AllEffects, ResolutionRate: > VarnoGameManager.RESOLUTION_LOW };
        if (SceneObject.Get<Bloom>() is { } glow) glow.ComponentEnabled = ParticleRenderer.ShowsHeat;
        (_halfHeight, _halfWidth) = (StageHelper.Instance.fCameraHHalf, StageHelper.Instance.fCameraWHalf);
        _focusArea = AreaAt(Place, CurrentLockRange);
        CurrentCameraEvent = CameraEvent.None;
    }

    /// <summary>Sees so much from top to bottom on a usual screen; wider ones see as much from side to side.</summary>
    public void UpdateCameraFov(float p_targetFov)
    {
        WantedFov = p_targetFov;
        See(Math.Max(p_targetFov, _opened));
    }

    private void See(float fov)
    {
        if (Screen.Width * 9 != Screen.Height * 16)
            fov = 2 * SteadyMath.Atan2(SteadyMath.Tan(fov * MathF.PI / 360) * WideScreen * Screen.Height, Screen.Width) * 180 / MathF.PI;
        DesignFov = fov;
        Shaders.SetGlobal(FovId, fov);
        StageHelper view = StageHelper.Instance;
        view.fCameraHHalf = HalfSeen(_camera.FieldOfView, Transform.Position.Z);
        view.fCameraWHalf = view.fCameraHHalf * _camera.Aspect;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { nMode = 3 });
    }

    /// <summary>Units that so many degrees show above its middle, from so far away.</summary>
    private static float HalfSeen(float fov, float depth) => SteadyMath.Tan(fov * MathF.PI / 360) * MathF.Abs(depth);

    /// <summary>What it was asked to see on a usual screen.</summary>
    internal float WantedFov { get; private set; }

    private static readonly int FovId = Shaders.Id("cameraFOV");

    /// <summary>What all cameras of the battle see from top to bottom, in degrees.</summary>
    public float DesignFov
    {
        get;
        set
        {
            field = value;
            foreach (Camera camera in _cameras) camera.FieldOfView = value;
            _camera.FieldOfView = value;
        }
    } = UsualFov;

    /// <summary>Takes the camera along with a stage that scrolls, unless it follows somebody or stays with whoever has fallen.</summary>
    public void CameraMove(Vector3 vDis)
    {
        if (_saves) return;
        if (CurrentCameraEvent == CameraEvent.Shake) _backPosition += vDis;
        else if (CurrentCameraEvent == CameraEvent.None) Transform.Position += vDis;
    }

    protected override void OnLateFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause) return;
        StandUpright();
        if (CurrentCameraEvent == CameraEvent.Shake)
        {
            Transform.Position -= _jolt;
            if (_back == CameraEvent.Focus) Follow();
            else Transform.Position = _backPosition;
            Shake();
        }
        else if (CurrentCameraEvent == CameraEvent.Focus) Follow();
        Lean();
        Watch();
    }

    /// <summary>Where it stands, without its shaking, its glances and whom it watches.</summary>
    private Vector2 Place => new(Transform.Position.X - _lean.X - _jolt.X, Transform.Position.Y - _lean.Y - _jolt.Y);
    private Vector2 BodySize => Exists(Target) ? new(Target.Collider2D.Bounds.Size.X, Target.Collider2D.Bounds.Size.Y) : FocusAreaSize;

    private FocusArea AreaAt(Vector2 middle, in LockRange range) => new(middle, BodySize, FocusAreaSize, range);

    private FocusArea AreaAroundTarget()
    {
        Vector3 middle = Target!.Collider2D.Bounds.Center;
        return AreaAt(new(middle.X, middle.Y), CurrentLockRange);
    }

    /// <summary>Where it comes to rest while its target stands still.</summary>
    internal Vector2 RestPlace => Seen(AreaAroundTarget().Center);

    private void Follow()
    {
        if (!Exists(Target)) return;
        Vector3 body = Target.Collider2D.Bounds.Center;
        _hurries &= GameTime.Scale != 1;
        EnemyControllerBase? warden = NearestWarden(body.X) is { } nearest && !IsElsewhere(nearest, body.X) ? nearest : null;
        // Time goes slowly while he falls.
        float passed = _hurries || warden is { Hp: <= 0 } ? GameTime.RealDelta : GameTime.Delta;
        OpenFor(warden, body.X, passed);
        _focusArea.Update(new(body.X, body.Y), CurrentLockRange, fSpeed * passed);
        // In a fight the floor stays where it is in the picture, whatever ledge he jumps on.
        if (RestsOn(body) is { } floor) _focusArea.Settle(floor, CurrentLockRange, passed * (Target.Collisions.below ? Settling : Climbing));
        ForbidWayBack();
        Vector2 goal = Seen(_focusArea.Center);
        Bounds box = Target.Collider2D.Bounds;
        // He may fall faster than the frame.
        float low = Math.Min(goal.Y, Seen(Math.Max(box.Min.Y + FocusArea.Eye, CurrentLockRange.MinY), CurrentLockRange.MinY)), high = Upward(warden, low, box.Min.Y);
        // However fast he rises or falls, he stays in the picture, unless it rises to a Warden who is beaten. To whoever has landed below it, it hurries.
        float edge = Transform.Position.Y - _halfHeight;
        float lag = Target.Collisions.below && box.Max.Y > edge || high > low ? Lag : Lag * Math.Clamp((box.Min.Y - Footroom - edge) / Nears, Closest, 1);
        float y = FloatMath.Follow(Transform.Position.Y, high - Math.Clamp(high - Seen(CurrentLockRange.MinY, CurrentLockRange.MinY), 0, Lead(box.Min.Y, passed)), ref _speedY, lag, passed);
        float aside = Toward(warden, goal.X, body.X, passed);
        LookAt(new(goal.X + aside, ToShow(TopOf(box), y, Highest)));
        _aside = aside;
    }

    /// <summary>There, or so much higher that his head is in the picture, as far as that may rise: also where the room is seen a little lower.</summary>
    private float ToShow(float head, float y, float highest) => Math.Max(y, Math.Min(head + Headroom - _halfHeight, highest + Math.Max(VerticalOffset, 0)));

    /// <summary>How much lower it looks while the ground leads his feet down. The picture of a fight stays where it is.</summary>
    private float Lead(float feet, float passed)
    {
        float? before = _stood;
        _stood = Target!.Collisions.below && !Fight.Now.IsHeld ? feet : null;
        float speed = passed > 0 ? Math.Clamp((before - _stood) / passed ?? 0, 0, Steepest) : 0, step = Leading * passed;
        return _lead += Math.Clamp(speed * Ahead - _lead, -step, step);
    }

    /// <summary>Whoever sits on a ride is higher than that.</summary>
    private float TopOf(in Bounds box) => Target!.SceneObject.Get<RideArmorController>()?.SeatTransform is { } seat ? Math.Max(box.Max.Y, seat.Position.Y + Sitting) : box.Max.Y;

    /// <summary>The picture of a fight ends not far above its ledges. Whoever jumps off the highest one is seen all the same, as long as the floor is, too.</summary>
    private float Highest => !Fight.Now.IsHeld ? CurrentLockRange.MaxY : Math.Max(CurrentLockRange.MaxY, Math.Min(_before.Range.MaxY, CurrentLockRange.MinY + Leap));

    /// <summary>Where the lower edge of its frame goes. Whoever flies on a ferry sees as much above him as below, and whoever climbs a wall or jumps from ledge to ledge sees where that leads.</summary>
    private float? RestsOn(Vector3 body)
    {
        float middle = body.Y - FocusArea.Eye, feet = Target!.Collider2D.Bounds.Min.Y;
        if (Target.Collisions.below) _floor = feet;
        // Between two kicks he jumps.
        _climbs = !Target.Collisions.below && (_climbs || Target.SceneObject.Get<VarnoCharacter>() is { CurMainStatus: MainStatus.WALLGRAB or MainStatus.WALLKICK });
        // The next Warden comes to the same floor.
        bool isHeld = Fight.Now.IsHeld || _gone < Follows;
        _lowest = isHeld ? Math.Min(_focusArea.Bottom, _lowest ?? _focusArea.Bottom) : null;
        return Target.SceneObject.Get<NoActArmorControl>() is not null ? middle
            : isHeld ? Target.Collisions.below ? BackFrom(feet) : null
            : Target.Collisions.below ? feet
            : _climbs ? Math.Max(_focusArea.Bottom, middle)
            : feet >= _floor ? Math.Max(_focusArea.Bottom, _floor) : null;
    }

    /// <summary>Whoever was thrown up in a fight and lands on a ledge sees its floor again, as far as his next jump stays in the frame.</summary>
    private float? BackFrom(float feet)
    {
        float low = Math.Max(Math.Max(_lowest!.Value, CurrentLockRange.MinY - FocusArea.Eye), feet + BodySize.Y + Leap - FocusAreaSize.Y);
        return low < _focusArea.Bottom ? low : null;
    }

    private void LookAt(Vector2 at)
    {
        (FocusPosition, _lean, _aside) = (at, default, 0);
        Transform.Position = new(at, _depth);
    }

    /// <summary>Some stages go only one way: what has been left behind stays behind.</summary>
    private void ForbidWayBack()
    {
        ref LockRange r = ref CurrentLockRange;
        switch (_noBack)
        {
            case 1: r.MinX = Math.Max(r.MinX, Math.Min(_focusArea.Center.X, r.MaxX)); break;
            case 2: r.MaxX = Math.Min(r.MaxX, Math.Max(_focusArea.Center.X, r.MinX)); break;
            case 3: r.MinY = Math.Max(r.MinY, Math.Min(_focusArea.Bottom, r.MaxY)); break;
            case 4: r.MaxY = Math.Min(r.MaxY, Math.Max(_focusArea.Top, r.MinY)); break;
        }
    }

    private void EventCameraShake(float level)
    {
        _shakeLevel = MathF.Min(level, MostShake);
        if (CurrentCameraEvent == CameraEvent.Shake) return;
        (_back, _backPosition, CurrentCameraEvent, _shakeTime) = (CurrentCameraEvent, Transform.Position - _lean, CameraEvent.Shake, ShakeTimeMax);
    }

    private void Shake()
    {
        if (_shakeTime <= 0)
        {
            _jolt = default;
            StopCameraShake();
            return;
        }
        _jolt = LooseRandom.InSphere() * (ShakeMovement * _shakeLevel);
        Transform.Position += _jolt;
        _shakeTime -= GameTime.Delta;
    }

    /// <summary>Ends a shake at once.</summary>
    public void StopCameraShake()
    {
        if (CurrentCameraEvent != CameraEvent.Shake) return;
        Transform.Position -= _jolt;
        (_shakeTime, _jolt, CurrentCameraEvent) = (0, default, _back);
        if (_back != CameraEvent.Focus) Transform.Position = _backPosition + _lean;
    }
}
