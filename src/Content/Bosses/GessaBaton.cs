using static Varno.Content.Bosses.GessaBaton.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>One of Gessa's four batons. Thrown, it goes once around her and then flies at somebody; dropped, it comes down on him and stands there for a second.</summary>
public sealed class GessaBaton : SentFoe
{
    public enum MainStatus { Idle, Circle, Out, Down, Ground }

    private const int OutSpeed = 8000, DownSpeed = 26_000;
    private const float Round = 1.1f, Radius = 2, Far = 5, LineTime = 0.7f, Stands = 1;

    private Vector3 _centre, _goal;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Go(Idle);
    }

    public void Throw(Vector3 around)
    {
        _centre = around;
        Go(Circle);
    }

    /// <summary>A line shows where it will come down.</summary>
    public void Drop(Vector3 floor)
    {
        _goal = floor;
        Warn(NowPos, floor, LineTime);
        Go(Down);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop);
        On(Circle, "spin_loop").Hums("cast_baton_lp").Each(Turn).For(Round).Then(1);
        On(Circle, 1, "spin_loop").Enter(() => _goal = AimAt(Seek() ? Middle(Target!) : NowPos + Far * Ahead, LineTime)).For(LineTime).Then(Out);
        On(Out, "spin_loop").Enter(() => { MoveTo(_goal, OutSpeed); PlaySE("BossSE", "cast_slide"); }).Until(Arrived).Then(BackToPool);
        On(Down, "idle_loop").For(LineTime).Then(1);
        On(Down, 1, "idle_loop").Enter(() => { MoveTo(_goal, DownSpeed); PlaySE("BossSE", "cast_cut"); }).Until(Arrived).Then(Ground);
        On(Ground, "stuck_loop").For(Stands).Then(BackToPool);
    }

    private void Turn()
    {
        (float sin, float cos) = SteadyMath.SinCos(AiTimer.GetMillisecond() / (Round * 1000) * 2 * MathF.PI);
        Controller.SetLogicPosition(new VInt3(_centre + Radius * new Vector3(cos, sin, 0)));
    }
}
