namespace Varno.Battle;

/// <summary>
/// Dashes along the ground and through the air. One chance serves an air dash, a dash jump or a second jump in the air, and comes back on the ground.
/// </summary>
public sealed class Dashing(VarnoCharacter hero)
{
    private const int MaxDashChance = 1;
    /// <summary>The longest dash on the ground and in the air, in frames.</summary>
    private const int GroundFrames = 30, AirFrames = 18;

    private readonly VarnoTimer _timer = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private ButtonId _startedBy = ButtonId.NONE;

    /// <summary>What he is able to.</summary>
    public bool OnGround = true, InAir = true;

    /// <summary>He moves at the speed of a dash, also in a jump out of one.</summary>
    public bool IsDash;
    /// <summary>Chances that are left until he stands again.</summary>
    public int Chance { get; private set; }
    /// <summary>The same before the last jump.</summary>
    internal int ChanceBeforeJump { get; set; }

    public bool IsDashing => hero.CurMainStatus is MainStatus.DASH or MainStatus.AIRDASH && hero.CurSubStatus == SubStatus.DASH;
    public bool CanUseDash => OnGround && Chance >= 1;
    /// <summary>A double tap began it, so letting go of the direction ends it.</summary>
    internal bool IsByTap => _startedBy is ButtonId.LEFT or ButtonId.RIGHT;
    internal bool IsOver => _timer.GetTicks() > (hero.CurMainStatus == MainStatus.AIRDASH ? AirFrames : GroundFrames);

    public void ResetDashChance() => Chance = MaxDashChance;

    public void UseDashChance()
    {
        if (CanUseDash) Chance--;
    }

    internal void Spend() => Chance--;

    internal bool SpendIfDashing()
    {
        if (!IsDash || Chance < 1) return false;
        Chance--;
        return true;
    }

    /// <summary>While a skill runs nobody dashes.</summary>
    public bool CheckDashLock() => hero.CurrentActiveSkill != -1;

    public bool CheckCanDash() => CanUseDash && hero.CurMainStatus is not (MainStatus.HURT or MainStatus.SKILL) && !hero.Hooks.CheckDashLockEvt();

    /// <summary>Toward the direction that is held, or ahead.</summary>
    public void PlayerPressDash(ButtonId triggerBtn)
    {
        int held = hero.Keys.IsHeld(ButtonId.RIGHT) ? 1 : hero.Keys.IsHeld(ButtonId.LEFT) ? -1 : 0;
        if (CheckCanDash() && Begins(held == 0 ? hero.direction : (CharacterDirection)(hero.ReverseRightAndLeft ? -held : held))) _startedBy = triggerBtn;
        else hero.Keys.Early.Wait(ButtonId.DASH);
    }

    /// <summary>Not at a wall, nor while he is dashing.</summary>
    private bool Begins(CharacterDirection destFacing)
    {
        if (destFacing == CharacterDirection.RIGHT ? hero.Controller.Collisions.right : hero.Controller.Collisions.left) return false;
        bool jumps = hero.CurMainStatus == MainStatus.JUMP;
        if (hero.Motion.IsInGround && !jumps)
        {
            if (IsDash) return false;
            hero.SetStatus(MainStatus.DASH, SubStatus.DASH);
            hero.Hooks.PlayCharaSeCB(CharaSE.DASH);
            hero.Looks.Play(hero.Looks.DashSmokeFx, turned: hero.direction == CharacterDirection.LEFT);
        }
        else
        {
            if (!InAir || Chance < 1 || !jumps && hero.CurMainStatus != MainStatus.FALL) return false;
            hero.Hooks.PlayCharaSeCB(CharaSE.DASH);
            Chance--;
            if (hero.Keys.HasJustPressed(ButtonId.JUMP))
            {
                // Both keys at once are a dash jump.
                Go(destFacing);
                return true;
            }
            hero.SetStatus(MainStatus.AIRDASH, SubStatus.DASH);
        }
        hero.Motion.SetSpeed((int)destFacing * hero.Motion.Buffed(hero.Motion.DashSpeedEx), 0);
        Go(destFacing);
        return true;
    }

    private void Go(CharacterDirection facing)
    {
        IsDash = true;
        _timer.TimerStart();
        hero.direction = facing;
    }

    public void PlayerReleaseDash()
    {
        if (!hero.Hooks.CheckDashLockEvt()) PlayerStopDashing();
    }

    public void PlayerStopDashing()
    {
        _startedBy = ButtonId.NONE;
        _timer.TimerStop();
        if (hero.Motion.Stands)
        {
            ResetDashChance();
            hero.Jump.Count = 0;
        }
        bool goesOn = hero.CurMainStatus is not (MainStatus.HURT or MainStatus.DASH or MainStatus.AIRDASH or MainStatus.WALLKICK);
        if (goesOn && hero.CurMainStatus is not (MainStatus.WALLGRAB or MainStatus.SKILL)) return;
        IsDash = false;
        hero.Ice.Stop();
        if (hero.CurMainStatus == MainStatus.AIRDASH)
        {
            if (hero.Motion.Ground.Found) hero.SetStatus(MainStatus.IDLE, SubStatus.DASH_END);
            else hero.SetStatus(MainStatus.FALL, SubStatus.AIRDASH_END);
        }
        else if (hero.CurMainStatus == MainStatus.DASH)
        {
            if (hero.CurSubStatus <= SubStatus.DASH_SLASH2_END) hero.SetStatus(MainStatus.IDLE, SubStatus.DASH_END);
            hero.Hooks.PlayCharaSeCB(CharaSE.DASHEND);
        }
    }
}
