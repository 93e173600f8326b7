using static Varno.Content.Bosses.ThistleFly.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A thistle fly: winds its way out, and from then on takes one of nine seats in the room, shoots once, and waits. Some go home after five shots.</summary>
public sealed class ThistleFly : PhasedEnemy
{
    public enum MainStatus { Idle, Debut, Skill0, Leaves }

    private const int Touch = 0, Shot = 1, Seats = 9, Speed = 7500, Shots = 5;
    private const float Turns = 90, Widens = 2, Aims = 0.7f, High = 6.5f, Girth = 0.8f, Away = 12;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    private Arena _room;
    private Vector3 _centre;
    private float _angle;
    private int _last, _rank, _shots;

    /// <summary>Whoever sends more of them every few seconds has those that don't stay.</summary>
    private bool GoesHome => AiState == AI_STATE.mob_002;

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, _centre, _angle, _last, _rank, _shots) = (true, NowPos, 0, 160, 1, 0);
        _room = BossController.RoomAround(this);
        Go(Debut);
    }

    /// <summary>How far it turns at first, and which of the seats it likes: 0 is the nearest to its target.</summary>
    public void Begins(int angle, int rank) => (_last, _rank) = (angle, rank);

    protected override void Statuses()
    {
        On(Debut, "run_loop").Strikes(Touch, _body).Each(Wind).Until(() => _angle >= _last).Then(Skill0, 1);
        On(Idle, "idle_loop").Strikes(Touch, _body).Enter(Stop).Each(() => { if (Seek()) Decide(Skill0); });
        On(Skill0, "run_loop").Strikes(Touch, _body).Enter(() => MoveTo(Seat(), Speed)).Until(Arrived).Then(1);
        On(Skill0, 1, "skill_01_start").Strikes(Touch, _body).Enter(Stop).PointsAlong(Aim).For(Aims).Then(2);
        On(Skill0, 2, "skill_01_loop").Strikes(Touch, _body).Enter(Shoot).PointsAlong(Aim).For(GoesHome ? 6 : 5).Then(() => { if (GoesHome && _shots >= Shots) Go(Leaves); else Go(Idle); });
        On(Leaves, "run_loop").Enter(() => MoveTo(NowPos + Away * Vector3.UnitY, Speed)).Until(Arrived).Then(BackToPool);
    }

    private void Wind()
    {
        float step = GameLogicUpdateManager.m_fFrameLen;
        _angle += Turns * step;
        (float sin, float cos) = SteadyMath.SinCos(_angle * (MathF.PI / 180));
        Vector3 at = _centre + new Vector3(Side * cos, sin, 0) * (_angle / Turns * Widens);
        Controller.SetLogicPosition(new VInt3(at with { X = Math.Clamp(at.X, _room.Min.X + Girth, _room.Max.X - Girth) }));
    }

    /// <summary>Three rows of three, sorted by how far they are from its target.</summary>
    private Vector3 Seat()
    {
        Vector3 prey = TargetPos.vec3 + Vector3.UnitY;
        float top = MathF.Min(_room.Max.Y, _room.Min.Y + High);
        return Enumerable.Range(0, Seats).Select(i => new Vector3(
            new[] { _room.Min.X + 2, _room.Center.X, _room.Max.X - 2 }[i % 3], new[] { top - 1.5f, (top + _room.Min.Y) / 2, _room.Min.Y + 1.5f }[i / 3], 0))
            .OrderBy(seat => Vector3.Distance(seat, prey)).ElementAt(Math.Clamp(_rank, 0, Seats - 1));
    }

    private Vector3 Aim() => Target is { } prey && Exists(prey) ? Middle(prey) - NowPos : Side * Vector3.UnitX;

    private void Shoot()
    {
        _shots++;
        if (!Seek()) return;
        UpdateDirection();
        PlaySE("BossSE", "arto_shot");
        Fire(Shot, NowPos, Middle(Target!) - NowPos);
    }
}
