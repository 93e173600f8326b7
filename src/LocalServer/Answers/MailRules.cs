namespace Varno.LocalServer;

/// <summary>Letters with things in them.</summary>
internal sealed class MailRules : AnswerRules
{
    private const int KeepRead = 50, KeepExpired = 50, WelcomeText = 8;
    /// <summary>What a letter can hold.</summary>
    public const int MostThings = 3;
    /// <summary>The first day of 2026. No letter is older than the game; one that says so came by a clock that was far off.</summary>
    public const int FirstDay = 1767225600;

    /// <summary>Tiri's first letter.</summary>
    public static void Welcome(Call call) => Send(call, WelcomeText, (RewardType.Item, call.Tables["ITEMID_FREE_JEWEL"], 100), (RewardType.Item, call.Tables["ITEMID_MONEY"], 3000));

    public static NetMailInfo Send(Call call, int text, params (RewardType Type, int Id, int Amount)[] things)
    {
        var mail = new NetMailInfo { MailID = ++call.Player.LastMail, TitleID = text, ContextID = text, DeliveryTime = (int)call.Now, RecycleTime = (int)call.Now + call.Tables["MAIL_REMOVECOUNT"] };
        if (things.Length > 0) (mail.AttachmentType1, mail.AttachmentID1, mail.AttachmentAmount1) = ((sbyte)things[0].Type, things[0].Id, things[0].Amount);
        if (things.Length > 1) (mail.AttachmentType2, mail.AttachmentID2, mail.AttachmentAmount2) = ((sbyte)things[1].Type, things[1].Id, things[1].Amount);
        if (things.Length > 2) (mail.AttachmentType3, mail.AttachmentID3, mail.AttachmentAmount3) = ((sbyte)things[2].Type, things[2].Id, things[2].Amount);
        call.Player.Mails.Add(mail);
        // Expired letters can't be seen. Some are kept all the same: when the clock was ahead they aren't too old after all.
        List<NetMailInfo> expired = call.Player.Mails.FindAll(m => m.RecycleTime < call.Now);
        if (expired.Count > KeepExpired) call.Player.Mails.Remove(expired[0]);
        return mail;
    }

    /// <summary>Sends as many letters as it takes, numbered; the first one lies on top.</summary>
    public static List<NetMailInfo> SendAll(Call call, int text, IEnumerable<(RewardType Type, int Id, int Amount)> things)
    {
        (RewardType, int, int)[][] parcels = [.. things.Chunk(MostThings)];
        List<NetMailInfo> sent = [];
        for (int part = parcels.Length; part > 0; part--)
        {
            sent.Add(Send(call, text, parcels[part - 1]));
            if (parcels.Length > 1) (sent[^1].Part, sent[^1].Parts) = (part, parcels.Length);
        }
        return sent;
    }

    public RetrieveNewMailCountRes Answer(RetrieveNewMailCountReq _, Call call) => new() { Count = Open(call).Count };

    /// <summary>What finds no room in the box waits until older letters have been claimed, or are too old.</summary>
    public RetrieveMailListRes Answer(RetrieveMailListReq _, Call call) => new() { MailList = [.. Open(call).Take(call.Tables["MAIL_BOX_MAX"])], SystemContextList = Operators.Letters.Words(call.Player) };

    public static List<NetMailInfo> Open(Call call)
    {
        // Their time begins with the first right day. After 2038 the clock is off, too: no letter can tell such a date.
        if (call.Now is >= FirstDay and <= int.MaxValue)
            foreach (NetMailInfo mail in call.Player.Mails.Where(m => m.DeliveryTime < FirstDay))
                (mail.DeliveryTime, mail.RecycleTime) = ((int)call.Now, (int)call.Now + call.Tables["MAIL_REMOVECOUNT"]);
        return call.Player.Mails.FindAll(m => m.RecycleTime >= call.Now);
    }

    public RetrieveMailItemRes Answer(RetrieveMailItemReq r, Call call)
    {
        var rewards = new NetRewardsEntity();
        var taken = new List<int>();
        // The oldest goes first, so that the newest stays on top among those that were read.
        foreach (int id in r.MailIDList.Distinct().Order())
        {
            if (Open(call).Find(m => m.MailID == id) is not { } mail) continue;
            call.Player.Mails.Remove(mail);
            foreach (var (type, thing, amount) in new[]
            {
                (mail.AttachmentType1, mail.AttachmentID1, mail.AttachmentAmount1), (mail.AttachmentType2, mail.AttachmentID2, mail.AttachmentAmount2),
                (mail.AttachmentType3, mail.AttachmentID3, mail.AttachmentAmount3),
            }) call.Give(rewards, (RewardType)type, thing, amount);
            mail.ReservedTime = (int)call.Now;
            call.Player.KeptMails.Add(mail);
            taken.Add(id);
        }
        if (call.Player.KeptMails.Count > KeepRead) call.Player.KeptMails.RemoveRange(0, call.Player.KeptMails.Count - KeepRead);
        return new() { Code = (int)Code.MAIL_RETRIEVE_SUCCESS, MailIDList = taken, ReservedTime = (int)call.Now, RewardEntities = rewards, PlayerInfo = call.Info };
    }
}
