namespace Varno.Battle;

/// <summary>The part of the stage that a foe watches, and the heroes in it. Whoever rides is seen through his ride.</summary>
public sealed class EnemyAutoAimSystem : Component, IContactHandler2D
{
    /// <summary>The shape of what it watches.</summary>
    private enum ColliderType { Circle, Box }

    /// <summary>Shapes of heroes and their rides in one place.</summary>
    private const int Most = 16;

    private readonly List<(Collider2D Part, VarnoCharacter Who)> _seen = [];
    private EnemyControllerBase? _owner;
    private Collider2D? _area;
    private ColliderType _shape;
    private int _opened;

    /// <summary>Half the width and height.</summary>
    public Vector2 Range { get; private set; } = new(10);
    public Vector2 Offset { get; private set; }

    int IContactHandler2D.ContactMask => VarnoLayerManager.Instance.EnemyUseMask;

    protected override void OnCreated()
    {
        _owner = SceneObject.GetAbove<EnemyControllerBase>(includeOff: true);
        SceneObject.Layer = VarnoLayerManager.Instance.AISLayer;
        SceneObject.GetOrAdd<Body2D>();
        UpdateAimRange(Range.X);
    }

    /// <summary>Its foe comes into the stage. Whoever is off or far away hears of no contact's end, so what was seen before is forgotten.</summary>
    internal void Open()
    {
        _seen.Clear();
        _opened = GameTime.Frame;
    }

    /// <summary>A circle.</summary>
    public void UpdateAimRange(float range) => UpdateAimRange(Vector2.Zero, new Vector2(range, 0));
    /// <summary>A box; without a height a circle.</summary>
    public void UpdateAimRange(float x, float y) => UpdateAimRange(Vector2.Zero, new Vector2(x, y));

    /// <inheritdoc cref="UpdateAimRange(float, float)"/>
    public void UpdateAimRange(Vector2 offset, Vector2 size)
    {
        if (size.X <= 0) return;
        SetColliderType(size.Y == 0 ? ColliderType.Circle : ColliderType.Box);
        (Offset, Range) = (offset, size);
        _area!.Offset = offset;
        if (_area is BoxCollider2D box) box.Size = 2 * size;
        else if (_area is CapsuleCollider2D capsule) capsule.Size = 2 * (_shape == ColliderType.Circle ? new Vector2(size.X) : size);
    }

    private void SetColliderType(ColliderType shape)
    {
        _shape = shape;
        if (shape == ColliderType.Box ? _area is BoxCollider2D : _area is CapsuleCollider2D) return;
        if (Exists(_area)) Remove(_area);
        _area = shape == ColliderType.Box ? SceneObject.Add<BoxCollider2D>() : SceneObject.Add<CapsuleCollider2D>();
        if (_area is CapsuleCollider2D flat) flat.Vertical = false;
        _area.IsTrigger = true;
    }

    private static VarnoCharacter? HeroOf(Collider2D part) => part.SceneObject.Get<VarnoCharacter>() ?? part.SceneObject.Get<RideBaseObj>()?.MasterPilot;

    void IContactHandler2D.Begin(in Contact2D contact)
    {
        if (contact.Other.IsTrigger || HeroOf(contact.Other) is not { } hero) return;
        _owner?.Spot(hero);
        _seen.Add((contact.Other, hero));
    }

    /// <summary>Who goes and comes again within a frame has touched them all the time.</summary>
    void IContactHandler2D.Stay(in Contact2D contact)
    {
        foreach ((Collider2D part, _) in _seen)
            if (ReferenceEquals(part, contact.Other)) return;
        ((IContactHandler2D)this).Begin(contact);
    }

    void IContactHandler2D.End(in Contact2D contact)
    {
        for (int i = 0; i < _seen.Count; i++)
        {
            if (!ReferenceEquals(_seen[i].Part, contact.Other)) continue;
            VarnoCharacter hero = _seen[i].Who;
            _seen.RemoveAt(i);
            _owner?.LoseSight(hero);
            return;
        }
    }

    /// <summary>Another hero has to be so much nearer than whom it fights: between two who are as far away it would turn to and fro.</summary>
    internal const float Clearly = 1;

    /// <summary>The nearest hero whom it sees; none when there is nobody.</summary>
    /// <param name="has">Whom it fights, if there is somebody.</param>
    public VarnoCharacter? GetClosestPlayer(VarnoCharacter? has = null)
    {
        VarnoCharacter? best = null;
        float distance = float.MaxValue;
        foreach ((_, VarnoCharacter hero) in _seen) Compare(hero);
        if (_seen.Count > 0 || GameTime.Frame > _opened + 1) return best;
        // It has just come, and hears of its first contacts at the end of this frame.
        Span<Collider2D> near = new Collider2D[Most];
        Vector3 at = Transform.Position;
        Vector2 middle = new Vector2(at.X, at.Y) + Offset;
        int mask = VarnoLayerManager.Instance.EnemyUseMask;
        int found = _shape == ColliderType.Circle ? Physics2D.OverlapCircle(middle, Range.X, mask, near) : Physics2D.OverlapBox(middle, 2 * Range, 0, mask, near);
        foreach (Collider2D part in near[..found])
            if (!part.IsTrigger && HeroOf(part) is { } hero) Compare(hero);
        return best;

        void Compare(VarnoCharacter hero)
        {
            if (!Exists(hero) || !hero.IsWorking || !hero.Activate || !hero.AllowAutoAim) return;
            float way = Vector3.Distance(hero.Transform.Position, Transform.Position) - (hero == has ? Clearly : 0);
            if (way < distance) (best, distance) = (hero, way);
        }
    }
}
