using System.Text;

namespace Varno.Game.Account;

/// <summary>Finds out where the player is, once a run.</summary>
public sealed class LocateManager : SceneSingleton<LocateManager>
{
    /// <summary>Accounts belong to the area whose terms the player has agreed to, or else to the usual one; matches are found near the player.</summary>
    public enum LocaleTarget { BelongAccountRegion, BelongPVPRegion }

    private const int CountryPatience = 10;

    private AREA_TABLE? _near;
    private string publicIP = "";

    /// <summary>The address that the outside world sees; empty until it is known.</summary>
    public string GetPublicIPAddress() => publicIP;

    /// <summary>Calls back with the public address; not at all when it can't be found out.</summary>
    public void UpdatePublicIPAddress(CallbackObj? callback = null)
    {
        if (publicIP.Length > 0) callback.CheckTargetToInvoke(publicIP);
        else StartRoutine(Ask(ServerConfig.AddressService, HttpSetting.Timeout, answer =>
        {
            if (answer is not { Length: > 0 }) return;
            publicIP = answer;
            callback.CheckTargetToInvoke(publicIP);
        }));
    }

    /// <summary>Calls back with the <see cref="AREA_TABLE"/> row of the player's area, or the usual one.</summary>
    public void FindLocate(CallbackObj? callback, LocaleTarget target)
    {
        if (target == LocaleTarget.BelongAccountRegion) callback.CheckTargetToInvoke(Tables.GetSaveArea());
        else if (_near is not null) callback.CheckTargetToInvoke(_near);
        else StartRoutine(Ask(ServerConfig.CountryService, CountryPatience, answer => Found(answer?.Split(';') is [_, var country, ..] ? country : null)));

        void Found(string? country)
        {
            _near = Tables.GetArea(country);
            callback.CheckTargetToInvoke(_near);
        }
    }

    private static IEnumerator<Wait?> Ask(string service, int seconds, Action<string?> answered)
    {
        using WebRequest www = Web.Get(service, seconds);
        yield return Wait.Until(() => www.IsDone);
        answered(www.Outcome == WebOutcome.Ok ? Encoding.UTF8.GetString(www.Body!).Trim() : null);
    }
}
