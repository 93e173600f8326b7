namespace Varno.Screens.Events;

/// <summary>All boxes of a festival, a page each. What is gone is known of the present one and those before it.</summary>
public sealed class BoxGachaList : VarnoUIBase
{
    public static readonly ScreenId<BoxGachaList> Id = new("UI_BoxGachaList");

    [Bound] private RectTransform m_scrollViewGachaList = null!, dots = null!;
    [Bound] private ScrollView scroll = null!;
    [Bound] private SceneObject prizeRow = null!, m_pageDotOff = null!;
    [Bound] private Button m_btnLeftArrow = null!, m_btnRightArrow = null!;
    [Bound] private Text m_phaseLabel = null!;

    private readonly List<SceneObject> _rows = [];
    private readonly List<Image> m_pageDotsArray = [];
    /// <summary>What has been drawn from each box, as soon as the server has told.</summary>
    private readonly Dictionary<int, List<NetBoxGachaRecord>> m_phaseBoxGachaRecords = [];
    private FestivalBoxes _boxes = null!;
    private int m_selectionPhase;

    public void Setup(EVENT_TABLE eventTable, List<NetBoxGachaRecord> boxGachaRecords)
    {
        _boxes = new(eventTable);
        m_phaseBoxGachaRecords[_boxes.Index] = boxGachaRecords;
        for (int i = 0; i < _boxes.All.Count; i++)
        {
            SceneObject dot = m_pageDotOff.Copy(dots);
            dot.IsOn = true;
            m_pageDotsArray.Add(dot.GetBelow<Image>()!);
        }
        for (int i = 0; i < _boxes.Index; i++)
        {
            int page = i;
            Net.Send(new RetrieveBoxGachaRecordReq { EventID = eventTable.n_ID, CurrentBoxGachaID = _boxes.All[i].n_ID }, answer =>
            {
                m_phaseBoxGachaRecords[page] = answer.BoxGachaRecordList;
                if (Exists(this) && m_selectionPhase == page) UpdateUI();
            });
        }
        m_selectionPhase = _boxes.Index;
        UpdateUI();
    }

    private void UpdateUI()
    {
        m_btnLeftArrow.Interactable = m_selectionPhase > 0;
        m_btnRightArrow.Interactable = m_selectionPhase < _boxes.All.Count - 1;
        m_phaseLabel.Value = Texts.GetStr(m_btnRightArrow.Interactable ? "BOX_NUMBER" : "BOX_REWARD_LAST_STEP", m_selectionPhase + 1);
        for (int i = 0; i < m_pageDotsArray.Count; i++) m_pageDotsArray[i].Color = Theme.Color(i == m_selectionPhase ? "gold" : "dust");
        foreach (SceneObject old in _rows) Remove(old);
        _rows.Clear();
        List<NetBoxGachaRecord> gone = m_phaseBoxGachaRecords.GetValueOrDefault(m_selectionPhase, []);
        foreach (BOXGACHACONTENT_TABLE prize in FestivalBoxes.Prizes(_boxes.All[m_selectionPhase]))
        {
            SceneObject row = prizeRow.Copy(m_scrollViewGachaList);
            row.IsOn = true;
            row.GetBelow<BoxPrizeRow>()!.Setup(prize, gone.Find(r => r.GachaID == prize.n_ID)?.Count ?? 0);
            _rows.Add(row);
        }
        scroll.Normalized = Vector2.One;
    }

    public void OnClickPage(int by)
    {
        if (m_selectionPhase + by < 0 || m_selectionPhase + by >= _boxes.All.Count) return;
        PlayUISE(SystemSE.TURN);
        m_selectionPhase += by;
        UpdateUI();
    }
}
