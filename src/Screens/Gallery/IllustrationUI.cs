using Varno.Game.Gallery;
using Varno.Screens.Rewards;

namespace Varno.Screens.Gallery;

/// <summary>The Shelf: everything that the player has found, in a row. What is earned is entered with a click and counts for the level of its kind, which makes the crew stronger.</summary>
public sealed class IllustrationUI : VarnoUIBase, IShelfScreen
{
    /// <summary>Shorter than the light on what was entered.</summary>
    private const float CountTime = 0.8f;

    [Bound] private Toggle[] tabs = [];
    [Bound] private SceneObject[] tips = [];
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private GalleryCell galleryCell = null!;
    [Bound] private Text GalleryLevel = null!, textExp = null!, BattlePower = null!, InfoAtk = null!, InfoDef = null!, InfoHP = null!;
    [Bound] private Gauge ExpBar = null!;
    /// <summary>Beside the tabs, where a word covers nothing.</summary>
    [Bound] private Transform sky = null!;

    private GalleryType _type;
    private int _level;
    /// <summary>Several levels at once are one reason to cheer.</summary>
    private bool _hasCheered;

    private static GalleryHelper Book => GalleryHelper.Instance;

    internal GalleryHelper.GalleryCellInfo[] Shown { get; private set; } = [];

    public void Setup(GalleryType type)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        Book.BuildGalleryInfo();
        for (int i = 0; i < tabs.Length; i++) tabs[i].SetQuietly(i + 1 == (int)type);
        Turn(type);
    }

    /// <summary>Something may have been earned on the page above.</summary>
    protected override void OnReturned()
    {
        Book.BuildGalleryInfo();
        Refresh();
    }

    public void OnTab(int index)
    {
        if (_type != 0 && index + 1 != (int)_type) Turn((GalleryType)(index + 1));
    }

    private void Turn(GalleryType type)
    {
        _type = type;
        this.StopCelebrating();
        Refresh();
        scrollRect.Fill(galleryCell.SceneObject, Shown.Length);
    }

    private void Refresh()
    {
        if (!Exists(this)) return;
        // What stands there already comes before what is still clay, which is much.
        Shown = [.. Book.GalleryCellInfos[(int)_type - 1].Values.OrderBy(info => info.m_isMask && !info.m_isCanUnlock)];
        Tweens.CancelOwner(GalleryLevel);
        _level = 0;
        ShowExp(Book.GalleryGetGalleryTypeExp(_type).m_totalExp);
        ShowCells();
    }

    private void ShowCells()
    {
        (tips[0].IsOn, tips[1].IsOn, tips[2].IsOn) = (Book.CharacterHint, Book.WeaponHint, Book.CardHint);
        scrollRect.Refresh();
    }

    /// <summary>The level that an amount of experience makes, and what it gives.</summary>
    private void ShowExp(int exp)
    {
        EXP_TABLE row = Book.GetExpTable(exp)!;
        bool isTop = !Data.EXP_TABLE_DICT.ContainsKey(row.n_ID + 1);
        int within = exp - (row.n_TOTAL_GALLERYEXP - row.n_GALLERYEXP);
        textExp.Value = isTop ? Texts.GetStr("SHELF_FULL") : $"{within.Grouped()}/{row.n_GALLERYEXP.Grouped()}";
        ExpBar.Jump(isTop ? 1 : (float)within / row.n_GALLERYEXP);
        if (row.n_ID == _level) return;
        if (_level != 0 && !_hasCheered)
        {
            _hasCheered = true;
            this.Celebrate(sky.Position, Improvement.Level);
        }
        _level = row.n_ID;
        (int attack, int defence, int health) = _type == GalleryType.Card
            ? (row.n_CARDGALLERY_ATK, row.n_CARDGALLERY_DEF, row.n_CARDGALLERY_HP) : (row.n_GALLERY_ATK, row.n_GALLERY_DEF, row.n_GALLERY_HP);
        GalleryLevel.Value = Texts.GetStr("GALLERY_LV", _level);
        (InfoAtk.Value, InfoDef.Value, InfoHP.Value) = ($"+{attack.Grouped()}", $"+{defence.Grouped()}", $"+{health.Grouped()}");
        BattlePower.Value = Texts.GetStr("GALLERY_BP", attack * VarnoConst.BP_ATK + defence * VarnoConst.BP_DEF + health * VarnoConst.BP_HP);
    }

    /// <summary>Enters what the player has earned; where nothing waits, tells what is still to do. Cards that are still clay have no other page: they tell where they lie.</summary>
    internal void Choose(GalleryCell cell, GalleryHelper.GalleryCellInfo info)
    {
        if (info.m_isCanUnlock || info.m_isCanGetExp) Enter(cell, info);
        else if (!info.m_isMask) UI.Open(IllustrationTargetUI.Id, window => window.Setup(info.tType, info.m_objID), closed: Refresh);
        else if (info.tType == GalleryType.Card) Cards.CardIcons.ShowWays(info.m_objID);
    }

    private void Enter(GalleryCell cell, GalleryHelper.GalleryCellInfo info)
    {
        int before = Book.GalleryGetGalleryTypeExp(_type).m_totalExp;
        Entries.Enter(_type, info.m_objID, () =>
        {
            if (!Exists(this)) return;
            PlayUISE(info.m_isMask ? SystemSE.UNLOCK : SystemSE.REWARD);
            // Whoever places one thing after the other finds the next one where it was.
            Shown = [.. Shown.Select(shown => Book.GalleryCellInfos[(int)_type - 1][shown.m_objID])];
            ShowCells();
            int gained = Book.GalleryGetGalleryTypeExp(_type).m_totalExp - before;
            _hasCheered = false;
            Tweens.CancelOwner(GalleryLevel);
            Tweens.Value(GalleryLevel, 0f, 1f, CountTime, part => ShowExp(before + (int)(part * gained)));
            bool isFull = Book.GalleryCellInfos[(int)_type - 1][info.m_objID].m_lockGallery.Count == 0;
            this.Celebrate(cell.Transform.Position, isFull ? Improvement.Star : Improvement.Icon);
        });
    }
}

