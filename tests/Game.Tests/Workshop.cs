/*
 * Sets up a small world of made-up tables and a player in which rules can be tried without real
 * game data. The constructor empties the static state, fills in constants and experience rows, and
 * hands the player to Net. A derived test then adds table rows with Weapon, Chip, Hero and Stars,
 * and the player's belongings with Hold and the Own methods. A table row and a belonging are tied
 * only by their equal id, so a test that needs both calls both helpers with it.
 */
namespace Varno.Game.Tests;

/// <summary>A player with tables, constants and a clock, on which the rules are tried out.</summary>
public abstract class Workshop
{
    protected NetPlayerInfo Player { get; } = new() { Exp = 500 };

    protected Workshop()
    {
        // Tables, constants and Net are static and outlive a single test, so the emptying comes
        // before anything is filled in.
        Statics.Reset();
        VarnoConst.Clear();
        (VarnoConst.BP_HP, VarnoConst.BP_ATK, VarnoConst.BP_DEF) = (1, 10, 5);
        (VarnoConst.ITEMID_MONEY, VarnoConst.ITEMID_FREE_JEWEL, VarnoConst.ITEMID_JEWEL) = (1, 2, 3);
        // Both managers get the same new reader.
        VarnoDataManager.Reader = VarnoTextDataManager.Reader = new();
        // Ten levels of 100 points each; level n gives n times ten of everything.
        for (int i = 0; i <= 10; i++)
            Data.EXP_TABLE_DICT[i] = new()
            {
                n_ID = i, n_STAMINA = 10 * i,
                n_RANKEXP = 100, n_WEAPONEXP = 100, n_DISCEXP = 100,
                n_TOTAL_RANKEXP = 100 * i, n_TOTAL_WEAPONEXP = 100 * i, n_TOTAL_DISCEXP = 100 * i, n_TOTAL_CARDEXP = 100 * i, n_TOTAL_GALLERYEXP = 100 * i,
                n_RANK_HP = 10 * i, n_RANK_ATK = 10 * i, n_RANK_DEF = 10 * i, n_RANK_DOD = i,
                n_WEAPON_HP = 10 * i, n_WEAPON_ATK = 10 * i,
                n_DISC_HP = 10 * i, n_DISC_ATK = 10 * i, n_DISC_DEF = 10 * i,
                n_CARD_HP = 10 * i, n_CARD_ATK = 10 * i, n_CARD_DEF = 10 * i,
                n_GALLERY_ATK = i, n_GALLERY_HP = i, n_GALLERY_DEF = i,
                n_EQUIPUP_DEF = i, n_EQUIPUP_HP = i,
            };
        // Player and Net share this one object: what a test changes on Player is what is read
        // through Net.
        Net.playerInfo.netPlayerInfo = Player;
    }

    /// <summary>
    /// Sets the stack and doesn't add to it: a second entry for the same item replaces the first.
    /// </summary>
    protected static void Hold(params (int Item, int Amount)[] items)
    {
        foreach ((int item, int amount) in items) Net.dicItem[item] = new() { netItemInfo = new() { ItemID = item, Stack = amount } };
    }

    /// <summary>A recipe of one item, and the star that takes it.</summary>
    protected static void Stars(StarTableType type, int id, params (int Star, int Item, int Amount)[] steps)
    {
        foreach ((int star, int item, int amount) in steps)
        {
            // One number serves as the key of the star row and of its material row. On empty
            // tables two steps get rows 1 and 2, and star 2 gives 0.2 of each value. Rows put in
            // by other means could collide with Count + 1.
            int row = Data.STAR_TABLE_DICT.Count + 1;
            Data.STAR_TABLE_DICT[row] = new()
            {
                n_ID = row, n_TYPE = (int)type, n_MAINID = id, n_STAR = star, n_MATERIAL = row, f_HP = 0.1f * star, f_ATK = 0.1f * star, f_DEF = 0.1f * star,
            };
            Data.MATERIAL_TABLE_DICT[row] = new() { n_ID = row, n_MATERIAL_1 = item, n_MATERIAL_MOUNT1 = amount };
        }
    }

    protected static WEAPON_TABLE Weapon(int id, int rarity = 0, int type = 1, int unlockItem = 0) => Data.WEAPON_TABLE_DICT[id] =
        new() { n_ID = id, n_RARITY = rarity, n_TYPE = type, n_ENABLE_FLAG = 1, n_UNLOCK_ID = unlockItem, n_UNLOCK_COUNT = 10, f_PARAM = 1, n_UPGRADE = 1 };

    /// <summary>
    /// Writes only the player's record; the table row of the same id has to come from Weapon.
    /// </summary>
    protected static WeaponInfo OwnWeapon(int id, int exp = 0, byte star = 0, ushort chip = 0) =>
        Net.dicWeapon[id] = new() { netInfo = new() { WeaponID = id, Exp = exp, Star = star, Chip = chip } };

    protected static DISC_TABLE Chip(int id, int unlockItem = 0) => Data.DISC_TABLE_DICT[id] =
        new() { n_ID = id, n_ENABLE_FLAG = 1, n_WEAPON_TYPE = 255, f_PARAM = 1, n_UNLOCK_ID = unlockItem, n_UNLOCK_COUNT = 10 };

    protected static ChipInfo OwnChip(int id, int exp = 0, sbyte star = 0, sbyte analyse = 0) =>
        Net.dicChip[id] = new() { netChipInfo = new() { ChipID = id, Exp = exp, Star = star, Analyse = analyse } };

    protected static CHARACTER_TABLE Hero(int id, int rarity = 0, int unlockItem = 0) => Data.CHARACTER_TABLE_DICT[id] =
        new() { n_ID = id, n_RARITY = rarity, n_ENABLE_FLAG = 1, n_UNLOCK_ID = unlockItem, n_UNLOCK_COUNT = 10 };

    protected static CharacterInfo OwnHero(int id, sbyte star = 0, sbyte favorite = 0) =>
        Net.dicCharacter[id] = new() { netInfo = new() { CharacterID = id, Star = star, State = 1, Favorite = favorite } };
}
