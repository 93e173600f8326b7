using Varno.Game.Stages;

namespace Varno.Game.Rooms;

/// <summary>The Hot Stairs: bosses keep what they have lost until the next try, and tired heroes are weaker.</summary>
public sealed partial class VarnoBattleServerManager
{
    private readonly List<NetTowerBossInfo> _towerBosses = [];

    /// <summary>The column of floors that the player looks at: 0 to 2. Below 0 it is the one that goes on.</summary>
    public int CurrentDifficultyType { get; set; } = -1;
    /// <summary>The floor that the last battle was about, if it was new then; else 0.</summary>
    public int CurrentMaxFloor { get; set; }

    /// <summary>The one of the Three Fronts that the player looks at, from 0.</summary>
    public int nCurrentTotalWarType { get; set; }

    /// <summary>The mode of the Candle Run, 0 or 1, and the player's best times in both when the last run began.</summary>
    public int NowSpeedMode { get; set; }
    public (int Normal, int Challenge)? SpeedBefore { get; set; }

    /// <summary>What is left of a floor's boss since the player's last try.</summary>
    public static int GetTowerBossHP(int floor, MOB_TABLE boss) =>
        Net.mmapTowerBossInfoMap[floor].Find(b => b.TowerBossID == boss.n_ID) is { } known ? Math.Clamp(known.DeductedHP, 0, boss.n_HP) : boss.n_HP;

    /// <summary>A stage is prepared or begins. Whoever plays a cleared floor again finds its bosses mended.</summary>
    public void SetCurrentTowerInfo(STAGE_TABLE? stage)
    {
        _towerBosses.Clear();
        bTowerBase = stage?.n_TYPE == (int)StageType.Tower;
        if (!bTowerBase || StageHelper.Instance.IsCleared(stage!)) return;
        foreach (int id in Towers.Bosses(stage!))
            if (Data.MOB_TABLE_DICT.TryGetValue(id, out MOB_TABLE? boss)) _towerBosses.Add(new() { TowerStageID = stage!.n_ID, TowerBossID = id, DeductedHP = GetTowerBossHP(stage.n_ID, boss) });
    }

    /// <summary>The health with which a boss of this floor begins; null for everybody else.</summary>
    public int? FindTowerBossHP(int EnemyID) => _towerBosses.Find(b => b.TowerBossID == EnemyID)?.DeductedHP;

    public void UpdateTowerBossInfo(int EnemyID, int Hp)
    {
        if (_towerBosses.Find(b => b.TowerBossID == EnemyID) is { } boss) boss.DeductedHP = Math.Max(0, Hp);
    }

    /// <summary>The bosses of the floor as they are left behind.</summary>
    public List<NetTowerBossInfo> GetTowerBossInfoList() => [.. _towerBosses];

    /// <summary>What the chosen hero has of a value, as tired as he is on the Hot Stairs.</summary>
    public int PowerCorrection(int pow) =>
        bTowerBase && Net.dicCharacter.GetValueOrDefault(Net.playerInfo.netPlayerInfo?.StandbyChara ?? 0)?.netInfo is { } hero ? Towers.Weaken(pow, hero.FatiguedValue, VarnoConst.Of) : pow;
}
