namespace Varno.Shared;

/// <summary>Asks: sdk login call back.</summary>
public class SdkLoginCallBackReq : VarnoGlobalRequest
{
    public string GameData = "0";
}

/// <summary>Answers: sdk login call back.</summary>
public class SdkLoginCallBackRes : VarnoGlobalResponse
{
    public string RetCode = "";
}

/// <summary>Asks: login to server.</summary>
public class LoginToServerReq : VarnoGameRequest<LoginToServerRes>
{
    public string Account = "";
    public string Password = "";
    public sbyte SourceType;
    public sbyte DeviceType;
    public short ProtocolVersion;
    public string BirthTime = "0";
    public string Region = "";
    public string AppVersion = "";
    public string ChannelId = "";
    public string sdkUserId = "";
    public string DeivceId = "";
    public string DeivceInfo = "";
    public string Language = "";
    public string SdkSourceType = "";
}

/// <summary>Answers: login to server.</summary>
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

/// <summary>Asks: visitor bind.</summary>
public class VisitorBindReq : VarnoGameRequest<VisitorBindRes>
{
    public string VesaproUid = "";
    public string SdkSourceType = "";
}

/// <summary>Answers: visitor bind.</summary>
public class VisitorBindRes : VarnoGameResponse;
