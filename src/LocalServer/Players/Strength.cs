using Varno.LocalServer.Rooms;

namespace Varno.LocalServer;

/// <summary>How strong the player who asks is, reckoned from what he has as his own game does it: nobody has to believe what a client tells of it.</summary>
internal sealed class Strength(Call call)
{
    private readonly PlayerState _player = call.Player;

    private Dictionary<int, EXP_TABLE> Steps => call.Tables.Of<EXP_TABLE>();

    /// <summary>Battle power: level, the Shelf, Moonstrikes, gear, the Weapon Rack, cards, looks, both weapons and all chips.</summary>
    public int Power => PowerOf(All);

    /// <summary>What gear and both weapons' practice bring of it.</summary>
    public int Luck => All.nLuck;

    private WeaponStatus All
    {
        get
        {
            NetPlayerInfo own = call.Info;
            IEnumerable<WeaponStatus> all =
            [
                Level(), .. Shelf(), .. _player.Moonstrikes.Values.Select(Of), .. _player.Gear.Values.Where(piece => piece.Equip != 0).Select(Of), .. _player.Rack.Values.Select(Of),
                .. CardsOf(own.StandbyChara), .. _player.HeroLooks.Select(Of), Weapon(own.MainWeaponID), Weapon(own.SubWeaponID), .. _player.Chips.Values.Select(Of),
            ];
            return all.Aggregate((sum, one) => sum + one);
        }
    }

    /// <summary>The strongest weapon and its power; of equal ones the one in hand.</summary>
    public (int Weapon, int Power) Best => _player.Weapons.Keys.Select(id => (Weapon: id, Power: Weapon(id).nBattlePower))
        .OrderByDescending(weapon => weapon.Power).ThenByDescending(weapon => weapon.Weapon == call.Info.MainWeaponID).FirstOrDefault();

    private int PowerOf(WeaponStatus s) => s.nHP * call.Tables["BP_HP"] + s.nATK * call.Tables["BP_ATK"] + s.nDEF * call.Tables["BP_DEF"];

    private WeaponStatus Level() => Levels.OfPlayer(Steps, call.Info.Exp) is { } level ? new() { nHP = level.n_RANK_HP, nATK = level.n_RANK_ATK, nDEF = level.n_RANK_DEF } : new();

    private IEnumerable<WeaponStatus> Shelf() => ((GalleryType[])[GalleryType.Character, GalleryType.Weapon, GalleryType.Card]).Select(type => Steps.GetValueOrDefault(BattleSettingRules.ShelfLevel(type, call)))
        .OfType<EXP_TABLE>().Select(level => new WeaponStatus { nHP = level.n_GALLERY_HP, nATK = level.n_GALLERY_ATK, nDEF = level.n_GALLERY_DEF });

    /// <summary>One of his weapons with its practice; nothing for one that he doesn't have.</summary>
    private WeaponStatus Weapon(int id)
    {
        if (!_player.Weapons.TryGetValue(id, out NetWeaponInfo? own) || !call.Tables.Of<WEAPON_TABLE>().TryGetValue(id, out WEAPON_TABLE? row) || Levels.OfWeapon(Steps, own.Exp) is not { } level) return new();
        WeaponStatus weapon = ItemStats.Weapon(row, Allowed(level), Star(StarTableType.Weapon, id, own.Star));
        weapon.nBattlePower = PowerOf(weapon);
        foreach (NetWeaponExpertInfo expert in _player.WeaponPractice.Where(e => e.WeaponID == id))
            if (call.Tables.Of<UPGRADE_TABLE>().Values.FirstOrDefault(step => step.n_GROUP == row.n_UPGRADE && step.n_LV == expert.ExpertLevel) is { } step) ItemStats.AddExpert(weapon, (WeaponExpertType)expert.ExpertType, step);
        return weapon;
    }

    private WeaponStatus Of(NetChipInfo own)
    {
        if (!call.Tables.Of<DISC_TABLE>().TryGetValue(own.ChipID, out DISC_TABLE? row) || Levels.OfChip(Steps, own.Exp) is not { } level) return new();
        bool isInHand = new[] { call.Info.MainWeaponID, call.Info.SubWeaponID }.Any(weapon => _player.Weapons.GetValueOrDefault(weapon)?.Chip == own.ChipID);
        int? part = isInHand ? null : own.Analyse > 0 ? call.Tables[$"DISC_ANALYSE_{Math.Min((int)own.Analyse, MostAnalyses)}"] : 0;
        return ItemStats.Chip(row, Allowed(level), Star(StarTableType.BossWafer, own.ChipID, own.Star), part);
    }

    private const int MostAnalyses = 5;

    private WeaponStatus Of(NetEquipmentInfo piece) => call.Tables.Of<EQUIP_TABLE>().TryGetValue(piece.EquipItemID, out EQUIP_TABLE? row)
        ? ItemStats.Equipment(piece, _player.GearParts.GetValueOrDefault(row.n_PARTS) is { } part ? Steps.GetValueOrDefault(part.EnhanceLv) : null) : new();

    /// <summary>All Moonstrikes grow by the stars of the first one.</summary>
    private WeaponStatus Of(NetFinalStrikeInfo own) =>
        call.Tables.Of<FS_TABLE>().Values.FirstOrDefault(f => f.n_FS_ID == own.FinalStrikeID && f.n_LV == own.Level) is { } level && Star(StarTableType.FinalStrike, 1, own.Star) is { } star
            ? ItemStats.FinalStrike(level, star) : new();

    private WeaponStatus Of(NetBenchInfo place)
    {
        if (call.Tables.Of<BACKUP_TABLE>().Values.FirstOrDefault(b => b.n_SLOT == place.BenchSlot && b.n_SLOT_LV == place.Level) is not { } row) return new();
        WeaponStatus weapon = Weapon(place.WeaponID);
        return new() { nHP = ItemStats.Share(weapon.nHP, row.n_STATUS_RATE), nATK = ItemStats.Share(weapon.nATK, row.n_STATUS_RATE), nDEF = ItemStats.Share(weapon.nDEF, row.n_STATUS_RATE) };
    }

    private WeaponStatus Of(NetCharacterSkinInfo look) =>
        call.Tables.Of<SKIN_TABLE>().TryGetValue(look.SkinId, out SKIN_TABLE? row) ? new() { nHP = row.n_HP, nATK = row.n_ATK, nDEF = row.n_DEF } : new();

    /// <summary>No card passes its player.</summary>
    private IEnumerable<WeaponStatus> CardsOf(int hero) =>
        from place in _player.CardPlaces
        where place.CharacterID == hero && _player.Cards.ContainsKey(place.CardSeqID)
        let card = _player.Cards[place.CardSeqID]
        where call.Tables.Of<CARD_TABLE>().ContainsKey(card.CardID)
        let level = Steps.GetValueOrDefault(Math.Min(Levels.CardRank(Steps, card.Exp), call.Level)) ?? Steps.Values.Last()
        select ItemStats.Card(call.Tables.Of<CARD_TABLE>()[card.CardID], level, card.Star);

    private EXP_TABLE Allowed(EXP_TABLE level) => Levels.Allowed(Steps, call.Info.Exp, level);

    private STAR_TABLE? Star(StarTableType type, int id, int star) =>
        call.Tables.Of<STAR_TABLE>().Values.FirstOrDefault(s => s.n_TYPE == (int)type && s.n_MAINID == id && s.n_STAR == star);
}
