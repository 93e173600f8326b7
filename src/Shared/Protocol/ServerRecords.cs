namespace Varno.Shared;

/// <summary>Wire data: game server.</summary>
public class GameServerInfo : NetData
{
    public string Policy = "";
    public string Notice = "";
    public string Customer = "";
    public string Patch = "";
    public List<GameServerGameInfo> Game = [];
    public StoreUrlInfo Store = new();
    public PlatformInfo Platform = new();
    public LoadBalanceInfo Match = new();
    public LoadBalanceInfo Community = new();
    public string Global = "";
}

/// <summary>Wire data: game server name.</summary>
public class GameServerNameInfo : NetData
{
    public string ChineseTraditional = "";
    public string Japanese = "";
    public string English = "";
    public string Thai = "";
    public string ChineseSimplified = "";
    public string POR = "";
    public string SPA = "";
    public string KOR = "";
    public string French = "";
    public string GER = "";
    public string RUS = "";
}

/// <summary>Wire data: game server game.</summary>
public class GameServerGameInfo : NetData
{
    public GameServerNameInfo Name = new();
    public List<GameServerZoneInfo> Zone = [];
}

/// <summary>Wire data: game server zone.</summary>
public class GameServerZoneInfo : NetData
{
    public GameServerNameInfo Name = new();
    public int ID;
    public string Host = "";
    public sbyte Status;
    public sbyte Best;
}

/// <summary>Wire data: load balance.</summary>
public class LoadBalanceInfo : NetData
{
    public string Host = "";
    public short Port;
}

/// <summary>Wire data: store url.</summary>
public class StoreUrlInfo : NetData
{
    public string Apple = "";
    public string Google = "";
}

/// <summary>Wire data: platform.</summary>
public class PlatformInfo : NetData
{
    public string Notice = "";
    public string Policy = "";
    public string Service = "";
    public string JPLaw = "";
    public string JPFund = "";
    public string Event = "";
    public string Notification = "";
    public string Popup = "";
    public string Homepage = "";
    public string Copyright = "";
}

/// <summary>Wire data: maintenance.</summary>
public class NetMaintenanceInfo : NetData
{
    public string Start = "";
    public string End = "";
    public List<short> ZoneID = [];
    public string TzOffset = "";
    public NetWhitelistInfo Whitelist = new();
}

/// <summary>Wire data: overload.</summary>
public class NetOverloadInfo : NetData
{
    public List<short> ZoneID = [];
}

/// <summary>Wire data: best server.</summary>
public class NetBestServerInfo : NetData
{
    public short ZoneID;
}

/// <summary>Wire data: whitelist.</summary>
public class NetWhitelistInfo : NetData
{
    public List<string> UID = [];
    public List<string> IP = [];
}

/// <summary>Wire data: control setting.</summary>
public class NetControlSetting : NetData
{
    public sbyte CollectSyncTime = 50;
    public sbyte CollectAsyncTime;
    public sbyte RequireDeviceInfo = 1;
    public sbyte LockStepSync = 1;
    public sbyte FixBulletCollider = 1;
    public sbyte EnableGuild;
}
