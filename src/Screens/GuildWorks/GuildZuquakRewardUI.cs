using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Screens.Friends;

namespace Varno.Screens.GuildWorks;

/// <summary>How far the donation box is: each of its steps holds better things.</summary>
public sealed class GuildZuquakRewardProgressHelper : Component
{
    /// <summary>One between each two steps.</summary>
    [Bound] private Gauge[] progress = [];
    [Bound] private Text[] textRewardValue = [];
    [Bound] private SceneObject[] reached = [];

    public void Setup(int currentValue, List<GuildZuquakDonateSetting> settings)
    {
        for (int i = 0; i < textRewardValue.Length; i++)
        {
            int threshold = settings.ElementAtOrDefault(i)?.Threshold ?? 0, before = i == 0 ? 0 : settings.ElementAtOrDefault(i - 1)?.Threshold ?? 0;
            textRewardValue[i].Value = Short(threshold);
            reached[i].IsOn = threshold > 0 && currentValue >= threshold;
            progress[i].Amount = threshold == before ? 0 : Math.Clamp((currentValue - before) / (float)(threshold - before), 0, 1);
        }
    }

    private static string Short(int value) => value >= 1000 ? string.Create(System.Globalization.CultureInfo.CurrentCulture, $"{value / 1000f:0.##}K") : value.Grouped();
}

/// <summary>The last donation box: who gave most, what each member drew, and the player's own find.</summary>
public sealed class GuildZuquakRewardUI : VarnoUIBase
{
    public static readonly ScreenId<GuildZuquakRewardUI> Id = new("UI_GuildZuquakReward");

    [Bound] private SceneObject _panelMVP = null!, _panelNoMVP = null!;
    [Bound] private PlayerIconBase _mvpIcon = null!;
    [Bound] private Text _mvpPlayerName = null!;
    [Bound] private GuildZuquakRewardProgressHelper _zuquakRewardProgressHelper = null!;
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private GuildZuquakRewardUnit unit = null!;
    [Bound] private Button _buttonGetReward = null!;

    private int _rank, _donateValue;

    /// <summary>0 for the smallest box.</summary>
    internal int BoxLevel { get; private set; }
    internal Dictionary<int, NetZuquakBoxGachaRecord> Draws { get; private set; } = [];

    public void Setup(int rank, int donateValue, List<NetZuquakBoxGachaRecord> draws, string mvpPlayerId)
    {
        (_rank, _donateValue) = (rank, donateValue);
        (_panelMVP.IsOn, _panelNoMVP.IsOn) = (mvpPlayerId.Length > 0, mvpPlayerId.Length == 0);
        SocketPlayerHUD? mvp = VarnoCommunityManager.Instance.dicHUD.GetValueOrDefault(mvpPlayerId);
        _mvpPlayerName.Value = Player.NameOf(mvp?.m_Name ?? "---");
        if (mvp is not null) _mvpIcon.Setup(mvp.m_IconNumber);
        // What was found on earlier days may wait as well.
        _buttonGetReward.Interactable = GuildSystem.Instance.HasZuquakReward || draws.Exists(d => d.Received == 0 && PlayerHelper.Instance.CheckPlayerIsSelf(d.PlayerID));

        if (!GuildZuquakDonateSetting.TryGetSettingsByGuildRank(rank, out List<GuildZuquakDonateSetting>? steps)) steps = [];
        _zuquakRewardProgressHelper.Setup(donateValue, steps);
        BoxLevel = Math.Max(0, steps.FindLastIndex(step => donateValue >= step.Threshold));
        int places = steps.Count == 0 ? 0 : Data.BOXGACHACONTENT_TABLE_DICT.Values.Where(row => row.n_GROUP == steps[BoxLevel].GachaId).Sum(row => row.n_TOTAL);
        Draws = draws.Where(d => d.BoxIndex < places).DistinctBy(d => d.BoxIndex).ToDictionary(d => d.BoxIndex);
        // What the player found is to be seen, also far below.
        scrollRect.Fill(unit.SceneObject, places, Draws.Values.FirstOrDefault(d => PlayerHelper.Instance.CheckPlayerIsSelf(d.PlayerID))?.BoxIndex ?? 0);
    }

    protected override void OnStarted() => this.HearAlways(GuildSystem.Instance.OnGetZuquakRewardEvent, Take);

    private void Take(Code code, List<NetRewardInfo>? rewards)
    {
        if (code != Code.GUILD_RECEIVE_ZUQUAK_REWARD_SUCCESS) return;
        _buttonGetReward.Interactable = false;
        RewardScreens.Show(rewards);
    }

