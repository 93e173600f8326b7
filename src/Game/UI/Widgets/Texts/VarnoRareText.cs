namespace Varno.Game;

/// <summary>A rarity as letters, in its colours.</summary>
public sealed class VarnoRareText : Component
{
    public enum Rare { DUMMY = 0, D = 1, C = 2, B = 3, A = 4, S = 5, Ss = 6, COUNT = 7 }

    private static readonly Color[] colorsText = Of("FFFFFF C5DBE7 8DFFDE 6BD9FF F59BFE FFBE79 FFF56E"), colorsBlur = Of("FFFFFF 45809F 27B19C 1F7EE9 C50DFF D45C1F D3AC33");

    [Bound] private Text text = null!;

    private Rare rare;

    private static Color[] Of(string colors) => [.. colors.Split(' ').Select(Color.Hex)];

    public void UpdateaRare(Rare p_rare)
    {
        if (p_rare == rare) return;
        rare = p_rare;
        text.Color = colorsText[(int)rare];
        if (text.SceneObject.Get<GraphicEffect>() is { } edge) edge.Color = colorsBlur[(int)rare];
        text.Value = rare.ToString();
    }

    public void Clear() => (rare, text.Value) = (Rare.DUMMY, "");
}
