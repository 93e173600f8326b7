using Varno.Game.Stages;
using Varno.Game.Weapons;

namespace Varno.Screens.Stages;

/// <summary>Clears a stage of a festival or a chore several times without a battle. Each run takes a sweep ticket, and the festival's energy or one of the day's tries, and for a chore common energy, too.</summary>
public sealed class SweepDialog : VarnoUIBase
{
    public static readonly ScreenId<SweepDialog> Id = new("SweepDialog");

    /// <summary>What the window measures with two things to pay, and with three.</summary>
    private const float Height = 660, HeightWithEnergy = 756;

    [Bound] private RectTransform container = null!;
    [Bound] private SceneObject energyRow = null!;
    [Bound] private AmountChooser runs = null!;
    [Bound] private Button m_confirmBtn = null!;
    [Bound] private Text m_item1ValueBefore = null!, m_item1ValueAfter = null!, m_item2ValueBefore = null!, m_item2ValueAfter = null!, energyBefore = null!, energyAfter = null!;
    [Bound] private Text m_skipLirkProgramText = null!, m_eventStaminaText = null!, energyText = null!;
    [Bound] private Image m_ticketIcon = null!, m_eventAPIcon = null!, energyIcon = null!;

    private STAGE_TABLE m_stageTable = null!;
    private Callback? m_callback;

    private bool IsFestival => StageEntry.IsFestival(m_stageTable);
    private int Energy => StageHelper.Instance.Cost(m_stageTable);
    private static int Tickets => Player.GetItemValue(VarnoConst.ITEMID_SWEEP);

    public void Setup(STAGE_TABLE stage, Callback? callback)
    {
        (m_stageTable, m_callback) = (stage, callback);
        ShowItem(VarnoConst.ITEMID_SWEEP, m_skipLirkProgramText, m_ticketIcon);
        ShowItem(IsFestival ? VarnoConst.ITEMID_EVENTAP : VarnoConst.ITEMID_CHALLENGE_COUNT, m_eventStaminaText, m_eventAPIcon);
        // These are the day's own tries, as the page says: extra ones are bought, and elsewhere.
        if (!IsFestival) m_eventStaminaText.Value = Texts.GetStr("STAGE_PLAYS");
        ShowItem(VarnoConst.ITEMID_AP, energyText, energyIcon);
        energyRow.IsOn = !IsFestival && Energy > 0;
        container.SizeDelta = container.SizeDelta with { Y = energyRow.IsOn ? HeightWithEnergy : Height };
        Offer();
    }

    /// <summary>A new day brings new tries.</summary>
    protected override void OnEnabled() => this.Hear(EventManager.ID.CHANGE_DAY, Offer);

    private static void ShowItem(int id, Text name, Image icon)
    {
        if (!Tables.GetItem(id, out ITEM_TABLE? item)) return;
        name.Value = Tables.GetItemName(item.n_ID);
        icon.Load(AssetBundleScriptableObject.Instance.GetIconItem(item.s_ICON), item.s_ICON, Color.White);
    }

    /// <summary>The most runs that are possible now.</summary>
    public int GetMaxSweepCount()
    {
        if (!Net.dicStage.ContainsKey(m_stageTable.n_ID)) return 0;
        int energy = Energy == 0 ? int.MaxValue : (IsFestival ? Player.GetEventStamina() : Player.GetStamina()) / Energy;
        return Math.Min(Tickets, IsFestival && Energy > 0 ? energy : Math.Min(energy, StageHelper.Instance.GetAvailableChallengeCount(m_stageTable)));
    }

    /// <summary>What is left of a day's tries goes with the day: whoever sweeps wants all of them.</summary>
    private void Offer()
    {
        int most = GetMaxSweepCount();
        runs.Setup(Math.Min(1, most), most, m_stageTable.n_TYPE == (int)StageType.Activity ? most : runs.Amount, UpdateSweepCount);
    }

    private void UpdateSweepCount(int count)
    {
        Show(m_item1ValueBefore, m_item1ValueAfter, Tickets, count);
        Show(energyBefore, energyAfter, Player.GetStamina(), count * Energy);
        if (IsFestival) Show(m_item2ValueBefore, m_item2ValueAfter, Player.GetEventStamina(), count * Energy);
        else Show(m_item2ValueBefore, m_item2ValueAfter, StageHelper.Instance.GetAvailableChallengeCount(m_stageTable), count);
        m_confirmBtn.Interactable = count > 0;
    }

    private static void Show(Text before, Text after, int held, int taken) => (before.Value, after.Value) = (held.Grouped(), (held - taken).Grouped());

    public void OnClickOkBtn()
    {
        if (EquipHelper.Instance.ShowEquipmentLimitReachedDialog() || CardAlbum.IsOverfull()) return;
        PlayUISE(SystemSE.OK);
        VarnoGameManager.Instance.StageSweepReq(m_stageTable.n_ID, runs.Amount, rewards =>
        {
            // With a new level it closes after that one was shown.
            bool isNewLevel = VarnoGameManager.Instance.IsLvUp;
            if (rewards.RewardList.Count == 0) SweepComplete();
            else RewardScreens.Show(rewards.RewardList, closed: isNewLevel ? SweepComplete : null);
            if (Exists(this) && (isNewLevel || GetMaxSweepCount() > 0)) Offer();
            else OnClickCloseBtn();
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.CHARGE_STAMINA);
        });
    }

    /// <summary>A new level is shown first.</summary>
    private void SweepComplete() => VarnoGameManager.Instance.DisplayLvPerform(() => { if (Exists(this)) OnClickCloseBtn(); });

    public override void OnClickCloseBtn()
    {
        if (IsLock) return;
        Callback? closed = m_callback;
        m_callback = null;
        closed.CheckTargetToInvoke();
        base.OnClickCloseBtn();
    }
}
