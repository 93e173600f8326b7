using System.Security.Cryptography;
using System.Text.Json;

namespace Varno.Game;

/// <summary>Keeps the local save: reads it at its first use, makes a new one when there is none, writes it when asked.</summary>
public sealed class VarnoPlayerLocalData : SceneSingleton<VarnoPlayerLocalData>
{
    public const string SAVE_KEY = "SaveData", SAVE_IDENTIFY = "OnlyID", DefaultPlayerID = "DefaultPlayerID";
    private const string DamagedKey = "SaveData.damaged";

    private SaveData? saveData;

    public SaveData SaveData => saveData ?? Load().saveData!;
    /// <summary>The device's advertising id; a desktop has none.</summary>
    public string IDFA { get; set; } = "";

    public VarnoPlayerLocalData Load()
    {
        string stored = Prefs.GetString(SAVE_KEY);
        if (stored.Length > 0)
        {
            saveData = Read(stored);
            if (saveData is not null) return this;
            // Only the save itself begins anew: the id, the downloads and the damaged text stay.
            Log.Error("the local save can't be read; a new one takes its place and the old one is kept aside");
            Prefs.Set(DamagedKey, stored);
        }
        saveData = Fresh();
        Save();
        return this;
    }

    private static SaveData? Read(string stored)
    {
        try { return JsonHelper.Deserialize<SaveData>(AesCrypto.Decode(stored)) is { UID.Length: > 0 } save ? save : null; }
        catch (Exception e) when (e is JsonException or NotSupportedException or InvalidOperationException) { return null; }
    }

    private static SaveData Fresh()
    {
        var save = new SaveData { UID = InstallationId(), PatchVer = ServerConfig.Instance.PatchVer };
        SetBattleSettingDefault(save.DefaultSetting);
        return save;
    }

    /// <summary>Random, so that nobody who knows the machine knows the account.</summary>
    private static string InstallationId()
    {
        string id = Prefs.GetString(SAVE_IDENTIFY);
        if (id.Length == 0) Prefs.Set(SAVE_IDENTIFY, id = RandomNumberGenerator.GetHexString(40, lowercase: true));
        return id;
    }

    protected override void OnAppQuit() => Save();

    public void Save()
    {
        if (saveData is null) return;
        if (Screen.FreeSize is { } size) saveData.Setting.WindowModeResolution = size;
        Prefs.Set(SAVE_KEY, AesCrypto.Encode(JsonHelper.Serialize(saveData)));
        Prefs.Flush();
    }

    /// <summary>Begins anew on the same device, as whoever logs in next. What each player has chosen is kept for when they come back.</summary>
    public void Logout()
    {
        Net.AccountInfo = new();
        SaveData old = SaveData;
        Prefs.Delete(SAVE_IDENTIFY);
        saveData = Fresh();
        (saveData.DeviceID, saveData.DevicesInfo, saveData.DictInGameData, saveData.RatingExpiredTime) = (old.DeviceID, old.DevicesInfo, old.DictInGameData, old.RatingExpiredTime);
        saveData.Setting.KeepPictureAndSound(old.Setting);
        Save();
    }

    /// <summary>Forgets everything that this device remembers, downloads included.</summary>
    public void Clear()
    {
        Prefs.DeleteAll();
        AppFiles.DeletePersistent();
        saveData = null;
    }

    /// <summary>How the player wants the controls, as battles send it.</summary>
    public NetControllerSetting GetControllerSetting()
    {
        Setting s = SaveData.Setting;
        return new()
        {
            JumpClassic = (sbyte)s.JumpClassic, AutoCharge = (sbyte)s.AutoCharge, AutoAim = (sbyte)s.AutoAim, SlashClassic = (sbyte)s.SlashClassic,
            ManualAim = (sbyte)s.AimManual, AimLine = (sbyte)s.AimLine, DClickDash = (sbyte)s.DoubleTapDash,
        };
    }

    public static void SetBattleSettingDefault(Setting s)
    {
        s.SoundVol = s.BgmVol = s.VseVol = 1;
        s.SoundMute = s.BgmMute = s.VseMute = false;
        s.DmgVisible = s.HpVisible = s.AutoCharge = s.AutoAim = s.AimLine = s.AimManual = s.DoubleTapDash = s.ButtonTip = 1;
        s.JumpClassic = s.SlashClassic = s.DoubleTapThrough = 0;
        s.UITrans = 0;
    }
}
