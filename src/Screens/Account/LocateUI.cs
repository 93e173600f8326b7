namespace Varno.Screens.Account;

/// <summary>The choice of the region whose terms count. The terms page shows what was chosen and keeps it once the player agrees.</summary>
public sealed class LocateUI : VarnoUIBase
{
    public static readonly ScreenId<LocateUI> Id = new("UI_Locate");

    private const int NotServed = 999;

    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private LocateUiUnit unit = null!;

    public List<AREA_TABLE> ListOpenArea { get; private set; } = [];

    public void Setup(int selectId)
    {
        ListOpenArea = [.. Data.AREA_TABLE_DICT.Values.Where(a => a.n_FLAG == 1).OrderBy(a => a.n_ID == selectId ? 0 : 1)];
        scrollRect.Fill(unit.SceneObject, ListOpenArea.Count);
    }

    public void OnClickUnit(int idx)
    {
        AREA_TABLE area = ListOpenArea[idx];
        if (area.n_ID == NotServed)
        {
            UI.Open(CommonUI.Urgent, box =>
            {
                box.YesSE = SystemSE.HOME;
                box.SetupConfirmByKey("COMMON_TIP", "UNAVAILABLE_AREA_SUPPORT", "COMMON_RETURN", () => UIManager.Instance.OpenLoadingUI(StartOver, VarnoSceneManager.LoadingType.DEFAULT));
            });
            return;
        }
        CloseSE = SystemSE.OK;
        OnClickCloseBtn();
        UI.FindOrOpen(TermsOfUseUI.Id, terms => terms.Setup(area));
    }

    private static void StartOver() => UIManager.Instance.CloseAllUI(() => AssetsBundleManager.Instance.UnloadAllBundleCache(VarnoGameManager.BackSplashAction, true));
}

/// <summary>One region; the first is the one that counts already.</summary>
public sealed class LocateUiUnit : Component, ILoopCell
{
    [Bound] private Text text = null!;
    [Bound] private Button btnClick = null!;

    public int NowIdx { get; private set; } = -1;

    private LocateUI Parent => SceneObject.GetAbove<LocateUI>()!;

    public void ScrollCellIndex(int p_idx)
    {
        NowIdx = p_idx;
        btnClick.Interactable = p_idx > 0;
        text.Value = VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.AREATEXT_TABLE_DICT, Parent.ListOpenArea[p_idx].s_TEXT);
    }

    public void OnClickSelectLocate() => Parent.OnClickUnit(NowIdx);
}
