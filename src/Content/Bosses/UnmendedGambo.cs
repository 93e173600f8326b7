using Varno.Content.Mobs;
using static Varno.Content.Bosses.UnmendedGambo.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Gambo before he was mended: a painter who repaints streets unasked. Of his balls of paint black calls somebody, yellow shoots, blue pulls and green bursts.
/// In between he flies to his target, or is suddenly behind it or far away. Once he is half beaten an undercoat of himself helps him.
/// </summary>
public class UnmendedGambo : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Skill6, Die }

    private enum Paint { Black, Green, Yellow, Blue }

    protected const int Touch = 0;
    private const int Yellow = 1, Drip = 2, Black = 3, Helper = 4, Blue = 5, Green = 6, Splash = 7, Ring = 8, Undercoat = 9;
    private const int Casts = 2, MaxEnemyNum = 6, MostOfAKind = 3, DashSpeed = 12_500, FlySpeed = 7500, Suction = 2600, Lift = 700;
    private const int SoonAfter = 20, BlackEvery = 50, YellowEvery = 25, Swells = 10;
    private const float Near = 6, GoneTime = 0.5f, SwellTime = 0.5f, Beyond = 1, LifeTime = 5, Hovers = 0.5f, High = 3.2f, Behind = 3, Corner = 3, Beside = 1.5f, LineTime = 0.9f;
    private static readonly Vector3 Brush = new(1.6f, 2, 0), Heart = new(0, 1.6f, 0);
    private static readonly float[] Splashes = [45, 90, 135];

    [Part("Splash")] private readonly CollideBullet _ring = null!;

    /// <summary>His balls, the ticks until each does something, and where it will.</summary>
    private readonly List<(LocateBullet Ball, Paint Paint, int Left, Vector3 Goal)> _paints = [];
    private readonly int[] _moves = new int[3];
    private GamboUndercoat? _copy;
    private Paint _paint;
    private Vector3 _goal;
    private int _left, _angle, _aside;
    private bool _isEXMode, _moved;

    public UnmendedGambo() => BodySlot = Touch;

    /// <summary>How many balls he paints next.</summary>
    protected virtual int Balls() => Casts;
    protected bool HasPaint => _paints.Count > 0;

    private Vector3 Core => new(Room.Center.X, Room.Min.Y + High, 0);
    private Vector3 Place => Prey?.Transform.Position ?? TargetPos.vec3;

    protected override void OnSpawned()
    {
        _paints.Clear();
        (_copy, _left, _angle, _aside, _isEXMode, _moved) = (null, 0, 140, 130, false, true);
        Dress(IsBoss);
        base.OnSpawned();
        Motion.IgnoreGravity = true;
    }

    /// <summary>He comes in his good clothes, and a mantle over them. He paints in others.</summary>
    private void Dress(bool well)
    {
        if (ModelTransform?.FindDeep("Mantle") is { } mantle) mantle.SceneObject.IsOn = well;
        Look?.UpdateTex(well ? 0 : -1);
    }

    protected override void StartFight()
    {
        Dress(false);
        base.StartFight();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        On(Debut, 1, "landing").Then(2);                                     // paint comes down softly
        On(Debut, 3, "debut").At(0.45f, () => { Dress(false); Effect("fxuse_gambo_mantle", AimPosition); Sound("gambo_gone"); }).Then(StartFight);
        Readies("gambo_ready");
        Rests(Idle).Enter(Stop);

        On(Skill0, "skill_01_start").Enter(Mix).Then(1);
        On(Skill0, 1, "skill_01_loop").At(0.2f, Throw).Then(() => Go(Skill0, --_left > 0 ? 0 : 2));
        On(Skill0, 2, "skill_01_end").Then(Idle);

        Move(Skill1, "skill_04", warns: Gather).Strikes(Ring, _ring).Enter(() => { Effect("fxuse_gambo_ring", NowPos + Heart); Sound("gambo_burst"); });
        Move(Skill2, "run", warns: Aim).Enter(() => { MoveTo(_goal, DashSpeed); Sound("gambo_dash"); }).Until(Arrived);
        On(Skill5, "run_loop").Enter(() => { UpdateDirection(); MoveTo(Inside(Place), FlySpeed); }).Until(Arrived).Then(Idle);

        Moves(Skill4, BehindPrey, Skill1);
        Moves(Skill6, FarCorner, Skill2);

        Move(Skill3, "skill_03").Enter(CallCoat);
        On(Skill3, 2, "skill_03_end").Then(Skill0);

        Dies(Die).Enter(Dry).At(0.4f, Explode);
    }

    /// <summary>Paint runs down where he was, and he is elsewhere; there he goes on at once.</summary>
    protected void Moves(MainStatus status, Func<Vector3> where, MainStatus then)
    {
        On(status, "skill_04_start").Enter(() => { Stop(); UpdateDirection(); }).Then(1);
        On(status, 1, "gone").Enter(() =>
        {
            Run();
            IsAway = true;
            Controller.SetLogicPosition(new VInt3(where()));
            Run();
        }).For(GoneTime).Then(() => { IsAway = false; Go(then); });
    }

    private void Run()
    {
        Effect("fxuse_gambo_gone", NowPos);
        Sound("gambo_gone");
    }

    /// <summary>Paint comes to him from as far as it will splash.</summary>
    private void Gather()
    {
        Effect("fxuse_gambo_gather", NowPos + Heart);
        Sound("gambo_gather");
    }

    /// <summary>It comes inside the room, also from somebody who stands at a wall.</summary>
    private void CallCoat()
    {
        FaceMiddle();
        Vector3 place = NowPos + Beside * Ahead;
        Effect("fxuse_gambo_call", place + Heart);
        Sound("gambo_call");
        Summon(Undercoat, place);
    }

    protected override void Welcome(EnemyControllerBase mob)
    {
        if (mob is GamboUndercoat copy) (_copy, copy.Painter) = (copy, this);
    }

    /// <summary>With whom the flies go that come out of black balls.</summary>
    private protected UnmendedGambo Painter { get => field ?? this; set; }

    /// <summary>He paints, then he moves. Half beaten he moves until he has done one thing three times, and doesn't like to be alone.</summary>
    protected override Enum NextMove()
    {
        if (!_isEXMode && Hp <= MaxHp / 2) _isEXMode = _moved = true;
        if (_moved)
        {
            Array.Clear(_moves);
            _moved = false;
            return _isEXMode && _copy is not { InGame: true, HasHidden: false } ? Skill3 : Skill0;
        }
        int kind = Vector3.Distance(Place, NowPos) < Near && !IsStale(Skill5) ? 0 : 1 + VarnoBattleUtility.Random(0, 2);
        _moved = ++_moves[kind] >= MostOfAKind || !_isEXMode;
        return kind switch { 0 => Skill5, 1 => Skill6, _ => Skill4 };
    }

    private Vector3 Inside(Vector3 place) => new(Inside(place.X), Math.Clamp(place.Y, Room.Min.Y + Hovers, Room.Min.Y + High), 0);

    private Vector3 BehindPrey()
    {
        Vector3 place = Place;
        float way = Behind * (int)(Prey?.direction ?? CharacterDirection.RIGHT), x = place.X - way;
        return Inside(place with { X = Inside(x) == x ? x : place.X + way });
    }

    protected Vector3 FarCorner()
    {
        Vector3 place = Place;
        return new(Inside(Room.FarEnd(place.X), Corner), place.Y > Room.Min.Y + High / 2 ? Room.Min.Y + Hovers : Room.Min.Y + High, 0);
    }

    private void Aim()
    {
        _goal = Inside(Place);
        Warn(NowPos + Heart, _goal + Heart, LineTime);
    }

    // Painting.

    /// <summary>One blue ball at a time is enough for everybody. He turns to where the ball will go.</summary>
    private void Mix()
    {
        Stop();
        if (_left < 1) _left = Balls();
        _paint = (Paint)Dice.Range(0, MixesBlue && !_paints.Exists(static p => p.Paint == Paint.Blue) ? 4 : 3);
        _goal = _paint switch
        {
            Paint.Black => OnCircle(),
            Paint.Blue => Dice.Range(0, 3) switch { 0 => new(Room.Min.X + Corner, Room.Min.Y + 1.5f, 0), 1 => new(Room.Max.X - Corner, Room.Min.Y + 1.5f, 0), _ => Core },
            _ => Place,
        };
        UpdateDirection(_goal.X < NowPos.X ? -1 : 1);
        Effect($"fxuse_gambo_mix_{(int)_paint}", At(Brush));
    }

    /// <summary>Black balls hang around the middle, each elsewhere.</summary>
    private Vector3 OnCircle()
    {
        (float sin, float cos) = SteadyMath.SinCos(_angle * MathF.PI / 180);
        _angle = _angle * 2 % 360;
        return Core + Around * new Vector3(-sin, cos, 0);
    }

    protected virtual bool MixesBlue => true;
    /// <summary>How far from the middle.</summary>
    protected virtual float Around => 2.5f;

    private void Throw()
    {
        Sound("gambo_throw");
        switch (_paint)
        {
            case Paint.Green:
                if (Fire(Green, At(Brush), Ahead) is { } ball) ball.BackCallback = Splatter;
                break;
            case Paint.Yellow: Send(Yellow, Place + 2 * Vector3.UnitY); break;
            default: Send(_paint == Paint.Black ? Black : Blue, _goal); break;
        }
    }

    /// <summary>He turns to where it shall hang.</summary>
    private void Send(int slot, Vector3 to)
    {
        UpdateDirection(to.X < NowPos.X ? -1 : 1);
        if (Fire(slot, At(Brush), to - At(Brush)) is not LocateBullet ball) return;
        ball.LifeTime = LifeTime;
        ball.SetEndPos(to);
        _paints.Add((ball, _paint, 0, default));
    }

    /// <summary>Balls that have arrived do what their colour does until they are dry, whatever he does meanwhile.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!Activate || !InGame || Hp < 1) return;
        for (int i = _paints.Count - 1; i >= 0; i--)
        {
            (LocateBullet ball, Paint paint, int left, Vector3 goal) = _paints[i];
            if (ball.bIsEnd) _paints.RemoveAt(i);
            else if (!ball.isHasArrived) _paints[i] = (ball, paint, SoonAfter, goal);
            else if (paint == Paint.Blue) PullAll(ball.Transform.Position);
            else if (left > 0) _paints[i] = (ball, paint, left - 1, paint == Paint.Yellow && left == Swells ? ShowDrop(ball.Transform.Position with { Z = 0 }) : goal);
            else
            {
                Act(paint, ball.Transform.Position with { Z = 0 }, goal);
                _paints[i] = (ball, paint, paint == Paint.Black ? BlackEvery : YellowEvery, goal);
            }
        }
    }

    /// <summary>A line shows where the next drop falls: to where his prey is now, and a little beyond.</summary>
    private Vector3 ShowDrop(Vector3 from)
    {
        Vector3 way = (Prey is { } hero ? Middle(hero) : TargetPos.vec3) with { Z = 0 } - from, goal = from + way + Beyond * Vector3.Normalize(way);
        Warn(from, goal, SwellTime);
        return goal;
    }

    private void Act(Paint paint, Vector3 at, Vector3 goal)
    {
        if (paint == Paint.Black)
        {
            if (Fight.Now.Foes.Count < MaxEnemyNum) Painter.SummonForAll(Helper, at);
            return;
        }
        Sound("gambo_drop");
        if (Fire(Drip, at, goal - at) is BasicBullet drop) drop.FreeDISTANCE = Vector3.Distance(at, goal);
    }

    protected override void Comes(int slot, Vector3 at, int side) => Summon(slot, at, side, before: mob => (mob as BlotFly)?.SetNextPos(at + NextWay()));

    /// <summary>Each glides to another side of the ball out of which it comes.</summary>
    private Vector3 NextWay()
    {
        (float sin, float cos) = SteadyMath.SinCos(_aside * MathF.PI / 180);
        _aside = _aside * 2 % 360;
        return new(-sin, cos, 0);
    }

    private static void PullAll(Vector3 to)
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            if (hero.Hp < 1 || (to - hero.Transform.Position) with { Z = 0 } is var way && way.Length() < 0.5f) continue;
            way = Vector3.Normalize(way);
            hero.AddForce(new((int)(way.X * Suction), 0, 0));
            hero.AddForceFieldProxy(new(0, (int)(way.Y * Lift), 0));
        }
    }

    private void Splatter(object? ended)
    {
        if (!InGame || ended is not BulletBase ball) return;
        Sound("gambo_burst");
        foreach (float angle in Splashes)
        {
            (float sin, float cos) = SteadyMath.SinCos(angle * MathF.PI / 180);
            Fire(Splash, ball.Transform.Position, new(-sin, cos, 0));
            Fire(Splash, ball.Transform.Position, new(sin, cos, 0));
        }
    }

    /// <summary>Whoever he has called goes with him.</summary>
    protected void Dry()
    {
        Motion.IgnoreGravity = false;
        foreach ((LocateBullet ball, _, _, _) in _paints)
            if (!ball.bIsEnd) ball.BackToPool();
        _paints.Clear();
        if (_copy is { InGame: true, HasHidden: false })
        {
            Effect("fxuse_gambo_gone", _copy.NowPos);
            Sound("gambo_gone");
        }
        DestroyAllSpawnedMob();
    }
}
