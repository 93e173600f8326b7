using System.Globalization;

namespace Varno.Content.Heroes;

/// <summary>A trap: lies in wait where it was laid, and goes off when somebody comes into its field or its time is over. Out of a jump it drops to the street.</summary>
public class TrapPet : PetControllerBase
{
    private const float Drops = 9;

    protected override bool IsTrap => true;
    protected override Vector3? Feet => Place;
    protected override bool IsSeen => Decides || !Varno.Game.Rooms.VarnoBattleServerManager.Instance.IsPvp;

    /// <summary>Others may see somebody in it who isn't there.</summary>
    protected override void Act()
    {
        Approach(Street.Under(Place), Drops);
        if (Touches(Field) && Decides) GoOff();
    }

    /// <summary>How near somebody may come: half the width of a box, the radius of a circle.</summary>
    private float Field => Skill.s_FIELD.Split(',') is [var shape, _, _, var size, ..] && float.TryParse(size, CultureInfo.InvariantCulture, out float width) ? shape == "0" ? width / 2 : width : 1;

    private void GoOff()
    {
        Fire(Skill, Vector3.UnitX);
        Leave();
    }

    protected override void Expire() => GoOff();
}

/// <summary>An egg that somebody has forgotten: a small one or a large one, and the same for all players.</summary>
public class LostEggPet : TrapPet
{
    private const float Larger = 1.4f;

    private bool _isLarge;

    protected override SKILL_TABLE Skill => Skills[_isLarge ? 1 : 0];

    protected override void Begin()
    {
        _isLarge = OwnRandom.Next(2) == 1;
        if (ModelTransform is { } egg) egg.LocalScale = (_isLarge ? Larger : 1) * Vector3.One;
    }
}
