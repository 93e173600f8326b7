namespace Varno.Shared;

public class RetrieveRecordGridInfoReq : VarnoGameRequest;

public class RetrieveRecordGridInfoRes : VarnoGameResponse
{
    public NetRecordGridPlayerInfo PlayerInfo = new();
    public List<NetRecordGridOtherPlayerInfo> OtherPlayerList = [];
    public NetRecordGridMapInfo MapInfo = new();
}

public class InitializeRecordGridReq : VarnoGameRequest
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

public class ChallengeRecordGridReq : VarnoGameRequest
{
    public List<NetCommonCoordinateInfo> TargetPosition = [];
}

public class ChallengeRecordGridRes : VarnoGameResponse
{
    public NetRecordGridPlayerInfo PlayerInfo = new();
    public List<NetRecordGridOtherPlayerInfo> OtherPlayerList = [];
    public NetRecordGridMapInfo MapInfo = new();
    public List<NetItemInfo> ItemList = [];
}

public class ChallengeMultiRecordGridReq : VarnoGameRequest
{
    public List<NetCommonCoordinateInfo> TargetPosition = [];
}

public class ChallengeMultiRecordGridRes : VarnoGameResponse
{
    public NetRecordGridPlayerInfo PlayerInfo = new();
    public List<NetRecordGridOtherPlayerInfo> OtherPlayerList = [];
    public NetRecordGridMapInfo MapInfo = new();
    public List<NetItemInfo> ItemList = [];
    public List<NetRecordGridMultiMoveLogInfo> RecordGridLog = [];
}

public class RetrieveRecordGridBattleLogReq : VarnoGameRequest
{
    public int Offset;
}

public class RetrieveRecordGridBattleLogRes : VarnoGameResponse
{
    public List<NetRecordGridBattleLogInfo> RecordGridLog = [];
}

public class RetrieveRecordGridAbilityLogReq : VarnoGameRequest
{
    public int Offset;
}

public class RetrieveRecordGridAbilityLogRes : VarnoGameResponse
{
    public List<NetRecordGridAbilityLogInfo> RecordGridLog = [];
}

public class RetrieveRecordGridRandomLogReq : VarnoGameRequest
{
    public int Offset;
}

public class RetrieveRecordGridRandomLogRes : VarnoGameResponse
{
    public List<NetRecordGridRandomLogInfo> RecordGridLog = [];
}
