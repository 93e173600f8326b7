namespace Varno.Shared;

/// <summary>The galleries of the Shelf.</summary>
public enum GalleryType
{
    Character = 1, Weapon = 2, Card = 3,
}
