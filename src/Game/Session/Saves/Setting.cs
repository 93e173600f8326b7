namespace Varno.Game;

/// <summary>What the settings screens change, as it is kept and as the others of a battle hear of it. Switches are 0 or 1.</summary>
public sealed class Setting
{
    /// <summary>One of 0.5, 0.75 and 1.</summary>
    public float ResolutionRate = 0.75f;
    public float BgmVol = 1, SoundVol = 1, VseVol = 1;
    /// <summary>Silent, whatever the volume is; it comes back as it was.</summary>
    public bool BgmMute, SoundMute, VseMute;
    /// <summary>How much of the touch controls can be seen through.</summary>
    public float UITrans;
    public int DmgVisible = 1, HpVisible = 1, JumpClassic, AutoCharge = 1, AutoAim = 1, AimLine = 1, AimManual = 1;
    public int DoubleTapThrough, DoubleTapDash = 1, ButtonTip = 1;
    /// <summary>Whether figures have shadows.</summary>
    public bool Shadows = true;
    /// <summary>Whether pictures wait for the screen.</summary>
    public bool vsync = true;
    /// <summary>Whether the game fills the screen when it starts.</summary>
    public bool fullscreen;
    /// <summary>Screen effects: 0 none, 1 some, 2 all.</summary>
    public int scrEffect = 2;
    public int SlashClassic, FrameRate = 60;
    /// <summary>Chat is welcome.</summary>
    public bool Community = true;
    /// <summary>The desktop may darken the screen; off, it stays lit.</summary>
    public bool IsNoSleep = true;
    public SettingNotify SettingNotify = new();
    /// <summary>The size that the player gave the window last.</summary>
    public Vector2 WindowModeResolution = new(1280, 720);
    public string FriendPVPHostID = "";
    public int BossChallengePage;

    /// <summary>The choices of this device's player.</summary>
    public Setting() : this(false) { }

    /// <summary>With true the choices of a unit in battle, for which this device's frame rate says nothing.</summary>
    public Setting(bool ModelSetup)
    {
        if (!ModelSetup) DeviceHelper.IsROGPhone(out FrameRate);
    }

    /// <summary>Lets everything that belongs to the device follow the record.</summary>
    public void SetToDevice()
    {
        VarnoGameManager.Instance.ScreenRate = ResolutionRate;
        VarnoGameManager.Instance.SetDesignContentScale();
        (FramePace.TargetFrameRate, FramePace.WaitsForScreen, Figure.HaveShadows) = (FrameRate, vsync, Shadows);
        AudioManager.Instance.ApplyVolumes();
        SetChatAndSleep();
    }

    /// <summary>Somebody new plays on the same device, or its player in another town.</summary>
    public void KeepPictureAndSound(Setting before)
    {
        (ResolutionRate, FrameRate, fullscreen, vsync, scrEffect, Shadows, IsNoSleep) =
            (before.ResolutionRate, before.FrameRate, Screen.IsFull, before.vsync, before.scrEffect, before.Shadows, before.IsNoSleep);
        (BgmVol, SoundVol, VseVol, BgmMute, SoundMute, VseMute) = (before.BgmVol, before.SoundVol, before.VseVol, before.BgmMute, before.SoundMute, before.VseMute);
    }

    /// <summary>Gives the window the look in which the player left it.</summary>
    public void SetToWindow()
    {
        Screen.SetFreeSize(WindowModeResolution);
        Screen.IsFull = fullscreen;
    }

    public void SetChatAndSleep()
    {
        CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQChatSetShield(Community ? 0 : 1));
        ScreenSleep.Timeout = IsNoSleep ? ScreenSleep.BySystem : ScreenSleep.Never;
    }
}

/// <summary>Which reminders the player wants.</summary>
public sealed class SettingNotify
{
    public bool AP = true, EP = true, Research = true;
}
