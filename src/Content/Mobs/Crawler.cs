using static Varno.Content.Mobs.Crawler.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Walks along the surface that it clings to, and runs after whoever it sees. Over a hero's head it lets go of the ceiling.</summary>
public abstract class Crawler : ClingingEnemy
{
    public enum MainStatus { Idle, Fall = 2, Walk, Atk }

    private const int WalkSpeed = 4000, RunSpeed = 5000, Waits = 1, Room = 4;
    /// <summary>Milliseconds that it stays at somebody, at least.</summary>
    private const int Bites = 500;
    private const float Hangs = 0.5f, Below = 5;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    private bool _isWaiting;

    protected Crawler() => AimPoint = new(0, 0.5f, 0);

    protected override void OnSpawned()
    {
        base.OnSpawned();
        bDeadShock = false;
        Arm(_body, 0);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Rest).Until(static () => true).Then(Walk);
        On(Fall, "idle_loop").Enter(Stop).For(Hangs).Then(1);
        On(Fall, 1, "fall_loop").Enter(LetGo).Until(() => Grounded).Then(2);
        On(Fall, 2, "landing").Enter(Land).Then(Idle);
        On(Walk, "run_loop").Sounds("gecko_steps").Enter(() => _isWaiting = false).Each(Hunt);
        On(Walk, Waits, "idle_loop").Enter(() => _isWaiting = true).Each(Hunt);
        On(Atk, "idle_loop").Enter(Rest).Until(() => AiTimer.GetMillisecond() > Bites && !TouchesHero()).Then(Idle);
    }

    protected void Rest() => Creep(0);

    private void Land()
    {
        Rest();
        UpdateDirection();
        PlaySE("BossSE02", "bs016_jadrer04");
    }

    /// <summary>Who can't be reached along this surface is waited for at its end. If wind or water carries it off meanwhile, it goes on once that takes some steps.</summary>
    private void Hunt()
    {
        bool hunts = Target is { } prey && Exists(prey) || Seek();
        int speed = hunts && Surface != WallSide.Up ? RunSpeed : WalkSpeed;
        int room = _isWaiting ? Room * speed : speed;
        bool isThere = hunts && IsAt(Target!, room);
        if (hunts && !isThere) UpdateDirection();
        bool goesOn = !isThere && GoesOn(room);
        // Where it comes down no floor is ahead on either side.
        if (!hunts && !goesOn && (Surface != WallSide.Down || Grounded)) UpdateDirection(-Side);
        Creep(hunts && !goesOn ? 0 : speed);
        if (TouchesHero()) Go(Atk);
        else if (Surface == WallSide.Up && !Motion.IsOverPit && Physics2D.Ray(new(NowPos.X, NowPos.Y), -Vector2.UnitY, Below, targetMask).Found) Go(Fall);
        else if (_isWaiting != (hunts && !goesOn)) Go(Walk, _isWaiting ? 0 : Waits);
    }
}
