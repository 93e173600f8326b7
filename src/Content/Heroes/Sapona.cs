namespace Varno.Content.Heroes;

/// <summary>Bubbles: a small one in the colour that the player has chosen, and a large one that finds somebody and stays.</summary>
public class Sapona : HeroController
{
    private const int Clear = 20501, Blue = 20502, Green = 20503, Pink = 20504;

    private int _colour;

    public override void SlotsReady() => _colour = InitEnhanceSkill(0, Clear, Blue, Green, Pink);

    protected override void Skills()
    {
        HidesHealthAtFirst();
        // One sees which colour it will be.
        Throws(0, 0.21f, 0.556f, 0.5f).Trails(() => _colour, "blows_sapona_0", "blows_sapona_1", "blows_sapona_2", "blows_sapona_3");
        Throws(1, 0.26f, 0.689f, 0.62f, 1.5f, 0.8f, onRelease: false).GathersLight();
    }
}
