using Varno.Screens.Rewards;

namespace Varno.Screens.Mail;

/// <summary>One mail: what it says and what it holds.</summary>
public sealed class MailDetailUI : VarnoUIBase
{
    public static readonly ScreenId<MailDetailUI> Id = new("UI_MailDetail");

    [Bound] private Text textMailTitle = null!;
    [Bound] private Text textMailContext = null!;
    [Bound] private Text textMailDeliveryTime = null!;
    [Bound] private Text textMailReservedTime = null!;
    [Bound] private Text textMailRemainTime = null!;
    [Bound] private Button btnRetrieve = null!;
    [Bound] private Text textRetrieve = null!;
    [Bound] private ItemIconWithAmount[] transRewardItemPos = null!;

    private NetMailInfo info = null!;
    private bool isNotify;

    /// <summary>With notify the mail box hears when the mail is claimed.</summary>
    public void Setup(int mailID, bool notify)
    {
        isNotify = notify;
        if ((Net.dicMail.GetValueOrDefault(mailID) ?? Net.dicReservedMail.GetValueOrDefault(mailID))?.netMailInfo is not { } mail)
        {
            loadedCB += base.OnClickCloseBtn;
            return;
        }
        info = mail;
        MailTexts.Show(mail, textMailTitle, textMailDeliveryTime, textMailReservedTime, textMailRemainTime);
        textMailContext.Value = MailTexts.Body(mail);
        btnRetrieve.SceneObject.IsOn = mail.ReservedTime == 0;
        NetRewardInfo[] things = [.. MailHelper.Attachments(mail)];
        textRetrieve.Key = things.Length > 0 ? "MAIL_CLAIM" : "COMMON_OK";
        for (int i = 0; i < transRewardItemPos.Length; i++)
        {
            transRewardItemPos[i].SceneObject.IsOn = i < things.Length;
            if (i < things.Length) transRewardItemPos[i].ShowReward(things[i]);
        }
    }

    public void OnClickRetrieveBtn()
    {
        if (info.RecycleTime < VarnoGameManager.Instance.ServerUnixTimeNowUTC)
        {
            VarnoGameManager.Instance.ShowConfirmMsg("MAIL_EXPIRED");
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_MAILBOX);
            base.OnClickCloseBtn();
            return;
        }
        if (MailHelper.Instance.ContainsSpecificItem(info, RewardType.Item, VarnoConst.ITEMID_EVENTAP, out int energy) && Player.GetEventStamina() + energy > VarnoConst.EP_MAX)
        {
            VarnoGameManager.ShowTipDialogByKey("EPMAX_MESSAGE");
            return;
        }
        Claim(rewards =>
        {
            PlayUISE(SystemSE.OK);
            CloseSE = SystemSE.NONE;
            base.OnClickCloseBtn();
            RewardScreens.ShowWithLevel(rewards);
        });
    }

    /// <summary>The button, not the key: a mail that only says something is done with once it has been read and closed.</summary>
    public new void OnClickCloseBtn()
    {
        if (info.ReservedTime != 0 || MailHelper.Attachments(info).Any())
        {
            base.OnClickCloseBtn();
            return;
        }
        Claim(_ => base.OnClickCloseBtn(), base.OnClickCloseBtn);
    }

    /// <summary>One claim at a time; a failed one can be tried again.</summary>
    private void Claim(Action<List<NetRewardInfo>> claimed, Callback? refused = null)
    {
        if (!btnRetrieve.Interactable) return;
        btnRetrieve.Interactable = false;
        MailClaim.Send([info.MailID], energyCounts: true, rewards =>
        {
            if (isNotify) GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_MAILBOX);
            if (Exists(this)) claimed(rewards);
        }, refused, _ => { if (Exists(this)) btnRetrieve.Interactable = true; });
    }
}
