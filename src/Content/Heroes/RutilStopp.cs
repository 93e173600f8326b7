namespace Varno.Content.Heroes;

/// <summary>He is never without Stopp, who copies each shot and stroke for which he stands still. With a skill Stopp leaps at somebody, and comes home when that is done.</summary>
public class RutilStopp : HeroController
{
    private const float Shoots = 0.19f, Lasts = 0.625f, Rests = 0.5f, Behind = 1.1f, TakesShape = 0.3f;
    /// <summary>So high Stopp's middle is above the ground.</summary>
    internal const float Lies = 0.25f;
    private const int Stopp = 1311;

    protected override void Skills()
    {
        SaysNothingAtFirst();
        Throws(0, Shoots, Lasts, Rests).Pays(Cost.AtStart).After(Shoots, LayStoppDown);
        Throws(1, Shoots, Lasts, Rests, onRelease: false).Pays(Cost.AtStart).After(Shoots, LayStoppDown);
    }

    /// <summary>Both wait until Stopp is back.</summary>
    protected override bool CheckCanTriggerSkill(int slot) => !Pets<StoppOnHisLead>().Any(stopp => !stopp.IsHere) && base.CheckCanTriggerSkill(slot);

    private void LayStoppDown() => SummonLink(Here - Behind * Ahead + Lies * Vector3.UnitY);

    /// <summary>Each device brings him along, so nobody has to tell of him, and whoever comes back to a fight sees him, too.</summary>
    protected override void OnLogicUpdate()
    {
        if (Pets<StoppAtWork>().FirstOrDefault() is { } works)
            foreach (StoppOnHisLead home in Pets<StoppOnHisLead>()) home.ComesFrom = works.Place;
        bool isThere = Hero.CurMainStatus switch { MainStatus.TELEPORT_IN => Hero.CurrentFrame > TakesShape, MainStatus.TELEPORT_OUT => false, _ => Hero.Hp > 0 };
        if (isThere && !Pets<StoppOnHisLead>().Any()) base.CallPet(Stopp, false, petNum: 0);
    }

    public override void CallPet(int petID, bool isHurt, int petNum = -1, Vector3? pos = null)
    {
        if (petID != Stopp) base.CallPet(petID, isHurt, petNum, pos);
    }

    /// <summary>Stopp stays, whatever a script has in mind.</summary>
    public override void RemovePet() { }
}

/// <summary>Stopp, on his lead: a step behind his master, and a moment later. While a skill runs he is busy elsewhere.</summary>
public class StoppOnHisLead : PetControllerBase
{
    private const float Behind = 0.9f, AtHisFeet = 0.1f, Speed = 13, Away = 1.17f;
    /// <summary>So much higher or lower the street may be there: he goes up and down slopes, and no walls.</summary>
    private const float Steepest = Behind + 0.1f, Sole = 0.1f;

    /// <summary>What his master did a tick ago.</summary>
    private string _does = "stays";
    private float _backAt;
    private bool _uses, _isSeen;
    /// <summary>Where he has been at work.</summary>
    internal Vector3? ComesFrom;
    private WeaponStruct? _weapon;
    private long _sinceUse;

    public bool IsHere => Age >= _backAt;

    protected override void Begin() => (_backAt, _weapon, _uses, _isSeen, ComesFrom) = (0, null, false, true, null);

    protected override void Act()
    {
        Follow();
        // On the run he has to keep up.
        if (HasStruck(Owner.Slots.Weapon) && _isSeen && IsReady && Owner.CurMainStatus is MainStatus.IDLE or MainStatus.CROUCH or MainStatus.SLASH) Fire(Skill, Owner is { UseAutoAim: true, IAimTargetLogicUpdate: { } target } ? WayTo(target) : Owner.ShootDirection);
    }

