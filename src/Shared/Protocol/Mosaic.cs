/*
 * Requests for the record grid: reading it, starting with chosen characters and weapons,
 * challenging positions, and reading three kinds of log. Apart from the logs, each answer brings
 * the player, the other players and the map together, so a caller can replace its whole picture
 * instead of patching it.
 */
namespace Varno.Shared;

public class RetrieveRecordGridInfoReq : VarnoGameRequest<RetrieveRecordGridInfoRes>;

public class RetrieveRecordGridInfoRes : VarnoGameResponse
{
    /// <summary>
    /// Starts as an empty record. Codes counts RECORDGRID_PLAYER_STATUS_NOT_FOUND as no refusal, so
    /// an accepted answer with that code calls for a look at Code before this is used.
    /// </summary>
    public NetRecordGridPlayerInfo PlayerInfo = new();
    public List<NetRecordGridOtherPlayerInfo> OtherPlayerList = [];
    public NetRecordGridMapInfo MapInfo = new();
}

public class InitializeRecordGridReq : VarnoGameRequest<InitializeRecordGridRes>
{
    public List<int> CharacterList = [];
    public List<int> WeaponList = [];
}

public class InitializeRecordGridRes : VarnoGameResponse
{
    public NetRecordGridPlayerInfo PlayerInfo = new();
    public List<NetRecordGridOtherPlayerInfo> OtherPlayerList = [];
    public NetRecordGridMapInfo MapInfo = new();
}

public class ChallengeRecordGridReq : VarnoGameRequest<ChallengeRecordGridRes>
{
    public List<NetCommonCoordinateInfo> TargetPosition = [];
}

/// <summary>
/// RECORDGRID_CHALLENGE_FAILURE is no refusal either: IsAccepted is true for a challenge that was
/// lost, and Code has to tell the two apart.
/// </summary>
public class ChallengeRecordGridRes : VarnoGameResponse
{
    public NetRecordGridPlayerInfo PlayerInfo = new();
    public List<NetRecordGridOtherPlayerInfo> OtherPlayerList = [];
    public NetRecordGridMapInfo MapInfo = new();
    public List<NetItemInfo> ItemList = [];
}

public class ChallengeMultiRecordGridReq : VarnoGameRequest<ChallengeMultiRecordGridRes>
{
    public List<NetCommonCoordinateInfo> TargetPosition = [];
}

public class ChallengeMultiRecordGridRes : VarnoGameResponse
{
    public NetRecordGridPlayerInfo PlayerInfo = new();
    public List<NetRecordGridOtherPlayerInfo> OtherPlayerList = [];
    public NetRecordGridMapInfo MapInfo = new();
    public List<NetItemInfo> ItemList = [];
    /// <summary>
    /// What the single challenge lacks: entries with a grid ID and result, so that the outcome of
    /// several moves can be told one by one.
    /// </summary>
    public List<NetRecordGridMultiMoveLogInfo> RecordGridLog = [];
}

public class RetrieveRecordGridBattleLogReq : VarnoGameRequest<RetrieveRecordGridBattleLogRes>
{
    /// <summary>
    /// Starts at 0. The request has no page size, so the caller can't choose how many entries come
    /// back.
    /// </summary>
    public int Offset;
}

public class RetrieveRecordGridBattleLogRes : VarnoGameResponse
{
    public List<NetRecordGridBattleLogInfo> RecordGridLog = [];
}

public class RetrieveRecordGridAbilityLogReq : VarnoGameRequest<RetrieveRecordGridAbilityLogRes>
{
    public int Offset;
}

public class RetrieveRecordGridAbilityLogRes : VarnoGameResponse
{
    public List<NetRecordGridAbilityLogInfo> RecordGridLog = [];
}

public class RetrieveRecordGridRandomLogReq : VarnoGameRequest<RetrieveRecordGridRandomLogRes>
{
    public int Offset;
}

public class RetrieveRecordGridRandomLogRes : VarnoGameResponse
{
    public List<NetRecordGridRandomLogInfo> RecordGridLog = [];
}
