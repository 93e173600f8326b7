using Varno.Game.Events;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Stages;

namespace Varno.Screens.Events;

/// <summary>Three Fronts: three battles at once, and on each the best three that count. Nobody and no main weapon counts twice.</summary>
public sealed class TotalWarUI() : BattleEventUI<TotalWarRewardUI, TotalWarRecordUI>(TotalWarRewardUI.Id, TotalWarRecordUI.Id)
{
    [Bound] private FrontColumn[] fronts = [];
    [Bound] private Text ScoreText = null!, textCost = null!;
    [Bound] private Button btnDeploy = null!;

    private readonly STAGE_TABLE?[] allTotalWarStages = new STAGE_TABLE?[3];
    private RetrieveTotalWarInfoRes? _war;

    /// <summary>The front that the player has chosen, from 0; it is kept across the battle.</summary>
    private static int nNowType { get => VarnoBattleServerManager.Instance.nCurrentTotalWarType; set => VarnoBattleServerManager.Instance.nCurrentTotalWarType = value; }
    protected override STAGE_TABLE Stage => allTotalWarStages[nNowType]!;
    protected override (List<string> Heroes, List<string> Weapons) Used => (_war!.UsedCharacterIDList, _war.UsedWeaponIDList);

    protected override void Ask() => Net.Send(new RetrieveTotalWarInfoReq(), answer =>
    {
        if (Exists(this)) Show(answer);
    });

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        btnDeploy.Interactable = false;
        for (int i = 0; i < fronts.Length; i++) fronts[i].Choose(i == nNowType);
        Ask();
    }

    private void Show(RetrieveTotalWarInfoRes res)
    {
        EVENT_TABLE? row = ExtendDataHelper.Instance.EVENT_TABLE_DICT.GetValueOrDefault(res.EventID);
        for (int i = 0; i < allTotalWarStages.Length; i++) allTotalWarStages[i] = Data.STAGE_TABLE_DICT.Values.FirstOrDefault(s => s.n_MAIN == row?.n_TYPE_Y && s.n_TYPE == (int)StageType.TWSuppress + i);
        if (row is null || allTotalWarStages.Contains(null))
        {
            VarnoGameManager.Instance.ShowMessageAndReturnTitle("SEQUENCE_INVALID");
            return;
        }
        _war = res;
        // The best first, in all that shows them.
        foreach (NetTWStageRecord front in res.BattleRecordList) front.TWBattleRecords = [.. front.TWBattleRecords.OrderByDescending(b => b.Score).ThenByDescending(b => b.BattleTime)];
        OnClickBType(nNowType);
        ShowAllRTypeRecord();
        Follow(row, res.StartTime, res.EndTime);
        btnDeploy.Interactable = IsOn;
        // A new day asks again while the question may still be open; a new week has nothing to ask.
        if (res.TmpRecord is not { UseCharacter: not null, UseMainWeapon: not null } record) UI.Find(TotalWarReplaceUI.Id)?.OnClickCloseBtn();
        else if (!UI.IsOpen(TotalWarReplaceUI.Id)) UI.Open(TotalWarReplaceUI.Id, question => question.Setup(record, res.BattleRecordList, Ask));
    }

    private int Score(int front) => _war?.BattleRecordList.Find(r => r.StageType == (int)StageType.TWSuppress + front)?.StageScore ?? 0;

    private void ShowAllRTypeRecord()
    {
        ScoreText.Value = _war!.TotalScore.Grouped();
        for (int i = 0; i < fronts.Length; i++)
        {
            fronts[i].Show(allTotalWarStages[i]!, Score(i), _war.BattleRecordList.Find(r => r.StageType == (int)StageType.TWSuppress + i)?.TWBattleRecords ?? []);
        }
    }

    protected override void Show(TotalWarRewardUI window) => window.Setup(EventId, [Score(0), Score(1), Score(2)], Place, !IsOn);
    protected override void Show(TotalWarRecordUI window) => window.Setup(_war!.BattleRecordList);

    public void OnClickBType(int nIndex)
    {
        if (nIndex != nNowType) PlayUISE(SystemSE.SELECT);
        nNowType = nIndex;
        for (int i = 0; i < fronts.Length; i++) fronts[i].Choose(i == nIndex);
        textCost.Value = allTotalWarStages[nIndex] is { } stage ? $"{StageHelper.Instance.Cost(stage)}" : "";
    }

    public void OnGoToGoCheck()
    {
        if (EventId != 0 && CheckTime()) GoToGoCheck(StageHelper.STAGE_END_GO.TOTALWAR);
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
