namespace Varno.LocalServer;

/// <summary>How heroes are won and raised: shards, stars, skills and looks.</summary>
internal sealed class HeroGrowthRules : AnswerRules
{
    public CharacterUnlockRes Answer(CharacterUnlockReq r, Call call)
    {
        CHARACTER_TABLE row = call.Tables.Of<CHARACTER_TABLE>().GetValueOrDefault(r.CharacterId) ?? throw new Refusal(Code.CHARACTER_UNLOCKCHARA_DATA_ERROR);
        if (row.n_ENABLE_FLAG == 0) throw new Refusal(Code.CHARACTER_UNLOCKCHARA_DISABLE_DATA);
        if (call.Player.Heroes.ContainsKey(row.n_ID)) throw new Refusal(Code.CHARACTER_UNLOCKCHARA_ALREAD_HAVE_CHARA);
        NetItemInfo shards = call.Pay(row.n_UNLOCK_ID, row.n_UNLOCK_COUNT, Code.CHARACTER_UNLOCKCHARA_NOT_ENOUGHT_ITEM);
        return new()
        {
            Code = (int)Code.CHARACTER_UNLOCKCHARA_SUCCESS, CharacterInfo = call.AddHero(row.n_ID),
            CharacterSkillList = [.. call.Player.HeroSkills.Where(s => s.CharacterID == row.n_ID)], ItemList = [shards, .. ProfileRules.Complete(call)],
        };
    }

    public CharacterUpgradeStarRes Answer(CharacterUpgradeStarReq r, Call call)
    {
        (NetCharacterInfo hero, _) = Own(r.CharacterId, call, Code.CHARACTER_UPGRADE_NO_CHARA);
        List<NetItemInfo> paid = call.PayStar(r.UpgradeId, StarTableType.Character, hero.CharacterID, hero.Star,
            Code.CHARACTER_UPGRADE_DATA_ERROR, Code.CHARACTER_UPGRADE_DATA_NOT_MATCH, Code.CHARACTER_UPGRADE_MATERIAL_DATA_ERROR, Code.CHARACTER_UPGRADE_NOT_ENOUGHT_ITEM);
        hero.Star++;
        return new() { Code = (int)Code.CHARACTER_UPGRADE_SUCCESS, CharacterInfo = hero, ItemList = paid };
    }

    public CharacterUpgradeSkillRes Answer(CharacterUpgradeSkillReq r, Call call)
    {
        (_, CHARACTER_TABLE row) = Own(r.CharacterId, call, Code.CHARACTER_SKILLUPGRADE_NO_CHARA);
        if (!HeroSkills.IsActive(r.SkillSlot) || Skill(r.CharacterId, r.SkillSlot, call) is not { } skill) throw new Refusal(Code.CHARACTER_SKILLUPGRADE_SLOT_ERROR);
        int cap = HeroSkills.Cap(call.Tables.Of<EXP_TABLE>().GetValueOrDefault(call.Level), r.SkillSlot, call.Tables.Of<SKILL_TABLE>().GetValueOrDefault(HeroSkills.Active(row, r.SkillSlot)));
        if (r.TargetSkillLevel > cap) throw new Refusal(Code.CHARACTER_SKILLUPGRADE_ALREADY_REACH_LIMIT);
        List<NetItemInfo> paid = call.PaySkill(skill.Level, r.TargetSkillLevel, Code.CHARACTER_SKILLUPGRADE_DATA_ERROR, Code.CHARACTER_SKILLUPGRADE_NOT_ENOUGHT_ITEM);
        skill.Level = r.TargetSkillLevel;
        return new() { Code = (int)Code.CHARACTER_SKILLUPGRADE_SUCCESS, CharacterSkillInfo = skill, ItemList = paid };
    }

    public CharacterSetEnhanceSkillRes Answer(CharacterSetEnhanceSkillReq r, Call call)
    {
        (NetCharacterInfo hero, CHARACTER_TABLE row) = Own(r.CharacterId, call, Code.CHARACTER_SETENHANCE_NO_CHARA);
        if (!HeroSkills.IsActive(r.SkillSlot) || r.EnhanceSlot is < 0 or > HeroSkills.Changes || Skill(r.CharacterId, r.SkillSlot, call) is not { } skill)
            throw new Refusal(Code.CHARACTER_SETENHANCE_SLOT_ERROR);
        if (r.EnhanceSlot > 0 && hero.Star < HeroSkills.Change(row, r.SkillSlot, r.EnhanceSlot).Star) throw new Refusal(Code.CHARACTER_SETENHANCE_STAR_NOT_REACH);
        skill.Extra = r.EnhanceSlot;
        return new() { Code = (int)Code.CHARACTER_SETENHANCE_SUCCESS, CharacterSkillInfo = skill };
    }

