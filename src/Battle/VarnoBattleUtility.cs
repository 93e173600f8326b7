namespace Varno.Battle;

/// <summary>What the whole battle shares: here what ends with a scene.</summary>
public static partial class VarnoBattleUtility
{
    /// <summary>Another scene begins: what counted for the old one is forgotten.</summary>
    public static void OnChangeScene() => Later.Call();

    /// <summary>Forgets the fighters of the scene.</summary>
    public static void Clear() => Later.Call();
}
