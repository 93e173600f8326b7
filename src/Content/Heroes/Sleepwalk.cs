namespace Varno.Content.Heroes;

/// <summary>Cuts in her sleep. Whoever wakes her gets the other one.</summary>
public class Sleepwalk : HeroController
{
    private const float Cuts = 0.2f, Rests = 0.4f;

    protected override void Skills()
    {
        Skill(0).Aims().KeepsFacing().Plays("cuts").Holds("Blade").Starts(() => Says(0)).Acts(Cuts, () => ShootOne(Hero.Transform.Position + Ahead)).Breaks(Rests, BreakBy.AnyKey);
        Answers(1, "slices").Holds("Blade").Acts(Cuts, () => ShootOne(Hero.Transform.Position + Ahead)).Breaks(Rests, BreakBy.AnyKey);
    }
}
