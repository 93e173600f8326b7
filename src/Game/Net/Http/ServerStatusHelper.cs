namespace Varno.Game;

/// <summary>Which zones are open, and which features the servers want on.</summary>
public sealed class ServerStatusHelper : ManagedSingleton<ServerStatusHelper>
{
    private readonly HashSet<int> m_offlineServerIDHash = [], m_overloadServerIDHash = [];
    private RetrieveServerStatusRes? m_serverStatusRes;

    public override void Initialize() { }
    public override void Dispose() { }

    public void UpdateServerStatus(Callback? p_cb)
    {
        m_offlineServerIDHash.Clear();
        m_overloadServerIDHash.Clear();
        GlobalServerService.Instance.SendRequest<RetrieveServerStatusRes>(new RetrieveServerStatusReq { DeviceType = (sbyte)VarnoGameManager.GetDeviceType() }, res =>
        {
            m_serverStatusRes = res;
            m_offlineServerIDHash.UnionWith(res.MaintenanceInfo.ZoneID.Select(id => (int)id));
            m_overloadServerIDHash.UnionWith(res.OverloadInfo.ZoneID.Select(id => (int)id));
            p_cb.CheckTargetToInvoke();
        });
    }

    public bool IsOffline(int zone) => m_offlineServerIDHash.Contains(zone);
    public bool IsOverload(int zone) => m_overloadServerIDHash.Contains(zone);
    public bool IsSendDeviceInfo() => m_serverStatusRes?.ControlInfo.RequireDeviceInfo == 1;
}
