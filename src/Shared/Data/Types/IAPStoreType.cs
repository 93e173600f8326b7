namespace Varno.Shared;

/// <summary>The stores that sell a good.</summary>
[Flags]
public enum IAPStoreType
{
    AppleStore = 1, GooglePlay = 2, AppGallery = 4, MyCard = 8, PCC = 16, Steam = 32,
}
