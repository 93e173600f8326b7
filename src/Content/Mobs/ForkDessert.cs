using static Varno.Content.Mobs.ForkDessert.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>The dessert: a fork that flies to and fro, stops over a hero, and comes straight down.</summary>
public class ForkDessert : Course
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Move, Skill0 = 3 }

    private const int MoveSpeed = 4000, StabSpeed = 8000;
    private const float MoveLength = 4, ReadyStabTime = 0.5f, IdleTime = 1, Below = 8, Half = 0.4f;

    private Vector3 _start;

    protected override bool Snipes => true;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        (Motion.IgnoreGravity, _start) = (true, NowPos);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).Each(() => { if (Seek()) Decide(Move); });
        On(Move, "run_loop").Enter(() => Advance(MoveSpeed)).Each(LookDown).Until(() => AtWall || (NowPos.X - _start.X) * Side > MoveLength).Then(1);
        On(Move, 1, "idle_loop").Enter(() => { Stop(); UpdateDirection(-Side); }).For(IdleTime).Then(Move);
        On(Skill0, "skill_02_start").Sounds("fork_ready").Enter(Stop).For(ReadyStabTime).Then(1);
        On(Skill0, 1, "skill_02_loop").Enter(Plunge).Until(() => Grounded).Then(2);
        On(Skill0, 2).Enter(Stop).For(IdleTime).Then(3);
        On(Skill0, 3, "idle_loop").Enter(() => Motion.Velocity = new(0, MoveSpeed, 0)).Until(() => NowPos.Y >= _start.Y || Controller.Collisions.above).Then(Idle);
    }

    /// <summary>It comes up again as high as it was.</summary>
    private void Plunge() => (_start.Y, Motion.Velocity) = (NowPos.Y, new(0, -StabSpeed, 0));

    private void LookDown()
    {
        if (CheckHost() && (Sees(Half) || Sees(-Half))) StopFor(Skill0);

        bool Sees(float x) => Physics2D.Ray(new(NowPos.X + x, NowPos.Y), -Vector2.UnitY, Below, targetMask).Found;
    }
}
