using static Varno.Content.Bosses.Bram.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Weeds out visitors with four vines: along marked lines, at whoever is nearest, and with seeds that follow. When he sulks he puts his lid on, and nothing gets in.</summary>
public class Bram : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Beams = 3, Thorns, Seeds, Dead = 7 }

    private const int Touch = 0, Thorn = 1, Beam = 2, Seed = 3, Groups = 4, Moves = 3;
    /// <summary>The vines shoot ten times a second; so often it would be a rattle that covers the whole fight.</summary>
    private const int WhipEvery = 3;
    private const float LineTime = 1, Sky = 9, LidTime = 0.22f, VineTime = 0.4f, Behind = 2, Rim = 2.3f, Spread = 20 * MathF.PI / 180;
    /// <summary>Where his vines end, beside him. He holds them high when he whips: there is room below, between two spots.</summary>
    private static readonly Vector3[] Vines = [new(-1.7f, 1, 0), new(-1.8f, 2.7f, 0), new(1.8f, 2.7f, 0), new(1.7f, 1, 0)],
        High = [new(-2.2f, 4.3f, 0), new(-1.2f, 4.6f, 0), new(1.2f, 4.6f, 0), new(2.2f, 4.3f, 0)];

    [Part("Bip")] private readonly Transform _pot = null!;
    [Part("Lid")] private readonly Transform _lid = null!;
    [Part("Bed")] private readonly Transform _bed = null!;
    [Part("Bud 1")] private readonly Transform _farLeft = null!;
    [Part("Bud 2")] private readonly Transform _left = null!;
    [Part("Bud 3")] private readonly Transform _right = null!;
    [Part("Bud 4")] private readonly Transform _farRight = null!;
    [Part("Vines")] private readonly CollideBullet _vines = null!;

    private readonly Deck<MainStatus> _others = new(Thorns, Seeds);
    private readonly Vector3[] _spots = new Vector3[Vines.Length];
    private int _volleys;
    private Vector3 _seat;
    /// <summary>How much of its way the lid has gone.</summary>
    private float _lifted;
    /// <summary>How far his vines are out of the pot, and up.</summary>
    private float _grown, _raised;

    /// <summary>In one of his forms he keeps his lid open.</summary>
    private bool Sulks => AiState != AI_STATE.mob_003;

    public Bram() => BodySlot = Touch;

    private bool IsOpen { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        _lid.SetParent(_pot, keepWorld: false);
        _seat = _lid.LocalPosition;
    }

    protected override void OnSpawned()
    {
        _others.Shuffle();
        _grown = _raised = 0;
        IsOpen = !Sulks;
        ShowLid(_lifted = IsOpen ? 1 : 0);
        base.OnSpawned();
    }

    /// <summary>Whoever leans on his vines feels them.</summary>
    protected override void StartFight()
    {
        base.StartFight();
        Arm(_vines, Touch);
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromNothing(Debut, "bram_grow");
        Readies("bram_ready");
        Rests(Idle);
        Salvo(Beams, "skill_02", Beam, Strike, Mark).Then(() => { Go(Beams, 2); TurnLid(); });
        Salvo(Thorns, "skill_04", Thorn, Sting);
        Salvo(Seeds, "skill_03", Seed, Sow);
        Dies(Dead).Enter(() => IsOpen = true).At(0.4f, Explode);
    }

    /// <summary>Shoots as often, and as fast, as the row of a slot says.</summary>
    private Phase Salvo(MainStatus status, string clip, int slot, Action shoot, Action? warns = null) => Move(status, clip, warns: warns).Enter(() => _volleys = 0).Each(() =>
    {
        SKILL_TABLE row = EnemyWeapons[slot].BulletData!;
        if (_volleys >= Math.Max(1, row.n_MAGAZINE) || AiTimer.GetMillisecond() < _volleys * row.n_FIRE_SPEED) return;
        _volleys++;
        shoot();
    }).Until(() => _volleys >= Math.Max(1, EnemyWeapons[slot].BulletData!.n_MAGAZINE) && Played > 1);

    /// <summary>The whip turns his lid. He does both others between two of them, so nobody meets a lid that has hardly opened, or stays shut.</summary>
    protected override Enum NextMove() => Decisions % Moves == 0 ? Beams : _others.Draw();

    protected override void PassStance(StateText state) => IsOpen = state.Pass(IsOpen);

    private Vector3 Tip(int vine) => NowPos + Vines[vine];
    private Vector3 Raised(int vine) => NowPos + High[vine];

    /// <summary>Every fourth spot of the floor, from wall to wall; each vine has one.</summary>
    private void Mark()
    {
        CallCompany(every: 15);
        int group = Dice.Range(0, Groups);
        for (int i = 0; i < Vines.Length; i++)
        {
            _spots[i] = new(Room.Min.X + Room.Width * (i * Groups + group + 0.5f) / (Groups * Vines.Length), Room.Min.Y, 0);
            Warn(Raised(i), _spots[i], LineTime);
        }
    }

    private void Strike()
    {
        if (_volleys % WhipEvery == 1) Sound("bram_whip");
        for (int i = 0; i < Vines.Length; i++) Fire(Beam, Raised(i), _spots[i] - Raised(i));
    }

    /// <summary>At whoever is nearest by then.</summary>
    private void Sting()
    {
        Target = NearestOfAll;
        Sound("bram_thorn");
        for (int i = 0; i < Vines.Length; i++) FireAt(Thorn, Tip(i));
    }

    private void Sow()
    {
        float angle = Spread * (Dice.Range(-100, 101) / 100f);
        Sound("bram_seed");
        Fire(Seed, NowPos + Vines[Side < 0 ? 1 : 2], new(Side * SteadyMath.Cos(angle), SteadyMath.Sin(angle), 0));
    }

    private void TurnLid()
    {
        if (!Sulks) return;
        IsOpen = !IsOpen;
        Sound(IsOpen ? "bram_open" : "bram_shut");
        Effect("fxuse_bram_lid", _pot.Position + _seat);
    }

    private void ShowLid(float lifted)
    {
        _lid.SceneObject.IsOn = lifted < 1;
        _lid.LocalPosition = _seat + new Vector3(0, Sky * lifted * lifted, 0);
    }

    /// <summary>He flings it up out of sight, and it comes down on him again.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame) return;
        float step = GameTime.Delta / LidTime;
        ShowLid(_lifted = Math.Clamp(_lifted + (IsOpen ? step : -step), 0, 1));
        GrowVines(GameTime.Delta / VineTime);
    }

    /// <summary>They come out behind him when his fight begins, end where thorns and seeds leave them, and go in again when he falls: no vine outlives the pot.</summary>
    private void GrowVines(float step)
    {
        _grown = Math.Clamp(_grown + (Is(Debut) || Is(Dead) ? -step : step), 0, 1);
        _raised = Math.Clamp(_raised + (Is(Beams) ? step : -step), 0, 1);
        _bed.Position = NowPos + new Vector3(0, Rim, Behind);
        ReadOnlySpan<Transform> buds = [_farLeft, _left, _right, _farRight];
        for (int i = 0; i < buds.Length; i++) buds[i].Position = Vector3.Lerp(_bed.Position, Vector3.Lerp(Tip(i), Raised(i), _raised) with { Z = Behind }, _grown);
    }

    /// <summary>Nothing gets through the lid.</summary>
    public override bool IsGuarded(Vector3 way) => !IsOpen;
    public override Transform ClosedBy => _lid;
}
