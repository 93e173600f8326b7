namespace Varno.Screens.Account;

/// <summary>Prepares with which account and in which town the title logs in.</summary>
public static class SNSHelper
{
    /// <summary>The account of this installation.</summary>
    public static void UseDeviceAccount() =>
        Net.AccountInfo = new() { ID = Save.UID, SourceType = AccountSourceType.Device };

    /// <summary>One of the recommended towns, by chance. Without any, the choice stays as it is.</summary>
    public static void SelectBestZone()
    {
        GameServerZoneInfo[] best = [.. (ServerConfig.Instance.ServerSetting?.Game ?? []).SelectMany(g => g.Zone).Where(z => z.Best == 1)];
        if (best.Length > 0) Save.LastChoseServiceZoneID = best[LooseRandom.Range(0, best.Length)].ID;
    }
}
