namespace Varno.Screens.Title;

/// <summary>The choice of the town, that is of the game server. The first tab holds what the servers recommend.</summary>
public sealed class ServerSelectMainUI : VarnoUIBase
{
    public static readonly ScreenId<ServerSelectMainUI> Id = new("UI_ServerSelect_2");

    [Bound] private LoopScroll m_gameScrollRect = null!;
    [Bound] private LoopScroll m_zoneScrollRect = null!;
    [Bound] private ServerRangeTab tab = null!;
    [Bound] private ServerSelectStatusButton zone = null!;

    private readonly List<GameServerZoneInfo> bestZoneList = [];
    private GameServerInfo? serverList;
    private int currentSelectedGameTabIndex = 1;
    private Callback<int, int>? confirmCallback;

    private List<GameServerGameInfo> Groups => serverList?.Game ?? [];

    /// <summary>The callback gets the town before and the one chosen.</summary>
    public void Setup(GameServerInfo? inputServerList, Callback<int, int>? confirmCB)
    {
        (serverList, confirmCallback) = (inputServerList, confirmCB);
        if (ServerStatusHelper.Instance.IsUpdated()) Show();
        else ServerStatusHelper.Instance.UpdateServerStatus(Show);
    }

    private void Show()
    {
        if (!Exists(this)) return;
        FindBestZone();
        m_gameScrollRect.Fill(tab.SceneObject, Groups.Count + 1);
        UpdateServerGameButton(0);
    }

    /// <summary>Begins with the towns of the first group.</summary>
    public void ShowAll()
    {
        if (Groups.Count > 0) UpdateServerGameButton(1);
    }

    private void FindBestZone()
    {
        bestZoneList.Clear();
        int best = ServerStatusHelper.Instance.GetBestZoneID();
        foreach (GameServerGameInfo group in Groups)
            if (best == 0) bestZoneList.AddRange(group.Zone.Where(z => z.Best == 1));
            else if (group.Zone.Find(z => z.ID == best) is { } found) bestZoneList.Add(found);
    }

    public int GetSelectedGameTabIndex() => currentSelectedGameTabIndex;
    public string GetServerGameName(int index) => index < Groups.Count ? LocalizationManager.GetNameFromGameServerNameInfo(Groups[index].Name) : "";
    public GameServerZoneInfo GetZoneInfo(int zoneIndex) => Shown[zoneIndex];

    private List<GameServerZoneInfo> Shown => currentSelectedGameTabIndex == 0 ? bestZoneList : Groups[currentSelectedGameTabIndex - 1].Zone;

    public void OnClickServerGameButton(int index)
    {
        if (index != currentSelectedGameTabIndex) PlayUISE(SystemSE.SELECT);
        UpdateServerGameButton(index);
    }

    public void UpdateServerGameButton(int index)
    {
        currentSelectedGameTabIndex = index;
        m_zoneScrollRect.Fill(zone.SceneObject, Shown.Count);
    }

    /// <summary>Any town may be chosen; whether it lets anybody in is asked at the login. The save keeps it with its next writing.</summary>
    public void ZoneSelectedCallback(int zoneIndex)
    {
        (int before, int now) = (Save.LastChoseServiceZoneID, GetZoneInfo(zoneIndex).ID);
        Save.LastChoseServiceZoneID = now;
        CloseSE = SystemSE.OK;
        OnClickCloseBtn();
        Callback<int, int>? confirmed = confirmCallback;
        confirmCallback = null;
        confirmed.CheckTargetToInvoke(before, now);
    }
}

/// <summary>How busy a town is: one of three signs, for open, full and closed.</summary>
internal static class ZoneLamps
{
    public static void Show(Image[] lamps, int zone)
    {
        if (lamps.Length != 3) return;
        int lit = ServerStatusHelper.Instance.IsZoneOffline(zone) ? 2 : ServerStatusHelper.Instance.IsZoneOverload(zone) ? 1 : 0;
        for (int i = 0; i < lamps.Length; i++) lamps[i].SceneObject.IsOn = i == lit;
    }
}
