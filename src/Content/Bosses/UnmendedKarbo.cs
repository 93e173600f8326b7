using static Varno.Content.Bosses.UnmendedKarbo.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Karbo before he was mended: a candle snuffer who puts the town out at nine. He stands guard until he has chosen, from afar and from near in turn:
/// five blades that come one by one, a shot, and three that sway; or a dash with his blade, and a leap to the wall and down from there.
/// </summary>
public class UnmendedKarbo : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Die = 8 }

    private const int Touch = 0, Blade = 1, Cut = 2, Kick = 3, Bullet = 4, Swaying = 5, Upward = 6;
    private const int Blades = 5, Shots = 3, Speed = 18_000, IdleWaitTime = 200;
    private const float FirstBlade = 1, BladeAfter = 0.2f, Spread = 2.4f, Short = 2.2f, Sway = 0.35f, OverHeads = 1.1f, Beat = 1.5f, Grip = 3.4f, Clings = 0.7f, LineTime = 0.9f, Barrel = 1.6f;
    private static readonly Vector3 Above = new(0, 3.2f, 0), Gun = new(2, 0.8f, 0), Elbow = new(1, 1.35f, 0), Waist = new(0, 1, 0), Shoes = new(0, 0.25f, 0);

    [Part("Cut")] private readonly CollideBullet _blade = null!;

    [Part("Cape")] private readonly Transform _cape = null!;
    [Part("Blade")] private readonly Transform _sword = null!;
    [Part("Gun")] private readonly Transform _gun = null!;
    [Part("R Fist")] private readonly Transform _fist = null!;
    [Part("Guard")] private readonly ParticleSystem _guard = null!;

    private readonly Deck<MainStatus> _far = new(Skill0, Skill3, Skill4), _near = new(Skill1, Skill2);
    private Vector3 _goal;
    private int _shots;
    private bool _wasFar;

    public UnmendedKarbo() => BodySlot = Touch;

    /// <summary>One of his forms doesn't fall: he stands there, and has had enough.</summary>
    private bool JustStops => AiState == AI_STATE.mob_001;
    protected override int Pause => IdleWaitTime;

    protected override void OnSpawned()
    {
        _far.Shuffle();
        _near.Shuffle();
        _wasFar = false;
        _cape.SceneObject.IsOn = true;
        base.OnSpawned();
    }

    /// <summary>Cape and shoulder pieces are for the entrance. He fights without them.</summary>
    private void Undress() => _cape.SceneObject.IsOn = false;

    protected override void StartFight()
    {
        Undress();
        base.StartFight();
    }

    protected override void Statuses()
    {
        // His blade guards him, and strikes; for all else he has a gun.
        Wields(_sword, Idle, Skill1, Skill2);
        Wields(_gun, Skill3, Skill4);
        Enters(Debut);
        On(Debut, 3, "debut").At(0.62f, () => { Undress(); Effect("fxuse_karbo_cape", AimPosition); Sound("karbo_dash"); }).Then(StartFight);
        Readies("karbo_ready");
        Rests(Idle).With(_guard).Enter(() => IsInvincible = true);

        Move(Skill0, "skill_04").At(0.2f, Fan);
        Move(Skill3, "skill_01").At(0, Shoot);
        Move(Skill4, "skill_01", warns: () => Sound("karbo_loads")).Enter(() => _shots = Shots).Times(Shots, Beat, ShootSwaying).Until(() => Played > Shots * Beat - 0.4f);

        Move(Skill1, "run", "skill_02_end", () => Aim(Waist, Quarry.X - Side * Short, MathF.Max(0, Quarry.Y - Room.Min.Y), Short)).Trails("smoke").Enter(() => Fly("karbo_dash")).Until(Arrived).Then(3);
        // Whoever stands on a ledge is cut there, and he hangs beside it as long as that takes.
        On(Skill1, 3, "skill_02_loop").Strikes(Cut, _blade).Enter(Strike).Then(() => { Rest(); Go(Skill1, NowPos.Y < Room.Min.Y + OnLedge ? 2 : 4); });
        On(Skill1, 4, "fall_loop").Until(() => Grounded).Then(() => { Go(Skill1, 2); Land(); });

        Move(Skill2, "jump", "landing", () => Aim(Shoes, Side * float.MaxValue, Grip)).Trails("smoke").Enter(() => { Body(Kick); Fly("osk_leap"); }).Until(Arrived).Then(3);
        On(Skill2, 3, "skill_02_start").Enter(() => { Sound("karbo_wall"); UpdateDirection(-Side); Aim(Shoes, TargetPos.vec3.X); }).For(Clings).Then(4);
        On(Skill2, 4, "fall_loop").Trails("smoke").Enter(() => Fly("karbo_dash")).Until(Arrived).Then(() => { Rest(); Go(Skill2, 2); Land(); });

        Dies(Die).Enter(() => { Rest(); if (!Grounded) Go(Die, 2); else if (JustStops) Go(Die, 1); }).At(0.4f, Explode);
        On(Die, 1, "gives_up").At(0.8f, LieDown);
        On(Die, 2, "fall_loop").Enter(Stop).Until(() => Grounded).Then(Die);
    }

    protected override Enum NextMove() => ((_wasFar = !_wasFar) ? _far : _near).Draw();

    /// <summary>Whoever moves has let his guard down.</summary>
    protected override void Begin(int status)
    {
        IsInvincible = false;
        base.Begin(status);
    }

    /// <summary>A line shows where that part of him will fly, and how far he strikes from there.</summary>
    private void Aim(Vector3 part, float x, float height = 0, float strikes = 0)
    {
        _goal = new(Inside(x), Room.Min.Y + height, 0);
        Warn(NowPos + part, _goal + part + strikes * Ahead, LineTime);
    }

    private void Fly(string cue)
    {
        Motion.IgnoreGravity = true;
        MoveTo(_goal, Speed);
        Sound(cue);
    }

    private void Strike()
    {
        Body(Touch);
        Effect("fxuse_karbo_cut", NowPos + Waist);
        Sound("karbo_cut");
    }

    private void Rest()
    {
        Motion.IgnoreGravity = false;
        if (Hp > 0) Body(Touch);
    }

    /// <summary>They hang around him, from one hand over his feet to the other, and come after somebody one after the other.</summary>
    private void Fan()
    {
        Sound("karbo_blades");
        for (int i = 0; i < Blades; i++)
        {
            (float sin, float cos) = SteadyMath.SinCos(MathF.PI * i / (Blades - 1));
            Vector3 from = NowPos + Above, place = from - Spread * new Vector3(cos, sin, 0);
            if (Fire(Blade, from, place - from) is not PellBullet blade) continue;
            blade.SetNextTrackTime(FirstBlade + i * BladeAfter);
            blade.FlyTo(place);
        }
    }

    private bool IsForLedge => Quarry.Y > NowPos.Y + OnLedge;

    /// <summary>Straight ahead, or up to a ledge.</summary>
    private Vector3 Way => IsForLedge ? Vector3.Normalize(Toward(At(Elbow))) : Ahead;

    private Vector3 Muzzle => IsForLedge ? At(Elbow) + Barrel * Way : At(Gun);

    /// <summary>His gun points up there, too.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame) Points((Is(Skill3) || Is(Skill4)) && IsForLedge, At(Elbow) + Way, _fist);
    }

    private void Shoot()
    {
        Sound("karbo_shot");
        Fire(Bullet, Muzzle, Way);
    }

    /// <summary>One over everybody's head, one low, one straight. Where they meet a wall, a spark goes up.</summary>
    private void ShootSwaying()
    {
        Sound("karbo_shot");
        float aside = Side * (_shots-- % Shots) switch { 0 => -Sway, 1 => 0, _ => OverHeads };
        if (Fire(Swaying, Muzzle, Way) is not SiskBullet shot) return;
        shot.Amplitude = aside;
        shot.BackCallback = SendUp;
    }

    private void SendUp(object? ended)
    {
        if (InGame && Hp > 0 && ended is BasicBullet { isHitBlock: true } shot) Fire(Upward, shot.Transform.Position - 0.5f * shot.Direction, Vector3.UnitY);
    }
}
