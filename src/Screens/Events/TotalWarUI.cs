using Varno.Game.Events;
using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Stages;

namespace Varno.Screens.Events;

/// <summary>Three Fronts: three battles at once, and on each the best three that count. Nobody and no main weapon counts twice.</summary>
public sealed class TotalWarUI : VarnoUIBase, IThreeFrontsScreen
{
    private const int Leaders = 10;

    [Bound] private FrontColumn[] fronts = [];
    [Bound] private Countdown EventTimeText = null!;
    [Bound] private Text RankText = null!, ScoreText = null!, textCost = null!;
    [Bound] private RankPanelMini m_rankPanelMini = null!;
    [Bound] private Button btnDeploy = null!;

    private readonly STAGE_TABLE?[] allTotalWarStages = new STAGE_TABLE?[3];
    private RetrieveTotalWarInfoRes? _war;
    private int nRank;
    /// <summary>The choice before a battle that this page has opened. Other ways may lead to one, too.</summary>
    private IGoCheckScreen? _check;

    /// <summary>The front that the player has chosen, from 0; it is kept across the battle.</summary>
    private static int nNowType { get => VarnoBattleServerManager.Instance.nCurrentTotalWarType; set => VarnoBattleServerManager.Instance.nCurrentTotalWarType = value; }
    private STAGE_TABLE? m_currentStageTable => allTotalWarStages[nNowType];

    public override bool TakesEnter => true;

    /// <summary>With a new week everybody begins anew.</summary>
    protected override void OnEnabled() => this.Hear(EventManager.ID.CHANGE_DAY, Ask);

    private static void Ask() => Net.Send(new RetrieveTotalWarInfoReq(), Player.RetrieveTotalWarInfoCB);

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        btnDeploy.Interactable = false;
        for (int i = 0; i < fronts.Length; i++) fronts[i].Choose(i == nNowType);
        Ask();
    }

    public void UpdateRetrieveTotalWarInfoRes(RetrieveTotalWarInfoRes res)
    {
        EVENT_TABLE? row = ExtendDataHelper.Instance.EVENT_TABLE_DICT.GetValueOrDefault(res.EventID);
        for (int i = 0; i < allTotalWarStages.Length; i++) allTotalWarStages[i] = Data.STAGE_TABLE_DICT.Values.FirstOrDefault(s => s.n_MAIN == row?.n_TYPE_Y && s.n_TYPE == (int)StageType.TWSuppress + i);
        if (row is null || allTotalWarStages.Contains(null))
        {
            VarnoGameManager.Instance.ShowMessageAndReturnTitle("SEQUENCE_INVALID");
            return;
        }
        _war = res;
        EventStageMain.PlaySong(this, row);
        EventClock.Show(EventTimeText, res.EndTime, Ask);
        btnDeploy.Interactable = true;
        OnClickBType(nNowType);
        ShowAllRTypeRecord();
        RenewWindows();
        Net.Send(new RetrieveEventRankingReq { EventID = res.EventID, StartRanking = 1, StopRanking = Leaders }, answer => Player.RetrieveTotalWarRankingCB(answer.EventRankingList));
        Net.Send(new RetrievePersonnelEventRankingReq { EventID = res.EventID }, answer => Player.RetrieveSelfTotalWarRankingInfoCB(answer.EventRanking));
        // A new day asks again while the question may still be open.
        if (res.TmpRecord is { UseCharacter: not null, UseMainWeapon: not null } record && !UI.IsOpen(TotalWarReplaceUI.Id)) UI.Open(TotalWarReplaceUI.Id, question => question.Setup(record, res.BattleRecordList));
    }

    /// <summary>The player has decided between two battles: what counts now, the server knows best.</summary>
    public void TotalWarRecordReplaceResCB(TotalWarRecordReplaceRes res) => Ask();

    private int Score(int front) => _war?.BattleRecordList.Find(r => r.StageType == (int)StageType.TWSuppress + front)?.StageScore ?? 0;

    private void ShowAllRTypeRecord()
    {
        ScoreText.Value = _war!.TotalScore.Grouped();
        for (int i = 0; i < fronts.Length; i++)
        {
            List<NetTWBattleRecord> battles = _war.BattleRecordList.Find(r => r.StageType == (int)StageType.TWSuppress + i)?.TWBattleRecords ?? [];
            fronts[i].Show(allTotalWarStages[i]!, Score(i), [.. battles.OrderByDescending(b => b.Score).ThenByDescending(b => b.BattleTime)]);
        }
    }

    public void UpdateRetrieveTotalWarRankingRes(List<EventRankingInfo> ranking) => m_rankPanelMini.Setup(ranking, _war!.EventID);

    public void UpdateSelfEventRankingInfo(EventRankingInfo? own)
    {
        nRank = own?.Ranking ?? 0;
        RankText.Value = EventRewards.Place(nRank);
        if (UI.Find(TotalWarRewardUI.Id) is { } prizes) Show(prizes);
    }

    /// <summary>Whatever is open over the page knows of the new week, too.</summary>
    private void RenewWindows()
    {
        if (UI.Find(TotalWarRewardUI.Id) is { } prizes) Show(prizes);
        if (UI.Find(TotalWarRecordUI.Id) is { } records) Show(records);
        if (Exists(_check)) Prepare(_check);
    }

    private void Show(TotalWarRewardUI prizes) => prizes.Setup(_war!.EventID, [Score(0), Score(1), Score(2)], nRank, !IsOn);
    private void Show(TotalWarRecordUI records) => records.Setup(_war!.BattleRecordList);

    private void Prepare(IGoCheckScreen check)
    {
        _check = check;
        check.Setup(m_currentStageTable!, StageMode.Normal);
        check.SetOccasion(new(_war!.StartTime, _war.EndTime, EventRecords.Ids(_war.UsedCharacterIDList), EventRecords.Ids(_war.UsedWeaponIDList)));
    }

    public void OnClickBType(int nIndex)
    {
        if (nIndex != nNowType) PlayUISE(SystemSE.SELECT);
        nNowType = nIndex;
        for (int i = 0; i < fronts.Length; i++) fronts[i].Choose(i == nIndex);
        textCost.Value = m_currentStageTable is { } stage ? $"{StageHelper.Instance.Cost(stage)}" : "";
    }

    private bool IsOn => _war is { } war && VarnoGameManager.Instance.ServerUnixTimeNowUTC is var now && now >= war.StartTime && now <= war.EndTime;

    public void OnGoToGoCheck()
    {
        if (_war is null || m_currentStageTable is null) return;
        if (!IsOn)
        {
            VarnoGameManager.Instance.ShowConfirmMsg("EVENT_OUTDATE");
            return;
        }
        PlayUISE(SystemSE.OK);
        UI.Open(StageScreens.GoCheck, check =>
        {
            Prepare(check);
            StageHelper.Instance.nStageEndGoUI = StageHelper.STAGE_END_GO.TOTALWAR;
        });
    }

    // Ways on; all of them need to know how the fronts stand.

    public void OnClickRules()
    {
        if (m_currentStageTable is { } stage) UI.Open(RuleBonusDialog.Id, dialog => dialog.Setup(stage));
    }

    public void OnClickBattleRecord()
    {
        if (_war is not null) UI.Open(TotalWarRecordUI.Id, Show);
    }

    public void OnClickReward()
    {
        if (_war is not null) UI.Open(TotalWarRewardUI.Id, Show);
    }
}

