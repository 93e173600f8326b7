namespace Varno.Battle;

/// <summary>
/// A companion of a hero. It comes out of the pool of its model, stays for a while and fires its skills in the hero's name.
/// Only his own player's game lets it decide; elsewhere it is only seen, and its shots come from there.
/// </summary>
public abstract class PetControllerBase : StageNetSyncObj, ILogicUpdate, IManagedLateUpdateBehavior, ICatchesUp
{
    private const string Comes = "fxuse_subchr_000";
    /// <summary>What it tells the other players: it is gone.</summary>
    private const int Gone = 4;
    /// <summary>Why it has gone, as habits ask: its time is over, or somebody has touched it.</summary>
    private const int TimeOver = 1, Touched = 2;
    private const float Glide = 14, Far = 5;
    /// <summary>Its motions, which its model or the kind of it has. Whoever stays as long as told leaves in so many seconds.</summary>
    private const string Coming = "comes", Staying = "stays", Acting = "acts", Leaving = "leaves";
    private const float LeavingTime = 0.3f;
    /// <summary>Between its place and a wall or a ceiling, for itself and for its shots.</summary>
    private const float Room = 0.5f;
    /// <summary>Its light is drawn behind whoever has called it.</summary>
    private static readonly Vector3 Behind = new(0, 0, 1);

    private readonly Collider2D[] _touched = new Collider2D[4];
    private NeutralAutoAimSystem _eyes = null!;
    private Func<IAimTarget, bool> _canMeet = null!;
    private float _life, _fired;
    private bool _isOut, _isTouched;
    private Vector3 _seen, _heroSeen;
    private Animator? _motions;

    public VarnoCharacter Owner { get; private set; } = null!;
    public PET_TABLE Row { get; private set; } = null!;
    /// <summary>What has called it.</summary>
    private WeaponStruct _slot = null!;
    /// <summary>The how manyeth its hero has called.</summary>
    protected internal int Number { get; private set; }
    /// <summary>Its skills, as the hero's habits have changed them.</summary>
    protected SKILL_TABLE[] Skills { get; private set; } = [];
    protected virtual SKILL_TABLE Skill => Skills[0];
    /// <summary>Where it is; what is seen follows smoothly.</summary>
    public Vector3 Place { get; protected set; }
    /// <summary>How far above its place it shoots: who stands on the ground would shoot into it.</summary>
    [TemplateField] public float MuzzleHeight;
    /// <summary>It makes room for the next one of its kind.</summary>
    [TemplateField] public bool IsSingle;
    /// <summary>A sheet and a cue that goes on while it is there, such as "BattleSE,pet_wings_lp". Of several alike only one is heard, and the last one ends it.</summary>
    [TemplateField] public string Hums = "";
    /// <summary>What is heard as it goes, unless somebody has touched it or its hum ends with it.</summary>
    [TemplateField] public string Ends = "BattleSE,pet_gone_clay";
    protected Vector3 Muzzle => Place + MuzzleHeight * Vector3.UnitY;
    /// <summary>From here it looks for somebody. Whom a wall hides it leaves alone.</summary>
    protected virtual Vector3 Eye => Muzzle;
    /// <summary>What flies from it needs so much room below its way.</summary>
    protected virtual float Girth => Skill.n_TYPE == 1 ? 0.3f : 0;
    /// <summary>It also finds those whom the player doesn't see.</summary>
    protected virtual bool IsFarsighted => false;
    /// <summary>Seconds until it is ready: its time only begins then.</summary>
    protected virtual float RiseTime => 0;
    /// <summary>Since it came.</summary>
    protected int Ticks { get; private set; }
    /// <summary>The same in seconds.</summary>
    protected float Age => Ticks * GameLogicUpdateManager.m_fFrameLen;
    protected bool IsOver => Age > _life;
    /// <summary>How often it has fired.</summary>
    protected int Shots { get; private set; }
    protected bool IsSpent => Shots >= Math.Max(1, Skill.n_MAGAZINE);
    protected bool IsReady => !IsSpent && (Shots == 0 && IsPrompt || HasRested);
    /// <summary>It has fired its last shot, and one has seen it do so.</summary>
    protected bool IsDone => IsSpent && HasRested;
    /// <summary>Its first shot comes at once. Others look round first, for as long as between two shots.</summary>
    protected virtual bool IsPrompt => true;
    private bool HasRested => (Age - _fired) * 1000 >= Skill.n_FIRE_SPEED;
    /// <summary>Where its hero stands in this tick, and where his middle is then. What is drawn of him is late.</summary>
    protected Vector3 Hero => Owner.Legs.LogicPosition.vec3;
    /// <inheritdoc cref="Hero"/>
    protected Vector3 HeroMiddle => MiddleOf(Owner);
    private static Vector3 MiddleOf(VarnoCharacter hero) => hero.Legs.LogicPosition.vec3 + hero.AimPosition - hero.Legs.Transform.Position;
    protected bool Decides => Owner.IsLocalPlayer;
    /// <summary>Rivals don't see what lies in wait for them.</summary>
    protected virtual bool IsSeen => true;

