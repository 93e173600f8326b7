namespace Varno.Battle;

/// <summary>Turns a player's buttons into calls of his hero's hooks, once a tick. It doesn't matter whether the player sits at this device.</summary>
public sealed class KeyHandling(VarnoCharacter hero)
{
    /// <summary>A key that went down less than so many ticks ago still counts as pressed together with another one.</summary>
    private const float Together = 2;
    private static readonly ButtonId[] Doing = [ButtonId.LEFT, ButtonId.RIGHT, ButtonId.SHOOT, ButtonId.JUMP, ButtonId.DASH, ButtonId.SKILL0, ButtonId.SKILL1];

    private HeroHooks Hooks => hero.Hooks;
    public EarlyKey Early { get; } = new(hero);

    public ButtonStatus Of(ButtonId id) => InputStorage.Instance.GetButtonStatus(hero.UserID, id);
    /// <summary>Never while somebody else holds the keys: he would walk or crouch on, as nobody heeds that his player lets go.</summary>
    public bool IsHeld(ButtonId id) => !hero.bLockInputCtrl && Of(id) is (ButtonStatus.PRESSED or ButtonStatus.HELD);
    internal bool IsPressed(ButtonId id) => Of(id) == ButtonStatus.PRESSED;
    internal bool IsReleased(ButtonId id) => Of(id) == ButtonStatus.RELEASED;
    /// <summary>He is to walk, jump, dash or fight.</summary>
    internal bool IsEager => Array.Exists(Doing, IsHeld);
    /// <summary>Where the player steers: -1, 1, or 0 for neither way.</summary>
    internal int Way => (IsHeld(ButtonId.RIGHT) ? 1 : 0) - (IsHeld(ButtonId.LEFT) ? 1 : 0) is var way && hero.ReverseRightAndLeft ? -way : way;
    public bool HasJustPressed(ButtonId id) => IsHeld(id) && InputStorage.Instance.GetHeldButtonFrame(hero.UserID, id) < Together;

    internal void HandleInput()
    {
        Early.PassTime();
        if (hero.IsDead()) return;
        hero.Script.Run();
        if (hero.LockInput || hero.bLockInputCtrl)
        {
            LoseCharges();
            return;
        }
        Early.Listen();
        bool moves = hero.Holds.NoMoves == 0, hovers = hero.Hover.IsHovering;
        LeftAndRight(moves);
        UpAndDown(moves);
        DashKey(moves);
        if (!hero.LockWeapon && !hovers) ShootKey();
        if (moves) JumpKey();
        if (hero.LockSkill || hero.Hover.IsHovering) LoseCharges();
        else
            for (int slot = 0; slot < 2; slot++)
                UseSkillKey(slot);
        if (!hero.Hover.IsHovering && Early.Counts(ButtonId.SELECT)) Hooks.PlayerPressSelectCB();
        if (IsPressed(ButtonId.CHIP_SWITCH)) Hooks.PlayerPressChipCB();
        if (!hero.Hover.IsHovering && Early.Counts(ButtonId.FS_SKILL)) Hooks.PlayerPressGigaAttackCB();
    }

    /// <summary>Whoever lets go of a charge that he can't fire loses it.</summary>
    private void LoseCharges()
    {
        for (int slot = 0; slot < 2; slot++)
            if (IsReleased(SkillKey(slot)) && hero.PlayerSetting.AutoCharge == 0) hero.Charge.StopCharge(slot);
    }

    internal static ButtonId SkillKey(int slot) => slot == 0 ? ButtonId.SKILL0 : ButtonId.SKILL1;

    private void UseSkillKey(int slot)
    {
        ButtonId key = SkillKey(slot);
        ButtonStatus status = Of(key);
        bool begins = Early.Counts(key);
        if (begins) Hooks.PlayerPressSkillCB(slot);
        // Some charge before they are ready.
        if (status == ButtonStatus.HELD && (!begins || Early.Key == key)) Hooks.PlayerHeldSkillCB(slot);
        // One that waited may have come up long ago.
        if (status == ButtonStatus.RELEASED || begins && status == ButtonStatus.NONE && Early.Key != key) Hooks.PlayerReleaseSkillCB(slot);
    }

