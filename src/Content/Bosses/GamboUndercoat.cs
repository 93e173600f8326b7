using static Varno.Content.Bosses.UnmendedGambo.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>One coat of Gambo, in grey: paints one ball, two and three, always from another corner, and leaves before the cleaning. Nobody can wipe it off.</summary>
public sealed class GamboUndercoat : UnmendedGambo
{
    private const int Rounds = 3;
    private const float Dries = 0.8f;

    private int _rounds;

    /// <summary>It is gone, and only its paint is still wet.</summary>
    public bool HasHidden { get; private set; }

    public override bool AllowAutoAim { get => false; set { } }
    protected override bool MixesBlue => false;
    protected override float Around => 3;
    protected override int Balls() => ++_rounds;

    protected override void OnSpawned()
    {
        (_rounds, HasHidden) = (0, false);
        base.OnSpawned();
        Unlock();
        SceneObject.Layer = Layers.Number("RenderEnemy");
        Go(Skill5);
    }

    protected override void Statuses()
    {
        base.Statuses();
        // It may come where somebody stands: for a moment it hurts nobody.
        On(Skill5, "landing").For(Dries).Then(() => { Body(Touch); Go(Idle); });
        Moves(Skill6, FarCorner, Skill0);
        On(Skill3, "skill_04_start").Enter(Stop).Then(1);
        On(Skill3, 1, "gone").Enter(() => { IsAway = HasHidden = true; Effect("fxuse_gambo_gone", NowPos); Sound("gambo_gone"); }).Until(() => !HasPaint).Then(BackToPool);
    }

    protected override Enum NextMove() => _rounds == 0 ? Skill0 : _rounds < Rounds ? Skill6 : Skill3;

    public override int Hurt(HurtPassParam hit) => Hp > 0 ? Hp : base.Hurt(hit);

    public override void DeadBehavior(HurtPassParam hit)
    {
        Dry();
        BackToPool();
    }
}
