namespace Varno.Battle;

/// <summary>Finds whom a hero aims at, unless the player has chosen somebody: who can be hit comes first, then who is ahead, then who is near.</summary>
public sealed class PlayerAutoAimSystem : Component, IContactHandler2D
{
    /// <summary>So much of a weapon's range isn't used for aiming.</summary>
    private const float DeadZone = 0.5f;
    /// <summary>Whoever is so near above or below him is on no side.</summary>
    private const float Beside = 1;
    /// <summary>Whoever is hidden is ahead if he is so many times farther away than above or below.</summary>
    private const float Level = 2;
    /// <summary>Seconds for which somebody else must be the better target, before a player who keeps shooting turns to him.</summary>
    private const float Patience = 0.3f;

    private readonly List<(Collider2D Part, IAimTarget Who)> _near = [];
    private StageObjBase _owner = null!;
    private CircleCollider2D _circle = null!;
    private AimMark? _mark;
    private bool _isChosen, _changes = true, _enabled, _isPlayers;
    private float _better;
    private float _sight = 1;
    private IAimTarget? _target;

    /// <summary>Whom the hero aims at now. Whoever has fallen isn't there any more, but far outside the stage.</summary>
    public IAimTarget? AutoAimTarget => _target is { Activate: true } ? _target : null;
    /// <summary>The same, if the player has touched him.</summary>
    public IAimTarget? Chosen => _isChosen ? AutoAimTarget : null;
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

    /// <summary>While the player keeps shooting, the target stays; whom he has chosen he forgets when he stops.</summary>
    public void SetUpdate(bool status)
    {
        if (!_changes && status) _isChosen = false;
        _changes = status;
    }

    public void SetTarget(Collider2D? collider, bool isPriority) => SetTarget(collider?.SceneObject.GetAbove<IAimTarget>(), isPriority);

    /// <summary>Aims at somebody. Whom the player chose stays the target as long as he can be seen.</summary>
    public void SetTarget(IAimTarget? target, bool isPriority)
    {
        if (target is null)
        {
            (_target, _isChosen) = (null, false);
            if (Exists(_mark)) _mark.Follow(null);
            return;
        }
        if (ReferenceEquals(target, _target) || !CanAimAt(target)) return;
        _target = target;
        _isChosen |= isPriority;
        if (Exists(_mark)) _mark.Follow(target);
    }

    private static bool CanAimAt(IAimTarget target) =>
        Exists(target) && target.Activate && target.AllowAutoAim && Exists(target.AimTransform)
        && (StageUpdate.gbRegisterPvpPlayer || IsSeen(target));

    /// <summary>His middle is in the picture, or at least a little of whoever is large.</summary>
    internal static bool IsSeen(IAimTarget target)
    {
        const float little = 0.5f;
        Vector3 middle = target.AimTransform!.Position + target.AimPoint;
        if (VarnoBattleUtility.IsInsideScreen(middle)) return true;
        float half = target.AimTransform.SceneObject.Get<BoxCollider2D>() is { } body ? body.Bounds.Extents.X - little : 0;
        return half > 0 && (VarnoBattleUtility.IsInsideScreen(middle with { X = middle.X - half }) || VarnoBattleUtility.IsInsideScreen(middle with { X = middle.X + half }));
    }

    /// <summary>The best one in reach of his weapon; of two equally good ones the first that came.</summary>
    public IAimTarget? GetClosestTarget() => GetClosestTarget(Range);

    /// <summary>The same in another reach.</summary>
    public IAimTarget? GetClosestTarget(float reach)
    {
        IAimTarget? best = null;
        (Worth Worth, float Way) most = (Worth.None, 0);
        Vector3 from = Transform.Position;
        foreach ((Collider2D part, IAimTarget who) in _near)
        {
            if (!CanAimAt(who) || !IsWithin(part, from, reach)) continue;
            (Worth Worth, float Way) found = (WorthOf(who), Vector3.DistanceSquared(who.AimTransform!.Position + who.AimPoint, from));
            if (found.Worth > most.Worth || found.Worth == most.Worth && found.Way < most.Way) (best, most) = (who, found);
        }
        return best;
    }

    /// <summary>The same, unless he is behind him and behind a wall, or above a ceiling: that is nobody to shoot at.</summary>
    public IAimTarget? GetOpenTarget(float reach) => GetClosestTarget(reach) is { } best && WorthOf(best) != Worth.HiddenBehind ? best : null;

