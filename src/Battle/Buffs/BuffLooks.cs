using static Varno.Battle.PerBuffManager;

namespace Varno.Battle;

/// <summary>What is seen and heard of a fighter's buffs. Buffs that name the same lasting effect share it.</summary>
internal sealed class BuffLooks(PerBuffManager buffs)
{
    private const string Blindness = "fxcamera_blind";
    private const float AsGoodAsEndless = 999, LongestLoad = 10;

    private readonly List<FxObjLink> _lasting = [];

    private static FxManager Effects => FxManager.Instance;

    public void Begin(CONDITION_TABLE row)
    {
        SwitchSkillIcon(row, on: true);
        Show(row, addRef: true, hit: true);
        if (row.n_EFFECT == (int)BUFF_TYPE.DEBUFF_BLIND && IsLocalHero && buffs.SOB!.Hp > 0) SetCameraEffect(row, true);
    }

    public void End(CONDITION_TABLE row)
    {
        Play(row.s_DURING_SE, 2);
        Release(row.s_DURING_FX);
        if (row.n_EFFECT == (int)BUFF_TYPE.DEBUFF_BLIND && IsLocalHero && !IsCameraEffectWanted(NameOf(row))) SetCameraEffect(row, false);
        SwitchSkillIcon(row, on: false);
    }

    // Sounds

    /// <summary>It begins, or begins anew. Whoever stands in a cloud gets it several times a second.</summary>
    public void PlayHit(CONDITION_TABLE row)
    {
        if (buffs.SOB is { Hp: > 0 } owner && VarnoTableHelper.Instance.ParseSE(row.s_HIT_SE) is [var sheet, { Length: > 0 } cue, ..]) owner.PlaySeldom(sheet, cue);
    }

    public void PlayBegin(CONDITION_TABLE row)
    {
        PlayHit(row);
        if (buffs.SOB is { Hp: > 0 }) Play(row.s_DURING_SE, 1);
    }

    public void StopLoops()
    {
        foreach (PerBuff buff in buffs.listBuffs) Play(buff.refCTable.s_DURING_SE, 2);
    }

    /// <summary>A text names a sheet, a cue, and the cue that ends it.</summary>
    private void Play(string text, int part)
    {
        if (text.IsNullString()) return;
        string[] cue = VarnoTableHelper.Instance.ParseSE(text);
        if (cue[part].Length > 0) buffs.SOB?.PlaySE(cue[0], cue[part]);
    }

    // Effects

    public void Show(CONDITION_TABLE row, bool addRef, bool hit)
    {
        if (buffs.SOB is not { IsHidden: false } owner || owner.GetFXShowTrans() is not { } at) return;
        if (hit && !row.s_HIT_FX.IsNullString()) Effects.PlayWithOffset<FxBase>(row.s_HIT_FX, at, Quaternion.Identity, owner.AimPoint);
        if (!row.s_DURING_FX.IsNullString()) Last(row.s_DURING_FX, owner, at, addRef);
    }

    private void Last(string name, StageObjBase owner, Transform at, bool addRef)
    {
        if (_lasting.Find(known => known.sBuffName == name) is { } running)
        {
            if (addRef) running.nRefCount++;
            return;
        }
        var link = new FxObjLink { sBuffName = name, nRefCount = 1, Place = owner.AimPoint };
        _lasting.Add(link);
        var how = new StageFXParam { tFOL = link, fPlayTime = AsGoodAsEndless };
        if (owner is VarnoCharacter hero) Effects.Play(name, at, Quaternion.Identity, Vector3.One * SizeFor(hero), how);
        else Effects.Play(name, at, Quaternion.Identity, how);
    }

    private static float SizeFor(VarnoCharacter hero) => hero.CharacterData?.s_ANIMATOR switch
    {
        "femalesmallcontroller" => 0.9f,
        "malelargecontroller" => 1.2f,
        _ => 1,
    };

