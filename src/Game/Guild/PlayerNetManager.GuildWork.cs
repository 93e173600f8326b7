namespace Varno.Game;

/// <summary>The calls of a guild's Great Chimney, and of the errands that heroes run.</summary>
public sealed partial class PlayerNetManager
{
    public void PowerTowerReqGetPowerPillarInfo(Action<GuildGetPowerPillarInfoRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildGetPowerPillarInfoReq(), p_cb, completed);
    public void PowerTowerReqOpenPowerPillar(int pillarId, int oreGroup, int oreLv, Action<GuildPowerPillarOpenRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildPowerPillarOpenReq { PillarID = pillarId, OreGroupID = oreGroup, OreLevel = oreLv }, p_cb, completed);
    public void PowerTowerReqClosePowerPillar(int oreId, Action<GuildPowerPillarCloseRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildPowerPillarCloseReq { OreID = oreId }, p_cb, completed);
    public void PowerTowerReqGetOreInfo(Action<GuildGetOreInfoRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildGetOreInfoReq(), p_cb, completed);
    public void PowerTowerReqOreLevelUp(int oreGroup, int oreLv, Action<GuildOreLevelUpRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildOreLevelUpReq { OreGroupID = oreGroup, OreLevel = oreLv }, p_cb, completed);
    public void PowerTowerReqRankup(Action<GuildPowerTowerRankUpRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new GuildPowerTowerRankUpReq(), p_cb, completed);

    public void WantedReqRetrieveWantedInfo(Action<RetrieveWantedInfoRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new RetrieveWantedInfoReq(), p_cb, completed);
    public void WantedReqStart(sbyte slot, List<int> characterIdList, NetWantedHelpInfo? helpInfo, Action<WantedStartRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new WantedStartReq { Slot = slot, CharacterIDs = characterIdList, WantedHelpInfo = helpInfo }, res => UpdatePlayerInfo(res.PlayerInfo), p_cb, completed);
    public void WantedReqReceiveWanted(sbyte slot, sbyte isBoost, Action<ReceiveWantedRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new ReceiveWantedReq { Slot = slot, IsBoost = isBoost }, res =>
        {
            UpdateItemInfoList(res.ItemList);
            Rewards(res.RewardEntities);
        }, p_cb, completed);
    public void WantedReqRefreshWantedSlot(sbyte slot, Action<RefreshWantedSlotRes>? p_cb = null, Action<bool>? completed = null) =>
        Pass(new RefreshWantedSlotReq { Slot = slot }, res => UpdateItemInfoList(res.ItemList), p_cb, completed);
}
