using static Varno.Content.Mobs.SamovarSergeant.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Stands there and turns to whoever is near: two shots from its taps, one above the other, or two rockets out of its lid. A cold one does nothing, and can be touched.</summary>
public class SamovarSergeant : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, SK_1, SK_2 }

    private const int Taps = 1, Rockets = 2;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;
    [Part("ShootPoint_Up")] private readonly Transform _upper = null!;
    [Part("ShootPoint_Down")] private readonly Transform _lower = null!;
    [Part("ShootPoint_Left")] private readonly Transform _left = null!;
    [Part("ShootPoint_Right")] private readonly Transform _right = null!;

    public SamovarSergeant() => (AimPoint, FallDownSE) = (new(0, 1, 0), ["EnemySE", "em007_vorthel02"]);

    protected override bool Snipes => true;

    private bool IsCold => AiState == AI_STATE.mob_002;

    protected override void OnSpawned()
    {
        if (!IsCold) Arm(_body, 0);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(StopX).Each(Choose);
        On(SK_1, "skill_01").Sounds("samovar_taps").Each(() => UpdateDirection()).At(0.3f, () => ShootTap(_upper)).At(0.8f, () => ShootTap(_lower)).Then(Idle);
        On(SK_2, "skill_02").Enter(() => { UpdateDirection(); PlaySE("EnemySE", "em068_boil"); }).At(0.3f, ShootRockets).Then(Idle);
    }

    private void Choose()
    {
        if (IsCold || !Seek()) return;
        UpdateDirection();
        if (HeightOf(Target!) is < -1.5f or > 1.5f) return;
        if (IsReady(Rockets)) Decide(SK_2);
        else if (IsReady(Taps)) Decide(SK_1);
    }

    private void ShootTap(Transform tap) => Fire(Taps, tap, Ahead);

    private void ShootRockets()
    {
        PlaySE("EnemySE", "em068_rocket");
        Fire(Rockets, _left, Ahead);
        Fire(Rockets, _right, Ahead);
    }
}
