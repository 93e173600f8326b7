namespace Varno.Game;

/// <summary>Runs a stage.</summary>
public static partial class StageUpdate
{
    private static bool bIsRewardUI;

    static StageUpdate() => Statics.OnReset(() =>
    {
        runEnemys.Clear();
        bIsRewardUI = false;
    });

    /// <summary>The foes of the stage, in the order they came.</summary>
    public static List<EnemyCtrlID> runEnemys { get; } = [];

    /// <summary>The local player's hero; none outside a stage.</summary>
    public static Transform? GetMainPlayerTrans() => Later.Call<Transform?>();

    /// <summary>The result is shown.</summary>
    public static bool IsRewardUI() => bIsRewardUI;

    /// <summary>Chooses what the battle scene will play.</summary>
    public static void SetStageName(string stageKey, int difficulty, bool returnToBoot, bool registerPve, bool registerPvp) => Later.Call();

    /// <summary>Keeps a text for the result screen of this battle.</summary>
    public static void AddPerGameSavaData(string text) => Later.Call();

    /// <summary>A foe as the stage keeps it.</summary>
    public sealed class EnemyCtrlID
    {
        public EnemyControllerBase? mEnemy;
    }
}