/// <summary>A front: its name, what it has brought, and the battles that count.</summary>
public sealed class FrontColumn : Component
{
    [Bound] private Text textName = null!, textScore = null!;
    [Bound] private Image picture = null!;
    [Bound] private SceneObject BTypeOn = null!;
    [Bound] private FrontBattle[] slots = [];

    internal void Choose(bool isChosen) => BTypeOn.IsOn = isChosen;

    internal void Show(STAGE_TABLE stage, int score, List<NetTWBattleRecord> battles)
    {
        (textName.Value, textScore.Value) = (StageTexts.Name(stage), score.Grouped());
        picture.Load(AssetBundleScriptableObject.Instance.m_iconStageBg, stage.s_ICON, Color.White);
        for (int i = 0; i < slots.Length; i++) slots[i].Show(battles.ElementAtOrDefault(i));
    }
}

/// <summary>A battle that counts, or the free place for one.</summary>
public sealed class FrontBattle : Component
{
    [Bound] private SceneObject RTypeOn = null!, RTypeOff = null!;
    [Bound] private CommonIconBase RTypeChar = null!, RTypeWeapon = null!;
    [Bound] private Text RTypeScore = null!;

    internal void Show(NetTWBattleRecord? battle)
    {
        (RTypeOn.IsOn, RTypeOff.IsOn) = (battle is not null, battle is null);
        if (battle is null) return;
        EventRecords.ShowHero(RTypeChar, battle.UseCharacter);
        EventRecords.ShowWeapon(RTypeWeapon, battle.UseMainWeapon, CommonIconBase.WeaponEquipType.Main);
        RTypeScore.Value = battle.Score.Grouped();
    }
}
