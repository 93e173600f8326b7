namespace Varno.Content.Heroes;

/// <summary>A fountain: sprays sideways from where it stands, or flies under somebody and sprays upward.</summary>
public class SCH008Controller : PetControllerBase
{
    private const float Speed = 10, Below = 3, Near = 0.4f, After = 0.5f;
    private static readonly Vector3 Unseen = new(3, -1, 0);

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
        Vector3 goal = FindTarget() is { } target ? target.AimPosition - Below * Vector3.UnitY : Owner.Transform.Position + Unseen with { X = Unseen.X * (int)Owner.direction };
        Approach(goal, Speed);
        if (MathF.Abs(goal.X - Place.X) >= Near || MathF.Abs(goal.Y - Place.Y) >= 1 || !IsReady) return;
        Fire(Skill, Vector3.UnitY);
        _lastSpray = Age + Length;
    }

    /// <summary>How long the jet lasts.</summary>
    private float Length => Skill.s_FIELD.Split(',') is [_, _, _, _, _, var time, ..] && int.TryParse(time, out int milliseconds) ? milliseconds / 1000f : 0;
}
