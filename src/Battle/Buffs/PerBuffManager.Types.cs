namespace Varno.Battle;

public sealed partial class PerBuffManager
{
    /// <summary>What a row does; up to 100 it helps, above it harms, and from 1000 it only changes a skill's picture.</summary>
    public enum BUFF_TYPE
    {
        NONE, BUFF_ADD_ATK_DMG, BUFF_REDUCE_DMG, BUFF_ADD_ZOR_PERCENT, BUFF_ADD_ZOR_DMG, BUFF_ADD_MOVESPEED, BUFF_ENERGY_SHIELD, BUFF_UNBREAK,
        BUFF_PREVENT_DEBUFF, BUFF_UNBREAK_X, BUFF_IGNORE_SKILL, BUFF_GAIN_PASSIVE_SKILL, BUFF_HEAL_ENHANCE = 13,
        DEBUFF_DE_ATK_DMG = 101, DEBUFF_INCREASE_DMG, DEBUFF_DE_ZOR_PERCENT, DEBUFF_DE_ZOR_DMG, DEBUFF_DE_MOVESPEED, DEBUFF_PERIOD_DMG, DEBUFF_STOP_ACT,
        DEBUFF_STOP_WEAPON, DEBUFF_SKILLDMG_ADD, DEBUFF_BAN_WEAPON, DEBUFF_BAN_SKILL, DEBUFF_ANTI_BUFF, DEBUFF_MEASURE_REDUCE, DEBUFF_DE_MOVESPEED_SP,
        DEBUFF_MARKED, DEBUFF_BLIND, DEBUFF_JEIS_VALENTINE_MARKED, DEBUFF_REVERSE_RIGHT_AND_LEFT, DEBUFF_BAN_AUTO_AIM, DEBUFF_BLACK, DEBUFF_NOMOVE,
        DEBUFF_MISS, DEBUFF_SCARE, DEBUFF_HEAL_WORSEN, DEBUFF_END,
    }

    public enum CHECH_BUFF_TYPE { BUFF, DEBUFF, ALL }

    /// <summary>How a buff is added. What another game has told of isn't told again, and nothing keeps it off.</summary>
    [Flags] public enum ADD_BUFF_BIT_PARAM { None = 0, AddNoCheckCollider = 2, playSE = 4, FromNet = 8 }

    /// <summary>Why a buff goes. Passive skills wait for some of these.</summary>
    public enum DEL_BUFF_TYPE { NotListed, Expired, Removed, ShieldBroken, Replaced }

    /// <summary>The sum of a fighter's buffs, in percentage points that are added to 100.</summary>
    public sealed class BuffStatus(PerBuffManager owner)
    {
        private const float SlowestSpeed = -100;

        public float fAtkDmgPercent, fZorDmgPercent, fZorPercent, fMoveSpeed;
        /// <summary>Below 0 it takes more damage.</summary>
        public float fReduceDmgPercent;
        /// <summary>How often its own shots miss.</summary>
        public float fMissPercent;
        /// <summary>What is left of all shields, and what they were when whole.</summary>
        public int nEnergyShield, nEnergyShieldMax;
        public int nHealEnhance;
        /// <summary>How dark the fighter has been at most.</summary>
        public int nLaskBlackStack;

        public PerBuffManager refPBM => owner;
        public RefPassiveskill? refPS => owner.SOB?.tRefPassiveskill;
        public int nHP => owner.SOB?.Hp ?? 0;
        public int nMAXHP => owner.SOB?.MaxHp ?? 0;

        internal void Sum(List<PerBuff> buffs, float attackBonus)
        {
            fAtkDmgPercent = attackBonus;
            fZorDmgPercent = fZorPercent = fMoveSpeed = fReduceDmgPercent = fMissPercent = 0;
            nEnergyShield = nEnergyShieldMax = nHealEnhance = 0;
            foreach (PerBuff buff in buffs)
                if (buff.IsBuffOk) Add(buff);
            fMoveSpeed = Math.Max(fMoveSpeed, SlowestSpeed);
        }

        private void Add(PerBuff buff)
        {
            float points = buff.refCTable.f_EFFECT_X * buff.nStack;
            switch (buff.Kind)
            {
                case BUFF_TYPE.BUFF_ADD_ATK_DMG: fAtkDmgPercent += points; break;
                case BUFF_TYPE.BUFF_REDUCE_DMG: fReduceDmgPercent += points; break;
                case BUFF_TYPE.BUFF_ADD_ZOR_PERCENT: fZorPercent += points; break;
                case BUFF_TYPE.BUFF_ADD_ZOR_DMG: fZorDmgPercent += points; break;
                case BUFF_TYPE.BUFF_ADD_MOVESPEED: fMoveSpeed += points; break;
                case BUFF_TYPE.BUFF_ENERGY_SHIELD:
                    nEnergyShield += buff.nStack;
                    nEnergyShieldMax += buff.nOtherParam1;
                    break;
                case BUFF_TYPE.BUFF_HEAL_ENHANCE: nHealEnhance += HealPoints(buff); break;
                case BUFF_TYPE.DEBUFF_DE_ATK_DMG: fAtkDmgPercent -= points; break;
                case BUFF_TYPE.DEBUFF_INCREASE_DMG: fReduceDmgPercent -= points; break;
                case BUFF_TYPE.DEBUFF_DE_ZOR_PERCENT: fZorPercent -= points; break;
                case BUFF_TYPE.DEBUFF_DE_ZOR_DMG: fZorDmgPercent -= points; break;
                case BUFF_TYPE.DEBUFF_DE_MOVESPEED or BUFF_TYPE.DEBUFF_DE_MOVESPEED_SP: fMoveSpeed -= points; break;
                case BUFF_TYPE.DEBUFF_MISS: fMissPercent += points; break;
                case BUFF_TYPE.DEBUFF_HEAL_WORSEN: nHealEnhance -= HealPoints(buff); break;
            }
        }

        private static int HealPoints(PerBuff buff) => (int)(buff.refCTable.f_EFFECT_X + buff.refCTable.f_EFFECT_Y * buff.nStack);
    }
}
