using Varno.Game;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>The shared pieces of pages on which things improve, and the rows of lists. It needs the line "game".</summary>
internal sealed class ShowroomRows : Component
{
    /// <summary>For the windows that open and sell things.</summary>
    private const int Parcel = 500002;

    [Bound] private CostRow[] _costs = [];
    [Bound] private ExpItemSlot[] _slots = [];
    [Bound] private StatusRows _values = null!;
    [Bound] private AmountChooser _amount = null!;
    [Bound] private StarClearComponent _stars = null!;
    [Bound] private RankingRow[] _ranks = [];
    [Bound] private Countdown[] _clocks = [];

    protected override void OnStarted()
    {
        ITEM_TABLE[] food = [.. Data.ITEM_TABLE_DICT.Values.Where(i => i is { n_TYPE: 2, n_TYPE_X: 1 })];
        foreach ((ITEM_TABLE item, int held) in food.Zip([25, 3, 0]))
            Net.dicItem[item.n_ID] = new() { netItemInfo = new() { ItemID = item.n_ID, Stack = held } };
        Net.dicItem[Parcel] = new() { netItemInfo = new() { ItemID = Parcel, Stack = 4 } };
        _costs[0].Show([(food[0].n_ID, 20), (food[1].n_ID, 2), (food[2].n_ID, 5)], 1200);
        _costs[1].Show([(food[0].n_ID, 1)], 9_000_000);
        for (int i = 0; i < _slots.Length; i++) _slots[i].Setup(food.ElementAtOrDefault(i), _ => true, () => { });
        _slots[0].Use(12);
        _values.Show(new() { nATK = 1200, nHP = 900, nBattlePower = 9000 }, new() { nATK = 1850, nHP = 900, nHIT = 12, nBattlePower = 11250 });
        _amount.Setup(1, 99, 30);
        _stars.SetActiveStar(3, next: true);
        for (int i = 0; i < _ranks.Length; i++) _ranks[i].Setup(i == 3 ? 128 : i + 1, new() { m_Name = "Mirela", m_IconNumber = 900002 + i, m_TitleNumber = i }, (1_284_500 - i * 93_000).Grouped(), i == 3);
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        for (int i = 0; i < _clocks.Length; i++) _clocks[i].Begin(now + (i == 0 ? 200_000 : i == 1 ? 7_500 : 45));
    }
}

/// <summary>Players and goals in a list. It needs the line "game".</summary>
internal sealed class ShowroomPlayers : Component
{
    [Bound] private PlayerRow[] _players = [];
    [Bound] private RewardTierRow[] _tiers = [];

    protected override void OnStarted()
    {
        SocketPlayerHUD player = new() { m_Name = "Mirela", m_Level = 34, m_Power = 128400, m_IconNumber = 900002, m_TitleNumber = 1 };
        foreach (PlayerRow row in _players) row.Setup(player, 1);
        _players[0].SetButton(0, "MAIL_CLAIM", () => { });
        _players[0].SetButton(1, "COMMON_CANCEL", () => { });
        _players[1].Setup(player, 0);
        for (int i = 0; i < _tiers.Length; i++)
            _tiers[i].Setup(Texts.GetStr("MOON_WANTS_TOTAL", 20), 12 + i * 8, 20, [(200001, 5), (VarnoConst.ITEMID_FREE_JEWEL, 50), (VarnoConst.ITEMID_MONEY, 5000)], i == 2, () => { });
    }
}
