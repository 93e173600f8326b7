namespace Varno.Content.Heroes;

/// <summary>Shoots one long feather, and after a long breath a pillow.</summary>
public class Kaolin : HeroController
{
    /// <summary>He looks after the feather for at least so many ticks.</summary>
    private const int Admires = 7;
    /// <summary>A pillow loses feathers, and twice one hears them come down.</summary>
    private static readonly float[] Feathers = [0.2f, 1.2f];

    [Part("L BusterPoint")] private readonly Transform _hand = null!;

    protected override void Skills()
    {
        Brings("Pillow", Occasion.Arrives);
        Skill(0, onRelease: true).Aims().PlaysAimed("feather").Starts(() => Launch(Voice.SKILL2)).Until(() => Hero.CurrentFrame > 1 && Passed >= Admires);
        Skill(1, onRelease: true).Aims().PlaysAimed("pillow").Holds("Pillow").Starts(() => Says(0))
            .Next("pillow_end").Holds().Starts(() =>
            {
                Launch(null);
                foreach (float later in Feathers) Hero.PlaySE("SkillSE_KAOLIN", "kao_down", later);
            }).KeysEndItAfter(0).Until(() => !Grounded || Hero.CurrentFrame > 1);
    }

    private void Launch(Voice? says)
    {
        if (says is { } line) PlayVoiceSE(line);
        Shoot(_hand);
    }
}
