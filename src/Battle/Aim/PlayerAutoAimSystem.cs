namespace Varno.Battle;

/// <summary>Finds whom a hero aims at: the nearest in reach of his weapon, unless the player has chosen somebody.</summary>
public sealed class PlayerAutoAimSystem : Component, IContactHandler2D
{
    /// <summary>So much of a weapon's range isn't used for aiming.</summary>
    private const float DeadZone = 0.5f;

    private readonly List<(Collider2D Part, IAimTarget Who)> _near = [];
    private StageObjBase _owner = null!;
    private CircleCollider2D _circle = null!;
    private AimMark? _mark;
    private bool _isChosen, _changes = true, _enabled, _isPlayers;
    private float _sight = 1;

    /// <summary>Whom the hero aims at now.</summary>
    public IAimTarget? AutoAimTarget { get; private set; }
    /// <summary>The layers of whoever can be aimed at. Its owner sets them first.</summary>
    public int targetMask { get; set; }
    public float Range { get; private set; } = 1;
    /// <summary>The player lets it aim, and nobody keeps it from doing so.</summary>
    public bool IsEnabled => _enabled;

    int IContactHandler2D.ContactMask => targetMask;

    /// <summary>Begins to look around. The local player sees whom he aims at.</summary>
    public void Init(bool p_instantiateIcon, bool bEnable)
    {
        _owner = SceneObject.GetAbove<StageObjBase>(includeOff: true)!;
        SceneObject.Layer = VarnoLayerManager.Instance.AISLayer;
        SceneObject.GetOrAdd<Body2D>();
        _circle = SceneObject.GetOrAdd<CircleCollider2D>();
        _circle.IsTrigger = true;
        _circle.Radius = _sight;
        (_enabled, _isPlayers) = (bEnable, p_instantiateIcon);
        if (_isPlayers && !Exists(_mark))
            AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("prefab/aimicon2", "AimIcon2", made =>
            {
                if (Exists(this) && !Exists(_mark)) _mark = made?.Copy().Get<AimMark>();
            });
    }

    /// <summary>Aims as far as a weapon reaches, and sees as far as anything that may ask for somebody.</summary>
    public void UpdateAimRange(float range, float sight = 0)
    {
        Range = Math.Max(1, range - DeadZone);
        _sight = Math.Max(Range, sight);
        if (Exists(_circle)) _circle.Radius = _sight;
    }

    /// <summary>Whoever may not aim has no target, and none is marked.</summary>
    public void SetEnable(bool enable)
    {
        SetTarget((IAimTarget?)null, false);
        _enabled = enable;
    }

    /// <summary>While the player keeps shooting, the target stays.</summary>
    public void SetUpdate(bool status)
    {
        if (_changes && !status) _isChosen = false;
        _changes = status;
    }

    public void SetTarget(Collider2D? collider, bool isPriority) => SetTarget(collider?.SceneObject.GetAbove<IAimTarget>(), isPriority);

    /// <summary>Aims at somebody. Whom the player chose stays the target as long as he can be seen.</summary>
    public void SetTarget(IAimTarget? target, bool isPriority)
    {
        if (target is null)
        {
            (AutoAimTarget, _isChosen) = (null, false);
            if (Exists(_mark)) _mark.Follow(null);
            return;
        }
        if (ReferenceEquals(target, AutoAimTarget) || !CanAimAt(target)) return;
        AutoAimTarget = target;
        _isChosen |= isPriority;
        if (Exists(_mark)) _mark.Follow(target);
    }

    private static bool CanAimAt(IAimTarget target) =>
        Exists(target) && target.Activate && target.AllowAutoAim && Exists(target.AimTransform)
        && (StageUpdate.gbRegisterPvpPlayer || VarnoBattleUtility.IsInsideScreen(target.AimTransform.Position + target.AimPoint));

    /// <summary>The nearest one in reach of his weapon; of two equally near ones the first that came.</summary>
    public IAimTarget? GetClosestTarget() => GetClosestTarget(Range);

    /// <summary>The same in another reach.</summary>
    public IAimTarget? GetClosestTarget(float reach)
    {
        IAimTarget? best = null;
        float distance = float.MaxValue;
        Vector3 from = Transform.Position;
        foreach ((Collider2D part, IAimTarget who) in _near)
        {
            if (!CanAimAt(who) || !IsWithin(part, from, reach)) continue;
            float way = Vector3.DistanceSquared(who.AimTransform!.Position + who.AimPoint, from);
            if (way < distance) (best, distance) = (who, way);
        }
        return best;
    }

    /// <summary>His edge counts: who is large is nearer.</summary>
    private static bool IsWithin(Collider2D part, Vector3 from, float reach)
    {
        if (!Exists(part)) return false;
        Bounds box = part.Bounds;
        float x = MathF.Max(0, MathF.Abs(box.Center.X - from.X) - box.Extents.X), y = MathF.Max(0, MathF.Abs(box.Center.Y - from.Y) - box.Extents.Y);
        return x * x + y * y <= reach * reach;
    }

    /// <summary>The point to shoot at; the origin when nobody is there.</summary>
    public Vector3 GetTargetPoint()
    {
        if (AutoAimTarget is { } target && Exists(target) && Exists(target.AimTransform)) return target.AimPosition;
        SetTarget((IAimTarget?)null, false);
        return default;
    }

    protected override void OnFrame()
    {
        if (!_enabled || !Exists(_owner)) return;
        if (_owner.Hp < 1)
        {
            SetTarget((IAimTarget?)null, false);
            return;
        }
        if (AutoAimTarget is not null && (!CanAimAt(AutoAimTarget) || !VarnoBattleUtility.IsInsideScreen(AutoAimTarget.AimPosition))) SetTarget((IAimTarget?)null, false);
        if (!_isChosen && (_changes || AutoAimTarget is null)) SetTarget(GetClosestTarget(), false);
        if (_isPlayers) ChooseByPointer();
    }

    /// <summary>The player touches a foe and means him.</summary>
    private void ChooseByPointer()
    {
        if (VarnoSceneManager.Instance.MainCamera is not { } camera) return;
        for (int i = 0; i < Pointers.All.Count; i++)
        {
            if (Pointers.All[i] is not { Pressed: true } touch) continue;
            Vector3 at = camera.ScreenToWorld(new(touch.Position, -camera.Transform.Position.Z));
            if (Physics2D.Ray(new(at.X, at.Y), Vector2.UnitX, 0, targetMask) is { Found: true } hit)
            {
                SetTarget(hit.Collider, true);
                return;
            }
        }
    }

    void IContactHandler2D.Begin(in Contact2D contact)
    {
        if (contact.Other.SceneObject.GetAbove<IAimTarget>() is { } who && !ReferenceEquals(who, _owner)) _near.Add((contact.Other, who));
    }

    void IContactHandler2D.Stay(in Contact2D contact) { }

    void IContactHandler2D.End(in Contact2D contact)
    {
        for (int i = _near.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_near[i].Part, contact.Other)) _near.RemoveAt(i);
    }

    protected override void OnRemoved()
    {
        if (Exists(_mark)) Remove(_mark.SceneObject);
    }
}
