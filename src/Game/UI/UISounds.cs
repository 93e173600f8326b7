namespace Varno.Game;

/// <summary>Gives whatever the player does one sound: that of the code behind it, else that of the screen that it opens, else the control's own from the theme.</summary>
internal static class UISounds
{
    private static int lastUse;

    static UISounds() => Statics.OnReset(() => lastUse = 0);

    /// <summary>Whether what the player has done last has made no sound yet.</summary>
    public static bool IsSilentSoFar => AudioManager.Instance.LastSystemSE.Frame < lastUse;

    public static void Use(string cue, Action work)
    {
        lastUse = GameTime.Frame;
        work();
        // Screens have sounds of their own, or are silent on purpose.
        if (IsSilentSoFar && UIManager.HasInstance && !UIManager.Instance.bLockTutorial) VarnoUIBase.PlayUISE(Enum.Parse<SystemSE>(cue));
    }
}
