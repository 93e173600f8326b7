using static Varno.Content.Bosses.Pell.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Scales who weigh their guests, and never leave their place. They send both pans, put heavy weights where somebody stands and throw the last one against the walls,
/// and let small ones think again.
/// </summary>
public class Pell : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Die = 10 }

    private const int Small = 0, Heavy = 1, Pan = 2, Weights = 5, Slams = 2, Shots = 3;
    /// <summary>Milliseconds in which a weight that comes down hurts.</summary>
    private const long Settles = 400;
    private const float IdleWaitTime = 1000, Apart = 1, Waits = 2, SlamSpeed = 6, Half = 1.1f, Overhead = 2.6f, AtWallWithin = 0.4f, TooHigh = 3, PanHeight = 3, Least = 1.5f, Crash = 2, Tilt = 4, MostTurn = 12, FarAside = 5;
    private static readonly Vector3 Top = new(0, 3.6f, 0);

    [Part("Beam")] private readonly Transform _beam = null!;
    [Part("Glow")] private readonly ParticleSystem _glow = null!;

    private readonly Deck<MainStatus> _moves = new(Skill0, Skill1, Skill2, Skill3);
    private readonly List<SentPart> _weights = [];
    private readonly List<CollideBullet> _blows = [];
    private readonly PellPan?[] _pans = new PellPan?[2];
    private Vector3 _spot;
    private int _first, _placed, _slams;

    /// <summary>One may lean on a post.</summary>
    public Pell() => BodySlot = NoBody;

    protected override int Pause => (int)IdleWaitTime;
    private bool PansRest => _pans.All(static pan => pan is not { InGame: true, Rests: false });

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < Weights; i++)
        {
            SceneObject weight = Transform.FindDeep($"Weight{i}")!.SceneObject;
            _weights.Add(weight.GetOrAdd<SentPart>());
            _blows.Add(weight.GetBelow<CollideBullet>(includeOff: true)!);
            weight.IsOn = false;
        }
    }

    protected override void OnSpawned()
    {
        _moves.Shuffle();
        Array.Clear(_pans);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromNothing(Debut, "pell_ready").Enter(HangPans);
        Readies("pell_ready");
        Rests(Idle).Enter(HangPans);

        On(Skill0, "skill_01").Then(1);
        On(Skill0, 1, "idle_loop").Enter(() => { _first = Dice.Range(0, 2); Send(_first, PellPan.MainStatus.Skill0); }).Until(() => HasActed(_first)).Then(2);
        On(Skill0, 2).Enter(() => Send(1 - _first, PellPan.MainStatus.Skill0)).Until(() => PansRest).Then(Idle);

        Weighs(Skill1, 0, PellPan.MainStatus.Skill2);
        Weighs(Skill3, 1, PellPan.MainStatus.Skill1);

        Move(Skill2, "skill_02").With(_glow).Enter(() => Send(Dice.Range(0, 2), PellPan.MainStatus.Skill0)).Times(Shots, 1, ThrowSmall).Until(() => Played > Shots && PansRest);
        Dies(Die).Enter(PutAway).At(0.3f, Explode);
    }

    /// <summary>Heavy weights, one a second, each where somebody stands; and the last one goes on. Every time they are for whoever is nearest then.</summary>
    private void Weighs(MainStatus status, int pan, PellPan.MainStatus errand)
    {
        On(status, "skill_02_start").Enter(() => { (_placed, _slams) = (0, 0); Send(pan, errand); }).Until(() => Played > 1 && HasActed(pan)).Then(6);
        AimsAnew(status, 6, 1);
        On(status, 1, "skill_02_loop").Enter(Mark).For(Apart).Then(() => { Put(); Go(status, _placed < Weights ? 6 : 2); });
        On(status, 2).Enter(Lift).For(Waits).Then(7);
        AimsAnew(status, 7, 3);
        On(status, 3).Enter(Slam).Until(() => _weights[^1].Arrived).Then(4);
        On(status, 4).Enter(() => { Sound("pell_slam"); Shake(Crash); }).For(Apart).Then(() => Go(status, ++_slams < Slams ? 7 : 5));
        On(status, 5, "skill_02_end").Enter(PutAway).Then(8);
        On(status, 8, "idle_loop").Until(() => PansRest).Then(Idle);
    }

    protected override Enum NextMove() => _moves.Draw();

    /// <summary>Both pans come with him, and stay.</summary>
    private void HangPans()
    {
        for (int i = 0; i < _pans.Length; i++)
        {
            if (_pans[i] is not null) continue;
            float x = i == 0 ? Room.Min.X + Half + 1 : Room.Max.X - Half - 1;
            _pans[i] = Summon(Pan, new(x, Room.Min.Y + PanHeight, 0), i == 0 ? 1 : -1) as PellPan;
            _pans[i]?.Hang(NowPos.X, Room.Min.Y);
        }
    }

    private void Send(int pan, PellPan.MainStatus errand) => _pans[pan]?.Do(errand);
    private bool HasActed(int pan) => _pans[pan] is not { InGame: true } one || one.HasActed;

    private Vector3 Place => Target is { } prey && Exists(prey) ? Middle(prey) with { Z = 0 } : TargetPos.vec3;

    private Vector3 Inside(Vector3 at) => new(Math.Clamp(at.X, Room.Min.X + Half, Room.Max.X - Half), MathF.Max(at.Y, Room.Min.Y + Half), 0);

    private void Mark()
    {
        _spot = Inside(Place);
        Effect("fxuse_pell_mark", _spot);
        Sound("pell_mark");
    }

    private void Put()
    {
        if (_placed > 0) Take(_placed - 1);
        _weights[_placed].SceneObject.IsOn = true;
        _weights[_placed].Put(_spot);
        _weights[_placed].Send(_spot, SlamSpeed);
        Arm(_blows[_placed], Heavy);
        _blows[_placed].SetDuration(Settles);
        Effect("fxuse_pell_put", _spot);
        Sound("pell_put");
        _placed++;
    }

    private void Take(int weight)
    {
        _blows[weight].BackToPool();
        _weights[weight].SceneObject.IsOn = false;
    }

    /// <summary>The last one rises until it passes over whoever stays on the floor.</summary>
    private void Lift()
    {
        _blows[^1].BackToPool();
        _weights[^1].Send(_spot with { Y = MathF.Max(_spot.Y, Room.Min.Y + Overhead) }, SlamSpeed);
    }

    /// <summary>Toward whoever it is for, up to the wall; if it lies there already, to the other one.</summary>
    private void Slam()
    {
        Arm(_blows[^1], Heavy);
        Vector3 at = _weights[^1].Place, way = Place - at;
        float ceiling = Room.Min.Y + 8, left = Room.Min.X + Half, right = Room.Max.X - Half, floor = Room.Min.Y + Half;
        if (MathF.Abs(way.X) < MathF.Abs(way.Y) || MathF.Abs(way.Y) > TooHigh) at.Y = Across(at.Y, way.Y, floor, ceiling);
        else at.X = Across(at.X, way.X, left, right);
        _weights[^1].Send(at with { Z = 0 }, SlamSpeed);

        static float Across(float now, float way, float low, float high) =>
            way > 0 ? now > high - AtWallWithin ? low : high : now < low + AtWallWithin ? high : low;
    }

    private void ThrowSmall()
    {
        int left = Shots - (int)Played;
        var to = new Vector3(Room.Max.X - Room.Width / (Shots + 2) * Math.Max(left, 1), Room.Min.Y + Least, 0);
        Sound("pell_throw");
        if (Fire(Small, NowPos + Top, to - NowPos - Top) is not PellBullet weight) return;
        weight.Thinks = 1;
        weight.FlyTo(to);
    }

    private void PutAway()
    {
        for (int i = 0; i < Weights; i++) Take(i);
    }

    /// <summary>The beam shows which pan is lower, and his face whom he weighs.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame && Target is { } guest && Exists(guest)) ModelTransform!.LocalEuler = new(0, 180 - MostTurn * Math.Clamp((guest.Transform.Position.X - NowPos.X) / FarAside, -1, 1), 0);
        if (!InGame || _pans is not [{ InGame: true } left, { InGame: true } right]) return;
        _beam.LocalEuler = new(0, 0, Math.Clamp((left.Transform.Position.Y - right.Transform.Position.Y) * Tilt, -2 * Tilt, 2 * Tilt));
    }
}
