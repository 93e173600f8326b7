using static Varno.Content.Bosses.VittHotCup.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Vitt's hot cup: it stands on his counter until it is sent, goes up in flames, and then goes after somebody in straight steps until it is called home. Where it has reached him it burns down, and must be lit again.</summary>
public sealed class VittHotCup : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Move, Skill }

    [Part("CollideBullet")] private readonly CollideBullet _fire = null!;
    [Part("Flames")] private readonly ParticleSystem _flames = null!;
    [Part("Lid")] private readonly Transform _fill = null!;

    /// <summary>Thousandths a second.</summary>
    private const int MoveSpeed = 6000, SkillSpeed = 3500;

    private const float Lights = 0.7f, Near = 0.3f, Far = 0.5f, Burns = 0.25f, Cools = 2.5f;

    private Vector3 _born, _way;

    public bool Rests => Is(Idle);

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, bDeadShock, _born) = (true, false, NowPos);
        // Shots are for the cups behind it.
        TakePart(false);
        Go(Idle);
    }

    public void GoAttack() => Go(Skill);
    public void GoBack() => Go(Move);

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(() => { Stop(); _fill.SceneObject.IsOn = false; }).Until(static () => false);
        On(Skill, "idle_loop").With(_flames).Enter(() => { Stop(); _fill.SceneObject.IsOn = true; _way = default; PlaySE("BossSE", "vitt_light"); }).For(Lights).Then(1);
        On(Skill, 1, "idle_loop").With(_flames).Strikes(0, _fire).Enter(StepOn).Until(Arrived).Then(1);
        On(Skill, 2, "idle_loop").With(_flames, _fire).Enter(Stop).For(Burns).Then(3);
        On(Skill, 3, "idle_loop").Enter(() => _fill.SceneObject.IsOn = false).For(Cools).Then(Skill);
        On(Move, "idle_loop").With(_flames).Enter(() => { _fill.SceneObject.IsOn = true; MoveTo(_born, MoveSpeed); PlaySE("BossSE", "vitt_hot"); }).Until(Arrived).Then(() => { PlaySE("BossSE", "vitt_lid"); Go(Idle); });
    }

    /// <summary>Along the longer side of the way. One hears where it turns.</summary>
    private void StepOn()
    {
        Vector3 goal = NowPos;
        if (NearestOfAll is { } hero && Middle(hero) - NowPos is var way)
            goal += MathF.Abs(way.X) > MathF.Abs(way.Y) ? new(way.X, 0, 0) : new Vector3(0, way.Y, 0);
        if (Vector3.Distance(goal, NowPos) < Near)
        {
            Go(Skill, 2);
            return;
        }
        MoveTo(goal, SkillSpeed);
        Vector3 turned = Vector3.Normalize(goal - NowPos);
        if (turned.X != 0) UpdateDirection(MathF.Sign(turned.X));
        if (turned != _way && Vector3.Distance(goal, NowPos) > Far) PlaySE("BossSE", "vitt_hot");
        _way = turned;
    }

    /// <summary>Too hot to hit.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 ? Hp : base.Hurt(hit);
}
