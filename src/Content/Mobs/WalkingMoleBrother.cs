namespace Varno.Content.Mobs;

/// <summary>The Mole Brother who has somewhere to go: he walks to the nearest marked spot and looks at nobody.</summary>
public class WalkingMoleBrother : BrickMole
{
    /// <summary>He doesn't turn while he stands on it, and stands still where something is in his way.</summary>
    private const float Turn = 0.1f;

    private bool _isThere;

    protected override void Statuses()
    {
        base.Statuses();
        On(EmState.RUN_LOOP, "run_loop").Enter(() => _isThere = false).Each(Walk);
        On(EmState.RUN_LOOP, 1, "idle_loop").Enter(() => _isThere = true).Each(Walk);
        if (Waits) LeapsOut();
    }

    protected override void Walk()
    {
        float way = FreeAutoAimSystem.GetClosestEventSpot(Transform)?.Position.X - NowPos.X ?? Side;
        if (MathF.Abs(way) > Turn) UpdateDirection(way > 0 ? 1 : -1);
        bool isThere = MathF.Abs(way) <= Turn || !GetsOn(WalkSpeed);
        Advance(isThere ? 0 : WalkSpeed);
        if (isThere != _isThere) Go(EmState.RUN_LOOP, isThere ? 1 : 0);
    }
}
