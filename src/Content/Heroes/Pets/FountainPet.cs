namespace Varno.Content.Heroes;

/// <summary>SCH008. A fountain: sprays sideways from where it stands, or flies under somebody and sprays upward.</summary>
public class FountainPet : PetControllerBase
{
    private const float Speed = 10, Below = 3, AheadOfHer = 3, Near = 0.4f, After = 0.5f;

    private float _lastSpray;

    [TemplateField] public bool Traces;

    protected override void Begin() => _lastSpray = float.MaxValue;

    protected override void Act()
    {
        if (!Traces)
        {
            Face(Owner.direction);
            if (IsReady) Fire(Skill, new((int)direction, 0, 0));
            return;
        }
        if (Age > _lastSpray + After) Leave();
        if (Shots > 0) return;                // it stays under its jet
        Vector3 goal = Under(FindTarget()?.AimPosition ?? Owner.AimPosition + new Vector3(AheadOfHer * (int)Owner.direction, 0, 0));
        Approach(goal, Speed);
        if (MathF.Abs(goal.X - Place.X) >= Near || MathF.Abs(goal.Y - Place.Y) >= 1 || !IsReady) return;
        Place = Place with { Y = goal.Y };
        Fire(Skill, Vector3.UnitY);
        _lastSpray = Age + Length;
    }

    /// <summary>So far below a place, but never in the ground.</summary>
    private static Vector3 Under(Vector3 place) =>
        place with { Y = Physics2D.Ray(new(place.X, place.Y), -Vector2.UnitY, Below, Layers.Mask("Block", "SemiBlock")) is { Found: true } ground ? ground.Point.Y : place.Y - Below };

    /// <summary>How long the jet lasts.</summary>
    private float Length => Skill.s_FIELD.Split(',') is [_, _, _, _, _, var time, ..] && int.TryParse(time, out int milliseconds) ? milliseconds / 1000f : 0;
}
