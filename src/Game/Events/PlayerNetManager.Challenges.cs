using Varno.Game.Friends;

namespace Varno.Game;

/// <summary>The calls of sieges, world bosses, seasons, rankings and the Mosaic. Most answers belong to the screen that asked.</summary>
public sealed partial class PlayerNetManager
{
    /// <summary>Asks something whose answer only the caller wants.</summary>
    private void Pass<TAnswer>(VarnoGameRequest request, Action<TAnswer>? p_cb, Action<bool>? completed = null) where TAnswer : VarnoGameResponse =>
        Ask<TAnswer>(request, res => p_cb.CheckTargetToInvoke(res), completed);

    /// <summary>The same, but the cache takes a part of the answer over first.</summary>
    private void Pass<TAnswer>(VarnoGameRequest request, Action<TAnswer> keep, Action<TAnswer>? p_cb, Action<bool>? completed) where TAnswer : VarnoGameResponse =>
        Ask<TAnswer>(request, res =>
        {
            keep(res);
            p_cb.CheckTargetToInvoke(res);
        }, completed);

    public void CrusadeRetrieveCrusadeInfo(Action<RetrieveCrusadeInfoRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new RetrieveCrusadeInfoReq(), p_cb, completed);
    public void CrusadeCheckCrusadeInfo(Action<CheckCrusadeInfoRes>? p_cb, Action<bool>? completed = null) => Pass(new CheckCrusadeInfoReq(), p_cb, completed);
    public void CrusadeStart(int stageId, Action<CrusadeStartRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new CrusadeStartReq { StageID = stageId }, p_cb, completed);
    public void CrusadeRetrievePersonalEventRankingReq(int eventId, Action<RetrievePersonalCrusadeEventRankingRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new RetrievePersonalCrusadeEventRankingReq { EventID = eventId }, p_cb, completed);
    public void CrusadeRetrieveEventRankingReq(int eventId, int rankingStart, int rankingEnd, Action<RetrieveCrusadeEventRankingRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new RetrieveCrusadeEventRankingReq { EventID = eventId, StartRanking = rankingStart, StopRanking = rankingEnd }, p_cb, completed);

    public void CrusadeEnd(int stageId, int result, int star, int score, int power, int duration, int resolutionW, int resolutionH, Action<CrusadeEndRes>? p_cb, Action<bool>? completed = null) =>
        Ask<CrusadeEndRes>(new CrusadeEndReq
        {
            StageID = stageId, Result = (sbyte)result, Star = (sbyte)star, Score = score, Power = power, Duration = duration, ResolutionW = (short)resolutionW, ResolutionH = (short)resolutionH,
        }, res =>
        {
            Fought(res.StageInfo, res.WeaponInfoList, res.ItemList, res.CharacterInfoList, res.PlayerInfo, res.RewardEntities);
            p_cb.CheckTargetToInvoke(res);
        }, completed);

    public void CrusadeLimitResetReq(Action<CrusadeLimitResetRes>? p_cb, Action<bool>? completed = null) =>
        Ask<CrusadeLimitResetRes>(new CrusadeLimitResetReq(), res =>
        {
            UpdateItemInfoList(res.ItemList);
            UpdateChargeInfo(res.ChargeInfo);
            p_cb.CheckTargetToInvoke(res);
        }, completed);

    public void RetrieveRaidBossInfoReq(Action<RetrieveRaidBossInfoRes>? p_cb, Action<bool>? completed = null) =>
        Ask<RetrieveRaidBossInfoRes>(new RetrieveRaidBossInfoReq(), res =>
        {
            Rewards(res.RewardEntities);
            p_cb.CheckTargetToInvoke(res);
        }, completed);

