using static Varno.Content.Mobs.QueueingLidCrab.Queue;

namespace Varno.Content.Mobs;

/// <summary>A Lid Crab that stands in line and shoots straight ahead, until somebody pushes in: then it fights like the others.</summary>
public class QueueingLidCrab : LidCrab
{
    /// <summary>What it does before that, beside the statuses of all Lid Crabs.</summary>
    internal enum Queue { Waits = 5, Fumes }

    private const float Settles = 2, Anger = 0.8f, OverTicket = 1.5f;

    private int _push;

    protected override void OnCreated()
    {
        base.OnCreated();
        this.HearAlways<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, call => { if (InGame && _push != 0 && call.nID == _push) Go(Fumes); });
    }

    /// <summary>The event that tells it of the push.</summary>
    public override void SetEventCtrlID(int id) => _push = id;

    protected override void OnSpawned() => Go(Waits);

    protected override void OnGone()
    {
        base.OnGone();
        _push = 0;
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(Waits, "idle_loop").Enter(Hide).For(Settles).Then(1);
        On(Waits, 1, "idle_loop").Enter(Hide).Until(() => IsReady(0)).Then(2);
        On(Waits, 2, "skill_01").Sounds("crab_lid").Enter(Open).At(Shot, Spit).Then(1);
        On(Fumes, "hurt_loop").Enter(JoinFight).Enter(Fume).For(Anger).Then(LeaveLine);
    }

    /// <summary>Now one sees what it has taken in line.</summary>
    public override bool HidesHealth => Is(Waits) || Is(Fumes);

    private void LeaveLine()
    {
        Go(MainStatus.Idle);
        UpdateHurtAction();
    }

    private void Fume()
    {
        Hide();
        FxManager.Instance.Play("fxuse_lineup_angry_frame", NowPos + new Vector3(0, OverTicket, 0), Quaternion.Identity);
    }
}
