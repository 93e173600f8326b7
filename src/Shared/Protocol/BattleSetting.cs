/*
 * Sends a battle setting as a structured record and gets one string back for it.
 */
namespace Varno.Shared;

public class SealBattleSettingReq : VarnoGameRequest<SealBattleSettingRes>
{
    public NetSealBattleSettingInfo BattleSetting = new();
}

public class SealBattleSettingRes : VarnoGameResponse
{
    public string SealedBattleSetting = "";
}
