using System.Globalization;
using Varno.Game.Stages;

namespace Varno.Game.Events;

/// <summary>Asks how much Festival Energy goes into one stage: more of it brings more.</summary>
public class EPRatioDialog : VarnoUIBase
{
    public static readonly ScreenId<EPRatioDialog> Id = new("EPRatioDialog");

    [TemplateField] public SystemSE m_okSE = SystemSE.OK, m_btnSE = SystemSE.SELECT;
    [Bound] protected Slider m_valueSlider = null!;
    [Bound] protected Button m_confirmBtn = null!;
    [Bound] protected Text m_sliderText = null!;
    [Bound] protected Text m_itemValueBefore = null!;
    [Bound] protected Text m_itemValueAfter = null!;
    [Bound] protected Image m_energyIcon = null!;

    private int m_epCost;
    private STAGE_TABLE m_stageTable = null!;
    private Callback? m_callback;

    private int Ratio => (int)m_valueSlider.Value;

    public void Setup(STAGE_TABLE stage, Callback? callback)
    {
        (m_stageTable, m_epCost, m_callback) = (stage, StageHelper.Instance.Cost(stage), callback);
        if (Tables.GetItem(VarnoConst.ITEMID_EVENTAP, out ITEM_TABLE? energy)) m_energyIcon.Load(AssetBundleScriptableObject.Instance.GetIconItem(energy.s_ICON), energy.s_ICON, Color.White);
        UpdateEPRatio();
    }

    private void UpdateEPRatio()
    {
        int owned = Player.GetEventStamina();
        m_valueSlider.Max = m_epCost > 0 ? Math.Min(owned / m_epCost, VarnoConst.EPCOST_RATIO_MAX) : 0;
        // Whoever can pay at all goes at least once, which is what most people want.
        m_valueSlider.Min = Math.Min(1, m_valueSlider.Max);
        m_itemValueBefore.Value = owned.ToString(CultureInfo.InvariantCulture);
        m_itemValueAfter.Value = (owned - Ratio * m_epCost).ToString(CultureInfo.InvariantCulture);
        m_sliderText.Value = Texts.GetStr("EPCOST_RATIO_SELECT", Ratio);
        m_confirmBtn.Interactable = Ratio > 0;
    }

    public void OnClickPlusBtn() => m_valueSlider.Value++;
    public void OnClickMinusBtn() => m_valueSlider.Value--;
    public void OnClickMaxBtn() => m_valueSlider.Value = m_valueSlider.Max;
    public void OnClickMinBtn() => m_valueSlider.Value = m_valueSlider.Min;

    public void OnChangeSlider()
    {
        UpdateEPRatio();
        if (!IsLock) PlayUISE(m_btnSE);
    }

    public void OnClickOkBtn()
    {
        PlayUISE(m_okSE);
        UI.Open(StageScreens.GoCheck, check =>
        {
            check.Setup(m_stageTable, StageMode.Normal);
            check.SetEPRatio(Ratio);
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
