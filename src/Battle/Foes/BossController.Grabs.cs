namespace Varno.Battle;

// Bosses who catch somebody, carry him, and let him fly.
public abstract partial class BossController
{
    /// <summary>Milliseconds.</summary>
    private const long Snap = 100;

    private CatchPlayerTool? _carries;

    /// <summary>Whoever is within reach of the hand is held by it from now on.</summary>
    protected bool Catches(CatchPlayerTool hand, float reach)
    {
        Vector3 palm = hand.Transform.Position with { Z = 0 };
        palm.X = Transform.Position.X + Side * MathF.Abs(palm.X - Transform.Position.X);
        if (!hand.IsCatching) hand.CatchTarget(StageUpdate.runPlayers.Find(hero => hero.Hp > 0 && Vector3.Distance(Middle(hero) with { Z = 0 }, palm) < reach));
        if (hand.IsCatching) _carries = hand;
        return hand.IsCatching;
    }

    /// <summary>Pushes whoever is held ahead of him, thousandths of a unit a second. True when the hand is empty, or when he has met a wall or ceiling.</summary>
    protected bool Hurls(CatchPlayerTool hand, VInt3 force)
    {
        _carries = null;
        if (!hand.IsCatching || hand.TargetVC!.Controller.Collisions is var wall && (force.x > 0 && wall.right || force.x < 0 && wall.left || force.y > 0 && wall.above)) return true;
        hand.MoveTargetWithForce(force);
        return false;
    }

    /// <summary>Lets go of whom he has hurled; whoever hasn't got away until then feels where he has ended.</summary>
    protected void LetsFly(CatchPlayerTool hand, CollideBullet impact, int slot)
    {
        if (hand.IsCatching)
        {
            impact.Transform.Position = Middle(hand.TargetVC!) with { Z = 0 };
            Arm(impact, slot);
            impact.SetDuration(Snap);
            Effect("fxuse_osk_smash", impact.Transform.Position);
            Sound("osk_punch");
        }
        hand.ReleaseTarget();
    }

    /// <summary>Whoever is carried hangs in the hand in every picture.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (_carries is { IsCatching: true } hand) hand.MoveTarget();
    }
}
