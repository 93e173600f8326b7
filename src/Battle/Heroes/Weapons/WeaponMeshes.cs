namespace Varno.Battle;

/// <summary>Shows and hides what a hero holds, and the hand that holds it.</summary>
public sealed class WeaponMeshes(VarnoCharacter hero)
{
    /// <summary>Seconds in which the next one appears: whoever strikes or shoots with it in the same moment has it in his hand. The one before is gone at once.</summary>
    private const float Change = 0.08f;

    private WeaponStruct? _shown;
    private List<SceneObject> _hands = [];
    private bool _isPutAway;

    /// <summary>His weapon is out of his hand, as for most skills.</summary>
    internal bool IsUnarmed => _shown is null && hero.Slots.Weapon.WeaponData is not null;

    internal void FindHands()
    {
        _hands = [];
        foreach (string name in (ReadOnlySpan<string>)["L_HandMesh", "HandMesh_L"])
        {
            foreach (SkinnedRenderer hand in hero.SceneObject.GetAllBelow<SkinnedRenderer>(includeOff: true))
                if (hand.SceneObject.Name.Contains(name, StringComparison.Ordinal)) _hands.Add(hand.SceneObject);
            if (_hands.Count > 0) return;
        }
    }

    /// <summary>The next weapon is shown even if it was shown before.</summary>
    internal void Forget() => _shown = null;

    public void EnableHandMesh(bool on)
    {
        foreach (SceneObject hand in _hands) hand.IsOn = on;
    }

    /// <summary>He sits in a machine: what he holds would stick out of it.</summary>
    internal void PutAway(bool on)
    {
        _isPutAway = on;
        if (on) DisableCurrentWeapon();
        else if (hero.CurrentActiveSkill == -1 && hero.CurMainStatus != MainStatus.TELEPORT_OUT && !hero.IsDead()) EnableCurrentWeapon();
    }

    /// <summary>What he holds shows what happens to him.</summary>
    internal void ForEachInHand(Action<CharacterMaterial> show)
    {
        foreach (CharacterMaterial? mesh in _shown?.WeaponMesh ?? [])
            if (mesh is not null) show(mesh);
    }

    public void EnableCurrentWeapon() => EnableWeaponMesh(hero.Slots.Weapon, null, 0);
    public void DisableCurrentWeapon() => DisableWeaponMesh(hero.Slots.Weapon);

    public void EnableWeaponMesh(WeaponStruct slot, Callback? done = null, float time = Change)
    {
        if (slot.WeaponData is null || slot == _shown)
        {
            done?.Invoke();
            return;
        }
        hero.Animator.SetAnimatorEquip(slot.Type);
        if (_isPutAway || hero.CurMainStatus == MainStatus.RIDE_ARMOR || slot.Type == WeaponType.Dummy)
        {
            done?.Invoke();
            return;
        }
        _shown = slot;
        EnableHandMesh(!HidesHand(slot));
        slot.WeaponMesh[0]?.Appear(done, time);
        slot.WeaponMesh[1]?.Appear(null, time);
        slot.ChipEfx?.ActiveChipSkill(hero.tRefPassiveskill is { bUsePassiveskill: true }, true);
    }

    public void DisableWeaponMesh(WeaponStruct slot)
    {
        _shown = null;
        if (slot.GatlingSpinner is { } spinner) spinner.Activate = false;
        if (slot.WeaponData is null) return;
        if (HidesHand(slot)) EnableHandMesh(true);
        slot.WeaponMesh[0]?.Disappear(null, 0);
        slot.WeaponMesh[1]?.Disappear(null, 0);
        slot.ChipEfx?.CloseWeaponEffectOnly();
    }

    /// <summary>The lighter guns are worn instead of a hand.</summary>
    private static bool HidesHand(WeaponStruct slot) => slot.Type is WeaponType.Buster or WeaponType.Spray or WeaponType.SprayHeavy;
}