    public void CheckRaidBossInfoReq(Action<CheckRaidBossInfoRes>? p_cb, Action<bool>? completed = null) => Pass(new CheckRaidBossInfoReq(), p_cb, completed);
    public void RaidBossStartReq(int nStageID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<RaidBossStartRes>(new RaidBossStartReq { StageID = nStageID }, _ => p_cb.CheckTargetToInvoke(), completed);

    public void RaidBossLimitResetReq(Action<RaidBossLimitResetRes>? p_cb, Action<bool>? completed = null) =>
        Ask<RaidBossLimitResetRes>(new RaidBossLimitResetReq(), res =>
        {
            UpdateItemInfoList(res.ItemList);
            UpdateChargeInfo(res.ChargeInfo);
            p_cb.CheckTargetToInvoke(res);
        }, completed);

    public void RetrieveTAStageInfoReq(Action<RetrieveTAStageInfoRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new RetrieveTAStageInfoReq(), p_cb, completed);
    public void RetrieveTotalWarInfoReq(Action<RetrieveTotalWarInfoRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new RetrieveTotalWarInfoReq(), p_cb, completed);
    public void TotalWarRecordReplaceReq(int bReplace, Action<TotalWarRecordReplaceRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new TotalWarRecordReplaceReq { Replaced = (sbyte)bReplace }, p_cb, completed);
    public void RetrievePVPRecordReq(int PVPType, Action<RetrievePVPRecordRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new RetrievePVPRecordReq { PVPType = PVPType }, p_cb, completed);
    public void RetrieveSeasonInfoReq(Action<RetrieveSeasonInfoRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new RetrieveSeasonInfoReq(), p_cb, completed);

    public void SeasonBattleStartReq(NetSealBattleSettingInfo PlayerBattleSetting, NetSealBattleSettingInfo RivalBattleSetting, Action<SeasonBattleStartRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new SeasonBattleStartReq { PlayerBattleSetting = PlayerBattleSetting, RivalBattleSetting = RivalBattleSetting, RoomID = GetRoomID() }, p_cb, completed);

    public void SeasonBattleEndReq(int Result, Action<SeasonBattleEndRes>? p_cb, Action<bool>? completed = null)
    {
        VarnoCommunityManager.Instance.OnSetBusy(UserStatus.Online);
        Pass(new SeasonBattleEndReq { Result = (sbyte)Result }, p_cb, completed);
    }

    public void SeasonBattleInfoReq(string PlayerID, int CharacterId, int HP, int KillCount, int BeKilledCount, Action<SeasonBattleInfoRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new SeasonBattleInfoReq
        {
            PlayerID = PlayerID, CharacterId = CharacterId, HP = HP, KillCount = KillCount, BeKilledCount = BeKilledCount, ResolutionW = (short)Screen.Width, ResolutionH = (short)Screen.Height,
        }, p_cb, completed);

    public void ComposeLaboEventReq(int typ, List<int> cntList, Action<ComposeLaboEventRes>? p_cb, Action<bool>? completed = null) =>
        Ask<ComposeLaboEventRes>(new ComposeLaboEventReq { LaboEventItemType = typ, LaboEventItemCountList = cntList }, res =>
        {
            UpdateItemInfoList(res.ItemList);
            if (Rewards(res.RewardEntities) is not null) p_cb.CheckTargetToInvoke(res);
        }, completed);

    public void GetPersonnelLaboEventRankingReq(int id, Action<GetPersonnelLaboEventRankingRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new GetPersonnelLaboEventRankingReq { LaboEventID = id }, p_cb, completed);
    public void GetLaboEventRankingReq(int id, int start, int stop, Action<GetLaboEventRankingRes>? p_cb, Action<bool>? completed = null) =>
        Pass(new GetLaboEventRankingReq { LaboEventID = id, RankingStart = start, RankingStop = stop }, p_cb, completed);
    public void RetrieveEventRankingReq(int eventID, int startRanking, int stopRanking, Action<List<EventRankingInfo>>? p_cb, Action<bool>? completed = null) =>
        Ask<RetrieveEventRankingRes>(new RetrieveEventRankingReq { EventID = eventID, StartRanking = startRanking, StopRanking = stopRanking }, res => p_cb.CheckTargetToInvoke(res.EventRankingList), completed);
    public void RetrievePersonnelEventRankingReq(int eventID, Action<EventRankingInfo?>? p_cb, Action<bool>? completed = null) =>
        Ask<RetrievePersonnelEventRankingRes>(new RetrievePersonnelEventRankingReq { EventID = eventID }, res => p_cb.CheckTargetToInvoke(res.EventRanking), completed);

    public void RetrieveRecordGridInfoReq(Action<RetrieveRecordGridInfoRes> p_cb, Action<bool>? completed = null) =>
        Pass(new RetrieveRecordGridInfoReq(), p_cb, completed);
    public void InitializeRecordGrid(List<int> CharacterList, List<int> WeaponList, Action<InitializeRecordGridRes> p_cb, Action<bool>? completed = null) =>
        Pass(new InitializeRecordGridReq { CharacterList = CharacterList, WeaponList = WeaponList }, p_cb, completed);
    public void ChallengeRecordGridReq(List<NetCommonCoordinateInfo> listMovePoint, Action<ChallengeRecordGridRes> p_cb, Action<bool>? completed = null) =>
        Pass(new ChallengeRecordGridReq { TargetPosition = listMovePoint }, p_cb, completed);
    public void ChallengeMultiRecordGridReq(List<NetCommonCoordinateInfo> listMovePoint, Action<ChallengeMultiRecordGridRes> p_cb, Action<bool>? completed = null) =>
        Pass(new ChallengeMultiRecordGridReq { TargetPosition = listMovePoint }, p_cb, completed);
    public void RetrieveRecordGridBattleLogReq(int p_offeset, Action<RetrieveRecordGridBattleLogRes> p_cb, Action<bool>? completed = null) =>
        Pass(new RetrieveRecordGridBattleLogReq { Offset = p_offeset }, p_cb, completed);
    public void RetrieveRecordGridAbilityLogReq(int p_offeset, Action<RetrieveRecordGridAbilityLogRes> p_cb, Action<bool>? completed = null) =>
        Pass(new RetrieveRecordGridAbilityLogReq { Offset = p_offeset }, p_cb, completed);
    public void RetrieveRecordGridRandomLogReq(int p_offeset, Action<RetrieveRecordGridRandomLogRes> p_cb, Action<bool>? completed = null) =>
        Pass(new RetrieveRecordGridRandomLogReq { Offset = p_offeset }, p_cb, completed);
}
