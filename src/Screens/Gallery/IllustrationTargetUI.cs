using Varno.Game.Gallery;

namespace Varno.Screens.Gallery;

/// <summary>What a thing still needs on the Shelf: a line for each condition, and ways to where it is fulfilled.</summary>
public sealed class IllustrationTargetUI : VarnoUIBase
{
    public static readonly ScreenId<IllustrationTargetUI> Id = new("UI_IllustrationTarget");

    [Bound] private Text textName = null!, textProgress = null!;
    [Bound] private Gauge progress = null!;
    [Bound] private Image picture = null!, rareBg = null!, rareFrame = null!;
    [Bound] private LoopScroll LVSR = null!;
    [Bound] private IllustrTargetCell cell = null!;
    [Bound] private SceneObject btn = null!;

    private GalleryType _type;
    private int _id;

    /// <summary>The entries of each condition, in the order of their numbers.</summary>
    internal GALLERY_TABLE[][] Conditions { get; private set; } = [];
    internal HashSet<int> Entered { get; private set; } = [];
    /// <summary>A card is named beside its entries.</summary>
    internal int Card => _type == GalleryType.Card ? _id : 0;
    /// <summary>From the pages of a thing nothing leads on: there it is improved already.</summary>
    internal static bool IsOverShelf => UI.Find(GalleryScreens.Shelf) is not null;

    public void Setup(GalleryType type, int id)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        (_type, _id) = (type, id);
        textName.Value = Entries.Name(type, id);
        Entries.Draw(type, id, picture, rareBg, rareFrame, isOwned: true);
        btn.IsOn = !IsOverShelf;
        Refresh();
    }

    private void Refresh()
    {
        (List<GALLERY_TABLE> all, List<GALLERY_TABLE> entered, _) = Entries.Of(_type, _id);
        Entered = [.. entered.Select(entry => entry.n_ID)];
        Conditions = [.. all.GroupBy(entry => entry.n_CONDITION).OrderBy(same => same.Key).Select(same => same.OrderBy(entry => entry.n_ID).ToArray())];
        int part = entered.Count * 100 / Math.Max(1, all.Count);
        textProgress.Value = part.Percent();
        progress.Jump(part / 100f);
        if (progress.Bar is { } bar) bar.Color = Entries.BarColor(part);
        LVSR.Renew(cell.SceneObject, Conditions.Length);
    }

    internal void Go(GALLERY_TABLE entry) => Entries.Go(entry, () =>
    {
        GalleryHelper.Instance.BuildGalleryInfo();
        if (Exists(this)) Refresh();
    });

    public void OnClickShelf()
    {
        OnClickCloseBtn();
        UI.Open(GalleryScreens.Shelf, shelf => shelf.Setup(_type));
    }
}

/// <summary>A condition: the next step, how far the player is, and what it brings.</summary>
public sealed class IllustrTargetCell : ScrollIndexCallback
{
    private static readonly Color Unlit = new(1, 1, 1, 0.3f);

    [Bound] private Image m_characterIcon = null!;
    [Bound] private Text m_targetName = null!, m_progressText = null!, m_targetEXP = null!;
    [Bound] private Gauge m_progressBar = null!;
    [Bound] private Image[] m_levelStart = [];
    [Bound] private SceneObject m_succeed = null!, arrow = null!;
    [Bound] private Button m_targetBtn = null!;

    private GALLERY_TABLE? _next;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<IllustrationTargetUI>() is not { } panel || panel.Conditions.ElementAtOrDefault(idx) is not { } steps) return;
        int entered = steps.Count(step => panel.Entered.Contains(step.n_ID));
        GALLERY_TABLE next = _next = steps.FirstOrDefault(step => !panel.Entered.Contains(step.n_ID)) ?? steps[^1];
        bool isDone = entered == steps.Length, leads = !isDone && IllustrationTargetUI.IsOverShelf && next.n_CONDITION != (int)GalleryCondition.FirstGet;
        (int reached, int asked) = GalleryHelper.Instance.GalleryProgress(next, panel.Card);
        m_characterIcon.Sprite = Theme.Picture("icons/" + next.s_ICON);
        m_targetName.Value = Condition(next);
        m_progressText.Value = $"{reached.Grouped()}/{asked.Grouped()}";
        m_progressBar.Jump(Math.Clamp((float)reached / Math.Max(1, asked), 0, 1));
        if (m_progressBar.Bar is { } bar) bar.Color = Theme.Color(reached >= asked ? "celadon" : "glaze");
        for (int i = 0; i < m_levelStart.Length; i++)
        {
            m_levelStart[i].SceneObject.IsOn = i < steps.Length;
            m_levelStart[i].Color = i < entered ? Color.White : Unlit;
        }
        m_targetEXP.Value = Texts.GetStr("GALLERY_ADDEXP", next.n_EXP);
        (m_succeed.IsOn, m_targetEXP.SceneObject.IsOn, arrow.IsOn) = (isDone, !isDone, leads);
        (m_targetBtn.ComponentEnabled, m_targetBtn.Interactable) = (isDone || leads, !isDone);
    }

    /// <summary>A card's level has the same words as a weapon's; a look is called by its name.</summary>
    private static string Condition(GALLERY_TABLE entry) => (GalleryCondition)entry.n_CONDITION switch
    {
        GalleryCondition.CardLevel => Texts.GetStr($"GALLERY_CONDITION_{(int)GalleryCondition.WeaponUpgradeLevel}", entry.n_CONDITION_X),
        GalleryCondition.GetSkillId => Texts.GetStr($"GALLERY_CONDITION_{entry.n_CONDITION}",
            VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.SKINTEXT_TABLE_DICT, Data.SKIN_TABLE_DICT.GetValueOrDefault(entry.n_CONDITION_X)?.w_NAME ?? "")),
        _ => Texts.GetStr($"GALLERY_CONDITION_{entry.n_CONDITION}", entry.n_CONDITION_X),
    };

    public void OnClick()
    {
        if (_next is { } next) SceneObject.GetAbove<IllustrationTargetUI>()?.Go(next);
    }
}
