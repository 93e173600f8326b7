namespace Varno.Battle;

/// <summary>The order of a tick and of a frame.</summary>
public abstract partial class VarnoCharacter
{
    /// <summary>Parts of a step's motion in which a foot comes down.</summary>
    private static readonly float[] Forward = [0.3f, 0.8f], Backward = [0.6f, 0.9f];

    /// <summary>What the figure is told to show; a hero's own class may change it just before.</summary>
    public AnimationParameters AnimationParams;
    private float _framePrev;
    /// <summary>To which side he shoots, and how steeply.</summary>
    private float _shotTo;

    public virtual void LogicUpdate()
    {
        if (!Activate) return;
        Shots.nBulletRecordID = 1;
        if (IsLocalPlayer)
        {
            UpdateCharacterInput();
            if (CurMainStatus != MainStatus.TELEPORT_IN)
            {
                IAimTargetLogicUpdate = Aim.FindTarget();
                LogicNetworkUpdate();
            }
        }
        else if (!bLockInputCtrl && !bNeedUpdateAlways) return;
        UpdateValue();
    }

    /// <summary>Reads the devices; for the local player.</summary>
    protected virtual void UpdateCharacterInput() { }
    /// <summary>Tells the others; for the local player.</summary>
    protected virtual void LogicNetworkUpdate() { }

    /// <summary>One tick of his life, in an order that all players share.</summary>
    protected virtual void UpdateValue()
    {
        selfBuffManager.UpdateBuffTime();
        Passives.Tick();
        Motion.MoveSpeedMultiplier = (selfBuffManager.sBuffStatus?.fMoveSpeed ?? 0) * 0.01f + 1;
        Slots.PassTime();
        Charge.Tick();
        Strikes.Tick();
        Animator.SetVelocity(Velocity.vec3);
        Animator.SetSpeedMultiplier(Motion.MoveSpeedMultiplier);
        CurrentFrame = Animator.PlayedByNow;
        AnimationEnd();
        Slashes.Tick();
        if (UsingVehicle) refRideBaseObj?.LogicUpdatePrepare();
        Animator._modelShift.Y = Animator._defaultModelshiftY;
        PassStatusTime();
        Ice.Glide();
        Ways.PassTime();
        Keys.HandleInput();
        if (UsingVehicle || IsJacking) refRideBaseObj?.LogicUpdateCall();
        else
        {
            _falling.Update();
            Motion.Move();
            CheckLockDirection();
            UpdateDirection();
            Slots.Refill();
            Control?.CheckSkill();
        }
        Wounds.Remind();
        LogicLateUpdate();
    }

    /// <summary>What ends by time.</summary>
    private void PassStatusTime()
    {
        switch (CurMainStatus)
        {
            case MainStatus.WALK when ShootLevel == 0 && CurSubStatus == SubStatus.WALKBACK: SetStatus(MainStatus.WALK, SubStatus.WALK); break;
            case MainStatus.DASH or MainStatus.AIRDASH when Dash.IsOver: Dash.PlayerStopDashing(); break;
            case MainStatus.JUMP when CurSubStatus == SubStatus.JUMP_HOVERING && Hover.IsOver: Hooks.PlayerReleaseJumpCB(); break;
            case MainStatus.WALLKICK: Jump.KickOn(); break;
            case MainStatus.TELEPORT_IN: Arrival.GoOn(); break;
            case MainStatus.TELEPORT_OUT: Exit.GoOn(); break;
        }
    }

    /// <summary>Shows the tick, and lowers the weapon in time.</summary>
    protected virtual void LogicLateUpdate()
    {
        (AnimationParams.AnimateUpperID, AnimationParams.AnimateUpperKeepFlag) = (AnimateID, GetUpperAnimateKeepFlag(AnimateID));
        (Shots.FreshBullet, AnimateIDPrev, Shots.ShootLevelPrev) = (false, AnimateID, ShootLevel);
        PlayerAutoAimSystem?.SetUpdate(!Keys.IsHeld(ButtonId.SHOOT));
        if (SkillEnd || Shots.IsPoseOver) Shots.EndPose();
        if (SkillEnd) EndSkill();
        AnimationParams.ShootLevel = ShootLevel;
        Control?.Pose();
        Animator.SetAnimatorParameters(AnimationParams);
        if (IsLasting(GroundBelow)) vLastStandPt = (refRideBaseObj ?? (StageObjBase)this).Transform.Position;
    }

    /// <summary>Whoever hops on and on never stands: he comes back to where he has last jumped off.</summary>
    internal void LeaveGround()
    {
        if (Below(Controller) is var ground && IsLasting(ground)) vLastStandPt = new(ground.Point, 0);
    }

