using static Varno.Content.Bosses.CastOfGalena.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A clay copy of Galena with a hand, a gun and two blades, always from above: shots straight down whose sparks run to both walls, a slash at the top of a leap,
/// and four charges that hang in the room before they burst.
/// </summary>
public sealed class CastOfGalena : ClayCast
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Die }

    private const int Wave = 1, Charge = 2, Down = 3, Runner = 4, Ground = 5, Slash = 6;
    private const int Charges = 4, Downs = 3, Strikes = 4, HighLeap = 18_000, LowLeap = 14_000;
    private const float ChargeEvery = 1, DownEvery = 0.6f, HungTime = 1.5f, Corner = 4, High = 6, Low = 2.5f, AtkSpace = 1.5f, Gathers = 1, Kneels = 1, Short = 2, Farther = 3, Trembles = 0.5f;
    private static readonly Vector3 Foot = new(0, 0.4f, 0), Below = new(1, 0.4f, 0);

    [Part("Blades")] private readonly CollideBullet _blades = null!;
    [Part("Gun")] private readonly Transform _gun = null!;
    [Part("L Blade")] private readonly Transform _left = null!;
    [Part("R Blade")] private readonly Transform _right = null!;

    private readonly Deck<MainStatus> _moves = new(Skill0, Skill1, Skill2, Skill3, Skill4);
    private BulletBase? _wave;

    protected override void OnSpawned()
    {
        _moves.Shuffle();
        _wave = null;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Wields(_gun, Skill1, Skill2);
        Wields(_left, Skill0, Skill4);
        Wields(_right, Skill0, Skill4);
        Enters(Debut);
        Rests(Idle).Enter(() => Body(Touch));
        Reaches([Skill2], up: OnLedge);
        Reaches([Skill3], far: Strikes * AtkSpace);

        Move(Skill0, "skill_02", warns: LoadBlade).At(0.2f, () => _wave = Shoot(Wave, At(Gun), Quarry.Y > NowPos.Y + OnLedge ? Toward(At(Gun)) : Ahead, "cast_cut")).Until(() => Played > 1 && _wave is null or { bIsEnd: true });
        Move(Skill1, "skill_01", warns: LoadGun).Repeats(Charges, ChargeEvery, number => HangUp(Charge, Place(number), HungTime));
        Hangs(Skill2, "skill_03_loop", () => { LeapOver(Room.Center.X, HighLeap); Sound("cast_hop"); }, falls: fall => fall.Enter(ToWall)).Repeats(Downs, DownEvery, _ => ShootDown());
        // She gathers for it, and kneels there for as long afterwards.
        Move(Skill3, "skill_02").Enter(StrikeGround).For(Kneels).Then(2);
        On(Skill3, "skill_02_start").Enter(() => { UpdateDirection(); LoadBlade(); }).Then(3);
        On(Skill3, 3).Enter(MarkGround).For(Gathers).Then(1);
        Hangs(Skill4, "skill_04_loop", () => { LeapOver(Quarry.X - Side * Short, LowLeap); UpdateDirection(); Sound("cast_hop"); }, falls: fall => fall.Enter(() => FallTo(Inside(NowPos.X + Side * Farther))))
            .Strikes(Slash, _blades).Enter(Cut);
        On(Skill4, 2, "landing").Enter(() => { StopX(); UpdateDirection(-Side); }).Then(Idle);

        Dies(Die).Enter(StayThere).At(0.4f, Explode);
    }

    /// <summary>She cuts from the top of a leap, down to whoever stands before her.</summary>
    protected override Vector3 CutFrom => new(1.3f, -0.4f, 0);
    protected override bool IsAiming => CheckActStatus((int)Skill2, 3) || Is(Skill1);

    protected override Enum NextMove() => _moves.Draw();

    /// <summary>One where somebody stands, one in each upper corner, one in the middle.</summary>
    private Vector3 Place(int number) => number switch
    {
        0 => NowPos + Toward(NowPos),
        1 => new(Room.Min.X + Corner, Room.Min.Y + High, 0),
        2 => new(Room.Max.X - Corner, Room.Min.Y + High, 0),
        _ => new(Room.Center.X, Room.Min.Y + Low, 0),
    };

    private void ShootDown()
    {
        Vector3 from = At(Below);
        ShotWay = -Vector3.UnitY;
        Warn(from, GroundBelow(from), DownEvery);
        if (Shoot(Down, from, -Vector3.UnitY, "cast_great_shot") is { } shot) shot.BackCallback = RunOff;
    }

    /// <summary>What has met the floor runs along it, and climbs both walls.</summary>
    private void RunOff(object? ended)
    {
        if (!InGame || Hp < 1 || ended is not BasicBullet { isHitBlock: true } shot) return;
        Vector3 at = new(shot.Transform.Position.X, Room.Min.Y + Foot.Y, 0);
        Sound("cast_run");
        foreach (float end in (float[])[Room.Min.X + 1, Room.Max.X - 1])
            (Fire(Runner, at, new(end - at.X, 0, 0)) as VeskThunderBullet)?.SetEndPos(end);
    }

    /// <summary>It comes down at the wall to which it looks, and turns round.</summary>
    private void ToWall()
    {
        Harmless();
        FallTo(Inside(Side < 0 ? Room.Min.X : Room.Max.X));
        UpdateDirection(-Side);
    }

    private IEnumerable<Vector3> Places()
    {
        for (int i = 0; i < Strikes; i++)
            foreach (int side in (int[])[-1, 1]) yield return NowPos + new Vector3(side * (1 + i * AtkSpace), 0, 0);
    }

    private void MarkGround()
    {
        Sound("cast_load");
        foreach (Vector3 place in Places()) Effect("fxuse_cast_mark", place);
    }

    private void StrikeGround()
    {
        Sound("cast_burst");
        Shake(Trembles);
        foreach (Vector3 place in Places()) Fire(Ground, place + Foot, Vector3.UnitY);
    }
}
