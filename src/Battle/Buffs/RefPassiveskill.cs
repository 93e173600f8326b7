namespace Varno.Battle;

/// <summary>The passive skills of one fighter, sorted by what makes them act.</summary>
public sealed partial class RefPassiveskill
{
    private const int MainWeapon = 4, SubWeapon = 8;
    /// <summary>For a skill that helps whatever its owner uses.</summary>
    internal const int AllSlots = 0xFFFF;

    /// <summary>They change other skills.</summary>
    public readonly List<PassiveskillStatus> listPassiveskill = [];
    /// <summary>They act when a shot of the fighter hits or ends, when he uses something, and when he is hurt.</summary>
    public readonly List<PassiveskillStatus> listHitPassiveskill = [], listUsePassiveskill = [], listHurtPassiveskill = [];
    /// <summary>They are asked for while a hit is worked out, when a pet leaves, and when a line is drawn.</summary>
    public readonly List<PassiveskillStatus> listEquipPassiveskill = [];
    /// <summary>They add to his values: whole numbers, and percentage points.</summary>
    public readonly List<PassiveskillStatus> listAddStatusPassiveskill = [], listRatioStatusPassiveskill = [];
    /// <summary>They keep debuffs off.</summary>
    public readonly List<PassiveskillStatus> listPreventBuffPassiveskill = [];
    /// <summary>They act again and again, at a key, and when a buff goes.</summary>
    public readonly List<PassiveskillStatus> listPerSecPassiveSkill = [], listUseKeyPassiveskill = [], listBuffPassiveskill = [];

    private readonly List<PassiveskillStatus>[] _lists;
    private readonly PassiveStats _stats = new();
    private readonly Dictionary<int, SKILL_TABLE> _changed = [];
    /// <summary>What the fighter has had himself of skills that are lent to him, and for which slots.</summary>
    private readonly Dictionary<int, (PassiveskillStatus Status, int Slots)[]> _own = [];
    private bool _isCounted;

    public RefPassiveskill()
    {
        _lists =
        [
            listPassiveskill, listHitPassiveskill, listUsePassiveskill, listEquipPassiveskill, listHurtPassiveskill, listAddStatusPassiveskill,
            listPreventBuffPassiveskill, listPerSecPassiveSkill, listRatioStatusPassiveskill, listUseKeyPassiveskill, listBuffPassiveskill,
        ];
        _firing = new(this);
        (_onUse, _onHit, _inHit) = (new(this, _firing), new(this, _firing), new(this, _firing));
        (_onHurt, _inTime, _onLoss) = (new(this, _firing), new(this, _firing), new(this, _firing));
    }

    /// <summary>The fighter's chips are on.</summary>
    public bool bUsePassiveskill = true;
    /// <summary>The skills of the two weapons' chips.</summary>
    public PassiveskillStatus? tMainPassiveskillStatus, tSubPassiveskillStatus;
    /// <summary>The gauge that one of them brings, and the milliseconds in which it gains a point.</summary>
    public int nMeasureMaxValue, nMeasureInitValue, nAddMeasureTime;
    /// <summary>Seconds that the fighter has fought; all cooldowns are measured on them.</summary>
    public float fNowTotalLeftTime;

    internal static SKILL_TABLE? RowOf(int id) => Data.SKILL_TABLE_DICT.GetValueOrDefault(id);

    /// <summary>While it is set, each skill that is added comes from elsewhere: what a hero has from his weapon, a card and his recipe counts for each of them.</summary>
    public bool AddsApart;
    private int _sources;

    /// <summary>Adds a passive skill and those that it links to. One that is there already only counts for more slots, unless it comes from elsewhere.</summary>
    public PassiveskillStatus? AddPassivesSkill(int nID, int tWeaponCheck, int nSetSkillLV, bool bCheckUse) =>
        Add(nID, tWeaponCheck, nSetSkillLV, bCheckUse, AddsApart ? SourceOf(nID) : 0);

    private static bool ChangesHits(SKILL_TABLE row) => (SkillEffect)row.n_EFFECT is SkillEffect.ADDITIONAL_DMG_BUFF or SkillEffect.ADDITIONAL_REDMG_BUFF;

    /// <summary>A new one for each. But what acts at certain moments does so for three, or its rest would mean little, and what shoots by itself for one.</summary>
    private int SourceOf(int id)
    {
        if (RowOf(id) is { n_TRIGGER: not (int)Trigger.none } row && !ChangesHits(row))
        {
            int[] known = [.. _lists.SelectMany(list => list).Where(status => status.tSKILL_TABLE.n_ID == id).Select(status => status.Source)];
            if (known.Length == (row.s_MODEL.IsNullString() ? 3 : 1)) return known[^1];
        }
        return ++_sources;
    }

