using System.Globalization;

namespace Varno.Battle;

/// <summary>An area that hits whoever is in it, again and again if its row says so: blades, auras, fires, and the bodies of foes.</summary>
public class CollideBullet : BulletBase, IContactHandler2D
{
    private const int OnlyShooter = 3;
    internal const long Forever = -1;
    /// <summary>Milliseconds from one round of hits to the next, where no row tells them: bodies of foes would hit in every step.</summary>
    private const long UsualCycle = 300;
    /// <summary>Nearer to its shooter than this, an area lies around him.</summary>
    private const float Beside = 0.5f;

    private static readonly Collider2D[] Inside = Physics2D.Room<Collider2D>(16);

    private readonly List<Transform> _met = [];
    private readonly Dictionary<Transform, int> _times = [];
    private Comparison<Collider2D>? _byTimes;
    private Collider2D? _area;
    private Body2D? _body;
    private long _duration = Forever, _cycle = UsualCycle;
    private bool _hasWay, _isHeld;
    /// <summary>The tick in which it began, and its steps since then.</summary>
    private int _began, _steps;
    /// <summary>When the next round of hits is due, in milliseconds of its life.</summary>
    private long _next;
    /// <summary>The same for the clatter of whatever is in it.</summary>
    private long _clatters;
    /// <summary>How far above the ground it has begun.</summary>
    protected float Height { get; private set; }

    /// <summary>It is in play.</summary>
    public bool IsActivate { get; private set; }
    /// <summary>What is heard of each round of hits, whether anybody is there or not.</summary>
    [TemplateField] public string RoundSheet = "", RoundCue = "";
    /// <summary>Whoever dashes gets through it unhurt.</summary>
    internal bool SparesDashing;
    /// <summary>As long as that is so, it hits nobody.</summary>
    internal Func<bool>? Waits;
    /// <summary>Whom the last callback was about.</summary>
    public Collider2D? HitTarget { get; set; }

    int IContactHandler2D.ContactMask => TargetMask;
    private SKILL_TABLE Row => GetBulletData;

    protected override void OnCreated()
    {
        base.OnCreated();
        _body = SceneObject.GetOrAdd<Body2D>();
        _body.FullKinematicContacts = true;
        if (_area is not null && !IsActivate) _area.ComponentEnabled = false;
    }

    public override void UpdateBulletData(SKILL_TABLE row, string owner = "", int nInRecordID = 0, int nInNetID = 0, int nDirection = 1)
    {
        base.UpdateBulletData(row, owner, nInRecordID, nInNetID, nDirection);
        Shape(row.s_FIELD);
        Transform.LocalScale = new(nDirection, 1, 1);
    }

