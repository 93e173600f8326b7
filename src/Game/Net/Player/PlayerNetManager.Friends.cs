/*
 * Sends three requests about gifts between friends; only the taking of energy writes to the cache
 * here, through UpdatePlayerInfo, while the other two just report back.
 */
namespace Varno.Game;

/// <summary>The calls of friends' gifts.</summary>
public sealed partial class PlayerNetManager
{
    /// <summary>Tells whose gifts were taken today.</summary>
    public void RetrieveGiverListReq(Action<List<string>>? p_cb = null) => Ask<RetrieveGiverListRes>(new RetrieveGiverListReq(), res =>
    {
        // Without a list in the answer the callback isn't run at all; an empty list still reaches
        // it.
        if (res.FriendPlaerIDList is { } givers) p_cb.CheckTargetToInvoke(givers);
    });

    /// <summary>Takes the energy in friends' gifts.</summary>
    public void RetrieveFriendGiftAPReq(List<string> listPlayerID, Callback? p_cb = null) =>
        Ask<RetrieveFriendGiftAPRes>(new RetrieveFriendGiftAPReq { FriendPlaerIDList = listPlayerID }, res =>
        {
            // Written before the callback, so that it can read the renewed player record.
            UpdatePlayerInfo(res.PlayerInfo);
            p_cb.CheckTargetToInvoke();
        });

    public void GiveAPToFriendReq(List<string> listPlayerID, Callback? p_cb = null) => Ask<GiveFriendAPRes>(new GiveFriendAPReq { FriendIDList = listPlayerID }, _ => p_cb.CheckTargetToInvoke());
}
