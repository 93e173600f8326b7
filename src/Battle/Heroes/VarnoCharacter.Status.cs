using static Varno.Battle.HumanBase;
using static Varno.Battle.HumanBase.AnimateId;

namespace Varno.Battle;

/// <summary>What a hero is doing, and how one thing leads to the next.</summary>
public abstract partial class VarnoCharacter
{
    private float _slashesPaid;

    public MainStatus CurMainStatus { get; private set; } = MainStatus.NONE;
    public SubStatus CurSubStatus { get; set; } = SubStatus.NONE;

    /// <summary>The motion that he wants to show, and that of the last tick.</summary>
    public AnimateId AnimateID { get; private set; }
    /// <inheritdoc cref="AnimateID"/>
    public AnimateId AnimateIDPrev { get; private set; }
    /// <summary>The tick in which the motion changed.</summary>
    public int LastSetAnimateFrame { get; private set; }
    /// <summary>How often the present motion has played; between the ticks only the part of the present play.</summary>
    public float CurrentFrame { get; private set; }

    /// <summary>Begins something else, with all that belongs to it. Doing the same anew begins it anew.</summary>
    public void SetStatus(MainStatus main, SubStatus sub)
    {
        // Whoever arrives can't be disturbed, but for somebody who has fallen while he was away.
        if (CurMainStatus == MainStatus.TELEPORT_IN && !Controller.Collider2D.ComponentEnabled && (main != MainStatus.HURT || Hp > 0)) return;
        if (main != MainStatus.GIGA_ATTACK && CurMainStatus == MainStatus.GIGA_ATTACK && CurrentActiveSkill == WeaponSlots.Strike)
        {
            EndStrike();
            if (Motion.Ground.Found) Dashing = false;
        }
        if (CurMainStatus == MainStatus.TELEPORT_IN) Arrival.End();
        (CurMainStatus, CurSubStatus) = (main, sub);
        Slashes.Follow(main, sub);
        Looks.Follow(main, sub);
        switch (main)
        {
            case MainStatus.HURT when sub == SubStatus.HURT_LOOP && Hp < 1: CharacterMaterials?.Disappear(Vanish); break;
            case MainStatus.TELEPORT_IN: Arrival.Begin(); break;
            case MainStatus.TELEPORT_OUT: Exit.BeginPose(sub == SubStatus.WIN_POSE); break;
            case MainStatus.FALL: Controller.Collisions.below = Controller.Collisions.JSB_below = false; break;
            case MainStatus.WALLGRAB when sub == SubStatus.WALLGRAB_END: Motion.Velocity.y = 0; break;
            case MainStatus.SLASH when sub == SubStatus.SLASH1: Velocity = VInt3.zero; break;
        }
        if (StatusMotions.Of(this, main, sub) is { } motion) SetAnimateId(motion);
        Sounds.Follow();
        Motion.UpdateHitBox();
    }

    public override bool CheckActStatus(int mainstatus, int substatus) =>
        (int)CurMainStatus == mainstatus && (substatus == -1 || (int)CurSubStatus == substatus);
    internal bool CheckActStatus(MainStatus main, SubStatus sub) => CurMainStatus == main && CurSubStatus == sub;

    public void SetAnimateId(AnimateId id)
    {
        if (id == AnimateID) return;
        (AnimateID, LastSetAnimateFrame, _slashesPaid) = (id, GameLogicUpdateManager.GameFrame, 0);
    }

    /// <summary>The same as if it had been so before.</summary>
    public void ForceSetAnimateId(AnimateId id) => AnimateID = AnimateIDPrev = id;
    public bool IsAnimateIDChanged() => AnimateID != AnimateIDPrev;

    private void EndStrike()
    {
        IgnoreGravity = false;
        CurrentActiveSkill = -1;
        Meshes.EnableCurrentWeapon();
    }

