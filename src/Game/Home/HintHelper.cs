using Varno.Game.Events;
using Varno.Game.Missions;

namespace Varno.Game.Home;

/// <summary>Answers for the red marks of the menus: waiting sparring rewards, the guide's advice, moonstrikes that can grow.</summary>
public sealed class HintHelper : ManagedSingleton<HintHelper>
{
    private static readonly MultiPlayGachaType[] SparringRewards = [MultiPlayGachaType.PVP_DAILY, MultiPlayGachaType.PVP_WEEKLY], SeasonRewards = [MultiPlayGachaType.ARENA_DAILY, MultiPlayGachaType.ARENA_WEEKLY];

    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>Whether sparring has earned rewards that were not drawn yet.</summary>
    public bool DisplayPvpRewardHint => Player.GetLV() >= VarnoConst.OPENRANK_PVP && Array.Exists(SparringRewards, IsAnyLeft);
    /// <summary>Whether season matches have.</summary>
    public bool DisplaySeasonRewardHint => Array.Exists(SeasonRewards, IsAnyLeft);

    /// <summary>Whether the player has parcels that nobody has opened yet. Those with energy are kept until it is short.</summary>
    public bool HasParcel => Player.GetListNetItemByType(ItemType.GiftPack).Exists(static own => Tables.GetItem(own.ItemID, out ITEM_TABLE? parcel) &&
        Parcels.Most(ExtendDataHelper.Instance.GACHA_TABLE_DICT.Values, parcel, VarnoConst.ITEMID_AP, 1) == 0);

    private static bool IsAnyLeft(MultiPlayGachaType type)
    {
        int earned = 0;
        foreach (PVP_REWARD_TABLE row in Tables.GetPvpRewardTableByType((int)type))
            if (MissionHelper.Instance.GetMissionCounter(row.n_COUNTER) is >= 1 and var count && row.n_CONDITION_X <= count) earned += row.n_GACHACOUNT;
        return earned > Net.mmapMultiPlayGachaRecord[type].Count;
    }

    /// <summary>Whether the player is weaker than the guide advises at this level, and hasn't read there yet what would help.</summary>
    public bool DisplayGuideHint => Save.GuideReadLevel != Player.GetLV() && Data.BPGUIDE_TABLE_DICT.TryGetValue(Player.GetLV(), out BPGUIDE_TABLE? advice) &&
        Player.GetBattlePower() < advice.n_TOTAL_BP;

    /// <summary>Whether a moonstrike can be unlocked or get a star. Worked out only after something has changed.</summary>
    public bool IsAnyFinalStrikeCanStrengthen()
    {
        UpdateFinalStrikeDirty();
        return Net.bIsAnyFinalStrikeCanStrengthen && PlayerHelper.Instance.GetLV() >= VarnoConst.OPENRANK_FS;
    }

    public void UpdateFinalStrikeDirty()
    {
        if (!FinalStrikeInfo.bIsAnyDirty) return;
        FinalStrikeInfo.bIsAnyDirty = false;       // first, as the questions below ask for this again
        Net.nTotalFSLv = Net.dicFinalStrike.Values.Sum(f => f.netFinalStrikeInfo?.Level ?? 0);
        Net.bIsAnyFinalStrikeCanStrengthen = Data.FS_TABLE_DICT.Values.Where(row => row.n_LV == 1)
            .Any(row => IsFinalStrikeCanUnLock(row.n_FS_ID) || IsFinalStrikeCanStarUp(row.n_FS_ID));
    }

    public bool IsFinalStrikeCanUnLock(int nFSID)
    {
        if (Net.dicFinalStrike.ContainsKey(nFSID)) return false;
        UpdateFinalStrikeDirty();
        return Data.FS_TABLE_DICT.Values.FirstOrDefault(row => row.n_FS_ID == nFSID) is { } first &&
            Net.nTotalFSLv >= first.n_UNLOCK_LV && Player.GetItemValue(first.n_UNLOCK_ID) >= first.n_UNLOCK_COUNT;
    }

    public bool IsFinalStrikeCanStarUp(int nFSID)
    {
        if (FinalStrikeInfo.bIsItmeUpdateDirty)
        {
            FinalStrikeInfo.bIsItmeUpdateDirty = false;
            foreach (FinalStrikeInfo each in Net.dicFinalStrike.Values) each.bIsDirty = true;
        }
        if (!Net.dicFinalStrike.TryGetValue(nFSID, out FinalStrikeInfo? strike)) return false;
        if (!strike.bIsDirty) return strike.bIsCanStarUp;
        strike.bIsDirty = false;
        STAR_TABLE? next = Tables.GetStarTable(StarTableType.FinalStrike, nFSID, strike.netFinalStrikeInfo?.Star ?? 0);
        return strike.bIsCanStarUp = next is { n_MATERIAL: not 0 } && Player.CheckMaterialEnough(next.n_MATERIAL, out _);
    }
}
