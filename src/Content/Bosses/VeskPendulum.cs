using static Varno.Content.Bosses.VeskPendulum.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Vesk's pendulum. It sticks in the floor and keeps ticking: with every tick something runs off along the floor, to both sides, and up the walls.</summary>
public sealed class VeskPendulum : SentFoe
{
    public enum MainStatus { Idle, Rotate, Thunder }

    private const int Tick = 1;
    private const float Between = 1, Edge = 1;
    private static readonly Vector3 Blade = new(0, -0.6f, 0);

    /// <summary>How much higher than its middle that runs off.</summary>
    [TemplateField] public float TicksAt = -0.2f;
    /// <summary>In summer time it sounds otherwise, and leaves no mark.</summary>
    [TemplateField] public bool IsEarly;

    private Arena _room;
    private Vector3 _goal;

    /// <summary>It is back where it was thrown from.</summary>
    public bool IsFree => Is(Idle);

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Go(Idle);
    }

    public void Sticks(Vector3 floor, Arena room)
    {
        (_goal, _room) = (floor, room);
        Go(Rotate);
    }

    /// <summary>Back to the hand. It is free when it is there.</summary>
    public void Returns() => Go(Rotate, 1);

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop);
        On(Rotate, "spin_loop").Enter(() => MoveTo(_goal, 2 * MoveSpeed)).Until(Arrived).Then(Thunder);
        On(Rotate, 1, "spin_loop").Until(ComesHome).Then(Idle);
        On(Thunder, "stuck_loop").Enter(Stick).For(Between).Then(1);
        On(Thunder, 1, "stuck_loop").Enter(Send).For(Between).Then(1);
    }

    private void Stick()
    {
        Stop();
        PlaySE("BossSE", IsEarly ? "vesk_early_stuck" : "vesk_stuck");
        if (!IsEarly) FxManager.Instance.Play("fxhit_vesk_floor", NowPos + Blade, Quaternion.Identity);
    }

    private void Send()
    {
        PlaySE("BossSE", IsEarly ? "vesk_early_tick" : "vesk_tick");
        for (int side = -1; side < 2; side += 2)
            (Fire(Tick, NowPos + new Vector3(side * 0.4f, TicksAt, 0), new(side, 0, 0)) as VeskThunderBullet)?.SetEndPos(side < 0 ? _room.Min.X + Edge : _room.Max.X - Edge);
    }
}
