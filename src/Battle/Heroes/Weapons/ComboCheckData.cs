namespace Varno.Battle;

/// <summary>A buff that a combo step needs, and how often.</summary>
public readonly record struct ComboCheckBuff(int nBuffID, int nBuffCount);

/// <summary>One step of a combo: using one skill opens another in its slot, for as long as some buffs last.</summary>
public sealed record ComboCheckData(int nTriggerSkillID, int nComboSkillID, ComboCheckBuff[] ComboCheckBuffs)
{
    public bool CheckHasAllBuff(PerBuffManager buffs)
    {
        foreach (ComboCheckBuff need in ComboCheckBuffs)
            if (!buffs.CheckHasEffectByCONDITIONID(need.nBuffID, need.nBuffCount)) return false;
        return true;
    }

    public void AddComboBuff(PerBuffManager buffs)
    {
        // His own device knows of it already.
        PerBuffManager.ADD_BUFF_BIT_PARAM how = buffs.SOB is VarnoCharacter { IsLocalPlayer: false } ? PerBuffManager.ADD_BUFF_BIT_PARAM.FromNet : PerBuffManager.ADD_BUFF_BIT_PARAM.None;
        foreach (ComboCheckBuff need in ComboCheckBuffs) buffs.AddBuff(need.nBuffID, 0, 0, 0, how: how);
    }

    public void RemoveComboBuff(PerBuffManager buffs)
    {
        foreach (ComboCheckBuff need in ComboCheckBuffs) buffs.RemoveBuffByCONDITIONID(need.nBuffID);
    }
}
