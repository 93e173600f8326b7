namespace Varno.Game.Stages;

/// <summary>What the rule of a stage forces upon its player.</summary>
public sealed partial class StageHelper
{
    /// <summary>The values that a rule can set.</summary>
    public enum STAGE_RULE_STATUS
    {
        HP = 0, ATK = 1, DEF = 2, ZOR = 3, ZOR_RESIST = 4, CRIDMG = 5, CRIDMG_RESIST = 6, DODGE = 7, HIT = 8,
        PARRY = 9, PARRY_RESIST = 10, PARRY_DEF = 11, SKILL_LV = 12,
    }

    /// <summary>The hero and the weapons with which the player enters a stage.</summary>
    public struct StageCharacterStruct
    {
        public int MainWeaponID, SubWeaponID, StandbyChara;
        public ushort MainWeaponChipID, SubWeaponChipID;
        public int MainWeaponFSID, SubWeaponFSID, Skin;
        public List<NetCharacterSkillInfo> listNetCharacterSkillInfos;
    }

    /// <summary>Marks a value that the rule leaves alone.</summary>
    private const int Free = -1;

    /// <summary>The set-up for the coming stage: the rule's, or else the player's own.</summary>
    public StageCharacterStruct GetStageCharacterStruct()
    {
        StageCharacterStruct set = default;
        if (Data.STAGE_RULE_TABLE_DICT.TryGetValue(nLastStageRuleID, out STAGE_RULE_TABLE? rule))
        {
            (set.StandbyChara, set.MainWeaponID, set.SubWeaponID) = (rule.n_CHARACTER, rule.n_MAIN_WEAPON, rule.n_SUB_WEAPON);
            (set.MainWeaponChipID, set.SubWeaponChipID) = ((ushort)rule.n_MAIN_DISC, (ushort)rule.n_SUB_DISC);
            set.listNetCharacterSkillInfos = [];
        }
        else
        {
            NetPlayerInfo own = Net.playerInfo.netPlayerInfo ?? new();
            (set.StandbyChara, set.MainWeaponID, set.SubWeaponID) = (own.StandbyChara, own.MainWeaponID, own.SubWeaponID);
            (set.MainWeaponChipID, set.SubWeaponChipID) = (_player.Weapon(own.MainWeaponID)?.Chip ?? 0, _player.Weapon(own.SubWeaponID)?.Chip ?? 0);
            (set.MainWeaponFSID, set.SubWeaponFSID) = (Math.Max(0, own.MainWeaponFSID), Math.Max(0, own.SubWeaponFSID));
            set.listNetCharacterSkillInfos = _player.Hero(own.StandbyChara) is null ? [] : [.. _player.HeroSkills(own.StandbyChara)];
        }
        set.Skin = _player.Hero(set.StandbyChara)?.Skin ?? 0;
        return set;
    }

    /// <summary>A value as the stage's rule has it.</summary>
    public int StatusCorrection(int pow, STAGE_RULE_STATUS type)
    {
        if (!Data.STAGE_RULE_TABLE_DICT.TryGetValue(nLastStageRuleID_Status, out STAGE_RULE_TABLE? rule)) return pow;
        int forced = type switch
        {
            STAGE_RULE_STATUS.HP => rule.n_HP,
            STAGE_RULE_STATUS.ATK => rule.n_ATK,
            STAGE_RULE_STATUS.DEF => rule.n_DEF,
            STAGE_RULE_STATUS.ZOR => rule.n_ZOR,
            STAGE_RULE_STATUS.ZOR_RESIST => rule.n_ZOR_RESIST,
            STAGE_RULE_STATUS.CRIDMG => rule.n_CRIDMG,
            STAGE_RULE_STATUS.CRIDMG_RESIST => rule.n_CRIDMG_RESIST,
            STAGE_RULE_STATUS.DODGE => rule.n_DODGE,
            STAGE_RULE_STATUS.HIT => rule.n_HIT,
            STAGE_RULE_STATUS.PARRY => rule.n_PARRY,
            STAGE_RULE_STATUS.PARRY_RESIST => rule.n_PARRY_RESIST,
            STAGE_RULE_STATUS.PARRY_DEF => rule.n_PARRY_DEF,
            STAGE_RULE_STATUS.SKILL_LV => rule.n_SKILL_LV,
            _ => Free,
        };
        return forced == Free ? pow : forced;
    }

    /// <summary>Whether the moonstrike of the main weapon (0) or the other one (1) may be used.</summary>
    public bool StageRuleFS(int fsIndex) => !Data.STAGE_RULE_TABLE_DICT.TryGetValue(nLastStageRuleID_Status, out STAGE_RULE_TABLE? rule) ||
        fsIndex switch { 0 => rule.n_MAIN_FS != 0, 1 => rule.n_SUB_FS != 0, _ => true };
}
