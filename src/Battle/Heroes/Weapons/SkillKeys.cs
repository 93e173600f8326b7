namespace Varno.Battle;

/// <summary>The two skill keys: they tell when a skill may be used. What it does stands in the hero's own class.</summary>
public sealed class SkillKeys(VarnoCharacter hero)
{
    private WeaponStruct? Slot(int id) => WeaponSlots.At(hero.PlayerSkills, id);

    /// <summary>Cooled down, loaded, and nothing else in the way.</summary>
    public bool CanPlayerPressSkill(int id, bool checkActiveSkill) => Slot(id) is { } slot && CanPlayerPressSkill(slot, checkActiveSkill);

    /// <inheritdoc cref="CanPlayerPressSkill(int, bool)"/>
    public bool CanPlayerPressSkill(WeaponStruct slot, bool checkActiveSkill) =>
        hero.CurMainStatus != MainStatus.HURT && slot.BulletData is { } row && slot.LastUseTimer.GetMillisecond() >= row.n_FIRE_SPEED
        && slot.MagazineRemain > 0 && !slot.ForceLock && (!PaysWithPoints(row) || hero.selfBuffManager.nMeasureNow >= row.n_USE_COST)
        && (!checkActiveSkill || hero.CurrentActiveSkill == -1);

    internal void Press(int id)
    {
        if (hero.Control is not { } own) return;
        if (own.CanPlayerPressSkill(id)) own.PlayerPressSkillCharacterCall(id);
        else hero.Keys.Early.Wait(KeyHandling.SkillKey(id));
    }

    /// <summary>Begins a charge, if the skill has any.</summary>
    internal void Hold(int id) => Hold(id, false);

    /// <inheritdoc cref="Hold(int)"/>
    /// <param name="evenAtRest">Before it is ready again.</param>
    internal void Hold(int id, bool evenAtRest)
    {
        if (hero.CurMainStatus == MainStatus.HURT || hero.PlayerSetting.AutoCharge != 0 || Slot(id) is not { ForceLock: false, Reload_index: 0 } slot) return;
        if (slot.ChargeTimer.IsStarted() || slot.FastBulletDatas is not [{ n_CHARGE_MAX_LEVEL: > 0 }, ..]) return;
        if (CheckUseSkillKeyTrigger(id, true) || evenAtRest) slot.ChargeTimer.TimerStart();
    }

    internal void Release(int id) => Release(id, false);

    /// <inheritdoc cref="Release(int)"/>
    /// <param name="keepsCharge">What he can't fire yet waits for the next time that the key comes up.</param>
    internal void Release(int id, bool keepsCharge)
    {
        if (hero.CurMainStatus == MainStatus.HURT) return;
        bool isReady = CanPlayerPressSkill(id, true);
        if (hero.PlayerSetting.AutoCharge == 0 && (isReady || !keepsCharge)) hero.Charge.StopCharge(id);
        if (isReady) hero.Control?.PlayerReleaseSkillCharacterCall(id);
    }

    /// <summary>Fires the passive skills that wait for the key, and tells whether the skill may be used.</summary>
    public bool CheckUseSkillKeyTrigger(int id, bool checkActiveSkill)
    {
        if (id is not (0 or 1) || Slot(id) is not { } slot) return false;
        hero.Keys.CheckUseKeyTrigger(KeyHandling.SkillKey(id), true);
        return CanPlayerPressSkill(slot, checkActiveSkill);
    }

    /// <summary>Makes a skill ready at once.</summary>
    public void Ready(int id)
    {
        if (Slot(id) is not { BulletData: { } row } slot) return;
        if (PaysWithPoints(row) && row.n_USE_COST > hero.selfBuffManager.nMeasureNow) hero.selfBuffManager.AddMeasure(row.n_USE_COST - hero.selfBuffManager.nMeasureNow);
        slot.LastUseTimer += row.n_FIRE_SPEED;
        slot.MagazineRemain = row.n_MAGAZINE;
    }

    internal void Shorten(int id, int milliseconds)
    {
        if (Slot(id) is not { } slot) return;
        if (slot.BulletData is { } row && PaysWithPoints(row)) hero.selfBuffManager.HurryGauge(milliseconds / 1000f);
        slot.LastUseTimer += milliseconds;
    }

    private static bool PaysWithPoints(SKILL_TABLE row) => row.n_MAGAZINE_TYPE == (int)MagazineType.MEASURE;

    /// <summary>Puts another skill into a slot.</summary>
    public void ReInitSkillStruct(int idx, int skillId, bool forceChangeIcon)
    {
        if (Slot(idx) is not { } slot) return;
        slot.Initialize(WeaponStruct.AbilityType.SKILL, skillId, hero);
        foreach (SKILL_TABLE row in slot.FastBulletDatas) StageResManager.LoadBulletBySkillTable(row);
        if (!hero.IsLocalPlayer || slot.BulletData is not { s_ICON: { Length: > 0 } icon }) return;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(AssetBundleScriptableObject.Instance.GetIconSkill(icon), icon, picture =>
        {
            if (picture is null) return;
            slot.Icon = picture;
            if (forceChangeIcon) hero.ForceChangeSkillIcon(idx + 1, picture);
        });
    }
}