    public void OnClickRewardListBtn() => UI.Open(GuildZuquakRewardListUI.Id, list => list.Setup(_rank, _donateValue));
    public void OnClickGetRewardBtn() => GuildSystem.Instance.ReqReceiveZuquakReward();
}

/// <summary>A thing in the box: closed, or what a member found.</summary>
public sealed class GuildZuquakRewardUnit : ScrollIndexCallback
{
    [Bound] private ImageSpriteSwitcher _zuquakIconSwitcher = null!;
    [Bound] private SceneObject closed = null!, open = null!, own = null!;
    [Bound] private CommonIconBase _rewardIcon = null!;
    [Bound] private PlayerIconBase _playerIcon = null!;

    private string _playerId = "";

    public override void ScrollCellIndex(int idx)
    {
        var box = SceneObject.GetAbove<GuildZuquakRewardUI>()!;
        NetZuquakBoxGachaRecord? draw = box.Draws.GetValueOrDefault(idx);
        _playerId = draw?.PlayerID ?? "";
        (closed.IsOn, open.IsOn) = (draw is null, draw is not null);
        _zuquakIconSwitcher.ChangeImage(box.BoxLevel);
        // What stays closed is clay: nobody waits for it.
        _zuquakIconSwitcher.SceneObject.Get<Image>()!.IsUnfired = true;
        own.IsOn = draw is not null && PlayerHelper.Instance.CheckPlayerIsSelf(_playerId);
        if (draw is null) return;
        if (Data.BOXGACHACONTENT_TABLE_DICT.TryGetValue(draw.BoxGachaID, out BOXGACHACONTENT_TABLE? prize)) CommonUIHelper.SetCommonIcon(_rewardIcon, prize.n_REWARD_ID, draw.Count);
        if (VarnoCommunityManager.Instance.dicHUD.TryGetValue(_playerId, out SocketPlayerHUD? finder)) _playerIcon.Setup(finder.m_IconNumber);
    }

    public void OnClickRewardUnitButton()
    {
        if (_playerId.Length > 0) UI.Open(CommonPlayerInfoMiniUI.Id, finder => finder.Setup(_playerId, _playerIcon.Transform.Position));
    }
}

/// <summary>What lies in each of the boxes.</summary>
public sealed class GuildZuquakRewardListUI : VarnoUIBase
{
    public static readonly ScreenId<GuildZuquakRewardListUI> Id = new("UI_GuildZuquakRewardList");

    [Bound] private Toggle[] tabs = [];
    [Bound] private LoopScroll _scrollRect = null!;
    [Bound] private GuildZuquakRewardListCell _scrollCell = null!;

    private List<GuildZuquakDonateSetting> _steps = [];

    internal List<BOXGACHACONTENT_TABLE> RewardListCache { get; private set; } = [];

    public void Setup(int rank, int value)
    {
        if (GuildZuquakDonateSetting.TryGetSettingsByGuildRank(rank, out List<GuildZuquakDonateSetting>? steps)) _steps = steps;
        for (int i = 0; i < tabs.Length; i++)
        {
            tabs[i].Show(i < _steps.Count);
            if (i < _steps.Count) tabs[i].SceneObject.GetBelow<Text>()!.Value = _steps[i].Threshold.Grouped();
        }
        if (_steps.Count > 0) tabs[Math.Max(0, _steps.FindLastIndex(step => step.Threshold <= value))].IsOn = true;
    }

    public void OnTabValueChanged(int tab)
    {
        if (!tabs[tab].IsOn) return;
        RewardListCache = [.. Data.BOXGACHACONTENT_TABLE_DICT.Values.Where(row => row.n_GROUP == _steps[tab].GachaId).OrderBy(row => row.n_ID)];
        _scrollRect.Fill(_scrollCell.SceneObject, RewardListCache.Count);
    }
}

public sealed class GuildZuquakRewardListCell : ScrollIndexCallback
{
    [Bound] private CommonIconBase icon = null!;
    [Bound] private Text textName = null!, textCount = null!;

    public override void ScrollCellIndex(int idx)
    {
        BOXGACHACONTENT_TABLE row = SceneObject.GetAbove<GuildZuquakRewardListUI>()!.RewardListCache[idx];
        CommonUIHelper.SetCommonIcon(icon, row.n_REWARD_ID, row.n_AMOUNT_MIN, row.n_AMOUNT_MAX, ItemDetails.Show);
        (textName.Value, textCount.Value) = (Tables.GetItemName(row.n_REWARD_ID), $"×{row.n_TOTAL}");
    }
}
