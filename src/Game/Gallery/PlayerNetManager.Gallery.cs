/*
 * Sends the player's requests for gallery entries, DNA transfers and the weapon rack, and works
 * each answer into the local state before the caller is told. All but GalleryCompletionRateReq go
 * through Ask with a handler for the answer. The list requests replace the lists in galleryInfo,
 * while the unlock requests add to them. GalleryHelper reads the same galleryInfo to tell what is
 * claimed.
 */
namespace Varno.Game;

/// <summary>The calls of the Shelf, of given recipes and of the weapon rack.</summary>
public sealed partial class PlayerNetManager
{
    public void GalleryListReq(Callback? p_cb, Action<bool>? completed = null) => Ask<GalleryListRes>(new GalleryListReq(), res =>
    {
        (galleryInfo.GalleryExpList, galleryInfo.GalleryList) = (res.GalleryExpList, res.GalleryList);
        p_cb.CheckTargetToInvoke();
    }, completed);

    public void GalleryCardListReq(Callback? p_cb, Action<bool>? completed = null) => Ask<GalleryCardListRes>(new GalleryCardListReq(), res =>
    {
        galleryInfo.GalleryCardList = res.GalleryList;
        p_cb.CheckTargetToInvoke();
    }, completed);

    public void GalleryUnlockReq(List<int> l_galleryIdList, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<GalleryUnlockRes>(new GalleryUnlockReq { GalleryIDList = l_galleryIdList }, res =>
        {
            // Adds what the answer lists, not what was asked for, so an entry counts as claimed
            // only once the answer names it.
            galleryInfo.GalleryList.AddRange(res.GalleryList);
            Keep(res.GalleryExpInfo);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void GalleryCardUnlockReq(List<NetGalleryMainIdInfo> l_galleryList, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<GalleryCardUnlockRes>(new GalleryCardUnlockReq { UnlockGalleryList = l_galleryList }, res =>
        {
            // Each card keeps a single row, because a search stops at the first: card 7 with [1,
            // 2] and an answer of [3] becomes [1, 2, 3].
            foreach (NetGalleryMainIdInfo card in res.GalleryList)
                if (galleryInfo.GalleryCardList.Find(c => c.GalleryMainID == card.GalleryMainID) is { } known) known.GalleryIDList.AddRange(card.GalleryIDList);
                else galleryInfo.GalleryCardList.Add(card);
            Keep(res.GalleryExpInfo);
            p_cb.CheckTargetToInvoke();
        }, completed);

    private void Keep(NetGalleryExpInfo? exp)
    {
        // Null leaves the experience as it is. Otherwise the answer's number replaces the old one
        // and isn't added to it: 120 and then 150 make 150.
        if (exp is null) return;
        if (galleryInfo.GalleryExpList.Find(e => e.GalleryType == exp.GalleryType) is { } known) known.Exp = exp.Exp;
        else galleryInfo.GalleryExpList.Add(exp);
    }

    /// <summary>Nothing has to be asked: who waits for the answer goes on at once.</summary>
    public static void GalleryCompletionRateReq(int p_type, int p_mainID, Callback? p_cb) => p_cb.CheckTargetToInvoke();

    public void TransferDNAReq(List<NetDNATransferUnit> listNetDNATransferUnit, Action<List<NetRewardInfo>>? p_cb, Action<bool>? completed = null) =>
        Ask<TransferDNARes>(new TransferDNAReq { TransferDNAList = listNetDNATransferUnit }, res =>
        {
            UpdateItemInfoList(res.ItemList);
            // When Rewards gives null, p_cb isn't called, so a caller can't rely on it to go on.
            if (Rewards(res.RewardEntities) is { } list) p_cb.CheckTargetToInvoke(list);
        }, completed);

    public void UpgradeBenchSlotReq(int bid, Action<UpgradeBenchSlotRes>? p_cb, Action<bool>? completed = null) =>
        Ask<UpgradeBenchSlotRes>(new UpgradeBenchSlotReq { BenchID = bid }, res =>
        {
            UpdateItemInfoList(res.ItemList);
            Keep(res.BenchWeaponInfo);
            p_cb.CheckTargetToInvoke(res);
        }, completed);

    /// <summary>
    /// The slot has to fit an sbyte, -128 to 127, or the cast changes it.
    /// </summary>
    public void SetBenchWeaponReq(int slt, int wid, Action<SetBenchWeaponRes>? p_cb, Action<bool>? completed = null) =>
        Ask<SetBenchWeaponRes>(new SetBenchWeaponReq { BenchSlot = (sbyte)slt, WeaponID = wid }, res =>
        {
            res.BenchWeaponInfoList.ForEach(Keep);
            p_cb.CheckTargetToInvoke(res);
        }, completed);
}
