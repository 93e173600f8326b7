using Varno.Game.Rooms;

namespace Varno.Screens.Sparring;

/// <summary>What each range of ranks gets when the season ends.</summary>
public sealed class SeasonRewardUI : VarnoUIBase
{
    public static readonly ScreenId<SeasonRewardUI> Id = new("UI_SeasonReward");

    [Bound] private RectTransform ScrollRectContent = null!;
    [Bound] private SceneObject RankCell = null!, RewardCell = null!;
    [Bound] private Text BestRankText = null!;

    public void Setup(int highestScore)
    {
        BestRankText.Value = Texts.GetStr("BEST_HUNTER_RANK", SeasonRanks.Name(VarnoBattleServerManager.Instance.GetHunterRankTable(highestScore)!));
        foreach (IGrouping<int, MISSION_TABLE> range in Data.MISSION_TABLE_DICT.Values.Where(m => m.n_TYPE == (int)MissionType.PVPSeasonReward).GroupBy(m => m.n_CONDITION_Y)) Show([.. range]);
    }

    private void Show(MISSION_TABLE[] range)
    {
        (int Item, int Count)[] things =
        [
            .. range.SelectMany(m => new[] { (m.n_ITEMID_1, m.n_ITEMCOUNT_1), (m.n_ITEMID_2, m.n_ITEMCOUNT_2), (m.n_ITEMID_3, m.n_ITEMCOUNT_3) }).Where(thing => thing.Item1 != 0),
        ];
        if (things.Length == 0) return;
        (HUNTERRANK_TABLE best, HUNTERRANK_TABLE least) = (Data.HUNTERRANK_TABLE_DICT[range[^1].n_CONDITION_Y], Data.HUNTERRANK_TABLE_DICT[range[^1].n_CONDITION_Z]);
        RankScrollCell cell = Add<RankScrollCell>(RankCell, ScrollRectContent);
        cell.SetRankText(best.n_MAIN_RANK, best == least ? SeasonRanks.Name(best) : $"{SeasonRanks.Name(least)} – {SeasonRanks.Name(best)}");
        foreach ((int item, int count) in things)
        {
            if (Tables.GetItem(item, out ITEM_TABLE? row)) Add<RankRewardScrollCell>(RewardCell, cell.GLG).SetupItem(best.n_MAIN_RANK, count, row);
        }
    }

    private static T Add<T>(SceneObject template, RectTransform parent) where T : Component
    {
        SceneObject copy = template.Copy(parent);
        copy.IsOn = true;
        return copy.GetBelow<T>()!;
    }
}

/// <summary>The player's last season matches.</summary>
public sealed class SeasonRecordUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_SeasonRecord");
    private const int SeasonRecords = 1;

    [Bound] private LoopScroll ScrollRect = null!;
    [Bound] private QualifyingScrollCell ScrollCell = null!;
    [Bound] private SceneObject canvasNoResultMsg = null!;

    internal List<NetPVPRecord> Records { get; private set; } = [];

    public override void Setup() => Net.Send(new RetrievePVPRecordReq { PVPType = SeasonRecords }, answer =>
    {
        if (!Exists(this)) return;
        Records = answer.PVPRecordList;
        canvasNoResultMsg.IsOn = Records.Count == 0;
        ScrollRect.Fill(ScrollCell.SceneObject, Records.Count);
    });
}

/// <summary>One match: who was there, how it ended and when.</summary>
public sealed class QualifyingScrollCell : ScrollIndexCallback
{
    /// <summary>By what a record says of its end.</summary>
    private static readonly (string Word, string Colour)[] Ends = [("SPARRING_LOST", "clay"), ("SPARRING_WON", "gold"), ("SPARRING_DRAWN", "mist")];

    [Bound] private Text KillText = null!, BeKillText = null!, TimeText = null!, ResultText = null!;
    [Bound] private Image ResultImage = null!;
    [Bound] private RecordInfoCell[] heroes = [], weapons = [];

    public override void ScrollCellIndex(int p_idx)
    {
        if (SceneObject.GetAbove<SeasonRecordUI>()?.Records.ElementAtOrDefault(p_idx) is not { } record) return;
        (string word, string colour) = Ends[Math.Clamp(record.Result, 0, Ends.Length - 1)];
        (KillText.Value, BeKillText.Value) = (record.KillCount.Grouped(), record.BeKilledCount.Grouped());
        TimeText.Value = DateTimeOffset.FromUnixTimeSeconds(record.BattleStartTime).LocalDateTime.ToFullDateString();
        (ResultText.Key, ResultImage.Color) = (word, Theme.Color(colour));
        for (int i = 0; i < heroes.Length; i++)
        {
            heroes[i].SceneObject.IsOn = record.CharacterIDList.ElementAtOrDefault(i) > 0;
            if (heroes[i].SceneObject.IsOn) heroes[i].SetupCharacter(record.CharacterIDList[i], record.CharacterStarList[i], record.CharacterSkinList[i]);
        }
        for (int i = 0; i < weapons.Length; i++)
        {
            weapons[i].SceneObject.IsOn = record.WeaponIDList.ElementAtOrDefault(i) > 0;
            if (weapons[i].SceneObject.IsOn) weapons[i].SetupWeapon(record.WeaponIDList[i], record.WeaponStarList[i], record.WeaponSkinList[i], i);
        }
    }
}
