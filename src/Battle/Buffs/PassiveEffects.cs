namespace Varno.Battle;

/// <summary>What passive skills do, and hits that do more than harm. The columns X, Y and Z of the row mean something else for each kind.</summary>
internal static class PassiveEffects
{
    /// <summary>The name that others are told when no shot did it.</summary>
    private const string Nobody = "STO";
    private const int Unlimited = 999;

    /// <summary>The same with what only the passive itself knows: how many buffs it may still steal.</summary>
    public static void Do(PassiveskillStatus status, int slots, PerBuffManager? shooter, PerBuffManager? target, int strength)
    {
        SKILL_TABLE row = status.tSKILL_TABLE;
        if (!status.CountsThefts)
        {
            Do(row, status.nSkillLevel, slots, shooter, target, strength);
            return;
        }
        if (shooter is null || target is null) return;
        int most = Round(row.f_EFFECT_Z), left = most == 0 ? Unlimited : most - status.nExtendCount;
        if (left <= 0) return;
        BuffDispel.Steal(row, shooter, target, ref left);
        if (most > 0) status.nExtendCount = most - left;
    }

    public static void Do(SKILL_TABLE row, int level, int slots, PerBuffManager? shooter, PerBuffManager? target, int strength)
    {
        (float x, float y, float z) = (row.f_EFFECT_X, row.f_EFFECT_Y, row.f_EFFECT_Z);
        StageObjBase? hit = target?.SOB;
        var hero = shooter?.SOB as VarnoCharacter;
        // Some are for the fighter himself, whomever he hits.
        PerBuffManager? chosen = row.n_TARGET == 3 ? shooter : target;
        switch ((SkillEffect)row.n_EFFECT)
        {
            case SkillEffect.none: Show(row, hit); break;
            case SkillEffect.NORMAL_DMG: Hurt(row, shooter, hit, (int)((x + y * level) * strength)); break;
            case SkillEffect.NORMAL_HEAL: Heal(row, shooter, row.n_CONDITION_TARGET == 1 ? shooter?.SOB : hit, strength); break;
            case SkillEffect.ADDSTATUS: hit?.tRefPassiveskill?.AddStatus(row, level, slots); break;
            case SkillEffect.CDSKILL: hero?.SkillKeys.Ready((int)x - 1); break;
            case SkillEffect.CDSKILL_EX: hero?.SkillKeys.Shorten((int)x - 1, (int)y); break;
            case SkillEffect.ADDMAGAZINE: hero?.Slots.AddMagazine(slots, (int)x); break;
            case SkillEffect.CALL_PET: hero?.SceneObject.Get<CharacterControlBase>()?.CallPet((int)x, false); break;
            case SkillEffect.ADDMEASUREVALUE when shooter is not null: PassiveFiring.ChangeGauge(shooter, (int)x, tell: false); break;
            case SkillEffect.ADDBATTLESCORE when BattleInfoUI.Instance is { } screen:
                screen.UpdateCountScoreUI((int)y, (int)MathF.Ceiling(x));
                Show(row, hit);
                break;
            case SkillEffect.ADD_STAGE_TIME: BattleInfoUI.Instance?.AddStageTimerTime(x); break;
            case SkillEffect.DMG_BYMAXHP when hit is not null: Hurt(row, shooter, hit, Round(x * hit.MaxHp * 0.01f)); break;
            case SkillEffect.DMG_BYMAXHPX when hit is not null:
                Hurt(row, shooter, hit, Round(x * (hit.MaxHp + target!.sBuffStatus.nEnergyShield) * 0.01f), alwaysHurts: true);
                break;
            case SkillEffect.DMG_BYMAXHP_HOLD_BACK when hit is not null:
                int damage = Round(x * hit.MaxHp * 0.01f) + Round(y * hit.Hp * 0.01f);
                Hurt(row, shooter, hit, Math.Min(damage, Round(hit.Hp - z)));
                break;
            case SkillEffect.DEL_BUFF_OP or SkillEffect.DEL_BUFF_N: chosen?.RemoveBuffByBullet(row, PerBuffManager.CHECH_BUFF_TYPE.BUFF); break;
            case SkillEffect.DEL_DEBUFF: chosen?.RemoveBuffByBullet(row, PerBuffManager.CHECH_BUFF_TYPE.DEBUFF); break;
            case SkillEffect.APPLY_BUFF_STATUS when z <= 0 || chosen?.CheckHasEffectByCONDITIONID((int)x, (int)z) == true: chosen?.AddBuffAndApplyCurrentBuffStatus(row); break;
            case SkillEffect.BUFF_STACK_DOWN: chosen?.BuffStackDown((int)x, (int)y); break;
        }
    }

