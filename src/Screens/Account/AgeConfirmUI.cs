using System.Globalization;

namespace Varno.Screens.Account;

/// <summary>Asks for the date of birth, on which the limits of purchases depend.</summary>
public sealed class AgeConfirmUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_AgeConfirm");

    private const int Years = 120, Months = 12, Days = 31, Visible = 5;

    [Bound] private AgeConfirmUnit selectionUnit = null!;
    [Bound] private AgeWheel enhanceYear = null!;
    [Bound] private AgeWheel enhanceMonth = null!;
    [Bound] private AgeWheel enhanceDay = null!;
    [Bound] private Text textLimitInfo = null!;

    private int year, month, day;

    public override void Setup()
    {
        enhanceYear.Setup(selectionUnit, Visible, WallClock.Now.Year, Years, SetYear);
        enhanceMonth.Setup(selectionUnit, Visible, Months, Months, SetMonth);
        enhanceDay.Setup(selectionUnit, Visible, Days, Days, SetDay);
        textLimitInfo.Value = Texts.GetStr("AGE_CONFIRM_CONTENT", VarnoConst.AGE_PAY_TIER1, VarnoConst.AGE_PAY_TIER2).Replace("\\n", "\n");
    }

    public void SetYear(int val) => year = val;
    public void SetMonth(int val) => month = val;
    public void SetDay(int val) => day = val;

    public void OnClickOK()
    {
        string birth = $"{year:0000}{month:00}{day:00}";
        if (!DateTime.TryParseExact(birth, "yyyyMMdd", CultureInfo.InvariantCulture, DateTimeStyles.None, out _))
        {
            VarnoGameManager.ShowTipDialogByKey("INVALID_DATE_FORMAT", 0.5f);
            return;
        }
        Save.Birth = birth;
        CloseSE = SystemSE.OK;
        OnClickCloseBtn();
    }
}
