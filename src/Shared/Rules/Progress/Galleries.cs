namespace Varno.Shared;

/// <summary>The Shelf: when an entry can be claimed, and how far the galleries are.</summary>
public static class Galleries
{
    /// <summary>The level of a gallery.</summary>
    public static int Level(Belongings of, GalleryType type) =>
        Levels.OfGallery(of.LevelRows, of.GalleryExp.Where(e => e.GalleryType == (int)type).Sum(e => e.Exp))?.n_ID ?? 0;

    /// <summary>Whether the player has done what an entry asks for. Cards share their entries, so the card in question is named beside them.</summary>
    public static bool IsMet(Belongings of, GALLERY_TABLE entry, int card) => (GalleryType)entry.n_TYPE switch
    {
        GalleryType.Character => of.Hero(entry.n_MAINID) is { } hero && IsMet(of, hero, (GalleryCondition)entry.n_CONDITION, entry.n_CONDITION_X),
        GalleryType.Weapon => of.Weapon(entry.n_MAINID) is { } weapon && IsMet(of, weapon, (GalleryCondition)entry.n_CONDITION, entry.n_CONDITION_X),
        GalleryType.Card => IsMet(of, of.Cards.Where(c => c.CardID == card), (GalleryCondition)entry.n_CONDITION, entry.n_CONDITION_X),
        _ => false,
    };

    private static bool IsMet(Belongings of, NetCharacterInfo hero, GalleryCondition condition, int asked) => condition switch
    {
        GalleryCondition.FirstGet => true,
        GalleryCondition.UpgradeStar => hero.Star >= asked,
        GalleryCondition.GetSkillId => of.Skins(hero.CharacterID).Contains(asked),
        GalleryCondition.CompleteStage => hero.PveCount >= asked,
        GalleryCondition.CompleteMultiplay => hero.PvpCount >= asked,
        GalleryCondition.UnlockPassiveSkill => of.HeroSkills(hero.CharacterID)
            .Count(s => s.Slot is >= (sbyte)CharacterSkillSlot.PassiveSkill1 and <= (sbyte)CharacterSkillSlot.PassiveSkill7) >= asked,
        GalleryCondition.CharacterSkillAccumulated => of.HeroSkills(hero.CharacterID).Sum(s => s.Level) >= asked,
        _ => false,
    };

    private static bool IsMet(Belongings of, NetWeaponInfo weapon, GalleryCondition condition, int asked) => condition switch
    {
        GalleryCondition.FirstGet => true,
        GalleryCondition.UpgradeStar => weapon.Star >= asked,
        GalleryCondition.CompleteStage => weapon.PveCount >= asked,
        GalleryCondition.CompleteMultiplay => weapon.PvpCount >= asked,
        GalleryCondition.WeaponUpgradeLevel => Levels.WeaponRank(of.LevelRows, weapon.Exp) >= asked,
        GalleryCondition.WeaponUpgradeExpert => of.Experts(weapon.WeaponID) is { } experts && experts.Sum(e => e.ExpertLevel) >= asked,
        GalleryCondition.UnlockPassiveSkill => of.WeaponSkills(weapon.WeaponID) is { } skills && skills.Count >= asked,
        _ => false,
    };

    private static bool IsMet(Belongings of, IEnumerable<NetCardInfo> copies, GalleryCondition condition, int asked) => condition switch
    {
        GalleryCondition.FirstGet => true,
        GalleryCondition.UpgradeStar => copies.Any(c => c.Star >= asked),
        GalleryCondition.CardLevel => copies.Any(c => CollectionCounts.CardLevel(of, c) >= asked),
        _ => false,
    };
}
