namespace Varno.LocalServer;

/// <summary>An empty battery sets the clock to a day on which the game wasn't there yet. Days go by it for as long as it stays so; then they go on from the last one that was right.</summary>
internal static class ClockLost
{
    /// <summary>Seconds. No service that is bought once runs for longer.</summary>
    private const int Longest = 30 * 24 * 3600;

    public static void Leave(PlayerState player, long now)
    {
        if (now < MailRules.FirstDay && player.LastCall >= MailRules.FirstDay) player.LastRightCall = player.LastCall;
    }

    public static void Return(Call call)
    {
        PlayerState player = call.Player;
        if (player.LastCall >= MailRules.FirstDay || call.Now is < MailRules.FirstDay or > int.MaxValue) return;
        // What was bought meanwhile begins with the first right day.
        foreach (NetPlayerServiceInfo running in player.Services.Values.Where(s => s.ExpireTime < MailRules.FirstDay + Longest))
        {
            running.ExpireTime = (int)Math.Min(int.MaxValue, running.ExpireTime + call.Now - player.LastCall);
            player.Served[running.ServiceID] = call.Period(ResetRule.DailyReset).PreResetTime;
        }
        if (player.LastRightCall > 0) (player.LastCall, player.LastRightCall) = (player.LastRightCall, 0);
    }
}
