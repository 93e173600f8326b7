using System.Globalization;

namespace Varno.Battle;

/// <summary>Lets a passive skill do its work once everything is right for it.</summary>
internal sealed class PassiveFiring(RefPassiveskill passives)
{
    /// <summary>Whom a row is for; 1 is whoever its shot meets.</summary>
    private const int Shot = 1, Group = 2, Self = 3;

    public float Now => passives.fNowTotalLeftTime;

    /// <summary>Whether a passive is ready and waits for this slot and skill.</summary>
    public bool IsReady(PassiveskillStatus status, int slots, int asked, int skill = 0) =>
        status.CheckCanUse(passives.bUsePassiveskill, slots, asked, skill, Now);

    public static bool Rolls(PassiveskillStatus status) => VarnoBattleUtility.Roll(status.tSKILL_TABLE.n_TRIGGER_RATE);

    /// <summary>Some passives cost points of the gauge, and need a certain height of it.</summary>
    public static bool CanPay(PassiveskillStatus status, PerBuffManager owner, int gauge)
    {
        SKILL_TABLE row = status.tSKILL_TABLE;
        return row.n_MAGAZINE_TYPE != (int)MagazineType.MEASURE || gauge >= row.n_TRIGGER_Z && owner.nMeasureNow >= row.n_USE_COST;
    }

    /// <summary>Whoever takes good things from others, or bad ones from himself, waits until there is one.</summary>
    public static bool HasWork(SKILL_TABLE row, PerBuffManager? owner, PerBuffManager? target) =>
        (SkillEffect)row.n_EFFECT is not (SkillEffect.DEL_BUFF_OP or SkillEffect.DEL_BUFF_N or SkillEffect.DEL_DEBUFF or SkillEffect.STEAL_BUFF)
        || (row.n_TARGET == Self ? owner : target) is { } from && BuffDispel.Finds(row, from);

    public static void Pay(PassiveskillStatus status, PerBuffManager owner)
    {
        if (status.tSKILL_TABLE is { n_MAGAZINE_TYPE: (int)MagazineType.MEASURE, n_USE_COST: var price }) ChangeGauge(owner, -price, tell: true);
    }

    /// <summary>Some heroes let it be heard.</summary>
    public static void ChangeGauge(PerBuffManager owner, int points, bool tell)
    {
        owner.AddMeasure(points, tell);
        owner.SOB?.SceneObject.Get<CharacterControlBase>()?.GaugeChanges(points);
    }

    /// <summary>Shoots, or works on the owner or on all heroes near.</summary>
    public void Fire(PassiveskillStatus status, WeaponStatus weapon, PerBuffManager owner, Action<SKILL_TABLE>? shoot)
    {
        status.UpdateUseTime(Now);
        SKILL_TABLE row = status.tSKILL_TABLE;
        switch (row.n_TARGET)
        {
            case Shot:
                if (row.n_TYPE != 0) shoot?.Invoke(row);
                break;
            case Group:
                FireAtGroup(status, weapon, owner);
                break;
            case Self:
                AddBuff(row, null, owner, weapon.nATK, owner.SOB?.MaxHp ?? 0, row.n_ID);
                // An area is shot even when it is for its owner.
                if ((BulletType)row.n_TYPE == BulletType.Collide) shoot?.Invoke(row);
                else RefPassiveskill.TriggerSkill(row, status.nSkillLevel, weapon.nWeaponCheck, owner, owner, weapon.nATK);
                break;
        }
    }

    private static void FireAtGroup(PassiveskillStatus status, WeaponStatus weapon, PerBuffManager owner)
    {
        if (owner.SOB is not { } centre) return;
        SKILL_TABLE row = status.tSKILL_TABLE;
        Bounds? field = FieldOf(row.s_FIELD, centre.Transform);
        List<VarnoCharacter> heroes = Fight.Now.Players;
        for (int i = heroes.Count - 1; i >= 0; i--)
        {
            StageObjBase member = heroes[i].Outside;
            if (member.SceneObject.Layer != VarnoLayerManager.Instance.PlayerLayer || field is { } area && !IsIn(area, member)) continue;
            AddBuff(row, member.selfBuffManager, owner, weapon.nATK, centre.MaxHp, row.n_ID);
            RefPassiveskill.TriggerSkill(row, status.nSkillLevel, weapon.nWeaponCheck, owner, member.selfBuffManager, weapon.nATK);
        }
    }

    private static bool IsIn(Bounds area, StageObjBase member) =>
        member.SceneObject.Get<Collider2D>() is { } body && StageResManager.CheckBoundsIntersectNoZEffect(area, body.Bounds);

    /// <summary>From a text of shape, offset and size: 1 is a circle, which has a radius only. None means everywhere.</summary>
    private static Bounds? FieldOf(string text, Transform at)
    {
        if (text.IsNullString()) return null;
        Span<float> numbers = stackalloc float[5];
        int count = 0;
        foreach (Range part in text.AsSpan().Split(','))
            if (count < numbers.Length && float.TryParse(text.AsSpan()[part], CultureInfo.InvariantCulture, out float number)) numbers[count++] = number;
        Vector2 size = numbers[0] == 1 ? new(numbers[3] * 2) : new(numbers[3], numbers[4]);
        return new(at.ToWorld(new Vector3(numbers[1], numbers[2], 0)), new Vector3(size, 0) * Vector3.Abs(at.WorldScale));
    }

    /// <summary>The buff that a row may bring to whoever was hit or to whoever did it.</summary>
    public static void AddBuff(SKILL_TABLE row, PerBuffManager? target, PerBuffManager? shooter, int attack, int maxHp, int skill)
    {
        if (row.n_CONDITION_ID == 0 || !VarnoBattleUtility.Roll(row.n_CONDITION_RATE)) return;
        PerBuffManager? receiver = row.n_CONDITION_TARGET switch { 0 => target, 1 => shooter, _ => null };
        receiver?.AddBuff(row.n_CONDITION_ID, attack, maxHp, skill, shooter?.SOB?.sNetSerialID ?? "", PerBuffManager.ADD_BUFF_BIT_PARAM.playSE);
    }
}
