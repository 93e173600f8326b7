using Varno.Screens.Recruiting;

namespace Varno.Screens.Events;

/// <summary>A festival's box: what is still in it, and the ways to take something out. Tiri looks the other way.</summary>
public sealed class BoxGachaTab : Component
{
    private const int MostAtOnce = 100;

    [Bound] private RectTransform m_scrollViewGachaList = null!;
    [Bound] private ScrollView scroll = null!;
    [Bound] private SceneObject prizeRow = null!;
    [Bound] private Text m_phaseNumber = null!, m_dialogText = null!, m_captionDrawX1 = null!, m_captionDrawX10 = null!, m_coinPerDrawX1 = null!, m_coinPerDrawX10 = null!, m_coinOwned = null!, m_itemsLeft = null!;
    [Bound] private Button m_drawBtnx1 = null!, m_drawBtnx10 = null!, m_gachaResetBtn = null!;
    [Bound] private Image[] m_coinIcons = [];

    private readonly List<SceneObject> _rows = [];
    private FestivalBoxes _boxes = null!;
    private List<NetBoxGachaRecord> _records = [];
    private int _shown, _left, _atOnce;

    /// <summary>The player has taken something out since he came.</summary>
    public bool HasBegun { get; private set; }

    private int Coins => Player.GetItemValue(_boxes.Current.n_COIN_ID);

    public void Open(EVENT_TABLE festival)
    {
        _boxes = new(festival);
        m_drawBtnx1.Interactable = m_drawBtnx10.Interactable = false;
        m_gachaResetBtn.Show(false);
        if (_boxes.All.Count > 0) Refresh(isWelcome: true);
    }

    /// <summary>Asks what is gone from the box, and shows what is left.</summary>
    private void Refresh(bool isWelcome, Action? then = null)
    {
        BOXGACHA_TABLE box = _boxes.Current;
        foreach (Image icon in m_coinIcons) icon.ShowItem(box.n_COIN_ID);
        if (isWelcome) m_dialogText.Value = Coins > 0 ? Texts.GetStr("DIALOG_BOX_TRY") : Texts.GetStr("DIALOG_BOX_NOITEM", Tables.GetItemName(box.n_COIN_ID));
        Net.Send(new RetrieveBoxGachaRecordReq { EventID = _boxes.Festival.n_ID, CurrentBoxGachaID = box.n_ID }, answer =>
        {
            if (!Exists(this)) return;
            _records = answer.BoxGachaRecordList;
            ShowBox(box);
            then?.Invoke();
        });
    }

    private void ShowBox(BOXGACHA_TABLE box)
    {
        List<BOXGACHACONTENT_TABLE> prizes = FestivalBoxes.Prizes(box);
        bool isOther = _shown != box.n_ID;
        _shown = box.n_ID;
        foreach (SceneObject old in _rows) Remove(old);
        _rows.Clear();
        foreach (BOXGACHACONTENT_TABLE prize in prizes)
        {
            SceneObject row = prizeRow.Copy(m_scrollViewGachaList);
            row.IsOn = true;
            row.GetBelow<BoxPrizeRow>()!.Setup(prize, Drawn(prize));
            _rows.Add(row);
        }
        if (isOther) scroll.Normalized = Vector2.One;
        int total = prizes.Sum(p => p.n_TOTAL);
        _left = prizes.Sum(p => Math.Max(0, p.n_TOTAL - Drawn(p)));
        m_phaseNumber.Value = Texts.GetStr("BOX_NUMBER", _boxes.Phase);
        m_itemsLeft.Value = $"{_left.Grouped()}/{total.Grouped()}";
        m_coinOwned.Value = Coins.Grouped();
        m_gachaResetBtn.Show(_left == 0 || prizes.Exists(p => p.n_PICKUP == 1 && Drawn(p) > 0));
        ShowButtons(box);
    }

    private int Drawn(BOXGACHACONTENT_TABLE prize) => _records.Find(r => r.GachaID == prize.n_ID)?.Count ?? 0;

    private void ShowButtons(BOXGACHA_TABLE box)
    {
        _atOnce = Math.Min(Math.Min(_left, MostAtOnce), box.n_COIN_MOUNT > 0 ? Coins / box.n_COIN_MOUNT : MostAtOnce);
        // An empty box leads to the next one.
        m_drawBtnx1.Interactable = m_drawBtnx10.Interactable = _left == 0 || _atOnce > 0;
        int many = Math.Max(1, _atOnce);
        m_drawBtnx10.Show(many > 1);
        (m_captionDrawX1.Value, m_captionDrawX10.Value) = (Texts.GetStr("BOX_REWARD_DRAW", 1), Texts.GetStr("BOX_REWARD_DRAW", many));
        (m_coinPerDrawX1.Value, m_coinPerDrawX10.Value) = (box.n_COIN_MOUNT.Grouped(), (box.n_COIN_MOUNT * many).Grouped());
    }

    public void OnClickGachaDraw() => Draw(1);
    public void OnClickGachaMultiDraw() => Draw(_atOnce);

    private void Draw(int count)
    {
        if (_left == 0)
        {
            Empty();
            return;
        }
        HasBegun = true;
        BOXGACHA_TABLE box = _boxes.Current;
        VarnoUIBase.PlayUISE(SystemSE.AGREE);
        Net.Send(new BoxGachaReq { EventID = _boxes.Festival.n_ID, CurrentBoxGachaID = box.n_ID, Count = Math.Min(count, _atOnce) }, answer =>
        {
            List<NetRewardInfo> won = answer.RewardEntities?.RewardList ?? [];
            // Whoever already had it gets something else for it, but it is out all the same.
            bool isBest = FestivalBoxes.Prizes(box).Exists(p => p.n_PICKUP == 1 && answer.BoxGachaRecordList.Exists(r => r.GachaID == p.n_ID && r.Count > Drawn(p)));
            if (!Exists(this)) return;
            m_dialogText.Key = isBest ? "DIALOG_BOX_TARGET" : "DIALOG_BOX_NORMAL";
            Refresh(isWelcome: false, () =>
            {
                if (won.Count == 0) return;
                UI.Open(RewardScreens.Rewards, popup =>
                {
                    popup.Setup(won, 0);
                    popup.ChangeTitle(Texts.GetStr("GET_REWARD2"));
                }, closed: _left == 0 ? Empty : isBest ? AskForNext : null);
            });
        });
    }

    private void Empty() => UI.Open(CommonUI.Id, box => box.SetupConfirmByKey("COMMON_TIP", "REWARD_RESET_EMPTY", "BOX_NEXT", Next));
    private void AskForNext() => CommonUIHelper.ConfirmForGood("REWARD_RESET_TARGET_TIP", Next);

    public void OnClickGachaReset()
    {
        if (_left == 0) Next();
        else CommonUIHelper.ConfirmForGood("REWARD_RESET_CONFIRM_TIP", Next);
    }

    private void Next() => Net.Send(new ResetBoxGachaStatusReq { EventID = _boxes.Festival.n_ID }, _ => { if (Exists(this)) Refresh(isWelcome: true); });

    public void OnClickGachaList() => UI.Open(BoxGachaList.Id, list => list.Setup(_boxes.Festival, _records));
}