    /// <summary>Once a tick: goes on when the motion has played.</summary>
    private void AnimationEnd()
    {
        if (CurrentFrame < 1 || LastSetAnimateFrame > Animator.LastUpdateFrame) return;
        (MainStatus main, SubStatus sub) = (CurMainStatus, CurSubStatus);
        if (StatusMotions.After(main, sub) is var (nextMain, nextSub)) SetStatus(nextMain, nextSub);
        else
            switch (main)
            {
                case MainStatus.DASH or MainStatus.AIRDASH: Looks.Ignite(); break;
                case MainStatus.JUMP when sub == SubStatus.JUMP_SLASH:
                case MainStatus.FALL when sub == SubStatus.FALL_SLASH: RepeatSlash(); break;
                case MainStatus.GIGA_ATTACK when sub == SubStatus.GIGA_ATTACK_START:
                    if (CurrentFrame > 2) SetStatus(main, SubStatus.GIGA_ATTACK_END);
                    break;
                case MainStatus.GIGA_ATTACK: LandStrike(); break;
                case MainStatus.TELEPORT_IN: Arrive(); break;
                case MainStatus.TELEPORT_OUT: Exit.EndPose(sub == SubStatus.WIN_POSE); break;
            }
    }

    /// <summary>Stands or falls.</summary>
    private void Settle(bool stands)
    {
        if (stands) Dashing = false;
        if (stands) SetStatus(MainStatus.IDLE, SubStatus.IDLE);
        else SetStatus(MainStatus.FALL, SubStatus.FALL);
    }

    /// <summary>A blade goes on turning in the air while its key is held and can be paid for.</summary>
    private void RepeatSlash()
    {
        const int AirSlash = 10;
        if (CurrentFrame - _slashesPaid < 1) return;
        WeaponStruct blade = Slots.Weapon;
        float cost = blade.FastBulletDatas.Length > AirSlash ? blade.FastBulletDatas[AirSlash].n_USE_COST : float.MaxValue;
        if (Keys.IsHeld(ButtonId.SHOOT) && blade.MagazineRemain >= cost)
        {
            _slashesPaid = MathF.Floor(CurrentFrame);
            blade.MagazineRemain -= cost;
        }
        else SetStatus(MainStatus.FALL, SubStatus.FALL);
    }

    private void LandStrike()
    {
        bool crouched = AnimateID == ANI_GIGA_CROUCH_END && Keys.IsHeld(ButtonId.DOWN);
        EndStrike();
        if (UsingVehicle) SetStatus(MainStatus.RIDE_ARMOR, SubStatus.RIDE_ARMOR);
        else if (!Motion.Ground.Found) SetStatus(MainStatus.FALL, SubStatus.FALL);
        else
        {
            Dash.ResetDashChance();
            Settle(true);
            if (crouched) SetStatus(MainStatus.CROUCH, SubStatus.CROUCH_LOOP);
        }
    }

    /// <summary>The hero has arrived: the player takes over.</summary>
    internal void Arrive()
    {
        Controller.Collider2D.ComponentEnabled = true;
        SetStatus(MainStatus.IDLE, SubStatus.IDLE);
        LockInput = false;
        BattleInfoUI.Instance?.SwitchOptionBtn(true, 2);
    }

    private void Vanish()
    {
        SetStatus(MainStatus.IDLE, SubStatus.IDLE);
        if (IsLocalPlayer) IsLocalPlayer = false;
        bNeedUpdateAlways = false;
        Death.Hide();
    }

    /// <summary>Whether another motion may go on where the last one was.</summary>
    internal bool GetUpperAnimateKeepFlag(AnimateId id)
    {
        if (IsAnimateIDChanged())
            return (id, AnimateIDPrev) is (ANI_SLASH1, ANI_WALKSLASH1) or (ANI_WALKSLASH1, ANI_SLASH1)
                or (ANI_SLASH2, ANI_WALKSLASH2) or (ANI_WALKSLASH2, ANI_SLASH2);
        // One stroke in the air may follow the other in the same tick.
        if (id == ANI_JUMPSLASH && LastSetAnimateFrame == GameLogicUpdateManager.GameFrame) return false;
        if (id == ANI_STAND && ShootLevel != Shots.ShootLevelPrev) return false;
        // Each shot from a stand kicks anew.
        return ShootLevel is 0 or > 2 || id is not (ANI_STAND or ANI_CROUCH_END) || !Shots.FreshBullet;
    }
}
