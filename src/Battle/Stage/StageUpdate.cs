namespace Varno.Battle;

/// <summary>Runs a stage.</summary>
public sealed partial class StageUpdate : Component, IManagedUpdateBehavior
{
    public delegate void OnSyncStageFunc(string sIDKey, int nKey1, string smsg);

    static StageUpdate() => Statics.OnReset(() =>
    {
        Running = null;
        (bWaitReconnect, gbGeneratePvePlayer, gbIsNetGame, gbStageReady, IsCanGamePause) = (false, false, false, false, false);
    });

    /// <summary>The one that is there; none outside a stage.</summary>
    internal static StageUpdate? Running { get; private set; }

    protected override void OnCreated() => Running = this;

    protected override void OnRemoved()
    {
        if (Running == this) Running = null;
    }

    public static string gStageName => StageRun.Current.StageKey;
    public static int gDifficulty => StageRun.Current.Difficulty;

    /// <summary>This client decides what the foes do, as always when nobody else plays.</summary>
    public static bool bIsHost { get => StageRun.Current.IsHost; set => StageRun.Current.IsHost = value; }

    /// <summary>The start points tell where they are, for fighters who aren't built yet.</summary>
    public static bool gbRegisterPvpPlayer { get => StageRun.Current.IsPvp; set => StageRun.Current.IsPvp = value; }

    public static bool bWaitReconnect, gbGeneratePvePlayer, gbIsNetGame, gbStageReady, IsCanGamePause;

    public static List<VarnoCharacter> runPlayers => Fight.Now.Players;
    public static List<EnemyCtrlID> runEnemys => Fight.Now.Foes;
    public static List<BulletBase> runBulletSets => Fight.Now.Bullets;

    public bool IsEnd, gbAddStageUseTime, bIsHaveEventStageEnd;
    public float fStageUseTime;
    public int nBtnStatus;
    public List<sbyte> listStageSecert = [];
    /// <summary>The place that holds the camera now; none while it is free.</summary>
    public string sLastLockRangeSyncID = "";

    public void UpdateFunc() => Later.Call();

    /// <summary>A foe as the stage keeps it.</summary>
    public sealed class EnemyCtrlID
    {
        public EnemyControllerBase? mEnemy;
        public int nEnemyBitParam, nSCEID;
    }

    /// <summary>The local player's hero; none outside a stage.</summary>
    public static Transform? GetMainPlayerTrans() => GetMainPlayerVC()?.Transform;

    /// <summary>The player's figure no longer follows the player's hands.</summary>
    public static void SetMainPlayerVCNotLocalPlayer() => Later.Call();

    /// <summary>Freezes or frees every figure and effect of the stage.</summary>
    public static void LockAllAnimator(bool bLock) => Later.Call();

    /// <summary>The result is shown.</summary>
    public static bool IsRewardUI() => StageRun.Current.IsResultShown;

    /// <summary>Chooses what the battle scene will play.</summary>
    public static void SetStageName(string stageKey, int difficulty, bool returnToBoot, bool registerPve, bool registerPvp) =>
        StageRun.Current = new() { StageKey = stageKey, Difficulty = difficulty, ReturnsToStart = returnToBoot, IsHost = bIsHost, IsCoop = registerPve, IsPvp = registerPvp };

    /// <summary>Keeps a text for the result screen of this battle.</summary>
    public static void AddPerGameSavaData(string text) => StageRun.Current.Results.Add(text);

    /// <summary>Ends the battle as lost and says so, unless it has ended already.</summary>
    public void PauseCommonOut(bool bNoCheckEnd) => Later.Call();
}
