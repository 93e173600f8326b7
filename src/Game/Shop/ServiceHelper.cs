namespace Varno.Game.Shop;

/// <summary>The services that the player has bought for some days, and what they add.</summary>
public sealed class ServiceHelper : ManagedSingleton<ServiceHelper>
{
    private const int Whole = 100;

    /// <summary>The service that the last question for a bonus found.</summary>
    public SERVICE_TABLE? CurrentTable { get; private set; }

    private static Dictionary<int, SERVICE_TABLE> Table => Data.SERVICE_TABLE_DICT;
    private static Dictionary<int, ServiceInfo> Bought => Net.dicService;

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>What all running services of a kind add up to.</summary>
    public int GetServiceBonusValue(ServiceType serviceType, StageType stageType, int stageMain, BonusType bonusType)
    {
        CurrentTable = null;
        int sum = 0;
        foreach ((int id, ServiceInfo service) in Bought)
        {
            if (!IsRunning(service) || !Table.TryGetValue(id, out SERVICE_TABLE? row) || row.n_TYPE != (int)serviceType) continue;
            CurrentTable = row;
            // Some kinds hold the bonus alone, others the whole with it.
            sum = serviceType switch
            {
                ServiceType.ResearchSpeedup => Math.Min(sum + row.n_TYPE_1, Whole),
                ServiceType.ResearchAPIncrease => sum + row.n_TYPE_1 - Whole,
                ServiceType.FriendApCountIncrease => sum + row.n_TYPE_1,
                ServiceType.StageBonus when row.n_TYPE_1 == (int)stageType && (row.n_TYPE_2 == stageMain || row.n_TYPE_2 == 0) &&
                    row.n_TYPE_3 == (int)bonusType => sum + row.n_TYPE_4 - (bonusType == BonusType.BONUS_APREDUCE ? 0 : Whole),
                _ => sum,
            };
        }
        return sum;
    }

    /// <summary>How long a service still runs, as a text.</summary>
    public bool GetServiceRemainTime(int p_serviceId, out string p_remainTimeText)
    {
        bool runs = Bought.TryGetValue(p_serviceId, out ServiceInfo? service) && IsRunning(service);
        p_remainTimeText = runs ? VarnoGameUtility.GetRemainTimeText(service!.netServiceInfo!.ExpireTime) : "";
        return runs;
    }

    private static bool IsRunning(ServiceInfo service) =>
        service.netServiceInfo is { } info && info.ExpireTime >= VarnoGameManager.Instance.ServerUnixTimeNowUTC;
}
