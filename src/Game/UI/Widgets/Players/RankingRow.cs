using System.Globalization;

namespace Varno.Game;

/// <summary>A place in a ranking: the first three have a medal, the player's own row is marked.</summary>
public sealed class RankingRow : Component
{
    [Bound] private Text textRank = null!, textName = null!, textValue = null!;
    [Bound] private Image medal = null!;
    [Bound] private PlayerIconBase portrait = null!;
    [Bound] private SceneObject own = null!;
    /// <summary>Of the first three places.</summary>
    [TemplateField] public Color[] medals = [];

    /// <summary>A rank below 1 stands for somebody who has none yet.</summary>
    public void Setup(int rank, string name, int portraitId, string value, bool isOwn, Callback? clicked = null)
    {
        textRank.Value = rank < 1 ? "–" : rank.ToString(CultureInfo.CurrentCulture);
        (textName.Value, textValue.Value) = (name, value);
        medal.Show(rank >= 1 && rank <= medals.Length);
        if (rank >= 1 && rank <= medals.Length) medal.Color = medals[rank - 1];
        portrait.Setup(portraitId, false, clicked);
        own.IsOn = isOwn;
    }
}
