namespace Varno.Game;

/// <summary>A row of stars, the first of which are lit.</summary>
public sealed class StarClearComponent : Component
{
    /// <summary>Unlit and lit.</summary>
    [TemplateField] public Color[] colors = [Color.Black, Color.White];
    [Bound] private Image[] listStar = [];

    public void SetActiveStar(int n)
    {
        for (int i = 0; i < listStar.Length; i++) listStar[i].Color = colors[i < n ? 1 : 0];
    }
}
