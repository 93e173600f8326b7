namespace Varno.Battle;

/// <summary>Light things that fly off when a hero runs, jumps or dashes into them, or when a shot goes by. They spin, bounce, fall and fade.</summary>
internal sealed class Kicked : TouchThing
{
    private const float Slows = 0.995f, Spin = 45, Fades = 1;
    private const int Fast = 8000;
    /// <summary>So near a shot takes it along: as far as it flies in a tick, and as high as a jug. What rolls by below a jug takes it along with those on which it stands.</summary>
    private static readonly Vector2 Grazes = new(0.7f, 0.6f);
    private static readonly int Dash = (int)MainStatus.DASH, Jump = (int)MainStatus.JUMP;

    private readonly Vector2 _byRun, _byJump;
    private readonly float _pull, _time, _jumpCallAfter, _runCallAfter;
    private readonly int _jumpCall, _runCall, _endCall, _fast;
    private readonly string[] _sounds = ["", "", ""];
    private readonly List<(Transform Place, List<BoxCollider2D> Boxes)> _things = [];
    private readonly List<Transform> _own = [];
    private readonly List<Wreck> _looks = [];
    private Vector2 _speed;
    private float _left, _callAfter;
    private int _call;

    public Kicked(MapCollisionEvent map, SettingsText settings) : base(map)
    {
        (_byRun, _byJump, _pull) = (new(settings.Number(), settings.Number()), new(settings.Number(), settings.Number()), settings.Number());
        List<int> calls = settings.List(settings.Whole);
        List<float> times = settings.List(settings.Number);
        (_jumpCall, _runCall, _endCall) = (calls.ElementAtOrDefault(0), calls.ElementAtOrDefault(1), calls.ElementAtOrDefault(2));
        _fast = calls.Count > 3 ? calls[3] : Fast;
        (_time, _jumpCallAfter, _runCallAfter) = (times.ElementAtOrDefault(0), times.ElementAtOrDefault(1), times.ElementAtOrDefault(2));
        if ((settings.WholeIfAny() & 1) != 0) _sounds = [settings.Name(), settings.Name(), settings.Name()];
    }

    private bool Flies => _left > 0;

    public override void Ready()
    {
        base.Ready();
        for (int i = 0; i < Map.Transform.ChildCount; i++)
        {
            Transform thing = Map.Transform.Child(i);
            _things.Add((thing, [.. thing.SceneObject.GetAllBelow<BoxCollider2D>()]));
        }
        _own.AddRange(Places);
        foreach (TileRenderer look in Map.SceneObject.GetAllBelow<TileRenderer>()) _looks.Add(look.SceneObject.GetOrAdd<Wreck>());
    }

    public override void Run()
    {
        if (Flies) Fly();
        else if (_things.Count > 0) LookForKick();
    }

    public override void Pass(StateText state)
    {
        (_speed, _left, _callAfter, _call) = (state.Pass(_speed), state.Pass(_left), state.Pass(_callAfter), state.Pass(_call));
        state.Pass(_things, thing =>
        {
            state.Pass(thing.Place);
            thing.Place.LocalEuler = state.Pass(thing.Place.LocalEuler);
        });
        // What has flown off is gone.
        if (!state.IsTold || Map.IsRunning) return;
        foreach (Wreck look in _looks) look.Fade(0);
        foreach (BoxCollider2D box in Solids) box.ComponentEnabled = false;
    }

    private void LookForKick()
    {
        Bounds area = Map.SceneObject.Get<BoxCollider2D>()!.Bounds;
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0; i--)
        {
            VarnoCharacter hero = players[i];
            if (!hero.IsOnFoot) continue;
            Bounds body = hero.Controller.Collider2D.Bounds;
            bool jumps = hero.CheckActStatus(Jump, -1);
            if (!StageResManager.CheckBoundsContainNoZEffect(area, body) || !jumps && !hero.CheckActStatus(Dash, -1) && Math.Abs(hero.Velocity.x) <= _fast) continue;
            if (jumps) FlyOff(body.Center.X, _byJump, _jumpCallAfter, _jumpCall);
            else FlyOff(body.Center.X, _byRun, _runCallAfter, _runCall);
            return;
        }
        Vector3 own = _things[0].Place.Position;
        foreach (BulletBase shot in Fight.Now.Bullets)
        {
            Vector3 at = shot.Transform.Position;
            if (shot.bIsEnd || MathF.Abs(own.X - at.X) > Grazes.X || at.Y > own.Y + Grazes.Y || at.Y < area.Min.Y) continue;
            FlyOff(own.X - shot.Direction.X, _byRun, _runCallAfter, _runCall);
            return;
        }
    }

    private void FlyOff(float from, Vector2 speed, float callAfter, int call)
    {
        (_speed, _callAfter, _call, _left) = (speed, callAfter, call, Math.Max(_time, Step));
        if (Map.Transform.Position.X < from) _speed.X = -_speed.X;
        Play(1);
    }

    private void Fly()
    {
        foreach ((Transform thing, List<BoxCollider2D> boxes) in _things) Move(thing, boxes);
        _speed = new(_speed.X * Slows, _speed.Y - _pull * Step);
        if (_callAfter >= 0 && (_callAfter -= Step) < 0) Call(_call);
        _left -= Step;
        foreach (Wreck look in _looks) look.Fade(Math.Clamp(_left / Fades, 0, 1));
        if (Flies) return;
        Map.IsRunning = false;
        Play(2);
        foreach (BoxCollider2D box in Solids) box.ComponentEnabled = false;
        Call(_endCall);
    }

    private void Move(Transform thing, List<BoxCollider2D> boxes)
    {
        Vector2 way = _speed * Step;
        float length = way.Length();
        if (length == 0) return;
        Vector2 toward = way / length;
        int mask = Layers.Mask("Block", "SemiBlock");
        Vector2 wall = default;
        foreach (BoxCollider2D box in boxes)
            if (length > 0 && StageResManager.ObjMoveCollisionWithBoxCheckX(box, toward, length, mask, _own) is { Found: true } hit) (length, wall) = (Math.Max(0, hit.Distance), hit.Normal);
        thing.Position += new Vector3(toward * length, 0);
        if (wall != default)
        {
            _speed = Vector2.Reflect(_speed, wall);
            Play(2);
        }
        Vector3 before = thing.LocalEuler;
        thing.LocalEuler = before with { Z = before.Z - _speed.X * Spin * Step };
        // Nothing turns into a wall.
        foreach (BoxCollider2D box in boxes)
            if (StageResManager.ObjOverlapWithBoxCheckX(box, default, mask, _own) is not null)
            {
                thing.LocalEuler = before;
                return;
            }
    }

    private void Play(int sound)
    {
        if (_sounds[sound].Length > 0) Map.SoundSource.PlaySE(_sounds[0], _sounds[sound]);
    }

    private static void Call(int id)
    {
        if (id != 0) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id, tTransform = StageUpdate.GetMainPlayerTrans() });
    }
}
