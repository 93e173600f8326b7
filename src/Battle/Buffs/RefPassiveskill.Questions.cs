namespace Varno.Battle;

/// <summary>What others ask about a fighter's passive skills, and what these need to be loaded.</summary>
public sealed partial class RefPassiveskill
{
    private PassiveskillStatus? ChipOf(int weaponCheck) => weaponCheck switch
    {
        MainWeapon => tMainPassiveskillStatus,
        SubWeapon => tSubPassiveskillStatus,
        _ => null,
    };

    /// <summary>The weapon's chip acts at certain moments, and only so often.</summary>
    internal bool IsWeaponChipCounted(int weaponCheck) => ChipOf(weaponCheck) is { tSKILL_TABLE.n_MAGAZINE: > 0 };

    /// <summary>From 0 to 1, for the chip's button: what is left in its magazine, how far it has reloaded, and how near its next use is.</summary>
    public float GetWeaponChipBulletPercent(int weaponCheck) => ChipOf(weaponCheck)?.GetBulletPercent(fNowTotalLeftTime) ?? 0;
    /// <inheritdoc cref="GetWeaponChipBulletPercent"/>
    public float GetWeaponChipSkillCD(int weaponCheck) => ChipOf(weaponCheck)?.GetCDPercent(fNowTotalLeftTime) ?? 0;
    /// <inheritdoc cref="GetWeaponChipBulletPercent"/>
    public float GetWeaponChipUseCD(int weaponCheck) => ChipOf(weaponCheck)?.GetUseCDPercent(fNowTotalLeftTime) ?? 0;

    /// <summary>The gauge is shown as a number of its own.</summary>
    public bool IsSpecialCount(out SKILL_TABLE? row)
    {
        row = null;
        foreach (PassiveskillStatus status in listAddStatusPassiveskill)
            if (status.tSKILL_TABLE is { n_USE_TYPE: (int)PS_USE_TYPE.SPECIAL_COUNT, n_TRIGGER_X: > 0, n_TRIGGER_Y: > 0 } found) row = found;
        return row is not null;
    }

    /// <summary>What one of them takes out of the gauge when it acts; 0 if none does.</summary>
    public int GetGaugePrice()
    {
        foreach (List<PassiveskillStatus> list in _lists)
            foreach (PassiveskillStatus status in list)
                if (status.tSKILL_TABLE is { n_MAGAZINE_TYPE: (int)MagazineType.MEASURE, n_USE_COST: > 0 and var price }) return price;
        return 0;
    }

    public bool HaveFlyMode() => GetFlyParam(out _);

    public bool GetFlyParam(out SKILL_TABLE? row)
    {
        row = null;
        foreach (PassiveskillStatus status in listAddStatusPassiveskill)
            if (status.Effect == SkillEffect.FLY_MODE)
            {
                row = status.tSKILL_TABLE;
                return true;
            }
        return false;
    }

    /// <summary>Whether the fighter resists a kind of debuff this time. Only a single skill keeps it off for certain: several together leave it one chance in ten.</summary>
    public bool CheckPreventBuffPS(int debuffEffectId)
    {
        const int MostTogether = 9000;
        (int sum, int best) = (0, 0);
        foreach (PassiveskillStatus status in listPreventBuffPassiveskill)
            if (status.tSKILL_TABLE is { n_TRIGGER_RATE: var rate } row && row.n_TRIGGER_X == debuffEffectId) (sum, best) = (sum + rate, Math.Max(best, rate));
        return sum > 0 && VarnoBattleUtility.Roll(Math.Max(best, Math.Min(sum, MostTogether)));
    }

    /// <summary>Names all shots and effects that the passives may bring.</summary>
    public void PreloadAllPassiveskill(Action<SKILL_TABLE>? loadBullet, Action<string>? loadFx)
    {
        foreach (List<PassiveskillStatus> list in _lists)
            foreach (PassiveskillStatus status in list)
            {
                SKILL_TABLE row = status.tSKILL_TABLE;
                if (!row.s_MODEL.IsNullString()) loadBullet?.Invoke(row);
                if (PerBuffManager.RowOf(row.n_CONDITION_ID) is not { } buff) continue;
                if (!buff.s_DURING_FX.IsNullString()) loadFx?.Invoke(buff.s_DURING_FX);
                if (!buff.s_HIT_FX.IsNullString()) loadFx?.Invoke(buff.s_HIT_FX);
                if (buff.n_EFFECT != (int)PerBuffManager.BUFF_TYPE.BUFF_GAIN_PASSIVE_SKILL) continue;
                foreach (float id in (ReadOnlySpan<float>)[buff.f_EFFECT_X, buff.f_EFFECT_Y, buff.f_EFFECT_Z])
                    if (RowOf((int)id) is { } lent) loadBullet?.Invoke(lent);
            }
    }
}
