namespace Varno.Shared;

/// <summary>Wire data: gallery.</summary>
public class NetGalleryInfo : NetData
{
    public int GalleryID;
}

/// <summary>Wire data: galleryp.</summary>
public class NetGalleryExpInfo : NetData
{
    public sbyte GalleryType;
    public int Exp;
}

/// <summary>Wire data: gallery main id.</summary>
public class NetGalleryMainIdInfo : NetData
{
    public int GalleryMainID;
    public List<int> GalleryIDList = [];
}