    /// <summary>Whoever is put back on a lift, on a stone that falls or on a friend's ferry would fall again: it is gone by then.</summary>
    private static bool IsLasting(Hit2D ground) => ground.Found && ReturnPoints.Lasts(ground.Collider!);

    private static Hit2D Below(Controller2D legs) => Physics2D.Ray(new(legs.LogicPosition.vec3.X, legs.LogicPosition.vec3.Y + 0.1f), -Vector2.UnitY, 0.4f, legs.collisionMask | legs.collisionMaskThrough);

    /// <summary>Whoever falls along a wall may feel its stones below him, and stands on nothing. A ride is wider than he is: where only its edge stands, he would fall.</summary>
    private Hit2D GroundBelow => DeadAreaLockInput ? default
        : refRideBaseObj is not { Controller: var legs } ? Motion.Stands ? Motion.Ground : default
        : legs.Collisions.below ? Below(legs) : default;

    private void EndSkill()
    {
        SkillEnd = false;
        if (CurrentActiveSkill is not (0 or 1)) return;
        Meshes.DisableWeaponMesh(Slots.GetCurrentSkillObj());
        Meshes.EnableWeaponMesh(Slots.Weapon);
        CurrentActiveSkill = -1;
    }

    /// <summary>One drawn frame: he stands between the last two ticks.</summary>
    public virtual void UpdateFunc()
    {
        if (!Activate) return;
        CurrentFrame = Animator.Played % 1;
        if (CurMainStatus == MainStatus.WALK) SoundSteps(CurSubStatus == SubStatus.WALKBACK ? Backward : CurSubStatus is SubStatus.WALK or SubStatus.WALKSLASH1_END or SubStatus.WALKSLASH2_END ? Forward : []);
        vLastMovePt = Transform.Position;
        if (!UsingVehicle && !IsJacking) Controller.Show();
        PutBody();
        Charge.Show();
        _framePrev = CurrentFrame;
    }

    /// <summary>A step between two ticks: shots meet him where he is by then.</summary>
    public void FixedUpdateFunc()
    {
        if (!Activate) return;
        if (!UsingVehicle && !IsJacking) Controller.Place();
        PutBody();
    }

    /// <summary>It hits where he stands in this tick: what is drawn lags behind.</summary>
    private void PutBody()
    {
        if (BulletCollider is { IsActivate: true } body) body.Transform.Position = Controller.LogicPosition.vec3;
    }

    private void SoundSteps(float[] at)
    {
        foreach (float part in at)
            if (_framePrev < part && CurrentFrame >= part) Hooks.PlayCharaSeCB(CharaSE.STEP);
    }

    /// <summary>The end of a frame: now it is known where he aims, and shots become bullets.</summary>
    public virtual void LateUpdateFunc()
    {
        if (!Activate) return;
        SeenIn = RowOf(this);
        Aim.UpdateAimDirection();
        Shots.Fire();
        CheckDmgStackByRecordNO();
    }

    /// <summary>Turns round to shoot behind, and walks backward meanwhile.</summary>
    internal void CheckLockDirection()
    {
        const float Sideways = 0.05f;
        bool walksBack = CheckActStatus(MainStatus.WALK, SubStatus.WALKBACK);
        // Whom his charge has beaten he no longer aims at, but it still throws him back.
        if (ShootLevel == 0 || Shots.FreshBullet || !Animator.IsThrownBack) _shotTo = ShootDirection.X;
        if (ShootLevel == 0 || MathF.Abs(_shotTo) <= Sideways || Math.Sign(_shotTo) == (int)direction)
        {
            if (walksBack) SetStatus(MainStatus.WALK, SubStatus.WALK);
            return;
        }
        if (PlayerSetting.AutoAim == 0 && Keys.IsPressed(ButtonId.SHOOT)) return;
        switch (CurMainStatus)
        {
            case MainStatus.JUMP when CurSubStatus == SubStatus.JUMP_HOVERING: break;
            case MainStatus.IDLE or MainStatus.CROUCH or MainStatus.FALL or MainStatus.JUMP: TurnRound(); break;
            case MainStatus.WALK when CurSubStatus <= SubStatus.WALKBACK:
                TurnRound();
                if (!walksBack) SetStatus(MainStatus.WALK, SubStatus.WALKBACK);
                break;
            case MainStatus.SKILL when Control is not { KeepsSide: true }: TurnRound(); break;
        }
    }

    internal void TurnRound() => direction = (CharacterDirection)(-(int)direction);

    /// <summary>Shows which way he faces. Until a Moonstrike is over that is where it has gone.</summary>
    public void UpdateDirection()
    {
        Animator.IsShow = CurMainStatus is MainStatus.TELEPORT_IN or MainStatus.TELEPORT_OUT;
        if (CurMainStatus != MainStatus.GIGA_ATTACK) Animator.UpdateDirection((int)direction);
    }
}
