/*
 * Describes the game's servers and their present state. GameServerInfo is the root of a tree: its
 * games hold zones, and a zone holds the host to connect to, with store, platform and load
 * balancer addresses beside them. The maintenance, overload and best server types refer to zones
 * by ID. Reference fields have initializers, so a fresh object has empty strings and lists instead
 * of nulls, as long as nobody assigns one.
 */
namespace Varno.Shared;

public class GameServerInfo : NetData
{
    /// <summary>Tells these servers from all others: who plays there is nobody elsewhere.</summary>
    public string Id = "";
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

/// <summary>
/// One field per language rather than a dictionary, so a new language needs a new field. A text
/// that wasn't filled in is empty, not null.
/// </summary>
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

public class GameServerGameInfo : NetData
{
    public GameServerNameInfo Name = new();
    public List<GameServerZoneInfo> Zone = [];
}

public class GameServerZoneInfo : NetData
{
    public GameServerNameInfo Name = new();
    public int ID;
    public string Host = "";
    public sbyte Status;
    public sbyte Best;
}

public class LoadBalanceInfo : NetData
{
    public string Host = "";
    /// <summary>
    /// Signed, with a range of -32768 to 32767.
    /// </summary>
    public short Port;
}

public class StoreUrlInfo : NetData
{
    public string Apple = "";
    public string Google = "";
}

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

public class NetMaintenanceInfo : NetData
{
    public string Start = "";
    public string End = "";
    /// <summary>
    /// Shorts, while GameServerZoneInfo.ID is an int: a zone can be listed here only if its ID is
    /// at most 32767.
    /// </summary>
    public List<short> ZoneID = [];
    public string TzOffset = "";
    public NetWhitelistInfo Whitelist = new();
}

public class NetOverloadInfo : NetData
{
    public List<short> ZoneID = [];
}

public class NetBestServerInfo : NetData
{
    /// <summary>
    /// Starts as 0, so an answer that was never filled in looks the same as one that names zone 0.
    /// </summary>
    public short ZoneID;
}

public class NetWhitelistInfo : NetData
{
    public List<string> UID = [];
    public List<string> IP = [];
}

/// <summary>
/// A fresh object isn't all zeros: four settings start with other values, and CollectAsyncTime and
/// EnableGuild start at 0. Whoever creates one without setting fields gets that mix.
/// </summary>
public class NetControlSetting : NetData
{
    public sbyte CollectSyncTime = 50;
    public sbyte CollectAsyncTime;
    public sbyte RequireDeviceInfo = 1;
    public sbyte LockStepSync = 1;
    public sbyte FixBulletCollider = 1;
    public sbyte EnableGuild;
}
