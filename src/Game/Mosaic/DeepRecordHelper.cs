namespace Varno.Game.Mosaic;

/// <summary>How far the player is with the Mosaic: the screen of the crew shows what is asked for.</summary>
public enum DeepRecordStatus { Unknown, View, Edit }

/// <summary>The player's way through the Mosaic. This part holds what the server has told; the others ask it, count values and write texts.</summary>
public sealed partial class DeepRecordHelper : ManagedSingleton<DeepRecordHelper>
{
    /// <summary>The logs that have to be fetched anew.</summary>
    [Flags]
    public enum GridRefreshEvent { None = 0, Battle = 1, Ability = 2, Random = 4, All = 7 }

    /// <summary>The most heroes, and the most weapons, of a crew.</summary>
    public const int SET_LIMIT = 10;

    private const int SecondsUntilStale = 600;
    /// <summary>Of surprises: this value of <see cref="RANDOMLATTICE_TABLE.n_TYPE"/>.</summary>
    private const int FreeMovesType = 1;

    /// <summary>The way since the last challenge, oldest first. No tile is on it twice.</summary>
    public List<NetCommonCoordinateInfo> ListMovePoint = [];
    // The newest of each log come first.
    public List<NetRecordGridBattleLogInfo> ListBattleLog = [];
    public List<NetRecordGridAbilityLogInfo> ListAbilityLog = [];
    public List<NetRecordGridRandomLogInfo> ListRandomLog = [];
    /// <summary>What happened on the last walk over several tiles, in its order.</summary>
    public readonly List<NetRecordGridMultiMoveLogInfo> ListMultiMoveLog = [];
    /// <summary>From then on the server must be asked again.</summary>
    public DateTime ApiRefreshTime;
    public GridRefreshEvent RefreshFlag = GridRefreshEvent.All;

    private int mapWidth = -1, mapHeight = -1;

    public NetRecordGridPlayerInfo? PlayerInfo { get; set; }
    public List<NetRecordGridOtherPlayerInfo>? OtherPlayerList { get; set; }
    public NetRecordGridMapInfo? MapInfo { get; set; }
    public DeepRecordStatus Status { get; set; }
    /// <summary>The player's floor was swept, and there is another one.</summary>
    public bool IsSwept { get; private set; }
    public bool[,]? FinishPoints { get; private set; }
    /// <summary>Moves since the surprises were last counted down.</summary>
    public int PlayerMoveCount { get; private set; }

    private static VarnoGameManager Game => VarnoGameManager.Instance;

    /// <summary>The tiles that take no steps next, because a surprise carries the crew.</summary>
    public int FreeMoves => PlayerInfo?.RandomEventList.Where(s => Data.RANDOMLATTICE_TABLE_DICT.GetValueOrDefault(s.ID)?.n_TYPE == FreeMovesType).Select(s => s.Count).DefaultIfEmpty().Max() ?? 0;
    public bool IsExpired => MapInfo is not { } map || map.ResetTime - Game.ServerUnixTimeNowUTC < 1;
    public bool IsNeedToRefresh() => ApiRefreshTime < Game.ServerTimeNowUTC;
    public void UpdateApiRefreshTime() => ApiRefreshTime = Game.ServerTimeNowUTC.AddSeconds(SecondsUntilStale);

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>A new login at home keeps what is on the screen, and asks again at the next entry.</summary>
    public override void Reset()
    {
        base.Reset();
        if (VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP) ApiRefreshTime = Game.ServerTimeNowUTC;
        else ForceReset();
    }

    public void ForceReset()
    {
        Status = DeepRecordStatus.Unknown;
        (PlayerInfo, OtherPlayerList, MapInfo, FinishPoints) = (null, null, null, null);
        ClearLog();
    }

    public void ClearLog()
    {
        RefreshFlag = GridRefreshEvent.All;
        (ListMovePoint, ListBattleLog, ListAbilityLog, ListRandomLog) = ([], [], [], []);
    }

    public void AddLogFlag(GridRefreshEvent flag) => RefreshFlag |= flag;

    /// <summary>Goes one tile on; whoever comes back to a tile of the way hasn't gone the loop.</summary>
    public void AddMovementInfo(int pX, int pY)
    {
        int known = ListMovePoint.FindIndex(p => p.X == pX && p.Y == pY);
        if (known >= 0) ListMovePoint.RemoveRange(known, ListMovePoint.Count - known);
        ListMovePoint.Add(new() { X = pX, Y = pY });
    }

    /// <summary>Makes room for the marks of a floor of this size.</summary>
    public void InitFinishPoint(int x, int y)
    {
        if (x == mapWidth && y == mapHeight && FinishPoints is not null) return;
        (mapWidth, mapHeight, FinishPoints) = (x, y, new bool[x, y]);
        foreach (NetCommonCoordinateInfo tile in PlayerInfo?.FinishPositionList ?? []) RefreshFinishPoint(tile.X, tile.Y);
    }

    public void RefreshFinishPoint(int x, int y)
    {
        if (FinishPoints is { } marks) marks[x, y] = true;
    }

    public bool IsPointFinished(int x, int y) => FinishPoints is { } marks && marks[x, y];
}
