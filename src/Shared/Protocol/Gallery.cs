namespace Varno.Shared;

public class GalleryListReq : VarnoGameRequest;

public class GalleryListRes : VarnoGameResponse
{
    public List<NetGalleryInfo> GalleryList = [];
    public List<NetGalleryExpInfo> GalleryExpList = [];
}

public class GalleryCardListReq : VarnoGameRequest;

public class GalleryCardListRes : VarnoGameResponse
{
    public List<NetGalleryMainIdInfo> GalleryList = [];
}

public class GalleryUnlockReq : VarnoGameRequest
{
    public List<int> GalleryIDList = [];
}

public class GalleryUnlockRes : VarnoGameResponse
{
    public List<NetGalleryInfo> GalleryList = [];
    public NetGalleryExpInfo? GalleryExpInfo;
}

public class GalleryCardUnlockReq : VarnoGameRequest
{
    public List<NetGalleryMainIdInfo> UnlockGalleryList = [];
}

public class GalleryCardUnlockRes : VarnoGameResponse
{
    public List<NetGalleryMainIdInfo> GalleryList = [];
    public NetGalleryExpInfo? GalleryExpInfo;
}