    private PassiveskillStatus? Add(int id, int slots, int level, bool isOfChip, int source)
    {
        if (RowOf(id) is not { } row) return null;
        _isCounted = false;
        PassiveskillStatus? status = null;
        if (ChangesHits(row) && row.n_USE_TYPE == (int)PS_USE_TYPE.PASSIVE_SKILL) status = Place(listEquipPassiveskill);
        if (ListFor(row) is { } list) status = Place(list);
        if (row.n_USE_TYPE == (int)PS_USE_TYPE.PARAMS_REPLACE) _changed.Clear();
        if (row.n_USE_TYPE == (int)PS_USE_TYPE.SPECIAL_COUNT) TakeGauge(row);
        if (row.n_MOTION_DEF != 0 && row.n_MOTION_DEF != id && !Has(row.n_MOTION_DEF, source)) Add(row.n_MOTION_DEF, slots, level, isOfChip, source);
        return status;

        PassiveskillStatus Place(List<PassiveskillStatus> list)
        {
            // What only adds to values does so for each slot by its own level.
            bool adds = list == listAddStatusPassiveskill || list == listRatioStatusPassiveskill;
            foreach (PassiveskillStatus known in list)
                if (known.tSKILL_TABLE.n_ID == id && known.Source == source && (!adds || known.nWeaponCheck == slots))
                {
                    known.nWeaponCheck |= slots;
                    return known;
                }
            var made = new PassiveskillStatus { tSKILL_TABLE = row, nWeaponCheck = slots, nSkillLevel = level, bCheckUse = isOfChip, Source = source };
            list.Add(made);
            return made;
        }
    }

    private List<PassiveskillStatus>? ListFor(SKILL_TABLE row) => (PS_USE_TYPE)row.n_USE_TYPE switch
    {
        PS_USE_TYPE.PARAMS_REPLACE => listPassiveskill,
        PS_USE_TYPE.SPECIAL_COUNT => listAddStatusPassiveskill,
        PS_USE_TYPE.PREVENT_BUFF => listPreventBuffPassiveskill,
        PS_USE_TYPE.PASSIVE_SKILL => (Trigger)row.n_TRIGGER switch
        {
            Trigger.none => (SkillEffect)row.n_EFFECT switch
            {
                SkillEffect.ADDSTATUS or SkillEffect.FLY_MODE => listAddStatusPassiveskill,
                SkillEffect.ADDMAGAZINE => listHitPassiveskill,
                SkillEffect.DMG_DISREGARD_SKILL => listHurtPassiveskill,
                SkillEffect.RATIO_STATUS => listRatioStatusPassiveskill,
                _ => null,
            },
            Trigger.USE_RIGHT_NOW or Trigger.NO_WEAPON_ENERGY_RIGHT_NOW or Trigger.WEAPON_ENERGY_RIGHT_NOW or Trigger.MEASUREVALUE_RIGHT_NOW or
                Trigger.TRIGGER_WEAPON_ATTACK_RIGHT_NOW => listUsePassiveskill,
            Trigger.HIT_RIGHT_NOW or Trigger.EQUIP_BUFFCHECK_BUFF or Trigger.SKILL_KILL_RIGHT_NOW or Trigger.BULLET_END or
                Trigger.USE_SKILL_AND_HIT_SP_STATUS or Trigger.HIT_EX_RIGHT_NOW or Trigger.HIT_EX2_RIGHT_NOW or Trigger.HIT_EX3_RIGHT_NOW or
                Trigger.HIT_EX4_RIGHT_NOW or Trigger.HIT_HAVE_BUFF_TARGET or Trigger.HIT_EX5_RIGHT_NOW => listHitPassiveskill,
            Trigger.HURT_RIGHT_NOW => listHurtPassiveskill,
            Trigger.TRIGGER_PER_SECOND => listPerSecPassiveSkill,
            Trigger.TRIGGER_HIT_TARGET_TYPE_RIGHT_NOW or Trigger.TRIGGER_RESISTANCE_TARGET_TYPE_RIGHT_NOW or Trigger.TRIGGER_PET_ON_STAGE or
                Trigger.TRIGGER_PET_DEACTIVE or Trigger.TRIGGER_LINE_SKILL => listEquipPassiveskill,
            Trigger.USE_KEY_RIGHT_NOW => listUseKeyPassiveskill,
            Trigger.TRIGGER_DEL_BUFF_NOW => listBuffPassiveskill,
            _ => null,
        },
        _ => null,
    };

    private bool Has(int id, int source)
    {
        foreach (List<PassiveskillStatus> list in _lists)
            foreach (PassiveskillStatus status in list)
                if (status.tSKILL_TABLE.n_ID == id && status.Source == source) return true;
        return false;
    }

    /// <summary>Adds one for a while, until <see cref="RemovePassiveSkill"/>. Whoever has it himself keeps it then.</summary>
    public void Lend(int id)
    {
        _own.TryAdd(id, [.. _lists.SelectMany(list => list).Where(status => status.tSKILL_TABLE.n_ID == id).Select(status => (status, status.nWeaponCheck))]);
        AddPassivesSkill(id, AllSlots, 1, false);
    }

    public void RemovePassiveSkill(int nID)
    {
        _own.Remove(nID, out (PassiveskillStatus Status, int Slots)[]? own);
        foreach (List<PassiveskillStatus> list in _lists)
            list.RemoveAll(status => status.tSKILL_TABLE.n_ID == nID && (own is null || !Array.Exists(own, known => known.Status == status)));
        foreach ((PassiveskillStatus status, int slots) in own ?? []) status.nWeaponCheck = slots;
        _changed.Clear();
        _isCounted = false;
    }

