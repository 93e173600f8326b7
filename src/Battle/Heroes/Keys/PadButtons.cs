namespace Varno.Battle;

/// <summary>Shows on the pad's buttons what the local player's hero carries. Until the pad is there it waits.</summary>
internal sealed class PadButtons(VarnoCharacter hero)
{
    private const int FirstSkillIcon = 1;
    /// <summary>The key that changes weapons lets him out.</summary>
    private const string DriveBundle = "texture/2d/ui/ui_battleinfo", DriveIcon = "UI_battle_button_drive", MachineIcon = "UI_battle_button_machine";
    private static readonly ButtonId[] Ids = [ButtonId.SHOOT, ButtonId.SKILL0, ButtonId.SKILL1, ButtonId.SELECT, ButtonId.FS_SKILL, ButtonId.CHIP_SWITCH];

    private readonly VirtualButton[] _buttons = new VirtualButton[Ids.Length];
    private bool _found, _isInMachine;
    private string _jumpSign = "";

    private VirtualButton? Of(VirtualButtonId id) => _found && hero.IsLocalPlayer && EngineObject.Exists(_buttons[(int)id]) ? _buttons[(int)id] : null;
    private static VirtualButtonId Skill(int slot) => slot == 0 ? VirtualButtonId.SKILL0 : VirtualButtonId.SKILL1;

    internal void Forget() => _found = false;

    private bool Find()
    {
        if (_found) return true;
        if (!hero.IsLocalPlayer) return false;
        for (int i = 0; i < Ids.Length; i++)
        {
            if (InputManager.Instance.GetVirtualButton(Ids[i]) is not { } button) return false;
            _buttons[i] = button;
        }
        _found = true;
        WriteAnew();
        UpdateWeaponIcon();
        UpdateSkillIcon(hero.PlayerSkills);
        return true;
    }

    private void WriteAnew()
    {
        foreach (VirtualButton button in _buttons) button.SetMagazineRemainDirty();
    }

    /// <summary>While he sits in a ride with weapons of its own the buttons are for those.</summary>
    private RideArmorController? Ride => hero.UsingVehicle ? hero.refRideBaseObj as RideArmorController : null;
    private WeaponStruct Weapon => Ride?.RASkills[0] ?? hero.Slots.Weapon;

    /// <summary>The weapon that the select key brings.</summary>
    private WeaponStruct? Other => WeaponSlots.At(hero.PlayerWeapons, hero.WeaponCurrent + 1) ?? WeaponSlots.At(hero.PlayerWeapons, 0);
    private WeaponStruct? Strike => WeaponSlots.At(hero.PlayerFSkills, hero.WeaponCurrent);

    /// <summary>Once a frame, so that a new pad never shows anything else.</summary>
    internal void Greet()
    {
        if (!_found) Show();
    }

    /// <summary>Counts and waiting times; once a tick.</summary>
    internal void Show()
    {
        if (!Find() || hero.tRefPassiveskill is not { } passives) return;
        if (!_isInMachine)
        {
            Tell(VirtualButtonId.SHOOT, Weapon);
            Tell(VirtualButtonId.CHIP_SWITCH, hero.Slots.Weapon);
        }
        for (int i = 0; i < hero.PlayerSkills.Length; i++)
        {
            WeaponStruct skill = hero.PlayerSkills[i];
            Tell(Skill(i), Ride?.RASkills[i + 1] ?? skill);
            // A step that he can take now, or a charge that the next press lets go.
            Of(Skill(i))?.SetStep(!hero.UsingVehicle && (skill.ChargeTimer.IsStarted() || skill.Reload_index > 0 && !hero.IsVirtualButtonReloading(i + 1, skill)));
        }
        if (Ride is not null) return;
        if (!_isInMachine) Tell(VirtualButtonId.SELECT, Other);
        Tell(VirtualButtonId.FS_SKILL, Strike);
        foreach (ButtonId key in (ReadOnlySpan<ButtonId>)[ButtonId.JUMP, ButtonId.DASH, ButtonId.FS_SKILL]) InputManager.Instance.GetVirtualButton(key)?.SetBanMask(hero.Hooks.IsBarred(key));
        if (hero.Hooks.JumpSign != _jumpSign) ShowJumpSign(_jumpSign = hero.Hooks.JumpSign);

        void Tell(VirtualButtonId id, WeaponStruct? slot) => Of(id)?.UpdateValue(id, slot, hero, passives);
    }

    private void ShowJumpSign(string sign)
    {
        if (InputManager.Instance.GetVirtualButton(ButtonId.JUMP) is not { } jump) return;
        if (sign.Length == 0) jump.SetIcon(jump.Picture);
        else AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(DriveBundle, sign, picture => { if (_jumpSign == sign && EngineObject.Exists(jump)) jump.SetIcon(picture); });
    }

    internal void UpdateWeaponIcon()
    {
        if (_isInMachine)
        {
            ShowMachine();
            return;
        }
        if (Of(VirtualButtonId.SHOOT) is { } shoot)
        {
            // Nobody aims with a blade.
            shoot.AllowAnalog = hero.Slots.Weapon.Type != WeaponType.Melee;
            if (!shoot.AllowAnalog) shoot.ClearStick();
            Picture(shoot, hero.Slots.Weapon);
        }
        if (Of(VirtualButtonId.SELECT) is { } select) Picture(select, Other);
        if (Of(VirtualButtonId.FS_SKILL) is { } strike)
        {
            strike.AllowAnalog = false;
            strike.SceneObject.IsOn = Strike is { BulletData.n_ID: not 0 };
            if (strike.SceneObject.IsOn)
            {
                strike.SetIcon(Strike!.Icon);
                strike.SetMaskProgress(Strike.MagazineRemain > 0 ? 1 : 0);
            }
        }
        if (Of(VirtualButtonId.CHIP_SWITCH) is { } chip) ShowChip(chip);
    }

