namespace Varno.Content.Heroes;

/// <summary>Kicks a whole stove, and drinks what was on it. The case is full of things that go off.</summary>
public class AfterHours : HeroController
{
    private const float Quarter = 0.25f, Opens = 0.12f, Kicks = 0.17f, Drinks = 0.26f, Packs = 0.33f;

    [Part("Stove")] private readonly Transform _stove = null!;
    [Part("Tower")] private readonly Transform _case = null!;

    protected override void Skills()
    {
        Transform stove = ShootPoint(0, 0.8f, 0.5f), mouth = ShootPoint(0, 0.3f, 1.2f);
        Skill(0, onRelease: true).Aims().Pays(Cost.ByHand).Plays("kicks").Holds("Stove").Speaks().At(Quarter, () =>
        {
            _stove.SceneObject.IsOn = false;
            Shoot(stove);
            TellUse();
            OpenNextStep();
        }).KeysEndItAfter(Kicks, BreakBy.AnyKey);
        Skill(0, step: 1, onRelease: true).Aims().Plays("drinks").Holds("Bowl").Starts(() => PlayVoiceSE(Voice.SKILL3)).At(Quarter, () =>
        {
            Shoot(mouth);
            OpenNextStep();
        }).KeysEndItAfter(Drinks, BreakBy.AnyKey);
        Strikes(1, "taps", Opens, Packs, place: 0).Holds("Open case").Starts(() => _case.SceneObject.IsOn = false).Finally(() => _case.SceneObject.IsOn = true);
    }
}
