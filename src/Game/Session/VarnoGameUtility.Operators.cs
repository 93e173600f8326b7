namespace Varno.Game;

/// <summary>The texts that operators send along.</summary>
public static partial class VarnoGameUtility
{
    /// <summary>One of them in the player's language, or an empty text.</summary>
    public static string GetOperationText(int systemTextId) =>
        PlayerNetManager.Instance.dicSystemContext.GetValueOrDefault(systemTextId)?.GetValueOrDefault(LocalizationScriptableObject.Instance.m_Language)?.netSystemContext?.Context ?? "";
}
