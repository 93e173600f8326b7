using static Varno.Content.Mobs.MittenBoxer.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Waits, walks up to whoever comes, and punches once.</summary>
public class MittenBoxer : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Walk, Punch }

    private const int WalkSpeed = 1500, Punches = 0, Touches = 1;
    /// <summary>So far his mitten gets.</summary>
    private const float Reach = 1.9f, High = 1.5f;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("Fist")] private readonly CollideBullet _fist = null!;

    public MittenBoxer() => (AimPoint, FallDownSE) = (new(0, 1, 0), ["EnemySE", "em007_vorthel02"]);

    protected override bool SeeksFarOff => true;

    protected override void OnSpawned()
    {
        Arm(_body, Touches);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(StopX).Each(LookAround);
        On(Walk, "run_loop").Each(Approach);
        On(Punch, "skill_01").Sounds("boxer_punch").With(_fist).Enter(StopX).At(0.16f, () => Arm(_fist, Punches)).At(0.6f, _fist.BackToPool).Then(Idle);
    }

    private bool Reaches(VarnoCharacter hero) => DistanceX(hero) < Reach && MathF.Abs(HeightOf(hero)) < High;

    private void LookAround()
    {
        if (!Seek()) return;
        UpdateDirection();
        if (Reaches(Target!)) Decide(Punch);
        else if (GetsNearer(Target!, WalkSpeed)) Decide(Walk);
    }

    private void Approach()
    {
        if (!WalksUp(WalkSpeed)) StopFor(Idle);
        else if (Reaches(Target!)) StopFor(Punch);
    }
}
