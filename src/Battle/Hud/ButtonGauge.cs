using System.Globalization;

namespace Varno.Battle;

/// <summary>Shows on a button of the pad what is behind it: count, reload and waiting time of a weapon or skill.</summary>
public sealed class ButtonGauge : Component
{
    /// <summary>Shorter pauses between two shots are not worth a number, in milliseconds.</summary>
    private const int LongPause = 600;
    private static readonly VInt NeverDrawn = new(int.MaxValue);
    private static readonly Color Red = new(1, 0.45f, 0.4f), Yellow = new(1, 235 / 255f, 4 / 255f);

    private VInt _magazineRemainPrev = NeverDrawn;
    private SKILL_TABLE? _row;
    private VirtualButton? _known;

    /// <summary>A button that is switched off has made nothing yet, so it is looked for when it is needed.</summary>
    private VirtualButton Button => _known ??= SceneObject.Get<VirtualButton>()!;

    internal void Show(VirtualButtonId virtualButtonId, WeaponStruct weapon, VarnoCharacter character, RefPassiveskill passives)
    {
        if (virtualButtonId == VirtualButtonId.CHIP_SWITCH)
        {
            ShowChip(weapon.weaponStatus?.nWeaponCheck ?? 0, passives);
            return;
        }
        if (weapon.BulletData is not { } row) return;
        // Two weapons may have as many shots left, and other magazines; and another picture comes without a count.
        bool changed = _magazineRemainPrev != new VInt(weapon.MagazineRemain) || !ReferenceEquals(row, _row) || Button.BulletText.Length == 0, isStrike = virtualButtonId == VirtualButtonId.FS_SKILL;
        switch ((MagazineType)row.n_MAGAZINE_TYPE)
        {
            case MagazineType.MEASURE: ShowMeasure(character.selfBuffManager.nMeasureNow, character.selfBuffManager.nMeasureMax, Math.Max(1, row.n_USE_COST), character.Control is not { SpendsAll: true }); break;
            case MagazineType.ENERGY: ShowEnergy(weapon, row, changed); break;
            case MagazineType.NORMAL when isStrike: ShowStrike(weapon, row, changed); break;
            case MagazineType.NORMAL: ShowShots(weapon, row, changed); break;
        }
        (_magazineRemainPrev, _row) = (new(weapon.MagazineRemain), row);
        if (virtualButtonId is VirtualButtonId.SKILL0 or VirtualButtonId.SKILL1)
        {
            Button.SetBanMask(character.LockSkill);
            // It fills as the skill charges: the next press lets go.
            if (weapon.ChargeTimer.IsStarted() && weapon.ChargeTime is [_, .., var full]) Button.SetProgress(Share(weapon.ChargeTimer.GetMillisecond(), full));
        }
        else if (virtualButtonId == VirtualButtonId.SHOOT) Button.SetBanMask(character.LockWeapon);
    }

    private void ShowChip(int slot, RefPassiveskill passives)
    {
        Button.SetBulletText(Texts.GetStr(passives.bUsePassiveskill ? "SETTING_ON" : "SETTING_OFF"));
        Button.SetMaskText("");
        Button.SetMaskProgress(passives.GetWeaponChipSkillCD(slot));
        Button.SetProgress(passives.GetWeaponChipUseCD(slot));
        if (BattleInfoUI.Instance?.playersp is { } gauge) gauge.FillAmount = passives.GetWeaponChipBulletPercent(slot);
    }

    /// <summary>A gauge that pays for one use or several.</summary>
    private void ShowMeasure(int now, int max, int cost, bool counts)
    {
        int full = max / cost, have = now / cost;
        float part = max < 1 ? 0 : max == cost ? Share(now, max) : have == full ? 1 : (float)now / max;
        int uses = counts && full >= 2 ? have << 16 | full : 0;
        if (uses != Button.ShownUses)
        {
            Button.SetBulletText(uses != 0 ? $"{have}/{full}" : "", have < 1 ? Red : Color.White);
            Button.ShownUses = uses;
        }
        Button.SetProgress(part);
        Button.SetMaskProgress(part);
        Button.SetMaskText("");
    }

    private void ShowEnergy(WeaponStruct weapon, SKILL_TABLE row, bool changed)
    {
        if (weapon.ForceLock)
        {
            Button.SetBulletText("0", Red);
            ShowReload(weapon);
            return;
        }
        ShowPause(weapon, row, weapon.WeaponData is { } data && data.n_TYPE != (int)WeaponType.Melee);
        // The "0" of an overheated weapon goes with the next count.
        if (changed || Button.BulletText == "0")
        {
            string count = weapon.MagazineRemain.ToString("N1", CultureInfo.CurrentCulture);
            if (weapon.MagazineRemain >= row.n_USE_COST) Button.SetBulletText(count);
            else Button.SetBulletText(count, Yellow);
        }
        Button.SetProgress(Share(weapon.MagazineRemain, row.n_MAGAZINE));
    }

