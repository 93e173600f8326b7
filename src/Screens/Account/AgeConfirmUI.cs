using System.Globalization;

namespace Varno.Screens.Account;

/// <summary>Asks for the date of birth.</summary>
public sealed class AgeConfirmUI : VarnoUIBase
{
    public static readonly ScreenId Id = new("UI_AgeConfirm");

    private const string Written = "yyyyMMdd";
    private const int Years = 120, Months = 12, Days = 31;
    /// <summary>Where the wheels stand until somebody turns them.</summary>
    private static readonly DateTime Usual = new(2000, 1, 1);

    [Bound] private AgeConfirmUnit selectionUnit = null!;
    [Bound] private AgeWheel enhanceYear = null!;
    [Bound] private AgeWheel enhanceMonth = null!;
    [Bound] private AgeWheel enhanceDay = null!;

    private int year, month, day;

    /// <summary>A date of birth as the player's language writes it; nothing as long as nobody has said.</summary>
    public static string Read(string birth) => Parse(birth)?.ToDayString() ?? "";

    private static DateTime? Parse(string birth) => DateTime.TryParseExact(birth, Written, CultureInfo.InvariantCulture, DateTimeStyles.None, out DateTime date) ? date : null;

    public override void Setup()
    {
        DateTime now = Parse(Save.Birth) ?? Usual;
        enhanceYear.Setup(selectionUnit, WallClock.Now.Year, Years, now.Year, val => year = val);
        enhanceMonth.Setup(selectionUnit, Months, Months, now.Month, val => month = val);
        enhanceDay.Setup(selectionUnit, Days, Days, now.Day, val => day = val);
    }

    public void OnClickOK()
    {
        string birth = $"{year:0000}{month:00}{day:00}";
        if (Read(birth).Length == 0)
        {
            VarnoGameManager.ShowTipDialogByKey("INVALID_DATE_FORMAT", 0.5f);
            return;
        }
        Save.Birth = birth;
        SNSHelper.TellBirth();
        CloseSE = SystemSE.OK;
        OnClickCloseBtn();
    }
}
