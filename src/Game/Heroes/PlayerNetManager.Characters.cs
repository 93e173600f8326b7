namespace Varno.Game;

/// <summary>The calls that change heroes.</summary>
public sealed partial class PlayerNetManager
{
    private void Keep(NetCharacterInfo? hero)
    {
        if (hero is not null) dicCharacter.Value(hero.CharacterID).netInfo = hero;
    }

    private void Keep(NetCharacterSkillInfo? skill)
    {
        if (skill is not null) UpdateSkill(skill);
    }

    private void Keep(NetCharacterDNAInfo? recipe)
    {
        if (recipe is not null) dicCharacter.Value(recipe.CharacterID).netDNAInfoDic[recipe.SlotID] = recipe;
    }

    public void RetrieveCharacterListReq(Callback? p_cb, Action<bool>? completed = null) => Ask<RetrieveCharacterListRes>(new RetrieveCharacterListReq(), res =>
    {
        dicCharacter.Clear();
        res.CharacterList.ForEach(Keep);
        res.CharacterSkillList.ForEach(Keep);
        p_cb.CheckTargetToInvoke();
    }, completed);

    public void CharacterStandbyReq(int p_characterId, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<CharacterStandbyRes>(new CharacterStandbyReq { CharacterId = p_characterId }, res =>
        {
            UpdatePlayerInfo(res.PlayerInfo);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void CharacterUnlockReq(int p_characterId, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<CharacterUnlockRes>(new CharacterUnlockReq { CharacterId = p_characterId }, res =>
        {
            Keep(res.CharacterInfo);
            res.CharacterSkillList.ForEach(Keep);
            UpdateItemInfoList(res.ItemList);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void CharacterUnlockSkillSlotReq(int p_characterId, CharacterSkillSlot p_characterSkillSlot, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<CharacterUnlockSkillSlotRes>(new CharacterUnlockSkillSlotReq { CharacterId = p_characterId, SkillSlot = (sbyte)p_characterSkillSlot }, res => SkillChanged(res.CharacterSkillInfo, res.ItemList, p_cb), completed);

    public void CharacterUpgradeSkillReq(int p_characterId, CharacterSkillSlot p_skillSlot, int nTargetSkillLV, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<CharacterUpgradeSkillRes>(new CharacterUpgradeSkillReq { CharacterId = p_characterId, SkillSlot = (sbyte)p_skillSlot, TargetSkillLevel = (sbyte)nTargetSkillLV },
            res => SkillChanged(res.CharacterSkillInfo, res.ItemList, p_cb), completed);

    public void CharacterSetEnhanceSkillReq(int p_characterId, CharacterSkillSlot p_skillSlot, CharacterSkillEnhanceSlot p_skillEnhanceSlot, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<CharacterSetEnhanceSkillRes>(new CharacterSetEnhanceSkillReq { CharacterId = p_characterId, SkillSlot = (sbyte)p_skillSlot, EnhanceSlot = (sbyte)p_skillEnhanceSlot },
            res => SkillChanged(res.CharacterSkillInfo, null, p_cb), completed);

    private void SkillChanged(NetCharacterSkillInfo? skill, List<NetItemInfo>? items, Callback? p_cb)
    {
        Keep(skill);
        UpdateItemInfoList(items);
        p_cb.CheckTargetToInvoke();
    }

    public void CharacterUpgradeStarReq(int p_characterId, int p_upgradeId, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<CharacterUpgradeStarRes>(new CharacterUpgradeStarReq { CharacterId = p_characterId, UpgradeId = p_upgradeId }, res =>
        {
            Keep(res.CharacterInfo);
            UpdateItemInfoList(res.ItemList);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void CharacterFavoriteChange(int cid, Callback? p_cb, Action<bool>? completed = null) =>
        Ask<FavoriteCharacterRes>(new FavoriteCharacterReq { CharacterId = cid }, res =>
        {
            Keep(res.CharacterInfo);
            p_cb.CheckTargetToInvoke();
        }, completed);

    public void CharacterSkinSetReq(int p_characterId, int p_skinId, Action<NetCharacterInfo?>? p_cb, Action<bool>? completed = null) =>
        Ask<CharacterSkinSetRes>(new CharacterSkinSetReq { CharacterId = p_characterId, SkinId = p_skinId }, res =>
        {
            Keep(res.CharacterInfo);
            p_cb.CheckTargetToInvoke(res.CharacterInfo);
        }, completed);

    public void CharacterUnlockSkinReq(int p_characterId, int p_skinId, Action<NetCharacterSkinInfo?>? p_cb, Action<bool>? completed = null) =>
        Ask<CharacterUnlockSkinRes>(new CharacterUnlockSkinReq { CharacterId = p_characterId, SkinId = p_skinId }, res =>
        {
            if (res.CharacterSkinInfo is { } skin) mmapSkin.Add(skin.CharacterID, skin);
            if (dicCharacter.TryGetValue(p_characterId, out CharacterInfo? hero)) hero.netSkinList.Add(p_skinId);
            UpdateItemInfoList(res.ItemList);
            p_cb.CheckTargetToInvoke(res.CharacterSkinInfo);
        }, completed);

    public void CharacterDNAAnalyzeReq(int p_DNAId, Action<NetCharacterDNAInfo?>? p_cb, Action<bool>? completed = null) =>
        Ask<CharacterDNAAnalyzeRes>(new CharacterDNAAnalyzeReq { DNAId = p_DNAId }, res =>
        {
            if (res.Code != (int)Code.CHARACTER_DNA_ANALYZE_SUCCESS) return;
            Keep(res.CharacterDNAInfo);
            UpdateItemInfoList(res.ItemList);
            p_cb.CheckTargetToInvoke(res.CharacterDNAInfo);
        }, completed);

    /// <summary>Takes the line that was tried, or stays with the old one.</summary>
    public void DNAChangeSkill(int cid, int slot, bool bChange, Action<NetCharacterDNAInfo?>? p_cb, Action<bool>? completed = null) =>
        Ask<ConfirmDNAAnalyzeRes>(new ConfirmDNAAnalyzeReq { CharacterId = cid, SlotId = slot, ConfirmUseNewSkill = Flag(bChange) }, res =>
        {
            Keep(res.CharacterDNAInfo);
            p_cb.CheckTargetToInvoke(res.CharacterDNAInfo);
        }, completed);

    public void CharacterDNALinkReq(int characterId, int targetCharacterId, List<sbyte> useSPItemSlotId, Action<NetCharacterDNALinkInfo?>? p_cb, Action<bool>? completed = null) =>
        Ask<CharacterDNALinkRes>(new CharacterDNALinkReq { CharacterId = characterId, BeLinkCharacterId = targetCharacterId, UseSPItemSlotId = useSPItemSlotId }, res =>
        {
            if (res.CharacterDNALinkInfo is { } link) dicCharacter.Value(link.CharacterID).netDNALinkInfo = link;
            UpdateItemInfoList(res.ItemList);
            p_cb.CheckTargetToInvoke(res.CharacterDNALinkInfo);
        }, completed);

    private static sbyte Flag(bool on) => (sbyte)(on ? 1 : 0);
}
