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
        bool isOthers = buffs.SOB is VarnoCharacter { IsLocalPlayer: false };
        foreach (ComboCheckBuff need in ComboCheckBuffs) buffs.AddBuff(need.nBuffID, 0, 0, 0, bIsNetAdd: isOthers);
    }

    public void RemoveComboBuff(PerBuffManager buffs)
    {
        foreach (ComboCheckBuff need in ComboCheckBuffs) buffs.RemoveBuffByCONDITIONID(need.nBuffID);
    }
}
