namespace Varno.Screens.Mail;

/// <summary>Takes a gift code. A wrong one keeps the screen open.</summary>
public sealed class InputGiftBagCodeUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_InputGiftBagCode");

    [Bound] private InputField m_GiftBagCodeSet = null!;

    public void OnClickOKBtn()
    {
        string code = m_GiftBagCodeSet.Value.Trim();
        if (code.Length == 0)
        {
            Refuse("INVALID_ACTIVATION_CODE");
            return;
        }
        Net.Send(new GiftBagCodeUseReq { CodeKey = code }, answer =>
        {
            if (answer is not { ErrorCode: 0, RewardEntities.RewardList: { } rewards })
            {
                Refuse("INVALID_ACTIVATION_CODE" + (answer.ErrorCode == 0 ? "" : $"_{answer.ErrorCode}"));
                return;
            }
            PlayUISE(SystemSE.OK);
            CloseSE = SystemSE.NONE;
            OnClickCloseBtn();
            RewardScreens.ShowWithLevel(rewards);
        });
    }

    private void Refuse(string why)
    {
        VarnoGameManager.ShowTipDialogByKey(why);
        if (Exists(this)) UIManager.OfferLine(this);
    }
}
