namespace Varno.Content.Heroes;

/// <summary>One spark jumps ahead, one where she points. Whoever the second one finds charges her, and her feathers stand up for a while.</summary>
public class Velura : HeroController
{
    private const float Sparks = 0.13f, ThrowsAt = 0.25f, SparkTime = 0.667f, ThrowTime = 0.625f, Rests = 0.33f, RestsLess = 0.3f;

    [Part("Charged")] private readonly Transform _charged = null!;
    [Part("Plume")] private readonly Transform _plume = null!;

    protected override void Skills()
    {
        On(Occasion.Wins, 0.33f, "shape_velura");
        Transform hand = ShootPoint(0, 0.5f, 0.95f);
        Skill(0).Aims().KeepsFacing().AimsAnew().GathersLight().Speaks().After(Sparks, () => Shoot(hand)).Ends(SparkTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(1).Aims().Speaks().After(ThrowsAt, () => Shoot(hand)).Ends(ThrowTime).KeysEndItAfter(RestsLess, BreakBy.AnyKey);
    }

    protected override void OnLogicUpdate() => Show(Hero.PlayerSkills[0].Reload_index > 0);

    protected override void PutAway() => Show(false);

    private void Show(bool isCharged)
    {
        if (_charged is null || _plume is null || _charged.SceneObject.IsOn == isCharged) return;
        if (!isCharged) FxManager.Instance.Play("fxuse_velura_000", Hero.Transform, Facing);
        (_charged.SceneObject.IsOn, _plume.SceneObject.IsOn) = (isCharged, !isCharged);
    }
}
