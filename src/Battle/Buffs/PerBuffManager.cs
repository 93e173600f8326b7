namespace Varno.Battle;

/// <summary>The buffs of one fighter.</summary>
public partial class PerBuffManager
{
    /// <summary>What a row does; up to 100 it helps, above it harms.</summary>
    public enum BUFF_TYPE
    {
        NONE, BUFF_ADD_ATK_DMG, BUFF_REDUCE_DMG, BUFF_ADD_ZOR_PERCENT, BUFF_ADD_ZOR_DMG, BUFF_ADD_MOVESPEED, BUFF_ENERGY_SHIELD, BUFF_UNBREAK,
        BUFF_PREVENT_DEBUFF, BUFF_GAIN_PASSIVE_SKILL = 11, BUFF_HEAL_ENHANCE = 13,
        DEBUFF_DE_ATK_DMG = 101, DEBUFF_INCREASE_DMG, DEBUFF_DE_ZOR_PERCENT, DEBUFF_DE_ZOR_DMG, DEBUFF_DE_MOVESPEED, DEBUFF_PERIOD_DMG, DEBUFF_STOP_ACT,
        DEBUFF_STOP_WEAPON, DEBUFF_SKILLDMG_ADD, DEBUFF_BAN_WEAPON, DEBUFF_BAN_SKILL, DEBUFF_ANTI_BUFF, DEBUFF_MEASURE_REDUCE, DEBUFF_DE_MOVESPEED_SP,
        DEBUFF_MARKED, DEBUFF_BLIND, DEBUFF_JEIS_VALENTINE_MARKED, DEBUFF_REVERSE_RIGHT_AND_LEFT, DEBUFF_BAN_AUTO_AIM, DEBUFF_BLACK, DEBUFF_NOMOVE,
        DEBUFF_MISS, DEBUFF_SCARE, DEBUFF_HEAL_WORSEN, DEBUFF_END,
    }

    public enum CHECH_BUFF_TYPE { BUFF, DEBUFF, ALL }

    /// <summary>How a buff is added.</summary>
    [Flags] public enum ADD_BUFF_BIT_PARAM { None = 0, CheckIgnoreWaitNetSync = 1, AddNoCheckCollider = 2, playSE = 4 }

    public class BuffStatus
    {
        public float fAtkDmgPercent, fZorDmgPercent, fZorPercent, fMoveSpeed, fReduceDmgPercent, fMissPercent;
        public int nEnergyShield, nEnergyShieldMax, nHealEnhance;
        public PerBuffManager refPBM = null!;
        public RefPassiveskill? refPS;
    }
    public List<PerBuff> listBuffs = [];
    public BuffStatus sBuffStatus = null!;
    public StageObjBase? SOB;
    public int nMeasureNow, nMeasureMax;
    public event Action<PerBuffManager>? UpdateBuffBar;
    public void Init(StageObjBase owner) => Later.Call();
    public void UpdateBuffTime() => Later.Call();
    public PerBuff? AddBuff(int nBuffID, int nAtk, int nMaxHP, int nskillid, bool bIsNetAdd = false, string sAdderID = "", int nBitParam = 0) => Later.Call<PerBuff?>();
    public void AddMeasure(int nAdd, bool bNeedSync) => Later.Call();
    public int ReduceDmgByEnergyShild(int nDmg) => Later.Call<int>();
    public bool CheckHasEffect(int effect, int stack = 1) => Later.Call<bool>();
    public bool CheckHasEffectByCONDITIONID(int id, int stack = 1) => Later.Call<bool>();
    public bool CheckHasMarkedEffect(int effect, string playerId, out PerBuff? row)
    {
        row = default!;
        return Later.Call<bool>();
    }
    public int GetBuffStack(int effect) => Later.Call<int>();
    public bool CheclIgnoreSkill(SKILL_TABLE skill) => Later.Call<bool>();
    public float GetEffectXByIDParam(int effect, int param, PerBuffManager shooter) => Later.Call<float>();
    public void RemoveBuff(int effect, bool bJustRemove, bool bReplace) => Later.Call();
    public void RemoveBuffByBuffID(int buffId, bool bJustRemove) => Later.Call();
    public void RemoveBuffByCONDITIONID(int id, bool bJustRemove) => Later.Call();
    public void RemoveBuffByBullet(SKILL_TABLE skill, string sNetSerialID, CHECH_BUFF_TYPE buffType) => Later.Call();
    public void RemoveMarkedEffect(int buffId, string playerId, bool bNeedSendSync) => Later.Call();
    public void ClearBuff() => Later.Call();
    public void SwitchBuffFX(bool bShow) => Later.Call();
    public void StopLoopSE() => Later.Call();
    public void SyncByNetBuff(List<PerBuff> received, bool bIgnoreWaitNetSync) => Later.Call();
    public List<PerBuff> GetSelfSyncBuffList() => Later.Call<List<PerBuff>>();
}
