/*
 * Carries gallery unlocks, by plain gallery ids or, for cards, by ids grouped under a main id.
 * Both responses return the unlocked entries and one experience record.
 */
namespace Varno.Shared;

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
    /// <summary>
    /// Each entry pairs a GalleryMainID with its own list of ids, so one request can cover several
    /// main ids.
    /// </summary>
    public List<NetGalleryMainIdInfo> UnlockGalleryList = [];
}

public class GalleryCardUnlockRes : VarnoGameResponse
{
    public List<NetGalleryMainIdInfo> GalleryList = [];
    public NetGalleryExpInfo? GalleryExpInfo;
}
