namespace Varno.Shared;

/// <summary>The base of all requests. The name of the class is the address it is sent to.</summary>
public abstract class IRequest
{
    /// <summary>Counts the answers of one service; the server refuses a gap.</summary>
    public int SeqID;
}

/// <summary>The base of requests to both servers.</summary>
public abstract class VarnoRequest : IRequest;

/// <summary>A request to the game server of a zone.</summary>
public abstract class VarnoGameRequest : VarnoRequest;

/// <summary>A request to the global server.</summary>
public abstract class VarnoGlobalRequest : VarnoRequest;

/// <summary>The base of all answers.</summary>
public abstract class IResponse
{
    public int SeqID;
    /// <summary>What came of it, as a <see cref="Shared.Code"/>.</summary>
    public int Code;
}

/// <summary>The base of answers of both servers.</summary>
public abstract class VarnoResponse : IResponse;

/// <summary>An answer of a game server; each tells the time and which data it goes by.</summary>
public abstract class VarnoGameResponse : VarnoResponse
{
    public short PatchVer;
    public int ServerTime;
    public List<NetMissionProgressInfo> MissionProgressList = [];
    public uint DataCRC;
    public uint ExDataCRC;
}

/// <summary>An answer of the global server.</summary>
public abstract class VarnoGlobalResponse : VarnoResponse;

/// <summary>The base of the data inside requests and answers.</summary>
public abstract class NetData;

/// <summary>The versions of the protocol.</summary>
public static class ApiCommon
{
    public const int ProtocolVersionIOS = 91;
    public const int ProtocolVersionAndroid = 91;
}
