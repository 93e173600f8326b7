using System.Diagnostics.CodeAnalysis;

namespace Varno.Game;

/// <summary>Answers what screens ask about the local player: what they hold, their level, their energy.</summary>
public sealed partial class PlayerHelper : ManagedSingleton<PlayerHelper>
{
    /// <summary>The name that new players have on the server.</summary>
    public const string Nameless = "-";

    private int cacheExp = -1, cacheLv = -1;
    private Dictionary<int, EXP_TABLE>? _cacheTable;

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>How many of an item the player holds.</summary>
    public int GetItemValue(int nItemID) => Net.dicItem.GetValueOrDefault(nItemID)?.netItemInfo?.Stack ?? 0;

    public int GetCoppers() => GetItemValue(VarnoConst.ITEMID_MONEY);
    public int GetFreeJewel() => GetItemValue(VarnoConst.ITEMID_FREE_JEWEL);
    public int GetPaidJewel() => GetItemValue(VarnoConst.ITEMID_JEWEL);
    public int GetTotalJewel() => GetFreeJewel() + GetPaidJewel();
    public int GetSkillPoint() => GetItemValue(VarnoConst.ITEMID_SKILL_POINT);
    public int GetProfPoint() => GetItemValue(VarnoConst.ITEMID_SHARE_PROF);
    public int GetResearchExp() => GetItemValue(VarnoConst.ITEMID_RESEARCH_EXP);
    public int GetCardExpansion() => GetItemValue(VarnoConst.ITEMID_CARD_SLOT);
    public int GetCardDeployExpansion() => GetItemValue(VarnoConst.CARD_DEPLOY_ITEM);

    /// <summary>What a player is called who has not chosen a name yet.</summary>
    public string NameOf(string nickname) => nickname == Nameless ? Texts.GetStr("HOME_NAMELESS") : nickname;

    public int GetExp() => Net.playerInfo.netPlayerInfo?.Exp ?? 0;
    public EXP_TABLE GetExpTable() => Tables.GetExpTable(GetExp());

    /// <summary>The player's level. Lists ask for it with every card, so it stays until the experience or the table changes.</summary>
    public int GetLV()
    {
        (int exp, Dictionary<int, EXP_TABLE> table) = (GetExp(), Data.EXP_TABLE_DICT);
        if (exp == cacheExp && table == _cacheTable) return cacheLv;
        (cacheExp, _cacheTable) = (exp, table);
        return cacheLv = GetExpTable().n_ID;
    }

    public int GetStaminaLimit() => Tables.GetStaminaLimit(GetLV());

    /// <summary>The energy now, with what came back since the server told it.</summary>
    public int GetStamina() => Net.playerInfo.netPlayerInfo is { } player
        ? Recovered(player.ActionPoint, player.ActionPointTimer, GetStaminaLimit(), VarnoConst.AP_RECOVER_TIME) : 0;

    public int GetEventStamina() => Net.playerInfo.netPlayerInfo is { } player
        ? Recovered(player.EventActionPoint, player.EventActionPointTimer, VarnoConst.EP_MAX, VarnoConst.EP_RECOVER_TIME) : 0;

    /// <summary>When the next point of festival energy comes back, in seconds since 1970.</summary>
    public long NextEventStamina() => Net.playerInfo.netPlayerInfo is { } player
        ? Recovery.At(VarnoGameManager.Instance.ServerUnixTimeNowUTC, player.EventActionPoint, player.EventActionPointTimer, VarnoConst.EP_MAX, VarnoConst.EP_RECOVER_TIME).Since + VarnoConst.EP_RECOVER_TIME * 60L : 0;

    private static int Recovered(int points, int since, int limit, int minutes) =>
        Recovery.At(VarnoGameManager.Instance.ServerUnixTimeNowUTC, points, since, limit, minutes).Points;

    /// <summary>Whether the player can pay a recipe. Names the first item that is short; 0 when the recipe is missing or money is.</summary>
    public bool CheckMaterialEnough(int materialID, out int firstNotEnoughItemID)
    {
        firstNotEnoughItemID = 0;
        if (!Data.MATERIAL_TABLE_DICT.TryGetValue(materialID, out MATERIAL_TABLE? recipe) || recipe.n_MONEY > GetCoppers()) return false;
        firstNotEnoughItemID = Recipes.FirstMissing(recipe, GetSpendableValue);
        return firstNotEnoughItemID == 0;
    }

    /// <summary>How much of an item can be spent: paid jewels stand in for free ones.</summary>
    public int GetSpendableValue(int nItemID) => nItemID == VarnoConst.ITEMID_FREE_JEWEL ? GetTotalJewel() : GetItemValue(nItemID);

    /// <summary>The held items of a type, by id.</summary>
    public List<NetItemInfo> GetListNetItemByType(ItemType p_itemType) =>
    [
        .. Net.dicItem.Values.Select(i => i.netItemInfo).OfType<NetItemInfo>()
            .Where(i => i.Stack >= 1 && Tables.GetItem(i.ItemID, out ITEM_TABLE? row) && row.n_TYPE == (int)p_itemType)
            .OrderBy(i => i.ItemID),
    ];

    public bool ParserUnsealedBattleSetting(string p_setting, [NotNullWhen(true)] out NetSealBattleSettingInfo? netSealBattleSettingInfo) =>
        JsonHelper.TryDeserialize(p_setting, out netSealBattleSettingInfo);

    public bool CheckPlayerIsSelf(string? playerId) => !string.IsNullOrEmpty(playerId) && playerId == Save.CurrentPlayerID;
}
