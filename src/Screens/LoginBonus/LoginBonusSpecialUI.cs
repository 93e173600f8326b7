namespace Varno.Screens.LoginBonus;

/// <summary>The login bonus of an event: its own picture, its own days, as many as it has.</summary>
public sealed class LoginBonusSpecialUI : LoginBonusUI
{
    public static readonly ScreenId<LoginBonusSpecialUI> Id = new("UI_LoginBonusSpecial");

    private const int OneRow = 7;
    private static readonly float[] rectSizeY = [285, 495];

    [Bound] private LoginBonusUnit unit = null!;
    [Bound] private RectTransform gridParentRt = null!;
    [Bound] private RectTransform gridLayoutGroup = null!;
    [Bound] private L10nRawImage Fg = null!;
    [Bound] private L10nRawImage bg = null!;
    [Bound] private Text textTime = null!;
    [Bound] private Image bgTime = null!;

    private List<MISSION_TABLE> listMission = [];

    public void Setup(int p_todayRewardIdx, EVENT_TABLE p_evenTable, List<MISSION_TABLE> p_listMission)
    {
        listMission = p_listMission;
        gridParentRt.SizeDelta = new(gridParentRt.SizeDelta.X, rectSizeY[listMission.Count > OneRow ? 1 : 0]);
        if (listMission.Count > 2 * OneRow) MoveCloser();
        Show(bg, p_evenTable.s_IMG + "_BG", null);
        Show(Fg, p_evenTable.s_IMG, () => Begin(p_todayRewardIdx));
        // Last: a date that can't be read must not keep the days away.
        SetTime(p_evenTable);
    }

    /// <summary>Two rows fit as they are. More days share their room, in as many columns as leave them largest.</summary>
    private void MoveCloser()
    {
        var grid = gridLayoutGroup.SceneObject.Get<GridLayout>()!;
        Vector2 room = gridLayoutGroup.Rect.Size, step = grid.CellSize + grid.Spacing;
        (float scale, grid.LimitCount) = Enumerable.Range(OneRow, listMission.Count - OneRow).Select(columns => (ScaleOf(columns), columns)).Max();
        gridLayoutGroup.LocalScale = new(scale);
        gridLayoutGroup.SizeDelta += room * (1 / scale - 1);

        float ScaleOf(int columns)
        {
            int rows = (listMission.Count + columns - 1) / columns;
            Vector2 fit = room / (new Vector2(columns, rows) * step - grid.Spacing);
            return MathF.Min(fit.X, fit.Y);
        }
    }

    /// <summary>An event without a picture still has its days.</summary>
    private static void Show(L10nRawImage image, string name, Callback? done)
    {
        const L10nRawImage.ImageType Kind = L10nRawImage.ImageType.Texture;
        image.SceneObject.IsOn = Texts.CrcDict.ContainsKey($"{LocalizationManager.FilePath}{Kind}/{name}");
        if (image.SceneObject.IsOn) image.Init(Kind, name, _ => done.CheckTargetToInvoke());
        else done.CheckTargetToInvoke();
    }

    /// <summary>An event may bring a ground for its period; one that is always there has no period to tell.</summary>
    private void SetTime(EVENT_TABLE row)
    {
        // The server tells when it is, and the game's own table on which ground.
        string name = (Data.EVENT_TABLE_DICT.GetValueOrDefault(row.n_ID) ?? row).s_IMG2;
        if (!name.IsNullString())
            AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(AssetBundleScriptableObject.Instance.m_texture_ui_sub_common, name, ground =>
            {
                if (ground is not null && Exists(this)) (bgTime.Sprite, bgTime.Color) = (ground, Color.White);
            });
        bgTime.SceneObject.IsOn = !VarnoGameUtility.IsResidentEvent(row.s_BEGIN_TIME, row.s_END_TIME);
        if (bgTime.SceneObject.IsOn) textTime.Value = VarnoGameUtility.DisplayDatePeriod(row.s_BEGIN_TIME, row.s_END_TIME, VarnoGameUtility.PeriodFormat.ROTATE);
    }

    protected override IEnumerable<LoginBonusUnit> Days(int today)
    {
        for (int i = 0; i < listMission.Count; i++)
        {
            LoginBonusUnit day = unit.SceneObject.Copy(gridLayoutGroup).Get<LoginBonusUnit>()!;
            day.SceneObject.IsOn = true;
            day.Setup(i + 1, listMission[i].n_ITEMID_1, listMission[i].n_ITEMCOUNT_1, i < today);
            if (i == listMission.Count - 1 || i == OneRow - 1) day.ShowMilestone();
            yield return day;
        }
    }
}
