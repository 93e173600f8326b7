namespace Varno.Shared;

/// <summary>Asks which zones are open.</summary>
public class RetrieveServerStatusReq : VarnoGlobalRequest
{
    public sbyte DeviceType;
}

/// <summary>Tells which zones are open.</summary>
public class RetrieveServerStatusRes : VarnoGlobalResponse
{
    public NetMaintenanceInfo MaintenanceInfo = new();
    public NetOverloadInfo OverloadInfo = new();
    public NetControlSetting ControlInfo = new();
    public NetBestServerInfo BestServerInfo = new();
}
