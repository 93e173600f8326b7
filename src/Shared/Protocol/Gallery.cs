namespace Varno.Shared;

/// <summary>Asks: gallery list.</summary>
public class GalleryListReq : VarnoGameRequest<GalleryListRes>;

/// <summary>Answers: gallery list.</summary>
public class GalleryListRes : VarnoGameResponse
{
    public List<NetGalleryInfo> GalleryList = [];
    public List<NetGalleryExpInfo> GalleryExpList = [];
}

/// <summary>Asks: gallery card list.</summary>
public class GalleryCardListReq : VarnoGameRequest<GalleryCardListRes>;

/// <summary>Answers: gallery card list.</summary>
public class GalleryCardListRes : VarnoGameResponse
{
    public List<NetGalleryMainIdInfo> GalleryList = [];
}

/// <summary>Asks: gallery unlock.</summary>
public class GalleryUnlockReq : VarnoGameRequest<GalleryUnlockRes>
{
    public List<int> GalleryIDList = [];
}

/// <summary>Answers: gallery unlock.</summary>
public class GalleryUnlockRes : VarnoGameResponse
{
    public List<NetGalleryInfo> GalleryList = [];
    public NetGalleryExpInfo? GalleryExpInfo;
}

/// <summary>Asks: gallery card unlock.</summary>
public class GalleryCardUnlockReq : VarnoGameRequest<GalleryCardUnlockRes>
{
    public List<NetGalleryMainIdInfo> UnlockGalleryList = [];
}

/// <summary>Answers: gallery card unlock.</summary>
public class GalleryCardUnlockRes : VarnoGameResponse
{
    public List<NetGalleryMainIdInfo> GalleryList = [];
    public NetGalleryExpInfo? GalleryExpInfo;
}
