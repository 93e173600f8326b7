namespace Varno.LocalServer;

/// <summary>Moonstrikes: learned one after the other, raised, given stars, and taken along, two at a time.</summary>
internal sealed class MoonstrikeRules : AnswerRules
{
    public FSUnlockRes Answer(FSUnlockReq r, Call call)
    {
        FS_TABLE row = call.Tables.Of<FS_TABLE>().GetValueOrDefault(r.TableDataID) ?? throw new Refusal(Code.FS_UNLOCK_DATA_ERROR);
        Dictionary<int, NetFinalStrikeInfo> own = call.Player.Moonstrikes;
        if (row.n_LV != 1) throw new Refusal(Code.FS_UNLOCK_DATA_ERROR);
        if (own.ContainsKey(row.n_FS_ID)) throw new Refusal(Code.FS_UNLOCK_ALREAD_HAVE);
        if (own.Values.Sum(strike => strike.Level) < row.n_UNLOCK_LV) throw new Refusal(Code.FS_UNLOCK_NOT_ENOUGHT_TOTALLEVEL);
        List<NetItemInfo> paid = row.n_UNLOCK_ID == 0 ? [] : [call.Pay(row.n_UNLOCK_ID, row.n_UNLOCK_COUNT, Code.FS_UNLOCK_NOT_ENOUGHT_ITEM)];
        return new() { Code = (int)Code.FS_UNLOCK_SUCCESS, FinalStrikeInfo = own[row.n_FS_ID] = new() { FinalStrikeID = row.n_FS_ID, Level = 1 }, ItemList = paid };
    }

    /// <summary>The row is that of the present level: it names the price of the next one.</summary>
    public FSLevelUpRes Answer(FSLevelUpReq r, Call call)
    {
        Dictionary<int, FS_TABLE> rows = call.Tables.Of<FS_TABLE>();
        FS_TABLE row = rows.GetValueOrDefault(r.TableDataID) ?? throw new Refusal(Code.FS_LEVELUP_DATA_ERROR);
        if (!call.Player.Moonstrikes.TryGetValue(row.n_FS_ID, out NetFinalStrikeInfo? strike)) throw new Refusal(Code.FS_LEVELUP_NO_FS);
        if (strike.Level != row.n_LV) throw new Refusal(Code.FS_LEVELUP_DATA_ERROR);
        if (!rows.Values.Any(next => next.n_FS_ID == row.n_FS_ID && next.n_LV == row.n_LV + 1)) throw new Refusal(Code.FS_LEVELUP_REACH_LIMIT);
        List<NetItemInfo> paid =
        [
            call.Pay(call.Tables["ITEMID_FS_POWERUP"], row.n_MATERIAL, Code.FS_LEVELUP_NOT_ENOUGHT_ITEM),
            call.Pay(call.Tables["ITEMID_MONEY"], row.n_MONEY, Code.FS_LEVELUP_NOT_ENOUGHT_MONEY),
        ];
        strike.Level++;
        return new() { Code = (int)Code.FS_LEVELUP_SUCCESS, FinalStrikeInfo = strike, ItemList = paid };
    }

    public FSUpgradeStarRes Answer(FSUpgradeStarReq r, Call call)
    {
        if (!call.Player.Moonstrikes.TryGetValue(r.FinalStrikeID, out NetFinalStrikeInfo? strike)) throw new Refusal(Code.FS_UPGRADESTAR_NO_FS);
        STAR_TABLE? star = call.Tables.Of<STAR_TABLE>().GetValueOrDefault(r.UpgradeId);
        if (star is not { n_TYPE: (int)StarTableType.FinalStrike, n_MATERIAL: not 0 } || star.n_MAINID != strike.FinalStrikeID || star.n_STAR != strike.Star)
            throw new Refusal(Code.FS_UPGRADESTAR_DATA_NOT_MATCH);
        List<NetItemInfo> paid = call.PayRecipe(star.n_MATERIAL, Code.FS_UPGRADESTAR_NOT_ENOUGHT_ITEM);
        strike.Star++;
        return new() { Code = (int)Code.FS_UPGRADESTAR_SUCCESS, FinalStrikeInfo = strike, ItemList = paid };
    }

    /// <summary>One that changes sides swaps with the other.</summary>
    public FSSetupRes Answer(FSSetupReq r, Call call)
    {
        const int First = 1;
        if (r.FinalStrikeID != 0 && !call.Player.Moonstrikes.ContainsKey(r.FinalStrikeID)) throw new Refusal(Code.FS_SETUP_NOT_HAVE);
        NetPlayerInfo i = call.Info;
        if (r.WieldPart == First) (i.MainWeaponFSID, i.SubWeaponFSID) = (r.FinalStrikeID, r.FinalStrikeID != 0 && i.SubWeaponFSID == r.FinalStrikeID ? i.MainWeaponFSID : i.SubWeaponFSID);
        else (i.SubWeaponFSID, i.MainWeaponFSID) = (r.FinalStrikeID, r.FinalStrikeID != 0 && i.MainWeaponFSID == r.FinalStrikeID ? i.SubWeaponFSID : i.MainWeaponFSID);
        return new() { Code = (int)Code.FS_SETUP_SUCCESS, PlayerInfo = i };
    }
}
