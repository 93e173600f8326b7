namespace Varno.Battle;

/// <summary>Wind: it pushes whoever is in it. One that hears calls turns round with each, after a lull.</summary>
internal sealed class Draft(MapObjEvent map) : MapThing(map)
{
    private const string Leaves = "fx_wind_000", There = "1", Back = "0";
    /// <summary>Each leaf has so much room in a second, in square units.</summary>
    private const float Room = 7, Lull = 0.8f;

    private readonly Dictionary<Transform, int> _ticks = [];
    private float _since, _calm;
    private int _way = 1;

    public override bool AnswersAlways => true;

    /// <summary>How it pushes now, in units a second.</summary>
    public Vector3 Force => _calm > 0 ? default : _way * new Vector3(Data.fDelayTime, Data.fMoveTime, 0);

    public override void Ready() => StageResManager.LoadFx(Leaves, 8);
    public override void Pass(StateText state) => (_way, _calm) = (state.Pass(_way), state.Pass(_calm));
    public override void Settle() => Map.IsRunning = true;

    /// <summary>In company the host's calls count: who has missed one would have it against him from then on.</summary>
    public override bool Answer()
    {
        if (!Turns) return false;
        if (StageUpdate.bIsHost)
        {
            Turn(-_way);
            Map.TellEvent(_way > 0 ? There : Back);
        }
        return true;
    }

    public override void Hear(string[] what)
    {
        if (what is [There or Back]) Turn(what[0] == There ? 1 : -1);
    }

    private bool Turns => (Data.nType & (int)DraftMarks.Turns) != 0;

    private void Turn(int way)
    {
        if (way == _way) return;
        (_way, _calm) = (way, Lull);
        Play(0);
    }

    /// <summary>Once a tick: pushes add up until the next one, and more steps than one may lie between two.</summary>
    public override void Begin(Transform? cause)
    {
        if (cause is null || _ticks.GetValueOrDefault(cause, -1) == GameLogicUpdateManager.GameFrame) return;
        _ticks[cause] = GameLogicUpdateManager.GameFrame;
        if (cause.SceneObject.Get<VarnoCharacter>() is { } hero) hero.AddForce(new(Lifts(hero.Motion) ? Force : Force with { Y = 0 }));
        else if (cause.SceneObject.Get<RideBaseObj>() is { } ride) ride.AddForce(new(Force));
        else if (cause.SceneObject.Get<EnemyControllerBase>() is { } foe) foe.Motion.Carry(new(Force));
    }

    /// <summary>Whoever stands is too heavy for wind from below: he would never come to rest.</summary>
    private static bool Lifts(Motion hero) => !hero.Stands || hero.Velocity.y > 0;

    public override float Delay => 0;

    /// <summary>One sees where it blows.</summary>
    public override void Run()
    {
        if (_calm > 0) _calm -= Step;
        if (_calm > 0 || CameraControl.StillPlace is not { } eye) return;
        Bounds box = Map.SceneObject.Get<BoxCollider2D>()!.Bounds;
        Vector3 half = new(StageHelper.Instance.fCameraWHalf, StageHelper.Instance.fCameraHHalf, 0), min = Vector3.Max(box.Min, eye - half), max = Vector3.Min(box.Max, eye + half);
        if (min.X >= max.X || min.Y >= max.Y || (_since += Step) * (max.X - min.X) * (max.Y - min.Y) < Room) return;
        _since = 0;
        var place = new Vector3(LooseRandom.Range(min.X, max.X), LooseRandom.Range(min.Y, max.Y), 0);
        FxManager.Instance.Play(Leaves, place, Rotations.Euler(0, 0, SteadyMath.Atan2(Force.Y, Force.X) * 180 / MathF.PI));
    }
}
