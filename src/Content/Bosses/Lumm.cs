using static Varno.Content.Bosses.Lumm.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A chandelier who lights eight candles all over the room himself, and later wants all the light back. Between them he hops on somebody, twice;
/// when he is half burnt down he holds up two glasses, sprays all around and rushes into a wall.
/// </summary>
public class Lumm : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Die }

    private const int Touch = 0, Fan = 1, Candle = 2, Spark = 3, Light = 4, Sideways = 5, Rush = 6, Glass = 7, Ring = 8, Press = 9, Rising = 10;
    private const int Rays = 3, GlassHp = 5, RingTicks = 4, RingStep = 130, DashSpeed = 12_500, Rises = 2000;
    private const float Spread = 25, Far = 5, Climbs = 1, Edge = 1.5f, Ceiling = 7.5f, SprayTime = 3.5f, Hover = 1, Overhead = 1.6f, Across = 2.4f, Farther = 3, High = 3, Burns = 40, Wide = 1.4f;
    private static readonly Vector3 Crown = new(0.65f, 1.2f, 0), Heart = new(0, 2.2f, 0);

    [Part("Press")] private readonly CollideBullet _press = null!;
    [Part("Rush")] private readonly CollideBullet _rush = null!;
    [Part("GlassL")] private readonly Transform _leftGlass = null!;
    [Part("GlassR")] private readonly Transform _rightGlass = null!;
    [Part("GlassLBite")] private readonly CollideBullet _leftBite = null!;
    [Part("GlassRBite")] private readonly CollideBullet _rightBite = null!;

    private readonly Dictionary<int, LocateBullet> _candles = [];
    private readonly List<EnergyBullet> _lights = [];
    private readonly int[] _glasses = new int[2];
    private int _step, _flying, _ringAngle;
    [Tick] private int _nextRing;

    public Lumm() => BodySlot = Touch;

    private bool IsLow => Hp <= MaxHp / 2;

    protected override void OnSpawned()
    {
        _step = 0;
        _candles.Clear();
        _lights.Clear();
        Glasses(false);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("lumm_ready");
        Rests(Idle);
        Move(Skill0, "skill_01").At(0.4f, ShootFan);
        Move(Skill1, "skill_03").At(0.4f, LightCandles);

        // Sparks go to the candles, their light comes home, and then it goes up and to both sides.
        On(Skill2, "skill_03_start").Enter(() => { StopX(); UpdateDirection(); }).Then(1);
        On(Skill2, 1, "skill_03_loop").Enter(SendSparks).Until(() => Seconds > 1 && _flying == 0).Then(3);
        On(Skill2, 3, "skill_03_loop").Enter(() => _lights.ForEach(static light => light.StartShoot())).Until(() => _lights.TrueForAll(static light => light.bIsEnd)).Then(4);
        On(Skill2, 4, "pour_loop").Enter(ShootUp).Then(2);
        On(Skill2, 2, "pour_end").Then(Idle);

        // The first time he comes down with all his weight, the second time he only hops over whoever it is for.
        Move(Skill3, "jump").Enter(() => Hop(Before, 18_000)).Until(() => Motion.Velocity.y <= 0).Then(5);
        Lands(Skill3, On(Skill3, 5, "fall_loop").Strikes(Press, _press));
        On(Skill3, 2, "jump_start").Enter(StopX).Then(3);
        On(Skill3, 3, "jump_loop").Enter(() => Hop(NowPos.X + Across * Side, 9000)).Until(() => Grounded).Then(() => { Land(); Go(Skill3, 4); });
        On(Skill3, 4, "landing").Enter(StopX).Then(Idle);

        Move(Skill4, "skill_04", warns: () => Effect("fxuse_lumm_flares", NowPos + Heart)).Strikes(Rush, _rush).Enter(() => { _ringAngle = Hp % 360; _nextRing = 0; }).Each(Spray).Until(() => Seconds > SprayTime).Then(3);
        On(Skill4, 3, "skill_02_start").Strikes(Rush, _rush).Enter(() => Glasses(true)).Then(4);
        On(Skill4, 4, "skill_02_loop").Strikes(Rush, _rush).Enter(() => { Motion.IgnoreGravity = true; MoveTo(NowPos with { Y = Room.Min.Y + Overhead }, Rises); }).For(Hover).Then(5);
        On(Skill4, 5, "skill_04_loop").Strikes(Rush, _rush).Enter(Dash).Until(() => AtWall || Controller.Collisions.above || Seconds > 3).Then(6);
        On(Skill4, 6, "fall_loop").Enter(Crash).Until(() => Grounded).Then(2);
        Dies(Die).Enter(PutOut).At(0.4f, Explode);
    }

    /// <summary>Always the same round: a hop, something for those who are far, candles or their light, and when he burns low, the glasses.</summary>
    protected override Enum NextMove()
    {
        int step = _step;
        _step = step == 2 && !IsLow || step == 3 ? 0 : step + 1;
        return step switch
        {
            0 => Skill3,
            1 => DistanceX(Target!) > Far ? Skill0 : Skill3,
            2 => _candles.Count == 0 ? Skill1 : Skill2,
            _ => Skill4,
        };
    }

    /// <summary>Just before the wall they turn, and climb it.</summary>
    private void ShootFan()
    {
        Sound("lumm_fan");
        for (int i = 0; i < Rays; i++)
        {
            (float sin, float cos) = SteadyMath.SinCos(i * Spread * MathF.PI / 180);
            (Fire(Fan, NowPos + Crown with { X = Side * Crown.X }, new(Side * cos, sin, 0)) as VeskThunderBullet)?.SetEndPos(Side < 0 ? Room.Min.X + Climbs : Room.Max.X - Climbs);
        }
    }

    private IEnumerable<Vector3> Places()
    {
        float left = Room.Min.X + Edge, right = Room.Max.X - Edge, middle = Room.Center.X, low = Room.Min.Y + Edge, high = Room.Min.Y + Ceiling;
        return [new(left, high, 0), new(left, low, 0), new(middle, high, 0), new(middle, low, 0), new(right, high, 0), new(right, low, 0), new(left, (low + high) / 2, 0), new(right, (low + high) / 2, 0)];
    }

    private void LightCandles()
    {
        Sound("lumm_light");
        int i = 0;
        foreach (Vector3 place in Places())
        {
            if (Fire(Candle, NowPos + Heart, place - NowPos - Heart) is LocateBullet candle)
            {
                candle.LifeTime = Burns;
                candle.SetEndPos(place);
                _candles[i] = candle;
            }
            i++;
        }
    }

    private void SendSparks()
    {
        Sound("lumm_call");
        _flying = 0;
        _lights.Clear();
        foreach (LocateBullet candle in _candles.Values)
        {
            if (candle.bIsEnd) continue;
            Vector3 from = NowPos + Heart, way = (candle.Transform.Position - from) with { Z = 0 };
            if (Fire(Spark, from, way) is not BasicBullet spark) continue;
            _flying++;
            spark.FreeDISTANCE = way.Length();
            spark.BackCallback = _ => Answer(candle);
        }
        _candles.Clear();
    }

    /// <summary>A candle has been reached: its light waits there for the way home.</summary>
    private void Answer(LocateBullet candle)
    {
        _flying--;
        if (candle.bIsEnd) return;
        Vector3 at = candle.Transform.Position with { Z = 0 }, way = NowPos + Heart - at;
        candle.BackToPool();
        if (!InGame || Hp < 1) return;
        if (Fire(Light, at, way) is not EnergyBullet light) return;
        light.FreeDISTANCE = way.Length();
        light.BackCallback = _ => { if (InGame && Hp > 0) Sound("lumm_home"); };
        _lights.Add(light);
    }

    private void ShootUp()
    {
        Sound("lumm_rise");
        foreach (int side in (int[])[-1, 1])
            if (Fire(Rising, NowPos + new Vector3(0.4f * side, Quarry.Y > NowPos.Y + OnLedge ? 1.5f : 0.2f, 0), Vector3.UnitY) is { } shot)
                shot.BackCallback = ended => { if (InGame && ended is BulletBase up) Fire(Sideways, up.Transform.Position with { Z = 0 }, new(up.Transform.Position.X > NowPos.X ? 1 : -1, 0, 0)); };
    }

    /// <summary>A step before whoever he hops on. Who stands right below him is left behind.</summary>
    private float Before => (TargetPos.vec3.X - NowPos.X) * Side < 1 ? NowPos.X + Farther * Side : TargetPos.vec3.X - Side;

    private void Hop(float x, int rise)
    {
        LeapTo(x, rise);
        Sound("lumm_hop");
    }

    private void Spray()
    {
        if (GameLogicUpdateManager.GameFrame < _nextRing) return;
        _nextRing = GameLogicUpdateManager.GameFrame + RingTicks;
        _ringAngle = (_ringAngle + RingStep) % 360;
        (float sin, float cos) = SteadyMath.SinCos(_ringAngle * MathF.PI / 180);
        Sound("lumm_spark");
        Fire(Ring, NowPos + Heart + Wide * new Vector3(cos, sin, 0), new(cos, sin, 0));
    }

    /// <summary>Level, over whoever stays on the floor, unless somebody is well above him.</summary>
    private void Dash()
    {
        UpdateDirection();
        Vector3 way = Toward(NowPos + Heart);
        Motion.Velocity = new VInt3((way.Y + Heart.Y > High ? Vector3.Normalize(way) : Ahead) * (DashSpeed * 0.001f));
        Sound("lumm_dash");
    }

    private void Crash()
    {
        (Motion.Velocity, Motion.IgnoreGravity) = (VInt3.zero, false);
        Glasses(false);
        Sound("frim_bump");
        Shake(1);
    }

    private bool HasGlasses => Array.Exists(_glasses, static left => left > 0);

    private void Glasses(bool on)
    {
        if (on != HasGlasses) Sound(on ? "lumm_glass_lp" : "lumm_glass_stop");
        (_leftGlass.SceneObject.IsOn, _rightGlass.SceneObject.IsOn) = (on, on);
        Array.Fill(_glasses, on ? GlassHp : 0);
        foreach (CollideBullet bite in (CollideBullet[])[_leftBite, _rightBite])
            if (on) Arm(bite, Glass);
            else bite.BackToPool();
    }

    /// <summary>A glass takes five hits for him, whatever they weigh.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        if (hit.nSubPartID is not (1 or 2) || Hp < 1) return base.Hurt(hit);
        hit.IsBorne = true;
        if (--_glasses[hit.nSubPartID - 1] < 1)
        {
            (hit.nSubPartID == 1 ? _leftGlass : _rightGlass).SceneObject.IsOn = false;
            (hit.nSubPartID == 1 ? _leftBite : _rightBite).BackToPool();
            if (!HasGlasses) Sound("lumm_glass_stop");
        }
        return Hp;
    }

    protected override void OnGone()
    {
        Glasses(false);
        base.OnGone();
    }

    private void PutOut()
    {
        StayThere();
        Glasses(false);
        foreach (BulletBase light in _candles.Values.Concat<BulletBase>(_lights))
            if (!light.bIsEnd) light.BackToPool();
    }
}