    private static void Picture(VirtualButton button, WeaponStruct? slot)
    {
        // A picture that is missing keeps nobody from shooting.
        button.SceneObject.IsOn = slot?.WeaponData is not null;
        if ((slot?.Icon ?? button.Picture) is { } icon) button.SetIcon(icon);
    }

    private void ShowChip(VirtualButton button)
    {
        int[] chips = hero.SetPBP.WeaponChipList;
        int chip = hero.WeaponCurrent < chips.Length ? chips[hero.WeaponCurrent] : 0;
        bool shown = chip != 0 && Data.DISC_TABLE_DICT.TryGetValue(chip, out DISC_TABLE? row) && row.s_ICON is not ("" or "null");
        button.SceneObject.IsOn = false;
        if (shown) button.UpdateIconByBundlePath(AssetBundleScriptableObject.Instance.m_iconChip, Data.DISC_TABLE_DICT[chip].s_ICON);
        bool isCounted = shown && hero.tRefPassiveskill?.IsWeaponChipCounted(hero.Slots.Weapon.weaponStatus?.nWeaponCheck ?? 0) == true;
        if (BattleInfoUI.Instance?.playersp is { } gauge && gauge.Transform.Parent is { } frame) frame.SceneObject.IsOn = isCounted;
    }

    internal void UpdateSkillIcon(WeaponStruct[] skills)
    {
        for (int i = 0; i < skills.Length; i++)
            if (Of(Skill(i)) is { } button)
            {
                LetAim(i, button);
                if (skills[i].Icon is { } icon) button.SetIcon(icon);
            }
    }

    /// <summary>Whether the button is a stick, too, is up to the step that is open.</summary>
    private void LetAim(int slot, VirtualButton button)
    {
        button.AllowAnalog = hero.Control?.IsAimed(slot) == true;
        if (!button.AllowAnalog) button.ClearStick();
    }

    /// <summary>Shows the picture of the combo step that is open, if it has one, or with -1 that of the skill itself.</summary>
    internal void UpdateSkillIconByBuff(int slot, int row)
    {
        if (hero.UsingVehicle || Of(Skill(slot)) is not { } button) return;
        LetAim(slot, button);
        WeaponStruct skill = hero.PlayerSkills[slot];
        if (row != -1 && skill.FastBulletDatas[row].s_ICON is { Length: > 0 } own) SetSkillIcon(slot + FirstSkillIcon, own);
        else button.SetIcon(skill.Icon);
    }

    internal void SetSkillIcon(int id, Sprite? picture)
    {
        if (id is 1 or 2 && picture is not null) Of(Skill(id - FirstSkillIcon))?.SetIcon(picture);
    }

    internal void SetSkillIcon(int id, string icon)
    {
        string bundle = AssetBundleScriptableObject.Instance.GetIconSkill(icon);
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(bundle, icon, picture => SetSkillIcon(id, picture));
    }

    private void ClearStick(VirtualButtonId id) => Of(id)?.ClearStick();

    /// <summary>A ride shows its own pictures meanwhile.</summary>
    internal void LendToRide()
    {
        ClearStick(VirtualButtonId.SHOOT);
        for (int i = 0; i < hero.PlayerSkills.Length; i++) ClearStick(Skill(i));
        if (Ride is not { } ride) return;
        Of(VirtualButtonId.SHOOT)?.UpdateIconByBundlePath(DriveBundle, "UI_battle_button_" + Data.VEHICLE_TABLE_DICT[ride.nRideID].s_NAME);
        for (int i = 0; i < hero.PlayerSkills.Length; i++)
            if (ride.RASkills[i + 1].BulletData is { s_ICON: { Length: > 0 } icon }) SetSkillIcon(i + FirstSkillIcon, icon);
        ShowExit();
        foreach (VirtualButtonId id in (VirtualButtonId[])[VirtualButtonId.FS_SKILL, VirtualButtonId.CHIP_SWITCH])
            if (Of(id) is { } button) button.SceneObject.IsOn = false;
    }

    private void ShowExit()
    {
        if (Of(VirtualButtonId.SELECT) is not { } exit) return;
        exit.SceneObject.IsOn = true;
        Clear(exit);
        exit.UpdateIconByBundlePath(DriveBundle, DriveIcon);
    }

    private static void Clear(VirtualButton button)
    {
        button.SetMaskText("");
        button.SetMaskProgress(1);
        button.SetProgress(0);
    }

    /// <summary>A machine has a gun of its own, but his skills' buttons stay.</summary>
    internal void SitInMachine(bool on)
    {
        if (on == _isInMachine) return;
        _isInMachine = on;
        if (!on && _found) WriteAnew();
        UpdateWeaponIcon();
    }

    private void ShowMachine()
    {
        if (Of(VirtualButtonId.SHOOT) is { } gun)
        {
            gun.AllowAnalog = true;
            Clear(gun);
            gun.UpdateIconByBundlePath(DriveBundle, MachineIcon);
        }
        ShowExit();
        if (Of(VirtualButtonId.CHIP_SWITCH) is { } chip) chip.SceneObject.IsOn = false;
    }

    internal void TakeBack()
    {
        if (!_found) return;
        WriteAnew();
        // Steps have opened and closed meanwhile.
        for (int i = 0; i < hero.PlayerSkills.Length; i++) UpdateSkillIconByBuff(i, hero.PlayerSkills[i].Reload_index is var step and > 0 ? step : -1);
        UpdateWeaponIcon();
    }
}
