using static Varno.Content.Bosses.Orsa.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A soup tureen who floats and serves three courses. First come six guests, each from where a drop of soup lands. While there are some, she throws dumplings that
/// split in two; when they are few, or nobody eats, she boils over below somebody, or clears the table of them all.
/// </summary>
public sealed class Orsa : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Die = 7 }

    private const int Touch = 0, Center = 1, Upper = 2, Floor = 3, Purge = 4, Boil = 5, Dumpling = 6, Half = 7, Soup = 8;
    private const int Guests = 6, Boils = 4, Dumplings = 3, Few = 3, MostThrows = 2, Rest = 200;
    private const float Height = 3, ServedIn = 1, Clears = 3, LineTime = 0.8f, Soaked = 2, SoupTime = 6;
    private static readonly Vector3 Rim = new(0, 2.2f, 0);

    /// <summary>Which of nine places are served: four on the floor, two in the middle, three above.</summary>
    private static readonly int[][] Sets = [[0, 2, 4, 5, 6, 8], [0, 1, 2, 6, 7, 8], [0, 1, 2, 3, 4, 5], [0, 1, 2, 3, 6, 8]];

    [Part("Purge")] private readonly CollideBullet _purge = null!;
    [Part("Boil")] private readonly CollideBullet _boil = null!;

    private readonly List<EnemyControllerBase> _guests = [];
    private readonly Deck<int> _menus = new([.. Enumerable.Range(0, Sets.Length)]);
    private int _menu, _served, _boils, _throws;
    private bool _hasServed;
    private float _spot;

    public Orsa() => BodySlot = Touch;

    protected override int Pause => Rest;

    protected override void OnSpawned()
    {
        (_hasServed, _served, _throws, _menu) = (false, 0, 0, 0);
        _menus.Shuffle();
        _guests.Clear();
        Motion.IgnoreGravity = true;
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromNothing(Debut, "orsa_simmer", Height);
        Readies("orsa_ready");
        Rests(Idle).Enter(Stop);
        On(Skill0, "skill_03_start").Enter(() => _served = 0).Then(1);
        On(Skill0, 1, "skill_03_loop").Enter(Pour).For(ServedIn / 2).Then(() => Go(Skill0, ++_served < Guests ? 1 : 2));
        On(Skill0, 2, "skill_03_end").Then(3);
        On(Skill0, 3, "idle_loop").For(SoupTime).Then(() => { _hasServed = true; Go(Idle); });

        On(Skill1, "skill_04_start").Enter(() => { _hasServed = false; Sound("orsa_clear"); Effect("fxuse_orsa_clear", AimPosition); }).For(ServedIn).Then(1);
        On(Skill1, 1, "skill_04_loop").Strikes(Purge, _purge).Enter(() => { Effect("fxuse_orsa_sweep", NowPos with { Y = Room.Min.Y }); ClearTable(); }).For(Clears).Then(2);
        On(Skill1, 2, "skill_04_end").Then(Idle);

        On(Skill2, "skill_02_start").Enter(() => { UpdateDirection(); (_hasServed, _boils) = (false, 0); }).Then(1);
        On(Skill2, 1, "skill_02_loop").Enter(MarkSpot).For(LineTime).Then(3);
        On(Skill2, 3, "skill_02_loop").Strikes(Boil, _boil).Enter(BoilOver).For(LineTime / 2).Then(() => Go(Skill2, ++_boils < Boils ? 1 : 2));
        On(Skill2, 2, "skill_02_end").Then(Idle);

        Move(Skill3, "skill_01").Enter(() => _hasServed = false).Times(Dumplings, 1, ThrowDumpling, 0.25f).Until(() => Played > Dumplings);
        Dies(Die).Enter(() => { Stop(); ClearTable(); }).At(0.4f, Explode);
    }

    protected override Enum NextMove()
    {
        int here = _guests.Count(static guest => guest is { InGame: true, Hp: > 0 });
        if (!_hasServed && here < Guests)
        {
            _menu = _menus.Draw();
            return Skill0;
        }
        if (here >= Few && ++_throws <= MostThrows) return Skill3;
        _throws = 0;
        return DistanceX(Target!) > 3 ? Skill2 : Skill1;
    }

    /// <summary>What she serves next.</summary>
    protected override void PassStance(StateText state) => _menu = state.Pass(_menu);

    private Vector3 Place(int number) => number switch
    {
        < 4 => new(Room.Min.X + Room.Width * (number + 1) / 5, Room.Min.Y + 1.5f, 0),
        < 6 => new((Room.Min.X + Room.Max.X) / 2 + (number == 4 ? 2 : -2), Room.Min.Y + 4, 0),
        _ => new(Room.Min.X + Room.Width * (number - 5) / 4, Room.Min.Y + 5, 0),
    };

    /// <summary>Whatever was ordered for that place comes out where the drop ends, also at somebody whom it meets on its way.</summary>
    private void Pour()
    {
        int place = Sets[_menu][_served], slot = place < 4 ? Floor : place < 6 ? Center : Upper;
        Vector3 from = NowPos + Rim, to = Place(place);
        Effect("fxuse_orsa_serve", from);
        Sound("orsa_pour");
        if (Fire(Soup, from, to - from) is not BasicBullet drop) return;
        drop.FreeDISTANCE = Vector3.Distance(from, to);
        drop.BackCallback = _ => { if (InGame && Hp > 0) SummonForAll(slot, drop.Transform.Position with { Z = 0 }); };
    }

    /// <summary>One who has fallen may come again, as another one.</summary>
    protected override void Welcome(EnemyControllerBase mob)
    {
        _guests.Remove(mob);
        _guests.Add(mob);
    }

    private void ClearTable()
    {
        foreach (EnemyControllerBase guest in _guests)
            if (guest is { InGame: true, Hp: > 0 }) guest.Kill();
        _guests.Clear();
    }

    private void MarkSpot()
    {
        if (Target is { } prey && Exists(prey)) TargetPos = prey.Controller.LogicPosition;
        _spot = Inside(TargetPos.vec3.X);
        Warn(new(_spot, Room.Min.Y, 0), new(_spot, Room.Min.Y + Height + 2, 0), LineTime);
        Effect("fxuse_orsa_serve", NowPos + Rim);
        Sound("orsa_simmer");
    }

    /// <summary>Who stands there has soup in his shoes; a guest doesn't survive it.</summary>
    private void BoilOver()
    {
        _boil.Transform.Position = new(_spot, Room.Min.Y, 0);
        Effect("fxuse_orsa_boil", _boil.Transform.Position);
        Sound("orsa_boil");
        foreach (EnemyControllerBase guest in _guests)
            if (guest is { InGame: true, Hp: > 0 } && MathF.Abs(guest.Transform.Position.X - _spot) < Soaked) guest.Kill();
    }

    private void ThrowDumpling()
    {
        Sound("orsa_throw");
        if (FireAt(Dumpling, NowPos + Rim) is BasicBullet dumpling)
            dumpling.BackCallback = ended =>
            {
                if (!InGame || Hp < 1 || ended is not BasicBullet whole) return;
                Vector3 at = whole.Transform.Position;
                at.Y = MathF.Max(at.Y, Room.Min.Y + 0.95f);
                Fire(Half, at, -Vector3.UnitX);
                Fire(Half, at, Vector3.UnitX);
            };
    }
}
