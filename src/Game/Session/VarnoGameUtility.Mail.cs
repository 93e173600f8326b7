namespace Varno.Game;

/// <summary>What mails say: the operators' texts, and how long something is left.</summary>
public static partial class VarnoGameUtility
{
    private const int Minute = 60, Hour = 3600, Day = 86400;

    /// <summary>A text that the operators sent along, or none.</summary>
    public static string GetOperationText(int systemTextId) =>
        PlayerNetManager.Instance.dicSystemContext.GetValueOrDefault(systemTextId)?.GetValueOrDefault(LocalizationScriptableObject.Instance.m_Language)?.netSystemContext?.Context ?? "";

    /// <summary>The time until then by the server's clock, in the largest unit that isn't skipped.</summary>
    public static string GetRemainTimeText(long timestamp, bool skipDay = false, bool skipHour = false) =>
        GetRemainTimeText(timestamp, VarnoGameManager.Instance.ServerUnixTimeNowUTC, out _, skipDay, skipHour);

    /// <inheritdoc cref="GetRemainTimeText(long, bool, bool)"/>
    public static string GetRemainTimeText(long timestamp, long now, out bool remain, bool skipDay = false, bool skipHour = false)
    {
        long left = timestamp - now;
        remain = left > 0;
        LocalizationManager texts = LocalizationManager.Instance;
        if (left > Day && !skipDay) return texts.GetStr("TIME_REMAIN", left / Day + texts.GetStr("TIME_DAY"));
        if (left > Hour && !skipHour) return texts.GetStr("TIME_REMAIN", left / Hour + texts.GetStr("TIME_HOUR"));
        if (left > Minute) return texts.GetStr("TIME_REMAIN", left / Minute + texts.GetStr("TIME_MINUTE"));
        return remain ? texts.GetStr("TIME_LESS_THAN_MINUTE") : "";
    }
}
