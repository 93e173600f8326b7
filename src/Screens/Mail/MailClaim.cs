using Varno.Game.Home;

namespace Varno.Screens.Mail;

/// <summary>Claims what mails hold, for the box and for a single mail alike.</summary>
internal static class MailClaim
{
    /// <summary>Energy isn't among the rewards of an answer: what it gained joins the list, unless the list is empty and energy alone doesn't count.</summary>
    public static void Send(List<int> ids, bool energyCounts, Action<List<NetRewardInfo>> claimed, Callback? refused = null, Action<bool>? completed = null)
    {
        (int energy, int festivalEnergy) = (Player.GetStamina(), Player.GetEventStamina());
        Action<List<NetRewardInfo>> notice = VarnoGameManager.Instance.NoticeLevel(claimed);
        Net.Send(new RetrieveMailItemReq { MailIDList = ids }, answer =>
        {
            List<NetRewardInfo> rewards = [.. answer.RewardEntities?.RewardList ?? []];
            if (energyCounts || rewards.Count > 0) VarnoGameManager.AddAPEPToRewardList(rewards, Player.GetStamina() - energy, Player.GetEventStamina() - festivalEnergy);
            notice(rewards);
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.MAIL);
        }, refused: answer =>
        {
            SayWhy(answer);
            refused?.Invoke();
        }, completed);
    }

    /// <summary>Presents of an event wait until all its results are there; whoever hears that comes again.</summary>
    public static void SayWhy(VarnoGameResponse refusal)
    {
        if (refusal.Code == (int)Code.MAIL_RETRIEVE_EVENT_CALCULATING) VarnoGameManager.Instance.ShowConfirmMsg("EVENT_IS_CALCULATING");
        else VarnoGameManager.Instance.ShowErrorMsg(refusal.Code, false);
    }
}
