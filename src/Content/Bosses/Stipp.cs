using static Varno.Content.Bosses.Stipp.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Takes everybody's measure, from two corners in turn: above she sews, below she blows and pulls. In between only her cushions are there, each with its own skill.
/// Their rails lead up to her, and elsewhere each time that she calls them alone.
/// </summary>
public sealed class Stipp : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Body_Shoot, Body_Strafe, Body_CallMob, Head_Wind, Head_Throw, Head_CallMob, Dead }

    private const int Touch = 0, Stitch = 1, Seam = 2, Bobbin = 3, FirstCushion = 4, Cushions = 3, Thimble = 7, Shots = 5, Throws = 5, Wind = 6000, Pace = 2200;
    /// <summary>Whom she has drawn so near she holds until she throws. She has room for one, and draws nobody else meanwhile.</summary>
    private const float Near = 1.2f, OverHeads = 1.75f, AtHeads = 1.4f, Step = 1.6f, Aside = 3;
    private const float Stay = 1, LineTime = 0.8f, NextTime = 0.45f, Blows = 5, Pulls = 4, Sews = 3, Works = 4.5f, High = 2.6f, Tall = 2.9f, Sky = 9, FromAngle = 184, ToAngle = 262;
    private static readonly Vector3 Needle = new(1.15f, 1.05f, 0), Plate = new(1.4f, 1, 0);

    /// <summary>From one place to another: how far into the room, and how many steps up. Whoever doesn't come back has pins only ahead; who doesn't work only carries people.</summary>
    private readonly record struct Rail(float From, int Low, float To, int High, bool Returns = true, bool Works = true);

    private static readonly Rail[] Stairs = [new(0, 0, 0.8f, 0), new(0.08f, 1, 0.88f, 1), new(0.16f, 2, 0.96f, 2)];

    /// <summary>What she cuts out when only the cushions work: stairs, three lifts, two that meet below a third one, a slope, and a belt that crosses itself.</summary>
    private static readonly Rail[][] Patterns =
    [
        Stairs,
        [new(0.15f, 0, 0.15f, 2, Works: false), new(0.5f, 2, 0.5f, 0), new(0.85f, 0, 0.85f, 2)],
        [new(0, 1, 0.36f, 1, Returns: false, Works: false), new(0.5f, 2, 0.5f, 1), new(1, 1, 0.64f, 1, Returns: false)],
        [new(0.9f, 0, 0.7f, 0, Works: false), new(0.4f, 1, 0.6f, 1), new(0.1f, 2, 0.3f, 2)],
        [new(1, 0, 0.2f, 2, Works: false), new(0, 1, 1, 1), new(0, 2, 0.8f, 0)],
    ];

    [Part("Mouth")] private readonly CatchPlayerTool _mouth = null!;

    private readonly List<StippCushion> _cushions = [];

    private Vector3 _aim;
    private int _stitches;

    public Stipp() => BodySlot = Touch;

    protected override int Pause => 400;

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromNothing(Debut, "stipp_come");
        Rests(Idle).Enter(Leave);

        // Each stitch is for whoever comes to her mind.
        Visits(Body_Shoot, "skill_02", Above).Enter(() => { _stitches = 0; Aim(LineTime); }).For(LineTime).Then(4);
        On(Body_Shoot, 4).Enter(Sew).For(0).Then(() => Go(Body_Shoot, ++_stitches < Shots ? 5 : 3));
        AimsAnew(Body_Shoot, 5, 6);
        On(Body_Shoot, 6, "skill_02_loop").Enter(() => Aim(NextTime)).For(NextTime).Then(4);
        Visits(Body_Strafe, "skill_05", Above).Enter(() => Warn(Tip, Tip + 7 * Way(0), LineTime)).For(LineTime).Then(4);
        On(Body_Strafe, 4, "skill_05_loop").Enter(() => Sound("stipp_seam")).Spends(Seam, () => Fire(Seam, Tip, Way(Seconds / Sews))).Until(() => Seconds > Sews).Then(3);

        Visits(Head_Wind, "skill_03", Below0).Enter(() => Breathe(Wind)).Until(() => Seconds > Blows).Then(() => { RaiseWind(0); Go(Head_Wind, 3); });
        Visits(Head_Throw, "skill_03", Below0).Enter(() => { Harmless(); Breathe(-Wind); }).Each(() => { if (Catches(_mouth, Near)) RaiseWind(0); }).Until(() => Seconds > Pulls).Then(() => { RaiseWind(0); Go(Head_Throw, 4); });
        On(Head_Throw, 4, "skill_04_loop").Enter(_mouth.ReleaseTarget).At(0, () => Throw(0)).Times(Throws - 1, 0.6f, () => Throw(Dice.Range(-3, 4)), 0.6f).Until(() => Played > 0.6f * Throws).Then(3);

        foreach (MainStatus call in (ReadOnlySpan<MainStatus>)[Body_CallMob, Head_CallMob])
        {
            On(call).Enter(() => { Call(); Sound("stipp_call"); }).For(Stay).Then(1);
            On(call, 1).Enter(() => _cushions.ForEach(static cushion => { if (cushion is { InGame: true, Works: true }) cushion.Go(StippCushion.MainStatus.Skill); })).For(Works).Then(Idle);
        }
        Dies(Dead).Enter(StayThere).At(0.4f, Explode);
    }

    protected override Enum NextMove() => (Decisions % 4) switch
    {
        0 => Body_CallMob,
        1 => AnyFrom(Head_Wind, Head_CallMob),
        2 => Head_CallMob,
        _ => AnyFrom(Body_Shoot, Body_CallMob),
    };

    protected override VarnoCharacter? NextTarget() => Anybody();

    // Her two corners.

    private Vector3 Above() => new(Inside(Room.Max.X, 1.8f), Room.Min.Y + Math.Min(High, Arena.Sight - Tall), 0);
    private Vector3 Below0() => new(Inside(Room.Min.X, 2.5f), Room.Min.Y, 0);

    private void Leave()
    {
        IsFlying = true;
        Stop();
        FadeAway();
        Recall();
    }

    private Phase Visits(MainStatus visit, string clip, Func<Vector3> corner) => Visits(visit, clip, corner, () =>
    {
        FaceMiddle();
        Call();
        Sound("stipp_come");
    });

    // Above.

    private Vector3 Tip => NowPos + Needle with { X = Side * Needle.X };

    private void Aim(float seconds)
    {
        _aim = Toward(Tip);
        Warn(Tip, Tip + _aim, seconds);
    }

    private void Sew()
    {
        Sound("stipp_stitch");
        if (Fire(Stitch, Tip, _aim) is BasicBullet stitch) stitch.FreeDISTANCE = _aim.Length();
    }

    /// <summary>The seam begins at the far wall and comes nearer.</summary>
    private static Vector3 Way(float share)
    {
        float angle = float.DegreesToRadians(float.Lerp(FromAngle, ToAngle, share));
        return new(SteadyMath.Cos(angle), SteadyMath.Sin(angle), 0);
    }

    // Below.

    private void Breathe(int force)
    {
        RaiseWind(Side * force);
        Sound("stipp_blow");
    }

    private void Throw(int beside)
    {
        Sound("stipp_throw");
        Effect("fxuse_stipp_throw", At(Plate));
        Drop(Dice.Range(0, 2) == 0 ? Bobbin : Thimble, new(Inside(Quarry.X + beside * 1.5f, 0.6f), Room.Min.Y + Sky, 0), LineTime);
    }

    // Cushions.

    private void Call()
    {
        Recall();
        // Whoever must run from her has room below the lowest one; at other times its pins are in the way.
        float low = Room.Min.Y + (Is(Body_Shoot) || Is(Head_Throw) ? OverHeads : AtHeads);
        Rail[] rails = Is(Body_CallMob) || Is(Head_CallMob) ? Patterns[Decisions % Patterns.Length] : Stairs;
        for (int i = 0; i < Cushions; i++)
        {
            Rail rail = rails[i];
            Vector3 from = Place(rail.From, rail.Low), to = Place(rail.To, rail.High);
            if (Is(Head_Wind)) (from, to) = (to, from);
            if (Summon(FirstCushion + i, from) is not StippCushion cushion) continue;
            cushion.Works = rail.Works;
            cushion.StartMove(from, to, Pace, rail.Returns);
            _cushions.Add(cushion);
        }

        Vector3 Place(float x, int step) => new(float.Lerp(Room.Min.X + Aside, Room.Max.X - Aside, x), low + Step * step, 0);
    }

    private void Recall()
    {
        foreach (StippCushion cushion in _cushions) if (Exists(cushion) && cushion.InGame) cushion.BackToPool();
        _cushions.Clear();
    }
}
