namespace Varno.Battle;

/// <summary>What is left of a beaten foe: the parts of its model fly off from where they were, fall to the ground, and fade.</summary>
public sealed class EnemyDieCollider : PoolBaseObject, IManagedLateUpdateBehavior
{
    private const float Force = 4, UpwardsModifier = 1, ExplosionTime = 1.1f, Fades = 0.3f, Fall = 10;

    /// <summary>The frame whose time all pieces have had.</summary>
    private static int _stepped = -1;

    private Piece3D[] _pieces = [];
    private CharacterMaterial? _look;
    private float _left;

    static EnemyDieCollider() => Statics.OnReset(() => _stepped = -1);

    /// <summary>Makes a pool of the parts of a model.</summary>
    public static void Prepare(string name, Transform model)
    {
        if (PoolManager.Instance.IsPreload(name)) return;
        SceneObject body = model.SceneObject.Copy();
        body.Name = name;
        if (body.Get<Animator>() is { } animator) RemoveNow(animator);
        foreach (Follower follower in body.GetAllBelow<Follower>(includeOff: true)) RemoveNow(follower);
        foreach (ParticleSystem light in body.GetAllBelow<ParticleSystem>(includeOff: true)) light.SceneObject.IsOn = false;
        foreach (SkinnedRenderer part in body.GetAllBelow<SkinnedRenderer>(includeOff: true))
        {
            part.Transform.SetParent(body.Transform);
            part.SceneObject.Add<Piece3D>();
        }
        body.IsOn = false;
        PoolManager.Instance.CreatePoolBaseLocal(body.Add<EnemyDieCollider>(), name, 1);
    }

    protected override void OnCreated()
    {
        _pieces = SceneObject.GetAllBelow<Piece3D>(includeOff: true);
        _look = SceneObject.Get<CharacterMaterial>();
        // Whoever has just beaten him stands where they fly.
        foreach (Figure figure in SceneObject.GetAllBelow<Figure>(includeOff: true)) figure.Row = FigureRow.Middle;
    }

    /// <summary>Takes the place of a model, and breaks. Whatever is on the layers of the mask is ground.</summary>
    public void ActiveExplosion(Transform model, int solid)
    {
        Vector3 at = model.Position;
        Hit2D below = Physics2D.Ray(new(at.X, at.Y + 0.5f), -Vector2.UnitY, Fall, solid);
        float ground = below.Found ? below.Point.Y : float.NegativeInfinity;
        SceneObject.IsOn = true;
        Transform.SetParent(null);
        (Transform.Position, Transform.Rotation, Transform.LocalScale) = (at, Quaternion.Identity, Vector3.One);
        SkinnedRenderer[] parts = model.SceneObject.GetAllBelow<SkinnedRenderer>(includeOff: true);
        Vector3 heart = parts.Length > 0 ? parts[0].Transform.Position : at;
        for (int i = 0; i < Math.Min(parts.Length, _pieces.Length); i++)
        {
            (Piece3D piece, Transform was) = (_pieces[i], parts[i].Transform);
            piece.SceneObject.IsOn = parts[i].SceneObject.IsOnInHierarchy && parts[i].ComponentEnabled;
            (piece.Transform.Position, piece.Transform.Rotation, piece.Transform.LocalScale) = (was.Position, was.Rotation, was.WorldScale);
            (piece.Kinematic, piece.Velocity, piece.Ground) = (false, default, ground);
            piece.Explode(Force, heart + LooseRandom.InSphere() * 0.5f, UpwardsModifier);
        }
        _look?.AppearX();
        _left = ExplosionTime;
        UpdateManager.Instance.AddLateUpdate(this);
    }

    public void LateUpdateFunc()
    {
        if (_stepped != GameTime.Frame) Pieces3D.Step(GameTime.Delta);
        _stepped = GameTime.Frame;
        float before = _left;
        _left -= GameTime.Delta;
        if (before > Fades && _left <= Fades) _look?.Disappear(null, Fades);
        if (_left <= 0) BackToPool();
    }

    public override void BackToPool()
    {
        UpdateManager.Instance.RemoveLateUpdate(this);
        foreach (Piece3D piece in _pieces) piece.Kinematic = true;
        SceneObject.IsOn = false;
        base.BackToPool();
    }

    protected override void OnRemoved()
    {
        UpdateManager.Instance.RemoveLateUpdate(this);
        base.OnRemoved();
    }
}
