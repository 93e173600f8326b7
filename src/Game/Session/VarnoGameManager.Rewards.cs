namespace Varno.Game;

/// <summary>What rewards look like, and the popup that shows them.</summary>
public sealed partial class VarnoGameManager
{
    /// <summary>Where a reward's icon lies, and its rarity; answers its kind and, for items, the item's own. A reward of nothing has no icon.</summary>
    public static int[] GetRewardSpritePath(NetRewardInfo reward, ref string bundlePath, ref string assetPath, ref int rare)
    {
        int[] kinds = [reward.RewardType, 0];
        if (reward.Amount <= 0) return kinds;
        AssetBundleScriptableObject paths = AssetBundleScriptableObject.Instance;
        switch ((RewardType)reward.RewardType)
        {
            case RewardType.Item when Tables.GetItem(reward.RewardID, out ITEM_TABLE? item):
                (bundlePath, assetPath, rare, kinds[1]) = (paths.GetIconItem(item.s_ICON), item.s_ICON, item.n_RARE, item.n_TYPE);
                break;
            case RewardType.Weapon when Data.WEAPON_TABLE_DICT.TryGetValue(reward.RewardID, out WEAPON_TABLE? weapon):
                (bundlePath, assetPath, rare) = (paths.m_iconWeapon, weapon.s_ICON, weapon.n_RARITY);
                break;
            case RewardType.Character when Data.CHARACTER_TABLE_DICT.TryGetValue(reward.RewardID, out CHARACTER_TABLE? character):
                assetPath = "icon_" + character.s_ICON;
                (bundlePath, rare) = (paths.GetIconCharacter(assetPath), character.n_RARITY);
                break;
            case RewardType.Equipment when Data.EQUIP_TABLE_DICT.TryGetValue(reward.RewardID, out EQUIP_TABLE? equip):
                (bundlePath, assetPath, rare) = (paths.m_iconEquip, equip.s_ICON, equip.n_RARE);
                break;
            case RewardType.Chip when Data.DISC_TABLE_DICT.TryGetValue(reward.RewardID, out DISC_TABLE? chip):
                (bundlePath, assetPath, rare) = (paths.m_iconChip, chip.s_ICON, chip.n_RARITY);
                break;
            case RewardType.Card when Data.CARD_TABLE_DICT.TryGetValue(reward.RewardID, out CARD_TABLE? card):
                (bundlePath, assetPath, rare) = ($"{paths.m_iconCard}card_patch{card.n_PATCH}_small", card.s_ICON, card.n_RARITY);
                break;
        }
        return kinds;
    }

    /// <summary>The same for what a draw can give; false when that has no icon.</summary>
    public static bool GetRewardSpritePath(GACHA_TABLE draw, ref string bundlePath, ref string assetPath)
    {
        int rare = 0;
        (bundlePath, assetPath) = ("", "");
        GetRewardSpritePath(new NetRewardInfo { RewardType = (sbyte)draw.n_REWARD_TYPE, RewardID = draw.n_REWARD_ID, Amount = 1 }, ref bundlePath, ref assetPath, ref rare);
        return assetPath.Length > 0;
    }

    public static void ShowGetAPEPDialog(int apCount, int epCount)
    {
        List<NetRewardInfo> rewards = [];
        AddAPEPToRewardList(rewards, apCount, epCount);
        RewardScreens.Show(rewards);
    }
}