    public override bool CheckIsLocalPlayer() => Decides;

    /// <summary>A pet of this kind comes to a hero.</summary>
    /// <param name="slot">What calls it: it has that strength.</param>
    /// <param name="number">Tells his pets apart.</param>
    /// <param name="place">Where; else where he stands.</param>
    public static PetControllerBase? Call(VarnoCharacter owner, PET_TABLE row, WeaponStruct slot, float seconds, int number, Vector3? place)
    {
        if (PoolManager.Instance.GetPoolObj<PetControllerBase>(row.s_MODEL) is not { } pet) return null;
        (pet.Owner, pet.Row, pet.Number, pet._slot, pet._life) = (owner, row, number, slot, seconds + pet.RiseTime);
        pet.sNetSerialID = $"{owner.sNetSerialID}{row.n_ID}{number}";
        pet.Skills = VarnoTableHelper.Instance.GetPetAllSkillData(row);
        owner.tRefPassiveskill?.ReCalcFamily(pet.Skills, slot.BulletData);
        pet.Come(place ?? pet.Hero);
        return pet;
    }

    protected override void OnCreated()
    {
        VarnoBattleUtility.AddNeutralAutoAimSystem(Transform, out _eyes);
        _canMeet = CanMeet;
        ModelTransform = Transform.Find("model");
        _motions = ModelTransform?.SceneObject.GetOrAdd<Animator>();
        PartAttribute.Fill(this);
        selfBuffManager.Init(this);
    }

    private void Come(Vector3 place)
    {
        (Place, Ticks, Shots, _fired, _isOut, _isTouched) = (place, 0, 0, RiseTime, true, false);
        Transform.SetParent(null);
        SceneObject.IsOn = true;
        Face(Owner.direction);
        Begin();
        // Some choose their skill only now.
        _eyes.UpdateAimRange(Skill.f_DISTANCE);
        Transform.Position = _seen = Place;
        _heroSeen = Owner.Transform.Position;
        foreach (Renderer part in SceneObject.GetAllBelow<Renderer>(includeOff: true)) part.ComponentEnabled = IsSeen;
        Moves(Coming);
        if (IsSeen) FxManager.Instance.Play(Comes, Place + Behind, Quaternion.Identity);
        if (IsSeen && Hums.Length > 0 && !HasTwin) Sound("_lp");
        GameLogicUpdateManager.Instance.AddUpdate(this);
        UpdateManager.Instance.AddLateUpdate(this);
        Fight.Now.Others.Add(this);
    }

    /// <summary>Passes where it is and how much of its time is over.</summary>
    public virtual void Pass(StateText state)
    {
        Place = state.Pass(Place);
        (Ticks, _life, _fired, Shots) = (state.Pass(Ticks), state.Pass(_life), state.Pass(_fired), state.Pass(Shots));
    }

    /// <summary>It has just come: whatever lasted from another life is reset here.</summary>
    protected virtual void Begin() { }
    /// <summary>It lies in wait, and goes as soon as a script has the keys.</summary>
    protected internal virtual bool IsTrap => false;
    /// <summary>Where it touches the ground, if it stands there: what moves below it takes it along.</summary>
    protected internal virtual Vector3? Feet => null;
    /// <summary>The ground on which it stands, or above which it stays: a deck takes it along. What only hangs above a belt stays there.</summary>
    protected internal virtual Vector3? Ground => Feet;
    /// <summary>One tick of its life.</summary>
    protected abstract void Act();
    /// <summary>Goes where its hero goes. While a script has the keys that is all it does.</summary>
    protected virtual void Follow() { }
    /// <summary>Its time is over.</summary>
    protected virtual void Expire() => Leave();