    public CharacterUnlockSkillSlotRes Answer(CharacterUnlockSkillSlotReq r, Call call)
    {
        (NetCharacterInfo hero, CHARACTER_TABLE row) = Own(r.CharacterId, call, Code.CHARACTER_UNLOCKSKILL_NO_CHARA);
        List<NetItemInfo> paid = call.PaySlot(HeroSkills.Passive(row, r.SkillSlot), Skill(r.CharacterId, r.SkillSlot, call) is not null, hero.Star,
            Code.CHARACTER_UNLOCKSKILL_SLOT_ERROR, Code.CHARACTER_UNLOCKSKILL_ALREADY_UNLOCKED, Code.CHARACTER_UNLOCKSKILL_STAR_NOT_REACH, Code.CHARACTER_UNLOCKSKILL_NOT_ENOUGHT_ITEM);
        var skill = new NetCharacterSkillInfo { CharacterID = hero.CharacterID, Slot = r.SkillSlot, Level = 1 };
        call.Player.HeroSkills.Add(skill);
        return new() { Code = (int)Code.CHARACTER_UNLOCKSKILL_SUCCESS, CharacterSkillInfo = skill, ItemList = paid };
    }

    public CharacterUnlockSkinRes Answer(CharacterUnlockSkinReq r, Call call)
    {
        (NetCharacterInfo hero, _) = Own(r.CharacterId, call, Code.CHARACTER_UNLOCKSKIN_NO_CHARA);
        SKIN_TABLE look = call.Tables.Of<SKIN_TABLE>().GetValueOrDefault(r.SkinId) ?? throw new Refusal(Code.CHARACTER_UNLOCKSKIN_DATA_ERROR);
        if (look.n_MAINID != hero.CharacterID) throw new Refusal(Code.CHARACTER_UNLOCKSKIN_DATA_NOT_MATCH);
        if (Has(look.n_ID, call)) throw new Refusal(Code.CHARACTER_UNLOCKSKIN_ALREADY_UNLOCKED);
        List<NetItemInfo> paid = look.n_UNLOCK_ID == call.Tables["ITEMID_FREE_JEWEL"] || look.n_UNLOCK_ID == call.Tables["ITEMID_JEWEL"]
            ? call.PayCrystals(look.n_UNLOCK_COUNT, Code.CHARACTER_UNLOCKSKIN_NOT_ENOUGHT_ITEM)
            : [call.Pay(look.n_UNLOCK_ID, look.n_UNLOCK_COUNT, Code.CHARACTER_UNLOCKSKIN_NOT_ENOUGHT_ITEM)];
        var won = new NetCharacterSkinInfo { CharacterID = hero.CharacterID, SkinId = look.n_ID };
        call.Player.HeroLooks.Add(won);
        return new() { Code = (int)Code.CHARACTER_UNLOCKSKIN_SUCCESS, CharacterSkinInfo = won, ItemList = paid };
    }

    /// <summary>Look 0 is the one that the hero came with.</summary>
    public CharacterSkinSetRes Answer(CharacterSkinSetReq r, Call call)
    {
        (NetCharacterInfo hero, _) = Own(r.CharacterId, call, Code.CHARACTER_SETSKIN_NO_CHARA);
        if (r.SkinId != 0 && !call.Player.HeroLooks.Exists(l => l.SkinId == r.SkinId && l.CharacterID == hero.CharacterID)) throw new Refusal(Code.CHARACTER_SETSKIN_NO_SKIN);
        hero.Skin = r.SkinId;
        return new() { Code = (int)Code.CHARACTER_SETSKIN_SUCCESS, CharacterInfo = hero };
    }

    /// <summary>Pins a hero, or takes the pin away.</summary>
    public FavoriteCharacterRes Answer(FavoriteCharacterReq r, Call call)
    {
        (NetCharacterInfo hero, _) = Own(r.CharacterId, call, Code.CHARACTER_FAVORITE_NOT_EXIST);
        hero.Favorite = (sbyte)(hero.Favorite == 0 ? 1 : 0);
        return new() { Code = (int)Code.CHARACTER_FAVORITE_SUCCESS, CharacterInfo = hero };
    }

    private static (NetCharacterInfo Hero, CHARACTER_TABLE Row) Own(int id, Call call, Code otherwise) =>
        call.Find<NetCharacterInfo, CHARACTER_TABLE>(call.Player.Heroes, id, otherwise);

    private static NetCharacterSkillInfo? Skill(int hero, int slot, Call call) => call.Player.HeroSkills.Find(s => s.CharacterID == hero && s.Slot == slot);
    private static bool Has(int look, Call call) => call.Player.HeroLooks.Exists(l => l.SkinId == look);
}
