using Varno.Game.Account;

namespace Varno.Screens.Account;

/// <summary>The terms of the region in which the player lives, and the agreement to them.</summary>
public sealed class TermsOfUseUI : VarnoUIBase
{
    public static readonly ScreenId<TermsOfUseUI> Id = new("UI_TermsOfUse");

    [Bound] private Text textLocate = null!;

    public AREA_TABLE? area { get; private set; }

    private static PlatformInfo Pages => ServerConfig.Instance.ServerSetting?.Platform ?? new();

    /// <summary>Without an area that of the account counts.</summary>
    public void Setup(AREA_TABLE? p_area)
    {
        if (p_area is not null)
        {
            Show(p_area);
            return;
        }
        UIManager.Instance.Connecting(true);
        LocateManager.Instance.FindLocate(found =>
        {
            if (Exists(this)) Show(found as AREA_TABLE);
            UIManager.Instance.Connecting(false);
        }, LocateManager.LocaleTarget.BelongAccountRegion);
    }

    private void Show(AREA_TABLE? found)
    {
        area = found;
        UpdateLocateText();
    }

    public void UpdateLocateText() => textLocate.Value = VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.AREATEXT_TABLE_DICT, area?.s_TEXT ?? "");

    public void OnClickOpenLocAndCountry()
    {
        if (area is not null) UI.Open(LocateUI.Id, regions => regions.Setup(area.n_ID));
    }

    public void OnClickRuleBtn() => Open(Pages.Service, area?.s_RULE);
    public void OnClickPolicyBtn() => Open(Pages.Policy, area?.s_PRIVACY);

    private static void Open(string address, string? value) => UI.Open(TitleScreens.WebPage, page => page.Setup(address.Replace("{0}", value)));

    /// <summary>The save keeps it with its next writing.</summary>
    public void OnClickOK()
    {
        if (area is null) return;
        Save.Locate = area.s_CODE;
        CloseSE = SystemSE.OK;
        OnClickCloseBtn();
    }
}
