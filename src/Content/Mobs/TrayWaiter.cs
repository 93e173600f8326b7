using static Varno.Content.Mobs.TrayWaiter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Glides along, stops at walls and pits, thinks, and turns back. Where only its floor ends, it hangs for a moment and sinks to the next one.</summary>
public class TrayWaiter : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Run }

    /// <summary>A script's order, and its word: from then on it stays up at every edge.</summary>
    private const int Ordered = 9999;
    private const string StaysUp = "NoDrop";
    /// <summary>Phases of its way: it turns back from a wall or an edge, and goes down where the floor has ended.</summary>
    private const int Thinks = 1, Hangs = 2, Sinks = 3;

    /// <summary>Seconds that it thinks.</summary>
    [TemplateField] public float WaitTime;
    /// <summary>Thousandths a second.</summary>
    [TemplateField] public int FlySpeed = 4500;

    public TrayWaiter() => AimPoint = new(0, 0.6f, 0);

    protected override bool SeeksFarOff => true;

    private bool HasFloor => Grounded || Controller.BelowInBypassRange.Found;

    protected override void OnSpawned()
    {
        Motion.IgnoreGravity = true;
        PlaySE("EnemySE02", "em027_deathguard_lp");
        base.OnSpawned();
    }

    protected override void OnGone()
    {
        base.OnGone();
        PlaySE("EnemySE02", "em027_deathguard_stop");
    }

    public override void UpdateStatus(int nSet, string smsg, Callback? tCB)
    {
        if (nSet == Ordered) DisableMoveFall |= smsg == StaysUp;
        else base.UpdateStatus(nSet, smsg, tCB);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).Each(() => { if (Seek()) Decide(Run); });
        On(Run, "run_loop").Enter(Glide).Until(() => AtWall || !HasFloor || LedgeAhead()).Then(() => Go(Run, HasFloor ? Thinks : Hangs));
        On(Run, Thinks, "idle_loop").Enter(Stop).For(WaitTime).Then(() =>
        {
            if (HasFloor) UpdateDirection(-Side);
            Go(Run);
        });
        On(Run, Hangs, "hang_loop").Enter(Hang).For(WaitTime).Then(Sinks);
        On(Run, Sinks, "sink_loop").Enter(() => Motion.Velocity = new(0, -FlySpeed, 0)).Until(() => Grounded).Then(Thinks);
    }

    /// <summary>Whoever comes in the air sinks at once. Only who has weight stops at pits.</summary>
    private void Glide()
    {
        if (HasFloor) (Motion.IgnoreGravity, Motion.Velocity) = (false, new(Side * FlySpeed, 0, 0));
        else Go(Run, Sinks);
    }

    private void Hang()
    {
        Stop();
        Motion.IgnoreGravity = true;
    }
}
