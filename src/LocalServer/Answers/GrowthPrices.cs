namespace Varno.LocalServer;

/// <summary>What heroes and weapons pay alike to grow. Whoever can't, or asks for a step that isn't theirs, is refused and pays nothing.</summary>
internal static class GrowthPrices
{
    /// <summary>One that the player has, with its row.</summary>
    public static (TOwned Owned, TRow Row) Find<TOwned, TRow>(this Call call, Dictionary<int, TOwned> all, int id, Code otherwise) where TOwned : class where TRow : TemTableBase, new() =>
        all.TryGetValue(id, out TOwned? own) && call.Tables.Of<TRow>().TryGetValue(id, out TRow? row) ? (own, row) : throw new Refusal(otherwise);

    /// <summary>Takes the price of opening the slot of a passive skill.</summary>
    public static List<NetItemInfo> PaySlot(this Call call, (int Skill, int Star, int Price) slot, bool isOpen, int star, Code unknown, Code known, Code unfit, Code tooPoor)
    {
        if (slot.Skill == 0) throw new Refusal(unknown);
        if (isOpen) throw new Refusal(known);
        if (star < slot.Star) throw new Refusal(unfit);
        return call.PayRecipe(slot.Price, tooPoor);
    }

    /// <summary>Takes the price of the next star.</summary>
    public static List<NetItemInfo> PayStar(this Call call, int step, StarTableType kind, int id, int star, Code unknown, Code unfit, Code top, Code tooPoor)
    {
        STAR_TABLE row = call.Tables.Of<STAR_TABLE>().GetValueOrDefault(step) ?? throw new Refusal(unknown);
        if (row.n_TYPE != (int)kind || row.n_MAINID != id || row.n_STAR != star) throw new Refusal(unfit);
        if (star >= ItemStats.TopStar) throw new Refusal(top);
        return call.PayRecipe(row.n_MATERIAL, tooPoor);
    }

    /// <summary>Takes the price of a skill's next levels. Several at once cost what they cost one by one.</summary>
    public static List<NetItemInfo> PaySkill(this Call call, int level, int wanted, Code unfit, Code tooPoor)
    {
        if (wanted <= level || !SkillLevels.Price(call.Tables.Of<EXP_TABLE>(), level, wanted, out int points, out int coppers)) throw new Refusal(unfit);
        return [call.Pay(call.Tables["ITEMID_SKILL_POINT"], points, tooPoor), call.Pay(call.Tables["ITEMID_MONEY"], coppers, tooPoor)];
    }
}
