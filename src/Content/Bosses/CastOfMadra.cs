using static Varno.Content.Bosses.CastOfMadra.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A clay copy of Madra. It floats like washing and does everything in order: two shots, for which it takes its time and mends itself, heat that comes up through
/// the floor in four turns, and three flights across the room. Once it is half beaten, the order is another.
/// </summary>
public class CastOfMadra : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Die = 8 }

    private const int Touch = 0, Mends = 1, Shot = 2, Heat = 3, Flight = 4;
    private const int IdleWaitTime = 200, Shots = 2, Flights = 3, Speed = 7500, Sinks = 3000, Squares = 5;
    private const float High = 1.5f, Low = 0.1f, Hangs = 0.9f, Margin = 2.4f, ChargeTime = 1.1f, LineTime = 0.9f, RouteTime = 1.5f, HeatTime = 1;
    private static readonly Vector3 Waist = new(0, 1.2f, 0), Knee = new(0, 0.4f, 0);

    private static readonly MainStatus[] Calm = [Skill0, Skill2, Skill0, Skill2, Skill1], Angry = [Skill1, Skill2, Skill1, Skill0, Skill2, Skill2];
    /// <summary>Of five squares on the floor, those that burn in each turn.</summary>
    private static readonly int[][] Turns = [[0, 2, 4], [1, 3], [2, 3, 4], [0, 1, 2]];

    [Part("Steam")] private readonly CollideBullet _steam = null!;
    [Part("Drips")] private readonly ParticleSystem _drips = null!;
    [Part("Charge")] private readonly ParticleSystem _charge = null!;

    private Vector3 _way;
    private int _step, _left;
    private bool _isAngry;

    public CastOfMadra() => BodySlot = Touch;

    protected override int Pause => IdleWaitTime;

    protected override void OnSpawned()
    {
        (_step, _isAngry, Motion.IgnoreGravity) = (0, false, true);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        On(Debut, 1, "landing").Enter(() => Sound("wash_hang")).Then(2);                                     // washing comes down softly
        Readies("cast_load");
        Rests(Idle).With(_drips).Enter(Stop);

        On(Skill0, "skill_04_start").Enter(() => { _left = Shots; StopFacingMiddle(); }).Then(1);
        On(Skill0, 1, "skill_04_loop").With(_charge).Enter(Steam).For(ChargeTime).Then(3);
        On(Skill0, 3, "skill_04_loop").With(_charge).Enter(Aim).For(LineTime).Then(4);
        On(Skill0, 4, "skill_03_loop").Enter(() => Effect("fxuse_wash_gather", NowPos + Waist)).At(0.2f, Shoot).Then(() => Go(Skill0, --_left > 0 ? 1 : 2));
        On(Skill0, 2, "skill_03_end").Enter(() => _steam.BackToPool()).Then(Idle);

        On(Skill1, "skill_03_start").Enter(() => { _left = 0; StopFacingMiddle(); Sound("wash_fill"); }).Then(1);
        On(Skill1, 1, "skill_04_loop").Enter(Mark).For(LineTime).Then(3);
        On(Skill1, 3, "skill_03_loop").Enter(Burn).For(HeatTime).Then(() => Go(Skill1, ++_left < Turns.Length ? 1 : 2));
        On(Skill1, 2, "skill_03_end").Then(Idle);

        On(Skill2, "skill_02_start").Enter(Foretell).For(RouteTime).Then(1);
        On(Skill2, 1, "run_loop").Trails("clay").Enter(() => Fly(Goal(NowPos, _left))).Until(Arrived).Then(() => Go(Skill2, ++_left < Flights ? 1 : 3));
        On(Skill2, 3, "fall_loop").Trails("wind").Enter(() => Fly(NowPos with { Y = Room.Min.Y + Hangs }, "wash_rise")).Until(Arrived).Then(2);
        On(Skill2, 2, "skill_02_end").Enter(() => { Body(Touch); StopFacingMiddle(); }).Then(Idle);

        // Washing sinks before it lies.
        Dies(Die, "hurt_loop").Enter(() => { _steam.BackToPool(); MoveTo(NowPos with { Y = Room.Min.Y }, Sinks); }).Until(Arrived).Then(1);
        On(Die, 1, "dead").Enter(Stop).At(0.9f, LieDown);
    }

    protected override Enum NextMove()
    {
        MainStatus[] order = _isAngry ? Angry : Calm;
        MainStatus next = order[_step++ % order.Length];
        return IsStale(next) ? order[_step++ % order.Length] : next;
    }

    public override int Hurt(HurtPassParam hit)
    {
        int left = base.Hurt(hit);
        if (!_isAngry && left <= MaxHp / 2) (_isAngry, _step) = (true, _step % Calm.Length);
        return left;
    }

    private void StopFacingMiddle()
    {
        Stop();
        UpdateDirection(NowPos.X > Room.Center.X ? -1 : 1);
    }

    /// <summary>Steam is good for clay, and for whoever of its own stands in it.</summary>
    private void Steam()
    {
        if (_steam.bIsEnd) Help(_steam, Mends);
        Effect("fxuse_wash_steam", NowPos + Waist);
        Sound("wash_steam");
    }

    private void Aim()
    {
        UpdateDirection();
        Vector3 from = NowPos + Waist;
        _way = Toward(from);
        Warn(from, from + _way, LineTime);
    }

    private void Shoot()
    {
        Sound("wash_shot");
        Fire(Shot, NowPos + Waist, _way);
    }

    private IEnumerable<Vector3> Places()
    {
        foreach (int square in Turns[_left]) yield return new(Room.Center.X + (square - Squares / 2) * Room.Width / Squares, Room.Min.Y, 0);
    }

    private void Mark()
    {
        Sound("wash_iron");
        foreach (Vector3 place in Places()) Effect("fxuse_wash_square", place);
    }

    private void Burn()
    {
        Sound("wash_heat");
        foreach (Vector3 place in Places()) Fire(Heat, place + Knee, Vector3.UnitY);
    }

    /// <summary>To the other side each time: first up there, then along the floor.</summary>
    private Vector3 Goal(Vector3 from, int flight) =>
        new(Inside(Room.FarEnd(from.X), Margin), Room.Min.Y + (flight == 0 ? High : Low), 0);

    /// <summary>The lines lead where its hem will fly: whoever sees one over his head is safe below it.</summary>
    private void Foretell()
    {
        Stop();
        _left = 0;
        Vector3 from = NowPos;
        for (int i = 0; i < Flights; i++)
        {
            Vector3 to = Goal(from, i);
            Warn(from + Knee, to + Knee, RouteTime);
            from = to;
        }
    }

    private void Fly(Vector3 goal, string cue = "wash_flight")
    {
        Body(Flight);
        if (goal.X != NowPos.X) UpdateDirection(goal.X > NowPos.X ? 1 : -1);
        MoveTo(goal, Speed);
        Sound(cue);
    }
}
