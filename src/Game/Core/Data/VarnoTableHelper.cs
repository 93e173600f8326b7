using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Varno.Game.Events;

namespace Varno.Game;

/// <summary>Answers what the game asks the data tables: a row, a list of rows, a level, a date.</summary>
public sealed partial class VarnoTableHelper : ManagedSingleton<VarnoTableHelper>
{
    /// <summary>Marks of a mob that is more than an ordinary one.</summary>
    [Flags]
    public enum MOB_SP_FLAG { MOB_SP_NONE = 0, MOB_SP_BOSS = 1, MOB_SP_ALL = 0xFFFFFF }

    private const int UsualArea = 218;

    private HashSet<string> HashABManagerTablePath = [];
    private string s_cacheModelExtraSize = "";
    private float[] useSize = [];

    public override void Initialize() => ABManagerTableInit();

    /// <summary>Takes over what a reload of the tables changed.</summary>
    public void StageValidInit() => Initialize();

    public override void Dispose() { }

    // Battles ask for these two all the time; the short form with a default goes through an interface and takes twice as long.
    public CHARACTER_TABLE? GetCharacterTable(int characterID) => Data.CHARACTER_TABLE_DICT.TryGetValue(characterID, out CHARACTER_TABLE? row) ? row : null;
    public CHARACTER_TABLE? GetStandByChara(int characterID) => GetCharacterTable(characterID);

    /// <summary>The heroes that loading screens show.</summary>
    public CHARACTER_TABLE[] GetCharacterByLoading() => [.. Data.CHARACTER_TABLE_DICT.Values.Where(c => c.n_LOADING == 1)];

    /// <summary>The numbers in a placement text. The same text comes often, so the last one stays read.</summary>
    public float[] GetCharacterTableExtraSize(string s_ModelExtraSize)
    {
        if (s_ModelExtraSize == s_cacheModelExtraSize) return useSize;
        useSize = [.. s_ModelExtraSize.Split(',').Select(part => float.Parse(part, CultureInfo.InvariantCulture))];
        s_cacheModelExtraSize = s_ModelExtraSize;
        return useSize;
    }

    public WEAPON_TABLE? GetWeaponTable(int weaponID) => Data.WEAPON_TABLE_DICT.TryGetValue(weaponID, out WEAPON_TABLE? row) ? row : null;
    public bool GetEquip(int equipID, [NotNullWhen(true)] out EQUIP_TABLE? equip) => Data.EQUIP_TABLE_DICT.TryGetValue(equipID, out equip);

    /// <summary>Looks among the items of the tables and those that the server added.</summary>
    public bool GetItem(int itemID, [NotNullWhen(true)] out ITEM_TABLE? item) => ExtendDataHelper.Instance.ITEM_TABLE_DICT.TryGetValue(itemID, out item);

    public int GetItemMax(int itemID) => GetItem(itemID, out ITEM_TABLE? item) ? item.n_MAX : 0;

    /// <summary>Names are empty where the tables have nobody and nothing of that id. What stands for a card is called like it.</summary>
    public string GetItemName(int itemID) => !GetItem(itemID, out ITEM_TABLE? item) ? ""
        : GetCard(item) is { } card ? VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.CARDTEXT_TABLE_DICT, card.w_NAME)
        : VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.ITEMTEXT_TABLE_DICT, item.w_NAME);

    public string GetHeroName(int heroID) =>
        GetCharacterTable(heroID) is { } hero ? VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.CHARATEXT_TABLE_DICT, hero.w_NAME) : "";

    public string GetWeaponName(int weaponID) =>
        GetWeaponTable(weaponID) is { } weapon ? VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.WEAPONTEXT_TABLE_DICT, weapon.w_NAME) : "";

    /// <summary>Whether the item stands for a card, whose id is its second value.</summary>
    public bool IsCard(ITEM_TABLE item) => item is { n_TYPE: (int)ItemType.GiftPack, n_TYPE_X: 1 } && (int)item.f_VALUE_Y > 0;

    /// <summary>The card that an item stands for.</summary>
    public CARD_TABLE? GetCard(ITEM_TABLE item) => IsCard(item) ? Data.CARD_TABLE_DICT.GetValueOrDefault((int)item.f_VALUE_Y) : null;

    /// <summary>The item that stands for a card.</summary>
    public ITEM_TABLE? GetCardItem(int cardID) => ExtendDataHelper.Instance.ITEM_TABLE_DICT.Values.FirstOrDefault(item => IsCard(item) && (int)item.f_VALUE_Y == cardID);

    public string GetCardTypeAssetName(int cardType) => "ui_iconsource_card_ball_s_" + ((CardColorType)cardType).ToString().ToLowerInvariant();

    /// <summary>The area that the player lives in, as far as it is known; it decides which pages the settings offer.</summary>
    public AREA_TABLE GetSaveArea() => GetArea(Save.Locate);

    /// <summary>The area of a country, or the usual one.</summary>
    public AREA_TABLE GetArea(string? country) => Data.AREA_TABLE_DICT.Values.FirstOrDefault(area => area.s_CODE == country) ?? Data.AREA_TABLE_DICT[UsualArea];

    private void ABManagerTableInit() => HashABManagerTablePath = [.. Data.ABMANAGER_TABLE_DICT.Values.Select(row => row.s_PATH)];

    /// <summary>Whether the bundle is left out of what is still to download.</summary>
    public bool ABIgnoreFromTable(string path) => HashABManagerTablePath.Contains(path);
}
