using Varno.Screens.Heroes;

namespace Varno.Screens.Guide;

/// <summary>Tells how strong the player is for the level, what would help, and where things come from.</summary>
public sealed class GuideUI : VarnoUIBase
{
    public static readonly ScreenId<GuideUI> Id = new("UI_Guide");

    public enum GuideType { POWER, OBTAIN }
    public enum ToggleType { SHOP = 1, EXP = 2, CHARACTER = 3, WEAPON = 4, CHIP = 5, EQUIP = 6 }

    /// <summary>What is free beside the cards at least.</summary>
    private const float Side = 22;
    /// <summary>How wide a card is among many, and at most.</summary>
    private const float Card = 324, WideCard = 480;

    [Bound] private Toggle[] tab = null!;
    [Bound] private Toggle[] kind = null!;
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private GuideUiUnit guideUiUnit = null!;
    [Bound] private Image imgTotalRank = null!;
    [Bound] private Gauge imgTotalRankProgress = null!;
    [Bound] private Text textTotalRankVale = null!;
    [Bound] private Text textRankSug = null!;
    [Bound] private Text textOpens = null!;
    [Bound] private SceneObject goGridToggle = null!;
    [Bound] private StandTalk tiri = null!;

    private List<GuideEntry> entries = [];
    private GuideType _GuideType;
    private ToggleType ToggleSelectIdx = ToggleType.SHOP;
    private GuideGrade? spoken;

    /// <summary>The entries on show.</summary>
    public List<GuideEntry> Shown { get; private set; } = [];
    internal float CardWidth { get; private set; } = Card;

    public void Setup(GuideType p_guideType)
    {
        tab[(int)p_guideType].IsOn = true;
        OnClickTab((int)p_guideType);
        UpdateRankPowerInfo(isNew: true);
        tiri.ShowTiri();
        Save.GuideReadLevel = Player.GetLV();
    }

    /// <summary>Wherever the player has been from here, what he has changed there counts at once.</summary>
    protected override void OnReturned() => UpdateRankPowerInfo(isNew: false);

    /// <summary>Looks at everything anew.</summary>
    private void UpdateRankPowerInfo(bool isNew)
    {
        var strengths = new GuideStrengths();
        entries = strengths.List();
        (int power, int wanted) = (Player.GetBattlePower(), strengths.Level?.n_TOTAL_BP ?? 0);
        GuideGrade grade = GuideGrade.Of(power, wanted);
        grade.Show(imgTotalRank);
        textTotalRankVale.Value = power.Grouped();
        imgTotalRankProgress.Amount = GuideGrade.Part(power, wanted);
        textRankSug.Value = Texts.GetStr("GUIDE_SUGGEST") + wanted.Grouped();
        Speak(grade);
        // Whoever was looking for something goes on where he was.
        if (_GuideType == GuideType.POWER)
        {
            for (int i = 0; i < kind.Length; i++) kind[i].SetQuietly(i == 0);
            ToggleSelectIdx = ToggleType.SHOP;
        }
        Fill(isNew);
    }

    private void Speak(GuideGrade grade)
    {
        tiri.Say(Texts.GetStr(grade.Words), grade.Mood);
        // She whistles when there is news.
        if (spoken != grade) PlayLine(grade.Cue);
        spoken = grade;
    }

    public void OnClickTab(int type)
    {
        _GuideType = (GuideType)type;
        goGridToggle.IsOn = _GuideType == GuideType.OBTAIN;
        tiri.IsTalking = _GuideType == GuideType.POWER;
        Fill();
    }

    public void OnClickKind(int index)
    {
        ToggleSelectIdx = (ToggleType)(index + 1);
        Fill();
    }

    private void Fill(bool isNew = true)
    {
        int wanted = _GuideType == GuideType.POWER ? GuideEntry.Power : (int)ToggleSelectIdx;
        Shown = entries.FindAll(e => e.Row.n_TYPE == wanted);
        textOpens.Value = Shown.Count > 0 ? "" : Texts.GetStr("GUIDE_OPEN_RANK", Data.GUIDE_TABLE_DICT.Values.Where(row => row.n_TYPE == wanted).Min(row => row.n_PLAYER_RANK));
        // Few cards are wider and stand in the middle.
        float room = scrollRect.SceneObject.Rect!.Rect.Width - 2 * Side + scrollRect.Gap;
        CardWidth = Math.Clamp(room / Math.Max(1, Shown.Count) - scrollRect.Gap, Card, WideCard);
        float side = Side + Math.Max(0, room - Shown.Count * (CardWidth + scrollRect.Gap)) / 2;
        scrollRect.Padding = new(side, 0, side, 0);
        if (!isNew)
        {
            scrollRect.Renew(guideUiUnit.SceneObject, Shown.Count);
            return;
        }
        scrollRect.Fill(guideUiUnit.SceneObject, Shown.Count);
        foreach (GuideUiUnit card in scrollRect.SceneObject.GetAllBelow<GuideUiUnit>()) card.Come();
    }

    protected override string Speaker => AudioManager.NAVI_MENU;
}
