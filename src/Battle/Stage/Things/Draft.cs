namespace Varno.Battle;

/// <summary>Wind: it pushes whoever is in it.</summary>
internal sealed class Draft(MapObjEvent map) : MapThing(map)
{
    private const string Leaves = "fx_wind_000";
    private const float Between = 0.12f;

    private readonly Dictionary<Transform, int> _ticks = [];
    private float _since;

    public override bool AnswersAlways => true;

    private Vector3 Force => new(Data.fDelayTime, Data.fMoveTime, 0);

    public override void Ready() => StageResManager.LoadFx(Leaves, 8);
    public override void Pass(StateText state) { }
    public override void Settle() => Map.IsRunning = true;

    /// <summary>Once a tick: pushes add up until the next one, and more steps than one may lie between two.</summary>
    public override void Begin(Transform? cause)
    {
        if (cause is null || _ticks.GetValueOrDefault(cause, -1) == GameLogicUpdateManager.GameFrame) return;
        _ticks[cause] = GameLogicUpdateManager.GameFrame;
        if (cause.SceneObject.Get<VarnoCharacter>() is { } hero) hero.AddForce(new(Force));
        else if (cause.SceneObject.Get<RideBaseObj>() is { } ride) ride.AddForce(new(Force));
        else if (cause.SceneObject.Get<EnemyControllerBase>() is { } foe) foe.Motion.Carry(new(Force));
    }

    public override float Delay => 0;

    /// <summary>One sees where it blows.</summary>
    public override void Run()
    {
        if ((_since += Step) < Between) return;
        _since = 0;
        Bounds box = Map.SceneObject.Get<BoxCollider2D>()!.Bounds;
        if (CameraControl.StillPlace is not { } eye || MathF.Abs(eye.X - box.Center.X) > StageHelper.Instance.fCameraWHalf + box.Size.X / 2) return;
        var place = new Vector3(LooseRandom.Range(box.Min.X, box.Max.X), LooseRandom.Range(box.Min.Y, box.Max.Y), 0);
        FxManager.Instance.Play(Leaves, place, Rotations.Euler(0, 0, SteadyMath.Atan2(Force.Y, Force.X) * 180 / MathF.PI));
    }
}
