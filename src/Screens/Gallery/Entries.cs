using Varno.Game.Gallery;
using Varno.Game.Heroes;
using Varno.Game.Rooms;
using Varno.Game.Weapons;

namespace Varno.Screens.Gallery;

/// <summary>A thing on the Shelf: how it looks, and what can be entered for it.</summary>
internal static class Entries
{
    private static readonly string[] Ranks = ["Dummy", "D", "C", "B", "A", "S", "SS"];

    private static AssetBundleScriptableObject Paths => AssetBundleScriptableObject.Instance;
    private static GalleryHelper Shelf => GalleryHelper.Instance;

    public static (List<GALLERY_TABLE> All, List<GALLERY_TABLE> Entered, List<GALLERY_TABLE> Missing) Of(GalleryType type, int id)
    {
        List<GALLERY_TABLE> all, entered, missing;
        if (type == GalleryType.Card) Shelf.GalleryGetCardTableAll(id, out all, out entered, out missing);
        else Shelf.GalleryGetTableAll(id, type, out all, out entered, out missing);
        return (all, entered, missing);
    }

    /// <summary>What the player has earned and not yet entered.</summary>
    public static List<GALLERY_TABLE> Ready(GalleryType type, int id) => Of(type, id).Missing.FindAll(entry => Shelf.GalleryCheckUnlock(entry, id));

    /// <summary>Enters all that is ready; the callback runs when the book is up to date.</summary>
    public static void Enter(GalleryType type, int id, Callback done)
    {
        List<int> ready = [.. Ready(type, id).Select(entry => entry.n_ID)];
        if (ready.Count == 0) return;
        if (type == GalleryType.Card) Net.Send(new GalleryCardUnlockReq { UnlockGalleryList = [new() { GalleryMainID = id, GalleryIDList = ready }] }, _ => Tell());
        else Net.Send(new GalleryUnlockReq { GalleryIDList = ready }, _ => Tell());

        void Tell()
        {
            Shelf.BuildGalleryInfo();
            done();
        }
    }

    /// <summary>The colour of a bar tells from afar how much of a thing is entered.</summary>
    public static Color BarColor(int percent) => Theme.Color(percent switch { < 33 => "glaze", < 66 => "haze", < 99 => "horizon", _ => "celadon" });

    public static string Name(GalleryType type, int id) => type switch
    {
        GalleryType.Character => Tables.GetHeroName(id),
        GalleryType.Weapon => Tables.GetWeaponName(id),
        _ => VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.CARDTEXT_TABLE_DICT, Data.CARD_TABLE_DICT[id].w_NAME),
    };

    /// <summary>Picture, ground and frame; of what isn't there yet, in unfired clay.</summary>
    public static void Draw(GalleryType type, int id, Image picture, Image ground, Image frame, bool isOwned)
    {
        (string bundle, string asset, int rarity) = type switch
        {
            GalleryType.Character when Data.CHARACTER_TABLE_DICT[id] is var row => (Paths.GetIconCharacter("icon_" + row.s_ICON), "icon_" + row.s_ICON, row.n_RARITY),
            GalleryType.Weapon when Data.WEAPON_TABLE_DICT[id] is var row => (Paths.m_iconWeapon, row.s_ICON, row.n_RARITY),
            _ when Data.CARD_TABLE_DICT[id] is var row => (Paths.GetIconCard(Paths.m_icon_card_s_format, row.n_PATCH), row.s_ICON, row.n_RARITY),
            _ => ("", "", 0),
        };
        picture.Load(bundle, asset, isOwned);
        ground.LoadCommon($"UI_iconsource_BG_{Ranks[rarity]}_small", isOwned);
        frame.LoadCommon($"UI_iconsource_frame_{Ranks[rarity]}", isOwned);
    }

    /// <summary>Opens where a condition is fulfilled. What the player's level doesn't allow yet is said.</summary>
    public static void Go(GALLERY_TABLE entry, Callback back)
    {
        const int StagesWay = 101;
        bool isHero = entry.n_TYPE == (int)GalleryType.Character;
        int id = entry.n_MAINID;
        (int level, Action? go) = ((GalleryType)entry.n_TYPE, (GalleryCondition)entry.n_CONDITION) switch
        {
            (GalleryType.Card, GalleryCondition.UpgradeStar) => (VarnoConst.OPENRANK_STARUP, () => UI.Open(WeaponScreens.Cards, closed: back)),
            (GalleryType.Card, GalleryCondition.CardLevel) => (VarnoConst.OPENRANK_SKILL_LVUP, () => UI.Open(WeaponScreens.Cards, closed: back)),
            (_, GalleryCondition.UpgradeStar) => (VarnoConst.OPENRANK_STARUP, Page(HeroPage.Stars, WeaponPage.Stars)),
            (_, GalleryCondition.GetSkillId) => (0, Page(HeroPage.Looks, WeaponPage.About)),
            (_, GalleryCondition.CompleteStage) => (0, () => UILinkHelper.LoadUI(StagesWay, back)),
            (_, GalleryCondition.CompleteMultiplay) => (VarnoConst.OPENRANK_PVP, () => UI.Open(RoomScreens.Sparring, rooms => rooms.Setup(), closed: back)),
            (_, GalleryCondition.WeaponUpgradeLevel) => (VarnoConst.OPENRANK_WEAPON_LVUP, Page(HeroPage.About, WeaponPage.Level)),
            (_, GalleryCondition.WeaponUpgradeExpert) => (VarnoConst.OPENRANK_WEAPON_UPGRADE, Page(HeroPage.About, WeaponPage.Expert)),
            (_, GalleryCondition.UnlockPassiveSkill or GalleryCondition.CharacterSkillAccumulated) => (VarnoConst.OPENRANK_SKILL_LVUP, Page(HeroPage.Skills, WeaponPage.Skills)),
            _ => (0, (Action?)null),
        };
        if (go is null || Player.GetLV() < level) UIManager.Instance.NotOpenMsgUI();
        else go();

        Action Page(HeroPage hero, WeaponPage weapon) => isHero
            ? () => UI.Open(HeroScreens.Hero, page =>
            {
                page.Setup(id, hero);
                if (entry.n_CONDITION == (int)GalleryCondition.UnlockPassiveSkill) page.ShowHabits();
            }, closed: back)
            : () => UI.Open(WeaponScreens.Weapon, page => page.Setup(id, weapon), closed: back);
    }
}
