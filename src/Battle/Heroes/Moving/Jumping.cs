namespace Varno.Battle;

/// <summary>Jumps from the ground and in the air, and holds on to walls and kicks off them.</summary>
public sealed class Jumping(VarnoCharacter hero)
{
    /// <summary>How near a wall must be, in pixels: to hold on to it, to kick off it, and to swallow a jump that was meant as a kick.</summary>
    private const int Touching = 1, InReach = 4, Meant = 15;
    /// <summary>He holds still for a moment before he kicks off; the kick carries him until the second frame.</summary>
    private const int ClingFrames = 2, KickFrames = 7;

    private readonly VarnoTimer _wallKick = VarnoTimerManager.GetTimer(TimerMode.FRAME);

    /// <summary>He can jump once more in the air.</summary>
    public bool Twice = true;
    /// <summary>Jumps since he stood: 1 from the ground, 2 in the air.</summary>
    public int Count { get; internal set; }
    /// <summary>The next jump leads out of a ride.</summary>
    internal bool LeavesRide { get; set; }

    private Motion Motion => hero.Motion;
    private bool CanJumpInAir => (Twice || hero.Hover.IsAble) && hero.Dash.Chance >= 1 && hero.CurMainStatus is MainStatus.JUMP or MainStatus.FALL;

    public void PlayerPressJump()
    {
        Motion.UpdateHitBox();
        bool stuck = Motion.Solid_meeting(0, 0).Found;
        if (!stuck && Motion.Solid_meeting(0, 1).Found) return;
        switch (hero.CurMainStatus)
        {
            case MainStatus.HURT or MainStatus.WALLKICK or MainStatus.SKILL:
                hero.Keys.Early.Wait(ButtonId.JUMP);
                return;
            case MainStatus.AIRDASH:
                if (stuck) hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
                else HasNoneLeft();
                return;
            case MainStatus.CROUCH when stuck:
            case MainStatus.DASH when hero.Controller.ObjectMeetingIgnoreSideStageBlockWall(hero.Controller.collisionMask).Found:
                hero.SetStatus(MainStatus.CROUCH, SubStatus.CROUCH);
                break;
        }
        if (Motion.Ground.Found || Motion.Stands || LeavesRide)
        {
            // In the middle of a blow he can't crouch first.
            bool isLow = hero.CurMainStatus == MainStatus.CROUCH || hero.CurMainStatus == MainStatus.SLASH && Motion.IsCrouching;
            if (isLow && Motion.StandsOnLedge) hero.Ledges.Drop();
            else FromGround();
        }
        else if (!hero.Hooks.PlWallJumpCheckEvt())
        {
            if (CanJumpInAir) InAir();
            else if (hero.Dash.Chance < 1) HasNoneLeft();
            else hero.Keys.Early.Wait(ButtonId.JUMP);
        }
        // He isn't at the wall yet.
        else if (hero.CurMainStatus != MainStatus.WALLKICK) hero.Keys.Early.Wait(ButtonId.JUMP);
    }

    /// <summary>Unless he has something else for that key, it waits for the ground.</summary>
    private void HasNoneLeft()
    {
        hero.Hooks.NoJumpLeftCB();
        if (hero.CurMainStatus != MainStatus.SKILL) hero.Keys.Early.Wait(ButtonId.JUMP);
    }

    private void FromGround()
    {
        Dashing dash = hero.Dash;
        Show(CharaSE.JUMP);
        dash.ResetDashChance();
        Count = 1;
        hero.LeaveGround();
        if (hero.Keys.IsHeld(ButtonId.DASH))
        {
            if (!dash.IsDash) hero.Hooks.PlayCharaSeCB(CharaSE.DASH);
            dash.IsDash = true;
            dash.Spend();
        }
        else if (hero.CurMainStatus == MainStatus.FALL) dash.IsDash = false;
        else if (dash.IsDash) dash.Spend();
        hero.SetStatus(MainStatus.JUMP, SubStatus.JUMP);
        Motion.SetSpeed(LeavesRide ? Motion.Buffed(Motion.WalkSpeed) * (int)hero.direction : Motion.Steered, Motion.JumpSpeedEx);
        LeavesRide = false;
    }

    private void InAir()
    {
        Show(CharaSE.JUMPHIGH);
        Count = 2;
        hero.Dash.Spend();
        if (hero.Hover.IsAble)
        {
            hero.Hover.Begin();
            return;
        }
        hero.SetStatus(MainStatus.JUMP, SubStatus.JUMP);
        Motion.SetSpeed(Motion.Steered, Motion.JumpSpeedEx);
    }

    private void Show(CharaSE sound)
    {
        HeroLooks looks = hero.Looks;
        hero.Hooks.PlayCharaSeCB(sound);
        looks.Play(Math.Sign(Motion.Velocity.x) switch { > 0 => looks.JumpLeftFx, < 0 => looks.JumpRightFx, _ => looks.JumpUpFx });
        Say();
    }

