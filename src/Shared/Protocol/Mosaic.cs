namespace Varno.Shared;

/// <summary>Asks: retrieve record grid info.</summary>
public class RetrieveRecordGridInfoReq : VarnoGameRequest<RetrieveRecordGridInfoRes>;

/// <summary>Answers: retrieve record grid info.</summary>
public class RetrieveRecordGridInfoRes : VarnoGameResponse
{
    public NetRecordGridPlayerInfo PlayerInfo = new();
    public List<NetRecordGridOtherPlayerInfo> OtherPlayerList = [];
    public NetRecordGridMapInfo MapInfo = new();
}

/// <summary>Asks: initialize record grid.</summary>
public class InitializeRecordGridReq : VarnoGameRequest<InitializeRecordGridRes>
{
    public List<int> CharacterList = [];
    public List<int> WeaponList = [];
}

/// <summary>Answers: initialize record grid.</summary>
public class InitializeRecordGridRes : VarnoGameResponse
{
    public NetRecordGridPlayerInfo PlayerInfo = new();
    public List<NetRecordGridOtherPlayerInfo> OtherPlayerList = [];
    public NetRecordGridMapInfo MapInfo = new();
}

/// <summary>Asks: challenge record grid.</summary>
public class ChallengeRecordGridReq : VarnoGameRequest<ChallengeRecordGridRes>
{
    public List<NetCommonCoordinateInfo> TargetPosition = [];
}

/// <summary>Answers: challenge record grid.</summary>
public class ChallengeRecordGridRes : VarnoGameResponse
{
    public NetRecordGridPlayerInfo PlayerInfo = new();
    public List<NetRecordGridOtherPlayerInfo> OtherPlayerList = [];
    public NetRecordGridMapInfo MapInfo = new();
    public List<NetItemInfo> ItemList = [];
}

/// <summary>Asks: challenge multi record grid.</summary>
public class ChallengeMultiRecordGridReq : VarnoGameRequest<ChallengeMultiRecordGridRes>
{
    public List<NetCommonCoordinateInfo> TargetPosition = [];
}

/// <summary>Answers: challenge multi record grid.</summary>
public class ChallengeMultiRecordGridRes : VarnoGameResponse
{
    public NetRecordGridPlayerInfo PlayerInfo = new();
    public List<NetRecordGridOtherPlayerInfo> OtherPlayerList = [];
    public NetRecordGridMapInfo MapInfo = new();
    public List<NetItemInfo> ItemList = [];
    public List<NetRecordGridMultiMoveLogInfo> RecordGridLog = [];
}

/// <summary>Asks: retrieve record grid battle log.</summary>
public class RetrieveRecordGridBattleLogReq : VarnoGameRequest<RetrieveRecordGridBattleLogRes>
{
    public int Offset;
}

/// <summary>Answers: retrieve record grid battle log.</summary>
public class RetrieveRecordGridBattleLogRes : VarnoGameResponse
{
    public List<NetRecordGridBattleLogInfo> RecordGridLog = [];
}

/// <summary>Asks: retrieve record grid ability log.</summary>
public class RetrieveRecordGridAbilityLogReq : VarnoGameRequest<RetrieveRecordGridAbilityLogRes>
{
    public int Offset;
}

/// <summary>Answers: retrieve record grid ability log.</summary>
public class RetrieveRecordGridAbilityLogRes : VarnoGameResponse
{
    public List<NetRecordGridAbilityLogInfo> RecordGridLog = [];
}

/// <summary>Asks: retrieve record grid random log.</summary>
public class RetrieveRecordGridRandomLogReq : VarnoGameRequest<RetrieveRecordGridRandomLogRes>
{
    public int Offset;
}

/// <summary>Answers: retrieve record grid random log.</summary>
public class RetrieveRecordGridRandomLogRes : VarnoGameResponse
{
    public List<NetRecordGridRandomLogInfo> RecordGridLog = [];
}
