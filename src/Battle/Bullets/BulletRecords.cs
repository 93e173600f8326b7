namespace Varno.Battle;

/// <summary>What bullets tell each other's players. The names and their order are those of the messages.</summary>
public abstract partial class BulletBase
{
    /// <summary>A hit with its result, for those who didn't work it out themselves.</summary>
    public sealed class DmgStack
    {
        public string sPlayerID = "", sShotPlayerID = "";
        /// <summary>Where the blow went.</summary>
        public float fWay;
        public int nSkillID, nDmg, nRecordID, nNetID;
        public string sOwner = "";
        public int nSubPartID, nDamageType, nWeaponCheck, nWeaponType, nHP, nEndHP, nEnergyShield, nDmgHP, nHealHP, nLastHitStatus;
        public float fZorDmgFactor, fLastDmgFactor;
        public int nLastZorPercent;
        public float fLastBlockFactor;
        public int nLastBuffFactor;
        public Vector3 vHitBack;
        public int nBreakEnergyShieldBuffID;
        private int _healed, _lost;

        /// <summary>The health that it took.</summary>
        public int Lost => nHP - nEndHP;

        /// <summary>Begins anew, before the target takes it: who is hit by whom, and how the target stands. Healing is below 0.</summary>
        public void Begin(StageObjBase target, string shooter, int damage)
        {
            (sPlayerID, sShotPlayerID, nDmg, sOwner, fWay) = (target.sNetSerialID, shooter, damage, "", 0);
            (nSkillID, nRecordID, nNetID, nSubPartID, nDamageType, nWeaponCheck, nWeaponType) = (0, target.GetNowRecordNO(), 0, 0, 0, 0, 0);
            (nLastHitStatus, fZorDmgFactor, fLastDmgFactor, nLastZorPercent, fLastBlockFactor, nLastBuffFactor) = (0, 0, 0, 0, 0, 0);
            (_healed, _lost) = (target.HealHp, target.DmgHp);
            (nHP, nEnergyShield, vHitBack, nBreakEnergyShieldBuffID) = (target.Hp, target.selfBuffManager.sBuffStatus.nEnergyShield, default, 0);
        }

        /// <summary>The target has taken it: others learn how it stands now.</summary>
        public void End(StageObjBase target)
        {
            (nEndHP, nDmgHP, nHealHP) = (target.Hp, target.DmgHp, target.HealHp);
            // By its sums: it may have been healed while it was hit.
            nHP = nEndHP + (nDmg < 0 ? _healed - nHealHP : nDmgHP - _lost);
        }

        /// <summary>Tells the room, when there is one.</summary>
        public void Send()
        {
            if (StageUpdate.gbIsNetGame) StageUpdate.Tell(this);
        }
    }

    /// <summary>A shot, for those who must fire it alike.</summary>
    public sealed class NetBulletData
    {
        public string sNetSerialID = "";
        public int nHP, nATK, nZOR, nHIT, nWeaponCheck, nWeaponType, nZorDmgPercent, nReduceBlockPercent;
        public float fAtkDmgPercent, fZorPercent, fZorDmgPercent;
        public Vector3 vPos, vShotDir;
        public int nRecordNO, nBulletID, nSkillID;
        /// <summary>The columns in which the row differs from the table's.</summary>
        public string tNetSkillTable = "";
        public int nDirect = 1;
        public string sTargerNetID = "", sShotTransPath = "";
        public float fMissPercent;
    }
}
