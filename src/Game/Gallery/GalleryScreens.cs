namespace Varno.Game.Gallery;

public static class GalleryScreens
{
    public static readonly ScreenId<IShelfScreen> Shelf = new("UI_Illustration");
}

/// <summary>The Shelf: everything that the player has found, opened at one kind.</summary>
public interface IShelfScreen { void Setup(GalleryType type); }
