using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>The calls around a battle: in, out, again, and at once.</summary>
public sealed partial class PlayerNetManager
{
    /// <summary>The room that the next battle belongs to; it is given out once.</summary>
    public static string GetRoomID()
    {
        VarnoBattleServerManager battle = VarnoBattleServerManager.Instance;
        string name = battle.strRoomID, id = TemUtility.GetSubString("PVP[", "]", name, false, false).Trim();
        if (id.Length == 0) id = TemUtility.GetSubString("PVE[", "]", name, false, false).Trim();
        battle.strRoomID = "";
        return id;
    }

    public void RetrieveStageClearListReq(int p_stageType, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<RetrieveStageClearListRes>(new RetrieveStageClearListReq { StageType = (sbyte)p_stageType }, res =>
        {
            res.StageClearList.ForEach(UpdateStageInfo);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void StageStartReq(int p_stageID, string p_stageKey, uint p_stageCrc, Action<string>? p_cb, Action<bool>? completed = null) =>
        StageStartReq(p_stageID, p_stageKey, p_stageCrc, 1, p_cb, completed);

    /// <summary>Asks to be let in. Others see the player fighting, unless the stage stays closed.</summary>
    public void StageStartReq(int p_stageID, string p_stageKey, uint p_stageCrc, int epRatio, Action<string>? p_cb, Action<bool>? completed = null)
    {
        VarnoCommunityManager.Instance.OnSetBusy(UserStatus.Fighting);
        bool isIn = false;
        Ask<StageStartRes>(new StageStartReq { StageKey = p_stageKey, StageID = p_stageID, RoomID = GetRoomID(), StageCRC = p_stageCrc, EPRatio = (sbyte)epRatio }, res =>
        {
            UpdatePlayerInfo(res.PlayerInfo);
            isIn = res.Code == (int)Code.STAGE_START_SUCCESS;
            if (isIn) p_cb.CheckTargetToInvoke(res.StageKey);
        }, ok =>
        {
            if (!isIn) VarnoCommunityManager.Instance.OnSetBusy(UserStatus.Online);
            completed?.Invoke(ok);
        });
    }

    /// <summary>Reports a battle's end. Some kinds of stages have calls of their own; every caller gets the same answer.</summary>
    public void StageEndReq(StageEndReq r, Action<StageEndRes>? p_cb, Action<bool>? completed = null)
    {
        VarnoCommunityManager.Instance.OnSetBusy(UserStatus.Online);
        (short w, short h) = ((short)Screen.Width, (short)Screen.Height);
        switch ((StageType)(VarnoDataManager.Instance.STAGE_TABLE_DICT.GetValueOrDefault(r.StageID)?.n_TYPE ?? 0))
        {
            case StageType.TWSuppress or StageType.TWLightning or StageType.TWCrusade:
                Ask<TotalWarEndRes>(new TotalWarEndReq
                {
                    StageID = r.StageID, Result = r.Result, Score = r.Score, Power = r.Power, Duration = r.Duration, KillCount = r.KillCount, ResolutionW = w, ResolutionH = h,
                }, res =>
                {
                    Fought(res.StageInfo, res.WeaponInfoList, res.ItemList, res.CharacterInfoList, res.PlayerInfo, res.RewardEntities);
                    StageRun.Current.Results.Add("FinalScore" + res.FinalScore);
                    StageRun.Current.Results.Add("RecordFlag" + res.RecordFlag);
                    p_cb.CheckTargetToInvoke(EndOf(res.Code, res.WeaponInfoList, res.ItemList, res.CharacterInfoList, res.PlayerInfo, res.RewardEntities, res.DisplayExp, res.DisplayMoney, res.DisplayProf));
                }, completed);
                break;
            case StageType.RaidBoss:
                Ask<RaidBossEndRes>(new RaidBossEndReq
                {
                    StageID = r.StageID, Result = r.Result, Star = r.Star, Score = r.Score, Power = r.Power, Duration = r.Duration, ResolutionW = w, ResolutionH = h,
                }, res =>
                {
                    Fought(res.StageInfo, res.WeaponInfoList, res.ItemList, res.CharacterInfoList, res.PlayerInfo, res.RewardEntities);
                    p_cb.CheckTargetToInvoke(EndOf(res.Code, res.WeaponInfoList, res.ItemList, res.CharacterInfoList, res.PlayerInfo, res.RewardEntities, res.DisplayExp, res.DisplayMoney, res.DisplayProf));
                }, completed);
                break;
            case StageType.Crusade:
                CrusadeEnd(r.StageID, r.Result, r.Star, r.Score, r.Power, r.Duration, w, h, res =>
                {
                    if (res.Code != (int)Code.CRUSADE_END_SUCCESS) return;
                    p_cb.CheckTargetToInvoke(EndOf(res.Code, res.WeaponInfoList, res.ItemList, res.CharacterInfoList, res.PlayerInfo, res.RewardEntities, res.DisplayExp, res.DisplayMoney, res.DisplayProf));
                }, completed);
                break;
            default:
                (r.ResolutionW, r.ResolutionH) = (w, h);
                if (VarnoTableHelper.Instance.GetWeaponTable(playerInfo.netPlayerInfo?.MainWeaponID ?? 0) is { } weapon &&
                    VarnoDataManager.Instance.SKILL_TABLE_DICT.TryGetValue(weapon.n_SKILL, out SKILL_TABLE? skill)) r.Magazine = (short)skill.n_MAGAZINE;
                Ask<StageEndRes>(r, res =>
                {
                    Fought(res.StageInfo, res.WeaponInfoList, res.ItemList, res.CharacterInfoList, res.PlayerInfo, res.RewardEntities);
                    foreach (NetStageSecretInfo secret in res.StageSecretList) dicStage.Value(secret.StageID).AddStageSecretToList(secret.SecretID);
                    foreach (var tower in res.TowerBossInfoList.GroupBy(b => b.TowerStageID)) mmapTowerBossInfoMap.Replace(tower.Key, [.. tower]);
                    if (res.BREventInfo is { } rush) dicBossRushInfo.Value(rush.EventID).netBRInfo = rush;
                    p_cb.CheckTargetToInvoke(res);
                }, completed);
                break;
        }
    }

    private void Fought(NetStageInfo? stage, List<NetWeaponInfo> weapons, List<NetItemInfo> items, List<NetCharacterInfo> heroes, NetPlayerInfo? player, NetRewardsEntity? rewards)
    {
        UpdateStageInfo(stage);
        UpdateWeaponInfoList(weapons);
        UpdateItemInfoList(items);
        UpdateCharacterInfoList(heroes);
        UpdatePlayerInfo(player);
        Rewards(rewards);
    }

    private static StageEndRes EndOf(int code, List<NetWeaponInfo> weapons, List<NetItemInfo> items, List<NetCharacterInfo> heroes, NetPlayerInfo? player, NetRewardsEntity? rewards, int exp, int money, int prof) => new()
    {
        Code = code, WeaponInfoList = weapons, ItemList = items, CharacterInfoList = heroes, PlayerInfo = player, RewardEntities = rewards ?? new(), DisplayExp = exp, DisplayMoney = money, DisplayProf = prof,
    };

    /// <summary>Clears a stage without a battle; coppers and experience stand in the list as well.</summary>
    public void StageSweepReq(int p_stageID, int p_sweepCount, Action<NetRewardsEntity>? p_cb, Action<StageSweepRes>? p_cb2 = null, Action<bool>? completed = null) =>
        Ask<StageSweepRes>(new StageSweepReq { StageID = p_stageID, SweepCount = p_sweepCount }, res =>
        {
            if (res.RewardEntities is { } rewards)
                foreach ((int item, int amount) in new[] { (VarnoConst.ITEMID_MONEY, res.DisplayMoney), (VarnoConst.ITEMID_PLAYER_EXP, res.DisplayExp) })
                    if (amount > 0) rewards.RewardList.Add(new() { RewardType = (sbyte)RewardType.Item, RewardID = item, Amount = amount });
            Fought(res.StageInfo, res.WeaponInfoList, res.ItemList, res.CharacterInfoList, res.PlayerInfo, res.RewardEntities);
            if (res.RewardEntities is not null) p_cb.CheckTargetToInvoke(res.RewardEntities);
            p_cb2.CheckTargetToInvoke(res);
        }, completed);

    public void StageContinueReq(int stageID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<ContinueStageRes>(new ContinueStageReq { StageID = stageID }, res => Paid(res.ItemList, p_cb), completed);

    public void BattlePrepareReq(int p_mainWeaponID, int p_subWeaponID, int p_characterID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<BattlePrepareRes>(new BattlePrepareReq { MainWeaponID = p_mainWeaponID, SubWeaponID = p_subWeaponID, CharacterId = p_characterID }, res =>
        {
            UpdatePlayerInfo(res.PlayerInfo);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void StageLimitResetReq(int stageID, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<StageLimitResetRes>(new StageLimitResetReq { StageID = stageID }, res =>
        {
            UpdateStageInfo(res.StageInfo);
            Paid(res.ItemList, p_cb);
        }, completed);
}