    private void Say()
    {
        if (hero.IsLocalPlayer) hero.Hooks.PlayVoiceCB(Voice.JUMP1);
    }

    /// <summary>Letting go ends a hover; with the classic jump it ends the rise, too.</summary>
    public void PlayerReleaseJump()
    {
        if (hero.CurMainStatus != MainStatus.JUMP) return;
        if (hero.CurSubStatus == SubStatus.JUMP_HOVERING) hero.Hover.PlayerStopHovering(true);
        if (hero.PlayerSetting.JumpClassic != 0 && Motion.Velocity.y > 0) Motion.Velocity.y = 0;
    }

    /// <summary>A third jump, for heroes who have one: it counts for passive skills.</summary>
    public void Check3rdJumpTrigger(bool checkSkillStatus)
    {
        Count = 3;
        hero.Keys.CheckUseKeyTrigger(ButtonId.JUMP, checkSkillStatus);
    }

    /// <summary>Takes hold of a wall at that side, if there is one and no ground below.</summary>
    public bool PlWallStopCheck(int dir)
    {
        if (Motion.Ground.Found || !Motion.Solid_meeting(dir * Touching, 0, hero.Controller.wallkickMask).Found) return false;
        hero.Hooks.PlayCharaSeCB(CharaSE.KABEPETA);
        hero.Dash.ResetDashChance();
        Count = 0;
        hero.SetStatus(MainStatus.WALLGRAB, SubStatus.WALLGRAB_BEGIN);
        hero.Dash.PlayerStopDashing();
        hero.Hover.PlayerStopHovering(false);
        Motion.Velocity.x = 0;
        return true;
    }

    /// <summary>Kicks off a wall in reach. True also when the press was meant as a kick and nothing else should come of it.</summary>
    public bool PlWallJumpCheck()
    {
        int mask = hero.Controller.wallkickMask;
        Hit2D right = Motion.Solid_meeting(InReach, 0, mask), wall = right.Found ? right : Motion.Solid_meeting(-InReach, 0, mask);
        if (wall.Found && !IsBlocked() && hero.Keys.IsHeld(ButtonId.JUMP))
        {
            hero.Hooks.PlayCharaSeCB(CharaSE.KABEKERI);
            Say();
            hero.Dash.ResetDashChance();
            // Who hovers may have let go of the key before, and would never come down.
            hero.Hover.PlayerStopHovering(false);
            hero.direction = right.Found ? CharacterDirection.RIGHT : CharacterDirection.LEFT;
            hero.SetStatus(MainStatus.WALLKICK, SubStatus.WALLKICK);
            _wallKick.TimerStart();
            Motion.Velocity = VInt3.zero;
            hero.Looks.PlayAt(hero.Looks.WallKickSparkFx, hero.Transform.Position with { X = wall.Point.X }, !right.Found);
            return true;
        }
        if (hero.CurMainStatus != MainStatus.JUMP) return false;
        int ahead = (int)hero.direction;
        return hero.Keys.IsHeld(ahead < 0 ? ButtonId.LEFT : ButtonId.RIGHT) && Motion.Solid_meeting(ahead * Meant, 0, mask).Found;
    }

    /// <summary>Some walls can't be kicked. Those that are open to one side don't count.</summary>
    private bool IsBlocked()
    {
        if (WallJumpLock.IsOn) return true;
        int mask = VarnoLayerManager.Instance.WallKickMask;
        Hit2D near = Motion.Solid_meeting(InReach - 1, 0, mask);
        if (!near.Found) near = Motion.Solid_meeting(1 - InReach, 0, mask);
        return near.Found && near.Collider!.SceneObject.Get<StageBlockWall>() is null or { SemiBlockMode: 0 };
    }

    /// <summary>One tick of a kick: he clings, is off, and flies.</summary>
    internal void KickOn()
    {
        long frames = _wallKick.GetTicks();
        if (hero.CurSubStatus == SubStatus.WALLKICK_END)
        {
            if (frames < KickFrames) return;
            _wallKick.TimerStop();
            Motion.Velocity.x = 0;
            hero.SetStatus(MainStatus.JUMP, SubStatus.JUMP_END);
            return;
        }
        if (frames < ClingFrames)
        {
            Motion.Velocity.y = 0;
            return;
        }
        Dashing dash = hero.Dash;
        dash.IsDash = hero.Keys.IsHeld(ButtonId.DASH) && dash.Chance >= 1;
        if (dash.IsDash)
        {
            dash.Spend();
            hero.Hooks.PlayCharaSeCB(CharaSE.DASH);
        }
        Motion.SetSpeed((dash.IsDash ? Motion.DashSpeedEx : Motion.WalkSpeed) * -(int)hero.direction, Motion.JumpSpeedEx);
        hero.SetStatus(MainStatus.WALLKICK, SubStatus.WALLKICK_END);
    }
}
