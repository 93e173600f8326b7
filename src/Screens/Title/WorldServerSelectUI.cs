namespace Varno.Screens.Title;

/// <summary>The choice between the two worlds. The one that counts can't be pressed.</summary>
public sealed class WorldServerSelectUI : VarnoUIBase
{
    public static readonly ScreenId<WorldServerSelectUI> Id = new("UI_WorldServerSelect");

    /// <summary>The worlds' names stand among the texts of the regions.</summary>
    private const string NorthAmerica = "AREA_NORTH_AMERICA", Europe = "AREA_EUROPE";

    public enum WorldSelectType { LoginWorldSelect, GameWorldSelect }

    [Bound] private RectTransform canvasWindows = null!;
    [Bound] private Button btnServerEur = null!;
    [Bound] private Button btnServerUS = null!;
    [Bound] private Text btnServerUSText = null!;
    [Bound] private Text btnServerEurText = null!;
    [Bound] private Text tipText = null!;

    private WorldSelectType worldSelectType;

    private static ServerConfig Config => ServerConfig.Instance;

    public void Setup(WorldSelectType type)
    {
        worldSelectType = type;
        string saved = Save.SelectRegion;
        bool america = saved.Length == 0 ? Config.recommendRegion == ServerConfig.RegionServer.North_America : saved == nameof(ServerConfig.RegionServer.North_America);
        btnServerUSText.Value = NameOf(NorthAmerica, "-4");
        btnServerEurText.Value = NameOf(Europe, "+1");
        tipText.Value = Texts.GetStr(worldSelectType == WorldSelectType.GameWorldSelect ? "REGION_SWITCH_TIP" : "REGION_TIP");
        Choose(america ? ServerConfig.RegionServer.North_America : ServerConfig.RegionServer.Europe);
    }

    private static string NameOf(string key, string zone) =>
        Texts.GetStr("REGION_TIME_ZONE", VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.AREATEXT_TABLE_DICT, key), zone);

    public void OnClickUS() => Choose(ServerConfig.RegionServer.North_America);
    public void OnClickEur() => Choose(ServerConfig.RegionServer.Europe);

    private void Choose(ServerConfig.RegionServer region)
    {
        Config.NowRegionServer = region;
        btnServerEur.Interactable = region != ServerConfig.RegionServer.Europe;
        btnServerUS.Interactable = region != ServerConfig.RegionServer.North_America;
    }

    public void OnClickOKBtn()
    {
        Save.SelectRegion = Config.NowRegionServer.ToString();
        VarnoPlayerLocalData.Instance.Save();
        if (worldSelectType == WorldSelectType.LoginWorldSelect) GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOGIN_START);
        OnClickCloseBtn();
    }

    /// <summary>Before a login the window can be put aside to see the title.</summary>
    public void OnClickVisible()
    {
        canvasWindows.SceneObject.IsOn = !canvasWindows.SceneObject.IsOn;
        if (worldSelectType == WorldSelectType.GameWorldSelect) OnClickCloseBtn();
    }
}
