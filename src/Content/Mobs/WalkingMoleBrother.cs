namespace Varno.Content.Mobs;

/// <summary>The Mole Brother who has somewhere to go: he walks to the nearest marked spot and looks at nobody.</summary>
public class WalkingMoleBrother : BrickMole
{
    /// <summary>He doesn't turn while he stands on it.</summary>
    private const float Turn = 0.1f;

    protected override void Statuses()
    {
        base.Statuses();
        if (Waits) LeapsOut();
    }

    protected override void Walk()
    {
        float way = FreeAutoAimSystem.GetClosestEventSpot(Transform)?.Position.X - NowPos.X ?? Side;
        if (MathF.Abs(way) > Turn) UpdateDirection(way > 0 ? 1 : -1);
        Advance(MathF.Abs(way) > Turn ? WalkSpeed : 0);
    }
}
