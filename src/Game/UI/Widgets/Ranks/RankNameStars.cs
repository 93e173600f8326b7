namespace Varno.Game;

/// <summary>What a thing is called, its rank from D to SS and its stars. The two highest ranks shine.</summary>
public sealed class RankNameStars : Component
{
    public enum RANK { DUMMY = 0, D = 1, C = 2, B = 3, A = 4, S = 5, SS = 6 }

    [Bound] private Text nameText = null!;
    [Bound] private Image rankImage = null!;
    [Bound] private StarClearComponent starImages = null!;
    /// <summary>Behind the stars, one for each.</summary>
    [Bound] private SceneObject[] flareImages = [];
    [Bound(Optional = true)] private SceneObject? sparkleObject;

    public void Setup(int rank, string name, int numStars)
    {
        bool isTop = (RANK)rank is RANK.S or RANK.SS;
        nameText.Value = name;
        rankImage.Show((RANK)rank is >= RANK.D and <= RANK.SS);
        if (rankImage.SceneObject.IsOn) rankImage.LoadCommon("UI_Common_word_" + (RANK)rank, Color.White);
        starImages.SetActiveStar(numStars);
        for (int i = 0; i < flareImages.Length; i++) flareImages[i].IsOn = isTop && i < numStars;
        sparkleObject.Show(isTop);
    }

    /// <summary>Where a star stands in the world, so that light can fall on it.</summary>
    public Vector3 GetStarPosition(int index) => starImages.GetStarPosition(index);
}