    /// <summary>Box or circle, its place and size, how long it lasts and how often it hits.</summary>
    private void Shape(string field)
    {
        string[] f = field.Split(',');
        if (f.Length >= 7)
        {
            Collider2D wanted = f[0] == "0" ? SceneObject.GetOrAdd<BoxCollider2D>() : SceneObject.GetOrAdd<CircleCollider2D>();
            if (_area is not null && _area != wanted) _area.ComponentEnabled = false;
            _area = wanted;
            _area.Offset = new(Number(f[1]), Number(f[2]));
            if (_area is BoxCollider2D box) box.Size = new(Number(f[3]), Number(f[4]));
            else if (_area is CircleCollider2D circle) circle.Radius = Number(f[3]);
            (_duration, _cycle) = ((long)Number(f[5]), (long)Number(f[6]));
        }
        else _area ??= SceneObject.Get<Collider2D>() ?? SceneObject.Add<BoxCollider2D>();
        (_area.IsTrigger, _area.ComponentEnabled) = (true, IsActivate);

        static float Number(string text) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float n) ? n : 0;
    }

    /// <summary>Begins where it is. For areas that belong to a fighter.</summary>
    public void Active(int pTargetMask)
    {
        TargetMask = Row.n_TARGET == OnlyShooter ? pTargetMask : pTargetMask | BlockMask;
        bIsEnd = false;
        Height = IsPooled && Transform.Parent is null ? Transform.Position.Y - Street.Under(Transform.Position).Y : 0;
        HitRecord.BulletFlg = BulletFlag.None;
        FxManager.Instance.Play(Row.s_USE_FX, Transform, Quaternion.Identity);
        LeaveBodyLayer();
        _body?.Wake();
        BeginMove();
        Looks(true);
        Sounds.Begin();
        SoundRound();
    }

    public override void Active(Vector3 pPos, Vector3 pDirection, int pTargetMask, IAimTarget? pTarget = null)
    {
        Place(pPos, pDirection);
        Active(pTargetMask);
    }

    public override void Active(Transform pTransform, Vector3 pDirection, int pTargetMask, IAimTarget? pTarget = null) => Active(pTransform.Position, pDirection, pTargetMask, pTarget);

    /// <summary>Begins at somebody, and may go along with him.</summary>
    public void Active(Transform pTransform, Quaternion rotation, int pTargetMask, bool follow, IAimTarget? pTarget = null)
    {
        Place(pTransform.Position, default);
        if (follow)
        {
            Vector3 size = Transform.LocalScale;
            Transform.SetParent(pTransform);
            (Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale) = (default, rotation, size);
        }
        Active(pTargetMask);
    }

    protected virtual void Place(Vector3 at, Vector3 direction)
    {
        if (IsPooled) Transform.SetParent(null);
        Transform.Position = at;
        (Direction, _hasWay) = (direction, direction != default);
        SceneObject.IsOn = true;
    }

    internal bool IsPooled => itemName.Length > 0;
    /// <summary>The ground on which a hero has laid it, or above which it hangs, unless it goes along with him: a deck takes it along.</summary>
    internal Vector3? Ground => IsActivate && IsPooled && Shooter is not null && Transform.Parent is null ? Transform.Position - Height * Vector3.UnitY : null;

    /// <summary>On a hero it must not be taken for a part of him.</summary>
    private void LeaveBodyLayer()
    {
        VarnoLayerManager layers = VarnoLayerManager.Instance;
        if ((SceneObject.Layer == layers.PlayerLayer || SceneObject.Layer == layers.RenderPlayer) && SceneObject.GetAbove<VarnoCharacter>() is not null) SceneObject.Layer = layers.BulletLayer;
    }

    public override IEnumerator<Wait?>? OnStartMove()
    {
        IsActivate = true;
        _area!.ComponentEnabled = true;
        // In its first step it is new.
        (_began, _steps) = (GameLogicUpdateManager.GameFrame, -1);
        _next = _clatters = _cycle;
        _met.Clear();
        _times.Clear();
        while (IsActivate && (_duration == Forever || Life < _duration))
        {
            // A talk isn't a part of its life.
            _isHeld = !StageHelper.Instance.bEnemyActive;
            if (_isHeld && !OutlastsTalks)
            {
                BackToPool();
                yield break;
            }
            if (!HitsInTicks) GoOn();
            if (Has(BulletFlag.CollideBullet) && !_isHeld) StrikeThrown();
            Act();
            LeaveBodyLayer();
            yield return Wait.NextStep;
            if (!_isHeld) _steps++;
        }
        if (!IsActivate) yield break;
        RunsOut();
        BackToPool();
    }

    /// <summary>What the other side has thrown falls apart in it.</summary>
    private void StrikeThrown()
    {
        Bounds area = _area!.Bounds;
        List<BulletBase> shots = Fight.Now.Bullets;
        for (int i = shots.Count - 1; i >= 0; i--)
        {
            if (shots[i] is not { CanBeStruck: true, bIsEnd: false, Shooter: null } thrown) continue;
            Vector3 off = Vector3.Abs(thrown.Transform.Position - area.Center);
            if (off.X < area.Extents.X && off.Y < area.Extents.Y) thrown.FallApart();
        }
    }

    /// <summary>What lies there waits for a talk to end; what comes out of a hand doesn't.</summary>
    protected virtual bool OutlastsTalks => true;
    /// <summary>It has lasted as long as its row says.</summary>
    protected virtual void RunsOut() { }
    /// <summary>In seconds; below 0 for ever.</summary>
    protected float Lasts => _duration / 1000f;

    /// <summary>What it does in every step in which it is in play.</summary>
    protected virtual void Act() { }
    protected float Age => Life / 1000f;
    /// <summary>In milliseconds.</summary>
    private long Life => Math.Max(0, _steps) * 1000L / GameLogicUpdateManager.StepsASecond;

    /// <summary>Touches don't count: it says itself when it hits, once a tick.</summary>
    protected virtual bool HitsInTicks => false;
    /// <summary>Milliseconds of its life, by which its rounds go.</summary>
    private long Now => HitsInTicks ? (long)((GameLogicUpdateManager.GameFrame - _began) * GameLogicUpdateManager.m_fFrameLenMS) : Life;

    /// <summary>When a round is over, whoever is still inside is hit once more, up to what the row allows.</summary>
    private void GoOn()
    {
        long now = Now;
        if (now < _next) return;
        _next = now - _next > _cycle ? now + _cycle : _next + _cycle;
        for (int i = _met.Count - 1; i >= 0; i--)
            if (MostHits == 0 || _times.GetValueOrDefault(_met[i]) < MostHits) _met.RemoveAt(i);
        _body?.Wake();
        SoundRound();
    }

    private void SoundRound()
    {
        if (RoundCue.Length > 0) SoundSource.PlaySE(RoundSheet, RoundCue);
    }

    void IContactHandler2D.Begin(in Contact2D contact) => Feel(contact.Other);
    void IContactHandler2D.Stay(in Contact2D contact) => Feel(contact.Other);

    private void Feel(Collider2D col)
    {
        if (!HitsInTicks) Touch(col);
    }

    /// <summary>Hits whoever is in it now, where its own class says when that is. Whoever was hit least comes first: some blows are for one alone.</summary>
    protected void TouchAll()
    {
        GoOn();
        Bounds area = _area!.Bounds;
        int count = Physics2D.OverlapBox(new(area.Center.X, area.Center.Y), new(area.Size.X, area.Size.Y), 0, TargetMask, Inside);
        Span<Collider2D> inside = Inside.AsSpan(0, count);
        inside.Sort(_byTimes ??= (a, b) => _times.GetValueOrDefault(a.Transform) - _times.GetValueOrDefault(b.Transform));
        foreach (Collider2D col in inside)
            if (Exists(col)) Touch(col);
    }

    /// <summary>Who leaves an area that helps its shooter loses the help.</summary>
    void IContactHandler2D.End(in Contact2D contact)
    {
        if (!Has(BulletFlag.CollideBulletExit) || Row.n_TARGET != OnlyShooter) return;
        Transform gone = contact.Other.Transform;
        if (_times.Remove(gone)) Unbless(gone);
        _met.Remove(gone);
    }

    private void Unbless(Transform who)
    {
        if (who.SceneObject.Get<VarnoCharacter>() is { } hero && hero == refPBMShooter?.SOB) hero.selfBuffManager.RemoveBuffByCONDITIONID(Row.n_CONDITION_ID);
    }

    /// <summary>Whether the area may hit parts of its own carrier.</summary>
    protected virtual bool Takes(Collider2D col) => !IsCarriedBy(col);

    /// <summary>It hangs below the same fighter.</summary>
    protected bool IsCarriedBy(Collider2D col) => Transform.Parent is not null && Top(Transform) is { } top && !top.SceneObject.Name.Contains("Pool", StringComparison.Ordinal) && Top(col.Transform) == top;

    private static Transform Top(Transform t)
    {
        while (t.Parent is { } above) t = above;
        return t;
    }

    private void Touch(Collider2D col)
    {
        if (!IsActivate || !StageHelper.Instance.bEnemyActive || VarnoGameManager.Instance.IsGamePause || !Takes(col)) return;
        int layer = 1 << col.SceneObject.Layer;
        if ((layer & TargetMask) == 0 || col.IsTrigger) return;
        if (CanHurt(col)) Hit(col);
        if (!Sounds.Clatters || Life < _clatters) return;
        _clatters = Life + _cycle;
        Sounds.Blocked();
    }

    public override void Hit(Collider2D col)
    {
        // Of all areas only a rival's meet companions.
        if (col.SceneObject.Get<StageObjParam>()?.tLinkSOB is { } who && (who is PetControllerBase && (Shooter is null || Shooter.SceneObject.Layer == col.SceneObject.Layer) || Row.n_TARGET == OnlyShooter && who != refPBMShooter?.SOB)) return;
        Transform met = col.Transform;
        if (_met.Contains(met) || !Lands(col)) return;
        HitTarget = HitCallback is null ? null : col;
        HitCallback?.Invoke(col);
        _times[met] = _times.GetValueOrDefault(met) + 1;
        _met.Add(met);
        Vector3 at = MeetsAt(col);
        // What hangs on a fighter hits away from him.
        if (!_hasWay) Direction = new(col.Bounds.Center.X < Transform.Position.X ? -1 : 1, 0, 0);
        CalcDmg(Row, met, 0, 0.5f);
        if (!HasGlanced()) ShowHit(at);
    }

    /// <summary>Hits just these, at once and wherever they are, away from a place.</summary>
    public void Strike(IReadOnlyList<Collider2D> whom, Vector3 from)
    {
        _met.Clear();
        foreach (Collider2D col in whom)
        {
            if (!Exists(col) || !col.ComponentEnabled || !CanHurt(col)) continue;
            Transform.Position = Vector3.Lerp(col.Bounds.Center, from, 0.1f);
            Hit(col);
        }
    }

    /// <summary>It was put somewhere on one side of its shooter. Whoever stands on the other one is met from there. What points back at him pulls, from both sides.</summary>
    internal override Vector3 PushOn(StageObjBase target)
    {
        if (!_hasWay || refPBMShooter?.SOB is not { } shooter || !Exists(shooter)) return Direction;
        float Ahead(float x) => (x - shooter.AimPosition.X) * Direction.X;
        return Ahead(target.AimPosition.X) < 0 && Ahead(Transform.Position.X) > -Beside ? Direction with { X = -Direction.X } : Direction;
    }

    /// <summary>The middle of what the area and its target have in common: with small foes that is the foe, with giants the place where it went in.</summary>
    internal override Vector3 MeetsAt(Collider2D col)
    {
        Bounds area = _area!.Bounds, body = col.Bounds;
        return (Vector3.Max(area.Min, body.Min) + Vector3.Min(area.Max, body.Max)) / 2;
    }

    protected virtual void ShowHit(Vector3 at)
    {
        FxManager.Instance.Play(Row.s_HIT_FX, at, Transform.Rotation);
    }

    /// <summary>How often it may hit the same one; 0 for as often as it lasts.</summary>
    protected virtual int MostHits => Row.n_DAMAGE_COUNT;
    /// <summary>A hit that doesn't land is tried again as long as they touch.</summary>
    protected virtual bool Lands(Collider2D col) => Waits?.Invoke() is not true && (!SparesDashing || VarnoBattleUtility.GetHitTargetVarnoCharacter(col) is not { Dash.IsDashing: true });

    /// <summary>It gets away in this round.</summary>
    protected void Spare(Collider2D col) => _met.Add(col.Transform);

    /// <summary>Milliseconds for which it will still be in play.</summary>
    internal long Left => _duration == Forever ? Forever : Math.Max(0, _duration - Life);
    public void SetDuration(long ms) => _duration = ms;
    protected void SetCycle(long ms) => _cycle = ms;

    public Collider2D? GetHitCollider() => _area;

    public void Sleep()
    {
        if (_area is not null) _area.ComponentEnabled = false;
    }

    public override void BackToPool()
    {
        if (bIsEnd) return;
        IsActivate = _hasWay = false;
        if (Has(BulletFlag.CollideBulletExit) && Row.n_TARGET == OnlyShooter)
            foreach (Transform who in _times.Keys) Unbless(who);
        _times.Clear();
        _met.Clear();
        Sleep();
        _body?.Sleep();
        CallbackObj? kept = HitCallback;
        base.BackToPool();
        HitCallback = kept;
    }

    protected override void Leave()
    {
        if (IsPooled) base.Leave();
    }
}

/// <summary>One that acts on its own carrier: blessings, and buffs that a boss gives himself.</summary>
public sealed class CollideBulletHitSelf : CollideBullet
{
    protected override bool Takes(Collider2D col) => GetBulletData.n_TARGET == 3 || Transform.Parent is null || IsCarriedBy(col);
}