    private void LeftAndRight(bool moves)
    {
        ButtonStatus left = Of(ButtonId.LEFT), right = Of(ButtonId.RIGHT);
        if (!moves || IsHeld(ButtonId.LEFT) && IsHeld(ButtonId.RIGHT))
        {
            Hooks.PlayerReleaseLeftCB();
            Hooks.PlayerReleaseRightCB();
        }
        else if (left == ButtonStatus.PRESSED || right == ButtonStatus.PRESSED)
        {
            // A key that goes down is held already: he starts with the press, not a tick later.
            if (left == ButtonStatus.PRESSED)
            {
                Hooks.PlayerPressLeftCB();
                Hooks.PlayerHeldLeftCB();
            }
            else
            {
                Hooks.PlayerPressRightCB();
                Hooks.PlayerHeldRightCB();
            }
            TellOfDash();
        }
        else if (left == ButtonStatus.HELD)
        {
            CheckUseKeyTrigger(ButtonId.LEFT, true);
            Hooks.PlayerHeldLeftCB();
        }
        else if (right == ButtonStatus.HELD)
        {
            CheckUseKeyTrigger(ButtonId.RIGHT, true);
            Hooks.PlayerHeldRightCB();
        }
        else if (left == ButtonStatus.RELEASED) Hooks.PlayerReleaseLeftCB();
        else if (right == ButtonStatus.RELEASED) Hooks.PlayerReleaseRightCB();
    }

    private void UpAndDown(bool moves)
    {
        if (!moves || IsHeld(ButtonId.UP) && IsHeld(ButtonId.DOWN))
        {
            Hooks.PlayerReleaseUpCB();
            Hooks.PlayerReleaseDownCB();
            return;
        }
        if (IsReleased(ButtonId.UP)) Hooks.PlayerReleaseUpCB();
        else if (IsHeld(ButtonId.UP)) Hooks.PlayerHeldUpCB();
        if (IsReleased(ButtonId.DOWN)) Hooks.PlayerReleaseDownCB();
        if (IsPressed(ButtonId.DOWN)) Hooks.PlayerPressDownCB();
        if (IsHeld(ButtonId.DOWN)) Hooks.PlayerHeldDownCB();
    }

    private void DashKey(bool moves)
    {
        if (!moves || IsReleased(ButtonId.DASH) || Early.ComesUp(ButtonId.DASH)) Hooks.PlayerReleaseDashCB();
        else if (Early.Counts(ButtonId.DASH))
        {
            Hooks.PlayerPressDashCB(ButtonId.DASH);
            if (Early.Key != ButtonId.DASH) TellOfDash();
        }
    }

    private void ShootKey()
    {
        bool isHeld = IsHeld(ButtonId.SHOOT), waits = Early.Counts(ButtonId.SHOOT) && !isHeld;
        if (isHeld) CheckUseKeyTrigger(ButtonId.SHOOT, true);
        if (isHeld || waits) Hooks.PlayerHeldShootCB();
        if (waits || IsReleased(ButtonId.SHOOT)) Hooks.PlayerReleaseShootCB();
    }

    private void JumpKey()
    {
        if (IsReleased(ButtonId.JUMP) || Early.ComesUp(ButtonId.JUMP)) Hooks.PlayerReleaseJumpCB();
        else if (Early.Counts(ButtonId.JUMP))
        {
            hero.Dash.ChanceBeforeJump = hero.Dash.Chance;
            Hooks.PlayerPressJumpCB();
            if (Early.Key == ButtonId.JUMP) return;
            TellOfDash();
            CheckUseJumpKeyTrigger();
        }
    }

    private void TellOfDash()
    {
        if (hero.Dash.IsDash) CheckUseKeyTrigger(ButtonId.DASH, true);
    }

    internal void CheckUseJumpKeyTrigger()
    {
        if (hero.CurMainStatus is MainStatus.JUMP or MainStatus.FALL or MainStatus.WALLKICK && !hero.Hover.IsHovering && hero.Dash.ChanceBeforeJump >= 1)
            CheckUseKeyTrigger(ButtonId.JUMP, true);
    }

    /// <summary>Fires the passive skills that wait for a key.</summary>
    public void CheckUseKeyTrigger(ButtonId buttonId, bool checkSkillStatus)
    {
        if (!hero.IsLocalPlayer || checkSkillStatus && hero.CurMainStatus == MainStatus.SKILL || hero.tRefPassiveskill is not { } passives) return;
        WeaponStruct weapon = hero.Slots.Weapon;
        bool reloads = buttonId switch
        {
            ButtonId.SHOOT => hero.IsVirtualButtonReloading(0, weapon),
            ButtonId.SKILL0 => hero.IsVirtualButtonReloading(1, hero.PlayerSkills[0]),
            ButtonId.SKILL1 => hero.IsVirtualButtonReloading(2, hero.PlayerSkills[1]),
            _ => false,
        };
        if (reloads || weapon.weaponStatus is not { } status) return;
        hero.Shots.LastPoint = hero.Slots.Muzzle;
        passives.UseKeyTrigger((int)buttonId, status, hero.selfBuffManager, hero.Shots.FromLastPoint);
    }
}
