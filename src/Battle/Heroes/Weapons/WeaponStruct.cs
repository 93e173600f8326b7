using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>One of a fighter's slots: a weapon, a skill or a Moonstrike, with its rows, what is left in it, and the parts of the model that show it.</summary>
public class WeaponStruct
{
    public enum AbilityType
    {
        WEAPON, SKILL, FS
    }

    /// <summary>What is in the hand; none for most skills.</summary>
    public WEAPON_TABLE? WeaponData;
    /// <summary>The slot's own row without a charge, changed by passive skills.</summary>
    public SKILL_TABLE? BulletData;
    /// <summary>All rows of the slot: first one for each charge, then combo steps and linked rows. <see cref="Reload_index"/> tells the one in use.</summary>
    public SKILL_TABLE[] FastBulletDatas = [];
    public int Reload_index;
    public ComboCheckData[] ComboCheckDatas = [];

    /// <summary>Shots, energy or uses that are left.</summary>
    public float MagazineRemain, MagazineRemainMax;
    /// <summary>Overheated: it must cool down first.</summary>
    public bool ForceLock;
    /// <summary>Logic time since the last use, and of the present charge.</summary>
    public UpdateTimer LastUseTimer = new(), ChargeTimer = new();
    public sbyte ChargeLevel;
    /// <summary>Milliseconds for each charge.</summary>
    public int[] ChargeTime = [];

    public CharacterMaterial?[] WeaponMesh = [];
    /// <summary>Muzzles, and where shots at near targets are aimed from.</summary>
    public Transform?[] ShootTransform = [], ShootTransform2 = [];
    public MeleeBullet? MeleeBullet;
    public SlashEfx? SlashEfxCmp;
    public GatlingSpinner? GatlingSpinner;
    public ChipSystem? ChipEfx;
    public bool chip_switch;
    /// <summary>The picture on its button.</summary>
    public Sprite? Icon;
    public WeaponStatus? weaponStatus;
    public int SkillLV, EnhanceEXIndex;

    public Transform? Muzzle => ShootTransform.Length > 0 ? ShootTransform[0] : null;
    internal WeaponType Type => (WeaponType)(WeaponData?.n_TYPE ?? 0);

    /// <summary>The row of this slot that hangs on another one.</summary>
    public SKILL_TABLE? LinkOf(SKILL_TABLE row)
    {
        if (row.n_LINK_SKILL != 0)
            foreach (SKILL_TABLE other in FastBulletDatas)
                if (other.n_ID == row.n_LINK_SKILL) return other;
        return null;
    }

    /// <summary>Builds the slot, or builds it anew for another skill. A skill is named by its slot or by its id.</summary>
    public void Initialize(AbilityType type, int idx, VarnoCharacter refCharacter) => new SlotBuilder(this, refCharacter).Build(type, idx);

    /// <summary>Refills it; once a tick.</summary>
    public void UpdateMagazine()
    {
        if (BulletData is not { } row || Reload_index >= FastBulletDatas.Length) return;
        SKILL_TABLE inUse = FastBulletDatas[Reload_index];
        long since = LastUseTimer.GetMillisecond();
        switch ((MagazineType)row.n_MAGAZINE_TYPE)
        {
            case MagazineType.NORMAL:
                // What is left waits a little longer than an empty magazine: he may shoot on.
                if (MagazineRemain <= 0 ? since >= inUse.n_RELOAD : since >= VarnoCharacter.AutoReloadPercent * inUse.n_RELOAD + VarnoCharacter.AutoReloadDelay)
                    MagazineRemain = inUse.n_MAGAZINE;
                break;
            case MagazineType.ENERGY:
                ForceLock |= MagazineRemain < 0;
                if (!ForceLock) MagazineRemain = Math.Min(MagazineRemain + m_fFrameLen * 10 * FastBulletDatas[0].f_ENERGY_RATE, row.n_MAGAZINE);
                else if (since >= inUse.n_RELOAD) (MagazineRemain, ForceLock) = (row.n_MAGAZINE, false);
                break;
        }
    }

    /// <summary>Takes rows of that id anew from the table, as passive skills change them now. With the first row of a skill all others change.</summary>
    public void ReCalcBulletData(int skillId, VarnoCharacter refCharacter)
    {
        bool isSkill = Array.IndexOf(refCharacter.PlayerSkills, this) >= 0, isFirst = BulletData?.n_ID == skillId;
        if (isFirst) BulletData = refCharacter.Slots.Own(skillId);
        for (int i = 0; i < FastBulletDatas.Length; i++)
            if ((FastBulletDatas[i].n_ID == skillId || isFirst && isSkill) && refCharacter.Slots.Own(FastBulletDatas[i].n_ID, !isSkill || i == 0 ? null : i > 2 && i < ChargeTime.Length ? FastBulletDatas[i - 1] : BulletData) is { } row)
            {
                FastBulletDatas[i] = row;
                StageResManager.LoadBulletBySkillTable(row);
            }
    }
}
