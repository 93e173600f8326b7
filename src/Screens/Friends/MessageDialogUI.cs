namespace Varno.Screens.Friends;

/// <summary>The choice of stickers: packages, and what the chosen one holds.</summary>
public sealed class MessageDialogUI : Component
{
    [Bound] private SceneObject selectEmotionSub = null!;
    [Bound] private LoopScroll groupScrollView = null!, emotionScrollView = null!;
    [Bound] private EmotionPkgCell packageCell = null!;
    [Bound] private EmotionIconCell iconCell = null!;
    [Bound] private Button StickerBtn = null!;

    public int CurrentPkgId { get; private set; } = 1;
    /// <summary>What the chosen package offers. A sticker travels by its place in this list, counted from 1.</summary>
    public List<EMOTICONS_TABLE> IconList { get; private set; } = [];
    public bool IsChoosing => selectEmotionSub.IsOn;

    private ChannelUI Chat => SceneObject.GetAbove<ChannelUI>(includeOff: true)!;

    public void OnClickSelectEmotion()
    {
        if (IsChoosing)
        {
            OnCloseEmotionSelect();
            return;
        }
        if (!Chat.MayTalk()) return;
        VarnoUIBase.PlayUISE(SystemSE.WINDOW_OPEN);
        UIManager.Instance.Unfold(selectEmotionSub, true);
        groupScrollView.Fill(packageCell.SceneObject, Data.EMOTICONS_GROUP_TABLE_DICT.Count);
        SelectPkgIcon(1);
    }

    public void SelectPkgIcon(int package)
    {
        CurrentPkgId = package;
        IconList = [.. Data.EMOTICONS_TABLE_DICT.Values.Where(icon => icon.n_GROUP == package && icon.n_PRESET == 1)];
        groupScrollView.Refresh();
        emotionScrollView.Fill(iconCell.SceneObject, IconList.Count);
    }

    public void SelectEmotionIcon(int iconID)
    {
        GoBack();
        Chat.SendEmotionMsg(CurrentPkgId, iconID);
    }

    public void OnCloseEmotionSelect()
    {
        VarnoUIBase.PlayUISE(SystemSE.WINDOW_CLOSE);
        GoBack();
    }

    /// <summary>Arrows go on where they had led to the stickers.</summary>
    private void GoBack()
    {
        CloseEmotionSelect();
        Chat.LedTo = StickerBtn;
    }

    public void CloseEmotionSelect() => UIManager.Instance.Unfold(selectEmotionSub, false);
}

/// <summary>A package of stickers.</summary>
public sealed class EmotionPkgCell : Component, ILoopCell
{
    [Bound] private Image mIcon = null!;
    [Bound] private SceneObject chosen = null!;

    private MessageDialogUI? mdUI;
    private int pkgID;

    public void ScrollCellIndex(int p_idx)
    {
        mdUI ??= SceneObject.GetAbove<MessageDialogUI>(includeOff: true)!;
        pkgID = p_idx + 1;
        AssetBundleScriptableObject names = AssetBundleScriptableObject.Instance;
        mIcon.Load(names.GetEmotionPkgBundle(pkgID), string.Format(System.Globalization.CultureInfo.InvariantCulture, names.m_chat_pkg_icon_format, pkgID), Color.White);
        chosen.IsOn = mdUI.CurrentPkgId == pkgID;
    }

    public void OnClickPkgIcon()
    {
        if (pkgID == mdUI!.CurrentPkgId) return;
        VarnoUIBase.PlayUISE(SystemSE.SELECT);
        mdUI.SelectPkgIcon(pkgID);
    }
}

/// <summary>A sticker to choose.</summary>
public sealed class EmotionIconCell : Component, ILoopCell
{
    [Bound] private Image mIcon = null!;

    private MessageDialogUI? mdUI;
    private int iconId;

    public void ScrollCellIndex(int p_idx)
    {
        mdUI ??= SceneObject.GetAbove<MessageDialogUI>(includeOff: true)!;
        iconId = p_idx + 1;
        mIcon.Load(AssetBundleScriptableObject.Instance.GetEmotionPkgBundle(mdUI.CurrentPkgId), mdUI.IconList[p_idx].s_TEXTURE, Color.White);
    }

    public void OnClickEmotionIcon() => mdUI!.SelectEmotionIcon(iconId);
}