    public void LogicUpdate()
    {
        // While a script has the keys it waits like its hero, and so it does while his player's game stands still.
        bool waits = StageSyncManager.Instance.bPauseAllPlayerInput || Exists(Owner) && Owner.IsSilent;
        if (!waits) Ticks++;
        // Nobody can touch a hero who is just coming, either.
        if (!Exists(Owner) || Owner.IsDead() && Owner.CurMainStatus != MainStatus.TELEPORT_IN || Owner.Exit.IsTeleportOut) Leave();
        else if (waits) Follow();
        else if (IsOver) Expire();
        else
        {
            Act();
            if (_isOut && Age > _life - LeavingTime) Moves(Leaving);
        }
        if (_isOut) Transform.Position = Place;
    }

    /// <summary>What it stands on has moved.</summary>
    protected internal virtual void TakeAlong(Vector3 way) => (Place, _seen) = (Place + way, _seen + way);

    /// <summary>It goes after so many seconds, unless its time is over before.</summary>
    protected void LeaveIn(float seconds) => _life = Math.Min(_life, Age + seconds);

    /// <summary>Begins a motion of its model; one that ends gives way to its usual one.</summary>
    protected void Moves(string motion)
    {
        if (_motions is { } model && !model.Current().IsNamed(motion)) model.Play(NameHash.Of(motion), 0, 0);
    }

    /// <summary>Has a motion that lasts, unless it is just coming, acting or leaving.</summary>
    protected void Goes(string motion)
    {
        if (_motions?.Current().Loops == true) Moves(motion);
    }

    /// <summary>Its hero has another one like it.</summary>
    private bool HasTwin => Fight.Now.Others.Exists(other => other is PetControllerBase pet && pet != this && pet.Owner == Owner && pet.Row == Row);

    private void Sound(string end)
    {
        string[] cue = Hums.Split(',');
        Owner.PlaySE(cue[0], cue[1].Replace("_lp", end, StringComparison.Ordinal));
    }

    public void LateUpdateFunc()
    {
        if (_motions?.Current() is { Loops: false, NormalizedTime: >= 1 }) Moves(Staying);
        Vector3 goal = Place;
        if (Exists(Owner))
        {
            Vector3 hero = Owner.Transform.Position;
            // What carries its hero carries it, too: it would sink into a deck that rises.
            if (Owner.refRideBaseObj is not null) (_seen, goal) = (_seen + hero - _heroSeen, goal + hero - Hero);
            _heroSeen = hero;
        }
        // Its hero has been brought somewhere else.
        _seen = Vector3.Distance(_seen, goal) > Far ? goal : Vector3.Lerp(_seen, goal, Math.Min(1, Glide * GameTime.Delta));
        if (ModelTransform is { } model) model.Position = _seen;
    }

    /// <summary>Goes back to its pool, and out of the other players' sight.</summary>
    public void Leave()
    {
        if (!_isOut) return;
        _isOut = false;
        Stop();
        if (IsSeen && Exists(Owner))
            if (Hums.Length > 0 && !HasTwin) Sound("_stop");
            else Owner.Sounds.LosePet(_isTouched ? "" : Ends);
        if (IsSeen && SceneObject.IsOnInHierarchy) FxManager.Instance.Play(Comes, Transform.Position + Behind, Quaternion.Identity);
        SceneObject.IsOn = false;
        base.BackToPool();
        if (!Exists(Owner) || !Decides) return;
        StageUpdate.SendPetAction(sNetSerialID, Gone, "");
        Owner.Control?.PetLeavesAt = Place;
        Owner.tRefPassiveskill?.PetDeactiveTrigger(Row.n_ID, IsOver ? TimeOver : _isTouched ? Touched : 0, Owner.selfBuffManager);
        Owner.Control?.PetLeavesAt = null;
    }

    public override void BackToPool() => Leave();

    public override void UpdateStatus(int nSet, string smsg, Callback? tCB)
    {
        if (nSet == Gone && !Decides) Leave();
    }

    private void Stop()
    {
        GameLogicUpdateManager.Instance.RemoveUpdate(this);
        UpdateManager.Instance.RemoveLateUpdate(this);
        Fight.Now.Others.Remove(this);
    }

    protected override void OnRemoved()
    {
        if (_isOut) Stop();
        base.OnRemoved();
    }

    // What all of them can do.

    /// <summary>Whom the player has chosen, or the nearest one whom it can reach and, for most, the player can see.</summary>
    protected IAimTarget? FindTarget() => InReach(Wanted) ?? (!StageUpdate.gbRegisterPvpPlayer ? _eyes.GetClosestEnemy(only: _canMeet)
        : Owner.SceneObject.Layer == VarnoLayerManager.Instance.PvpPlayerLayer ? _eyes.GetClosestPlayer(only: _canMeet) : _eyes.GetClosestPvpPlayer(only: _canMeet));

