using Varno.Game.Stages;

namespace Varno.Game.Events;

/// <summary>Asks how much Festival Energy goes into one stage: more of it brings more.</summary>
public class EPRatioDialog : VarnoUIBase
{
    public static readonly ScreenId<EPRatioDialog> Id = new("EPRatioDialog");

    [TemplateField] public SystemSE m_okSE = SystemSE.OK;
    [Bound] protected AmountChooser ratio = null!;
    [Bound] protected Button m_confirmBtn = null!;
    [Bound] protected Text m_itemValueBefore = null!;
    [Bound] protected Text m_itemValueAfter = null!;
    [Bound] protected Image m_energyIcon = null!;
    [Bound] private readonly SceneObject m_firstTip = null!;

    private int m_epCost;
    private STAGE_TABLE m_stageTable = null!;
    private Callback? m_callback;

    /// <summary>It only leads to where the player gets ready: nothing is paid before.</summary>
    public override bool IsSerious => false;

    public void Setup(STAGE_TABLE stage, Callback? callback)
    {
        (m_stageTable, m_epCost, m_callback) = (stage, StageHelper.Instance.Cost(stage), callback);
        if (Tables.GetItem(VarnoConst.ITEMID_EVENTAP, out ITEM_TABLE? energy)) m_energyIcon.Load(AssetBundleScriptableObject.Instance.GetIconItem(energy.s_ICON), energy.s_ICON, Color.White);
        int most = m_epCost > 0 ? Math.Min(Player.GetEventStamina() / m_epCost, VarnoConst.EPCOST_RATIO_MAX) : 0;
        // Whoever can pay at all goes at least once, which is what most people want.
        ratio.Setup(Math.Min(1, most), most, 0, UpdateEPRatio);
    }

    private void UpdateEPRatio(int times)
    {
        int owned = Player.GetEventStamina();
        (m_itemValueBefore.Value, m_itemValueAfter.Value) = (owned.Grouped(), (owned - times * m_epCost).Grouped());
        m_confirmBtn.Interactable = times > 0;
        m_firstTip.IsOn = times > 1 && !StageHelper.Instance.IsCleared(m_stageTable);
    }

    public void OnClickOkBtn()
    {
        PlayUISE(m_okSE);
        UI.Open(StageScreens.GoCheck, check =>
        {
            check.Setup(m_stageTable, StageMode.Normal);
            check.SetEPRatio(ratio.Amount);
            (StageHelper.Instance.nStageEndGoUI, StageHelper.Instance.activityEventStageMainID) = (StageHelper.STAGE_END_GO.ACTIVITYEVENT, m_stageTable.n_MAIN);
        });
    }

    public override void OnClickCloseBtn()
    {
        if (IsLock) return;
        m_callback.CheckTargetToInvoke();
        base.OnClickCloseBtn();
    }
}
