/*
 * Sends mail and gift code requests through Ask and applies mail replies to shared dictionaries
 * before the caller's callback runs, so the callback reads the new state. dicMail holds the mails
 * that wait, dicReservedMail the collected ones, and MailHelper builds its lists from both. The
 * count call leaves a placeholder, the list call replaces it with the mails themselves, and a
 * claim moves them across.
 */
namespace Varno.Game;

/// <summary>The calls of the mail box and of gift codes.</summary>
public sealed partial class PlayerNetManager
{
    /// <summary>Afterwards one empty entry stands for all mails that wait, until somebody fetches them.</summary>
    public void RetrieveNewMailCountReq(Callback? p_cb = null, Action<bool>? completed = null) =>
        Ask<RetrieveNewMailCountRes>(new RetrieveNewMailCountReq(), res =>
        {
            dicMail.Clear();
            // A count of 5 still leaves a single entry, under key 0: enough for
            // MailHelper.DisplayHint, while PrepareMailList drops it for want of a RecycleTime.
            if (res.Count >= 1) dicMail[0] = new();
            p_cb.CheckTargetToInvoke();
        }, completed);

    /// <summary>The second callback takes the place of the first while the results of an event are being counted.</summary>
    public void RetrieveMailListReq(Callback? p_cb = null, Callback? p_cb2 = null, Action<bool>? completed = null) =>
        Ask<RetrieveMailListRes>(new RetrieveMailListReq(), res =>
        {
            // Leaving before the Clear keeps the entries already held.
            if (res.Code == (int)Code.MAIL_RETRIEVE_EVENT_CALCULATING)
            {
                p_cb2.CheckTargetToInvoke();
                return;
            }
            // Refilled from empty, the dictionary enumerates in the reply's order, which
            // PrepareMailList reverses for display.
            dicMail.Clear();
            foreach (NetMailInfo mail in res.MailList) dicMail.Value(mail.MailID).netMailInfo = mail;
            foreach (NetExtraSystemContext text in res.SystemContextList) dicSystemContext.Value(text.SystemTextID).Value((Language)text.Language).netSystemContext = text;
            p_cb.CheckTargetToInvoke();
        }, completed);

    /// <inheritdoc cref="RetrieveMailListReq"/>
    public void RetrieveMailItemListReq(List<int> listMailID, Action<List<NetRewardInfo>>? p_cb = null, Callback? p_cb2 = null, Action<bool>? completed = null) =>
        Ask<RetrieveMailItemRes>(new RetrieveMailItemReq { MailIDList = listMailID }, res =>
        {
            if (res.Code == (int)Code.MAIL_RETRIEVE_EVENT_CALCULATING)
            {
                p_cb2.CheckTargetToInvoke();
                return;
            }
            foreach (int id in res.MailIDList)
            {
                if (!dicMail.Remove(id, out MailInfo? mail)) continue;
                // MailHelper's prepared list may still hold this mail; a non-zero time keeps it
                // out of the next collective claim.
                if (mail.netMailInfo is { } record) record.ReservedTime = res.ReservedTime;
                dicReservedMail.TryAdd(id, mail);
            }
            UpdatePlayerInfo(res.PlayerInfo);
            if (Rewards(res.RewardEntities) is { } list) p_cb.CheckTargetToInvoke(list);
        }, completed);

    public void RetrieveGifeCodeReq(string codeMessage, Action<List<NetRewardInfo>>? p_cb = null, Action<bool>? completed = null) =>
        Ask<GiftBagCodeUseRes>(new GiftBagCodeUseReq { CodeKey = codeMessage }, res =>
        {
            // Error 3, for instance, shows the text under INVALID_ACTIVATION_CODE_3.
            if (res.ErrorCode != 0) VarnoGameManager.ShowTipDialogByKey("INVALID_ACTIVATION_CODE_" + res.ErrorCode);
            else if (Rewards(res.RewardEntities) is { } list) p_cb.CheckTargetToInvoke(list);
            else VarnoGameManager.ShowTipDialogByKey("INVALID_ACTIVATION_CODE");
        }, completed);
}
