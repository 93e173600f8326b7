namespace Varno.Game;

public sealed partial class GalleryHelper
{
    public bool DisplayHint => Later.Call<bool>();
    public void BuildGalleryInfo() => Later.Call();
}
