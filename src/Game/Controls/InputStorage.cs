namespace Varno.Game.Controls;

/// <summary>The inputs of every player in a battle: heroes read their buttons here, whether the player sits at this device or far away.</summary>
public sealed class InputStorage : ManagedSingleton<InputStorage>
{
    private readonly InputInfo _nothing = new();
    private readonly Dictionary<string, InputInfo> dictInputData = [];

    private static string LocalPlayer => GameServerService.Instance.PlayerIdentify;

    public override void Initialize() => dictInputData.Clear();
    public override void Dispose() => dictInputData.Clear();

    /// <summary>The player's record; a new one if there is none yet.</summary>
    public InputInfo GetInputInfo(string playerID) => dictInputData.TryGetValue(playerID, out InputInfo? known) ? known : dictInputData[playerID] = new();

    /// <summary>Gives a player a record, or lets go of all buttons of the one there is.</summary>
    public void AddInputData(string playerID) => GetInputInfo(playerID).ResetInput();

    /// <summary>Puts another record in place of a player's.</summary>
    public void SetInputData(string playerID, InputInfo record)
    {
        if (dictInputData.ContainsKey(playerID)) dictInputData[playerID] = record;
    }

    public void ResetPlayerInput(string playerID) => dictInputData.GetValueOrDefault(playerID)?.ResetInput();

    /// <summary>Forgets a player who has left; the local one stays.</summary>
    public void RemoveInputData(string playerID)
    {
        if (playerID != LocalPlayer) dictInputData.Remove(playerID);
    }

    /// <summary>Gives every player an empty record.</summary>
    public void ClearInputData()
    {
        foreach (string id in dictInputData.Keys.ToArray()) dictInputData[id] = new();
    }

    // A hero without a record stands still; asking adds none.
    private InputInfo Of(string playerID) => dictInputData.GetValueOrDefault(playerID) ?? _nothing;

    public ButtonStatus GetButtonStatus(string playerID, ButtonId btnID) => (ButtonStatus)Of(playerID)._buttonStatus[(int)btnID];
    public bool IsPressed(string playerID, ButtonId btnID) => GetButtonStatus(playerID, btnID) == ButtonStatus.PRESSED;
    public bool IsHeld(string playerID, ButtonId btnID) => GetButtonStatus(playerID, btnID) is ButtonStatus.PRESSED or ButtonStatus.HELD;

    public bool IsAnyHeld(string playerID) => Of(playerID)._buttonStatus.AsSpan().ContainsAny((int)ButtonStatus.PRESSED, (int)ButtonStatus.HELD);

    /// <summary>Ticks for which the button has been held, after the first.</summary>
    public float GetHeldButtonFrame(string playerID, ButtonId btnID) => Of(playerID)._pressTimer[(int)btnID];
    public Vector2 GetAnalogStatus(string playerID, AnalogSticks stick) => Of(playerID)._analogStickValue[(int)stick].vec2;
    public int GetTouchChainLength(string playerID) => Of(playerID).TouchChainCount;

    public int GetInputRecordNO(string playerID) => Of(playerID).nRecordNO;

    public void SetInputRecordNO(string playerID, int nRecord)
    {
        if (dictInputData.TryGetValue(playerID, out InputInfo? known)) known.nRecordNO = nRecord;
    }

    /// <summary>Whether a record of that number would be news.</summary>
    public bool CheckInputDataNO(string playerID, int nRecord) => !dictInputData.TryGetValue(playerID, out InputInfo? known) || known.nRecordNO < nRecord;
}
