namespace Varno.Content.Heroes;

/// <summary>One of a ring around its hero. They take turns: each shoots once, as soon as somebody is near, and goes.</summary>
public class RingPet : PetControllerBase
{
    /// <summary>How many there are in a ring.</summary>
    public const int Around = 6;

    private const float Debut = 0.166f, Speed = 180, Radius = 1.2f;
    /// <summary>Ticks that each has for its shot.</summary>
    private const int Turn = 4;

    private int _side;

    /// <summary>One sees it from all sides as it goes round.</summary>
    [TemplateField] public bool Turns;

    protected override bool IsFarsighted => true;
    /// <summary>Whomever he aims at.</summary>
    protected override IAimTarget? Wanted => Owner.PlayerAutoAimSystem?.AutoAimTarget;
    private int Seat => Number % Around;
    /// <summary>Which of the looks of its model it has; what it throws looks like it.</summary>
    internal int Look { get; private set; }

    protected override void Begin()
    {
        _side = (int)Owner.direction;
        // No two alike, where there are looks to choose from.
        if (ModelTransform?.SceneObject.GetBelow<CharacterMaterial>() is { OtherTex.Count: > 0 and var looks } egg) egg.UpdateTex(Look = Number % (looks + 1) - 1);
    }

    protected override void Act()
    {
        if (Shots > 0)
        {
            Leave();
            return;
        }
        Follow();
        if (Age > Debut && Ticks / Turn % Around == Seat && FindTarget() is { } target) FireAt(target);
    }

    protected override void Follow()
    {
        float angle = (360f / Around * Seat + Speed * Age) * MathF.PI / 180;
        Place = InRoom(Owner, HeroMiddle + Radius * new Vector3(_side * SteadyMath.Cos(angle), 0, SteadyMath.Sin(angle)));
        if (Turns && ModelTransform is { } model) model.LocalEuler = new(0, _side * (90 + angle * 180 / MathF.PI), 0);
    }
}
