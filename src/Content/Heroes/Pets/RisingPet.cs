namespace Varno.Content.Heroes;

/// <summary>Rises beside its hero, stays there and shoots at whoever is nearest, and then at the same one for as long as it can, until it has nothing left.</summary>
public class RisingPet : PetControllerBase
{
    private const float FoldTime = 0.6f;
    /// <summary>Between its place and a ceiling, and between the floor and where it looks up from.</summary>
    private const float Room = 0.5f, Skin = 0.1f;

    private Vector3 _from, _top, _ground;
    private IAimTarget? _target;

    /// <summary>Where it begins to rise and where it stays, from where it was called.</summary>
    [TemplateField] public Vector3 StartOffset = new(0, 1, 0), EndOffset = new(0, 2.5f, 0);

    protected override float RiseTime => 1;
    protected override bool IsPrompt => false;
    protected override Vector3? Ground => _ground;
    /// <summary>Whom the player has chosen, and else, or as long as it can't reach him, the one at whom it has shot last.</summary>
    protected override IAimTarget? Wanted => InReach(base.Wanted) ?? _target;

    protected override void Begin()
    {
        (_from, _top, _ground, _target) = (Place, EndOffset, Street.Under(Place), null);
        // Its shots would end in a ceiling.
        Hit2D roof = Physics2D.Ray(new(Place.X, Place.Y + Skin), Vector2.UnitY, EndOffset.Y + Room, Layers.Mask("Block"));
        if (roof.Found) _top.Y = Math.Max(0, roof.Point.Y - Place.Y - Room);
        Place += Vector3.Min(StartOffset, _top);
    }

    public override void Pass(StateText state)
    {
        base.Pass(state);
        (_from, _top, _ground) = (state.Pass(_from), state.Pass(_top), state.Pass(_ground));
    }

    protected override void TakeAlong(Vector3 way)
    {
        base.TakeAlong(way);
        (_from, _ground) = (_from + way, _ground + way);
    }

    protected override void Act()
    {
        if (!Move()) return;
        if (IsDone) LeaveIn(FoldTime);
        else if (IsReady && FindTarget() is { } target) FireAt(_target = target);
    }

    /// <summary>Goes where it belongs, and tells whether it may shoot from there.</summary>
    protected virtual bool Move()
    {
        if (Age >= RiseTime) return true;
        Place = _from + Vector3.Lerp(Vector3.Min(StartOffset, _top), _top, 1 - SteadyMath.Pow(1 - Age / RiseTime, 6));
        return false;
    }
}

/// <summary>One that has several skills and picks one by chance when it comes: the first whose rate is above the throw.</summary>
public class ChoosingPet : RisingPet
{
    /// <summary>What always comes.</summary>
    private const int Most = 10000;

    private int _chosen;

    protected override SKILL_TABLE Skill => Skills[_chosen];
    protected override bool IsPrompt => true;

    protected override void Begin()
    {
        int thrown = Decides ? VarnoBattleUtility.Random(0, Most) : 0;
        _chosen = Math.Max(0, Array.FindIndex(Skills, skill => skill.n_TRIGGER_RATE > thrown));
        base.Begin();
    }
}

/// <summary>One that is ready at once and stays at its hero's shoulder.</summary>
public class FollowingPet : RisingPet
{
    /// <summary>Behind him, and above his feet.</summary>
    [TemplateField] public Vector2 Shoulder = new(1, 1.4f);

    protected override float RiseTime => 0;
    protected override Vector3? Ground => null;

    protected override void Begin()
    {
        base.Begin();
        Place = Beside(Shoulder.X, Shoulder.Y);
    }

    protected override bool Move()
    {
        Place = Beside(Shoulder.X, Shoulder.Y);
        return true;
    }

    protected override void Follow() => Move();
}

/// <summary>One that helps its hero with whomever he aims at.</summary>
public class AimingPet : FollowingPet
{
    protected override IAimTarget? Wanted => Owner.PlayerAutoAimSystem?.AutoAimTarget;
}

/// <summary>One that flies over to the side on which its target is.</summary>
public class FloatingPet : FollowingPet
{
    private const float Speed = 10;

    private Vector3 Goal => InRoom(Owner, Hero + new Vector3((FindTarget() is { } target ? target.AimPosition.X < Hero.X ? -1 : 1 : (int)Owner.direction) * Shoulder.X, Shoulder.Y, 0));

    /// <summary>Where it will be, or its light would be seen on the other side.</summary>
    protected override void Begin()
    {
        base.Begin();
        Place = Goal;
    }

    protected override bool Move()
    {
        Approach(Goal, Speed);
        return true;
    }
}
