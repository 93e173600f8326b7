namespace Varno.Screens.Recruiting;

/// <summary>What prizes are called, how rare they are, and the colour in which that glows.</summary>
internal static class Prizes
{
    private static VarnoTextDataManager Names => VarnoTextDataManager.Instance;

    public static NetRewardInfo Reward(this GACHA_TABLE prize) =>
        new() { RewardType = (sbyte)prize.n_REWARD_TYPE, RewardID = prize.n_REWARD_ID, Amount = Math.Max(1, prize.n_AMOUNT_MIN), GachaID = prize.n_ID };

    public static bool IsKind(this NetRewardInfo reward, RewardType kind) => reward.RewardType == (sbyte)kind;

    public static string Name(this NetRewardInfo reward) => (RewardType)reward.RewardType switch
    {
        RewardType.Item => Tables.GetItemName(reward.RewardID),
        RewardType.Weapon => Tables.GetWeaponName(reward.RewardID),
        RewardType.Character => Tables.GetHeroName(reward.RewardID),
        RewardType.Equipment when Tables.GetEquip(reward.RewardID, out EQUIP_TABLE? gear) => VarnoGameUtility.GetL10nValue(Names.EQUIPTEXT_TABLE_DICT, gear.w_NAME),
        RewardType.Chip when Data.DISC_TABLE_DICT.TryGetValue(reward.RewardID, out DISC_TABLE? chip) => VarnoGameUtility.GetL10nValue(Names.DISCTEXT_TABLE_DICT, chip.w_NAME),
        RewardType.Card when Data.CARD_TABLE_DICT.TryGetValue(reward.RewardID, out CARD_TABLE? card) => VarnoGameUtility.GetL10nValue(Names.CARDTEXT_TABLE_DICT, card.w_NAME),
        _ => "",
    };

    public static int Rarity(this NetRewardInfo reward)
    {
        (string bundle, string asset, int rare) = ("", "", 0);
        VarnoGameManager.GetRewardSpritePath(reward, ref bundle, ref asset, ref rare);
        return rare;
    }

    public static Color Glow(int rarity) => Theme.Ranks[Math.Clamp(rarity - 1, 0, Theme.Ranks.Count - 1)];
}
