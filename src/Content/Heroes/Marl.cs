namespace Varno.Content.Heroes;

/// <summary>Swings an anchor around himself while he walks on, and lets go of it.</summary>
public class Marl : HeroController
{
    private const float Slower = 0.5f, LastTurn = 0.2f;

    protected override void Skills()
    {
        Brings("Anchor", Occasion.Wins, from: 0.08f, to: 0.54f);
        // It can't dissolve: the beam takes it first.
        Brings("Anchor", Occasion.Leaves, from: 0.36f, to: 0.86f);
        Transform chest = ShootPoint(1, 0, 1);
        SkillPhase turn = Skill(0, onRelease: true).OnGround().KeepsFacing().KeepsFalling().Pays(Cost.AtStart).Plays("swing_start").Holds("Anchor").Starts(() => Says(1));
        for (int i = 0; i < 2; i++) turn = turn.Next("swing").Starts(Swing).Finally(Rest).Next("swing_rest");
        turn.Next("swing").Starts(Swing).At(LastTurn, Rest).Next("swing_end").KeysEndItAfter(0);

        Skill(1, onRelease: true).OnGround().Aims().Pays(Cost.AtStart).Plays("throw_start").Trails("gathers_marl").Holds("Anchor").Starts(() => Says(0))
            .Next("throw").Holds().Starts(() =>
            {
                TurnToAimTarget();
                Effect("fxuse_berserk_000", chest.Position + Ahead);
                Shoot(chest);
            });
    }

    private void Swing()
    {
        Effect("fxuse_whirlwind_000", Hero.Transform);
        Hero.SetHorizontalSpeed((int)Hero.direction * (int)(Motion.DashSpeed * Slower));
        EnableColliderBullet();
    }

    private void Rest()
    {
        Hero.SetHorizontalSpeed(0);
        DisableColliderBullet();
    }
}
