namespace Varno.Screens;

/// <summary>The Shelf: everything that the player has found.</summary>
public class IllustrationUI : VarnoUIBase
{
    public void Setup(GalleryType type) => Later.Call();
}
