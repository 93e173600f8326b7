namespace Varno.Content.Heroes;

/// <summary>A fountain: follows its hero, flies under whoever is near and sprays upward.</summary>
public class FountainPet : PetControllerBase
{
    private const float Speed = 10, Deep = 3, Near = 0.4f, After = 0.5f;
    private const int AheadOfHer = 3;

    private float _sprays;

    /// <summary>It lies in the ground.</summary>
    protected override Vector3 Eye => HeroMiddle;
    /// <summary>Its jet goes along with a deck, and so does whatever stays under that.</summary>
    protected override Vector3? Ground => Age < _sprays ? Place : null;

    protected override void Begin() => _sprays = 0;

    protected override void Act()
    {
        if (Age < _sprays) return;            // it stays under its jet
        if (IsSpent)
        {
            if (Age > _sprays + After) Leave();
            return;
        }
        Vector3 goal = Under(FindTarget()?.AimPosition ?? Ahead);
        Approach(goal, Speed);
        if (!IsReady || MathF.Abs(goal.X - Place.X) >= Near || MathF.Abs(goal.Y - Place.Y) >= 1) return;
        Place = Place with { Y = goal.Y };
        Fire(Skill, Vector3.UnitY);
        _sprays = Age + Length;
    }

    protected override void Follow()
    {
        if (Age >= _sprays && !IsSpent) Approach(Under(Ahead), Speed);
    }

    /// <summary>Before its hero, but no farther than the street goes.</summary>
    private Vector3 Ahead
    {
        get
        {
            for (int ahead = AheadOfHer; ahead > 0; ahead--)
                if (HeroMiddle + new Vector3(ahead * (int)Owner.direction, 0, 0) is var place && Street.Below(place, Deep).Found) return place;
            return HeroMiddle;
        }
    }

    /// <summary>So far below a place, but never in the ground.</summary>
    private static Vector3 Under(Vector3 place) => place with { Y = Street.Below(place, Deep) is { Found: true } ground ? ground.Point.Y : place.Y - Deep };

    /// <summary>How long the jet lasts.</summary>
    private float Length => Skill.s_FIELD.Split(',') is [_, _, _, _, _, var time, ..] && int.TryParse(time, out int milliseconds) ? milliseconds / 1000f : 0;
}
