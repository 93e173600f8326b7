using static Varno.Content.Bosses.Onni.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Four bowls, each inside the next. As long as there are any, they take all blows; he jumps at people, shoots, and sends for bowls that he has lost.
/// Without them only the smallest is left, who can be hurt, and is angry: he rushes through the air three times. Then they are all back.
/// </summary>
public sealed class Onni : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, IdleEntity, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Die }

    private const int Touch = 0, Press = 1, Small = 2, Shot = 3, Bowl = 4, Bowls = 4, Rise = 17_000;
    private const float LineTime = 0.8f, Away = 9, High = 3.5f, RushTime = 1.6f;
    /// <summary>What the bowls bear, in hundredths of his health.</summary>
    private const int MaxShellPercentHp = 35;
    private const int Charges = 3;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int RushSpeed = 15_000;
    private const int MaxRushes = 3;
    private static readonly Vector3 Rim = new(0.9f, 2.4f, 0), Middle0 = new(0, 1.5f, 0), Core = new(0, 0.9f, 0);

    /// <summary>Units that the others come down when so many are lost.</summary>
    private static readonly float[] Sinks = [0, 0.6f, 1, 1.4f, 2];
    private const float SinkSpeed = 5;
    /// <summary>So much nearer than the heroes.</summary>
    private const float Before = 1;

    private static readonly string[] Limbs = ["L Leg", "R Leg", "L Arm", "R Arm"];

    private readonly Transform[] _bowls = new Transform[Bowls];

    private Transform[] _limbs = [];

    private int _rushes;
    private Vector3 _aim;
    private int _shell;
    /// <summary>How far the others have come down for those that are lost.</summary>
    private float _sunk;

    public Onni() => BodySlot = Touch;

    protected override int Pause => 800;
    private int Whole => MaxHp * MaxShellPercentHp / 100;
    private bool IsBare => ShellHp < 1;
    /// <summary>The smallest comes down where somebody stands, who would hide him.</summary>
    protected override FigureRow RowAlone => IsBare ? FigureRow.Front : base.RowAlone;
    private int Lost => _bowls.Count(static bowl => !bowl.SceneObject.IsOn);

    private int ShellHp
    {
        get => _shell;
        set
        {
            _shell = value;
            AimPoint = IsBare ? Core : Middle0;
            for (int i = 0; i < Bowls; i++) _bowls[i].SceneObject.IsOn = value > Whole * i / Bowls;
            // The largest stands on his feet, and the next has his arms.
            for (int i = 0; i < _limbs.Length; i++) _limbs[i].SceneObject.IsOn = _bowls[^(1 + i / 2)].SceneObject.IsOn;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < Bowls; i++) _bowls[i] = ModelTransform!.FindDeep($"Bowl{i}")!;
        _limbs = [.. Limbs.Select(name => ModelTransform!.FindDeep(name)!)];
    }

    protected override void OnSpawned()
    {
        (ShellHp, _rushes) = (Whole, 0);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        // From both sides in turn, the largest first, and then he has feet to stand on.
        EntersInParts(Debut, [.. _bowls.Reverse()], static bowl => new(bowl % 2 == 0 ? Away : -Away, bowl * 0.6f, 0), "onni_bowl")
            .Enter(() => { foreach (Transform limb in _limbs) limb.SceneObject.IsOn = false; Effect("fxuse_onni_glow", NowPos + Middle0); })
            .Then(() => { ShellHp = Whole; Effect("fxuse_onni_whole", NowPos + Middle0); Sound("onni_whole"); Go(Debut, 2); });
        Readies("onni_ready");
        Rests(Idle);
        Rests(IdleEntity, 0, "small_loop").IsSmall().Hums("onni_hum_lp");
        Lands(Skill0, Move(Skill0, "jump", "landing").Enter(() => { Body(Press); LeapTo(Quarry.X, Rise); Sound("osk_leap"); }));
        On(Skill0, 2, "landing").Enter(() => { StopX(); Body(Touch); }).Then(Idle);
        Move(Skill1, "spit").Times(Charges, 1, Shoot, 0.5f).Until(() => Played > Charges);
        Move(Skill2, "call", warns: CallBowls).Then(() => { ShellHp = Math.Min(Whole, ShellHp + Whole / Bowls); Go(Skill2, 2); });

        On(Skill4, "small_loop").IsSmall().Enter(Bursts).For(1).Then(() => { IsAway = false; Body(Small); Go(IdleEntity); });
        On(Skill3, "small_loop").IsSmall().Hums("onni_hum_lp").Enter(() => { UpdateDirection(); Motion.IgnoreGravity = true; MoveTo(NowPos with { Y = Room.Min.Y + High }, RushSpeed / 2); }).Until(Arrived).Then(1);
        On(Skill3, 1, "small_loop").IsSmall().Hums("onni_hum_lp").Enter(AimRush).For(LineTime).Then(2);
        On(Skill3, 2, "rush_loop").IsSmall().Hums("onni_rush_lp").Trails("clay").Enter(() => Motion.Velocity = new VInt3(_aim * (RushSpeed * 0.001f))).Until(() => Touches || Seconds > RushTime).Then(3);
        On(Skill3, 3, "small_loop").IsSmall().Hums("onni_hum_lp").Enter(() => { Stop(); Motion.IgnoreGravity = false; Shake(0.5f); }).Until(() => Grounded).Then(IdleEntity);
        On(Skill5, "small_loop").Enter(() => { Stop(); IsAway = true; CallBowls(); Effect("fxuse_onni_glow", NowPos + Middle0); }).For(1).Then(1);
        On(Skill5, 1, "debut").Enter(() => { (ShellHp, _rushes) = (Whole, 0); IsAway = false; UpdateDirection(); Body(Touch); Effect("fxuse_onni_whole", NowPos + Middle0); Sound("onni_whole"); }).Then(Idle);
        Dies(Die).At(0.4f, Explode);
    }

    protected override void StartFight()
    {
        ShellHp = Whole;
        base.StartFight();
    }

    /// <summary>The largest bowls are lost first, and he only looks for them when some are.</summary>
    protected override Enum NextMove() =>
        IsBare ? _rushes < MaxRushes ? Skill3 : Skill5 : AnyFrom(Skill0, _bowls[^1].SceneObject.IsOn ? Skill2 : Skill3);

    /// <summary>The last bowl interrupts whatever he does.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (IsBare && InGame && Hp > 0 && (Is(Idle) || Is(Skill0) || Is(Skill1) || Is(Skill2))) Decide(Skill4);
    }

    public override int Hurt(HurtPassParam hit)
    {
        if (Hp < 1 || IsBare || !AllowAutoAim) return base.Hurt(hit);
        Transform[] whole = [.. _bowls.Where(static bowl => bowl.SceneObject.IsOn)];
        ShellHp = Math.Max(0, ShellHp - hit.Weight);
        foreach (Transform bowl in whole)
            if (!bowl.SceneObject.IsOn)
            {
                Effect("fxhit_onni_bowl", bowl.Position with { Z = 0 });
                Sound("onni_bowl");
            }
        (hit.dmg, hit.IsBorne) = (0, true);
        return base.Hurt(hit);
    }

    /// <summary>Whoever comes back is told how many are left.</summary>
    protected override void Recognise()
    {
        base.Recognise();
        ShellHp = _shell;
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        float step = SinkSpeed * GameTime.Delta;
        // The smallest rises to where the others will be.
        float sinks = Is(Skill5) ? 0 : Sinks[Lost];
        _sunk += Math.Clamp(sinks - _sunk, -step, step);
        ModelTransform!.LocalPosition = ModelTransform.LocalPosition with { Y = -_sunk, Z = IsBare ? -Before : 0 };
    }

    /// <summary>The fewer bowls he has, the lower is his mouth.</summary>
    private void Shoot()
    {
        UpdateDirection();
        Vector3 from = NowPos + new Vector3(Side * Rim.X, Rim.Y - Sinks[Lost], 0);
        Sound("onni_shot");
        FireAt(Shot, from);
    }

    /// <summary>They come from all sides, and whoever stands in between gets them first.</summary>
    private void CallBowls()
    {
        Sound("onni_call");
        for (int i = 0; i < Bowls; i++)
        {
            Vector3 way = Vector3.Normalize(new(i < 2 ? -1 : 1, i % 2 == 0 ? 0 : -0.6f, 0)), from = NowPos + Middle0 - way * Away;
            Warn(from, NowPos + Middle0, LineTime);
            if (Fire(Bowl, from, way) is BasicBullet bowl) bowl.FreeDISTANCE = Away;
        }
    }

    private void Bursts()
    {
        Stop();
        IsAway = true;
        Effect("fxuse_onni_burst", NowPos + Middle0);
        Sound("onni_burst");
        Shake(1.5f);
    }

    private void AimRush()
    {
        _rushes++;
        Stop();
        UpdateDirection();
        Vector3 from = NowPos + Core;
        _aim = Vector3.Normalize(Toward(from));
        Warn(from, from + _aim * Away, LineTime);
    }

    private bool Touches => Controller.Collisions is var wall && (wall.below || wall.above || wall.left || wall.right);
}