    private void Release(string name)
    {
        if (name.IsNullString() || _lasting.Find(known => known.sBuffName == name) is not { } link || --link.nRefCount > 0) return;
        _lasting.Remove(link);
        if (link.tObj is null) Effects.StartRoutine(ReturnWhenLoaded(link));
        else Return(link);
    }

    private static IEnumerator<Wait?> ReturnWhenLoaded(FxObjLink link)
    {
        for (float left = LongestLoad; link.tObj is null && left > 0; left -= GameTime.RealDelta) yield return null;
        Return(link);
    }

    private static void Return(FxObjLink link)
    {
        if (!EngineObject.Exists(link.tObj)) return;
        if (link.tObj.Get<FxBase>() is { } fx) fx.BackToPool();
        else link.tObj.IsOn = false;
    }

    /// <summary>The fighter is hidden or shown again.</summary>
    public void Switch(bool show)
    {
        if (!show)
        {
            Forget();
            return;
        }
        foreach (PerBuff buff in buffs.listBuffs) Show(buff.refCTable, addRef: true, hit: false);
    }

    public void Forget()
    {
        foreach (FxObjLink link in _lasting)
            if (link.tObj is null) Effects.StartRoutine(ReturnWhenLoaded(link));
            else Return(link);
        _lasting.Clear();
    }

    /// <summary>However dark he is, one sees his face.</summary>
    private const float Darkest = 0.75f;

    /// <summary>Some curses darken a hero with his weapons, and leave him as dark as he once was.</summary>
    public void Darken()
    {
        int sum = 0, most = 1;
        foreach (PerBuff buff in buffs.listBuffs)
            if (buff.IsBuffOk && buff.Kind == BUFF_TYPE.DEBUFF_BLACK) (sum, most) = (sum + buff.nStack, Math.Max(most, buff.refCTable.n_MAX_STACK));
        if (sum < 1 || buffs.SOB is not VarnoCharacter hero) return;
        BuffStatus status = buffs.sBuffStatus;
        status.nLaskBlackStack = Math.Min(Math.Max(status.nLaskBlackStack, sum), most);
        float light = 1 - Darkest * status.nLaskBlackStack / most;
        hero.CharacterMaterials?.MultiColorColor(light, light, light);
        foreach (WeaponStruct weapon in hero.PlayerWeapons)
            if (weapon.WeaponMesh is [{ } mesh, ..]) mesh.MultiColorColor(light, light, light);
    }

    // On the local player's screen

    private bool IsLocalHero => buffs.SOB?.CheckIsLocalPlayer() == true;

    private static string NameOf(CONDITION_TABLE row) => row.s_UICAMERA_FX.IsNullString() ? Blindness : row.s_UICAMERA_FX;

    private bool IsCameraEffectWanted(string name)
    {
        foreach (PerBuff buff in buffs.listBuffs)
            if (buff.Kind == BUFF_TYPE.DEBUFF_BLIND && NameOf(buff.refCTable) == name) return true;
        return false;
    }

    private static void SetCameraEffect(CONDITION_TABLE row, bool on) =>
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_EFFECT_CTRL, on, NameOf(row));

    /// <summary>While some buffs last, a skill's button shows the skill that follows it.</summary>
    private void SwitchSkillIcon(CONDITION_TABLE row, bool on)
    {
        if (row is { n_EFFECT: < 1000, n_LINK: 0 } || buffs.SOB is not VarnoCharacter { IsLocalPlayer: true, UsingVehicle: false } hero) return;
        for (int slot = 0; slot < Math.Min(2, hero.PlayerSkills.Length); slot++)
        {
            if (hero.PlayerSkills[slot].BulletData is not { } skill) continue;
            int next = skill.n_COMBO_SKILL;
            if (next != (int)row.f_EFFECT_X && (row.n_LINK == 0 || next != row.n_LINK)) continue;
            SKILL_TABLE? shown = on ? Data.SKILL_TABLE_DICT.GetValueOrDefault(next) : skill;
            if (shown is not null) hero.ForceChangeSkillIcon(slot + 1, shown.s_ICON);
            return;
        }
    }
}
