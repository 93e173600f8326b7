namespace Varno.Game;

/// <summary>Chooses what the mail box lists and what it collects at once.</summary>
public sealed class MailHelper : ManagedSingleton<MailHelper>
{
    public enum MailType { NEW, HISTORY }

    private List<MailInfo> listMail = [];

    public int PreparedMailCount => listMail.Count;

    /// <summary>Whether any of these mails holds something: others are only read.</summary>
    public bool HoldsAnything => listMail.Exists(static m => m.netMailInfo is { } mail && Attachments(mail).Any());

    /// <summary>Whether mail waits; the login already tells it, long before anybody fetches the mails.</summary>
    public bool DisplayHint => Net.dicMail.Count > 0;

    public override void Initialize() { }
    public override void Dispose() => listMail.Clear();

    public override void Reset()
    {
        base.Reset();
        listMail.Clear();
    }

    /// <summary>Newest first. Until the mails have been fetched, one entry without a mail stands for them.</summary>
    public void PrepareMailList(MailType type)
    {
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        listMail = type == MailType.NEW ? [.. Net.dicMail.Values.Where(m => m.netMailInfo?.RecycleTime > now).Reverse()] : [.. Net.dicReservedMail.Values.Reverse()];
    }

    public MailInfo? GetMailInfo(int idx) => listMail.ElementAtOrDefault(idx);

    /// <summary>The mail's attachments, empty ones left out.</summary>
    public static IEnumerable<NetRewardInfo> Attachments(NetMailInfo mail)
    {
        if (mail.AttachmentAmount1 > 0) yield return new() { RewardType = mail.AttachmentType1, RewardID = mail.AttachmentID1, Amount = mail.AttachmentAmount1 };
        if (mail.AttachmentAmount2 > 0) yield return new() { RewardType = mail.AttachmentType2, RewardID = mail.AttachmentID2, Amount = mail.AttachmentAmount2 };
        if (mail.AttachmentAmount3 > 0) yield return new() { RewardType = mail.AttachmentType3, RewardID = mail.AttachmentID3, Amount = mail.AttachmentAmount3 };
    }

    /// <summary>How many of one thing a mail holds.</summary>
    public bool ContainsSpecificItem(NetMailInfo mail, RewardType type, int itemID, out int amount)
    {
        amount = Attachments(mail).Where(r => r.RewardType == (sbyte)type && r.RewardID == itemID).Sum(r => r.Amount);
        return amount > 0;
    }

    /// <summary>As many mails as go at once. Those whose Festival Energy would be lost wait for another time.</summary>
    public List<int> CollectRetrieveAllMailIDList(out bool epExcluded)
    {
        epExcluded = false;
        var ids = new List<int>();
        int energy = Player.GetEventStamina();
        foreach (MailInfo info in listMail)
        {
            if (info.netMailInfo is not { ReservedTime: 0 } mail || !Attachments(mail).Any()) continue;
            ContainsSpecificItem(mail, RewardType.Item, VarnoConst.ITEMID_EVENTAP, out int more);
            if (more > 0 && energy + more > VarnoConst.EP_MAX)
            {
                epExcluded = true;
                continue;
            }
            energy += more;
            ids.Add(mail.MailID);
            if (ids.Count >= VarnoConst.MAIL_ONECOUNT) break;
        }
        return ids;
    }
}
