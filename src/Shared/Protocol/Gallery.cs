namespace Varno.Shared;

public class GalleryListReq : VarnoGameRequest<GalleryListRes>;

public class GalleryListRes : VarnoGameResponse
{
    public List<NetGalleryInfo> GalleryList = [];
    public List<NetGalleryExpInfo> GalleryExpList = [];
}

public class GalleryCardListReq : VarnoGameRequest<GalleryCardListRes>;

public class GalleryCardListRes : VarnoGameResponse
{
    public List<NetGalleryMainIdInfo> GalleryList = [];
}

public class GalleryUnlockReq : VarnoGameRequest<GalleryUnlockRes>
{
    public List<int> GalleryIDList = [];
}

public class GalleryUnlockRes : VarnoGameResponse
{
    public List<NetGalleryInfo> GalleryList = [];
    public NetGalleryExpInfo? GalleryExpInfo;
}

public class GalleryCardUnlockReq : VarnoGameRequest<GalleryCardUnlockRes>
{
    public List<NetGalleryMainIdInfo> UnlockGalleryList = [];
}

public class GalleryCardUnlockRes : VarnoGameResponse
{
    public List<NetGalleryMainIdInfo> GalleryList = [];
    public NetGalleryExpInfo? GalleryExpInfo;
}
