namespace Varno.Game;

/// <summary>
/// Shows models that move, for those who make them: ./play --scene modelviewer. One walks an ellipse, one flies along a curve, and two wait to go along the marked points; then the title opens.
/// Arrows move the camera, space puts it back.
/// </summary>
public sealed class ModelViewer : Component
{
    private const float KeyPace = 12, Steps = 72, StepTime = 0.1f, CurveTime = 30;
    private const int Measures = 100;
    /// <summary>The first that a model has. Heroes share those of all humans.</summary>
    private static readonly string[] Motions = ["walk_loop", "run_loop", "idle_loop"];
    private static readonly Vector3 CameraRest = new(-0.23f, 2.92f, -18), Ellipse = new(-5, 2.6f, 0);
    private static readonly Vector2 Radius = new(3, 2);

    [Bound] private readonly Text textName = null!;
    [Bound] private readonly Slider sliderSpd = null!, sliderZoom = null!;

    /// <summary>All heroes, and whatever else is here and can move, unless somebody chose some.</summary>
    public List<string> list = [];

    private readonly SceneObject?[] _walkers = new SceneObject?[2];
    private SceneObject? _onEllipse, _onCurve;
    private Vector3[] _curve = [];
    private float[] _lengths = [];
    private float _ellipse, _flown;
    private int _shown;
    private bool _isOnItsWay;

    private static Transform Eye => VarnoSceneManager.Instance.MainCamera!.Transform;

    protected override void OnStarted()
    {
        if (list.Count == 0) list.AddRange(Data.CHARACTER_TABLE_DICT.Values.Select(row => row.s_MODEL).Union(ModelLibrary.Names.Where(name => MotionOf(name) is not null)).Order(StringComparer.OrdinalIgnoreCase));
        _shown = Math.Max(0, list.IndexOf("ch001_000"));
        _curve = Marks("Curve");
        Measure();
        Eye.Position = CameraRest;
        sliderZoom.Changed.Add(z => Eye.Position = Eye.Position with { Z = z });
        Change(0);
    }

    private static string? MotionOf(string name) => name.StartsWith("ch", StringComparison.Ordinal) && char.IsAsciiDigit(name[2]) ? Motions[0] : Array.Find(Motions, motion => ClipLibrary.Find(name, motion) is not null);

    private static Vector3[] Marks(string way)
    {
        Transform marks = Scenes.FindObject(way)!.Transform;
        return [.. Enumerable.Range(0, marks.ChildCount).Select(i => marks.Child(i).Position)];
    }

    public void OnClickNext() => Change(1);
    public void OnClickBack() => Change(-1);

    private void Change(int add)
    {
        _shown = (_shown + add + list.Count) % list.Count;
        if (ModelLibrary.Names.Contains(list[_shown])) Show();
        else AssetsBundleManager.Instance.LoadAssets([AssetBundleScriptableObject.Instance.m_modelCharacter + list[_shown]], Show);
    }

    /// <summary>By a quarter.</summary>
    public void OnClickTurn()
    {
        foreach (SceneObject? walker in _walkers) walker?.Transform.Euler += new Vector3(0, 90, 0);
    }

    public void OnClickGo()
    {
        if (_isOnItsWay) return;
        _isOnItsWay = true;
        StartRoutine(GoAlong(Marks("Path")));
    }

    private IEnumerator<Wait?> GoAlong(Vector3[] path)
    {
        foreach (Vector3 mark in path)
        {
            // The farther right the slider, the shorter each part of the way.
            float time = sliderSpd.Min + sliderSpd.Max - sliderSpd.Value;
            Vector3[] from = [.. _walkers.Select(walker => walker!.Transform.Position)];
            for (float passed = 0; passed < time; passed += GameTime.Delta)
            {
                for (int i = 0; i < _walkers.Length; i++) Place(_walkers[i], Vector3.Lerp(from[i], mark + Apart(i), passed / time), mark.X - from[i].X);
                yield return null;
            }
        }
        VarnoSceneManager.Instance.ChangeScene("title", VarnoSceneManager.LoadingType.DEFAULT);
    }

