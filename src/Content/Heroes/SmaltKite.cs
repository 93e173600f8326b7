namespace Varno.Content.Heroes;

/// <summary>A sweep of shot from both hips. He lands on whomever he has marked.</summary>
public class SmaltKite : HeroController
{
    protected override void Skills()
    {
        Throws(0, 0.18f, 0.44f, 0.3f, height: 0.7f);
        Marks(1);
    }
}
