using static Varno.Content.Mobs.TimerToad.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>An egg timer under a doormat. Whoever steps on it sees four lights go out, and then it rings. No shot stops it.</summary>
public class TimerToad : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, CountDown }

    private const int Numbers = 4, Count = 20, Boom = Numbers + 1;
    private const float Half = 0.7f, Top = 0.5f, Ring = 0.25f;

    [Part("CollideBullet")] private readonly CollideBullet _blast = null!;
    [Part("Light1")] private readonly Transform _first = null!;
    [Part("Light2")] private readonly Transform _second = null!;
    [Part("Light3")] private readonly Transform _third = null!;
    [Part("Light4")] private readonly Transform _fourth = null!;

    public TimerToad() => AimPoint = new(0, 0.2f, 0);

    private Transform[] Lights => [_first, _second, _third, _fourth];

    protected override void OnSpawned()
    {
        Motion.IsFixed = true;
        TakePart(false);
        foreach (Transform light in Lights) light.SceneObject.IsOn = true;
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).Each(Feel);
        for (int i = 1; i <= Numbers; i++)
        {
            int left = Numbers - i;
            On(CountDown, i - 1, "pressed").Enter(() => Tell(left)).Each(Hurry).Ticks(Count).Then(i);
        }
        On(CountDown, Numbers).Until(static () => true).Then(Boom);
        On(CountDown, Boom).Enter(GoOff).Strikes(0, _blast).For(Ring).Then(() => Kill());
    }

    /// <summary>Who jumps over it is safe.</summary>
    private void Feel()
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            Vector3 way = hero.Transform.Position - NowPos;
            if (MathF.Abs(way.X) > Half || way.Y < -0.1f || way.Y > Top || !hero.Controller.Collisions.below) continue;
            Decide(CountDown);
            return;
        }
    }

    /// <summary>Whoever has stepped on it and falls into a pit is brought back to where he stood. It rings before he is there.</summary>
    private void Hurry()
    {
        if (Fight.Now.Players.Exists(static hero => hero.DeadAreaLockInput)) Go(CountDown, Boom);
    }

    /// <summary>In company it takes a moment until all games know: it gives way once for everybody.</summary>
    protected override void Begin(int status)
    {
        PlaySE("EnemySE02", "em039_ctbomb01");
        base.Begin(status);
    }

    private void Tell(int left)
    {
        Lights[left].SceneObject.IsOn = false;
        FxManager.Instance.Play($"fxuse_timer_{left}", Transform.Position, Quaternion.Identity);
        PlaySE("EnemySE02", left > 0 ? "em039_ctbomb02" : "em039_ctbomb03");
    }

    private void GoOff() => FxManager.Instance.Play("fxhit_timer_000", AimPosition, Quaternion.Identity);

    /// <summary>What sweeps all other foes away leaves it there.</summary>
    public override void ObjCtrl(SceneObject? target, StageCtrlInsTruction instruction)
    {
        if ((STAGE_CTRL_EVENT)instruction.tStageCtrl != STAGE_CTRL_EVENT.CTRL_CLEAR_MOB) base.ObjCtrl(target, instruction);
    }

    public override int Hurt(HurtPassParam hit) => Hp > 0 && hit.IsPlayer ? Hp : base.Hurt(hit);
}
