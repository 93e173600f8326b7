namespace Varno.Battle;

/// <summary>Shakes, then falls until it lies still. It breaks what breaks, and may crush whoever is in its way.</summary>
internal sealed class Boulder(MapObjEvent map) : MapThing(map)
{
    private const float ShakeWidth = 0.1f, ShakeTime = 0.06f, Hard = 2, Beyond = 3, Drag = 4;
    /// <summary>The sounds of its list.</summary>
    private const int Lands = 0, Rests = 1;

    private readonly Riders _riders = new(map.SceneObject);
    private Vector3 _home;
    private float _shakes, _unseen;

    private Sweep Fall => field ??= new(Map.SceneObject) { Breaks = true, Bounces = Is(BoulderMarks.Bounces) };
    private bool Is(BoulderMarks mark) => ((BoulderMarks)Data.nType & mark) != 0;

    public override void Begin(Transform? cause)
    {
        if (!Fall.HasBoxes) return;
        (Map.bCheckAble, Map.IsRunning, Fall.Speed, _home) = (false, true, default, Map.Transform.Position);
        _shakes = Is(BoulderMarks.Shakes) ? Map.Lists.listMutliMove.FirstOrDefault()?.fMoveTime ?? 0 : 0;
        Shake();
    }

    public override void Pass(StateText state)
    {
        state.Pass(Map.Transform);
        (Fall.Speed, _home, _shakes, _unseen) = (state.Pass(Fall.Speed), state.Pass(_home), state.Pass(_shakes), state.Pass(_unseen));
    }

    private static void Shake() => GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, 0.5f);

    public override void Run()
    {
        if (_shakes > 0)
        {
            _shakes -= Step;
            Map.Transform.Position = _home - new Vector3(_shakes > 0 && _shakes % ShakeTime > ShakeTime / 2 ? ShakeWidth : 0, 0, 0);
            return;
        }
        Fall.Speed.Y -= Data.fMoveTime * Step;
        Vector2 way = Fall.Way(Step);
        if (Fall.Bump > Hard) Play(Lands);
        // Stone on stone comes to rest.
        if (Fall.Stands) Fall.Speed.X = MathF.CopySign(MathF.Max(0, MathF.Abs(Fall.Speed.X) - Drag * Step), Fall.Speed.X);
        if (way == default)
        {
            if (LiesOnMoving) return;
            Map.IsRunning = false;
            Play(Rests);
            Shake();
            return;
        }
        if (Is(BoulderMarks.Crushes)) Weight.Strike(Fall.Own, way, Map.Lists.listMutliAni.FirstOrDefault()?.nIntParam1 ?? 0);
        Map.Transform.Position += new Vector3(way, 0);
        _riders.Carry(new(way, 0), null);
        if (!Is(BoulderMarks.GoesOutOfSight)) return;
        _unseen = IsSeen() ? 0 : _unseen + Step;
        if (_unseen > Beyond) Map.IsRunning = false;
    }

    /// <summary>It lies on another one that may still slide away from below it.</summary>
    private bool LiesOnMoving => Fall.Floor?.SceneObject.GetAbove<MapObjEvent>() is { IsRunning: true } other && other.Data.mapEvent == Data.mapEvent;

    private bool IsSeen()
    {
        if (CameraControl.StillPlace is not { } eye) return true;
        var view = new Bounds(eye, new(2 * StageHelper.Instance.fCameraWHalf, 2 * StageHelper.Instance.fCameraHHalf, 0));
        return Fall.Own.Exists(place => StageResManager.CheckBoundsIntersectNoZEffect(view, place.SceneObject.Get<BoxCollider2D>()!.Bounds));
    }
}
