/*
 * Holds gallery entries, experience per gallery type, and gallery ids grouped under a main id.
 */
namespace Varno.Shared;

public class NetGalleryInfo : NetData
{
    public int GalleryID;
}

public class NetGalleryExpInfo : NetData
{
    public sbyte GalleryType;
    public int Exp;
}

public class NetGalleryMainIdInfo : NetData
{
    public int GalleryMainID;
    public List<int> GalleryIDList = [];
}
