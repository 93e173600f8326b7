namespace Varno.Game;

/// <summary>Gives whatever the player does one sound: that of the code behind it, else that of the screen that it opens, else the control's own from the theme.</summary>
internal static class UISounds
{
    /// <summary>Faster than this ticks would become a rattle.</summary>
    private const double BetweenTicks = 0.05;

    private static int lastUse;
    private static double lastTick;

    static UISounds() => Statics.OnReset(() => (lastUse, lastTick) = (0, 0));

    /// <summary>Whether what the player has done last has made no sound yet.</summary>
    public static bool IsSilentSoFar => AudioManager.Instance.LastSystemSE.Frame < lastUse;

    /// <summary>Does it. What has no cue of its own, such as an icon, leaves the sound to the page that it opens.</summary>
    public static void Use(string cue, Action work)
    {
        lastUse = GameTime.Frame;
        // Only what was on its way before keeps it silent, not a picture that the work itself asks for.
        bool isFetching = AssetsBundleManager.Instance.IsDownloadingFromAfar;
        work();
        // Screens have sounds of their own, or are silent on purpose.
        if (cue.Length > 0 && !isFetching && IsSilentSoFar && UIManager.HasInstance && !UIManager.Instance.bLockTutorial) AudioManager.Instance.PlaySystemSE(Enum.Parse<SystemSE>(cue));
    }

    /// <summary>An amount goes up or down under the player's hand.</summary>
    public static void Count()
    {
        if (GameTime.RealNow - lastTick < BetweenTicks) return;
        lastTick = GameTime.RealNow;
        VarnoUIBase.PlayUISE(SystemSE.SELECT);
    }

    /// <summary>A list goes by under the player's hand. That is no answer to anything, so it keeps no other sound away.</summary>
    public static void Pass(LoopScroll list)
    {
        if (GameTime.RealNow - lastTick < BetweenTicks || list.SceneObject.GetAbove<VarnoUIBase>() is { IsVisible: false }) return;
        lastTick = GameTime.RealNow;
        AudioManager.Instance.Play(AudioManager.SYSTEM_SE, list.Snaps ? "sys_cursor09" : "sys_scroll01");
    }
}
