using Varno.Game.Events;

namespace Varno.Screens.Rewards;

/// <summary>What is special about the kiln's rewards: who is there already comes as something else, and luck may be worth a word in the store.</summary>
public partial class RewardPopupUI
{
    private const int TopRarity = 5, Lucky = 100, scoreCharacter = 60, scoreWeapon = 35, scorePickupCharacter = 100, scorePickupWeapon = 70;

    private bool isCeiling;

    /// <summary>With a ceiling draw nobody is asked for a review: that wasn't luck.</summary>
    public void Setup(NetRewardsEntity p_rewardsEntity, bool p_isCeiling)
    {
        isCeiling = p_isCeiling;
        List<int> heroes = [.. p_rewardsEntity.CharacterList.Select(c => c.CharacterID)], weapons = [.. p_rewardsEntity.WeaponList.Select(w => w.WeaponID)];
        Begin([.. p_rewardsEntity.RewardList.Select(r => (r, (RewardType)r.RewardType switch
        {
            RewardType.Character when !heroes.Remove(r.RewardID) => VarnoConst.GACHA_CHARA_CHANGE_ITEM,
            RewardType.Weapon when !weapons.Remove(r.RewardID) => VarnoConst.GACHA_WEAPON_CHANGE_ITEM,
            _ => 0,
        }))], Pace);
    }

    /// <summary>How many of an item stand for somebody of that rarity.</summary>
    public static int GetConvertAmount(int p_convertItemID, int rare) => (p_convertItemID == VarnoConst.GACHA_CHARA_CHANGE_ITEM, rare) switch
    {
        (true, > 0 and <= 3) => VarnoConst.GACHA_CHARA_CHANGE_ITEM_B,
        (true, 4) => VarnoConst.GACHA_CHARA_CHANGE_ITEM_A,
        (true, 5) => VarnoConst.GACHA_CHARA_CHANGE_ITEM_S,
        (false, > 0 and <= 3) => VarnoConst.GACHA_WEAPON_CHANGE_ITEM_B,
        (false, 4) => VarnoConst.GACHA_WEAPON_CHANGE_ITEM_A,
        (false, 5) => VarnoConst.GACHA_WEAPON_CHANGE_ITEM_S,
        _ => 0,
    };

    private static int Luck(NetRewardInfo reward)
    {
        (string bundle, string asset, int rare) = ("", "", 0);
        VarnoGameManager.GetRewardSpritePath(reward, ref bundle, ref asset, ref rare);
        if (rare != TopRarity) return 0;
        bool pickup = ExtendDataHelper.Instance.GACHA_TABLE_DICT.GetValueOrDefault(reward.GachaID)?.n_PICKUP == 1;
        return (RewardType)reward.RewardType switch
        {
            RewardType.Character => pickup ? scorePickupCharacter : scoreCharacter,
            RewardType.Weapon => pickup ? scorePickupWeapon : scoreWeapon,
            _ => 0,
        };
    }

    /// <summary>Whoever was lucky may have a word for the store.</summary>
    public static void AskForReview(IEnumerable<NetRewardInfo> given)
    {
        if (given.Sum(Luck) >= Lucky) StoreHelper.OpenStoreReview();
    }
}
