namespace Varno.Shared;

/// <summary>Asks: retrieve pvprecord.</summary>
public class RetrievePVPRecordReq : VarnoGameRequest<RetrievePVPRecordRes>
{
    public int PVPType;
}

/// <summary>Answers: retrieve pvprecord.</summary>
public class RetrievePVPRecordRes : VarnoGameResponse
{
    public List<NetPVPRecord> PVPRecordList = [];
    public int TotalWins;
    public int TotalRecordCount;
}

/// <summary>Asks: retrieve season info.</summary>
public class RetrieveSeasonInfoReq : VarnoGameRequest<RetrieveSeasonInfoRes>;

/// <summary>Answers: retrieve season info.</summary>
public class RetrieveSeasonInfoRes : VarnoGameResponse
{
    public List<NetSeasonInfo> SeasonInfoList = [];
    public int RankingInTier;
    public sbyte IsNew;
}

/// <summary>Asks: season battle start.</summary>
public class SeasonBattleStartReq : VarnoGameRequest<SeasonBattleStartRes>
{
    public NetSealBattleSettingInfo PlayerBattleSetting = new();
    public NetSealBattleSettingInfo RivalBattleSetting = new();
    public string RoomID = "";
}

/// <summary>Answers: season battle start.</summary>
public class SeasonBattleStartRes : VarnoGameResponse;

/// <summary>Asks: season battle end.</summary>
public class SeasonBattleEndReq : VarnoGameRequest<SeasonBattleEndRes>
{
    public sbyte Result;
}

/// <summary>Answers: season battle end.</summary>
public class SeasonBattleEndRes : VarnoGameResponse;

/// <summary>Asks: season battle info.</summary>
public class SeasonBattleInfoReq : VarnoGameRequest<SeasonBattleInfoRes>
{
    public string PlayerID = "";
    public int CharacterId;
    public int HP;
    public int KillCount;
    public int BeKilledCount;
    public short ResolutionW;
    public short ResolutionH;
}

/// <summary>Answers: season battle info.</summary>
public class SeasonBattleInfoRes : VarnoGameResponse;

/// <summary>Asks: season battle info v3.</summary>
public class SeasonBattleInfoV3Req : VarnoGameRequest<SeasonBattleInfoV3Res>
{
    public List<string> PlayerIDList = [];
    public List<int> CharacterIdList = [];
    public int HP;
    public int KillCount;
    public int BeKilledCount;
    public short ResolutionW;
    public short ResolutionH;
}

/// <summary>Answers: season battle info v3.</summary>
public class SeasonBattleInfoV3Res : VarnoGameResponse
{
    public NetSeasonInfo? SeasonInfo;
}
