namespace Varno.Content.Heroes;

/// <summary>Two bees in scarves. Each has its own skill, and its own opinion of snow.</summary>
public class OchraSnow : HeroController
{
    private const float Comes = 0.2f, Lasts = 0.667f, Rests = 0.45f;

    protected override void Skills()
    {
        Calls(0, Comes, Lasts, Rests).GathersLight();
        Calls(1, Comes, Lasts, Rests).GathersLight();
    }
}
