using static Varno.Content.Bosses.Tolv.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Nobody passes. His two barriers come in from the walls and then swing across him until he moves on; he stamps tickets at people, from his chest or from above.
/// </summary>
public class Tolv : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Run, Jump, Belly, Barrier, Hurt, Dead }

    private const int Touch = 0, Stamp = 1, Ticket = 2, Pole = 3, Rise = 15_000;
    private const float LineTime = 0.9f, Runs = 0.5f, Swing = 4, Seen = 13;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int RunSpeed = 3000;
    /// <summary>How far his barriers are from him, and how fast they come and go.</summary>
    private const float BarrierInsideDistance = 1.8f, BarrierOutsideDistance = 20, BarrierSpeed = 9;
    private static readonly Vector3 Chest = new(0.9f, 1.5f, 0);

    [Part("BarrierLeft")] private readonly CollideBullet _left = null!;
    [Part("BarrierRight")] private readonly CollideBullet _right = null!;

    private float _distance, _goal, _floor;
    private bool _comes;

    public Tolv() => BodySlot = Touch;

    protected override int Pause => 700;
    private Vector3 Muzzle => NowPos + Chest with { X = Side * Chest.X };

    protected override void OnSpawned()
    {
        Opens();
        _distance = BarrierOutsideDistance;
        _left.SceneObject.IsOn = _right.SceneObject.IsOn = false;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut, "tolv_hello");
        Readies("tolv_ready");
        Rests(Idle).Each(Watch);
        Reaches([Run, MainStatus.Barrier], up: OnLedge);
        On(Run, "run_start").Enter(() => { UpdateDirection(); Opens(); }).Then(1);
        On(Run, 1, "run_loop").Enter(() => Advance(RunSpeed)).Until(() => AtWall || Seconds > Runs).Then(Idle);
        Hangs(Jump, "skill_03_loop", () => { LeapTo((NowPos.X + Quarry.X) / 2, Rise); Sound("osk_leap"); }, falls: fall => fall.Enter(() => Advance(RunSpeed))).Empties(Stamp, () => { UpdateDirection(); Shoot(Stamp, "tolv_stamp"); });
        On(Jump, "jump_start").Enter(() => { UpdateDirection(); Opens(); }).Then(1);
        Move(Belly, "skill_03").Empties(Ticket, () => Shoot(Ticket, "tolv_ticket"));
        Move(MainStatus.Barrier, "skill_04", warns: Announce)
            .Enter(() => { (_comes, _goal) = (true, BarrierInsideDistance); Sound("tolv_barrier"); });
        Dies(Dead).Enter(() => { StayThere(); Opens(); }).At(0.4f, Explode);
    }

    protected override Enum NextMove() => AnyFrom(Run, MainStatus.Hurt);

    private void Shoot(int slot, string cue)
    {
        Sound(cue);
        FireAt(slot, Muzzle);
    }

    // Barriers.

    /// <summary>Lines lead to him from where the poles will be seen.</summary>
    private void Announce()
    {
        Vector3 here = NowPos + 0.6f * Vector3.UnitY;
        Warn(here with { X = MathF.Max(Room.Min.X, here.X - Seen) }, here, LineTime);
        Warn(here with { X = MathF.Min(Room.Max.X, here.X + Seen) }, here, LineTime);
    }

    private void Opens() => (_comes, _goal) = (false, BarrierOutsideDistance);

    /// <summary>Once they are there, they swing to and fro across him.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!InGame) return;
        if (_comes && _distance == _goal) _goal = -_goal;
        float step = (MathF.Abs(_distance) > BarrierInsideDistance ? BarrierSpeed : Swing) * GameLogicUpdateManager.m_fFrameLen;
        _distance = _distance < _goal ? MathF.Min(_goal, _distance + step) : MathF.Max(_goal, _distance - step);
        Place();
    }

    private void Place()
    {
        if (Grounded) _floor = NowPos.Y;
        bool isSeen = MathF.Abs(_distance) < Seen;
        if (_left.SceneObject.IsOn == isSeen) return;
        // They hum until they are gone.
        if (isSeen) Sound("tolv_hum_lp");
        else SoundSource.StopAll();
        foreach (CollideBullet pole in new[] { _left, _right })
        {
            pole.SceneObject.IsOn = isSeen;
            if (isSeen && Hp > 0) Arm(pole, Pole);
            else pole.BackToPool();
        }
    }

    /// <summary>They stay on the ground, also while he leaps.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        float below = _floor - Transform.Position.Y;
        (_left.Transform.LocalPosition, _right.Transform.LocalPosition) = (new(-_distance, below, 0), new(_distance, below, 0));
    }
}
