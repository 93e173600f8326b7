namespace Varno.Shared;

/// <summary>The Shelf: when an entry can be claimed, and how far the galleries are.</summary>
public static class Galleries
{
    /// <summary>The level of a gallery.</summary>
    public static int Level(Belongings of, GalleryType type) =>
        Levels.OfGallery(of.LevelRows, of.GalleryExp.Where(e => e.GalleryType == (int)type).Sum(e => e.Exp))?.n_ID ?? 0;

    /// <summary>Whether the player has done what an entry asks for. Cards share their entries, so the card in question is named beside them.</summary>
    public static bool IsMet(Belongings of, GALLERY_TABLE entry, int card) => Reached(of, entry, card) is { } reached && reached >= Asked(entry);

    /// <summary>How much an entry asks for. Finding a thing, or one look of it, is done at once.</summary>
    public static int Asked(GALLERY_TABLE entry) => (GalleryCondition)entry.n_CONDITION is GalleryCondition.FirstGet or GalleryCondition.GetSkillId ? 1 : entry.n_CONDITION_X;

    /// <summary>How far the player is with an entry; null without the thing, and for what its kind can't do.</summary>
    public static int? Reached(Belongings of, GALLERY_TABLE entry, int card) => (GalleryType)entry.n_TYPE switch
    {
        GalleryType.Character => of.Hero(entry.n_MAINID) is { } hero ? Reached(of, hero, entry) : null,
        GalleryType.Weapon => of.Weapon(entry.n_MAINID) is { } weapon ? Reached(of, weapon, (GalleryCondition)entry.n_CONDITION) : null,
        GalleryType.Card => Reached(of, [.. of.Cards.Where(c => c.CardID == card)], (GalleryCondition)entry.n_CONDITION),
        _ => null,
    };

    private static int? Reached(Belongings of, NetCharacterInfo hero, GALLERY_TABLE entry) => (GalleryCondition)entry.n_CONDITION switch
    {
        GalleryCondition.FirstGet => 1,
        GalleryCondition.UpgradeStar => hero.Star,
        // It is a look that the number names.
        GalleryCondition.GetSkillId => of.Skins(hero.CharacterID).Contains(entry.n_CONDITION_X) ? 1 : 0,
        GalleryCondition.CompleteStage => hero.PveCount,
        GalleryCondition.CompleteMultiplay => hero.PvpCount,
        GalleryCondition.UnlockPassiveSkill => of.HeroSkills(hero.CharacterID).Count(s => s.Slot is >= (sbyte)CharacterSkillSlot.PassiveSkill1 and <= (sbyte)CharacterSkillSlot.PassiveSkill7),
        GalleryCondition.CharacterSkillAccumulated => of.HeroSkills(hero.CharacterID).Sum(s => s.Level),
        _ => null,
    };

    private static int? Reached(Belongings of, NetWeaponInfo weapon, GalleryCondition condition) => condition switch
    {
        GalleryCondition.FirstGet => 1,
        GalleryCondition.UpgradeStar => weapon.Star,
        GalleryCondition.CompleteStage => weapon.PveCount,
        GalleryCondition.CompleteMultiplay => weapon.PvpCount,
        GalleryCondition.WeaponUpgradeLevel => Levels.WeaponRank(of.LevelRows, weapon.Exp),
        GalleryCondition.WeaponUpgradeExpert => of.Experts(weapon.WeaponID)?.Sum(e => e.ExpertLevel) ?? 0,
        GalleryCondition.UnlockPassiveSkill => of.WeaponSkills(weapon.WeaponID)?.Count ?? 0,
        _ => null,
    };

    /// <summary>The best copy counts.</summary>
    private static int? Reached(Belongings of, NetCardInfo[] copies, GalleryCondition condition) => copies.Length == 0 ? null : condition switch
    {
        GalleryCondition.FirstGet => 1,
        GalleryCondition.UpgradeStar => copies.Max(c => c.Star),
        GalleryCondition.CardLevel => copies.Max(c => CollectionCounts.CardLevel(of, c)),
        _ => null,
    };
}
