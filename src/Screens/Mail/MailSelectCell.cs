using Varno.Game.Rooms;

namespace Varno.Screens.Mail;

/// <summary>One mail in the box.</summary>
public sealed class MailSelectCell : Component, ILoopCell
{
    [Bound] private Text textMailTitle = null!;
    [Bound] private Text textMailDeliveryTime = null!;
    [Bound] private Text textMailReservedTime = null!;
    [Bound] private Text textMailRemainTime = null!;

    private int listIndex;

    public void ScrollCellIndex(int p_idx)
    {
        listIndex = p_idx;
        if (MailHelper.Instance.GetMailInfo(p_idx)?.netMailInfo is { } mail) MailTexts.Show(mail, textMailTitle, textMailDeliveryTime, textMailReservedTime, textMailRemainTime);
    }

    public void OnClickMailOpenBtn()
    {
        if (MailHelper.Instance.GetMailInfo(listIndex)?.netMailInfo is { } mail) UI.Open(MailDetailUI.Id, detail => detail.Setup(mail.MailID, mail.ReservedTime == 0));
    }
}

/// <summary>What a mail says of itself.</summary>
internal static class MailTexts
{
    /// <summary>Letters from events and seasons say which one it was, and how well the player stood there.</summary>
    public static string Title(NetMailInfo mail)
    {
        string title = mail.About.IsNullString() ? Of(mail.TitleID, "TITLE_") : string.Join(" · ", mail.About.Split(' ').Select(key => Texts.GetStr(key)));
        if (mail.Place > 0) title += $" · {Texts.GetStr("EVENT_PLACE", mail.Place)}";
        if (Data.HUNTERRANK_TABLE_DICT.TryGetValue(mail.Rank, out HUNTERRANK_TABLE? rank)) title += $" · {SeasonRanks.Name(rank)}";
        return mail.Parts > 1 ? $"{title} · {mail.Part}/{mail.Parts}" : title;
    }

    public static string Body(NetMailInfo mail) => Of(mail.ContextID, "MESSAGE_").Replace("\\n", "\n");

    /// <summary>What the operators wrote counts before the game's own texts.</summary>
    private static string Of(int id, string key) =>
        VarnoGameUtility.GetOperationText(id) is { Length: > 0 } written ? written : VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.MAILTEXT_TABLE_DICT, key + id);

    public static void Show(NetMailInfo mail, Text title, Text delivered, Text claimed, Text left)
    {
        (title.Value, delivered.Value, claimed.Value) = (Title(mail), Date(mail.DeliveryTime), mail.ReservedTime == 0 ? "" : Date(mail.ReservedTime));
        // Claimed letters stay for longer than that.
        left.Value = VarnoGameUtility.GetRemainTimeText(mail.RecycleTime, VarnoGameManager.Instance.ServerUnixTimeNowUTC, out _);
    }

    private static string Date(int unixTime) => TemUtility.UnixTimeToDate(unixTime).ToLocalTime().ToFullDateString();
}