    private static Vector3 Apart(int walker) => new(-1.6f * walker, 0, 0);

    private void Show()
    {
        textName.Value = $"{list[_shown]}  {_shown + 1}/{list.Count}";
        for (int i = 0; i < _walkers.Length; i++) _walkers[i] = Replace(_walkers[i], Marks("Path")[0] + Apart(i));
        (_onEllipse, _onCurve) = (Replace(_onEllipse, Ellipse), Replace(_onCurve, _curve[0]));
    }

    private SceneObject Replace(SceneObject? old, Vector3 place)
    {
        SceneObject made = ModelLibrary.Build(list[_shown])!.Copy();
        made.Transform.Position = old?.Transform.Position ?? place;
        made.Transform.Euler = old?.Transform.Euler ?? new(0, 90, 0);
        made.GetOrAdd<Animator>().Play(NameHash.Of(MotionOf(list[_shown])!), 0, 0);
        if (old is not null) Remove(old);
        return made;
    }

    private static void Place(SceneObject? model, Vector3 at, float way)
    {
        model!.Transform.Position = at;
        if (way != 0) model.Transform.Euler = new(0, way > 0 ? 90 : -90, 0);
    }

    protected override void OnFrame()
    {
        if (_onCurve is null) return;
        float step = KeyPace * GameTime.Delta;
        if (Keyboard.Held("Up")) Eye.Position += new Vector3(0, 0, step);
        else if (Keyboard.Held("Down")) Eye.Position -= new Vector3(0, 0, step);
        else if (Keyboard.Pressed("Space")) Eye.Position = CameraRest;
        else if (Keyboard.Held("Left")) Eye.Position -= new Vector3(step, 0, 0);
        else if (Keyboard.Held("Right")) Eye.Position += new Vector3(step, 0, 0);

        // In the left half it looks to the left.
        _ellipse = (_ellipse + GameTime.Delta / (Steps * StepTime)) % 1;
        (float x, float y) = MathF.SinCos(_ellipse * MathF.Tau);
        Place(_onEllipse, Ellipse + new Vector3(Radius.X * x, Radius.Y * y, 0), x);

        _flown = (_flown + GameTime.Delta / CurveTime) % 1;
        Vector3 at = Curve(PartAt(_flown)), ahead = Curve(PartAt(Math.Min(1, _flown + 0.01f))) - at;
        _onCurve.Transform.Position = at;
        if (ahead.LengthSquared() > 0) _onCurve.Transform.Euler = new(-MathF.Atan2(ahead.Y, new Vector2(ahead.X, ahead.Z).Length()) * 180 / MathF.PI, MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI, 0);
    }

    // The curve goes through all of its marks, and its model always at the same pace.

    private Vector3 Curve(float part)
    {
        float place = part * (_curve.Length - 1);
        int i = Math.Min((int)place, _curve.Length - 2);
        float t = place - i;
        Vector3 a = Mark(i - 1), b = Mark(i), c = Mark(i + 1), d = Mark(i + 2);
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);

        Vector3 Mark(int at) => _curve[Math.Clamp(at, 0, _curve.Length - 1)];
    }

    private void Measure()
    {
        _lengths = new float[Measures + 1];
        for (int i = 1; i <= Measures; i++) _lengths[i] = _lengths[i - 1] + Vector3.Distance(Curve((i - 1f) / Measures), Curve((float)i / Measures));
    }

    private float PartAt(float flown)
    {
        float length = flown * _lengths[^1];
        int i = Math.Clamp(Array.FindIndex(_lengths, measured => measured >= length), 1, Measures);
        return (i - 1 + (length - _lengths[i - 1]) / MathF.Max(0.0001f, _lengths[i] - _lengths[i - 1])) / Measures;
    }
}
