namespace Varno.Game;

/// <summary>What a thing is called, its rank from D to SS and its stars. The two highest ranks shine.</summary>
public sealed class RankNameStars : Component
{
    public enum RANK { DUMMY = 0, D = 1, C = 2, B = 3, A = 4, S = 5, SS = 6 }

    [Bound] private Text nameText = null!;
    [Bound] private Image rankImage = null!;
    [Bound] private RectTransform rank = null!;
    [Bound] private StarClearComponent starImages = null!;
    /// <summary>Behind the stars, one for each.</summary>
    [Bound] private SceneObject[] flareImages = [];
    [Bound(Optional = true)] private SceneObject? sparkleObject;

    /// <summary>The rank stands right behind the name, and not at the end of the room for it.</summary>
    [TemplateField] public bool Follows { get; set; }

    public void Setup(int rarity, string name, int numStars)
    {
        bool isTop = (RANK)rarity is RANK.S or RANK.SS;
        nameText.Value = name;
        if (Follows) rank.AnchoredPosition = new(Math.Min(0, nameText.PreferredSize.X - nameText.RectTransform.Rect.Width), 0);
        rankImage.Show((RANK)rarity is >= RANK.D and <= RANK.SS);
        if (rankImage.SceneObject.IsOn) rankImage.LoadCommon("UI_Common_word_" + (RANK)rarity, Color.White);
        starImages.SetActiveStar(numStars);
        for (int i = 0; i < flareImages.Length; i++) flareImages[i].IsOn = isTop && i < numStars;
        sparkleObject.Show(isTop);
    }

    /// <summary>Where a star stands in the world, so that light can fall on it.</summary>
    public Vector3 GetStarPosition(int index) => starImages.GetStarPosition(index);
}
