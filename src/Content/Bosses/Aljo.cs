using static Varno.Content.Bosses.Aljo.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A plait of garlic who would like company: draws everybody close, sends four bulbs after the rest, and turns up in another corner, on the floor or under the ceiling.</summary>
public sealed class Aljo : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Die }

    private const int Touch = 0, Hug = 1, Clove = 2, Bulb = 3, Bulbs = 4, Strikes0 = 3, Every = 80, PullTicks = 100, Draws = 3200, Recovers = 20, Sated = 3;
    private const float Hides = 0.3f, Corner = 3, High = 7.5f, Highest = 12, Spread = 20, Tall = 3.4f;
    private static readonly Vector3 Mouth = new(1.2f, 1.4f, 0);
    private static readonly Weights<MainStatus> All = new((Skill0, 1), (Skill1, 1), (Skill2, 1), (Skill3, 1)), Fresh = new((Skill0, 1), (Skill2, 1), (Skill3, 1)), Busy = new((Skill2, 1), (Skill3, 1)), Parted = new((Skill1, 1), (Skill2, 1), (Skill3, 1));

    [Part("Hug")] private readonly CollideBullet _hug = null!;
    [Part("Hug")] private readonly CatchPlayerTool _grip = null!;
    [Part("PullEffect")] private readonly ParticleSystem _scent = null!;

    /// <summary>Those on his own plait.</summary>
    private readonly Transform[] _plait = new Transform[Bulbs];
    private readonly GarlicBulb?[] _bulbs = new GarlicBulb?[Bulbs];
    private readonly int[] _left = new int[Bulbs];
    private int _untilNext;
    /// <summary>So many moves before he longs for company again.</summary>
    private int _sated;
    private bool _isLoved, _hasPulled;

    public Aljo() => BodySlot = Touch;

    private bool HasBulbs => _untilNext > 0;
    /// <summary>Downward from the ceiling, upward from the floor.</summary>
    private int Up => IsAbove ? -1 : 1;
    private Vector3 Head => NowPos + new Vector3(Side * Mouth.X, IsAbove ? Tall - Mouth.Y : Mouth.Y, 0);

    private bool IsAbove
    {
        get => Motion.IgnoreGravity;
        set
        {
            Motion.IgnoreGravity = value;
            UpdateDirection(Side);
        }
    }

    /// <summary>Under the ceiling he hangs head down, from the top of his box.</summary>
    protected override void UpdateDirection(int force = 0)
    {
        base.UpdateDirection(force);
        if (ModelTransform is not { } model) return;
        model.LocalEuler = model.LocalEuler with { Z = IsAbove ? 180 : 0 };
        model.LocalPosition = model.LocalPosition with { Y = IsAbove ? Tall : 0 };
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < Bulbs; i++) _plait[i] = ModelTransform!.FindDeep($"Bulb{i}")!;
        _hug.HitCallback = _ => Embrace();
    }

    protected override void OnSpawned()
    {
        (_untilNext, _sated, IsAbove, _hasPulled) = (0, 0, false, false);
        GrowBack(Bulbs);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Readies("aljo_ready");
        Rests(Idle).Enter(() => GrowBack(Bulbs));
        Move(Skill0, "skill_03").With(_scent).Strikes(Hug, _hug).Hums("aljo_pull_lp").Enter(() => _isLoved = false).Each(Draw).BarsJump().Ticks(PullTicks).Then(Enjoy);
        On(Skill0, "skill_03_start").Hums("aljo_pull_lp").Enter(() => UpdateDirection()).Then(1);
        Move(Skill1, "skill_02").Enter(SendBulbs);
        On(Skill1, 2, "skill_02_end").Enter(StopX).Each(() => GrowBack((int)(Played * (Bulbs + 1)))).Then(Idle);
        Move(Skill2, "skill_01").Enter(Spit);
        Move(Skill3, "skill_04").Enter(() => { IsAway = true; ModelTransform!.SceneObject.IsOn = false; Effect("fxuse_aljo_puff", NowPos + 1.7f * Vector3.UnitY); Sound("aljo_gone"); }).For(Hides).Then(Reappear);
        On(Skill3, 3).For(Hides + 0.4f).Then(() => { IsAway = false; ModelTransform!.SceneObject.IsOn = true; Effect("fxuse_aljo_puff", NowPos + 1.7f * Vector3.UnitY); Sound("aljo_here"); Go(Skill3, 2); });
        Dies(Die).Enter(() => { ModelTransform!.SceneObject.IsOn = true; _untilNext = 0; StayThere(); }).At(0.4f, Explode);
    }

    /// <summary>Bulbs keep him busy for long, so they come only for whoever hasn't come by himself. And he lets go of whom he has hugged, for a while.</summary>
    protected override Enum NextMove()
    {
        MainStatus next = Vary(HasBulbs ? Busy : _sated > 0 ? Parted : _hasPulled ? All : Fresh);
        _sated--;
        _hasPulled = next == Skill0 || _hasPulled && next != Skill1;
        return next;
    }

    private void Embrace()
    {
        if (!Is(Skill0) || Hp < 1) return;
        if (!_isLoved) Sound("aljo_hug");
        _isLoved = true;
        _grip.CatchTarget(Met(_hug));
    }

    /// <summary>As long as he holds somebody, the others are free to come or go.</summary>
    private void Draw()
    {
        if (_grip.IsCatching) return;
        Pull(Head, Draws, IsAbove ? Draws : 0);
        if (!IsAbove) return;
        int gravity = (int)((long)VarnoBattleUtility.FP_Gravity.i * GameLogicUpdateManager.g_fixFrameLenFP.i / 1000);
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (hero.Hp > 0) hero.AddForceFieldProxy(new(0, -gravity, 0));
    }

    /// <summary>Company is good for him.</summary>
    private void Enjoy()
    {
        _grip.ReleaseTarget();
        if (_isLoved)
        {
            Heal(MaxHp * Recovers / 100);
            _sated = Sated;
        }
        Go(Skill0, 2);
    }

    /// <summary>Three cloves, a little apart; from the floor the last one goes twice as far beside the first.</summary>
    private void Spit()
    {
        Sound("aljo_spit");
        Vector3 way = Toward(Head);
        foreach (float aside in (float[])[0, Spread, IsAbove ? -Spread : -2 * Spread]) Fire(Clove, Head, Vector3.Transform(way, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, aside * (MathF.PI / 180))));
    }

    // Bulbs gather beside him, and go off one after the other.

    private void SendBulbs()
    {
        Sound("aljo_bulb");
        GrowBack(0);
        for (int i = 0; i < Bulbs; i++)
        {
            _bulbs[i] = Summon(Bulb, _plait[i].Position with { X = Inside(_plait[i].Position.X), Z = 0 }) as GarlicBulb;
            _left[i] = _bulbs[i] is null ? 0 : Strikes0;
            _bulbs[i]?.SetAtkPos(NowPos + new Vector3(i % 2 == 0 ? 0.7f : -0.7f, (IsAbove ? Tall : 0) + Up * (4 + i / 2), 0));
        }
        _untilNext = Every;
    }

    /// <summary>So many of those that he has sent hang on him again, the nearest to his head first.</summary>
    private void GrowBack(int count)
    {
        for (int i = 0; i < Bulbs; i++) _plait[i].SceneObject.IsOn = i < count;
    }

    protected override void Welcome(EnemyControllerBase mob)
    {
        if (mob is GarlicBulb bulb && Array.FindIndex(_bulbs, one => one is not { InGame: true }) is >= 0 and var place) _bulbs[place] = bulb;
    }

    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!Activate || Hp < 1 || !HasBulbs || --_untilNext > 0) return;
        int next = -1;
        for (int i = 0; i < Bulbs; i++)
        {
            if (_bulbs[i] is not { InGame: true, HasHit: false }) _left[i] = 0;
            if (_left[i] > (next < 0 ? 0 : _left[next])) next = i;
        }
        if (next < 0) return;
        _untilNext = Every;
        if (Prey is not { } hero) return;
        _left[next]--;
        _bulbs[next]!.SetAtkPos(hero.AimPosition, warns: true);
    }

    private void Reappear()
    {
        bool isRight = Dice.Range(0, 2) == 1;
        IsAbove = Dice.Range(0, 2) == 1;
        float x = isRight ? Room.Max.X - Corner : Room.Min.X + Corner, ceiling = Room.Max.Y - Room.Min.Y < Highest ? Room.Max.Y : Room.Min.Y + High;
        Controller.SetLogicPosition(new VInt3(new Vector3(x, IsAbove ? ceiling - Tall : Room.Min.Y, 0)));
        UpdateDirection(isRight ? -1 : 1);
        Effect("fxuse_aljo_scent", NowPos + 1.7f * Vector3.UnitY);
        Go(Skill3, 3);
    }

    protected override void OnGone()
    {
        ModelTransform!.SceneObject.IsOn = true;
        base.OnGone();
    }
}
