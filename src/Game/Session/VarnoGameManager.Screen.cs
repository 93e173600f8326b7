using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>The pause of the whole game, and how finely battles are drawn.</summary>
public sealed partial class VarnoGameManager
{
    public const float RESOLUTION_LOW = 0.5f, RESOLUTION_MEDIUM = 0.75f, RESOLUTION_HIGH = 1;
    private const int FramesToPause = 2;

    private bool _isGamePause, resolutionInit;
    private int nWaitFrameCount = -1;

    public float ScreenRate { get; set; } = 1;
    /// <summary>The pause that was asked for last, in force or not yet.</summary>
    public bool bLastGamePause { get; private set; }

    /// <summary>The pause in force; a change takes two frames, so that a quick on and off doesn't flicker.</summary>
    public bool IsGamePause
    {
        get => _isGamePause;
        set
        {
            if (bLastGamePause == value) return;
            (bLastGamePause, nWaitFrameCount) = (value, FramesToPause);
        }
    }

    protected override void OnLateFrame()
    {
        if (nWaitFrameCount < 0 || nWaitFrameCount-- != 0) return;
        if (bLastGamePause != _isGamePause)
        {
            _isGamePause = GameTime.SceneryRests = bLastGamePause;
            if (VarnoSceneManager.Instance.IsBattleScene) IBattle.Current.Freeze(_isGamePause);
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.GAME_PAUSE, _isGamePause);
            if (_isGamePause) VarnoTimerManager.PauseAll();
            else VarnoTimerManager.ResumeAll();
        }
        UpdateManager.Instance.Pause = _isGamePause;
        GameLogicUpdateManager.Instance.isPause = _isGamePause;
    }

    /// <summary>F11, or Alt and Enter: the game fills the screen, or goes back into its window.</summary>
    internal static bool SwitchesFullScreen()
    {
        bool isAlt = Keyboard.Held("LeftAlt") || Keyboard.Held("RightAlt");
        if (!(Keyboard.Pressed("F11") && !KeyInput.IsTaken("F11")) && !(isAlt && Keyboard.Pressed("Enter"))) return false;
        Screen.IsFull = Save.Setting.fullscreen = !Screen.IsFull;
        VarnoPlayerLocalData.Instance.Save();
        return true;
    }

    /// <summary>For pictures with light brighter than white; every card that runs the game can draw them.</summary>
    public static ColorDepth GetHDRTextureFormat() => ColorDepth.HalfFloat;

    public void InitResolution()
    {
        Setting setting = Save.Setting;
        (ScreenRate, FramePace.TargetFrameRate, FramePace.WaitsForScreen) = (setting.ResolutionRate, setting.FrameRate, setting.vsync);
        resolutionInit = true;
        SetDesignContentScale();
    }

    /// <summary>Battles are drawn at the player's rate, everything else in full.</summary>
    public void SetDesignContentScale()
    {
        if (resolutionInit) Screen.SetRate(VarnoSceneManager.Instance.IsBattleScene ? ScreenRate : 1);
    }
}
