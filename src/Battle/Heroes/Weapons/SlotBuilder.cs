using System.Globalization;

namespace Varno.Battle;

/// <summary>Fills a slot with rows of the tables and parts of the hero's model.</summary>
internal readonly struct SlotBuilder(WeaponStruct slot, VarnoCharacter hero)
{
    private const int MostParts = 10, SlashSteps = 20, LeastSkill = 10000, LastSkill = 99999;
    private const string Slashes = "SlashEfx";

    public void Build(WeaponStruct.AbilityType type, int idx)
    {
        slot.ShootTransform = new Transform?[MostParts];
        slot.WeaponMesh = new CharacterMaterial?[MostParts];
        List<Transform> parts;
        if (type == WeaponStruct.AbilityType.WEAPON)
        {
            slot.BulletData = hero.Slots.Own(slot.WeaponData?.n_SKILL ?? 0) ?? new();
            parts = Parts("NormalWeapon" + idx);
        }
        else
        {
            if (type == WeaponStruct.AbilityType.FS) hero.Slots.Adjust(ref slot.BulletData);
            else if (idx is >= LeastSkill and <= LastSkill) slot.BulletData = hero.Slots.Own(idx);
            else slot.BulletData = hero.Slots.Own(idx == 0 ? hero.CharacterData!.n_SKILL1 : hero.CharacterData!.n_SKILL2);
            slot.BulletData ??= new();
            parts = slot.BulletData.n_USE_DEFAULT_WEAPON is 0 or 1 ? Parts("SkillWeapon" + slot.BulletData.n_USE_DEFAULT_WEAPON) : [];
        }
        TakePoints(parts);
        TakeRows(type);
        for (int i = 0; i < Math.Min(parts.Count, MostParts); i++)
            if ((slot.WeaponMesh[i] = parts[i].SceneObject.Get<CharacterMaterial>()) is { } mesh)
                mesh.ChangeDissolveModelModelHeight(Math.Max(1, mesh.GetDissolveModelHeight() * parts[i].LocalScale.X));
        (slot.ForceLock, slot.ChargeTimer, slot.LastUseTimer) = (false, new(), new());
        slot.LastUseTimer.TimerStart();
        slot.MagazineRemain = type == WeaponStruct.AbilityType.FS ? slot.MagazineRemainMax : slot.BulletData.n_MAGAZINE;
        slot.ChipEfx?.SetWeaponMesh(slot.WeaponMesh);
    }

    private List<Transform> Parts(string name, Transform? below = null)
    {
        List<Transform> found = [];
        Collect(below ?? hero.Transform);
        return found;

        void Collect(Transform t)
        {
            if (t.SceneObject.Name.Contains(name, StringComparison.Ordinal)) found.Add(t);
            for (int i = 0; i < t.ChildCount; i++) Collect(t.Child(i));
        }
    }

    private void TakePoints(List<Transform> parts)
    {
        if (slot.WeaponData is null)
        {
            slot.ShootTransform2 = [null];
            return;
        }
        slot.ShootTransform2 = [.. Parts("Bip")];
        if (slot.Type == WeaponType.Melee)
        {
            TakeBlade(parts);
            return;
        }
        List<Transform> muzzles = [];
        foreach (Transform part in parts) muzzles.AddRange(Parts("ShootPoint", part));
        if (muzzles.Count > 0) slot.ShootTransform = [.. muzzles];
        if (slot.Type == WeaponType.Gatling && parts.Count > 0 && parts[0].FindDeep("_sub", contains: true) is { } barrel)
            slot.GatlingSpinner = barrel.SceneObject.GetOrAdd<GatlingSpinner>();
    }

    private void TakeBlade(List<Transform> parts)
    {
        if (parts.Count == 0) return;
        Transform blade = parts[0];
        SceneObject slashes = hero.Transform.FindDeep(Slashes)?.SceneObject ?? New(Slashes);
        slashes.Name = Slashes + "_used";
        slot.SlashEfxCmp = slashes.GetOrAdd<SlashEfx>();
        slot.SlashEfxCmp.InitSlashData(slot.WeaponData!.s_MODEL, hero.Transform, blade.LocalScale.X);
        slot.MeleeBullet = New("MeleeBullet").Add<MeleeBullet>();
        slot.MeleeBullet.UpdateWeaponData(slot.BulletData!, hero.sPlayerName);
    }

    private SceneObject New(string name)
    {
        var made = new SceneObject(name);
        made.Transform.SetParent(hero.Transform, keepWorld: false);
        return made;
    }

    private void TakeRows(WeaponStruct.AbilityType type)
    {
        SKILL_TABLE first = slot.BulletData!;
        SKILL_TABLE? skill = type == WeaponStruct.AbilityType.SKILL ? first : null;
        int charges = first.n_CHARGE_MAX_LEVEL + 1;
        // Each swing of a blade has a row of its own.
        int levels = type == WeaponStruct.AbilityType.WEAPON && slot.Type == WeaponType.Melee ? Math.Max(SlashSteps, charges) : charges;
        List<SKILL_TABLE> rows = [first];
        // A gap in the table repeats the row before it, so that the numbers of the others hold. What is learnt for a full charge counts for a third one, too.
        for (int i = 1; i < levels; i++) rows.Add(hero.Slots.Own(first.n_ID + i, skill is not null && i > 2 ? rows[i - 1] : skill) ?? rows[i - 1]);
        List<ComboCheckData> combos = [];
        for (int i = 0; i < levels; i++)
        {
            for (SKILL_TABLE step = rows[i]; step.n_COMBO_SKILL != 0;)
            {
                combos.Add(new(step.n_ID, step.n_COMBO_SKILL, BuffsOf(step.s_COMBO)));
                if (hero.Slots.Own(step.n_COMBO_SKILL, skill) is not { } next)
                {
                    Log.Warn($"skill {step.n_ID} leads to {step.n_COMBO_SKILL}, which is not in the table");
                    break;
                }
                rows.Add(step = next);
                AddLinks(rows, step, skill);
            }
            AddLinks(rows, rows[i], skill);
        }
        (slot.FastBulletDatas, slot.ComboCheckDatas, slot.Reload_index) = ([.. rows], [.. combos], 0);
        slot.ChargeTime = new int[charges];
        for (int i = 0; i < charges; i++) slot.ChargeTime[i] = rows[i].n_CHARGE;
    }

    private void AddLinks(List<SKILL_TABLE> rows, SKILL_TABLE row, SKILL_TABLE? skill)
    {
        while (row.n_LINK_SKILL != 0 && hero.Slots.Own(row.n_LINK_SKILL, skill) is { } next) rows.Add(row = next);
    }

    /// <summary>"2,501,1,502,3" are two buffs, the second three times. A step without any gets a marker of its own.</summary>
    private ComboCheckBuff[] BuffsOf(string combo)
    {
        if (combo is "" or "null") return [new(-hero.Slots.NextMarker(), 1)];
        int[] numbers = Array.ConvertAll(combo.Split(','), static n => int.Parse(n, CultureInfo.InvariantCulture));
        var buffs = new ComboCheckBuff[numbers[0]];
        for (int i = 0; i < buffs.Length; i++) buffs[i] = new(numbers[1 + 2 * i], numbers[2 + 2 * i]);
        return buffs;
    }
}
