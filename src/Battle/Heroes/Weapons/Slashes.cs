namespace Varno.Battle;

/// <summary>Strokes of a blade. As long as the key is held one leads to the next: five in a stand, others on the run, in a dash, crouching and in the air.</summary>
public sealed class Slashes(VarnoCharacter hero)
{
    private const int Overheats = 1, FirstVoice = 14;

    /// <summary>The part of each standing stroke after which the next one may come.</summary>
    private static readonly float[] Male = [0.74f, 0.89f, 0.85f, 0.96f, 0.92f], Female = [0.84f, 0.9f, 0.88f, 0.9f, 0.86f];

    private WeaponStruct? _waiting;
    private SlashType _type = SlashType.None;
    private int _since;

    private bool IsClassic => hero.PlayerSetting.SlashClassic != 0;
    private float[] Pace => hero.CharacterData!.s_ANIMATOR is "femalesmallcontroller" or "femalemediumcontroller" ? Female : Male;

    /// <summary>The stroke that belongs to a status.</summary>
    public static SlashType GetSlashType(MainStatus main, SubStatus sub) => (main, sub) switch
    {
        (MainStatus.CROUCH, SubStatus.CROUCH_SLASH1) => SlashType.CrouchSlash1,
        (MainStatus.WALK, SubStatus.WALK_SLASH1) => SlashType.WalkSlash1,
        (MainStatus.WALK, SubStatus.WALK_SLASH2) => SlashType.WalkSlash2,
        (MainStatus.DASH or MainStatus.AIRDASH, SubStatus.DASH_SLASH1) => SlashType.DashSlash1,
        (MainStatus.JUMP, SubStatus.JUMP_SLASH) or (MainStatus.FALL, SubStatus.FALL_SLASH) => SlashType.JumpSlash1,
        (MainStatus.WALLGRAB, SubStatus.WALLGRAB_SLASH) => SlashType.WallGrabSlash,
        (MainStatus.SLASH, >= SubStatus.SLASH1 and <= SubStatus.SLASH5) => (SlashType)sub,
        _ => SlashType.None,
    };

    /// <summary>What a stroke makes of the present status; nothing while none can follow.</summary>
    private (MainStatus, SubStatus)? Next() => (hero.CurMainStatus, hero.CurSubStatus) switch
    {
        (MainStatus.IDLE, >= SubStatus.IDLE and <= SubStatus.CROUCH_UP) => (MainStatus.SLASH, SubStatus.SLASH1),
        (MainStatus.IDLE, >= SubStatus.SLASH1_END and <= SubStatus.SLASH4_END and var ended) => Chained(ended - SubStatus.SLASH1_END),
        (MainStatus.SLASH, >= SubStatus.SLASH1 and <= SubStatus.SLASH4 and var now) when hero.CurrentFrame > Pace[(int)now] => Chained((int)now),
        (MainStatus.CROUCH, SubStatus.CROUCH_LOOP) => (MainStatus.CROUCH, SubStatus.CROUCH_SLASH1),
        (MainStatus.WALK, SubStatus.STEP or SubStatus.WALK or SubStatus.WALKSLASH2_END) => (MainStatus.WALK, SubStatus.WALK_SLASH1),
        (MainStatus.WALK, SubStatus.WALKSLASH1_END) => (MainStatus.WALK, SubStatus.WALK_SLASH2),
        (MainStatus.DASH or MainStatus.AIRDASH, SubStatus.DASH) => (hero.CurMainStatus, SubStatus.DASH_SLASH1),
        (MainStatus.JUMP, not SubStatus.JUMP_SLASH) => (MainStatus.JUMP, SubStatus.JUMP_SLASH),
        (MainStatus.FALL, not SubStatus.FALL_SLASH) or (MainStatus.WALLGRAB, _) => (MainStatus.FALL, SubStatus.FALL_SLASH),
        _ => null,
    };

    private (MainStatus, SubStatus)? Chained(int last) => last >= 2 && IsClassic ? null : (MainStatus.SLASH, (SubStatus)(last + 1));

    /// <summary>Asks for the next stroke of the weapon in hand. True when it begins.</summary>
    public bool PlayerDoSlash(WeaponStruct blade)
    {
        if (Next() is not var (main, sub) || blade.MagazineRemain <= 0 || blade.ForceLock) return false;
        SKILL_TABLE row = RowOf(blade, GetSlashType(main, sub));
        if (VarnoConst.SABER_OVERHEAT_MODE == Overheats && blade.FastBulletDatas[0].n_RELOAD == 0 && blade.MagazineRemain < row.n_USE_COST) return false;
        VarnoBattleUtility.UpdateSkillCD(blade, row.n_USE_COST, row.n_MAGAZINE_TYPE == (int)MagazineType.ENERGY ? -1 : 0);
        hero.SetStatus(main, sub);
        SlashType type = GetSlashType(main, sub);
        if (type <= SlashType.StandSlash5) hero.Sounds.PlaySE(hero.Sounds.VoiceID, FirstVoice + (int)type);
        ActivateMeleeAttack(blade, type);
        return true;
    }

    private static SKILL_TABLE RowOf(WeaponStruct blade, SlashType type) =>
        type == SlashType.Skill || (int)type >= blade.FastBulletDatas.Length ? blade.FastBulletDatas[0] : blade.FastBulletDatas[(int)type];

    /// <summary>Swings a slot's blade: its light shows at once, and it hits at its part of the motion.</summary>
    public void ActivateMeleeAttack(WeaponStruct blade, SlashType type, SKILL_TABLE? row = null)
    {
        if (type == SlashType.None)
        {
            DeActivateMeleeAttack(blade);
            return;
        }
        blade.SlashEfxCmp?.ActivateMeleeEffect(type, hero.direction == CharacterDirection.LEFT ? HeroLooks.ReversedQuaternion : HeroLooks.NormalQuaternion);
        hero.IsHitStop = false;
        if (blade.MeleeBullet is not { } box) return;
        box.Swing(type, row ?? RowOf(blade, type), hero.sPlayerName, hero.direction);
        (_waiting, _type, _since) = (blade, type, GameLogicUpdateManager.GameFrame);
    }

    public void DeActivateMeleeAttack(WeaponStruct blade)
    {
        blade.SlashEfxCmp?.DeActivateMeleeEffect();
        blade.MeleeBullet?.SetDestroy(hero.CheckActStatus(MainStatus.IDLE, SubStatus.SLASH5_END));
        if (_waiting == blade) _waiting = null;
    }

    /// <summary>Once a tick: opens the box when its moment has come.</summary>
    internal void Tick()
    {
        if (_waiting is not null && hero.Animator.LastUpdateFrame >= _since && hero.CurrentFrame >= SlashColliderInfo.Of(_type).Timing) Open();
    }

    /// <summary>From now on the stroke that has begun hits, whatever its motion shows.</summary>
    public void Open()
    {
        if (_waiting is not { MeleeBullet: { } box } blade) return;
        _waiting = null;
        if (_type == SlashType.Skill && hero.CurrentActiveSkill == -1) return;
        box.SetBulletAtk(blade.weaponStatus, hero.selfBuffManager.sBuffStatus);
        box.BulletLevel = blade.SkillLV;
        box.Active(_type, hero.TargetMask);
    }

    /// <summary>A status without a stroke ends the one of the weapon in hand.</summary>
    internal void Follow(MainStatus main, SubStatus sub)
    {
        if (hero.Slots.Weapon is { MeleeBullet: not null } blade && GetSlashType(main, sub) == SlashType.None) DeActivateMeleeAttack(blade);
    }
}
