namespace Varno.Battle;

/// <summary>
/// What somebody else may do in a hero's stead with his keys, steps and voice: the class of that one hero, a ride that he sits in, a foe that holds him.
/// Keys are always bound: whoever takes one away binds <see cref="DoNothingCB"/>. <see cref="VarnoCharacter.ConnectStandardCtrlCB"/> gives all of them back.
/// </summary>
public sealed class HeroHooks(VarnoCharacter hero)
{
    public static readonly Callback DoNothingCB = static () => { };
    private static readonly Callback<ButtonId> NoDash = static _ => { };

    // Keys.
    public Callback<ButtonId> PlayerPressDashCB = null!;
    public Callback PlayerReleaseDashCB = null!, PlayerPressLeftCB = null!, PlayerHeldLeftCB = null!, PlayerReleaseLeftCB = null!,
        PlayerPressRightCB = null!, PlayerHeldRightCB = null!, PlayerReleaseRightCB = null!, PlayerHeldUpCB = null!, PlayerReleaseUpCB = null!,
        PlayerPressDownCB = null!, PlayerHeldDownCB = null!, PlayerReleaseDownCB = null!, PlayerHeldShootCB = null!, PlayerReleaseShootCB = null!,
        PlayerPressJumpCB = null!, PlayerReleaseJumpCB = null!,
        PlayerPressSelectCB = null!, PlayerPressGigaAttackCB = null!, PlayerPressChipCB = null!;
    /// <summary>What the pad shows on the button for a jump while the key does something else; empty for the usual sign.</summary>
    public string JumpSign = "";
    public CallbackIdx PlayerPressSkillCB = null!, PlayerHeldSkillCB = null!, PlayerReleaseSkillCB = null!;

    // Moving.
    /// <summary>The key for a jump, when he has no jump and no dash left in the air.</summary>
    public Callback NoJumpLeftCB = DoNothingCB;
    public Func<bool> PlWallJumpCheckEvt = null!, CheckDashLockEvt = null!;
    public Func<int, bool> PlWallStopCheckEvt = null!;

    // Sounds.
    public Callback<Voice> PlayVoiceCB = null!;
    public Callback<CharaSE> PlayCharaSeCB = null!;

    /// <summary>The keys as every hero has them.</summary>
    internal void BindKeys()
    {
        JumpSign = "";
        DirectionKeys ways = hero.Ways;
        PlayerPressDashCB = hero.Dash.PlayerPressDash;
        PlayerReleaseDashCB = hero.Dash.PlayerReleaseDash;
        (PlayerPressLeftCB, PlayerHeldLeftCB, PlayerReleaseLeftCB) = (ways.PlayerPressLeft, ways.PlayerHeldLeft, ways.PlayerReleaseLeftRight);
        (PlayerPressRightCB, PlayerHeldRightCB, PlayerReleaseRightCB) = (ways.PlayerPressRight, ways.PlayerHeldRight, ways.PlayerReleaseLeftRight);
        (PlayerHeldUpCB, PlayerReleaseUpCB) = (ways.PlayerHeldUp, ways.PlayerReleaseUp);
        (PlayerPressDownCB, PlayerHeldDownCB, PlayerReleaseDownCB) = (ways.PlayerPressDown, ways.PlayerHeldDown, ways.PlayerReleaseDown);
        (PlayerHeldShootCB, PlayerReleaseShootCB) = (hero.Shots.PlayerHeldShoot, hero.Shots.PlayerReleaseShoot);
        (PlayerPressJumpCB, PlayerReleaseJumpCB) = (hero.Jump.PlayerPressJump, hero.Jump.PlayerReleaseJump);
        (PlayerPressSkillCB, PlayerHeldSkillCB, PlayerReleaseSkillCB) = (hero.SkillKeys.Press, hero.SkillKeys.Hold, hero.SkillKeys.Release);
        (PlayerPressSelectCB, PlayerPressGigaAttackCB, PlayerPressChipCB) = (hero.PlayerPressSelect, hero.Strikes.Press, hero.Passives.SwitchChip);
    }

    /// <summary>The rest as every hero has it.</summary>
    internal void BindRest()
    {
        (PlayVoiceCB, PlayCharaSeCB) = (hero.Sounds.PlayVoice, hero.Sounds.PlayCharaSE);
        (PlWallJumpCheckEvt, PlWallStopCheckEvt, CheckDashLockEvt) = (hero.Jump.PlWallJumpCheck, hero.Jump.PlWallStopCheck, hero.Dash.CheckDashLock);
        NoJumpLeftCB = DoNothingCB;
    }

    /// <summary>Whether the key jumps, and nothing else.</summary>
    public bool IsStandJumpCB() => PlayerPressJumpCB == (Callback)hero.Jump.PlayerPressJump;

    public void RemoveSelfLRCB() =>
        PlayerPressLeftCB = PlayerHeldLeftCB = PlayerReleaseLeftCB = PlayerPressRightCB = PlayerHeldRightCB = PlayerReleaseRightCB = DoNothingCB;
    /// <summary>Somebody has taken that key away, and the pad shows it.</summary>
    public bool IsBarred(ButtonId key) => !hero.UsingVehicle && key switch
    {
        ButtonId.JUMP => PlayerPressJumpCB == DoNothingCB,
        ButtonId.DASH => PlayerPressDashCB == NoDash,
        ButtonId.FS_SKILL => PlayerPressGigaAttackCB == DoNothingCB,
        _ => false,
    };

    /// <summary>The key jumps again.</summary>
    public void ResetPressJump() => (PlayerPressJumpCB, JumpSign) = (hero.Jump.PlayerPressJump, "");
    public void RemoveSelfJumpCB() => (PlayerPressJumpCB, JumpSign) = (DoNothingCB, "");
    public void RemoveSelfGigaAttackCB() => PlayerPressGigaAttackCB = DoNothingCB;

    public void RemoveSelfDashJumpCB()
    {
        RemoveSelfJumpCB();
        PlayerPressDashCB = NoDash;
    }
}
