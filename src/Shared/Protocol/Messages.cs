using System.Globalization;
using System.Text;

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

/// <summary>A request to the game server of a zone, with the kind of answer that belongs to it.</summary>
public abstract class VarnoGameRequest<TAnswer> : VarnoGameRequest where TAnswer : VarnoGameResponse;

/// <summary>A request to the global server.</summary>
public abstract class VarnoGlobalRequest : VarnoRequest;

/// <summary>The base of all answers.</summary>
public abstract class IResponse
{
    public int SeqID;
    /// <summary>What came of it, as a <see cref="Shared.Code"/>.</summary>
    public int Code;

    /// <summary>The server did what was asked.</summary>
    public bool IsAccepted => !Codes.IsRefusal(Code);
}

/// <summary>What codes mean.</summary>
public static class Codes
{
    /// <summary>These tell how things stand, and refuse nothing.</summary>
    private static readonly Code[] States =
    [
        Code.SYSTEM_NONE, Code.LOGIN_NEW_ACCOUNT, Code.RECORDGRID_PLAYER_STATUS_NOT_FOUND, Code.RECORDGRID_PLAYER_STATUS_RESET, Code.RECORDGRID_PLAYER_STATUS_ACTIVITY,
        Code.RECORDGRID_CHALLENGE_FINISHED, Code.RECORDGRID_CHALLENGE_FAILURE,
    ];

    /// <summary>Every other code of a success says so in its name.</summary>
    private static readonly HashSet<int> Successes =
        [.. States.Select(c => (int)c), .. Enum.GetNames<Code>().Where(n => n.EndsWith("SUCCESS", StringComparison.Ordinal)).Select(n => (int)Enum.Parse<Code>(n))];

    /// <summary>Many answers have no code of their own: they wouldn't have come if the server had refused.</summary>
    public static bool IsRefusal(int code) => Enum.IsDefined((Code)code) && !Successes.Contains(code);
}

/// <summary>The base of answers of both servers.</summary>
public abstract class VarnoResponse : IResponse;

/// <summary>An answer of a game server; each tells the time and which data it goes by.</summary>
public abstract class VarnoGameResponse : VarnoResponse
{
    public short PatchVer;
    public int ServerTime;
    public List<NetMissionProgressInfo> MissionProgressList = [];
    /// <summary>What has come in since the last answer, for a duel that both have ended by now, and the player with it.</summary>
    public NetRewardsEntity? LateRewards;
    public NetPlayerInfo? LatePlayer;
    public uint DataCRC;
    public uint ExDataCRC;
}

/// <summary>An answer of the global server.</summary>
public abstract class VarnoGlobalResponse : VarnoResponse;

/// <summary>The base of the data inside requests and answers.</summary>
public abstract class NetData;

/// <summary>The version of the protocol.</summary>
public static class ApiCommon
{
    public const int ProtocolVersionAndroid = 91;

    /// <summary>Stands for all that games and servers send each other: two copies with the same one understand each other. It changes by itself with every field.</summary>
    public static string Fingerprint => field ??= Crc32.Compute(Encoding.UTF8.GetBytes(string.Join('\n', Spoken()))).ToString("x8", CultureInfo.InvariantCulture);

    private static IEnumerable<string> Spoken() => typeof(ApiCommon).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(NetData)) || typeof(IRequest).IsAssignableFrom(type) || typeof(IResponse).IsAssignableFrom(type))
        .Select(type => $"{type} {string.Join(' ', type.GetFields().Select(field => $"{field.FieldType} {field.Name}").Order(StringComparer.Ordinal))}")
        .Append($"{SocketCommon.ProtocolVersion}").Order(StringComparer.Ordinal);
}
