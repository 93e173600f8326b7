namespace Varno.Battle;

/// <summary>Whatever a hero can board.</summary>
public abstract partial class RideBaseObj : StageObjBase
{
    public Controller2D Controller = null!;
    public Transform? SeatTransform;
    public VarnoCharacter? MasterPilot;
    public void LogicUpdatePrepare() => Later.Call();
    public void LogicUpdateCall() => Later.Call();
    public void StopRideObj() => Later.Call();
    /// <summary>It is lost.</summary>
    public void Fall() => Later.Call();
}

/// <summary>Armour that a hero steers.</summary>
public abstract partial class RideArmorController : RideBaseObj
{
}