    private void ShowStrike(WeaponStruct weapon, SKILL_TABLE row, bool changed)
    {
        if (weapon.MagazineRemain > 0)
        {
            if (changed) Button.SetBulletText(weapon.MagazineRemainMax > 1 ? Count(weapon.MagazineRemain, weapon.MagazineRemainMax) : "");
            ShowPause(weapon, row, ReloadLeft(weapon) > 0);
            return;
        }
        Button.SetBulletText("");
        Button.SetMaskText("");
        Button.SetProgress(0);
        Button.SetMaskProgress(0);
    }

    private void ShowShots(WeaponStruct weapon, SKILL_TABLE row, bool changed)
    {
        if (weapon.MagazineRemain <= 0)
        {
            if (changed) Button.SetBulletText(Count(weapon.MagazineRemain, row.n_MAGAZINE), Red);
            ShowReload(weapon);
            return;
        }
        // A new picture takes the count away.
        if (changed || Button.BulletText.Length == 0) Button.SetBulletText(Count(weapon.MagazineRemain, row.n_MAGAZINE));
        ShowPause(weapon, row, ReloadLeft(weapon) > 0);
        // Whoever doesn't shoot for a while gets the rest of the magazine back.
        long since = weapon.LastUseTimer.GetMillisecond() - VarnoCharacter.AutoReloadDelay;
        Button.SetProgress(weapon.MagazineRemain == row.n_MAGAZINE || since <= 0 ? 0 : Share(since, VarnoCharacter.AutoReloadPercent * ReloadTime(weapon)));
    }

    /// <summary>Covers the button until the next shot may follow, if that takes long enough to matter.</summary>
    private void ShowPause(WeaponStruct weapon, SKILL_TABLE row, bool counts)
    {
        long since = weapon.LastUseTimer.GetMillisecond();
        bool waits = counts && since < row.n_FIRE_SPEED && row.n_FIRE_SPEED >= LongPause;
        Button.SetMaskProgress(waits ? Share(since, row.n_FIRE_SPEED) : 1);
        if (waits) ShowSeconds(row.n_FIRE_SPEED - since);
        else Button.SetMaskText("");
    }

    private void ShowReload(WeaponStruct weapon)
    {
        float part = Share(weapon.LastUseTimer.GetMillisecond(), ReloadTime(weapon));
        Button.SetProgress(part);
        Button.SetMaskProgress(part);
        ShowSeconds(ReloadLeft(weapon));
    }

    private static int ReloadTime(WeaponStruct weapon) =>
        weapon.Reload_index < weapon.FastBulletDatas.Length ? weapon.FastBulletDatas[weapon.Reload_index].n_RELOAD : 0;
    private static long ReloadLeft(WeaponStruct weapon) => ReloadTime(weapon) - weapon.LastUseTimer.GetMillisecond();
    private static float Share(float now, float all) => all > 0 ? Math.Clamp(now / all, 0, 1) : 1;
    private static string Count(float have, float all) => string.Create(CultureInfo.InvariantCulture, $"{have}/{all}");

    /// <summary>Writes a new text only when the last figure changes.</summary>
    private void ShowSeconds(long milliseconds)
    {
        int tenths = (int)((Math.Max(0, milliseconds) + 50) / 100);
        if (tenths == Button.ShownTenths) return;
        Button.SetMaskText((tenths / 10f).ToString("N1", CultureInfo.CurrentCulture));
        Button.ShownTenths = tenths;
    }

    internal void WriteAnew() => (_magazineRemainPrev, Button.ShownUses) = (NeverDrawn, -1);
}

/// <summary>What heroes tell the buttons of the pad.</summary>
public static class ButtonGauges
{
    /// <summary>Brings everything up to date with a slot. The local hero calls it in every tick.</summary>
    public static void UpdateValue(this VirtualButton button, VirtualButtonId id, WeaponStruct? weapon, VarnoCharacter character, RefPassiveskill passives)
    {
        if (EngineObject.Exists(button) && button.AllowUpdate && weapon is not null) button.SceneObject.GetOrAdd<ButtonGauge>().Show(id, weapon, character, passives);
    }

    /// <summary>The next update writes the count anew.</summary>
    public static void SetMagazineRemainDirty(this VirtualButton button) => button.SceneObject.Get<ButtonGauge>()?.WriteAnew();
}
