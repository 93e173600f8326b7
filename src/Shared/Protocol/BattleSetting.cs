namespace Varno.Shared;

/// <summary>Asks: seal battle setting.</summary>
public class SealBattleSettingReq : VarnoGameRequest<SealBattleSettingRes>
{
    public NetSealBattleSettingInfo BattleSetting = new();
}

/// <summary>Answers: seal battle setting.</summary>
public class SealBattleSettingRes : VarnoGameResponse
{
    public string SealedBattleSetting = "";
}
