namespace Varno.Game;

/// <summary>Gives whatever the player does one sound: that of the code behind it, else that of the screen that it opens or closes, else the control's own from the theme.</summary>
internal static class UISounds
{
    private static int lastUse;

    static UISounds() => Statics.OnReset(() => lastUse = 0);

    private static bool IsSilentSince(int frame) => AudioManager.Instance.LastSystemSE.Frame < frame;

    public static void Use(string cue, Action work)
    {
        lastUse = GameTime.Frame;
        work();
        if (!IsSilentSince(lastUse) || !UIManager.HasInstance || UIManager.Instance.IsOpening) return;
        VarnoUIBase.PlayUISE(UIManager.Instance.IsClosing ? SystemSE.WINDOW_CLOSE : Enum.Parse<SystemSE>(cue));
    }

    /// <summary>A screen that was opened without a word brings its own sound.</summary>
    public static void Opened(VarnoUIBase screen)
    {
        if (screen.OpenCue is not SystemSE.NONE and var cue && IsSilentSince(lastUse)) VarnoUIBase.PlayUISE(cue);
    }
}
