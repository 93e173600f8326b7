namespace Varno.Content.Heroes;

/// <summary>Bubbles: a small one in the colour that the player has chosen, and a large one that finds somebody and stays.</summary>
public class Sapona : HeroController
{
    private const int Clear = 20501, Blue = 20502, Green = 20503, Pink = 20504;

    public override void SlotsReady() => InitEnhanceSkill(0, Clear, Blue, Green, Pink);

    protected override void Skills()
    {
        Throws(0, 0.21f, 0.556f, 0.5f);
        Throws(1, 0.26f, 0.689f, 0.62f, 0.5f, 1.1f, onRelease: false);
    }
}
