using Varno.Game.Events;
using Varno.Game.Home;
using Varno.Game.Missions;

namespace Varno.Screens.Sparring;

/// <summary>Boxes of sixteen prizes each. Matches and wins open them, and every prize is there once.</summary>
public sealed class PvpRewardUI : VarnoUIBase
{
    public static readonly ScreenId<PvpRewardUI> Id = new("UI_PvpReward");
    private const string prefskey = "pvp_reward_ui_toggle";

    [Bound] private Toggle[] typeToggles = [];
    [Bound] private CommonIconBase[] listItemIcon = [];
    [Bound] private SceneObject[] listCheckMark = [];
    [Bound] private Button btnAll = null!, btnOne = null!;
    [Bound] private Text textAll = null!, textGachaAmount = null!;
    [Bound] private Text[] textProgress = [], textProgressAmount = [];
    [Bound] private Gauge[] imgProgress = [];

    private int _typeKey = -1, _canGachaCount;

    private MultiPlayGachaType Type => (MultiPlayGachaType)(_typeKey + 1);

    /// <summary>Opens at the box that was chosen last, or at the first one if that is a box of the other fights.</summary>
    /// <param name="first">The box for today of the fights from whose page the player comes; the one for the week follows it.</param>
    public void Setup(MultiPlayGachaType first)
    {
        for (int i = 0; i < typeToggles.Length; i++)
        {
            int place = i;
            typeToggles[i].Changed.Add(on => { if (on) Turn(place); });
        }
        int today = (int)first - 1, last = Prefs.GetInt(prefskey);
        typeToggles[last == today + 1 ? last : today].IsOn = true;
    }

    /// <summary>A new day fills some boxes again, and their matches count anew.</summary>
    protected override void OnEnabled() => this.Hear(EventManager.ID.CHANGE_DAY, UpdateRewardGrid);

    private void Turn(int place)
    {
        if (place == _typeKey) return;
        if (_typeKey >= 0) PlayUISE(SystemSE.SELECT);
        _typeKey = place;
        UpdateRewardGrid();
    }

    private void UpdateRewardGrid()
    {
        MultiPlayGachaType type = Type;
        Net.Send(new RetrieveMultiPlayGachaRecordReq { MultiPlayGachaType = (sbyte)type }, answer =>
        {
            // A new day has filled the box again: then no record says so.
            if (answer.MultiPlayGachaRecordList.Count == 0) Net.mmapMultiPlayGachaRecord.Remove(type);
            if (Exists(this) && type == Type) Show(type, answer.MultiPlayGachaRecordList);
        });
    }

    private void Show(MultiPlayGachaType type, List<NetMultiPlayerGachaInfo> drawn)
    {
        List<GACHA_TABLE> prizes = ExtendDataHelper.Instance.GetListGachaByGroup(Tables.GetPvpRewardGachaGroupId((int)type));
        for (int i = 0; i < listItemIcon.Length; i++)
        {
            GACHA_TABLE? prize = prizes.ElementAtOrDefault(i);
            listItemIcon[i].SceneObject.IsOn = prize is not null;
            if (prize is not null) CommonUIHelper.SetCommonIcon(listItemIcon[i], prize.n_REWARD_ID, prize.n_AMOUNT_MIN, ItemDetails.Show);
            listCheckMark[i].IsOn = drawn.Exists(d => d.GachaID == prize?.n_ID);
        }
        List<PVP_REWARD_TABLE> steps = Tables.GetPvpRewardTableByType((int)type);
        _canGachaCount = SparringPrizes.Earned(steps, MissionHelper.Instance.GetMissionCounter) - drawn.Count;
        textGachaAmount.Value = Texts.GetStr("PVP_REWARD_GACHA_COUNT", _canGachaCount);
        btnAll.SceneObject.IsOn = _canGachaCount > 1;
        textAll.Value = Texts.GetStr("PVP_REWARD_GACHA_ALL", _canGachaCount);
        btnOne.Interactable = _canGachaCount > 0;
        int row = 0;
        foreach (IGrouping<int, PVP_REWARD_TABLE> counter in steps.GroupBy(step => step.n_COUNTER).Take(imgProgress.Length)) ShowProgress(row++, [.. counter.OrderBy(step => step.n_CONDITION_X)]);
    }

    /// <summary>How far it is to the next step, or that the last one is reached.</summary>
    private void ShowProgress(int row, PVP_REWARD_TABLE[] steps)
    {
        int count = MissionHelper.Instance.GetMissionCounter(steps[0].n_COUNTER);
        PVP_REWARD_TABLE goal = Array.Find(steps, step => step.n_CONDITION_X > count) ?? steps[^1];
        imgProgress[row].Amount = Math.Clamp((float)count / goal.n_CONDITION_X, 0, 1);
        textProgress[row].Value = $"{count}/{goal.n_CONDITION_X}";
        textProgressAmount[row].Value = $"+{goal.n_GACHACOUNT}";
    }

    public void OnClickGacha(int all)
    {
        PlayUISE(SystemSE.AGREE);
        Net.Send(new MultiPlayGachaReq { MultiPlayGachaType = (sbyte)Type, GachaCount = (sbyte)(all == 1 ? _canGachaCount : 1) }, answer =>
        {
            if (answer.RewardEntities is not { RewardList.Count: > 0 } rewards) return;
            RewardScreens.Show(rewards.RewardList);
            if (Exists(this)) UpdateRewardGrid();
        });
    }

    protected override void OnRemoved()
    {
        Prefs.Set(prefskey, _typeKey);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.PVP_REWARD);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, IconHintChk.HINT_TYPE.SEASON_REWARD);
        base.OnRemoved();
    }
}
