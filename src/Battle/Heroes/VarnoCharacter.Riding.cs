namespace Varno.Battle;

/// <summary>How he gets into a ride, and out of it.</summary>
public abstract partial class VarnoCharacter
{
    /// <summary>Whom others meet and hit: himself, or the ride in which he sits.</summary>
    public StageObjBase Outside => UsingVehicle && refRideBaseObj is { } ride && Exists(ride) ? ride : this;
    /// <summary>What moves where he wants to go: his own body, or that of his ride.</summary>
    public Controller2D Legs => Outside is RideBaseObj ride ? ride.Controller : Controller;

    /// <summary>Takes the seat. From now on his keys and his ticks are the ride's.</summary>
    public virtual bool EnterRideArmor(RideBaseObj ride)
    {
        Charge.StopCharge(-1);
        if (CurrentActiveSkill != WeaponSlots.Strike) Control?.ClearSkill();
        (UsingVehicle, Jump.LeavesRide, CurrentActiveSkill) = (true, false, -1);
        Meshes.DisableWeaponMesh(Slots.Weapon);
        Hover.PlayerStopHovering(false);
        direction = ride.direction;
        UpdateDirection();
        Hover.UpdateFlyDirection(0);
        (Velocity, Motion.IgnoreGravity) = (VInt3.zero, false);
        Transform.SetParent(ride.SeatTransform, keepWorld: false);
        Transform.LocalPosition = Vector3.Zero;
        SetStatus(MainStatus.RIDE_ARMOR, SubStatus.RIDE_ARMOR);
        ride.MasterPilot = this;
        ride.SceneObject.Layer = SceneObject.Layer;
        Controller.Collider2D.ComponentEnabled = false;
        RemovePlayerObjInfoBar();
        if (PlayerAutoAimSystem is { } aim) ride.Update_AutoAim(aim);
        refRideBaseObj = ride;
        return true;
    }

    /// <summary>Jumps out.</summary>
    public virtual void LeaveRideArmor(RideBaseObj ride)
    {
        direction = ride.direction;
        Vector3 seat = Transform.Position;
        Transform.SetParent(null);
        Transform.LocalRotation = Quaternion.Identity;
        Controller.SetLogicPosition(new VInt3(ride.Transform.Position));
        // He jumps from its feet, and is seen to jump from his seat.
        Controller.SlideFrom(seat);
        ride.MasterPilot = null;
        ride.SceneObject.Layer = VarnoLayerManager.Instance.VehicleLayer;
        Stand();
        ConnectStandardCtrlCB();
        // Whoever has fallen in there lies beside it.
        if (Hp > 0)
        {
            Jump.LeavesRide = true;
            Hooks.PlayerPressJumpCB();
            // Until the jump he still counts as sitting there, with empty hands.
            Meshes.EnableCurrentWeapon();
            // The player's own went when he had won.
            if (!IsLocalPlayer || StageUpdate.Running is not { IsEnd: true }) StageResManager.CreateHpBarToPlayer(this);
        }
        Motion.SetNormalHitBox();
    }

    /// <summary>On his own feet again, with what he carries.</summary>
    private void Stand()
    {
        (UsingVehicle, refRideBaseObj) = (false, null);
        Controller.Collider2D.ComponentEnabled = Hp > 0;
        UpdateSkillIcon(PlayerSkills);
        Aim.UpdateAimRangeByWeapon(Slots.Weapon);
    }
}
