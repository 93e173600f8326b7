using static Varno.Content.Bosses.CastOfCeladon.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A clay copy of Celadon with one gun and two sabers. It has moves for those who are far, near or above it, and rocks fall out of its rim. Three times in a fight it
/// leaps at somebody, takes him along through all of its strokes, and lets go of him high up.
/// </summary>
public sealed class CastOfCeladon : SaberCast
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Skill7 = 9, Skill8, Die }

    private const int Shot = 1, Wave = 2, Swing = 3, Blast = 4, Needle = 5, Spin = 6, Stroke = 7, Overhead = 8, Rock = 9, Rising = 10, Held = 11;
    private const int FirstWait = 3600, Gathers = 3, Wait = 100, AfterGrab = 1000, Shots = 2, FarMoves = 3, Needles = 5, DashSpeed = 15_000;
    private const float Far = 6, TooHigh = 2.5f, Beside = 0.5f, Short = -1.5f, BurstTime = 0.9f, LineTime = 0.7f, RockFrom = 10, Slant = -0.2f, Crash = 2;
    /// <summary>Tenths of its health at which it grabs.</summary>
    private static readonly int[] Tenths = [7, 4, 2];

    [Part("Gun")] private readonly Transform _gun = null!;
    [Part("L Blade")] private readonly Transform _left = null!;
    [Part("R Blade")] private readonly Transform _right = null!;

    private readonly Deck<MainStatus> _far = new(Skill0, Skill3, Skill2), _near = new(Skill8, Skill4, Skill5), _comes = new(Skill4, Skill5), _above = new(Skill3, Skill5, Skill2);
    private int _grabs, _wait, _shots;
    private BulletBase? _rock;

    protected override int Pause => _wait;
    protected override bool IsAiming => _gun.SceneObject.IsOn;

    /// <summary>On its way up it takes somebody along.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        Saber.HitCallback = _ => { if (Is(Skill5) && Hp > 0) TakeAlong(); };
    }

    protected override void OnSpawned()
    {
        foreach (Deck<MainStatus> deck in (Deck<MainStatus>[])[_far, _near, _comes, _above]) deck.Shuffle();
        (_grabs, _wait, _shots, _rock) = (0, FirstWait, 0, null);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Wields(_gun, Skill0);
        Wields(_left, Skill1, Skill3, Skill4, Skill5, Skill7);
        Wields(_right, Skill1, Skill3, Skill4, Skill5, Skill7);
        Enters(Debut);
        // It waits for long before its first move: something gathers in its hand meanwhile.
        Rests(Idle).Enter(() => Body(Touch)).Times(Gathers, 0.4f, LoadBlade, 0.2f);
        Reaches([Skill8], far: 3);

        Move(Skill0, "skill_01", warns: LoadGun).Repeats(Shots, 0.85f, _ => ShootAlong(Shot, Ahead));
        On(Skill0, 2, "skill_01_end").Then(Skill1);
        Move(Skill1, "skill_02", warns: LoadBlade).Strikes(Swing, Saber).Enter(Cut).At(0.3f, () => Shoot(Wave, At(Blade), Ahead));
        Move(Skill2, "needles", warns: () => Load(NowPos + Heart)).At(0.2f, () => { Sound("cast_great_shot"); FireFan(Needle, NowPos + Heart, Needles, 0, 180); });
        Move(Skill8, "skill_04", warns: () => { Effect("fxuse_cast_ring", NowPos); Sound("cast_load"); }).Strikes(Blast, Around)
            .Enter(() => { Effect("fxuse_cast_burst", NowPos + Heart); Sound("cast_burst"); }).For(BurstTime);
        SpinsAbove(Skill3, Spin, Wave);

        RunsUp(Skill4);
        Strokes(Skill4, 3, Stroke, Overhead, () => Go(Skill4, 2));
        // Its touch would leave the rock nothing to hurt.
        On(Skill4, 2, "skill_02_end").Enter(() => { StopX(); Harmless(); }).At(0.5f, DropRock).Until(() => Played > 1 && _rock is null or { bIsEnd: true }).Then(Idle);
        RunsUp(Skill5);
        Flies(Skill5, 3, Rising, 2400, 20_000);
        Grabs(Skill7, Held, Held, Held);

        Dies(Die).Enter(StayThere).At(0.4f, Explode);
    }

    /// <summary>Who stands above it can't be grabbed: that waits until he comes down.</summary>
    protected override Enum NextMove()
    {
        _wait = Wait;
        Vector3 way = Quarry - NowPos;
        bool isAbove = way.Y > TooHigh;
        if (_grabs < Tenths.Length && Hp < MaxHp / 10 * Tenths[_grabs])
        {
            if (!isAbove)
            {
                (_grabs, _wait) = (_grabs + 1, AfterGrab);
                return Skill7;
            }
            if (!IsStale(Skill5)) return Skill5;
        }
        if (isAbove) return MathF.Abs(way.X) < Beside ? Skill8 : Vary(_above.Draw);
        if (MathF.Abs(way.X) <= Far || way.Y >= OnLedge) return _near.Draw();
        // Whoever keeps away sees each of these once, and then it comes.
        if (_shots++ % (FarMoves + 1) < FarMoves) return _far.Draw();
        return _comes.Draw();
    }

    private void RunsUp(MainStatus status)
    {
        On(status, "run_start").Enter(() => ShowRush(Short)).Then(1);
        Rushes(status, 1, Touch, DashSpeed).Trails("clay").Enter(() => Sound("cast_slide")).Then(3);
    }

    /// <summary>It comes down a little slanted, from behind it.</summary>
    private void DropRock()
    {
        Vector3 to = new(Inside(Quarry.X), Room.Min.Y, 0);
        float high = MathF.Min(RockFrom, Room.Max.Y - 1 - to.Y);
        Vector3 from = new(Inside(to.X + Side * Slant * high), to.Y + high, 0);
        Warn(from, to, LineTime);
        _rock = Shoot(Rock, from, to - from, "cast_rock");
        if (_rock is not null) _rock.HitCallback = static _ => Shake(Crash);
    }
}