    private static int Round(float value) => (int)MathF.Round(value);

    private static string HeroId(PerBuffManager? buffs) => buffs?.SOB is VarnoCharacter hero ? hero.sNetSerialID : "";

    private static void Hurt(SKILL_TABLE row, PerBuffManager? shooter, StageObjBase? target, int damage, bool alwaysHurts = false)
    {
        if (target is null || damage <= 0 || target is VarnoCharacter && Outcome.IsWon) return;
        if (!alwaysHurts && (target.IsInvincible || target.IsUnBreak() || target.IsUnBreakX())) target.ShowDamage(0, DamageType.Reduce);
        else
        {
            if (target.selfBuffManager.CheckIgnoreSkill(row) || target.tRefPassiveskill?.CheckIgnoreSkill(row, target.GetCurrentWeaponCheck()) == true) return;
            bool lived = target.Hp > 0;
            BulletBase.DmgStack news = Begin(shooter, target, damage);
            HurtPassParam hit = new() { dmg = damage };
            hit.SetIsPlayer(shooter?.SOB is VarnoCharacter);
            target.Hurt(hit);
            news.End(target);
            news.Send();
            target.ShowDamage(news.Lost, DamageType.Normal);
            if (news.sShotPlayerID != target.sNetSerialID) Merits.Damage(target, news);
            if (lived && target.Hp < 1 && news.sShotPlayerID.Length > 0) Reward(shooter!, target, news.sShotPlayerID);
        }
        Show(row, target);
    }

    /// <summary>A foe whom a passive finishes counts like one whom the shot has felled.</summary>
    private static void Reward(PerBuffManager shooter, StageObjBase target, string killer)
    {
        if (target.bIsNpcCpy) return;
        Merits.Kill(target, killer);
        StageResManager.GetStageUpdate()?.TriggerStageQuest(shooter, target.selfBuffManager, 0);
    }

    private static void Heal(SKILL_TABLE row, PerBuffManager? shooter, StageObjBase? target, int strength)
    {
        if (target is not { Hp: > 0 }) return;
        float amount = (row.f_EFFECT_X * strength + row.f_EFFECT_Y + row.f_EFFECT_Z * target.MaxHp) / 100;
        int healed = (int)(amount * (target.selfBuffManager.sBuffStatus.nHealEnhance + 100) / 100);
        if (healed > 0)
        {
            BulletBase.DmgStack news = Begin(shooter, target, -healed);
            news.nSkillID = row.n_ID;
            target.Heal(healed);
            news.End(target);
            news.Send();
            target.ShowDamage(healed, DamageType.Recover);
        }
        ShowEffect(row.s_HIT_FX, target);
    }

    private static BulletBase.DmgStack Begin(PerBuffManager? shooter, StageObjBase target, int damage)
    {
        BulletBase.DmgStack news = Fight.Now.Hit;
        news.Begin(target, HeroId(shooter), damage);
        news.sOwner = Nobody;
        return news;
    }

    // What is seen and heard of it, here and by others.

    private static void Show(SKILL_TABLE row, StageObjBase? target)
    {
        if (target is null) return;
        if (!row.s_HIT_SE.IsNullString())
        {
            string[] cue = VarnoTableHelper.Instance.ParseSE(row.s_HIT_SE);
            target.PlaySE(cue[0], cue[1]);
            if (StageUpdate.gbIsNetGame) StageUpdate.Tell(FighterWord.Sound, $"{target.sNetSerialID},{cue[0]},{cue[1]}", evenAsGuest: true);
        }
        ShowEffect(row.s_HIT_FX, target);
    }

    private static void ShowEffect(string effect, StageObjBase target)
    {
        if (effect.IsNullString()) return;
        FxManager.Instance.Play(effect, target.AimPosition, Quaternion.Identity);
        if (StageUpdate.gbIsNetGame) StageUpdate.Tell(FighterWord.Look, $"{target.sNetSerialID},{effect}", evenAsGuest: true);
    }
}
