namespace Varno.LocalServer.Rooms;

/// <summary>Seals what players bring into battles with others: who and what they choose, as the server knows it.</summary>
internal sealed class BattleSettingRules : AnswerRules
{
    private const int MostHeroes = 3;

    public SealBattleSettingRes Answer(SealBattleSettingReq r, Call call)
    {
        PlayerState p = call.Player;
        List<NetCharacterInfo> heroes = [.. r.BattleSetting.CharacterList.Select(wanted => p.Heroes.GetValueOrDefault(wanted.CharacterID)).OfType<NetCharacterInfo>().Take(MostHeroes)];
        NetWeaponInfo? main = p.Weapons.GetValueOrDefault(r.BattleSetting.MainWeaponInfo.WeaponID), second = p.Weapons.GetValueOrDefault(r.BattleSetting.SubWeaponInfo.WeaponID);
        if (heroes.Count == 0 || main is null) throw new Refusal(Code.PLAYER_INFO_NOT_EXIST);
        List<NetBenchInfo> rack = [.. p.Rack.Values];
        List<NetWeaponInfo> racked = [.. rack.Select(place => p.Weapons.GetValueOrDefault(place.WeaponID)).OfType<NetWeaponInfo>()];
        HashSet<int> who = [.. heroes.Select(h => h.CharacterID)], weapons = [.. racked.Select(w => w.WeaponID), main.WeaponID, second?.WeaponID ?? 0];
        List<NetCharacterCardSlotInfo> places = [.. p.CardPlaces.Where(place => who.Contains(place.CharacterID))];
        NetSealBattleSettingInfo setting = new()
        {
            CharacterList = heroes, MainWeaponInfo = main, SubWeaponInfo = second ?? new(), PlayerInfo = call.Info,
            EquipmentList = [.. p.Gear.Values.Where(piece => piece.Equip > 0)], PlayerEquipList = [.. p.GearParts.Values],
            CharacterSkillList = [.. p.HeroSkills.Where(s => who.Contains(s.CharacterID))],
            WeaponExpertList = [.. p.WeaponPractice.Where(e => weapons.Contains(e.WeaponID))], WeaponSkillList = [.. p.WeaponSkills.Where(s => weapons.Contains(s.WeaponID))],
            WeaponLiRKSkillList = [.. p.DrawnSkills.Where(s => weapons.Contains(s.WeaponID))],
            BenchSlotInfoList = rack, BenchWeaponInfoList = racked,
            CharacterCardSlotInfoList = places, CardInfoList = [.. places.Select(place => p.Cards.GetValueOrDefault(place.CardSeqID)).OfType<NetCardInfo>()],
            ExtraPassiveSkillInfoList = [.. who.SelectMany(hero => RecipeSkills(p, hero).Select(skill => new NetCharacterPassiveSkillInfo { CharacterID = hero, SkillID = skill, Level = 1 }))],
            TotalCharacterSkinList = p.HeroLooks, TotalFSList = [.. p.Moonstrikes.Values], TotalChipList = [.. p.Chips.Values],
            GalleryLevelList = [0, ShelfLevel(GalleryType.Character, call), ShelfLevel(GalleryType.Weapon, call), ShelfLevel(GalleryType.Card, call)],
            GuildOreList = [.. call.Guilds.Of(p.Id)?.Pillars.Where(fire => fire.OpenTime > call.Now).Select(fire => fire.OreID) ?? []],
            // How the player steers is his own affair.
            ControllerInfo = r.BattleSetting.ControllerInfo, PVPScore = p.Sparring.Seasons is [.., var season] ? season.Score : 0,
        };
        return new() { SealedBattleSetting = call.Sessions.Seals.Seal(p.Id, JsonHelper.Serialize(setting)) };
    }

    internal static int ShelfLevel(GalleryType type, Call call) =>
        Levels.OfGallery(call.Tables.Of<EXP_TABLE>(), call.Player.GalleryExp.Where(e => e.GalleryType == (int)type).Sum(e => e.Exp))?.n_ID ?? 0;

    /// <summary>The lines of a hero's recipe, and those shared by another.</summary>
    private static IEnumerable<int> RecipeSkills(PlayerState p, int hero)
    {
        NetCharacterDNALinkInfo? link = p.RecipeLinks.Find(l => l.CharacterID == hero);
        return p.RecipeLines.Where(line => line.CharacterID == hero || link is not null && line.CharacterID == link.LinkedCharacterID && link.LinkedSlotID.Contains((sbyte)line.SlotID)).Select(line => line.SkillID);
    }
}
