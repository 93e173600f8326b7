/*
 * Carries the calls of player duels: past records, season standing, and the course of a season
 * battle. SeasonBattleStartReq names both sides' settings and the room, and SeasonBattleEndReq
 * reports the player's own result. Its reply has no fields, so the outcome is asked for with
 * DuelEndReq, again if need be, until IsSettled is true.
 */
namespace Varno.Shared;

public class RetrievePVPRecordReq : VarnoGameRequest<RetrievePVPRecordRes>
{
    public int PVPType;
}

public class RetrievePVPRecordRes : VarnoGameResponse
{
    public List<NetPVPRecord> PVPRecordList = [];
    public int TotalWins;
    /// <summary>
    /// Sent apart from the list, so read totals from here and not from PVPRecordList.Count, which
    /// tells just how many records came along.
    /// </summary>
    public int TotalRecordCount;
}

public class RetrieveSeasonInfoReq : VarnoGameRequest<RetrieveSeasonInfoRes>;

public class RetrieveSeasonInfoRes : VarnoGameResponse
{
    public List<NetSeasonInfo> SeasonInfoList = [];
    public int RankingInTier;
    public sbyte IsNew;
}

public class SeasonBattleStartReq : VarnoGameRequest<SeasonBattleStartRes>
{
    /// <summary>
    /// Both settings exist from the start, so their fields can be filled without creating them
    /// first.
    /// </summary>
    public NetSealBattleSettingInfo PlayerBattleSetting = new();
    public NetSealBattleSettingInfo RivalBattleSetting = new();
    public string RoomID = "";
}

public class SeasonBattleStartRes : VarnoGameResponse;

public class SeasonBattleEndReq : VarnoGameRequest<SeasonBattleEndRes>
{
    public sbyte Result;
}

public class SeasonBattleEndRes : VarnoGameResponse;

/// <summary>Asks how a duel has ended, once the player has told how he saw it.</summary>
public class DuelEndReq : VarnoGameRequest<DuelEndRes>
{
    public string RoomID = "";
}

public class DuelEndRes : VarnoGameResponse
{
    /// <summary>False as long as the other one may still say something else.</summary>
    public bool IsSettled;
    /// <summary>
    /// Means something only once IsSettled is true: the enum's zero value is Lost, so an unsettled
    /// answer that leaves this alone reads as a defeat.
    /// </summary>
    public DuelEnd End;
    /// <summary>How the season stands for the player by now.</summary>
    public NetSeasonInfo? SeasonInfo;
}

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

public class SeasonBattleInfoRes : VarnoGameResponse;

/// <summary>
/// Differs from SeasonBattleInfoReq in naming several players and characters by lists, and in its
/// reply, which brings the season's standing where the other brings nothing.
/// </summary>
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

public class SeasonBattleInfoV3Res : VarnoGameResponse
{
    public NetSeasonInfo? SeasonInfo;
}