/// <summary>One thing on the Shelf; what isn't there yet is unfired clay.</summary>
public sealed class GalleryCell : ScrollIndexCallback
{
    [Bound] private Image picture = null!, rareBg = null!, rareFrame = null!, cardColor = null!;
    [Bound] private Text GalleryNameText = null!, ProgressText = null!, textTag = null!;
    [Bound] private Gauge ProgressBar = null!;
    [Bound] private SceneObject Progress = null!, GetExp = null!, LockMask = null!, mark = null!;
    [Bound] private Button button = null!;

    private GalleryHelper.GalleryCellInfo? _info;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<IllustrationUI>()?.Shown.ElementAtOrDefault(idx) is { } info) Show(info);
    }

    internal void Show(GalleryHelper.GalleryCellInfo info)
    {
        _info = info;
        bool waits = info.m_isCanUnlock || info.m_isCanGetExp, isHidden = info.m_isMask && !waits;
        Entries.Draw(info.tType, info.m_objID, picture, rareBg, rareFrame, isOwned: !isHidden);
        cardColor.Show(info.tType == GalleryType.Card);
        if (info.tType == GalleryType.Card) cardColor.LoadCommon(Tables.GetCardTypeAssetName(Data.CARD_TABLE_DICT[info.m_objID].n_TYPE), isHidden ? Color.White.Fade(.5f) : Color.White);
        GalleryNameText.Value = Entries.Name(info.tType, info.m_objID);
        GalleryNameText.Color = Theme.Color(isHidden ? "mist" : "ink");
        (LockMask.IsOn, GetExp.IsOn, mark.IsOn, Progress.IsOn, button.Interactable) = (isHidden, waits, waits, !info.m_isMask && !waits, !isHidden || info.tType == GalleryType.Card);
        textTag.Key = info.m_isMask ? "SHELF_PLACE" : "MAIL_CLAIM";
        ProgressText.Value = info.m_progress.Percent();
        ProgressBar.Jump(info.m_progress / 100f);
        if (ProgressBar.Bar is { } bar) bar.Color = Entries.BarColor(info.m_progress);
    }

    public void OnCellClick()
    {
        if (_info is { } info) SceneObject.GetAbove<IllustrationUI>()?.Choose(this, info);
    }
}
