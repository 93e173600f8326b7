using static Varno.Content.Bosses.Osk.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Runs, punches, spins, and leaps: when he lands, hot coals rain from the sky, each along a line that shows where. All of it is for the place where somebody stands, so whoever goes on has little to fear.
/// </summary>
public class Osk : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Run, Jump, Spin, Punch, Dead = 7 }

    private const int Hands = 0, Touch = 1, Belly = 2, Coal = 3;
    private const float Far = 12.76f, Below = 14, LineTime = 2, Reach = 1.9f, ArmsLength = 2.4f, LongestWalk = 2, Highest = 10;
    /// <summary>The last one is for whoever is still there.</summary>
    private const int Blows = 3;
    /// <summary>What is seen when he leaps, lands and spins.</summary>
    private const string TakeOff = "Fire_Flash_000", Landing = "Fire_Explosion_000", Whirls = "fxuse_osk_spin";
    private static readonly Vector3 Foot = new(0.7f, 0, 0), Shoulder = new(1.3f, 2.3f, 0);
    private static readonly Weights<MainStatus> Near = new((Run, 100), (Punch, 250), (Spin, 300), (Jump, 350)), Away = new((Run, 150), (Spin, 350), (Jump, 500));

    [Part("L_hand_collider")] private readonly CollideBullet _left = null!;
    [Part("R_hand_collider")] private readonly CollideBullet _right = null!;
    [Part("L ShootPoint")] private readonly Transform _leftFist = null!;
    [Part("R ShootPoint")] private readonly Transform _rightFist = null!;

    /// <summary>Thousandths a second.</summary>
    [TemplateField] public int MoveSpeed = 10_000, JumpSpeed = 80_000, RunSpeed = 5000;

    public Osk() => BodySlot = Touch;

    protected override void OnCreated()
    {
        base.OnCreated();
        _left.Transform.SetParent(_leftFist, keepWorld: false);
        _right.Transform.SetParent(_rightFist, keepWorld: false);
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("osk_ready");
        Rests(Idle);
        Reaches([Run, Punch], up: OnLedge);
        Attacks(Run, "run", Belly).Enter(() => Advance(RunSpeed)).Until(() => Played > 3 || AtWall);
        Attacks(Punch, "skill_02", Hands).Strikes(Hands, _left, _right).Times(Blows, 1, Smash).Until(() => Played > Blows);
        // He comes up first, and only then lifts his fists.
        On(Punch, "run_loop").Enter(() => { UpdateDirection(); Harmless(); Advance(RunSpeed); }).Until(() => (Quarry.X - NowPos.X) * Side < ArmsLength || AtWall || Seconds > LongestWalk).Then(3);
        On(Punch, 3, "skill_02_start").Enter(StopX).Then(1);
        Attacks(Spin, "skill_04", Hands).Strikes(Hands, _left, _right).Enter(Whirl).Until(() => Played > 3);
        Attacks(Jump, "jump", Belly, "landing").Enter(Leap).Until(() => Grounded).Then(Pound);
        Cracks(Dies(Dead));
    }

    /// <summary>One shoulder bursts after the other, then all of him.</summary>
    protected void Cracks(Phase end) => end.At(0.05f, () => Crack(-1)).At(0.35f, () => Crack(1)).At(0.8f, Explode);

    /// <summary>Running into him hurts as much as the move itself, not at all while he only threatens, and little when it is over.</summary>
    private Phase Attacks(MainStatus move, string name, int slot, string? ending = null)
    {
        Phase act = Move(move, name, ending, Harmless).Enter(() => Body(slot));
        act.Then(() => Ends(move));
        return act;
    }

    private void Ends(MainStatus move)
    {
        Go(move, 2);
        Body(Touch);
    }

    protected override Enum NextMove()
    {
        Vector3 way = Target!.Transform.Position - NowPos;
        return Vary(MathF.Abs(way.X) > Far || way.Y < -Below ? Away : Near);
    }

    /// <summary>Both fists come down before him.</summary>
    private void Smash()
    {
        Effect("fxuse_osk_smash", NowPos + Reach * Ahead);
        Sound("osk_punch");
        Shake(0.8f);
    }

    private void Whirl()
    {
        Advance(MoveSpeed);
        Effect(Whirls, Transform);
        Sound("osk_spin");
    }

    /// <summary>He comes down where somebody stands now.</summary>
    private void Leap()
    {
        LeapTo(Quarry.X, JumpSpeed);
        CallCompany();
        LeaveGround();
        Sound("osk_leap");
    }

    /// <summary>Coals fall in columns from wall to wall, each down to one of the floors below it; the nearest one falls on whoever he means.</summary>
    protected virtual void Pound()
    {
        // What counts now are the coals.
        Go(Jump, 2);
        Harmless();
        Feet(Landing);
        Sound("osk_rain");
        Shake(1.25f);
        int coals = Dice.Range(5, 11), aimed = Math.Clamp((int)((Quarry.X - Room.Min.X) / Room.Width * coals), 0, coals - 1);
        var floors = new Hit2D[8];
        for (int i = 0; i < coals; i++)
        {
            var from = new Vector2(Room.Min.X + Room.Width * (i + 0.5f) / coals, Room.Min.Y + Dice.Range(6, 12));
            // From so high that it also counts for whom he has just landed on.
            if (i == aimed) from = new(Quarry.X, Room.Min.Y + Highest);
            int found = Physics2D.RayAll(from, -Vector2.UnitY, 200, Layers.Mask("Block", "SemiBlock"), floors);
            if (found == 0 || Fire(Coal, new Vector3(from, 0), -Vector3.UnitY) is not BasicBullet coal) continue;
            int floor = Dice.Range(0, found);
            coal.FreeDISTANCE = i == aimed ? from.Y - Quarry.Y : floors[floor].Distance;
            Warn(new(from, 0), new(from.X, from.Y - coal.FreeDISTANCE, 0), LineTime);
        }
    }

    protected virtual void LeaveGround() => Feet(TakeOff);

    private void Feet(string effect)
    {
        Effect(effect, NowPos - Foot);
        Effect(effect, NowPos + Foot);
    }

    private void Crack(int side) => Effect("FX_BOSS_EXPLODE1", NowPos + Shoulder with { X = side * Shoulder.X });
}
