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
        Vector3 palm = Palm(hand);
        if (!hand.IsCatching) hand.CatchTarget(Fight.Now.Players.Find(hero => hero.Hp > 0 && Vector3.Distance(Middle(hero) with { Z = 0 }, palm) < reach));
        if (hand.IsCatching) _carries = hand;
        return hand.IsCatching;
    }

    /// <summary>Whoever is in that hand hangs from it, however he came there.</summary>
    protected void Carries(CatchPlayerTool hand) => _carries = hand;

    /// <summary>Always before him. In the picture it may lie behind him when he looks to the left.</summary>
    private Vector3 Palm(CatchPlayerTool hand) => hand.Transform.Position with { X = Transform.Position.X + Side * MathF.Abs(hand.Transform.Position.X - Transform.Position.X), Z = 0 };

    /// <summary>Throws whoever is held, thousandths of a unit a second. Asked in each tick: true when the hand is empty, or when something has stopped him.</summary>
    protected static bool Hurls(CatchPlayerTool hand, VInt3 force) => !hand.MoveTargetWithForce(force);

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
        ShowParts();
        if (_carries is { } hand) hand.MoveTarget(Palm(hand));
    }
}