    private void TakeGauge(SKILL_TABLE row) =>
        (nMeasureMaxValue, nMeasureInitValue, nAddMeasureTime) = (row.n_MAGAZINE, Math.Min(row.n_RELOAD / 1000, row.n_MAGAZINE), row.n_FIRE_SPEED);

    // What they add to the fighter's values.

    private PassiveStats Stats
    {
        get
        {
            if (!_isCounted) _stats.Count(listAddStatusPassiveskill, listRatioStatusPassiveskill);
            _isCounted = true;
            return _stats;
        }
    }

    /// <summary>In whole numbers, for the given slots.</summary>
    public int GetAddStatus(int nType, int nWType) => Stats.Flat(nType, nWType);
    /// <summary>A factor, for the given slots.</summary>
    public float GetRatioStatus(int nType, int nWType) => Stats.Ratio(nType, nWType);
    /// <summary>Until the passives are counted anew.</summary>
    internal void AddStatus(SKILL_TABLE row, int level, int slots) => Stats.Add(row, level, slots);

    // How they change skills.

    /// <summary>Replaces a skill's row by one with all that the fighter's passives change in it.</summary>
    public void ReCalcSkill(ref SKILL_TABLE row)
    {
        if (row is null || listPassiveskill.Count == 0) return;
        // Rows of the table are changed once; others may be copies that somebody has changed himself.
        bool isOfTable = ReferenceEquals(RowOf(row.n_ID), row);
        if (isOfTable && _changed.TryGetValue(row.n_ID, out SKILL_TABLE? known))
        {
            row = known;
            return;
        }
        int id = row.n_ID;
        foreach (PassiveskillStatus status in listPassiveskill)
            if (status.tSKILL_TABLE.IsChangeOf(row)) row = row.ChangedBy(status.tSKILL_TABLE);
        if (isOfTable) _changed[id] = row;
    }

    /// <summary>The same for several skills of one companion: what makes the first one stronger, or lets it push or burn, counts for all, and so does what was learnt for the skill that calls it.</summary>
    public void ReCalcFamily(SKILL_TABLE[] rows, SKILL_TABLE? call)
    {
        SKILL_TABLE plain = rows[0];
        for (int i = 0; i < rows.Length; i++) ReCalcSkill(ref rows[i]);
        float stronger = plain.f_EFFECT_X > 0 ? rows[0].f_EFFECT_X / plain.f_EFFECT_X : 1;
        for (int i = 1; i < rows.Length; i++)
        {
            rows[i] = TakeAfter(rows[i], rows[0]).Clone();
            (rows[i].f_EFFECT_X, rows[i].f_EFFECT_Y) = (stronger * rows[i].f_EFFECT_X, stronger * rows[i].f_EFFECT_Y);
        }
        for (int i = 0; i < rows.Length && call is not null; i++) rows[i] = TakeAfter(rows[i], call);
    }

    /// <summary>What a hero has learnt for the first row of a skill counts for its further steps, for what hangs on them, and for companions: they push and burn, too, unless they do something of the kind already, and rest as long as it does.</summary>
    internal static SKILL_TABLE TakeAfter(SKILL_TABLE row, SKILL_TABLE first)
    {
        if (RowOf(first.n_ID) is not { } plain) return row;
        bool rests = first.n_RELOAD != plain.n_RELOAD && row.n_RELOAD == plain.n_RELOAD;
        bool pushes = first.n_HITBACK != plain.n_HITBACK && row is { n_EFFECT: (int)SkillEffect.NORMAL_DMG, n_HITBACK: 0 };
        bool burns = (first.n_CONDITION_ID, first.n_CONDITION_RATE) != (plain.n_CONDITION_ID, plain.n_CONDITION_RATE)
            && (SkillEffect)row.n_EFFECT == SkillEffect.NORMAL_DMG && (row.n_CONDITION_ID == 0 || row.n_CONDITION_ID == first.n_CONDITION_ID);
        if (!rests && !pushes && !burns) return row;
        row = row.Clone();
        if (rests) row.n_RELOAD = first.n_RELOAD;
        if (pushes) row.n_HITBACK = first.n_HITBACK;
        if (burns) (row.n_CONDITION_RATE, row.n_CONDITION_ID) = (first.n_CONDITION_RATE, first.n_CONDITION_ID);
        return row;
    }

    /// <summary>Lets the passives change each other.</summary>
    public void ReCalcPassiveskillSelf()
    {
        foreach (List<PassiveskillStatus> list in _lists)
            if (list != listPassiveskill && list != listPreventBuffPassiveskill)
                foreach (PassiveskillStatus status in list) ReCalcSkill(ref status.tSKILL_TABLE);
        foreach (PassiveskillStatus status in listAddStatusPassiveskill)
            if (status.tSKILL_TABLE.n_USE_TYPE == (int)PS_USE_TYPE.SPECIAL_COUNT) TakeGauge(status.tSKILL_TABLE);
        _isCounted = false;
    }
}
