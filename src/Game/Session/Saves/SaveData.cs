namespace Varno.Game;

/// <summary>What this installation remembers: its account, the choices before login, and a record for each player.</summary>
public sealed partial class SaveData
{
    public string Locate = "";
    public int PatchVer;
    /// <summary>The installation's own id; a save without it is no save.</summary>
    public string UID = "";
    public string CurrentPlayerID = VarnoPlayerLocalData.DefaultPlayerID;
    /// <summary>-1 until a zone has been chosen.</summary>
    public int LastChoseServiceZoneID = -1;
    public string? sdkUserID, DeviceID, DevicesInfo, CountryInfo, sdkType;
    public Dictionary<string, InGameData> DictInGameData = [];
    public long RatingExpiredTime;

    /// <summary>The publisher's channel.</summary>
    public string ChannelID => Publisher.ChannelId;

    public bool IsNewAccount() => CurrentPlayerID == VarnoPlayerLocalData.DefaultPlayerID && LastChoseServiceZoneID == -1 && string.IsNullOrEmpty(Locate);

    public string DisplayPlayerId() => CurrentPlayerID == VarnoPlayerLocalData.DefaultPlayerID ? "" : "ID:" + CurrentPlayerID;
}
