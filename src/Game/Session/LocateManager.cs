using System.Text;

namespace Varno.Game;

/// <summary>Finds out where the player is, once for each question.</summary>
public sealed class LocateManager : SceneSingleton<LocateManager>
{
    public enum LocaleTarget { BelongAccountRegion, BelongPVPRegion }

    private const string UsualArea = "TW";

    private readonly Dictionary<LocaleTarget, AREA_TABLE?> dicCacheArea = [];
    private string publicIP = "";

    static LocateManager() => Statics.OnReset(() => AddressService = "");

    /// <summary>A page that answers with its caller's public address. Without one, lists of invited players go by the installation alone.</summary>
    public static string AddressService { get; set; } = "";

    /// <summary>Empty until it has been found.</summary>
    public string GetPublicIPAddress() => publicIP;

    public void UpdatePublicIPAddress(CallbackObj? callback = null)
    {
        if (publicIP.Length > 0) callback.CheckTargetToInvoke(publicIP);
        else if (AddressService.Length > 0) StartRoutine(Ask());

        IEnumerator<Wait?> Ask()
        {
            using WebRequest www = Web.Get(AddressService, HttpSetting.Timeout);
            yield return Wait.Until(() => www.IsDone);
            if (www.Outcome != WebOutcome.Ok) yield break;
            publicIP = Encoding.UTF8.GetString(www.Body!).Trim();
            callback.CheckTargetToInvoke(publicIP);
        }
    }

    /// <summary>
    /// Calls back with the <see cref="AREA_TABLE"/> row of the player's area. Accounts all belong to the usual one;
    /// matches go by the country that the publisher names.
    /// </summary>
    public void FindLocate(CallbackObj? callback, LocaleTarget target)
    {
        if (!dicCacheArea.TryGetValue(target, out AREA_TABLE? area))
        {
            string country = target == LocaleTarget.BelongPVPRegion ? PlayerNetManager.Instance.CountryCode : UsualArea;
            dicCacheArea[target] = area = Of(country) ?? Of(UsualArea);
        }
        callback.CheckTargetToInvoke(area);
    }

    private static AREA_TABLE? Of(string code) => VarnoDataManager.Instance.AREA_TABLE_DICT.Values.FirstOrDefault(a => a.s_CODE == code);
}