    protected override void Follow()
    {
        VarnoCharacter master = Owner;
        bool uses = master.CurrentActiveSkill is 0 or 1;
        if (uses && !_uses) _backAt = Age + Away;
        _uses = uses;
        bool isSeen = IsHere && master is { CurrentActiveSkill: -1, UsingVehicle: false, IsStun: false, DeadAreaLockInput: false };
        if (ModelTransform is { } model) model.SceneObject.IsOn = isSeen;
        Vector3 goal = Home();
        if (!IsHere) Place = ComesFrom ?? goal;
        else if (!_isSeen && ComesFrom is null || Vector3.Distance(goal, Place) > Speed) Place = goal;
        else Approach(goal, Speed);
        if (IsHere) ComesFrom = null;
        if (isSeen != _isSeen) FxManager.Instance.Play(isSeen ? "comes_stopp" : "goes_stopp", Place, Quaternion.Identity);
        _isSeen = isSeen;
        bool isFar = Vector3.Distance(goal, Place) > Behind;
        Face(!isFar ? master.direction : goal.X < Place.X ? CharacterDirection.LEFT : CharacterDirection.RIGHT);
        Goes(isFar ? "runs" : _does);
        _does = master.CurMainStatus switch
        {
            MainStatus.TELEPORT_OUT when master.CurSubStatus == SubStatus.WIN_POSE => "wins",
            MainStatus.WALK or MainStatus.DASH or MainStatus.AIRDASH => "runs",
            MainStatus.JUMP or MainStatus.WALLKICK => "jumps",
            MainStatus.FALL => "falls",
            MainStatus.WALLGRAB => "clings",
            _ => "stays",
        };
        // They go in the same beam.
        if (master.Exit.IsLeaving) Leave();
    }

    /// <summary>On the street behind his master, however steep. Where it ends he stays at his master's feet.</summary>
    private Vector3 Home()
    {
        Vector3 goal = Beside(Behind, RutilStopp.Lies);
        if (StreetAt(Hero.X, Sole) is null) return goal;
        return StreetAt(goal.X, Steepest) is { } street ? goal with { Y = street + RutilStopp.Lies } : Beside(AtHisFeet, RutilStopp.Lies);
    }

    /// <summary>How high it is there, if that is no more above or below his master's feet.</summary>
    private float? StreetAt(float x, float reach) =>
        Street.Below(Hero with { X = x }, 2 * reach, reach) is { Found: true, Point.Y: var street } ? street : null;

    /// <summary>His master has just used what he holds, whatever it is: its clock has begun anew.</summary>
    private bool HasStruck(WeaponStruct weapon)
    {
        long since = weapon.LastUseTimer.GetMillisecond();
        bool struck = weapon == _weapon && since < _sinceUse;
        (_weapon, _sinceUse) = (weapon, since);
        return struck;
    }
}

/// <summary>Stopp, off his lead: he leaps at somebody near, strikes there with all his weight, drops to the ground and waits until he may go home. With nobody near he strikes where he lies.</summary>
public class StoppAtWork : PetControllerBase
{
    private const float Speed = 17, Short = 0.8f, There = 0.1f, Looks = 0.25f, Drops = 6;

    private IAimTarget? _prey;

    protected override Vector3? Feet => IsSpent ? Place - RutilStopp.Lies * Vector3.UnitY : null;

    protected override void Begin() => _prey = null;

    protected override void Act()
    {
        if (Feet is { } feet)
        {
            Approach(Street.Under(feet) + Place - feet, Drops);
            return;
        }
        if (_prey is null || !Exists(_prey) || !CanMeet(_prey)) _prey = FindTarget();
        if (_prey is null)
        {
            if (Age > Looks) Fire(Skill, new((int)direction, 0, 0));
            return;
        }
        Vector3 at = _prey.AimPosition;
        int side = Place.X < at.X ? 1 : -1;
        Vector3 goal = at with { X = at.X - Short * side };
        Face((CharacterDirection)side);
        Goes("jumps");
        Approach(goal, Speed);
        if (((goal - Place) with { Z = 0 }).Length() < There) Fire(Skill, new(side, 0, 0));
    }
}
