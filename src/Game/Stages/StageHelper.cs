namespace Varno.Game.Stages;

/// <summary>The rules of stages, and what is kept about the one that is prepared, played or left.</summary>
public sealed partial class StageHelper : ManagedSingleton<StageHelper>
{
    /// <summary>The screens that a stage can lead back to.</summary>
    public enum STAGE_END_GO
    {
        HOMETOP = 0, STORYSTAGESELECT = 1, COOPSTAGESELECT = 2, PVPROOMSELECT = 3, BOSSCHALLENGE = 4, LOGIN_BONUS = 6, PVPRANDOMMATCHING = 7,
        GUIDE = 8, SEASONRANDOMMATCHING = 9, SEASON = 10, ACTIVITYEVENT = 11, WOLRDBOSS = 12, CRUSADE = 13, FRIENDPVPCREATEPRIVATEROOM = 14,
        FRIENDPVPJOINPRIVATEROOM = 15, TOTALWAR = 16,
    }

    /// <summary>Whether foes act and can be hit.</summary>
    public bool bEnemyActive = true;
    /// <summary>The stage that is played or was played last.</summary>
    public int nLastStageID;
    /// <summary>Its row.</summary>
    public STAGE_TABLE? LastStage => Data.STAGE_TABLE_DICT.GetValueOrDefault(nLastStageID);
    /// <summary>The rule that decides the player's set-up; 0 for none.</summary>
    public int nLastStageRuleID;
    /// <summary>The rule that decides values and moonstrikes; 0 for none.</summary>
    public int nLastStageRuleID_Status;
    /// <summary>The strength that the player brought; the server is told at the end.</summary>
    public int nLastOCPower;
    /// <summary>Half the height and width of what the battle's camera sees.</summary>
    public float fCameraHHalf = 10, fCameraWHalf = 10;
    /// <summary>What opens after the stage.</summary>
    public STAGE_END_GO nStageEndGoUI;
    public StageResult eLastStageResult = StageResult.Win;
    /// <summary>The event whose stage was entered.</summary>
    public int activityEventStageMainID;

    private const int AllStars = 3;
    private readonly CachedBelongings _player = new();

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>The player's records of a series of stages; 1 sorts them by id.</summary>
    public List<NetStageInfo> GetListNetStageByMainId(int p_mainId, int p_sort) => Records(row => row.n_MAIN == p_mainId, p_sort);
    public List<NetStageInfo> GetListNetStageByType(int stageType, int p_sort) => Records(row => row.n_TYPE == stageType, p_sort);

    private List<NetStageInfo> Records(Predicate<STAGE_TABLE> wanted, int sort)
    {
        IEnumerable<NetStageInfo> found = _player.Stages.Where(s => Data.STAGE_TABLE_DICT.TryGetValue(s.StageID, out STAGE_TABLE? row) && wanted(row));
        return [.. sort == 1 ? found.OrderBy(s => s.StageID) : found];
    }

    /// <summary>The rewards that co-op still gives.</summary>
    public int GetCoopRewardCount() =>
        Math.Clamp(VarnoConst.CORP_REWARD_COUNT - GetListNetStageByType((int)StageType.TeamUp, 0).Sum(s => s.ClearCount), 0, VarnoConst.CORP_REWARD_COUNT);

    public int GetStarAmount(int star) => CollectionCounts.GetStarAmount(star);
    /// <summary>From 0 to 3. The first condition is the hardest: it alone makes the best rank.</summary>
    public static int RankOf(int stars) => (stars & 7) == 0 ? 0 : AllStars - BitOperations.TrailingZeroCount(stars);
    /// <summary>The same for a stage. Where the first condition is only to get there each of them counts.</summary>
    public static int RankOf(STAGE_TABLE? stage, int stars) => stage?.n_CLEAR1 == (int)StarGoal.GetsThere ? CollectionCounts.GetStarAmount(stars) : RankOf(stars);
    /// <summary>How many stars the player has from a stage, and whether none is missing: then it can be swept.</summary>
    public int StarsOf(STAGE_TABLE stage) => GetStarAmount(_player.Stage(stage.n_ID)?.Star ?? 0);
    public bool HasAllStars(STAGE_TABLE stage) => StarsOf(stage) >= AllStars;
    public int GetExtraResetCount(int stageID) => _player.Stage(stageID)?.ExtraResetCount ?? 0;

    /// <summary>Whether the player has won a stage: who has lost gets no record.</summary>
    public bool IsCleared(STAGE_TABLE stage) => _player.Stage(stage.n_ID) is not null;

    /// <summary>The hot stones that the stairs bring each day.</summary>
    public int DailyStones => Towers.DailyStones(_player);

    /// <summary>Whether a cleared stage may tell its story again: the easy ones that can be played at will. Nobody tells one in the Waiting Room.</summary>
    public static bool CanRepeatStory(STAGE_TABLE stage) => !StageEntry.IsLimited(stage) && stage.n_TYPE != (int)StageType.BossRush && (stage.n_TYPE != (int)StageType.Scenario || stage.n_DIFFICULTY < 2);

    /// <summary>Whether the stage tells its story although the player knows it: as the player has chosen before it.</summary>
    public bool RepeatsStory => Save.LastRepeatScenario && LastStage is { } stage && CanRepeatStory(stage);

    /// <summary>Tells the server which version of the stage is played.</summary>
    public uint GetStageCrc(int stageID) => Data.STAGE_TABLE_DICT.TryGetValue(stageID, out STAGE_TABLE? row)
        ? AssetsBundleManager.Instance.GetCrcByBundleName("jsondatas/stagedata/" + row.s_STAGE) : 0;
}