    /// <summary>Nobody, if it can't reach him.</summary>
    protected IAimTarget? InReach(IAimTarget? who) => who is not null && _eyes.Sees(who) && CanMeet(who) ? who : null;

    /// <summary>Whom its hero would have it meet before all others.</summary>
    protected virtual IAimTarget? Wanted => Owner.PlayerAutoAimSystem?.Chosen;

    protected bool CanMeet(IAimTarget who)
    {
        Vector3 at = who.AimPosition, way = at - Eye, low = Eye - Girth * Vector3.UnitY, under = way * 0.8f;
        return who.Activate && (IsFarsighted || StageUpdate.gbRegisterPvpPlayer || VarnoBattleUtility.IsInsideScreen(at))
            && !PlayerAutoAimSystem.IsHidden(new(Eye.X, Eye.Y), new(way.X, way.Y)) && !PlayerAutoAimSystem.IsHidden(new(low.X, low.Y), new(under.X, under.Y));
    }

    /// <summary>The way from it to somebody.</summary>
    protected Vector3 WayTo(IAimTarget target) => Vector3.Normalize((target.AimPosition - Muzzle) with { Z = 0 } is var way && way == default ? Vector3.UnitX : way);

    /// <summary>Fires one of its skills. Elsewhere the shot is seen when it is told.</summary>
    protected void Fire(SKILL_TABLE skill, Vector3 way)
    {
        Owner.Shots.PushBulletDetail(skill, _slot.weaponStatus, Muzzle, _slot.SkillLV, way, isPet: true);
        (_fired, Shots) = (Age, Shots + 1);
        _motions?.Play(NameHash.Of(Acting), 0, 0);
    }

    /// <summary>Fires its skill at somebody, and looks there.</summary>
    protected void FireAt(IAimTarget target)
    {
        Vector3 way = WayTo(target);
        Face(way.X < 0 ? CharacterDirection.LEFT : CharacterDirection.RIGHT);
        Fire(Skill, way);
    }

    protected void Face(CharacterDirection side)
    {
        direction = side;
        if (ModelTransform is { } model) model.LocalEuler = new(0, side == CharacterDirection.LEFT ? -90 : 90, 0);
    }

    /// <summary>Its model points along a way to the side to which it looks.</summary>
    protected void Lean(Vector3 way)
    {
        if (ModelTransform is { } model) model.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, SteadyMath.Atan2(way.Y, MathF.Abs(way.X)) * (int)direction) * model.LocalRotation;
    }

    /// <summary>Whether somebody of the other side touches a circle around it. While a script holds them nobody does.</summary>
    protected bool Touches(float radius) => _isTouched = Meets(radius);

    private bool Meets(float radius)
    {
        if (!StageHelper.Instance.bEnemyActive) return false;
        int count = Physics2D.OverlapCircle(new Vector2(Place.X, Place.Y), radius, Owner.TargetMask, _touched);
        for (int i = 0; i < count; i++)
            if (!_touched[i].IsTrigger) return true;
        return false;
    }

    /// <summary>A place beside its hero: so far behind him, so far above his feet.</summary>
    protected Vector3 Beside(float behind, float above) => InRoom(Owner, Hero + new Vector3(-behind * (int)Owner.direction, above, 0));

    /// <summary>That place near a hero, or the nearest one on his side of the walls and below his ceiling.</summary>
    internal protected static Vector3 InRoom(VarnoCharacter hero, Vector3 place)
    {
        Vector3 middle = MiddleOf(hero);
        place.X = middle.X + Free(new(middle.X, middle.Y), Vector2.UnitX, place.X - middle.X);
        if (place.Y > middle.Y) place.Y = middle.Y + Free(new(place.X, middle.Y), Vector2.UnitY, place.Y - middle.Y);
        return place;
    }

    /// <summary>So much of a way is free.</summary>
    private static float Free(Vector2 from, Vector2 axis, float way)
    {
        int side = Math.Sign(way);
        return side != 0 && Physics2D.Ray(from, side * axis, Math.Abs(way) + Room, Layers.Mask("Block")) is { Found: true } wall ? side * Math.Max(0, wall.Distance - Room) : way;
    }

    /// <summary>Goes on toward a place, so far a second.</summary>
    protected void Approach(Vector3 goal, float speed)
    {
        Vector3 way = (goal - Place) with { Z = 0 };
        float step = speed * GameLogicUpdateManager.m_fFrameLen;
        Place = way.Length() <= step ? goal with { Z = Place.Z } : Place + Vector3.Normalize(way) * step;
    }
}
