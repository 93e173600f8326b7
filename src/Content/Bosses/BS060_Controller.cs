using static Varno.Content.Bosses.BS060_Controller.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A clay copy of Celadon with one gun and two sabers. It has moves for those who are far, near or above it, and rocks fall out of its rim. Three times in a fight it
/// leaps at somebody, takes him along through all of its strokes, and lets go of him high up.
/// </summary>
public sealed class BS060_Controller : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Skill7 = 9, Skill8, Die }

    private const int Touch = 0, Shot = 1, Wave = 2, Saber = 3, Around = 4, Needle = 5, Spin = 6, First = 7, Second = 8, Overhead = 9, Rock = 10, Rising = 11;
    private const int FirstWait = 3600, Wait = 100, AfterGrab = 1000, Shots = 2, Needles = 5, Waves = 8, DashSpeed = 15_000, GrabRise = 11;
    private const float Far = 6, TooHigh = 2.5f, Beside = 0.5f, Short = -1.5f, Reach = 2.2f, Again = 0.2f, BurstTime = 0.9f, LineTime = 0.7f, RockFrom = 10, Crash = 2;
    private static readonly Vector3 Gun = new(1.8f, 1.1f, 0), Blade = new(1.8f, 0.9f, 0), Heart = new(0, 1.5f, 0);
    private static readonly VInt3 Spins = new(7200, 14_400, 0), Rises = new(2400, 20_000, 0), Throws = new(3200, 14_000, 0);
    /// <summary>Tenths of its health at which it grabs.</summary>
    private static readonly int[] Grabs = [7, 4, 2];

    [Part("Saber")] private readonly CollideBullet _saber = null!;
    [Part("Around")] private readonly CollideBullet _around = null!;
    [Part("L Fist")] private readonly CatchPlayerTool _hand = null!;

    private readonly Deck<MainStatus> _far = new(Skill0, Skill3, Skill2), _near = new(Skill8, Skill4, Skill5), _above = new(Skill3, Skill5, Skill2);
    private int _grabs, _wait;

    public BS060_Controller() => BodySlot = Touch;

    protected override int Pause => _wait;

    protected override void OnSpawned()
    {
        foreach (Deck<MainStatus> deck in (Deck<MainStatus>[])[_far, _near, _above]) deck.Shuffle();
        (_grabs, _wait) = (0, FirstWait);
        base.OnSpawned();
    }

    protected override void OnGone()
    {
        _hand.ReleaseTarget();
        base.OnGone();
    }

    protected override void Statuses()
    {
        Enters(Debut, Idle);
        Rests(Idle);

        Move(Skill0, "skill_01", warns: () => Load(At(Gun))).Repeats(Shots, 0.5f, _ => Shoot(Shot, At(Gun)));
        On(Skill0, 2, "skill_01_end").Then(Skill1);
        Move(Skill1, "skill_02", warns: () => Load(At(Blade))).Strikes(Saber, _saber).Enter(Cut).At(0.3f, () => Shoot(Wave, At(Blade)));
        Move(Skill2, "skill_04", warns: () => Load(NowPos + Heart)).At(0.2f, () => { Sound("cast_great_shot"); FireFan(Needle, NowPos + Heart, Needles, 0, 180); });
        Move(Skill8, "skill_04", warns: () => { Effect("fxuse_cast_ring", NowPos); Sound("cast_load"); }).Strikes(Around, _around)
            .Enter(() => { Effect("fxuse_cast_burst", NowPos + Heart); Sound("cast_burst"); }).For(BurstTime);

        Hangs(Skill3, "skill_04_loop", () => Leap(Spins)).Strikes(Spin, _around).At(0, () => { Cut(); FireFan(Wave, NowPos + Heart, Waves, 22.5f, 337.5f); });

        RunsUp(Skill4);
        Strokes(Skill4, 3, () => { DropRock(); Go(Skill4, 2); });
        On(Skill4, 2, "skill_02_end").Enter(StopX).Then(Idle);

        RunsUp(Skill5);
        Flies(Skill5, 3, Rises);

        On(Skill7, "jump_start").Enter(() => { UpdateDirection(); Warn(NowPos + Heart, Quarry + Heart, LineTime); }).Then(1);
        On(Skill7, 1, "jump_loop").Enter(() => { LeapTo(Quarry.X, GrabRise); Sound("cast_hop"); }).Each(() => Catches(_hand, Reach))
            .Until(() => _hand.IsCatching || Grounded && Seconds > Again).Then(() => Go(Skill7, _hand.IsCatching ? 3 : 2));
        Strokes(Skill7, 3, () => Go(Skill7, 6));
        Flies(Skill7, 6, Throws);

        Dies(Die).Enter(() => { Motion.IgnoreGravity = false; _hand.ReleaseTarget(); }).At(0.4f, Explode);
    }

    /// <summary>Who stands above it can't be grabbed: that waits until he comes down.</summary>
    protected override Enum NextMove()
    {
        _wait = Wait;
        Vector3 way = Quarry - NowPos;
        bool isAbove = way.Y > TooHigh;
        if (_grabs < Grabs.Length && Hp < MaxHp / 10 * Grabs[_grabs])
        {
            if (isAbove) return Skill5;
            (_grabs, _wait) = (_grabs + 1, AfterGrab);
            return Skill7;
        }
        if (isAbove) return MathF.Abs(way.X) < Beside ? Skill8 : _above.Draw();
        return (MathF.Abs(way.X) > Far ? _far : _near).Draw();
    }

    private void RunsUp(MainStatus status)
    {
        On(status, "run_start").Enter(() => ShowRush(Short)).Then(1);
        Rushes(status, 1, Touch, DashSpeed).Enter(() => Sound("cast_slide")).Then(3);
    }

    /// <summary>Two strokes, and one from above.</summary>
    private void Strokes(MainStatus status, int phase, Action then)
    {
        On(status, phase, "skill_01_loop").Strikes(First, _saber).Enter(() => { StopX(); Cut(); }).Then(phase + 1);
        On(status, phase + 1, "skill_04_loop").Strikes(Second, _saber).Enter(Cut).Then(phase + 2);
        On(status, phase + 2, "skill_02_loop").Strikes(Overhead, _saber).Enter(() => { Cut(); Shake(Crash); }).Then(then);
    }

    /// <summary>Up with a saber ahead, and down again. Whoever is held stays up there.</summary>
    private void Flies(MainStatus status, int phase, VInt3 speed)
    {
        On(status, phase, "jump_loop").Strikes(Rising, _saber).Enter(() => { Leap(speed); Cut(); }).Until(() => Motion.Velocity.y <= 0).Then(phase + 1);
        On(status, phase + 1, "fall_loop").Enter(_hand.ReleaseTarget).Until(() => Grounded).Then(() => { Go(status, 2); Land(); });
        On(status, 2, "landing").Enter(StopX).Then(Idle);
    }

    private void Leap(VInt3 speed)
    {
        Motion.Velocity = speed with { x = Side * speed.x };
        Sound("cast_hop");
    }

    private void Load(Vector3 at)
    {
        Effect("fxuse_cast_load", at);
        Sound("cast_load");
    }

    private void Shoot(int slot, Vector3 from)
    {
        Sound("cast_shot");
        Fire(slot, from, Ahead);
    }

    private void Cut()
    {
        Effect("fxuse_cast_cut", At(Blade));
        Sound("cast_cut");
    }

    private void DropRock()
    {
        Sound("cast_rock");
        if (Fire(Rock, new Vector3(Inside(Quarry.X), MathF.Min(Room.Min.Y + RockFrom, Room.Max.Y - 1), 0), -Vector3.UnitY) is not { } rock) return;
        Warn(rock.Transform.Position, GroundBelow(rock.Transform.Position), LineTime);
        rock.HitCallback = static _ => Shake(Crash);
    }
}
