using static Varno.Content.Bosses.Vitt.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A kitchen dresser that never moves. Three plates look, each in its own way; two doors close in while a hot pot goes after somebody and a drawer bites.
/// Only these can be hurt, and what is broken doesn't come out again.
/// </summary>
public class Vitt : Dresser
{
    /// <summary>The numbers travel between players. Those of the moves are also those of the parts that make them.</summary>
    public enum MainStatus { Idle, RedEye, GreenEye, BlueEye, Wall, Dead, Debut = 7 }

    /// <summary>Those who come when his doors have shut.</summary>
    private const int BehindDoors = 998;
    private const int Plate = 0, Aimed = 1, Spiral = 2, Pot = 3, Drawer = 4, Parts = 4;
    private const int Spirals = 290, Straight = 50, SpiralStep = 3, Looks = 60, LooksAtOne = 10, Dashes = 3, PotMoves = 6, Slam = 5;
    private const float Slow = 2, Quick = 5, PotSpeed = 3, Rest = 0.5f, PotRest = 1, Level = 1, Beside = 6, PlateSize = 0.7f;
    private static readonly Vector3 Outside = new(4.6f, 2.4f, 0), Heart = new(0, 3, 0);

    [Part("RedPlate")] private readonly VittPart _red = null!;
    [Part("GreenPlate")] private readonly VittPart _green = null!;
    [Part("BluePlate")] private readonly VittPart _blue = null!;
    [Part("Pot")] private readonly VittPart _pot = null!;
    [Part("Drawer")] private readonly VittPart _drawer = null!;
    [Part("L_Edge")] private readonly CollideBullet _leftEdge = null!;
    [Part("R_Edge")] private readonly CollideBullet _rightEdge = null!;

    /// <summary>What isn't broken, and what of it he hasn't shown in this round.</summary>
    private readonly List<MainStatus> _moves = [], _round = [];
    private int _count, _turns, _sweeps;
    private bool _roseLast;

    protected override (float Way, float Seconds) Doors => (7.3f, 3);

    private VittPart PartOf(int number) => number switch { 1 => _red, 2 => _green, 3 => _blue, 4 => _pot, _ => _drawer };

    protected override void OnSpawned()
    {
        _moves.Clear();
        _round.Clear();
        _moves.AddRange([RedEye, GreenEye, BlueEye, Wall]);
        PartHp = [MaxHp / Parts, MaxHp / Parts, MaxHp / Parts, MaxHp / Parts + MaxHp % Parts];
        for (int part = 1; part <= Parts + 1; part++) PartOf(part).Rest(true);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        // Then everything in him takes its place, piece by piece.
        EntersFromNothing(Debut, "vitt_open").Enter(() => Shelve(_count = 0)).Times(Parts + 1, 0.06f, () => Shelve(++_count), 0.1f);
        Readies("vitt_ready");
        Rests(Idle).Enter(() => AllowAutoAim = false);

        // The red one goes where nobody is and turns on the spot.
        Comes(RedEye, _red, Plate, 2);
        On(RedEye, 2).Enter(() => { _count = 0; _red.Way.Send(NowPos + Outside with { X = -Side * Outside.X }, Slow); }).Until(() => _red.Way.Arrived).Then(3);
        On(RedEye, 3).For(Rest).Then(4);
        On(RedEye, 4).Each(ShootSpiral).Until(() => _count >= Spirals).Then(5);
        Goes(RedEye, _red, 5, Slow);

        // The green one stays and looks at somebody, then at somebody else.
        Comes(GreenEye, _green, Plate, 2);
        On(GreenEye, 2).Each(LookAt).Until(() => _count % LooksAtOne == 0).Then(() => Go(GreenEye, _count < Looks ? 3 : 5));
        AimsAnew(GreenEye, 3, 2);
        Goes(GreenEye, _green, 5, Quick);

        // The blue one comes along, three times.
        Comes(BlueEye, _blue, Plate, 2);
        On(BlueEye, 2).Enter(Dash).Until(() => _blue.Way.Arrived).Then(3);
        On(BlueEye, 3).For(Rest).Then(() => Go(BlueEye, ++_count < Dashes ? 4 : 5));
        AimsAnew(BlueEye, 4, 2);
        Goes(BlueEye, _blue, 5, Quick);

        On(Wall, "skill_02_start").With(_leftEdge, _rightEdge).Enter(() => { UpdateDirection(); Slide(true); SlamGuests(); }).Until(() => IsShut).Then(1);
        On(Wall, 1).Enter(() => { (_turns, _sweeps, _roseLast) = (0, 0, false); CallCompany(calls: BehindDoors); Out(_drawer); Out(_pot); Arm(_pot.Bite, Pot); })
            .For(Rest).Then(() => { Arm(_drawer.Bite, Drawer); Go(Wall, 4); });
        On(Wall, 2).Enter(MovePot).Until(() => _pot.Way.Arrived).Then(3);
        On(Wall, 3).For(PotRest).Then(() => Go(Wall, ++_turns < PotMoves ? 4 : 5));
        AimsAnew(Wall, 4, 2);
        On(Wall, 5).Enter(() => _pot.Way.Return(PotSpeed)).Until(() => _pot.Way.Arrived).Then(7);
        On(Wall, 7).For(Rest).Then(() => { Sound("vitt_lid"); Go(Wall, 6); });
        On(Wall, 6).With(_leftEdge, _rightEdge).Enter(() => { _pot.Rest(); _drawer.Rest(); AllowAutoAim = false; Slide(false); SlamGuests(); }).Until(() => IsOpen).Then(Idle);
        Dies(Dead).Enter(() => { (AimTransform, AimPoint) = (Transform, Heart); for (int part = 1; part <= Parts + 1; part++) PartOf(part).Break(); }).At(0.3f, Explode);
    }

