using static Varno.Content.Bosses.CastOfSepion.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A clay copy of Sepion with a paper knife. He dashes and cuts, or leaps and leaves the knife standing there; without it he takes another one, or shuts the book, and all
/// that stand about burst. Half beaten he also steps out of the shadow beside somebody, and lets pages rain.
/// </summary>
public sealed class CastOfSepion : ClayCast
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Skill6, Die }

    private const int Cut1 = 1, Cut2 = 2, Cut3 = 3, Ground = 4, Shadow = 5, Shot = 6, Page = 7, Knife = 8;
    private const int Knives = 3, Pages = 12, DashSpeed = HeroMovement.DashSpeed * 7 / 5, BackSpeed = 4000;
    private const float AIJudgeDisX = 6, Short = -2, LeapTime = 0.3f, Crash = 1.5f, HideTime = 0.4f, ShowTime = 0.7f, ChargeTime = 1, Beside = 2, FromWall = 3, High = 8, PageEvery = 0.1f;
    private static readonly Vector3 Foot = new(1, 0.4f, 0), Books = new(0, 3.4f, 0);

    [Part("Saber")] private readonly CollideBullet _saber = null!;
    [Part("Knife")] private readonly Transform _knife = null!;
    [Part("Aura")] private readonly Transform _aura = null!;

    private readonly List<PaperKnife> _standing = [];
    private int _thrown, _farTimes;
    private bool _hasHit, _hides;

    /// <summary>He is half beaten.</summary>
    private bool IsEX => IsCross;

    private bool HasKnife
    {
        get => _knife.SceneObject.IsOn;
        set => _knife.SceneObject.IsOn = value;
    }

    protected override void OnSpawned()
    {
        (_thrown, _farTimes, _hides, HasKnife) = (0, 0, false, false);
        _standing.Clear();
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        // He has it up his sleeve.
        On(Debut, 3, "debut").Enter(Draw).Then(StartFight);
        Rests(Idle);

        On(Skill0, "run_start").Enter(() => { _hasHit = false; ShowRush(Short, ChargeTime); LoadBlade(); }).For(ChargeTime).Then(1);
        Rushes(Skill0, 1, Touch, DashSpeed).Trails("clay").Enter(() => Sound("cast_slide")).Then(3);
        On(Skill0, 3, "cut_loop").Strikes(Cut1, _saber).Enter(() => { StopX(); Cut(); _saber.HitCallback = _ => _hasHit = true; }).Then(() => Go(Skill0, _hasHit ? 4 : 2));
        On(Skill0, 4, "skill_04_loop").Strikes(Cut2, _saber).Enter(Cut).Then(5);
        On(Skill0, 5, "skill_02_start").Enter(LoadBlade).For(Breath).Then(6);
        On(Skill0, 6, "skill_02_loop").Strikes(Cut3, _saber).Enter(Cut).Then(2);
        On(Skill0, 2, "skill_02_end").Enter(Recover).Then(Idle);

        On(Skill1, "jump_start").Enter(() => { UpdateDirection(); LoadBlade(); }).Then(1);
        On(Skill1, 1, "jump_loop").Enter(() => { Body(Ground); LeapTo(Side > 0 ? MathF.Max(NowPos.X, Quarry.X - 1) : MathF.Min(NowPos.X, Quarry.X + 1), 15_000); Sound("cast_hop"); }).Until(() => Grounded && Seconds > LeapTime).Then(3);
        On(Skill1, 3, "skill_02_loop").Enter(Plant).Then(4);
        On(Skill1, 4, "jump_loop").Enter(() => { Body(Touch); Leap(-BackSpeed, BackSpeed); }).Until(() => Grounded && Seconds > LeapTime).Then(2);
        On(Skill1, 2, "landing").Enter(StopX).Then(Idle);

        Vanishes(Skill2, 0, 1);
        On(Skill2, 1, "idle_loop").Enter(GoBeside).For(ShowTime).Then(3);
        On(Skill2, 3, "skill_02_start").Enter(() => { ShowUp(NowPos); LoadBlade(); }).For(ChargeTime).Then(4);
        On(Skill2, 4, "skill_02_loop").Strikes(Shadow, _saber).Enter(Cut).Then(() => { if (StandsOnFloor) { Recover(); Go(Idle); } else Go(Skill2, 5); });
        Vanishes(Skill2, 5, 6);
        On(Skill2, 6, "idle_loop").Enter(GoHome).For(HideTime).Then(Idle);

        Move(Skill3, "skill_01", warns: Aim).Repeats(() => (IsEX ? 21 : 42, 0.1f), ShootInPairs);
        On(Skill3, 2, "skill_01_end").Then(Skill5);

        Move(Skill4, "skill_03", warns: () => Load(NowPos + Books)).Repeats(Pages, PageEvery, _ => Fire(Page, NowPos + Books + new Vector3(0.1f * Dice.Range(-7, 8), 0, 0), Vector3.UnitY)).Then(3);
        On(Skill4, 3, "skill_03_loop").Enter(WarnOfPages).For(ChargeTime).Then(4);
        On(Skill4, 4, "skill_03_loop").Repeats(Pages, PageEvery, _ => RainPage()).Then(2);
        On(Skill4, 2, "skill_03_end").Then(Skill3);

        Move(Skill5, "skill_03").Enter(Draw);
        Move(Skill6, "skill_02").Enter(ShutTheBook);
        On(Skill6, 2, "skill_02_end").Then(() => Go(IsEX ? Skill4 : Skill3));

        GoesQuietly(Die);
    }

    protected override bool IsAiming => Is(Skill3);

    /// <summary>Half beaten he glows, wherever he can be seen.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        _aura.SceneObject.IsOn = IsEX && !IsAway && Hp > 0;
    }

    protected override Enum NextMove()
    {
        if (_thrown >= Knives) return Skill6;
        if (!HasKnife)
        {
            _farTimes = 0;
            return VarnoBattleUtility.Random(0, 100) > 49 ? Skill6 : Skill5;
        }
        if (ToQuarry < AIJudgeDisX) return Skill1;
        if (_farTimes++ < 2) return IsEX && (_hides = !_hides) ? Skill2 : Skill0;
        _farTimes = 0;
        return Skill1;
    }

    /// <summary>Ten shots, or five, two at a time: one can jump over both, and lands before the next ones.</summary>
    private void ShootInPairs(int beat)
    {
        if (beat % 10 > 1) return;
        ShootAt(Shot);
    }

    protected override void StartFight()
    {
        HasKnife = true;
        base.StartFight();
    }

    // The knife.

    private void Draw()
    {
        HasKnife = true;
        Sound("cast_glaze");
    }

    /// <summary>He leaves it in the ground, which doesn't like that.</summary>
    private void Plant()
    {
        StopX();
        Land();
        Shake(Crash);
        HasKnife = false;
        _thrown++;
        Shoot(Ground, At(Foot), Vector3.UnitY, "cast_burst");
        if (Summon(Knife, At(Foot)) is PaperKnife knife) _standing.Add(knife);
    }

    private void ShutTheBook()
    {
        Sound("cast_knock");
        foreach (PaperKnife knife in _standing)
            if (knife.InGame) knife.SetDead();
        _standing.Clear();
        _thrown = 0;
    }

    // The shadow.

    private void Vanishes(MainStatus status, int phase, int next) => On(status, phase, "idle_loop").Enter(() =>
    {
        Stop();
        Effect("fxuse_cast_gone", NowPos);
        Sound("cast_gone");
        FadeAway();
    }).For(HideTime).Then(next);

    /// <summary>At his back, unless a wall is there. Dust shows where.</summary>
    private void GoBeside()
    {
        Vector3 place = Quarry;
        int side = (int)(Target?.direction ?? CharacterDirection.RIGHT);
        if (Inside(place.X - side * Beside) != place.X - side * Beside) side = -side;
        Motion.IgnoreGravity = true;
        Controller.SetLogicPosition(new VInt3(new Vector3(place.X - side * Beside, MathF.Max(place.Y, Room.Min.Y), 0)));
        UpdateDirection(side);
        Effect("fxuse_cast_mark", NowPos);
    }

    /// <summary>In the air he has to go as he has come.</summary>
    private bool StandsOnFloor => NowPos.Y - GroundBelow(NowPos + Foot.Y * Vector3.UnitY, ledges: true).Y < Foot.Y;

    private void GoHome()
    {
        ShowUp(new(Side > 0 ? Room.Max.X - FromWall : Room.Min.X + FromWall, Room.Min.Y, 0));
        UpdateDirection(-Side);
        Recover();
    }

    // Pages.

    private float RainFrom => Side < 0 ? Room.Max.X - 1 : Room.Min.X + 1;

    private void WarnOfPages()
    {
        Vector3 from = new(RainFrom, Room.Min.Y + High, 0);
        Warn(from, from + new Vector3(2 * Side, -1, 0) * High, ChargeTime);
    }

    /// <summary>From behind him, slanting down over the whole room.</summary>
    private void RainPage() =>
        Shoot(Page, new(RainFrom, MathF.Min(Room.Min.Y + High + 0.1f * Dice.Range(-30, 31), Room.Max.Y - 0.5f), 0), new(2 * Side, -1, 0));
}
