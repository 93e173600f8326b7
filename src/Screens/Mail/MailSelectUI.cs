namespace Varno.Screens.Mail;

/// <summary>The mail box: what is new, what has been claimed, and one button for everything.</summary>
public sealed class MailSelectUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_MailSelect");

    private const int SecondsADay = 86400;
    private const float RewardDelay = 0.3f;

    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private MailSelectCell mailSelectCell = null!;
    [Bound] private Button btnRetrieveAll = null!;
    [Bound] private Text textMailCount = null!;
    [Bound] private Text textDescription = null!;
    [Bound] private SceneObject imgEmptyMsgBg = null!;
    [Bound] private Text textEmptyMsg = null!;

    private bool _isFull;

    private static MailHelper Mails => MailHelper.Instance;

    public MailHelper.MailType MailSelected { get; private set; }

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.CHANGE_DAY, OnChangeDay);
        this.Hear(EventManager.ID.UPDATE_MAILBOX, ShowRoom);
    }

    public override void Setup()
    {
        (CloseSE, _EscapeEvent) = (SystemSE.WINDOW_CLOSE, EscapeEvent.CLOSE_UI);
        // Nothing is said of an empty box before the server has answered.
        btnRetrieveAll.Interactable = false;
        imgEmptyMsgBg.IsOn = false;
        Fetch();
    }

    private void Fetch() => Net.Send(new RetrieveMailListReq(), _ => RedrawScrollViewCell(), refused: MailClaim.SayWhy);

    /// <summary>Letters have been claimed. Into a box that was full others come now.</summary>
    private void ShowRoom()
    {
        bool wasFull = _isFull;
        RedrawScrollViewCell();
        if (wasFull) Fetch();
    }

    public void OnClickTab(int type)
    {
        if (MailSelected == (MailHelper.MailType)type) return;
        MailSelected = (MailHelper.MailType)type;
        PlayUISE(SystemSE.CURSOR);
        RedrawScrollViewCell();
        scrollRect.Refill();
    }

    public void RedrawScrollViewCell()
    {
        if (!Exists(this)) return;
        Mails.PrepareMailList(MailSelected);
        bool isNew = MailSelected == MailHelper.MailType.NEW;
        int count = Mails.PreparedMailCount;
        _isFull = isNew && count >= VarnoConst.MAIL_BOX_MAX;
        textDescription.Value = _isFull ? Texts.GetStr("MAIL_FULL") : Texts.GetStr("MAIL_PROMPT", VarnoConst.MAIL_BOX_MAX, VarnoConst.MAIL_REMOVECOUNT / SecondsADay);
        textMailCount.Value = $"{count}/{VarnoConst.MAIL_BOX_MAX}";
        btnRetrieveAll.SceneObject.IsOn = isNew;
        btnRetrieveAll.Interactable = Mails.HoldsAnything;
        imgEmptyMsgBg.IsOn = count == 0;
        textEmptyMsg.Key = isNew ? "EMPTY_MAIL" : "EMPTY_GET_HISTORY";
        scrollRect.Renew(mailSelectCell.SceneObject, count);
    }

    public void OnClickRetrieveAllBtn()
    {
        List<int> ids = Mails.CollectRetrieveAllMailIDList(out bool epExcluded);
        if (ids.Count == 0)
        {
            if (epExcluded) VarnoGameManager.ShowTipDialogByKey("EPMAX_MESSAGE");
            return;
        }
        PlayUISE(SystemSE.OK);
        btnRetrieveAll.Interactable = false;
        MailClaim.Send(ids, energyCounts: false, rewards =>
        {
            ShowRoom();
            RewardScreens.ShowWithLevel(rewards, RewardDelay);
        }, completed: _ => { if (Exists(this)) btnRetrieveAll.Interactable = Mails.HoldsAnything; });
    }

    /// <summary>Whoever has gone on to another page is led home when he comes back.</summary>
    private void OnChangeDay()
    {
        if (IsVisible) UIManager.Instance.BackToHometop(true, true);
    }

    protected override void OnReturned()
    {
        if (GameServerService.Instance.DayChange) OnChangeDay();
        else RedrawScrollViewCell();
    }
}
