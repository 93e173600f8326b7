namespace Varno.Game;

/// <summary>What the settings screen changes. Switches are 0 or 1.</summary>
public sealed class Setting
{
    public float ResolutionRate = 0.75f, BgmVol = 1, SoundVol = 1, VseVol = 1, UITrans;
    public int DmgVisible = 1, HpVisible = 1, JumpClassic, AutoCharge = 1, AutoAim = 1, AimLine = 1, AimFirst = 1, AimManual = 1;
    public int DoubleTapThrough, DoubleTapDash = 1, ButtonTip = 1;
    public bool sw, vsync = true, fullscreen;
    public int scrEffect = 2, SlashClassic, ShootClassic, FrameRate = 60;
    public bool Community = true, IsNoSleep = true;
    public SettingNotify SettingNotify = new();
    public Vector2 WindowModeResolution = new(1280, 720);
    public string FriendPVPHostID = "";
    public int BossChallengePage;
}

/// <summary>Which reminders the player wants.</summary>
public sealed class SettingNotify
{
    public bool AP = true, EP = true, Research = true;
}
