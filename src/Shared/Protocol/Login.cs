/*
 * Signing in, first by a callback to the global server and then by a login to a game server. The
 * login answer gives a token, the player's ID and the server's clock and reset times.
 */
namespace Varno.Shared;

public class SdkLoginCallBackReq : VarnoGlobalRequest
{
    public string GameData = "0";
}

public class SdkLoginCallBackRes : VarnoGlobalResponse
{
    /// <summary>
    /// A text apart from the inherited Code, and IsAccepted doesn't look at it.
    /// </summary>
    public string RetCode = "";
}

public class LoginToServerReq : VarnoGameRequest<LoginToServerRes>
{
    public string Account = "";
    public string Password = "";
    public sbyte SourceType;
    public sbyte DeviceType;
    public short ProtocolVersion;
    public string Region = "";
    public string AppVersion = "";
    public string ChannelId = "";
    public string sdkUserId = "";
    /// <summary>
    /// The spelling is part of the protocol: field names go into ApiCommon.Fingerprint, and
    /// CreatePlayerReq spells it the same way.
    /// </summary>
    public string DeivceId = "";
    public string DeivceInfo = "";
    public string Language = "";
    public string SdkSourceType = "";
}

public class LoginToServerRes : VarnoGameResponse
{
    public string Token = "";
    public sbyte DailyResetTime;
    public sbyte TimeZone;
    public int CurrentTime;
    public NetResetTimeInfo? DayResetTime;
    public NetResetTimeInfo? WeekResetTime;
    public NetResetTimeInfo? MonthResetTime;
    public string PlayerID = "";
    public short ServerID;
    public string BirthTime = "0";
    public string Region = "";
    public List<string> ValidTableList = [];
    public int AccountDbId;
}
