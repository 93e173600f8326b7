using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Game.Weapons;

namespace Varno.Screens.Challenges;

/// <summary>Sweeps many bosses at once. Which ones is remembered.</summary>
public sealed class BossChallengeSweepUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_BossChallengeSweep");

    [Bound] private RematchPager pager = null!;
    [Bound] private SweepChoice[] choices = [];
    [Bound] private Button sweepBtn = null!;
    [Bound] private Text sweepBtnText = null!, requiredAP = null!, currentAP = null!;

    private readonly List<NetRewardInfo> rewardList = [];
    private int sweepReqSent;

    public override bool IsSerious => true;

    private static HashSet<int> Marked => Save.HashBossSweepSelection;
    private IEnumerable<STAGE_TABLE> Chosen => pager.Stages.Where(s => Marked.Contains(s.n_ID));

    /// <summary>How often a boss can be swept today.</summary>
    private static int PlaysLeft(STAGE_TABLE stage) => StageHelper.Instance.HasAllStars(stage) ? StageHelper.Instance.GetAvailableChallengeCount(stage) : 0;

    protected override void OnEnabled()
    {
        this.Hear(EventManager.ID.CHARGE_STAMINA, UpdateSweepInfo);
        // A new day brings new tries.
        this.Hear(EventManager.ID.CHANGE_DAY, ShowPage);
    }

    public override void Setup()
    {
        // The tables may have changed since.
        Marked.IntersectWith(pager.Stages.Select(s => s.n_ID));
        pager.CanTurn = () => sweepReqSent == 0;
        pager.Turned = _ => ShowPage();
        pager.Show(FirstPage);
    }

    /// <summary>The page at which the player has looked, unless nobody there can be swept but somebody elsewhere.</summary>
    private int FirstPage
    {
        get
        {
            int[] ready = [.. Enumerable.Range(0, pager.Stages.Count).Where(i => PlaysLeft(pager.Stages[i]) > 0).Select(i => i / RematchPager.Places)];
            int looked = Save.Setting.BossChallengePage;
            return ready.Length == 0 || ready.Contains(looked) ? looked : ready[0];
        }
    }

    private void ShowPage()
    {
        for (int i = 0; i < choices.Length; i++)
        {
            STAGE_TABLE? stage = pager.At(i);
            choices[i].Setup(stage, stage is null ? 0 : PlaysLeft(stage), stage is not null && Marked.Contains(stage.n_ID), () => Mark(stage!));
        }
        UpdateSweepInfo();
    }

    private void Mark(STAGE_TABLE stage)
    {
        if (!StageHelper.Instance.HasAllStars(stage))
        {
            VarnoGameManager.ShowTipDialogByKey("RESTRICT_SWEEP_STAR");
            return;
        }
        if (sweepReqSent > 0) return;
        PlayUISE(SystemSE.SELECT);
        if (!Marked.Remove(stage.n_ID)) Marked.Add(stage.n_ID);
        ShowPage();
    }

    private void UpdateSweepInfo()
    {
        int plays = Chosen.Sum(PlaysLeft), energy = Chosen.Sum(s => PlaysLeft(s) * StageHelper.Instance.Cost(s)), held = Player.GetStamina();
        sweepBtnText.Value = Texts.GetStr("STAGE_SWEEP", plays);
        (requiredAP.Value, currentAP.Value) = (energy.Grouped(), held.Grouped());
        requiredAP.Color = Theme.Color(held < energy ? "ember" : "ink");
        sweepBtn.Interactable = plays > 0 && sweepReqSent == 0;
    }

    public void OnClickSweepBtn()
    {
        if (EquipHelper.Instance.ShowEquipmentLimitReachedDialog() || VarnoBattleServerManager.Instance.CheckCardCountMax()) return;
        STAGE_TABLE[] stages = [.. Chosen.Where(s => PlaysLeft(s) > 0)];
        if (stages.Length == 0 || sweepReqSent > 0) return;
        if (stages.Sum(s => PlaysLeft(s) * StageHelper.Instance.Cost(s)) > Player.GetStamina())
        {
            StageHelper.Instance.DisplayConditionInfo(stages[0], StageHelper.StageJoinCondition.AP, null);
            return;
        }
        PlayUISE(SystemSE.OK);
        rewardList.Clear();
        sweepReqSent = stages.Length;
        UpdateSweepInfo();
        foreach (STAGE_TABLE stage in stages) VarnoGameManager.Instance.StageSweepReq(stage.n_ID, PlaysLeft(stage), rewards => rewardList.AddRange(rewards.RewardList), _ => Answered());
    }

    /// <summary>The last answer shows what all of them brought; one that was refused brings nothing.</summary>
    private void Answered()
    {
        if (--sweepReqSent > 0 || !Exists(this)) return;
        ShowPage();
        RewardScreens.ShowWithLevel(rewardList);
    }

    public override void OnClickCloseBtn()
    {
        if (sweepReqSent == 0) base.OnClickCloseBtn();
    }

    protected override void OnRemoved()
    {
        VarnoPlayerLocalData.Instance.Save();
        base.OnRemoved();
    }
}

/// <summary>A boss that can be marked for sweeping, and how often he still can be today.</summary>
public sealed class SweepChoice : Component
{
    [Bound] private BossChallengeUnit unit = null!;
    [Bound] private SceneObject mark = null!;
    [Bound] private Text sweepCount = null!;

    public void Setup(STAGE_TABLE? stage, int left, bool isMarked, Action clicked)
    {
        SceneObject.IsOn = stage is not null;
        unit.Setup(stage, left > 0, clicked);
        mark.IsOn = isMarked;
        sweepCount.Value = stage is not null && StageHelper.Instance.HasAllStars(stage) ? $"{left}/{stage.n_PLAY_COUNT}" : "";
        sweepCount.Color = Theme.Color(left > 0 ? "ink" : "ember");
    }
}
