using Varno.Game.Account;

namespace Varno.Game;

/// <summary>Which zones are open, and which features the servers want on. Until the first answer every zone counts as closed.</summary>
public sealed class ServerStatusHelper : ManagedSingleton<ServerStatusHelper>
{
    private const string UsualZone = "(UTC+8)";

    private readonly HashSet<int> m_offlineServerIDHash = [], m_overloadServerIDHash = [];
    private RetrieveServerStatusRes? m_serverStatusRes;

    private NetMaintenanceInfo Maintenance => m_serverStatusRes?.MaintenanceInfo ?? new();

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>The callback hears of an answer only, <paramref name="completed"/> of every end.</summary>
    public void UpdateServerStatus(Callback? p_cb, Action<bool>? completed = null)
    {
        m_offlineServerIDHash.Clear();
        m_overloadServerIDHash.Clear();
        GlobalServerService.Instance.SendRequest<RetrieveServerStatusRes>(new RetrieveServerStatusReq { DeviceType = (sbyte)VarnoGameManager.GetDeviceType() }, res =>
        {
            m_serverStatusRes = res;
            CBSocketClient.Instance.SetSyncNetworkFrequency(res.ControlInfo.CollectSyncTime);
            CBSocketClient.Instance.SetAsyncNetworkFrequency(res.ControlInfo.CollectAsyncTime);
            m_offlineServerIDHash.UnionWith(res.MaintenanceInfo.ZoneID.Select(id => (int)id));
            m_overloadServerIDHash.UnionWith(res.OverloadInfo.ZoneID.Select(id => (int)id));
            p_cb.CheckTargetToInvoke();
        }, false, completed);
    }

    public bool IsUpdated() => m_serverStatusRes is not null;
    public bool IsZoneOffline(int zoneID) => m_serverStatusRes is null || m_offlineServerIDHash.Contains(zoneID);
    public bool IsZoneOverload(int zoneID) => m_serverStatusRes is null || m_overloadServerIDHash.Contains(zoneID);
    /// <summary>The zone that the servers recommend; 0 for none.</summary>
    public int GetBestZoneID() => m_serverStatusRes?.BestServerInfo?.ZoneID ?? 0;

    public string GetMaintenanceStartTime() => Maintenance.Start;
    public string GetMaintenanceEndTime() => Maintenance.End;

    /// <summary>"+0530" becomes "(UTC+5:30)".</summary>
    public string GetTimeZone()
    {
        string offset = Maintenance.TzOffset;
        if (offset.Length != 5 || !int.TryParse(offset.AsSpan(1, 2), out int hours) || !int.TryParse(offset.AsSpan(3, 2), out int minutes)) return UsualZone;
        return $"(UTC{offset[0]}{hours}{(minutes > 0 ? $":{minutes:00}" : "")})";
    }

    /// <summary>Whoever is on the list may come in during maintenance.</summary>
    public bool IsWhitelistedUser()
    {
        string address = LocateManager.Instance.GetPublicIPAddress();
        return Maintenance.Whitelist.UID.Contains(Save.UID) || Maintenance.Whitelist.UID.Contains(Save.CurrentPlayerID) || address.Length > 0 && Maintenance.Whitelist.IP.Contains(address);
    }

    /// <summary>Battles between players wait for both.</summary>
    public bool IsLockStepOn() => m_serverStatusRes?.ControlInfo.LockStepSync > 0;
    public bool IsSendDeviceInfo() => m_serverStatusRes?.ControlInfo.RequireDeviceInfo > 0;
}
