namespace Varno.Battle;

/// <summary>A companion of a hero.</summary>
public abstract partial class PetControllerBase : StageNetSyncObj
{
}