    /// <summary>The same for a skill. Whom only an edge hides, up on a wall or down at its foot, it may still reach.</summary>
    public IAimTarget? GetSkillTarget(float reach) => GetClosestTarget(reach) is { } best && (WorthOf(best) != Worth.HiddenBehind || IsPastEdge(_owner.AimPosition, best.AimPosition)) ? best : null;

    /// <summary>First up or down and then across, or the other way round, nothing is between them.</summary>
    internal static bool IsPastEdge(Vector3 hero, Vector3 who)
    {
        Vector2 from = new(hero.X, hero.Y), up = new(0, who.Y - hero.Y), across = new(who.X - hero.X, 0);
        return !IsHidden(from, up) && !IsHidden(from + up, across) || !IsHidden(from, across) && !IsHidden(from + across, up);
    }

    /// <summary>The least first.</summary>
    private enum Worth { None, HiddenBehind, HiddenAhead, Behind, Ahead }

    private Worth WorthOf(IAimTarget who)
    {
        Vector3 from = _owner.AimTransform is null ? Transform.Position : _owner.AimPosition, way = who.AimTransform!.Position + who.AimPoint - from;
        bool isHidden = IsHidden(new(from.X, from.Y), new(way.X, way.Y), who);
        // Whom a ceiling or a floor hides isn't where he runs.
        bool isAhead = isHidden && MathF.Abs(way.Y) > Beside ? way.X * Side > Level * MathF.Abs(way.Y) : MathF.Abs(way.X) < Beside || Math.Sign(way.X) == Side;
        return isHidden ? isAhead ? Worth.HiddenAhead : Worth.HiddenBehind : isAhead ? Worth.Ahead : Worth.Behind;
    }

    /// <summary>Where he runs, or looks.</summary>
    private int Side => (_owner as VarnoCharacter)?.Keys.Way is { } way and not 0 ? way : (int)_owner.direction;

    /// <summary>A wall stands on that way. Some foes are one themselves: that doesn't hide them.</summary>
    internal static bool IsHidden(Vector2 from, Vector2 way, IAimTarget? who = null)
    {
        float length = way.Length();
        return length > 0 && Physics2D.Ray(from, way / length, length, 1 << VarnoLayerManager.Instance.BlockLayer, who?.AimTransform).Found;
    }

    /// <summary>He is as near as whoever is chosen in that reach.</summary>
    internal bool Reaches(IAimTarget target, float reach)
    {
        foreach ((Collider2D part, IAimTarget who) in _near)
            if (ReferenceEquals(who, target) && IsWithin(part, Transform.Position, reach)) return true;
        return false;
    }

    /// <summary>His edge counts: who is large is nearer.</summary>
    private static bool IsWithin(Collider2D part, Vector3 from, float reach)
    {
        if (!Exists(part)) return false;
        Bounds box = part.Bounds;
        float x = MathF.Max(0, MathF.Abs(box.Center.X - from.X) - box.Extents.X), y = MathF.Max(0, MathF.Abs(box.Center.Y - from.Y) - box.Extents.Y);
        return x * x + y * y <= reach * reach;
    }

    protected override void OnFrame()
    {
        if (!_enabled || !Exists(_owner)) return;
        if (_owner.Hp < 1)
        {
            SetTarget((IAimTarget?)null, false);
            return;
        }
        // Nobody can be aimed at in a pause or a talk. After it the player means whom he meant before.
        if (VarnoGameManager.Instance.IsGamePause || !StageHelper.Instance.bEnemyActive) return;
        if (_target is not null && (!CanAimAt(_target) || !IsSeen(_target))) SetTarget((IAimTarget?)null, false);
        if (!_isChosen) Choose();
        if (_isPlayers) ChooseByPointer();
    }

    /// <summary>With nobody to shoot at he shoots where he runs.</summary>
    private void Choose()
    {
        IAimTarget? best = GetOpenTarget(Range);
        bool isBetter = AutoAimTarget is { } now && !ReferenceEquals(best, now) && (best is null || WorthOf(best) > WorthOf(now));
        _better = isBetter ? _better + GameTime.Delta : 0;
        if (_changes || AutoAimTarget is null || _better > Patience) SetTarget(best, false);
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
