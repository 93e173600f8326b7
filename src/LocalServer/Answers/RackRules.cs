namespace Varno.LocalServer;

/// <summary>The Weapon Rack: places are opened and raised step by step, and weapons rest there.</summary>
internal sealed class RackRules : AnswerRules
{
    /// <summary>The row names the level that the place has before the step; the first step opens the place.</summary>
    public UpgradeBenchSlotRes Answer(UpgradeBenchSlotReq r, Call call)
    {
        if (call.Tables.Of<BACKUP_TABLE>().GetValueOrDefault(r.BenchID) is not { n_MATERIAL: not 0 } step) throw new Refusal(Code.BENCHWEAPON_UPGRADE_NO_DATA);
        NetBenchInfo place = call.Player.Rack.GetValueOrDefault(step.n_SLOT) ?? new() { BenchSlot = (sbyte)step.n_SLOT };
        if (place.Level != step.n_SLOT_LV) throw new Refusal(Code.BENCHWEAPON_UPGRADE_SLOT_ERROR);
        if (call.Level < step.n_PLAYER_RANK) throw new Refusal(Code.BENCHWEAPON_UPGRADE_PLAYERLEVEL_ERROR);
        List<NetItemInfo> paid = call.PayRecipe(step.n_MATERIAL, Code.BENCHWEAPON_UPGRADE_NOT_ENOUGH_MATERIAL);
        place.Level++;
        call.Player.Rack[step.n_SLOT] = place;
        return new() { Code = (int)Code.BENCHWEAPON_UPGRADE_SUCCESS, BenchWeaponInfo = place, ItemList = paid };
    }

    /// <summary>Weapon 0 clears the place. A weapon rests in one place only, and not while it is in somebody's hand.</summary>
    public SetBenchWeaponRes Answer(SetBenchWeaponReq r, Call call)
    {
        if (!call.Player.Rack.TryGetValue(r.BenchSlot, out NetBenchInfo? place)) throw new Refusal(Code.BENCHWEAPON_SETUP_SLOT_ERROR);
        List<NetBenchInfo> changed = [place];
        if (r.WeaponID != 0)
        {
            if (!call.Player.Weapons.ContainsKey(r.WeaponID)) throw new Refusal(Code.BENCHWEAPON_SETUP_NO_WEAPON);
            if (r.WeaponID == call.Info.MainWeaponID || r.WeaponID == call.Info.SubWeaponID) throw new Refusal(Code.BENCHWEAPON_SETUP_WEAPON_WIELDED);
            foreach (NetBenchInfo other in call.Player.Rack.Values.Where(p => p != place && p.WeaponID == r.WeaponID))
            {
                other.WeaponID = 0;
                changed.Add(other);
            }
        }
        place.WeaponID = r.WeaponID;
        return new() { Code = (int)Code.BENCHWEAPON_SETUP_SUCCESS, BenchWeaponInfoList = changed };
    }
}