    protected override void StartFight()
    {
        Shelve(Parts + 1);
        base.StartFight();
    }

    /// <summary>So many of his parts are there.</summary>
    private void Shelve(int many)
    {
        for (int part = 1; part <= Parts + 1; part++) PartOf(part).SceneObject.IsOn = part <= many;
    }

    /// <summary>His own guests are no thinner than others, but nobody asks them to step aside.</summary>
    private void SlamGuests()
    {
        if (!HasCompany) return;
        Help(_leftEdge, Slam);
        Help(_rightEdge, Slam);
    }

    /// <summary>A plate leaves its shelf, and one sees which one.</summary>
    private void Comes(MainStatus status, VittPart plate, int slot, int next)
    {
        On(status, "skill_02_start").Enter(() => UpdateDirection()).Then(1);
        On(status, 1).Enter(() => { _count = 0; CallCompany(); Out(plate); Arm(plate.Bite, slot); }).For(Rest).Then(next);
    }

    private void Goes(MainStatus status, VittPart plate, int phase, float speed)
    {
        On(status, phase).Enter(() => plate.Way.Return(speed)).Until(() => plate.Way.Arrived).Then(phase + 1);
        On(status, phase + 1).Enter(() => { plate.Rest(); AllowAutoAim = false; }).For(Rest).Then(Idle);
    }

    private void Out(VittPart part)
    {
        part.Come();
        (AimTransform, AimPoint, AllowAutoAim) = (part.Transform, Vector3.Zero, true);
        Sound("vitt_open");
    }

    protected override Enum NextMove()
    {
        _round.RemoveAll(move => !_moves.Contains(move));
        if (_round.Count == 0) _round.AddRange(_moves);
        if (_round.Count == 0) return Idle;
        MainStatus next = _round[VarnoBattleUtility.Random(0, _round.Count)];
        _round.Remove(next);
        return next;
    }

    /// <summary>A decision that comes late may be for a part that is broken by now.</summary>
    protected override void Begin(int status)
    {
        if (status is >= (int)RedEye and <= (int)Wall && !_moves.Contains((MainStatus)status)) return;
        base.Begin(status);
    }

    /// <summary>Two shots back to back; first straight up and down, then round and round.</summary>
    private void ShootSpiral()
    {
        (float sin, float cos) = SteadyMath.SinCos(Math.Max(_count++ - Straight, 0) * SpiralStep * MathF.PI / 180);
        var way = new Vector3(_red.Place.X > NowPos.X ? -sin : sin, cos, 0);
        Fire(Spiral, _red.Place, way);
        Fire(Spiral, _red.Place, -way);
        if (_count % LooksAtOne == 0) Sound("vitt_spark");
    }

    private void LookAt()
    {
        if (_count++ % 2 != 0) return;
        Sound("vitt_spark");
        Vector3 way = TargetPos.vec3 + Vector3.UnitY - _green.Place;
        if (Fire(Aimed, _green.Place, way) is BasicBullet look) look.FreeDISTANCE = way.Length();
    }

    /// <summary>At somebody and past him, but never into the floor.</summary>
    private void Dash()
    {
        Vector3 goal = _blue.Place + Quick * Vector3.Normalize(TargetPos.vec3 + Vector3.UnitY - _blue.Place);
        Sound("vitt_dash");
        _blue.Way.Send(goal with { Y = MathF.Max(goal.Y, Room.Min.Y + PlateSize) }, Quick);
    }

    /// <summary>To somebody's height, then from one side to the other. First it takes a run-up.</summary>
    private void MovePot()
    {
        Vector3 at = _pot.Place, prey = TargetPos.vec3 + Vector3.UnitY;
        Sound("vitt_pot");
        if (MathF.Abs(at.Y - prey.Y) > Level && !_roseLast) (_roseLast, at.Y) = (true, prey.Y);
        else
        {
            _sweeps = _sweeps != 0 ? -_sweeps : MathF.Sign(at.X - prey.X) is var side and not 0 ? side : 1;
            (_roseLast, at.X) = (false, NowPos.X + _sweeps * Beside);
        }
        _pot.Way.Send(at, PotSpeed);
    }

    /// <summary>The dresser itself takes nothing. A part takes what it still can, and all of them together are his health.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        int part = hit.nSubPartID - 1;
        if (part == -1 || !InGame || Hp < 1 && part >= 0 || PartHp is null) return Hp;
        if (part is < 0 or >= Parts) return base.Hurt(hit);
        int most = PartHp[part];
        PartHp[part] -= Math.Min(hit.Weight, most);
        hit.dmg = Math.Min(hit.dmg, most);
        int left = base.Hurt(hit);
        if (PartHp[part] == 0 && left > 0) Lose((MainStatus)(part + 1));
        return left;
    }

    protected override CharacterMaterial? LookOf(int part) => part > 0 ? PartOf(part).Look : base.LookOf(part);

    private void Lose(MainStatus status)
    {
        if (!_moves.Remove(status)) return;
        PartOf((int)status).Break();
        Sound("vitt_break");
        AllowAutoAim = false;
        if (!Is(status)) return;
        if (status == Wall) Go(Wall, 6);
        else Go(Idle);
    }
}
