namespace Varno.Screens.Mail;

/// <summary>Takes a gift code. A wrong one keeps the screen open.</summary>
public sealed class InputGiftBagCodeUI : VarnoUIBase
{
    [Bound] private InputField m_GiftBagCodeSet = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        (CloseSE, _EscapeEvent) = (SystemSE.WINDOW_CLOSE, EscapeEvent.CLOSE_UI);
    }

    public void OnClickOKBtn()
    {
        string code = m_GiftBagCodeSet.Value.Trim();
        if (code.Length == 0)
        {
            VarnoGameManager.ShowTipDialogByKey("INVALID_ACTIVATION_CODE");
            return;
        }
        PlayerNetManager.Instance.RetrieveGifeCodeReq(code, rewards =>
        {
            PlayUISE(SystemSE.OK);
            CloseSE = SystemSE.NONE;
            OnClickCloseBtn();
            if (rewards.Count > 0) UIManager.Instance.LoadUI<VarnoUIBase>("UI_RewardPopup", ui => (ui as IRewardPopup)?.Setup(rewards, 0));
        });
    }
}
