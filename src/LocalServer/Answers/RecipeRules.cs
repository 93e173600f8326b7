namespace Varno.LocalServer;

/// <summary>Recipes of heroes: their lines are read one by one, lent to other heroes, and seasoned with ground shards.</summary>
internal sealed class RecipeRules : AnswerRules
{
    private const int Drawn = 1, Whole = 10000;

    /// <summary>Reads a line. The first three are known; the others are drawn, and drawn again as often as one likes.</summary>
    public CharacterDNAAnalyzeRes Answer(CharacterDNAAnalyzeReq r, Call call)
    {
        DNA_TABLE line = call.Tables.Of<DNA_TABLE>().GetValueOrDefault(r.DNAId) ?? throw new Refusal(Code.CHARACTER_DNA_ANALYZE_DATA_ERROR);
        if (!call.Player.Heroes.TryGetValue(line.n_CHARACTER, out NetCharacterInfo? hero)) throw new Refusal(Code.CHARACTER_DNA_ANALYZE_NO_CHARACTER);
        if (call.Level < call.Tables["DNA_LV_LIMIT"]) throw new Refusal(Code.CHARACTER_DNA_ANALYZE_NOT_ENOUGH_LEVEL);
        if (hero.Star < line.n_STAR) throw new Refusal(Code.CHARACTER_DNA_ANALYZE_STAR_NOT_REACHED);
        NetCharacterDNAInfo? held = call.Player.RecipeLines.Find(l => l.CharacterID == hero.CharacterID && l.SlotID == line.n_SLOT);
        if (held is not null && line.n_TYPE != Drawn) throw new Refusal(Code.CHARACTER_DNA_ANALYZE_DUPLICATED_SLOT);
        int? skill = line.n_TYPE == Drawn ? RandomSkills.Draw(call, line.n_GROUP, held?.SkillID ?? 0) : call.Tables.Of<RANDOMSKILL_TABLE>().GetValueOrDefault(line.n_GROUP)?.n_SKILL;
        if (skill is not { } read) throw new Refusal(Code.CHARACTER_DNA_ANALYZE_ERROR_LIRKSKILL_TABLE);
        List<NetItemInfo> paid = call.PayRecipe(line.n_COST_ID, Code.CHARACTER_DNA_ANALYZE_ENOUGHT_ITEM);
        if (held is null) call.Player.RecipeLines.Add(held = new() { CharacterID = hero.CharacterID, SlotID = line.n_SLOT, SkillID = read });
        else held.PulledSkillID = read;
        return new() { Code = (int)Code.CHARACTER_DNA_ANALYZE_SUCCESS, CharacterDNAInfo = held, ItemList = paid };
    }

    public ConfirmDNAAnalyzeRes Answer(ConfirmDNAAnalyzeReq r, Call call)
    {
        NetCharacterDNAInfo? held = call.Player.RecipeLines.Find(l => l.CharacterID == r.CharacterId && l.SlotID == r.SlotId);
        if (held is not { PulledSkillID: not 0 }) throw new Refusal(Code.CHARACTER_DNA_CONFIRM_NO_PULLED_SKILL);
        if (r.ConfirmUseNewSkill != 0) held.SkillID = held.PulledSkillID;
        held.PulledSkillID = 0;
        return new() { Code = (int)Code.CHARACTER_DNA_CONFIRM_SUCCESS, CharacterDNAInfo = held };
    }

    /// <summary>Lends a hero lines of another one; each comes along by chance. Hero 0 gives them back, which costs nothing.</summary>
    public CharacterDNALinkRes Answer(CharacterDNALinkReq r, Call call)
    {
        List<NetCharacterDNALinkInfo> links = call.Player.RecipeLinks;
        if (!call.Player.Heroes.ContainsKey(r.CharacterId)) throw new Refusal(Code.CHARACTER_DNA_LINK_NO_CHARACTER);
        NetCharacterDNALinkInfo link = links.Find(l => l.CharacterID == r.CharacterId) ?? new() { CharacterID = r.CharacterId };
        if (r.BeLinkCharacterId == 0)
        {
            (link.LinkedCharacterID, link.LinkedSlotID) = (0, []);
            return new() { Code = (int)Code.CHARACTER_DNA_LINK_SUCCESS, CharacterDNALinkInfo = link };
        }
        if (r.BeLinkCharacterId == r.CharacterId || !call.Player.Heroes.ContainsKey(r.BeLinkCharacterId)) throw new Refusal(Code.CHARACTER_DNA_LINK_NO_LINKED_CHARACTER);
        if (links.Exists(l => l.LinkedCharacterID == r.BeLinkCharacterId && l.CharacterID != r.CharacterId)) throw new Refusal(Code.CHARACTER_DNA_LINK_ALREADY_LINKED);
        int[] lines = [.. call.Player.RecipeLines.Where(l => l.CharacterID == r.BeLinkCharacterId && l.SlotID > RecipeLines.Known).Select(l => l.SlotID)];
        sbyte[] helped = [.. r.UseSPItemSlotId.Distinct()];
        if (lines.Length == 0 || helped.Any(slot => !lines.Contains(slot))) throw new Refusal(Code.CHARACTER_DNA_LINK_DATA_ERROR);
        List<NetItemInfo> paid =
        [
            call.Pay(call.Tables["ITEMID_DNA_POINT"], call.Tables["DNA_IMPORT_COST"], Code.CHARACTER_DNA_LINK_NOT_ENOUGHT_POINT),
            call.Pay(call.Tables["ITEMID_DNA_SP_ITEM"], helped.Length, Code.CHARACTER_DNA_LINK_NOT_ENOUGHT_SP_ITEM),
        ];
        link.LinkedCharacterID = r.BeLinkCharacterId;
        link.LinkedSlotID = [.. lines.Where(slot => Random.Shared.Next(Whole) < RecipeLines.Chance(slot, helped.Contains((sbyte)slot), name => call.Tables[name])).Select(slot => (sbyte)slot)];
        if (!links.Contains(link)) links.Add(link);
        return new() { Code = (int)Code.CHARACTER_DNA_LINK_SUCCESS, CharacterDNALinkInfo = link, ItemList = paid };
    }

    /// <summary>Grinds shards into what the sharing of recipes costs.</summary>
    public TransferDNARes Answer(TransferDNAReq r, Call call)
    {
        if (r.TransferDNAList.Count == 0) throw new Refusal(Code.CHARACTER_DNA_TRANSFER_COUNT_ERROR);
        var answer = new TransferDNARes { Code = (int)Code.CHARACTER_DNA_TRANSFER_SUCCESS, RewardEntities = new() };
        long worth = 0;
        foreach (NetDNATransferUnit unit in r.TransferDNAList)
        {
            if (unit.ItemCount <= 0) throw new Refusal(Code.CHARACTER_DNA_TRANSFER_COUNT_ERROR);
            if (call.Tables.Of<ITEM_TABLE>().GetValueOrDefault(unit.ItemID) is not { n_DNA_CONVERT: > 0 } shard) throw new Refusal(Code.CHARACTER_DNA_TRANSFER_DATA_ERROR);
            answer.ItemList.Add(call.Pay(unit.ItemID, unit.ItemCount, Code.CHARACTER_DNA_TRANSFER_ITEM_ERROR));
            worth += (long)shard.n_DNA_CONVERT * unit.ItemCount;
        }
        call.Give(answer.RewardEntities, RewardType.Item, call.Tables["ITEMID_DNA_POINT"], (int)Math.Min(worth, int.MaxValue));
        return answer;
    }
}
