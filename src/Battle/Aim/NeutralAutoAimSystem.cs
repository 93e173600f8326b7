namespace Varno.Battle;

/// <summary>Finds a target for shots that seek one, on either side.</summary>
public sealed class NeutralAutoAimSystem : Component, IContactHandler2D
{
    private const float DeadZone = 0.5f;

    private readonly List<(Collider2D Part, IAimTarget Who)> _near = [];
    private CircleCollider2D? _circle;
    private float _range = 10 + DeadZone;

    int IContactHandler2D.ContactMask => VarnoLayerManager.Instance.PlayerUseMask | VarnoLayerManager.Instance.EnemyUseMask;

    protected override void OnCreated()
    {
        SceneObject.Layer = VarnoLayerManager.Instance.AISLayer;
        SceneObject.GetOrAdd<Body2D>();
        _circle = SceneObject.GetOrAdd<CircleCollider2D>();
        _circle.IsTrigger = true;
        UpdateAimRange(_range);
    }

    /// <summary>Begins anew with a range; every shot does so when it starts. One that seeks for the first time may still be off then.</summary>
    public void UpdateAimRange(float range)
    {
        _range = range;
        _near.Clear();
        if (_circle is not null) _circle.Radius = Math.Max(1, range - DeadZone);
    }

    void IContactHandler2D.Begin(in Contact2D contact)
    {
        if (!contact.Other.IsTrigger && contact.Other.SceneObject.GetAbove<IAimTarget>() is { } who) _near.Add((contact.Other, who));
    }

    /// <summary>Whoever begins anew within a frame has touched them all the time.</summary>
    void IContactHandler2D.Stay(in Contact2D contact)
    {
        foreach ((Collider2D part, _) in _near)
            if (ReferenceEquals(part, contact.Other)) return;
        ((IContactHandler2D)this).Begin(contact);
    }

    void IContactHandler2D.End(in Contact2D contact)
    {
        for (int i = _near.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_near[i].Part, contact.Other)) _near.RemoveAt(i);
    }

    /// <summary>Whether he is within its range, and can be aimed at.</summary>
    public bool Sees(IAimTarget who)
    {
        foreach ((_, IAimTarget one) in _near)
            if (ReferenceEquals(one, who)) return CanBeAimedAt(who);
        return false;
    }

    /// <summary>Whoever has fallen or left in this frame is away already, and still in reach.</summary>
    private static bool CanBeAimedAt(IAimTarget who) => Exists(who) && who.AllowAutoAim && Exists(who.AimTransform) && who is not (StageObjBase { Hp: < 1 } or EnemyControllerBase { InGame: false });

    private static bool IsRival(IAimTarget who) => who is VarnoCharacter hero && hero.SceneObject.Layer == VarnoLayerManager.Instance.PvpPlayerLayer;

    public VarnoCharacter? GetClosestPlayer(Func<IAimTarget, bool>? only = null) =>
        (VarnoCharacter?)Nearest(static who => who.AutoAimType == AimTargetType.Player && who is VarnoCharacter && !IsRival(who), only: only);
    public IAimTarget? GetClosestEnemy(Func<IAimTarget, bool>? only = null) => Nearest(static who => who.AutoAimType == AimTargetType.Enemy, only: only);
    public VarnoCharacter? GetClosestPvpPlayer(Func<IAimTarget, bool>? only = null) => (VarnoCharacter?)Nearest(static who => IsRival(who), only: only);

    /// <summary>One side (1 heroes, 2 foes, 3 rivals, else all), and only those who carry a buff if one is named.</summary>
    public IAimTarget? GetClosestTarget(int targetType, int buffId) => targetType switch
    {
        1 => Nearest(static who => who.AutoAimType == AimTargetType.Player, buffId),
        2 => Nearest(static who => who.AutoAimType == AimTargetType.Enemy, buffId),
        3 => Nearest(static who => IsRival(who), buffId),
        _ => Nearest(static _ => true, buffId),
    };

    /// <summary>Everybody on these layers, the nearest first.</summary>
    public IAimTarget[] InReach(int layers) =>
    [
        .. _near.Where(near => Exists(near.Part) && (1 << near.Part.SceneObject.Layer & layers) != 0).Select(near => near.Who)
            .Where(CanBeAimedAt).Distinct().OrderBy(who => Vector3.DistanceSquared(who.AimTransform!.Position, Transform.Position)),
    ];

    private IAimTarget? Nearest(Func<IAimTarget, bool> fits, int buffId = 0, Func<IAimTarget, bool>? only = null)
    {
        IAimTarget? best = null;
        float distance = float.MaxValue;
        foreach ((_, IAimTarget who) in _near)
        {
            if (!CanBeAimedAt(who) || !fits(who)) continue;
            if (buffId != 0 && who.BuffManager?.CheckHasEffectByCONDITIONID(buffId, 0) != true) continue;
            float way = Vector3.DistanceSquared(who.AimTransform!.Position, Transform.Position);
            if (way < distance && only?.Invoke(who) != false) (best, distance) = (who, way);
        }
        return best;
    }
}
