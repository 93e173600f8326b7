namespace Varno.Battle;

// Bosses who catch somebody, carry him, and let him fly.
public abstract partial class BossController
{
    /// <summary>Milliseconds.</summary>
    private const long Snap = 100;

    /// <summary>Thousandths a tick.</summary>
    private const int Slow = 100;

    private CatchPlayerTool? _carries;
    private VInt3 _flown;

    /// <summary>Whoever is within reach of the hand is held by it from now on.</summary>
    protected bool Catches(CatchPlayerTool hand, float reach)
    {
        Vector3 palm = hand.Transform.Position with { Z = 0 };
        palm.X = Transform.Position.X + Side * MathF.Abs(palm.X - Transform.Position.X);
        if (!hand.IsCatching) hand.CatchTarget(Fight.Now.Players.Find(hero => hero.Hp > 0 && Vector3.Distance(Middle(hero) with { Z = 0 }, palm) < reach));
        if (hand.IsCatching) _carries = hand;
        return hand.IsCatching;
    }

    /// <summary>Pushes whoever is held ahead of him, thousandths of a unit a second. True when the hand is empty, or when he has met a wall or ceiling.</summary>
    protected bool Hurls(CatchPlayerTool hand, VInt3 force)
    {
        bool begins = _carries is not null;
        _carries = null;
        if (!hand.IsCatching) return true;
        Controller2D body = hand.TargetVC!.Controller;
        // Walls stop him, and so does the edge of what the stage has closed.
        VInt3 way = body.LogicPosition - _flown;
        _flown = body.LogicPosition;
        if (!begins && (force.x != 0 ? way.x * Math.Sign(force.x) : way.y * Math.Sign(force.y)) < Slow) return true;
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
