using System.Numerics;

namespace Varno.Shared;

/// <summary>Counts what a player has collected and raised, for the missions that ask for it.</summary>
public static class CollectionCounts
{
    /// <summary>The weapons of at least a level.</summary>
    public static int GetWeaponEnhanceCount(Belongings of, int level) => of.Weapons.Count(w => Levels.WeaponRank(of.LevelRows, w.Exp) >= level);

    /// <summary>The weapons whose expert levels add up to a total.</summary>
    public static int GetWeaponExpertCount(Belongings of, int total) => of.Weapons.Count(w => ExpertSum(of, w.WeaponID) >= total);

    /// <summary>The chips of at least a level.</summary>
    public static int GetChipEnhanceCount(Belongings of, int level) => of.Chips.Count(c => Levels.ChipRank(of.LevelRows, c.Exp) >= level);

    /// <summary>The chips that are analysed at least so far.</summary>
    public static int GetChipAnalyzeCount(Belongings of, int level) => of.Chips.Count(c => c.Analyse >= level);

    /// <summary>The weapons of some kinds.</summary>
    public static int GetWeaponTypeCount(Belongings of, int kinds) => OwnWeapons(of).Count(w => (w.Row.n_TYPE & kinds) != 0);

    /// <summary>The stars of all weapons of some kinds and at least a rarity.</summary>
    public static int GetWeaponTypeRarityTotalStar(Belongings of, int kinds, int rarity) =>
        OwnWeapons(of).Where(w => (w.Row.n_TYPE & kinds) != 0 && w.Row.n_RARITY >= rarity).Sum(w => w.Info.Star);

    /// <summary>A weapon's expert levels, once it has the star.</summary>
    public static int GetWeaponStarAndExpert(Belongings of, int weapon, int star) =>
        of.Weapon(weapon) is { } info && info.Star >= star ? ExpertSum(of, weapon) : 0;

    /// <summary>A hero's star; 0 while the hero isn't in the crew.</summary>
    public static int GetCharaterStar(Belongings of, int hero) => of.Hero(hero)?.Star ?? 0;

    /// <summary>The stars in a stage's mark; only seven bits of it are stars.</summary>
    public static int GetStarAmount(int star) => BitOperations.PopCount((uint)star & 0x7F);

    /// <summary>The stars of all stages of a series.</summary>
    public static int GetSeriesStageTotalStar(Belongings of, int series, int difficulty) =>
        of.Stages.Where(s => of.StageRows.TryGetValue(s.StageID, out STAGE_TABLE? row) && row.n_MAIN == series && (difficulty == 0 || row.n_DIFFICULTY == difficulty)).Sum(s => GetStarAmount(s.Star));

    /// <summary>Whether a stage has so many of its three stars.</summary>
    public static bool GetStagePassedAndStar(Belongings of, int stage, int stars) =>
        of.Stage(stage) is { } info && BitOperations.PopCount((uint)info.Star & (uint)StageClearStar.FullStar) >= stars;

    /// <summary>Whether all three galleries have their level.</summary>
    public static bool CheckCharacterAndWeaponAndCardGalleryLevel(Belongings of, int heroes, int weapons, int cards) =>
        Galleries.Level(of, GalleryType.Character) >= heroes && Galleries.Level(of, GalleryType.Weapon) >= weapons &&
        Galleries.Level(of, GalleryType.Card) >= cards;

    /// <summary>Different cards of at least a rarity that have a star, or had it when the Shelf took them in.</summary>
    public static int GetCardRarityStar(Belongings of, int most, int rarity, int star) => Cards(of, most, row => row.n_RARITY >= rarity,
        entry => entry.n_CONDITION == (int)GalleryCondition.UpgradeStar && entry.n_CONDITION_X >= star, card => card.Star >= star);

    /// <summary>Different cards of at least a rarity that have a level, or had it when the Shelf took them in.</summary>
    public static int GetCardRarityLevel(Belongings of, int most, int rarity, int level) => Cards(of, most, row => row.n_RARITY >= rarity,
        entry => entry.n_CONDITION == (int)GalleryCondition.CardLevel && entry.n_CONDITION_X >= level, card => CardLevel(of, card) >= level);

    /// <summary>Different cards of a colour that the player has or had.</summary>
    public static int GetCardType(Belongings of, int colour, int most) => Cards(of, most, row => row.n_TYPE == colour, null, _ => true);

    /// <summary>A card's level; a card never passes its player.</summary>
    public static int CardLevel(Belongings of, NetCardInfo card) => Math.Min(Levels.CardRank(of.LevelRows, card.Exp), of.Level);

    /// <summary>The sum of a weapon's expert levels.</summary>
    public static int ExpertSum(Belongings of, int weapon) => of.Experts(weapon)?.Sum(e => e.ExpertLevel) ?? 0;

    private static IEnumerable<(NetWeaponInfo Info, WEAPON_TABLE Row)> OwnWeapons(Belongings of)
    {
        foreach (NetWeaponInfo info in of.Weapons)
            if (of.WeaponRows.TryGetValue(info.WeaponID, out WEAPON_TABLE? row)) yield return (info, row);
    }

    // A card that was given away still counts by what the Shelf remembers of it.
    private static int Cards(Belongings of, int most, Func<CARD_TABLE, bool> isWanted, Func<GALLERY_TABLE, bool>? remembered, Func<NetCardInfo, bool> owned)
    {
        var found = new HashSet<int>();
        foreach (NetGalleryMainIdInfo card in of.CardGallery)
            if (IsWanted(card.GalleryMainID) && (remembered is null || card.GalleryIDList.Exists(IsRemembered))) found.Add(card.GalleryMainID);
        foreach (NetCardInfo card in of.Cards)
            if (IsWanted(card.CardID) && owned(card)) found.Add(card.CardID);
        return Math.Min(found.Count, most);

        bool IsRemembered(int id) => of.GalleryRows.TryGetValue(id, out GALLERY_TABLE? entry) && remembered!(entry);
        bool IsWanted(int id) => of.CardRows.TryGetValue(id, out CARD_TABLE? row) && isWanted(row);
    }
}
