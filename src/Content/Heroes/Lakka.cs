namespace Varno.Content.Heroes;

/// <summary>She is gone before anybody looks, and has cut twice where she is seen again. Both sticks together send a wave.</summary>
public class Lakka : HeroController
{
    private const string Picture = "fxuse_lakka_picture";
    private const float Cuts = 0.11f, Waves = 0.15f, Rests = 0.3f;

    protected override void Skills()
    {
        foreach (string stick in (string[])["Left stick", "Right stick"]) Brings(stick, Occasion.Wins | Occasion.Leaves);
        Transform chest = ShootPoint(1, 0, 0.9f);
        FxManager.Instance.PreloadFx(Picture);
        Skill(0).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("cut_start").Holds("Left stick", "Right stick").Starts(() =>
        {
            Says(0);
            if (CanCloseIn) Effect("fxuse_lacquer_000", chest);
        })
            .Next("cut").Starts(() =>
            {
                if (CanCloseIn) FxManager.Instance.Play(Picture, Here, Quaternion.Identity, Hero.ModelTransform!);
            }).ClosesIn()
            .Next("cut_end").Hits().After(Cuts, () => Effect("fxuse_lacquer_001", Hero.Transform.Position)).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(1).Aims().KeepsFacing().Holds("Left stick", "Right stick").Speaks().After(Waves, () =>
        {
            Effect("fxuse_lacquer_002", Hero.Transform.Position);
            if (Grounded) Effect("fxuse_lacquer_003", Hero.Transform.Position);
            Shoot(chest);
        }).KeysEndItAfter(Waves + Rests, BreakBy.AnyKey);
    }

    /// <summary>In a duel she stays where she is unless she sees somebody.</summary>
    private bool CanCloseIn => !IsDuel || Find(Row.f_DISTANCE) is { } rival && VarnoBattleUtility.IsInsideScreen(rival.AimPosition);
}
