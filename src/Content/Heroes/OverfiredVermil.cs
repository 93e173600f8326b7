namespace Varno.Content.Heroes;

/// <summary>CH129. Skipped breakfast. He hangs in the air and spits dark balls, or throws one from where he stands.</summary>
public class OverfiredVermil : HeroController
{
    private const float Lift = 7, Rise = 0.2f, Spits = 1.5f, Every = 0.5f, Lands = 0.267f, Rests = 0.187f;

    protected override void Skills()
    {
        Skill(0).KeepsFacing().Plays("crouched").Starts(() => Says(0)).Flies(0, Lift, Rise)
            .Next("gathers").Acts(0, Spit).Acts(Every, Spit).Acts(2 * Every, Spit).Ends(Spits)
            .Next("slows").Ends(Lands).Breaks(Rests, BreakBy.AnyKey);
        Throws(1, 0.192f, 0.833f, 0.4f);

        void Spit() => Shoot(_refEntity.AimPosition);
    }
}
