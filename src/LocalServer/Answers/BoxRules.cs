namespace Varno.LocalServer;

/// <summary>Draws from the boxes of festivals, and brings the next box.</summary>
internal sealed class BoxRules : AnswerRules
{
    private const int MostAtOnce = 100;

    public RetrieveBoxGachaRecordRes Answer(RetrieveBoxGachaRecordReq r, Call call) => new() { BoxGachaRecordList = Records(r.EventID, r.CurrentBoxGachaID, call) };

    public BoxGachaRes Answer(BoxGachaReq r, Call call)
    {
        (BOXGACHA_TABLE box, _) = Current(r.EventID, call, Code.BOXGACHA_DRAW_INVALID_EVENT);
        if (box.n_ID != r.CurrentBoxGachaID) throw new Refusal(Code.BOXGACHA_DRAW_INVALID_BOXSTEP);
        (PrizeBox prizes, Dictionary<int, int> drawn) = Open(r.EventID, box, call);
        if (r.Count is < 1 or > MostAtOnce || r.Count > prizes.Left) throw new Refusal(Code.BOXGACHA_DRAW_INVALID_COUNT);
        NetItemInfo paid = call.Pay(box.n_COIN_ID, box.n_COIN_MOUNT * r.Count, Code.BOXGACHA_DRAW_NOT_ENOUGH_ITEM);
        var rewards = new NetRewardsEntity();
        for (int i = 0; i < r.Count; i++)
        {
            BOXGACHACONTENT_TABLE prize = prizes.Draw(Random.Shared)!;
            call.Give(rewards, (RewardType)prize.n_REWARD_TYPE, prize.n_REWARD_ID, Random.Shared.Next(prize.n_AMOUNT_MIN, prize.n_AMOUNT_MAX + 1));
        }
        call.Player.BoxDraws.RemoveAll(d => d.EventID == r.EventID && d.BoxGachaID == box.n_ID);
        call.Player.BoxDraws.AddRange(drawn.Select(d => new NetBoxGachaRecord { EventID = r.EventID, BoxGachaID = box.n_ID, GachaID = d.Key, Count = d.Value }));
        return new() { Code = (int)Code.BOXGACHA_DRAW_SUCCESS, BoxGachaRecordList = Records(r.EventID, box.n_ID, call), ItemList = [paid], RewardEntities = rewards };
    }

    public ResetBoxGachaStatusRes Answer(ResetBoxGachaStatusReq r, Call call)
    {
        (BOXGACHA_TABLE box, NetBoxGachaStatus status) = Current(r.EventID, call, Code.BOXGACHA_RESET_INVALID_EVENT);
        if (!Open(r.EventID, box, call).Box.IsDone || PrizeBox.After(box, call.Tables.Of<BOXGACHA_TABLE>().Values) is not { } next) throw new Refusal(Code.BOXGACHA_RESET_NOT_REACH_CONDITION);
        if (next.n_ID == box.n_ID) status.CycleCounts++;
        status.CurrentBoxGachaID = next.n_ID;
        // What was drawn from the boxes before stays known; one that comes again is full.
        call.Player.BoxDraws.RemoveAll(d => d.EventID == r.EventID && d.BoxGachaID == next.n_ID);
        call.Player.Boxes[r.EventID] = status;
        return new() { Code = (int)Code.BOXGACHA_RESET_SUCCESS, BoxGachaStatus = status };
    }

    private static List<NetBoxGachaRecord> Records(int occasion, int box, Call call) => call.Player.BoxDraws.FindAll(d => d.EventID == occasion && d.BoxGachaID == box);

    /// <summary>The box that the player is at. After a festival its boxes stay as long as its other rewards.</summary>
    private static (BOXGACHA_TABLE Box, NetBoxGachaStatus Status) Current(int id, Call call, Code otherwise)
    {
        if (!call.Tables.Of<EVENT_TABLE>().TryGetValue(id, out EVENT_TABLE? occasion) || occasion.n_BOXGACHA == 0 ||
            !call.IsOpen(occasion.s_BEGIN_TIME, TableTexts.IsNone(occasion.s_REMAIN_TIME) ? occasion.s_END_TIME : occasion.s_REMAIN_TIME)) throw new Refusal(otherwise);
        Dictionary<int, BOXGACHA_TABLE> boxes = call.Tables.Of<BOXGACHA_TABLE>();
        BOXGACHA_TABLE first = boxes.Values.Where(box => box.n_GROUP == occasion.n_BOXGACHA).MinBy(box => box.n_ID) ?? throw new Refusal(otherwise);
        NetBoxGachaStatus status = call.Player.Boxes.GetValueOrDefault(id) ?? new() { EventID = id, CurrentBoxGachaID = first.n_ID };
        return (boxes.GetValueOrDefault(status.CurrentBoxGachaID) ?? first, status);
    }

    private static (PrizeBox Box, Dictionary<int, int> Drawn) Open(int occasion, BOXGACHA_TABLE box, Call call)
    {
        Dictionary<int, int> drawn = Records(occasion, box.n_ID, call).ToDictionary(d => d.GachaID, d => d.Count);
        return (new(box, call.Tables.Of<BOXGACHACONTENT_TABLE>().Values, drawn), drawn);
    }
}
