using static Varno.Content.Bosses.Poss.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A tailor's dummy on a stand with wheels. The stand rolls and stops as it likes; meanwhile her arms shoot, cut the air, or send her gloves out.
/// Only when somebody is behind her, or very near, do both agree.
/// </summary>
public sealed class Poss : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut = 2, Skill1 = 4, Skill2, Skill3, Skill4, Skill5, Die }

    private const int Touch = 0, Blast = 1, Rush = 2, Gloves = 3, Cut = 4, Half = 5, Shot = 6;
    private const int Rolls = 1000, Stands = 2200, Away = 15_000, Shots = 6;
    private const float Near = 2.6f, Behind = 1.5f, Far = 8, LineTime = 0.8f, Patience = 5;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int WalkSpeed = 2600;
    private static readonly Vector3 Waist = new(0, 1, 0), Palm = new(0, -0.6f, 0);
    private static readonly MainStatus[] Arms = [Skill5, Skill4, Skill3];

    [Part("Blast")] private readonly CollideBullet _blast = null!;
    [Part("L Fist")] private readonly Transform _left = null!;
    [Part("R Fist")] private readonly Transform _right = null!;
    [Part("Sword")] private readonly Transform _sword = null!;

    private readonly VarnoTimer _stand = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private readonly List<PossGlove> _gloves = [];
    private int _arms;
    private bool _hasBlasted;

    public Poss() => BodySlot = Touch;

    protected override int Pause => 900;

    protected override void OnSpawned()
    {
        (_arms, _hasBlasted) = (0, false);
        _stand.TimerStart();
        HasGloves = true;
        base.OnSpawned();
    }

    /// <summary>How far her stand is in what it likes to do: all copies roll and stop together.</summary>
    protected override void PassStance(StateText state)
    {
        int rolls = state.Pass((int)_stand.GetMillisecond());
        if (!state.IsTold) return;
        _stand.TimerStart();
        _stand.SetMillisecondsOffset(rolls);
    }

    private bool HasGloves { set => _left.SceneObject.IsOn = _right.SceneObject.IsOn = value; }

    protected override void Statuses()
    {
        Wields(_sword, Skill4);
        Enters(Debut);
        EntersWaiting(Debut, "waits_loop").Enter(() => Sound("poss_ready"));
        Readies("poss_ready");
        Rests(Idle);
        Move(Skill1, "skill_04", warns: () => { StopX(); Warn(NowPos + Waist, NowPos + Waist + 4 * Ahead, LineTime); }).Strikes(Blast, _blast).Enter(() =>
        {
            _blast.Transform.LocalPosition = new(Side * Near, 0, 0);
            Effect("fxuse_poss_blast", NowPos + Near * Ahead);
            Sound("poss_blast");
        });
        Move(Skill2, "run", "landing").Enter(() => { Body(Rush); Motion.Velocity = new(-Side * Away, 8000, 0); Sound("poss_back"); }).Until(() => Controller.Collisions is var wall && (wall.left || wall.right)).Then(2);
        // Back first: whoever stands behind her is who it is for, and a touch before it would leave him safe.
        On(Skill2, "run_start").Enter(() => { StopX(); Harmless(); }).Then(1);
        On(Skill2, 2, "landing").Enter(() => { StopX(); Body(Touch); UpdateDirection(); }).Then(Idle);

        Move(Skill3, "skill_05").Enter(_gloves.Clear).At(0, () => Send(_right)).At(1, () => Send(_left)).Until(() => Played > 1 && _gloves.TrueForAll(glove => glove.IsFree) || Seconds > Patience).Then(3);
        On(Skill3, 3, "idle_loop").Enter(() => _gloves.ForEach(glove => glove.Go(PossGlove.MainStatus.Skill1))).Until(() => _gloves.TrueForAll(glove => glove.IsFree)).Then(() => { PutOn(); Go(Skill3, 2); });
        Move(Skill4, "skill_01", warns: Draw).At(0.1f, Slash);
        Move(Skill5, "skill_05").Times(Shots, 2.5f, Shoot, 1).Until(() => Played > 2.5f * Shots);
        Dies(Die).Enter(PutOn).At(0.4f, Explode);
    }

    protected override Enum NextMove()
    {
        float ahead = (Quarry.X - NowPos.X) * Side;
        bool blasts = ahead is > 0 and < Near && !_hasBlasted;
        _hasBlasted = blasts;
        return ahead < -Behind ? Skill2 : blasts ? Skill1 : Arms[_arms++ % Arms.Length];
    }

    /// <summary>After a way back her arms begin anew.</summary>
    protected override void Begin(int status)
    {
        base.Begin(status);
        if (Is(Skill2)) _arms = 0;
    }

    /// <summary>Her stand has its own ideas, whatever her arms do; only a cut needs a firm one, and it doesn't run over gloves that still wave. After whoever is far it hurries. For somebody behind her both give up what they are at.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        if (!InGame || Hp < 1 || !(Is(Idle) || Is(Skill3) || Is(Skill5))) return;
        if (_stand.GetMillisecond() > Rolls + Stands) _stand.TimerStart();
        float ahead = (Quarry.X - NowPos.X) * Side;
        Motion.Velocity.x = Is(Skill3) && _gloves.Exists(static glove => glove.Waves) ? 0 : ahead > Far ? Side * 2 * WalkSpeed : ahead > Behind && _stand.GetMillisecond() < Rolls ? Side * WalkSpeed : 0;
        if (Is(Skill5) && ahead < -Behind && _stand.GetMillisecond() > Rolls) Decide(Skill2);
    }

    // Gloves.

    /// <summary>It waves before her, also from the hand that the viewer sees behind her.</summary>
    private void Send(Transform hand)
    {
        int before = _gloves.Count;
        Summon(Gloves, new(NowPos.X + Side * MathF.Abs(hand.Position.X - NowPos.X), hand.Position.Y, 0), before: glove => (glove as PossGlove)?.IsLeft = hand == _left);
        hand.SceneObject.IsOn = _gloves.Count == before;
        Sound("poss_send");
    }

    protected override void Welcome(EnemyControllerBase mob)
    {
        if (mob is not PossGlove glove) return;
        glove.Belongs(this);
        _gloves.Add(glove);
    }

    private void PutOn()
    {
        foreach (PossGlove glove in _gloves) if (Exists(glove) && glove.InGame) glove.BackToPool();
        _gloves.Clear();
        HasGloves = true;
    }

    // Arms.

    /// <summary>Her sword is only there for a cut, and flashes when it comes.</summary>
    private void Draw()
    {
        StopX();
        Effect("fxuse_poss_draw", _right);
        Sound("poss_draw");
    }

    /// <summary>Where the cut through the air ends, it goes on up and down.</summary>
    private void Slash()
    {
        Sound("poss_cut");
        if (Fire(Cut, NowPos + Waist + Ahead, Ahead) is not { } cut) return;
        cut.BackCallback = _ =>
        {
            if (!InGame || Hp < 1) return;
            Vector3 end = cut.Transform.Position with { Z = 0 };
            Fire(Half, end, Vector3.UnitY);
            Fire(Half, end, -Vector3.UnitY);
        };
    }

    /// <summary>From the hand that points at that moment: the left one first.</summary>
    private void Shoot()
    {
        Transform hand = (int)(2 * Played) % 2 == 0 ? _left : _right;
        Vector3 from = hand.ToWorld(Palm) with { Z = 0 };
        Sound("poss_pin");
        FireAt(Shot, from);
    }
}
