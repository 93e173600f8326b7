namespace Varno.Game;

/// <summary>A row of stars, the first of which are lit.</summary>
public sealed class StarClearComponent : Component
{
    /// <summary>Unlit, lit, and the next one to be lit.</summary>
    [TemplateField] public Color[] colors = [Color.Black, Color.White];
    [Bound] private Image[] listStar = [];

    /// <param name="next">Also marks the star that an upgrade would light.</param>
    public void SetActiveStar(int n, bool next = false)
    {
        for (int i = 0; i < listStar.Length; i++) listStar[i].Color = next && i == n && colors.Length > 2 ? colors[2] : colors[i < n ? 1 : 0];
    }

    /// <summary>Where a star stands in the world; the origin when there is none.</summary>
    public Vector3 GetStarPosition(int index) => listStar.ElementAtOrDefault(index)?.Transform.Position ?? Vector3.Zero;
}
